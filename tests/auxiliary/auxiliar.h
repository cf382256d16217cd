/*
 * Prepares a program folder with a shop for the auxiliary program and turns its results into plain
 * texts that a test can compare. Data goes in as SQL statements, as an order in ortalin.tmp or as
 * whole shop folders. Listings come back by way of a real PDF, tables as rows joined by bars.
 * Databases are opened for one step at a time, so that the code under test can attach or replace
 * the files.
 */
#pragma once
#include "auxiliary/listings/informe.h"
#include "auxiliary/start/estado.h"
#include "platform/files/textfile.h"
#include "platform/print/output.h"
#include "tests/support/pdf.h"
#include "tests/support/program.h"
#include "tests/support/shop.h"

// A program folder as `ortalin` finds it. The shop is not kept open: a listing attaches it.
class ConAuxiliar : public WithPrograms {
  protected:
    ConAuxiliar() {
        // Auxiliar is global and is replaced whole, so fields not named here return to their
        // defaults. The blank in the backup folder's name puts paths with spaces to the test.
        Auxiliar = {.CarpetaNgt = folder.path() + '/', .CarpetaBackup = path("my copies")};
        CargarTextosIdioma();
        makeShop();
    }

    // Statements, parted by ";".
    static void sql(const QString& statements, const QString& file = Rutas.RutaBaseDatos) {
        const Database base = Database::open(file);
        // The text is cut at every ";", even inside quotes, so a value must not contain one.
        for (const QString& statement : statements.split(u';', Qt::SkipEmptyParts)) base.execute(statement);
    }

    // Each row as "a|b|c".
    static QStringList rows(const Database& base, const QString& query) {
        QStringList all;
        for (Recordset& row : base.query(query)) {
            QStringList cells;
            for (int i = 0; i < row.columnNames().size(); ++i) cells.append(row[i].text());
            all.append(cells.join(u'|'));
        }
        return all;
    }
    static QStringList work(const QString& query) { return rows(AbrirBaseTrabajo(), query); }

    // The lines of all pages. Where TESSELQN_PICTURES names a folder, the file stays there.
    QStringList paper(const Informe& informe) const {
        // The file bears the name of the running test, so a second call in the same test writes
        // over the first.
        const QString file = qEnvironmentVariable("TESSELQN_PICTURES", folder.path()) + '/' +
                             testing::UnitTest::GetInstance()->current_test_info()->name() + ".pdf";
        savePdf(PrepararInforme(informe), file);
        QStringList lines;
        for (const QStringList& page : pdfPages(file)) lines += page;
        return lines;
    }

    void request(const QString& order, const QString& argument = {}, const QString& counter = {}) const {
        // Seven lines whose order counts. Without a counter the fifth is "N" and the last stays
        // empty.
        replaceTextLines(path("ortalin.tmp"), {Rutas.RutaBaseDatos, Rutas.RutaParametros, order, argument,
                                               counter.isEmpty() ? "N" : "y", "ana", counter});
    }

    // A shop's folder; its article and both its texts hold `mark`.
    void putShop(const QString& name, const QString& mark) const {
        makeFolder(path(name));
        const QString file = path(name + "/dbasevekta.mdb");
        // The old file goes first, so that putting a shop again replaces its article instead of
        // adding to it.
        QFile::remove(file);
        makeShop(file).execute("insert into articulo(codigo,des_plu1,tran_plu) values(1,?,'*')", {mark});
        for (const char* text : {"/tesselqn.ini", "/tienda.cfg"}) replaceText(path(name + text), mark);
    }
    // "database|settings|description"
    QString shopHolds(const QString& name) const {
        // After putShop with "x" this gives "x|x|x". A folder restored only in part shows
        // different marks side by side.
        return Database::open(path(name + "/dbasevekta.mdb")).value("select des_plu1 from articulo").text() +
               '|' + readText(path(name + "/tesselqn.ini")) + '|' + readText(path(name + "/tienda.cfg"));
    }
};

inline testing::AssertionResult holds(const QStringList& lines, const QStringList& wanted) {
    // Here the next search begins. A line found at index 4 moves it to 5, and one not found gives
    // -1 + 1 = 0, which ends the check. Other lines may stand between, but a line wanted twice
    // must be there twice.
    qsizetype at = 0;
    for (const QString& line : wanted)
        if ((at = lines.indexOf(line, at) + 1) == 0)
            return testing::AssertionFailure() << "no \"" << qPrintable(line) << "\" in its place:\n"
                                               << qPrintable(lines.join('\n'));
    return testing::AssertionSuccess();
}
