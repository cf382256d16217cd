/*
 * Tests the grand totals: the window with its filters, sums and sorting, the listings printed from
 * it, the merging of .tot files and the numbered NGT pages. The fixture puts the same six sales
 * into gtsecs, gtarti and gtvend, so one set of sums serves several kinds. Choosing a kind loads
 * the table totales, the filters select from it, and the print button writes informe, which
 * printed reads back. Rows are read again only after waiting events have run, so a test has to let
 * them run before it looks at the list.
 */
#include <QHeaderView>

#include "auxiliary/totals/ficherostot.h"
#include "auxiliary/totals/ngt.h"
#include "auxiliary/windows/frmngt.h"
#include "auxiliary/windows/frmtotales.h"
#include "tests/auxiliary/auxiliar.h"
#include "tests/support/languages.h"

namespace {

using enum TipoTotales;

class Totales : public ConAuxiliar {
  protected:
    Totales() {
        // The fields are mode, date, counter, family or vendor, and amount. Mode 1 is shown as
        // Venta and mode 3 as Autoservicio; mode 12 has no entry in the filter, and its 6000 turns
        // up only in sums that take all modes together.
        const QString sales =
            "(1,'2023-02-09',7,1,0.1),(1,'2023-02-10',7,1,0.2),(1,'2023-02-11',7,1,1234567.59),"
            "(1,'2023-02-09',2,5,40),(3,'2023-02-09',7,1,500),(12,'2023-02-09',2,5,6000)";
        sql("insert into gtsecs(modo,fecha,codi_ident,codi_fam,pesetas) values" + sales +
            ";insert into gtarti(modo,fecha,codi_ident,codi_fam,pesetas) values" + sales +
            ";insert into gtvend(modo,fecha,codi_ident,ident_vend,pesetas) values" + sales +
            ";update gtarti set "
            "codigo=codi_fam*10,plu=codi_fam,txt_fam='Fam',des_plu1=iif(codi_fam=1,'<b>A&B','azul');"
            "insert into equipos(numero_eqp,codi_ident) values(3,2)");
        window.show();
    }
    // The form comes from form() and is not owned by the fixture, so it is unloaded here to keep
    // its state from the next test.
    ~Totales() override { window.unload(); }

    // A negative place counts from the end, so -1 means the last column, which holds the amounts
    // whatever the number of columns.
    QStringList column(int place) const {
        QStringList cells;
        for (int row = 0; row < list.count(); ++row)
            cells.append(list.cell(row, place < 0 ? columns() + place : place));
        return cells;
    }
    int columns() const { return list.horizontalHeader()->count(); }
    ComboBox& filter(int place) const { return window.combo("CmbFiltro", place); }
    QStringList entries(int place) const {
        QStringList all;
        for (int i = 0; i < filter(place).count(); ++i) all.append(filter(place).itemText(i));
        return all;
    }
    // The rows are read when no event waits any more.
    void choose(int place, int entry) {
        filter(place).setCurrentIndex(entry);
        QApplication::processEvents();
    }
    void choose(int place, const QString& entry) { choose(place, filter(place).findText(entry)); }
    // Presses the print button and reads the report in the order in which its rows were written.
    // Tests that have a single column get plain values, others get fields joined by bars.
    QStringList printed(const QString& what = "pesetas") {
        window.button("Command1").press();
        return work("select " + what + " from informe order by rowid");
    }

    FrmTotales& window = form<FrmTotales>();
    // list refers into window and therefore has to be declared after it.
    RowsBox& list = window.get<RowsBox>("Lista");
};

TEST_F(Totales, FiltersSumsAndSorting) {
    window.elegir(Secciones);
    EXPECT_EQ(columns(), 9);
    EXPECT_EQ(entries(FiltroModo), (QStringList{"Venta", "Autoservicio"}));
    EXPECT_EQ(column(-1), (QStringList{"0,1", "40", "0,2", "1234567,59"}));
    EXPECT_EQ(list.cell(0, 4), "0");
    Label& sum = window.label("LblTot", 3);
    // The sum covers the shown mode: 0.1 + 40 + 0.2 + 1234567.59.
    EXPECT_EQ(sum.text(), "1234607,89");
    // The sum stands under its column and has to follow when another column is made wider.
    list.setColumnWidth(0, 90);
    EXPECT_NEAR(sum.x(), list.columnViewportPosition(8), 2);

    // Amounts sort as numbers; as texts, 1234567,59 would come before 40.
    emit list.headerClicked(8);
    EXPECT_EQ(column(-1), (QStringList{"0,1", "0,2", "40", "1234567,59"}));
    choose(FiltroDesde, "10/02/23");
    EXPECT_EQ(entries(FiltroHasta), (QStringList{"(Todos)", "10/02/23", "11/02/23"}));
    choose(FiltroHasta, "10/02/23");
    EXPECT_EQ(sum.text(), "0,2");
    // Widening the first day keeps the last day at the 10th, so the sale of the 11th stays out.
    choose(FiltroDesde, 0);
    EXPECT_EQ(column(-1), (QStringList{"0,1", "0,2", "40"})) << "somebody has chosen the last day";
    // A first day after the chosen last day makes that choice impossible, so it falls back to all
    // days and does not return when the first day is widened again.
    choose(FiltroDesde, "11/02/23");
    EXPECT_EQ(filter(FiltroHasta).text(), "(Todos)");
    choose(FiltroDesde, 0);
    EXPECT_EQ(filter(FiltroHasta).text(), "(Todos)");
    choose(FiltroModo, "Autoservicio");
    EXPECT_EQ(column(-1), QStringList{"500"});

    window.elegir(Articulos);
    EXPECT_EQ(filter(FiltroHasta).text(), "11/02/23");
    // The choice of a counter narrows the list of articles to those it has sold, here 5; taking
    // the choice back brings article 1 in again.
    choose(FiltroSeccion, "2");
    EXPECT_EQ(filter(FiltroSeccion).text(), "2");
    EXPECT_EQ(entries(FiltroPlu), (QStringList{"(Todos)", "5"}));
    EXPECT_EQ(column(-1), QStringList{"40"});
    choose(FiltroSeccion, 0);
    EXPECT_EQ(entries(FiltroPlu), (QStringList{"(Todos)", "1", "5"}));
    EXPECT_TRUE(person.messages.isEmpty());
}

TEST_F(Totales, WithoutFixedFamiliesTheirTextIsLeftOut) {
    Parametros.FamiliasFijas = false;
    window.elegir(Secciones);
    EXPECT_EQ(columns(), 8);
    EXPECT_EQ(printed("*").value(0), "7|2023-02-09|1|||||0.1");
    window.elegir(Articulos);
    window.check("ChkTotPer").setChecked(true);
    EXPECT_EQ(columns(), 10);
    // Over a period all modes are added: 0.1 + 0.2 + 1234567.59 + 500 for article 1 and 40 + 6000
    // for article 5. Columns 1 and 6 show dashes instead of a value.
    EXPECT_EQ(column(1) + column(5) + column(6) + column(-1),
              (QStringList{"---", "---", "<b>A&B", "azul", "---", "---", "1235067,89", "6040"}));
}

TEST_F(Totales, AChosenLastDayLimitsThePrint) {
    for (const bool period : {false, true}) {
        // Going through another kind and back resets the filters, so both rounds begin alike.
        window.elegir(Secciones);
        window.elegir(Articulos);
        window.check("ChkTotPer").setChecked(period);
        choose(FiltroHasta, "10/02/23");
        // Up to the 10th a period adds 40 + 6000 and 0.1 + 0.2 + 500; without a period the three
        // sales of mode 1 are printed singly.
        EXPECT_EQ(printed(), (period ? QStringList{"6040", "500.3"} : QStringList{"0.1", "40", "0.2"}));
        EXPECT_EQ(filter(FiltroDesde).text() + filter(FiltroHasta).text(), "09/02/2310/02/23");
    }
    window.elegir(Vendedores);
    window.check("ChkLocal").setChecked(true);
    // With ChkLocal ticked the print also holds the 500 of mode 3, which the list with its four
    // rows leaves out.
    EXPECT_EQ(printed(), (QStringList{"0.1", "40", "500", "0.2", "1234567.59"}));
    EXPECT_EQ(list.count(), 4);
    EXPECT_EQ(readText(path("ngtord")), "00001\r\n");
}

TEST_F(Totales, APeriodHasEachArticleOnceUnderItsNewestNames) {
    // Article 1 now has different names on its three days. The ones of the 11th must win, and the
    // differing names must not split the article into several rows.
    sql("update gtarti set txt_fam='New',des_plu1='verde' where codi_fam=1 and fecha='2023-02-11';"
        "update gtarti set txt_fam='Older' where codi_fam=1 and fecha='2023-02-10'");
    window.elegir(Articulos);
    window.check("ChkTotPer").setChecked(true);
    EXPECT_EQ(column(3) + column(6), (QStringList{"New", "Fam", "verde", "azul"}));
    EXPECT_EQ(printed("agrupador,txt_fam,des_plu1,pesetas"),
              (QStringList{"2|Fam|azul|6040", "7|New|verde|1235067.89"}));
}

TEST_F(Totales, WhatIsSoldMeanwhileIsListedAndPrinted) {
    window.elegir(Articulos);
    window.check("ChkTotPer").setChecked(true);
    choose(FiltroDesde, 0);
    choose(FiltroFamilia, "5");
    EXPECT_EQ(printed("codi_fam,pesetas"), QStringList{"5|6040"});
    // The sale is made while the list is open, and printing has to read it in and refresh the list
    // as well.
    sql("insert into gtarti(modo,fecha,codi_ident,codi_fam,codigo,pesetas) values(1,'2023-02-11',2,5,51,7)");
    EXPECT_EQ(printed("codi_fam,pesetas"), (QStringList{"5|6040", "5|7"}));
    EXPECT_EQ(column(-1), (QStringList{"6040", "7"}));
    sql("insert into gtarti(modo,fecha,codi_ident,codi_fam,codigo,pesetas) values(1,'2023-02-12',2,6,60,8)");
    choose(FiltroDesde, 0);
    EXPECT_EQ(filter(FiltroFamilia).text(), "5");
    // The two last entries are joined here: family 6 and the day 12/02/23.
    EXPECT_EQ(entries(FiltroFamilia).last() + entries(FiltroHasta).last(), "612/02/23");
    // The chosen family has no sales left. The filter must keep it and show an empty list rather
    // than silently turn to all families.
    sql("delete from gtarti where codi_fam=5");
    emit list.headerClicked(0);
    EXPECT_EQ(filter(FiltroFamilia).text(), "5");
    EXPECT_EQ(list.count(), 0);
    choose(FiltroFamilia, "6");
    choose(FiltroDesde, "09/02/23");
    choose(FiltroHasta, 0);
    // The chosen first day disappears from the data but still works as a limit, so the sale of the
    // 12th is printed.
    sql("delete from gtarti where fecha='2023-02-09'");
    EXPECT_EQ(printed(), QStringList{"8"}) << "days were purged";
}

TEST_F(Totales, PaperAndWebPageHoldTheSameSums) {
    // ListadoTotales reads what CargarTotales has put into totales, so the loading comes first.
    CargarTotales(Articulos);
    const Informe informe = ListadoTotales({.tipo = Articulos, .filtros = {1, QDate(2023, 2, 9)}}, false);
    const QStringList lines = paper(informe);
    EXPECT_TRUE(
        holds(lines, {"Tipo de Venta: Venta Desde: 09/02/23", "Sección 2", "09/02/23 5 Fam 50 5 azul 40",
                      "Sección 7", "11/02/23 1 Fam 10 1 <b>A&B 1234567,59"}));
    saveHtml(PrepararInforme(informe), path("page.htm"));
    const QString page = QString::fromUtf8(readFile(path("page.htm")));
    // Article 1 has three sales in mode 1 and so three rows; its name must be escaped on the page
    // but appear as it is on paper.
    EXPECT_EQ(page.count("&lt;b&gt;A&amp;B"), 3);
    for (const char* sum : {"1234567,89", "1234607,89"})
        EXPECT_TRUE(page.contains(sum) && lines.join(' ').contains(sum)) << sum;
    EXPECT_EQ(ListadoTotales({.tipo = Articulos, .porPeriodo = true}, false).titulo.text(),
              "Grandes Totales por Artículo Tot. Per. 09/02/23-->11/02/23");
}

TEST_F(Totales, ABoundUserSeesNoOtherCounter) {
    Parametros.UsuariosActivos = true;
    UsuarioActual.SeccionUsuario = 7;
    window.check("ChkLocal").setChecked(true);
    for (const TipoTotales tipo : {Secciones, Vendedores, Articulos}) {
        window.elegir(tipo);
        // The counter filter offers just the user's own 7 and no entry for all, while the family
        // filter keeps its own.
        EXPECT_EQ(entries(FiltroSeccion) + entries(FiltroFamilia), (QStringList{"7", "(Todos)", "1"}));
        EXPECT_EQ(column(1), QStringList(3, "7"));
        // There are four printed rows against three in the list, because ChkLocal brings in the
        // sale of mode 3.
        EXPECT_EQ(printed("agrupador"), QStringList(4, "7"));
    }
    window.check("ChkTotPer").setChecked(true);
    for (const int entry : {0, 1}) {  // without and with a date
        choose(FiltroDesde, entry);
        EXPECT_EQ(column(-1), QStringList{"1235067,89"});
        EXPECT_EQ(printed("agrupador,pesetas"), QStringList{"7|1235067.89"});
    }
    window.elegir(Ngt);
    EXPECT_EQ(column(1), QStringList(3, "7"));
    person.texts = {path("ngt.pdf")};
    window.button("Command1").press();
    EXPECT_EQ(pdfPages(path("ngt.pdf"))[0].last(), "Total .....................:1235067,89");
}

TEST_F(Totales, FilesAreAddedToWhatTheShopHolds) {
    sql("insert into vendedor(ident_vend,nombre) values(7,'Ana');"
        "insert into articulo(codigo,plu,codi_ident,codi_fam,des_plu1) values(50,5,2,5,'azul')");
    // "|" parts the fields, for the reader.
    const auto file = [&](const char* name, const QString& lines) {
        replaceText(path(name), QString(lines).remove(u'|'));
    };
    // Scale 03 belongs to counter 2 through the fixture's row in equipos. The digit after the
    // vendor is the sign: 0 takes 9.87 away from the 40 already held for vendor 5, leaving 30.13.
    // A final 0 leads to mode 1 and the 2 to mode 3.
    file("01gtvend.tot",
         "090223|03|07|1|0000987|-000100|              |0000012|0000001|0000009|0\r\n"
         "090223|03|05|0|0000987|0000100|              |0000001|0000000|0000009\r\n"
         "090223|03|08|1|0000987|0000100|              |0000000|0000001|0000009|2\r\n"
         "090223|03|09|1|0000987|0000100|              |0000000|0000000|0000009|0\r\n\r\n");
    file("01gtart.tot",
         "090223|03|0005|000001500|1|0000250|0000002|0000003|0\r\n"
         "310223|99|0009|000000001| |0000100|0000001|0000000|5\r\n");
    // Here a blank sign adds, giving 1.5, while 0 takes away, giving -0.25. The first line ends
    // without a mode and counts as mode 1.
    file("01gtmaq.tot",
         "090223|03| |0000150|0000002|0000003|0000004\r\n"
         "090223|03|0|0000025|0000001|0000001|0000001|1\r\n"
         "090223|03|1|0000999|0000002|0000000|0000004\r\n");
    const auto merged = [&](TipoTotales tipo, const char* where) {
        window.elegir(tipo);
        // A bare column as the condition keeps rows where it is neither null nor zero, which
        // leaves out shop rows that no file has touched.
        return work(u"select * from totales where %1 order by rowid"_qs.arg(where));
    };
    EXPECT_EQ(merged(Vendedores, "tiquets"),
              (QStringList{"1|2023-02-09|2|5||0|1|9|1|0|0|30.13", "1|2023-02-09|2|7|Ana|1|1|9|12|0|0|9.87",
                           "3|2023-02-09|2|8| |1|1|9|0|0|0|9.87"}));
    EXPECT_EQ(merged(Articulos, "peso"), (QStringList{"1|2023-02-09|2|5|Fam|50|5|azul|2|3|1.5|42.5",
                                                      "3|2023-03-03|0|0||0|9||1|0|0.001|-1"}));
    EXPECT_EQ(merged(Secciones, "tiquets"),
              (QStringList{"1|2023-02-09|2|0||4|2|0|3|1.5", "3|2023-02-09|2|0||1|1|0|1|-0.25"}));
    // 40 + 6000 + 1.5 - 0.25 = 6041.25; the 9.99 of the third line does not count.
    EXPECT_EQ(merged(Ngt, "codi_ident=2"), QStringList{"2023-02-09|2|6041.25"});
    EXPECT_FALSE(window.label("Label4").isHidden());
    EXPECT_TRUE(person.messages.isEmpty());
}

TEST_F(Totales, ABadLineIsToldOnceAndAFailedLoadLeavesNoRows) {
    Auxiliar.TiendaTotales = 12;
    makeFolder(path("t12"));
    const QString good = "09022303000500000150010000250000000200000030";
    // The middle line is one character short. Reading stops there, so the sound third line is not
    // added and the weight stays 1.5 instead of 3.
    replaceTextLines(path("t12/12gtart.tot"), {good, good.chopped(1), good});
    // Articulos is chosen twice, yet the bad line must be told only once.
    for (const TipoTotales tipo : {Articulos, Secciones, Articulos}) window.elegir(tipo);
    EXPECT_EQ(work("select sum(peso) from totales"), QStringList{"1.5"});
    ASSERT_EQ(person.messages.size(), 1);
    EXPECT_TRUE(person.messages[0].text.contains("12gtart.tot") &&
                person.messages[0].text.contains("línea 2"));

    // Renaming the table makes the load fail; the list must then be empty and printing disabled,
    // not left with rows of the kind before. Once the table is back, a click on a header is enough
    // to load again.
    sql("alter table gtvend rename to otra");
    window.elegir(Vendedores);
    EXPECT_EQ(person.messages.size(), 2);
    EXPECT_EQ(list.count(), 0);
    EXPECT_FALSE(window.button("Command1").isEnabled());
    sql("alter table otra rename to gtvend");
    emit list.headerClicked(0);
    EXPECT_EQ(list.count(), 4);
}

TEST_F(Totales, TheNgtNumberIsTheUsersToChange) {
    replaceTextLines(path("ngtord"), {"0042"});
    window.elegir(Ngt);
    click(window.button("Command3"));
    frmnGT& question = form<frmnGT>();
    EXPECT_EQ(question.text("Text1").text(), "000042");
    question.text("Text2").clear();
    // The letter is ignored, so only 7 remains and is stored with six digits.
    type(question.text("Text2"), "a7");
    click(question.button("Command1"));
    EXPECT_EQ(readText(path("ngtord")), "000007\r\n");
    // The four rows are numbered on from the new number: 7, 8, 9, 10.
    EXPECT_EQ(column(1) + column(3), (QStringList{"2", "7", "7", "7", "7", "8", "9", "10"}));

    // No file name has been supplied, which counts as cancelling. The number in ngtord stays 7,
    // though written with five digits.
    click(window.button("Command1"));  // cancelled
    EXPECT_EQ(readText(path("ngtord")), "00007\r\n");
    EXPECT_TRUE(person.messages.isEmpty());
    person.texts = {path("no/such/folder.pdf")};
    click(window.button("Command1"));
    EXPECT_EQ(person.messages.size(), 1);
}

TEST_F(Totales, AnNgtPageHoldsFiftyFiveRows) {
    replaceTextLines(path("cabngt.txt"), {"Casa Pepe", "Calle Mayor"});
    // 55 rows just fill the first page and the total still moves to a second one; with 56 the last
    // row goes there too, below the repeated heading. The totals are 55 * 1.1 = 60.5 and 56 * 1.1
    // = 61.6.
    for (const int count : {55, 56}) {
        sql(u"delete from gtsecs;with recursive n(i) as (select 1 union all select i+1 from n where i<%1) "
            "insert into gtsecs(fecha,codi_ident,pesetas) select '2023-02-09',i,1.1 from n"_qs.arg(count));
        CargarTotales(Ngt);
        // Sorting by the counter puts counter 55 in row 55, so row, counter and running number
        // agree.
        ListaTotales filas({.tipo = Ngt, .ColumnaOrden = 1});
        const QString file = qEnvironmentVariable("TESSELQN_PICTURES", folder.path()) + "/ngt.pdf";
        ImprimirListadoNgt(filas, {file});
        const QList<QStringList> pages = pdfPages(file);
        ASSERT_EQ(pages.size(), 2);
        EXPECT_EQ(pages[0].last(), "09/02/2023 55 0000001,10 000055");
        QStringList second = {"Casa Pepe", "Calle Mayor",
                              "Total .....................:00000" + QString(count == 55 ? "60,50" : "61,60")};
        if (count == 56) second.insert(2, "09/02/2023 56 0000001,10 000056");
        EXPECT_EQ(pages[1], second);
    }
}

TEST_F(Totales, EachKindFitsAndAPeriodIsTyped) {
    for (const int language : {0, 1000, 2000, 3000})
        for (const TipoTotales tipo : {Secciones, Articulos, Vendedores, Ngt}) {
            speak(language);
            window.elegir(tipo);
            expectFits(window, u"FrmTotales-kind%1-%2"_qs.arg(int(tipo)).arg(language / 1000));
        }
    // Without a pause, and from and to days without sales.
    window.elegir(Secciones);
    sql("delete from gtsecs where fecha='2023-02-10'");
    emit list.headerClicked(0);
    filter(FiltroDesde).setFocus();
    // Neither typed day has sales: the 8th moves on to the 9th and the 10th, just deleted, moves
    // back to it. That leaves the two sales of the 9th.
    typeAhead(window, "8/2\t10/2\t");
    EXPECT_TRUE(QTest::qWaitFor([&] { return list.count() == 2; }));
    EXPECT_EQ(filter(FiltroDesde).text() + filter(FiltroHasta).text(), "09/02/2309/02/23");
    // A sale that comes in meanwhile refills the lists.
    filter(FiltroDesde).setCurrentIndex(0);
    type(filter(FiltroHasta), "1");
    sql("insert into gtsecs(modo,fecha,codi_ident,pesetas) values(1,'2023-02-12',2,7)");
    QApplication::processEvents();
    // The refill must not discard the 1 typed before it. Together with these keys it makes 11/2;
    // if it were lost, the day would be 1/2.
    QTest::keyClicks(&filter(FiltroHasta), "1/2\t");
    EXPECT_EQ(filter(FiltroHasta).text(), "11/02/23");
}

}  // namespace
