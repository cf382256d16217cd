/*
 * Reads a text file of fixed columns that assigns families to counters, and stores each line in
 * the shop. A line becomes an Assignment, and store() writes from it the counter's section if it
 * is missing, the family and the link between the two. The whole import runs inside one
 * storeTogether, with a nested one for each line.
 */
#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "database/master/familias.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

// Positions count from 1 and follow each other without gaps. A line that begins with "02015003"
// gives counter 2, family 15 and order 3; the picture is whatever stands from position 60 on.
struct Assignment {
    double counter, family, order, place;
    QString name, label, picture;

    explicit Assignment(const QString& line)
        : counter(leadingNumber(cut(line, 1, 2))),
          family(leadingNumber(cut(line, 3, 3))),
          order(leadingNumber(cut(line, 6, 3))),
          place(leadingNumber(cut(line, 59, 1))),
          name(cutTrimmed(line, 9, 25)),
          label(cutTrimmed(line, 34, 25)),
          picture(cutTrimmed(line, 60, line.size())) {}
};

void store(const Database& shop, const Assignment& given) {
    // A section that exists keeps its values; just a missing one is added.
    Recordset counter = shop.query("select * from seccion where secc_maqui=?", {given.counter});
    if (counter.eof())
        storeRow(counter,
                 {{"secc_maqui", given.counter}, {"codi_ident", given.counter}, {"enviardatos", "GA"}});

    Recordset family = FamiliaViva(shop, int(given.family));
    storeRow(family, {{"codi_fam", given.family},
                      {"secc_maqui", 0},
                      {"codi_ident", 0},
                      {"posicion", given.place},
                      {"txt_fam", given.name},
                      {"imagen", given.picture},
                      {"etiqueta", given.label},
                      {"index", given.order},
                      {"tran_fam", PorEnviar}});

    // Looked up by family and counter together, so a repeated line writes the same link again
    // instead of adding a second one.
    Recordset link =
        shop.query("select * from familias where codi_fam=? and secc_maqui=?", {given.family, given.counter});
    storeRow(link, {{"codi_fam", given.family},
                    {"secc_maqui", given.counter},
                    {"codi_ident", given.counter},
                    {"index", 0}});
}

}  // namespace

ResultadoFamilia ImportarAsignacionFamilias(const QString& fichero) {
    const QString path = besideProgram(fichero);
    // A missing file means that there is nothing to import, which counts as done.
    if (!isPlainFile(path)) return ResultadoFamilia::Hecho;
    return storeTogether([&](const Database& shop) {
        int number = 0;
        try {
            for (const QString& line : readTextLines(path)) {
                // Blank lines are counted too, so that the number in the log is the line's place
                // in the file.
                ++number;
                if (line.trimmed().isEmpty()) continue;
                storeTogether(shop, [&](const Database&) { store(shop, Assignment(line)); });
            }
        } catch (const std::exception& error) {
            // The first line that fails ends the import. The error is caught inside the outer
            // storeTogether, which therefore ends with a return and not with an exception.
            EscribirLog(u"%1, %2: %3"_qs.arg(fichero).arg(number).arg(QString::fromUtf8(error.what())));
            return ResultadoFamilia::Interrumpido;
        }
        return ResultadoFamilia::Hecho;
    });
}
