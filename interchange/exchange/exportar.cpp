/*
 * Writes the shop's articles, long texts and families to global.dat, either all of them or only
 * the articles not yet sent. Each export runs inside writeFile, which turns database and file
 * errors into an empty result and otherwise returns how many rows were left out. The records
 * gather in a File in memory and reach the disk in one go at its save(). The export of changes
 * also marks its rows as being sent; DarPorTransferidos later settles those marks, and
 * SoloRechazosDeBajas compares the written file with the refused lines.
 */
#include <cmath>

#include "core/convert/conversiones.h"
#include "core/convert/marcado.h"
#include "core/log/log.h"
#include "core/shop/grupos.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "database/articles/filaarticulo.h"
#include "database/articles/textos.h"
#include "database/master/familias.h"
#include "interchange/exchange/articulo.h"
#include "interchange/exchange/familia.h"
#include "interchange/exchange/formato.h"
#include "interchange/exchange/textos.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/records.h"

namespace {

class File {
  public:
    int leftOut = 0;

    // The records of one row, or none of them.
    bool add(const QString& row, const std::function<QStringList()>& records) {
        // The whole list is built before its first record is appended, so a value too wide in the
        // last one still leaves the text as it was. Only LineaErronea is held here; database
        // errors go on to writeFile and end the export.
        try {
            for (const QString& record : records()) {
                MostrarLinea(record);
                text += record + "\r\n";
            }
            return true;
        } catch (const LineaErronea& fault) {
            EscribirLog("GLOBAL.DAT " + row + ": " + QString::fromUtf8(fault.what()));
            ++leftOut;
            return false;
        }
    }
    // Until this call the file on disk is untouched, so an export that fails earlier leaves the
    // previous one in place.
    void save() const { replaceText(besideProgram("global.dat"), text); }

  private:
    QString text;
};

// An empty result means the export failed; 0 means that every row went in, and a higher number
// that so many are missing. The busy state and the window are locals, so they end on each way out,
// errors included.
std::optional<int> writeFile(const std::function<void(File&)>& write) {
    const SistemaOcupado ocupado;
    const VentanaGlobalDat window("GLOBAL.DAT");
    const auto failed = [](int number, const QString& description) {
        const QString text = u"Error generando Global.dat --> %1 Desc.:%2"_qs.arg(number).arg(description);
        EscribirLog(text);
        MostrarLinea(text);
        return std::nullopt;
    };
    try {
        File file;
        write(file);
        return file.leftOut;
    } catch (const DatabaseError& error) {
        return failed(error.number, error.description);
    } catch (const FileError& error) {
        return failed(ErrorFichero, QString::fromUtf8(error.what()));
    }
}

// Starts as blanks of full length, so positions that no field fills stay blank. The texts pass
// through EnUnaLinea because a line break inside one would end the record early.
QString textLines(QChar kind, Recordset& article, const char* const (&columns)[CamposTexto::Textos]) {
    QString record(CamposTexto::Largo, u' ');
    record[0] = kind;
    ponerNumero(record, CamposTexto::codigo, article["codigo"].number());
    for (int i = 0; i < CamposTexto::Textos; ++i)
        ponerTexto(record, CamposTexto::de(i), EnUnaLinea(article[columns[i]].text()));
    return record;
}

// Gives two entries even without a stored row, so callers can rely on the position to tell the
// texts apart.
QStringList longTexts(const Database& shop, int code) {
    Recordset texts = shop.query("select text1,text2 from text15 where codigo=?", {code});
    return texts.eof() ? QStringList{"", ""} : QStringList{texts[0].text(), texts[1].text()};
}

QStringList longTextLines(const Database& shop, int code) {
    QStringList records;
    // The number counts blank texts too: an article with only a second text gets a single record,
    // numbered 2.
    for (int number = 0; const QString& text : longTexts(shop, code))
        if (++number; !isBlank(text)) records.append(LineaDeTextoLargo(code, EnUnaLinea(text), number));
    return records;
}

QString nameOf(const RegArticulo& article) { return "Código:" + QString::number(article.codigo); }

// Logs what the article line can't carry, for rows that were written. A tare of 2.5 differs from
// its floor 2 and is reported; 2.0 is not.
void tellLosses(const RegArticulo& article) {
    const auto tell = [&](const char* what) {
        EscribirLog(u"GLOBAL.DAT no lleva %1 del artículo %2"_qs.arg(what).arg(article.codigo));
    };
    if (article.prc100g) tell("la marca de precio por 100 g");
    if (article.tara != std::floor(article.tara)) tell("la tara con decimales");
}

void addArticles(const Database& shop, File& file, bool withTexts) {
    PumpClock clock;
    for (Recordset& row : shop.query("select * from articulo where borrado=0")) {
        const RegArticulo article = ArticuloDeFila(row);
        // Article and long texts are one row for add(): if a text can't be written, the article's
        // line is left out with it.
        const bool written = file.add(nameOf(article), [&] {
            const QStringList record{LineaDeArticulo(article)};
            return withTexts ? record + longTextLines(shop, article.codigo) : record;
        });
        if (written) tellLosses(article);
        clock.step();
    }
}

// One in which it is shown: its counter's, if that is among them.
int departmentOf(Recordset& family) {
    // A family without a counter counts as counter 1. With own 3 and shown in 2 and 5 the result
    // is 2; shown nowhere, it stays 3.
    const int own = qMax(1, int(family["dpto"].whole()));
    QList<int> shown;
    for (int i = 0; const char* column : ColumnasDepartamento)
        if (++i; family[column].isTrue()) shown << i;
    return shown.isEmpty() || shown.contains(own) ? own : shown.first();
}

QString familyRecord(Recordset& family) {
    // Filled with zeros, not blanks: the second character is never set and must read 0, which
    // ImportarFamilia takes as save; anything else there would delete the family.
    QString record(CamposFamilia::LargoSinImagen, u'0');
    record[0] = u'F';
    ponerNumero(record, CamposFamilia::mostrador, departmentOf(family));
    ponerNumero(record, CamposFamilia::codigo, family["codi_fam"].number());
    ponerNumero(record, CamposFamilia::posicion, family["index"].number());
    ponerTexto(record, CamposFamilia::nombre, family["txt_fam"].text());
    return record;
}

}  // namespace

// Takes live articles and families only, and leaves the sending marks alone.
std::optional<int> ExportarGlobalDatCompleto() {
    return writeFile([](File& file) {
        const Database shop = Tienda();
        addArticles(shop, file, true);
        for (Recordset& row : shop.query("select * from fam_code where " + FamiliasVivas))
            file.add("Familia:" + row["codi_fam"].text(), [&] { return QStringList{familyRecord(row)}; });
        file.save();
    });
}

std::optional<int> ExportarGlobalDatArticulos(const Database& tienda) {
    return writeFile([&](File& file) {
        addArticles(tienda, file, false);
        file.save();
    });
}

// Exports the articles whose marks say they are unsent, deleted ones included, the latter with
// action 1. With a transfer, what the lines don't carry is handed over in fueraDeLinea, keyed by
// article code.
std::optional<int> Exporta_globaldat_art(const Database& tienda, TransferenciaGlobalDat* transferencia) {
    EscribirLog("Entrada en Exporta_globaldat_art con:" + tienda.path());
    constexpr int dearKilo = 10000;  // per 100 g
    const bool onlyOurs = transferencia && transferencia->soloEstePrograma;
    return writeFile([&](File& file) {
        EscribirLog("Creado  archivo Global.dat para escritura...");
        // Nobody changes an article between its record and its mark.
        storeTogether(tienda, [&](const Database&) {
            // The scales' sends leave the marks of the texts: the other shops lack the article still.
            const char* const lacking =
                transferencia ? " or ifnull(tran_texto,'')<>'*' or ifnull(tran_tx1,'')<>'*'" : "";
            Recordset rows =
                tienda.query(QString("select * from articulo where ifnull(tran_plu,'')<>'*'") + lacking);
            EscribirLog("Número de artículos modificados:" + QString::number(rows.count()));
            for (Recordset& row : rows) {
                const RegArticulo article = ArticuloDeFila(row);
                // A copy, because only the line may lose the per 100 g mark; the price handed over
                // further down still depends on the original's. With 100 units to the currency,
                // 99.99 gives 9999 and keeps it, 100.00 gives 10000 and drops it.
                RegArticulo inLine = article;
                // Shops of this program get the price beside the line, which has no room for a dear kilo.
                if (onlyOurs && article.precio * UnidadesPorMoneda() >= dearKilo) inLine.prc100g = false;
                // With a transfer these are exactly three records for each article, the count by
                // which SoloRechazosDeBajas steps through the file.
                const bool written = file.add(nameOf(article), [&] {
                    const QStringList records{LineaDeArticulo(inLine, row["borrado"].isTrue() ? '1' : '0'),
                                              textLines('Z', row, CamposTexto::Z),
                                              textLines('Y', row, CamposTexto::Y)};
                    // A transfer hands them over beside the file.
                    return transferencia ? records : records + longTextLines(tienda, article.codigo);
                });
                if (written && !row["borrado"].isTrue()) {
                    if (transferencia)
                        transferencia->fueraDeLinea[article.codigo] = {
                            // Only a price per 100 g goes beside the line; for others the empty
                            // value says that the line's price holds.
                            article.prc100g ? std::optional(article.precio) : std::nullopt,
                            article.tipo_iva,
                            article.tara,
                            article.onkey,
                            LeerLineas2040(article.codigo).lineas,
                            longTexts(tienda, article.codigo)};
                    if (!onlyOurs) tellLosses(article);
                }
                // A row that was left out keeps its marks and so comes up again in the next
                // export. Nor is anything marked unless the program works for all shops.
                if (!written || Estado.NumeroTienda != TodasLasTiendas) continue;
                storeRow(row, {{"tran_plu", Enviando}, {"tran_texto", Enviando}, {"tran_tx1", Enviando}});
            }
            // Still inside storeTogether, so a file that can't be written throws before the marks
            // are settled.
            file.save();
        });
    });
}

// Moves on only articles whose three marks all still say Enviando. One that was changed meanwhile
// has tran_plu back at NoEnviado, doesn't match, and remains to be sent.
void DarPorTransferidos(const Database& tienda) {
    tienda.execute(
        "update articulo set tran_plu=?1,tran_texto=?1,tran_tx1=?1"
        " where tran_plu=?2 and tran_texto=?2 and tran_tx1=?2",
        {Enviado, Enviando});
}

// True when each refused line belongs to the deletion of an article that this shop doesn't have
// live either; also true when nothing was refused.
bool SoloRechazosDeBajas() {
    constexpr int records = 3;  // of an article
    const Database shop = Tienda();
    const QStringList lines = readTextLines(besideProgram("global.dat"));
    QSet<QString> harmless;  // a refused line loses its first character, or gets another
    for (qsizetype i = 0; i < lines.size(); i += records) {
        // Only groups that start with an article line of action 1 count, and not if the code is in
        // use again.
        if (!lines[i].startsWith(u"51") || !ArticuloVivo(shop, cut(lines[i], 3, 6).toInt()).eof()) continue;
        for (const QString& line : lines.mid(i, records)) harmless.insert(line.mid(1));
    }
    return std::ranges::all_of(LeerRechazos(), [&](const QString& line) {
        // Both forms are tried: for an exported "51000123" the set holds "1000123", which matches
        // a refused "1000123" directly and "x1000123" after its first character is cut.
        return harmless.contains(line) || harmless.contains(line.mid(1));
    });
}
