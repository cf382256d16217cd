#pragma once
#include <QMap>

#include "interchange/marks/exportedrows.h"
#include "platform/files/descriptor.h"

// Appends whole tickets to files that another system collects, and marks their rows: a ticket is in all of
// its files and marked, or in none and pending, wherever the run fails or is killed.
//
//   TicketAppender out(shop);  // before the pending rows are read, or the files are copied
//   for (each pending ticket) {
//       out.writeLine(headers, text);
//       out.mark(CabeceraExportada, rowId);
//       out.endTicket();
//   }
//   out.commit();
//
// Tickets are stored in groups; those before a failure (FileError, DatabaseError) stay. Not inside a
// transaction. If the other system took a file away between a kill and the next run, the last group comes
// again and the log says so: a ticket is never lost, and nobody else's bytes are ever cut.
class TicketAppender {
  public:
    // Waits up to 25 s while another run appends. Then it removes what a killed run has left in the files.
    // The note is that of ExportedRows::mark().
    explicit TicketAppender(const Database& shop, const QString& note = {});

    // Makes the file when it is missing, but not its folder; also when there is nothing to write.
    void write(const QString& path, QByteArrayView bytes);
    void writeLine(const QString& path, QStringView text);  // Windows-1252 and CR LF
    void mark(const ExportMark& mark, qint64 rowId) { rows.add(mark, rowId); }

    void endTicket();  // stores the group when it is large enough
    void commit();     // stores it now; what is not stored when this object goes stays pending

  private:
    const Database shop;
    const QString note;
    const Descriptor lock;
    QMap<QString, QByteArray> group;  // by path
    qsizetype groupSize = 0;
    ExportedRows rows;
};
