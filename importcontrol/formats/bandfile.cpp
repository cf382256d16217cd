#include "database/articles/filaarticulo.h"
#include "importcontrol/articles/articles.h"
#include "importcontrol/formats/dispatch.h"
#include "importcontrol/formats/layoutline.h"
#include "importcontrol/layout/values.h"
#include "platform/files/paths.h"
#include "platform/text/records.h"

using enum CampoImport;

namespace {

void storeBandLine(const ImportRun& run, RegArticuloImport record) {
    if (!record.fault.isEmpty()) return run.refuse(record.fault);
    if (!record.given(COD) || !(record.given(PRC1) || record.given(PRC2))) return;
    Recordset article = ArticuloVivoOBorrado(run.shop, record.whole(COD));
    if (article.eof()) return EscribirTraza(run.where() + ": no existe el artículo " + record.text(COD));
    completeFrom(article, run, record);
    article.edit();
    put(article, "usatramos", true);
    if (record.given(WGH) && !record.text(WGH).isEmpty())
        put(article, "codi_pes", meansWeighed(record.text(WGH)) ? "W" : "U");
    markToSend(article, {"tran_plu"});
    article.update();
    storeBands(run, record, {.second = record.given(TRM2) || record.whole(TRM2) != 0});
}

void readBands(ImportRun& run) {
    const QString layoutFile = layoutPath(programFolder(), run.name());
    run.needFile();
    if (!isPlainFile(layoutFile)) throw RunEnd{ImportSinFichero, "No existe:" + layoutFile};
    EscribirTraza("Fichero a importar:" + run.path());
    EscribirTraza("Fichero de Configuración:" + layoutFile);
    run.openShop();
    const Layout layout = readLayout(layoutFile);
    if (const QString fault = layoutFault(layout, layoutFile); !fault.isEmpty()) throw BadValue(fault);

    const LineReader reader(run, layout, {});
    const FileLines file = run.readLines();
    run.forEachLine(file, reader.wholeLength(file.lines), TextoImport(TxtImport::Linea),
                    [&](const QString& line) {
                        if (isBlank(line)) return;
                        const RegArticuloImport record = reader.read(line);
                        run.store([&] { storeBandLine(run, record); });
                    });
}

}  // namespace

const ImportFormat bandFormat{"tramos.dat", "Tramos.DAT", "Tramos.dat", readBands};
