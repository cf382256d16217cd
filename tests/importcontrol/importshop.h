/*
 * Builds the input of the import tests. A short field list and rows of texts become a layout under
 * etc and a fixed-width data file beside the program, which ImportShop hands to
 * Importar_Background. The tests then judge a run by its result, its log, the trace and the rows
 * of the shop. The layout has to be in place before the import starts, so import writes both files
 * first.
 */
#pragma once
#include "interchange/host/anfitrion.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"

// Writes a layout and its file in the program folder. `fields`: "COD:6 TXT0:25", codes with their extra
// numbers and widths, side by side. `lines`: their texts with "|" between, each filled to its width.
inline void writeImportFile(const QString& name, const QString& fields, const QStringList& lines) {
    QStringList layout{"0"}, data;
    QList<int> widths;
    // Columns count from 1 and both ends are included: "COD:6 PLU:4" gives COD 1 to 6 and PLU 7 to
    // 10.
    int start = 1;
    for (const QString& field : fields.split(u' ')) {
        QString code = field.section(u':', 0, 0);
        int extra = 0;
        // These codes carry their number in the last column of the layout, so "TXT0" becomes code
        // TXT with extra 0. Other codes keep their digits, as in TRM1.
        for (const QString indexed : {"TXT", "TLT", "TARIF."})
            if (code.startsWith(indexed)) extra = std::exchange(code, indexed).mid(indexed.size()).toInt();
        widths.append(field.section(u':', 1).toInt());
        layout.append(
            u"\"%1\",\"\",%2,%3,%4"_qs.arg(code).arg(start).arg(start + widths.last() - 1).arg(extra));
        start += widths.last();
    }
    for (const QString& line : lines) {
        QStringList texts = line.split(u'|');
        // The last text keeps its own length, so a line can end before its last column does.
        for (qsizetype i = 0; i + 1 < texts.size(); ++i) texts[i] = leftField(texts[i], widths[i]);
        data.append(texts.join(QString()));
    }
    makeFolder(besideProgram("etc"));
    replaceTextLines(besideProgram("etc/" + name + ".fia"), layout);
    replaceTextLines(besideProgram(name), data);
}

inline const QString basicFields = "COD:6 PLU:4 MOS:2 PRC:6 TXT0:25";

inline QStringList manyArticles(int count) {
    QStringList lines;
    // The remainder keeps the PLU within its four columns: article 10001 gets PLU 1.
    for (int n = 1; n <= count; ++n)
        lines.append(u"%1|%2|1|%3|ARTICULO %1"_qs.arg(n).arg(n % 10000).arg(100 + n));
    return lines;
}

// A shop with the counters 1 and 2, which are 11 and 12 on the scales.
class ImportShop : public InShop {
  protected:
    ImportShop() { shop.execute("insert into seccion(codi_ident,secc_maqui) values(1,11),(2,12)"); }

    ResultadoImport import(const QString& fields, const QStringList& lines, const QString& name = "art.dat") {
        writeImportFile(name, fields, lines);
        return Importar_Background(name, options);
    }

    // Of the result log: "1 4 99".
    QString outcomes(const QString& log = "art.log") const {
        QStringList codes;
        for (const QString& line : readTextLines(path(log)))
            codes.append(line.section(" --> ", 1).section(u' ', 0, 0));
        return codes.join(u' ');
    }

    void allSent() { shop.execute("update articulo set tran_plu='*', tran_texto='*', prc3=0"); }
    void mark(const QString& marker) { placeMarker(path(marker)); }
    QString rows(const QString& sql) const { return content(shop, sql); }
    QString trace() const { return readText(path("logtessel.txt")); }

    OpcionesImport options;
};
