#pragma once
#include <QDate>
#include <QStringList>
#include <functional>
#include <optional>

#include "platform/doors/doors.h"
#include "platform/text/failure.h"

// What an export has done. It shows no message box: if a user has started it, his window does.
struct Exportacion {
    QStringList ficheros;          // written by this run, with their folder; none when there were no rows
    std::optional<Message> fallo;  // already logged
    bool entregada = true;         // all of them, where they were to go (OpcionesExportacion::entregar)

    QString aviso = {};  // told to a user, though all was done

    // What the log tells besides: money that its columns cut, tickets that wait for the name of their file.
    QStringList reparos = {};
    void anotar(const QString& reparo);  // logs it, once a run
    bool entera() const { return !fallo && entregada && reparos.isEmpty(); }
};

struct OpcionesExportacion {
    Hook<void(qint64 hechas, qint64 total)> avance = doesNothing;

    // Gets each file once it is in place, before its rows are marked; false leaves them pending. The tickets
    // of a CabLin template are marked by then.
    Hook<bool(const QString& fichero)> entregar = [](const QString&) { return true; };

    // Other templates get the same tickets: they are marked as exported only for this one.
    bool compartida = false;

    QDate hoy = QDate::currentDate();  // in the names of files; an end of day keeps its own past midnight
};

// A failure with words for the user; what() has the cause too.
class FalloExportacion : public Failure {
  public:
    FalloExportacion(const Message& aviso, const QString& causa);
    static FalloExportacion deTipo(const QString& causa);  // a template of a type that can't be run

    const Message aviso;
    const QString causa;
};

// Logs what the work throws, in one line under that name, and puts it into the result. A FileError is taken
// for a file that couldn't be written.
Exportacion IntentarExportacion(const QString& nombre,
                                const std::function<void(Exportacion& hecha)>& trabajo);

// Of a file that steers a run; empty when it has none.
QString PrimeraLineaDe(const QString& ruta);
