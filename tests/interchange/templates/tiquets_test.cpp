/*
 * Checks exports of ticket headers and lines: what each element writes, the order of rows, when
 * rows are marked as exported, and which files may be replaced or must be left alone. Tests sell
 * tickets straight into cabecera and tickets, run a template and compare both the file and the
 * reserv3 marks. The marks decide what a pending run takes, so they may turn to SI only once the
 * file is in place. Files for single tickets add a further rule, since two tickets can share a
 * name.
 */
#include "platform/data/filecare.h"
#include "tests/interchange/templates/exportshop.h"
#include "tests/support/content.h"
#include "tests/support/fulldisk.h"

namespace {

class ExportTickets : public ExportShop {
  protected:
    ExportTickets() {
        Parametros.PatronFicheroTiquets = "BBTTTT";
        makeTemplate("cab", 4, {{0, 1, "C"}, {1, 2}});
        makeTemplate("lin", 5, {{4, 2}, {5, 2}});
        // The folder part and the blank behind the name have to be ignored when the lines'
        // template is looked up.
        joinTemplates("todo", "cab", "x\\lin ");
    }

    // The header writes its number with zeros in front, the lines don't.
    void sell(int number, const QList<int>& lines, int daysLater = 0) {
        const QDate when = day.addDays(daysLater);
        const Columns both{{"d_fecha", when}, {"stpetic", "16"}, {"reserv3", "NO"}};
        const QString date = when.toString("dd/MM/yy");
        add("cabecera", both + Columns{{"nume", QString("00" + QString::number(number))},
                                       {"fecha", date},
                                       {"hora", "09:45:12"},
                                       {"balanza", 3}});
        for (const int line : lines)
            add("tickets", both + Columns{{"nume", QString::number(number)},
                                          {"date", date},
                                          {"hour", "09:45:12"},
                                          {"numbal", 3},
                                          {"numlin", QString::number(line)},
                                          {"lincan", "0"}});
    }

    QString marks() const {
        // Gives the headers' marks, a bar, then the lines' marks, both in the order sold. The
        // inner selects hand group_concat its rows in that order.
        return content(
            shop,
            "select (select group_concat(reserv3) from (select reserv3 from cabecera order by rowid)),"
            "(select group_concat(reserv3) from (select reserv3 from tickets order by rowid))");
    }
};

TEST_F(ExportTickets, AHeadersElements) {
    sell(123, {});
    shop.execute(
        "update cabecera set "
        "seccion='2',vended='4',numlin='5',lincan='6',importe=12.5,codcli='10',typtic='1',"
        "codbar='1234567890123',tipopago=7,importe_bruto=-3.2,numlote='L1',factura='A1',por4=21,base4=1.5,"
        "imp4=0.25,descuento=5,totalunits=3,totalweight=0.5");
    // The system's letter replaces the number's first digit: 000123 becomes K00123. For the
    // barcode, "0307" takes seven characters from the third, and a start of 00 leaves the column
    // blank.
    makeTemplate("a", 4,
                 {{1, 6},
                  {2, 1},
                  {3, 1},
                  {4, 1},
                  {5, 1},
                  {6, 1},
                  {8, 5},
                  {10, 2},
                  {11, 8},
                  {12, 1},
                  {13, 8, "0307"},
                  {13, 2, "0002"},
                  {14, 1},
                  {16, 1},
                  {18, 3},
                  {19, 3},
                  {36, 1}},
                 {3, "1", "K"});
    EXPECT_EQ(exported("a"), "K00123 2 3 4 5 6 09:45 10 15/10/30 1 3456789     + 7 L1  A1  3");

    for (const char* name : {"b", "b.csv"})
        makeTemplate(name, 4,
                     {{7, 7}, {9, 2}, {17, 5}, {24, 6}, {29, 4}, {34, 4}, {30, 1}, {35, 4}, {37, 6}});
    // Only the first line of this file is used, and only for a template whose name ends in .csv.
    replaceTextLines(path("cabcabcsv.cfg"), {"titles", "more"});
    EXPECT_EQ(exported("b"), "0001250 16 -0320 002100 0150 0025 0 0500 000500");
    EXPECT_EQ(exported("b.csv"), "titles / 12,5 16;0,00 -3,2 021,00 1,5 0,25 0,00 5,00 00,500");
    // With 64 the CSV moves 12,5 from in front of the number to behind it. The gross amount, base
    // and tax become 0,00, while the rate stays.
    shop.execute("update cabecera set stpetic='64'");
    EXPECT_EQ(exported("b.csv"), "titles / 0,00 64;12,5 0,00 021,00 0,00 0,00 0,00 5,00 00,500");
}

TEST_F(ExportTickets, ALinesElementsAndItsCancellation) {
    sell(42, {7});
    shop.execute(
        "update tickets set "
        "vendor='3',secc='6',code='12A',price=5,amount=2.5,weight=0.5,typtic='1',tipopago=2,"
        "item='P'||char(10)||'N',plu='20',dpt='23',importe_bruto=3,numlote='L',clientet='26',porcentaje=21,"
        "factura='F',"
        "descuento=1,iva=4");
    makeTemplate("a", 5,
                 {{1, 8},  {2, 5},  {3, 1},  {4, 4},  {5, 1},  {6, 1},  {7, 4},  {13, 1}, {14, 2}, {16, 1},
                  {17, 4}, {18, 1}, {19, 1}, {20, 2}, {21, 1}, {23, 2}, {25, 1}, {26, 4}, {28, 1}, {30, 2}},
                 {3, "1", ""});
    // The code 12A loses its letter in a numeric column, and the line break inside the item's text
    // becomes a blank, which keeps the ticket line in one piece.
    EXPECT_EQ(exported("a"), "15/10/30 09:45 3 0042 7 6 0012 1 16 2 P N  0 0 20 3 23 L 0026 F 4 ");

    // A cancelled line comes out twice, as sold and then reversed. The plain file negates price,
    // amount and weight; the CSV writes 0 for the amount both times and negates only the weights.
    shop.execute("update tickets set lincan='1'");
    for (const char* name : {"b", "b.csv"})
        makeTemplate(name, 5, {{8, 4}, {9, 6}, {10, 6}, {12, 6}, {15, 1}, {24, 3}, {27, 5}, {29, 4}});
    EXPECT_EQ(exported("b"),
              "0500 000250 000500 000500 + 300 02100 0100 / -500 -00250 -00500 -00500 + 300 -2100 -100");
    EXPECT_EQ(exported("b.csv"),
              "5,00 000,00 00,500 00,500 + 300 21,00 1,00 / 5,00 000,00 -0,500 -0,500 + 300 21,00 1,00");

    // Element 12 gave the weight while there were no units; now it gives the 2 units. With the
    // marker in place the sold line shows the code as text, "  12A", and the reversal as digits.
    // The sign turns as well, from - to +.
    shop.execute("update tickets set units=2,amount=-1");
    placeMarker(path("quorvel.txt"));
    makeTemplate("c", 5, {{7, 5}, {11, 2}, {12, 2}, {15, 1}, {18, 1}});
    EXPECT_EQ(exported("c"), "  12A 02 02 - 1 / 00012 -2 -2 + 1");
    // These runs did not ask for pending rows, yet the lines are marked; the header keeps NO, as
    // no template used it.
    EXPECT_EQ(marks(), "NO|SI");
}

TEST_F(ExportTickets, RowsComeInTheirOrder) {
    sell(10, {10, 2});
    sell(9, {1});
    sell(8, {1}, 1);
    // 36525 days are exactly a hundred years here, so dd/MM/yy gives the same text and only
    // d_fecha tells the two days apart.
    sell(7, {1}, -36525);  // the same text, a century before
    EXPECT_EQ(exported("lin"), "09 01 / 10 02 / 10 10");
    EXPECT_EQ(exported("cab"), "C 10 / C 09");
    EXPECT_EQ(exported("todo"), "C 10 / 10 02 / 10 10 / C 09 / 09 01");

    // A row without d_fecha must still be found, and placed, by its date text.
    shop.execute("update cabecera set d_fecha=null,fecha='01/01/26' where nume='008'");
    shop.execute("update tickets set d_fecha=null,date='01/01/26' where nume='8'");
    ExportarFicheroHIS("todo", {2026, 1, 1}, day);
    EXPECT_EQ(file("todo"), "C 08 / 08 01 / C 10 / 10 02 / 10 10 / C 09 / 09 01");

    // A CSV of headers follows the number at the invoice's end, 9 before 10, though the text
    // "A1-1" would sort before "A1-9".
    shop.execute("update cabecera set factura=iif(nume='009','A1-9-000009','A1-1-000010')");
    makeTemplate("cab.csv", 4, {{1, 2}});
    EXPECT_EQ(exported("cab.csv"), "09 / 10");
    // Without the column the element stays blank and the headers return to the order sold.
    dropColumn(shop, "cabecera", "factura");
    makeTemplate("cab.csv", 4, {{19, 1}, {1, 2}});
    EXPECT_EQ(exported("cab.csv"), "  10 /   09");
}

TEST_F(ExportTickets, PendingRowsAreMarkedOnceTheirFileIsDelivered) {
    sell(1, {1});
    sell(2, {1});
    // Any mark other than SI counts as pending, so this one has to be taken too.
    shop.execute("update cabecera set reserv3='--' where nume='001'");
    // The file is complete when it is handed over: with both lines in it this returns false, which
    // refuses it. A refusal is no failure, but no row is marked.
    const auto refuse = [&](const QString& file) { return readTextLines(file).size() != 2; };
    EXPECT_FALSE(ExportarFichero("cab", day, true, {.entregar = refuse}).fallo);
    EXPECT_EQ(marks(), "--,NO|NO,NO");
    EXPECT_EQ(exported("cab", true), "C 01 / C 02");
    EXPECT_EQ(marks(), "SI,SI|NO,NO");
    EXPECT_EQ(exported("cab", true), "nothing");
    sell(3, {1});
    EXPECT_EQ(exported("cab", true), "C 03");
    Parametros.ExportSoloDiario = false;
    // Without the daily limit this template writes its whole file anew, with the rows already
    // marked.
    EXPECT_EQ(exported("cab", true), "C 01 / C 02 / C 03");
}

TEST_F(ExportTickets, AnArchivedDayKeepsItsFile) {
    sell(1, {1});
    EXPECT_EQ(exported("cab"), "C 01");
    makeFolder(path("S"));
    // The copy takes the name of the month, 203010 for October 2030. With the headers then
    // deleted, the shop holds less of that day than the file does.
    copyDatabase(Rutas.RutaBaseDatos, path("S/203010.mdb"));
    shop.execute("delete from cabecera");
    sell(2, {1});  // late
    // Moving today on by one makes the sold day a past one.
    const OpcionesExportacion tomorrow{.hoy = day.addDays(1)};
    const Exportacion run = ExportarFichero("cab", day, false, tomorrow);
    // Writing the day again would leave only the late ticket 2 and lose ticket 1, so the run fails
    // and the file stays.
    ASSERT_TRUE(run.fallo);
    EXPECT_TRUE(run.fallo->text.contains("S/203010.mdb: cab queda como está"));
    EXPECT_EQ(file("cab"), "C 01");
    sell(3, {1}, 1);
    EXPECT_FALSE(ExportarFichero("cab", day.addDays(1), false, tomorrow).fallo);
    EXPECT_EQ(file("cab"), "C 03");

    Parametros.ExportSoloDiario = false;
    const Exportacion all = ExportarFichero("cab");
    // Over all days the run succeeds with what the shop still holds, and its notice ends with the
    // archive's folder.
    EXPECT_TRUE(all.entera() && all.aviso.endsWith(path("S")));
    EXPECT_EQ(file("cab"), "C 02 / C 03");
}

TEST_F(ExportTickets, PendingTicketsAreAppendedWithoutTheShopsNumber) {
    Estado.ModoMultitienda = true;
    sell(1, {1, 2});
    sell(2, {});
    sell(3, {1}, 1);
    EXPECT_EQ(exported("todo", true), "C 01 / 01 01 / 01 02 / C 02");
    EXPECT_EQ(exported("todo", true), "nothing");
    EXPECT_EQ(marks(), "SI,SI,NO|SI,SI,NO");
    Parametros.ExportSoloDiario = false;
    // Only ticket 3 is added by this run; the rest is what the file already held.
    EXPECT_EQ(exported("todo", true), "C 01 / 01 01 / 01 02 / C 02 / C 03 / 03 01");
    // Hidden files are listed too, so nothing temporary may be left behind.
    EXPECT_EQ(files(), "todo");
}

TEST_F(ExportTickets, BothSystemsMakeTwoPasses) {
    sell(1, {1});
    makeTemplate("cab", 4, {{0, 3, "abc"}, {1, 2}}, {3, "x", "y"});
    makeTemplate("lin", 5, {{4, 2}, {16, 2, "0203"}, {16, 1, "0107"}, {16, 1, "0001"}}, {3, "S", "K"});
    // Without the marker only the second system is written, with its letter. "0203" takes "bc"
    // from the header's line, while "0107" reaches past its six characters and a start of 00 lies
    // before it, so both leave blanks.
    EXPECT_EQ(exported("todo"), "abc K1 / K1 bc    ");
    placeMarker(path("quorvel.txt"));
    EXPECT_EQ(exported("todo"), "abc S1 / S1 bc     / abc K1 / K1 bc    ");
    EXPECT_EQ(marks(), "SI|SI");
}

TEST_F(ExportTickets, EachTicketGetsAFileOfItsOwn) {
    joinTemplates("bbtttt.dat", "cab", "lin");
    sell(1, {1});
    sell(2, {1}, 1);
    sell(3, {1});
    // A folder stands where the file of ticket 2 should go.
    makeFolder(path("out/030002.16A"));
    EXPECT_EQ(exported("bbtttt.dat", true), LeerTextoIdioma(Txt::FicheroNoCreado) + path("out/030002.16A"));
    // Its failure is reported but doesn't hold up the others: tickets 1 and 3 are written and
    // marked. Ticket 2 was tried although it belongs to the next day.
    EXPECT_EQ(marks(), "SI,NO,SI|SI,NO,SI");
    EXPECT_EQ(file("030003.15A"), "C 03 / 03 01");

    sell(4, {1}, 1);
    // One digit for the scale gives tickets 2 and 4 the same name on the same day; only one file
    // is made and the log names the clash.
    Parametros.PatronFicheroTiquets = "B";
    EXPECT_EQ(ExportarFichero("bbtttt.dat").ficheros, QStringList(path("out/3.16A")));
    EXPECT_TRUE(log().contains("3.16A: otro tique"));
    EXPECT_EQ(marks(), "SI,NO,SI,NO|SI,NO,SI,NO");
}

TEST_F(ExportTickets, AFileWaitsUntilTheOtherOfItsNameIsFetched) {
    joinTemplates("bbtttt.dat", "cab", "lin");
    Parametros.PatronFicheroTiquets = "B";
    const auto run = [&]() -> QString {
        const Exportacion done = ExportarFichero("bbtttt.dat", day, true);
        EXPECT_FALSE(done.fallo);
        // Adds " told" when the run was not whole, which here means that a ticket had to wait.
        return marks().section(u'|', 0, 0) + (done.entera() ? "" : " told");
    };
    replaceText(path("out/3.15A"), "of last year");
    sell(1, {1});
    sell(2, {1});
    sell(3, {1}, 1);
    // The old text is replaced by ticket 1. Ticket 2 wants the same name and waits, while ticket 3
    // has another day in its name.
    EXPECT_EQ(run(), "SI,NO,SI told");
    shop.execute("update tickets set reserv3='SI' where nume='2'");  // by a template of lines
    EXPECT_EQ(run(), "SI,NO,SI told");
    EXPECT_EQ(file("3.15A"), "C 01 / 01 01");
    // Two runs found the clash, but it is logged once.
    EXPECT_EQ(log().count("3.15A: otro tique"), 1);
    removeFile(path("out/3.15A"));
    EXPECT_EQ(run(), "SI,SI,SI");
    // The line is in the file although another template had marked it; the header's mark decides.
    EXPECT_EQ(file("3.15A"), "C 02 / 02 01");
    // The files are there but the marks are missing. The next run has to recognise its own files
    // and mark the tickets without telling of a clash.
    for (const char* table : {"cabecera", "tickets"})  // killed before their marks
        shop.execute(u"update %1 set reserv3='NO' where nume+0>1"_qs.arg(table));
    EXPECT_EQ(run(), "SI,SI,SI");

    // These elements leave the number out, so the files of tickets 4 and 5 are equal to the last
    // byte.
    makeTemplate("cab", 4, {{3, 2}});
    makeTemplate("lin", 5, {{21, 2}});
    sell(4, {1});
    sell(5, {1});
    EXPECT_EQ(run(), "SI,SI,SI,NO,NO told");
    removeFile(path("out/3.15A"));
    for (int time = 0; time < 2; ++time)
        EXPECT_EQ(run(), "SI,SI,SI,SI,NO told") << "though both say the same";
}

TEST_F(ExportTickets, MoneyThatIsCutIsTold) {
    sell(1, {});
    const struct {
        double amount;
        const char *name, *written;
        bool told;
        QList<TemplateColumn> columns;
    } cases[] = {
        {1299.6, "a", "29960", true, {{7, 5}}},  {999.99, "a", "99999", false, {{7, 5}}},
        {-109.58, "a", "10958", true, {{7, 5}}}, {-109.58, "a", "10958 -", false, {{7, 5}, {14, 1}}},
        {-99.58, "a", "-9958", false, {{7, 5}}}, {-1299.6, "a", "29960 -", true, {{7, 5}, {14, 1}}},
    };
    for (const auto& c : cases) {
        shop.execute("update cabecera set reserv3='NO',importe=?", {c.amount});
        makeTemplate(c.name, 4, c.columns);
        const Exportacion run = ExportarFichero(c.name, day, true);
        EXPECT_EQ(file(c.name), c.written);
        // The flag compares as 0 or 1, the number of remarks expected.
        EXPECT_EQ(run.reparos.size(), c.told) << c.amount;
        // A remark doesn't hold the ticket back; it is written and marked all the same.
        EXPECT_TRUE(marks().startsWith("SI"));
    }
    EXPECT_TRUE(log().contains("a: 7   x: la columna"));
    Parametros.ExportValorAbsoluto = true;
    shop.execute("update cabecera set importe=-109.58");
    makeTemplate("a", 4, {{7, 5}});
    // With absolute values a missing minus is intended and brings no remark.
    EXPECT_TRUE(ExportarFichero("a", day).entera());

    sell(1, {1, 2});
    shop.execute("update tickets set amount=1299.6");
    makeTemplate("l.csv", 5, {{9, 6}});
    EXPECT_TRUE(ExportarFichero("l.csv", day).entera());
    makeTemplate("l.csv", 5, {{9, 5}});
    // Both lines are cut, but a column is told of once in a run.
    EXPECT_EQ(ExportarFichero("l.csv", day).reparos.size(), 1);
}

TEST_F(ExportTickets, ADateThatIsCutIsTold) {
    sell(1, {});
    EscribirLog("");
    const struct {
        int layout, width;  // 0: dd/mm/yy, 2: dd/mm/yyyy, 6: ddmmyyyy
        // Cuts can look like real dates: 15/10/2030 in eight columns reads 15/10/20, another year.
        const char* written;
        bool told;
    } cases[] = {{0, 8, "15/10/30", false}, {0, 7, "15/10/3", true},      {0, 5, "15/10", true},
                 {2, 8, "15/10/20", true},  {2, 10, "15/10/2030", false}, {6, 6, "151020", true}};
    for (const auto& c : cases) {
        Parametros.ExportFormatoFecha = c.layout;
        makeTemplate("a", 4, {{11, c.width}});
        const qsizetype before = log().count("corta la fecha");
        // A cut date goes to the log only; the run still counts as whole.
        EXPECT_TRUE(ExportarFichero("a", day).entera());
        EXPECT_EQ(log().count("corta la fecha") - before, c.told) << c.written;
        EXPECT_EQ(file("a"), c.written);
    }
}

TEST_F(ExportTickets, NoExportWritesAFileOfTheProgram) {
    sell(1, {});
    Parametros.ExportRuta = folder.path();
    makeFolder(path("S"));
    makeFolder(path("disk/months"));
    // The folders t05 and disk/S are links, so a protected file can be reached by a path that
    // doesn't look like its own.
    ASSERT_TRUE(QFile::link("disk", path("t05")) && QFile::link("months", path("disk/S")));
    const std::pair<const char*, const char*> cases[] = {
        {"", "dbasevekta.mdb"},    {"", "DBASEVEKTA.MDB"},   {"", "dbasevekta-1.mdb-journal"},
        {"", "end_day.bat"},       {"", "pass.sec"},         {"", "logtessel.txt"},
        {"", "TesselQN.exe"},      {"", "libcore.so"},       {"/etc", "clavebalanza.txt"},
        {"/S", "203010.mdb"},      {"/t05/S", "203010.mdb"}, {"/t05", "tesselqn.ini"},
        {"", "multistart.ord"},    {"", "dns.txt"},          {"/t05", "dns.txt"},
        {"/etc", "clavesssh.txt"},
    };
    // Names are refused whatever their case, and also when the folder is reached through one link
    // or two.
    for (const auto& [where, name] : cases) {
        Parametros.ExportRuta = folder.path() + where;
        makeTemplate(name, 4, {{1, 2}});
        EXPECT_TRUE(exported(name).startsWith(LeerTextoIdioma(Txt::FicheroNoCreado))) << name;
    }
    EXPECT_EQ(shop.value("select count(*) from cabecera"), Value(1));
    // The ending alone forbids nothing. These files go to the etc folder, where the loop left the
    // setting.
    for (const char* name : {"ventas.mdb", "ventas.bat", "ventas.ini", "libventas.so"}) {
        makeTemplate(name, 4, {{1, 2}});
        EXPECT_EQ(exported(name), "01");
    }
    Parametros.ExportRuta = path("out");
    // A protected name is allowed in the output folder, as the program keeps no file of that name
    // there.
    EXPECT_EQ(exported("dbasevekta.mdb"), "01");
}

TEST_F(ExportTickets, NoLinkLeadsToAFileOfTheProgram) {
    sell(1, {1});
    // The plain run replaces its file and the pending run appends; neither way of writing may
    // follow a link to a protected file.
    for (const bool appends : {false, true}) {
        const QString name = appends ? "todo" : "cab", link = path("out/" + name);
        for (const char* own : {"../dbasevekta.mdb", "../dns.txt"}) {
            ASSERT_TRUE(QFile::link(own, link));
            EXPECT_TRUE(exported(name, appends).startsWith(LeerTextoIdioma(Txt::FicheroNoCreado))) << own;
            QFile::remove(link);
        }
        // A link to an ordinary file is followed, and the text arrives at its target.
        ASSERT_TRUE(QFile::link("../" + name, link));
        const QString written = exported(name, appends);
        EXPECT_EQ(readTextLines(path(name)).join(" / "), written);
    }
    EXPECT_EQ(marks(), "SI|SI");
    // The refused link pointed to a file that didn't exist; it must not have been created through
    // it.
    EXPECT_FALSE(hasMarker("dns.txt"));
}

TEST_F(ExportTickets, AFileThatCannotBeWrittenMarksNothing) {
    sell(1, {1});
    // A line of 50,000 characters cannot fit in the 20,000 bytes left below, so writing fails
    // partway, for the joined template too.
    makeTemplate("cab", 4, {{1, 50'000}});
    for (const QString name : {"cab", "todo"}) {
        const QString told = LeerTextoIdioma(Txt::FicheroNoCreado);
        Parametros.ExportRuta = path("gone");
        EXPECT_EQ(exported(name, true), told + path("gone/" + name));
        EXPECT_TRUE(log().contains(path("gone/" + name)));

        Parametros.ExportRuta = path("out");
        replaceTextLines(path("out/" + name), {"earlier"});
        const FullDisk full(20'000);
        EXPECT_TRUE(ExportarFichero(name, day, true).fallo);
        // What was there before survives, whether the run meant to replace the file or to append
        // to it.
        EXPECT_EQ(file(name), "earlier");
    }
    EXPECT_EQ(marks(), "NO|NO");
    // A missing output folder is reported, not created.
    EXPECT_FALSE(QDir(path("gone")).exists());
}

}  // namespace
