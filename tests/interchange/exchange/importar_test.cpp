/*
 * Writes global.dat, imports it and checks the result, the rows, the refused lines and the
 * messages. The result says whether all went well (Hecho), lines were refused (ConRechazos), the
 * run broke off (Interrumpido) or there was no file (SinFichero). The file stays after an import,
 * which lets a broken run be repeated; the later tests lean on this with a locked shop, a file
 * that grows and a killed program.
 */
#include <QThread>

#include "tests/interchange/exchange/exchangeshop.h"
#include "tests/support/otherprogram.h"

using R = ResultadoGlobalDat;

class ImportFile : public ExchangeShop {};

TEST_F(ImportFile, EveryLineIsStoredOrRefused) {
    EXPECT_EQ(import({"X", "Q0abc", "F001005002PAN"}), R::ConRechazos);
    EXPECT_EQ(refused(), QStringList({"X", "0abc", "F001005002PAN"}));
    EXPECT_EQ(
        rows("select codi_fam,txt_fam,posicion,dpt1,dpt2,visible,visible0,visible1,visible2 from fam_code"),
        "5|PAN|2|-1|0|-1|-1|-1|0");
    // The unknown X is shown and logged, while 0abc is only logged. The refused file keeps a
    // one-character line whole but drops the kind from Q0abc.
    EXPECT_EQ(told(), "NOK --> X / FAM.            001005002PAN");
    const QString log = readText(path("logtessel.txt"));
    EXPECT_TRUE(log.contains("GLOBAL.DAT NOK --> X\r\n") && log.contains("GLOBAL.DAT NOK --> 0abc\r\n"));
    EXPECT_TRUE(isPlainFile(path("global.dat")));
}

TEST_F(ImportFile, ADeliveryOfManyKindsIsTakenWhole) {
    const QString texts = "000001" + filled("UNO", 250);
    // Taking away article 2 and seller 8, which this shop never had, isn't a refusal, and neither
    // are the comment, the long ; line and the blank one.
    const QStringList lines{"0001      " + filled("CARNE", 21) + "0002",
                            "400101",
                            "20106" + filled("QUESO", 36),
                            "G00100070003" + filled("ANA", 30),
                            "H10100080004",
                            "51000002" + filled("", 53),
                            article(1),
                            "W0000001841234567890",
                            "X000001010001250",
                            "U000001pan.png",
                            "E0000001ABC|DEF",
                            "T0000011Gluten",
                            "K0000001000005",
                            "I0000001ENERGIA",
                            "J0000001C",
                            "@0001002000001005",
                            "P0034" + filled("ESPAÑA", 20),
                            "Z" + texts,
                            "Y" + texts,
                            "M" + texts,
                            "O" + texts,
                            "=010001 " + filled("PAN", 25) + "0" + filled("DOS", 181),
                            "C000123JUAN",
                            "* comment",
                            ";0" + filled("", 134),
                            ""};
    EXPECT_EQ(import(lines), R::Hecho);
    EXPECT_EQ(refused(), QStringList());
}

TEST_F(ImportFile, LinesAreTakenByKindLengthAndAction) {
    // The lines that are shown have 9 or x where the action belongs. With a known action but a
    // wrong length or letters among the digits, a line is refused without being shown.
    enum Outcome { LeftOut, Refused, RefusedAndShown };
    const struct {
        QString line;
        Outcome outcome;
    } cases[] = {
        {"", LeftOut},
        {"   ", LeftOut},
        {"X9000123", RefusedAndShown},
        {"F9", RefusedAndShown},
        {"Fx01005002PAN", RefusedAndShown},
        {"F00100500", Refused},
        {"F0a1005002PAN", Refused},
        {"C0NOMBRE", Refused},
        {"10", Refused},
        {"30", Refused},
        {"7000", Refused},
        {"0005", Refused},
        {filled("0005", 34), Refused},
        {filled("50", 63), Refused},
        {filled(";0", 134), Refused},
        {filled(";0", 135), LeftOut},
        {"*a comment", LeftOut},
    };
    // Length counts by itself: 0005 is refused with 4 or 34 characters but taken with 10
    // elsewhere, and ;0 is refused with 134 and left out with 135.
    for (const auto& [line, outcome] : cases) {
        SCOPED_TRACE(line.toStdString());
        import({line});
        EXPECT_EQ(refused(), outcome == LeftOut ? QStringList() : QStringList(line.mid(1)));
        EXPECT_EQ(told(), outcome == RefusedAndShown ? "NOK --> " + line.mid(1) : QString());
    }
    EXPECT_EQ(rows("select * from fam_code"), "");
}

TEST_F(ImportFile, MarkerFilesLeaveOutWhatTheShopKeeps) {
    Marcas.NoImportarFamilias = true;
    // Families left out by this mark aren't refusals, so the result is Hecho; under ModoUpper,
    // below, counters and scales are refused instead.
    EXPECT_EQ(import({"F001005002PAN"}), R::Hecho);
    EXPECT_EQ(refused(), QStringList());
    Marcas.ModoUpper = true;
    EXPECT_EQ(import({"0005      ", "400503"}), R::ConRechazos);
    EXPECT_EQ(refused(), QStringList({"005      ", "00503"}));
}

TEST_F(ImportFile, AMissingFileChangesNothing) {
    replaceTextLines(path("globalvektano.dat"), {"before"});
    EXPECT_EQ(ImportarGlobalDat(), R::SinFichero);
    EXPECT_EQ(told(), "No se encontró el archivo");
    // Without a file the former list of refusals stays; an empty file, below, counts as an import
    // and empties the list.
    EXPECT_EQ(refused(), QStringList("before"));
    EXPECT_EQ(import({}), R::Hecho);
    EXPECT_EQ(refused(), QStringList());
}

TEST_F(ImportFile, FamiliesOfBothForms) {
    import({"F001005002PAN", "F001006003" + filled("QUESO", 30) + "queso.png"});
    EXPECT_EQ(rows("select codi_fam,imagen from fam_code"), "5| / 6|queso.png");
    import({article(7)});
    // F1 deletes family 5 and the next line stores it anew, but article 7 went with the old one
    // and stays deleted. For family 6, blanks in the image's place leave queso.png.
    EXPECT_EQ(import({"F101005002PAN", "20105" + filled("PANES", 30) + "pan.png", "20106" + filled("X", 36)}),
              R::Hecho);
    EXPECT_EQ(rows("select codi_fam,txt_fam,posicion,dpt1,visible0,visible2,imagen from fam_code"
                   " where posicion<>1525 order by codi_fam"),
              "5|PANES|5|0|0|0|pan.png / 6|X|6|-1|-1|0|queso.png");
    EXPECT_EQ(rows("select borrado from articulo"), "-1");

    // What a line doesn't say stays.
    const QString shown =
        "select txt_fam,dpt1,dpt2,dpt3,visible,visible1,imagen from fam_code where codi_fam=6";
    shop.execute(
        "update fam_code set imagen='q.png',dpto=2,dpt1=0,dpt2=-1,dpt3=-1,visible=-1,visible1=0 where "
        "codi_fam=6");
    // The family already belongs to departments 2 and 3, so neither naming one of them nor 0
    // changes its flags; F001, below, names another and replaces them all.
    for (const char* line : {"F002006003QUESO", "F003006003", "F000006003"}) {
        import({line});
        EXPECT_EQ(rows(shown), "QUESO|0|-1|-1|-1|0|q.png") << line;
    }
    import({"F001006003QUESOS"});
    EXPECT_EQ(rows(shown), "QUESOS|-1|0|0|-1|0|q.png");
    // One that only came with an article is hidden until its own line comes.
    shop.execute("delete from fam_code");
    import({article(7)});
    import({"F001" + rows("select printf('%03d',codi_fam) from fam_code") + "003PAN"});
    EXPECT_EQ(rows("select txt_fam,visible,visible0,visible1,dpt1 from fam_code"), "PAN|-1|-1|-1|-1");
}

TEST_F(ImportFile, CustomersAreStoredOneByOne) {
    const QStringList lines{"C000123JUAN", "C100124ANA"};
    placeMarker(path("olmera.txt"));  // its conversion is not for them
    replaceText(path("clientes.dat"), "waits for its own import");
    EXPECT_EQ(import(lines), R::Hecho);
    EXPECT_EQ(rows("select cod_cli,nom_cli from cliente"), "123|JUAN / 124|ANA");
    EXPECT_EQ(readText(path("clientes.dat")), "waits for its own import");
    // A bad line doesn't hold back those around it: 2 customers plus EVA and LEO make 4.
    EXPECT_EQ(import({"C000125EVA", "C0LUIS", "C000126LEO"}), R::ConRechazos);
    EXPECT_EQ(refused(), QStringList("0LUIS"));
    EXPECT_EQ(rows("select count(*) from cliente"), "4");

    // Cut after four of five digits, the line must be refused, or it would create a customer 12.
    replaceText(path("global.dat"), "C00012");  // of 00123
    EXPECT_EQ(ImportarGlobalDat(), R::ConRechazos);
    EXPECT_EQ(rows("select count(*) from cliente"), "4");
}

// Every kind of line cut short, with letters in place of its numbers, and bytes of any kind.
TEST_F(ImportFile, DamagedLinesNeverEndTheRun) {
    const QString kinds = "0123456789@WZ=YMOUETPVXIJKFCGH;<*";
    QStringList lines;
    for (const QChar kind : kinds)
        for (const int size : {2, 6, 10, 17, 23, 25, 35, 41, 44, 61, 62, 87, 92, 93, 147, 160, 257, 3000})
            for (const char* filling : {"x", "9", " ", "Ñ€"})
                lines.append(QString(kind + QString("0") + QString(filling).repeated(size)).left(size));
    // A good line after all the damaged ones: finding it stored shows that none of them ended the
    // run.
    lines.append(article(9999));
    EXPECT_EQ(import(lines), R::ConRechazos);
    EXPECT_EQ(rows("select des_plu1 from articulo where codigo=9999"), filled("PAN", 25));

    QByteArray bytes;
    quint32 seed = 1;
    // A fixed seed gives the same bytes in each run; quint32 wraps around by definition, and its
    // top byte is taken.
    for (int i = 0; i < 200'000; ++i) bytes.append(char((seed = seed * 1664525 + 1013904223) >> 24));
    replaceFile(path("global.dat"), bytes);
    EXPECT_EQ(ImportarGlobalDat(), R::ConRechazos);
    // Comments and blank lines leave no trace.
    const QStringList all = readTextLines(path("global.dat"));
    qsizetype taken = 0;
    // A lone * isn't a comment and counts as refused, hence the size above 1.
    for (const QString& line : all) taken += isBlank(line) || (line.size() > 1 && line[0] == '*');
    EXPECT_EQ(refused().size(), all.size() - taken);
}

TEST_F(ImportFile, AnErrorOfTheShopKeepsTheFile) {
    // Closed here and opened again below, so the other program doesn't start with this connection
    // open.
    shop.close();
    OtherProgram writer([](auto ready) {
        const Database other = Database::open(Rutas.RutaBaseDatos);
        Transaction lock(other);
        // Reports only once the transaction is held, so the import is sure to meet it.
        ready();
        pause();
    });
    shop = Database::open(Rutas.RutaBaseDatos);
    // Short, so the import gives up while the other program still holds its transaction.
    shop.setWait(50);
    EXPECT_EQ(import({article(1)}), R::Interrumpido);
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("-->Error:3260 --> "));
    writer.stop();
    EXPECT_EQ(ImportarGlobalDat(), R::Hecho);
    EXPECT_EQ(rows("select codigo from articulo"), "1");
}

TEST_F(ImportFile, AFileThatIsStillBeingWrittenIsNotDone) {
    // Adds a line to the file once a success is told, like a sender that hasn't finished. The
    // second import, without this, takes both articles.
    PuertasIntercambio.dato = [this](const QString& line) {
        if (line.startsWith("OK")) appendTextLine(path("global.dat"), article(2));
    };
    EXPECT_EQ(import({article(1)}), R::Interrumpido);
    PuertasIntercambio.dato = doesNothing;
    EXPECT_EQ(ImportarGlobalDat(), R::Hecho);
    EXPECT_EQ(rows("select codigo from articulo"), "1 / 2");
}

// Whenever the program is killed, importing again leads to what an undisturbed import gives.
TEST_F(ImportFile, KilledAtAnyMomentItBeginsAnew) {
    QStringList lines{"0001      ", "F001005002PAN", "F101009002"};
    for (int code = 1; code <= 1500; ++code) {
        lines.append(article(code));
        lines.append("Z" + digits(code, 6) + "TEXTO");
        lines.append("I0" + digits(code, 6) + "CARD");
    }
    const auto everything = [this]() -> QString {
        return rows("select codigo,euros,des_plu2,art_cb,borrado,tran_plu from articulo order by codigo") +
               rows("select card,cadena from nutrition order by card") + rows("select * from fam_code");
    };
    ASSERT_EQ(import(lines), R::Hecho);
    const QString undisturbed = everything();
    for (const int milliseconds : {5, 60, 250, 500}) {
        // The compared tables are emptied, or the rows of the round before would hide what the
        // kill left undone.
        for (const char* table : {"articulo", "nutrition", "fam_code"})
            shop.execute(u"delete from %1"_qs.arg(table));
        shop.close();
        OtherProgram importing([](auto ready) {
            // ready comes before the import, so the sleep runs alongside it; pause keeps the
            // program there to be stopped even if the import is already over.
            ready();
            ImportarGlobalDat();
            pause();
        });
        QThread::msleep(milliseconds);
        importing.stop();
        shop = Database::open(Rutas.RutaBaseDatos);
        EXPECT_EQ(ImportarGlobalDat(), R::Hecho);
        EXPECT_EQ(everything(), undisturbed);
    }
}
