/*
 * Checks what accepting the settings window writes, refuses and leaves alone. A test prepares
 * lines of the settings file or rows of the shop, opens the window, changes controls as a user
 * would and accepts. It then compares the file by line number, the marker files, the counters and
 * the messages. A refused accept leaves the window loaded, so the same window can be mended and
 * accepted again. Reading the messages with told empties their queue, so a check covers only what
 * came since the last one.
 */
#include "admin/settings/servidora.h"
#include "tests/support/fulldisk.h"
#include "tests/ui/settings/fixture.h"

TEST_F(Settings, AnAcceptAloneChangesNothing) {
    // The fixture has accepted once already, so the file is in the form the window writes and
    // another accept must be neutral.
    const Lines before = stored();
    open();
    ASSERT_TRUE(accept());
    EXPECT_EQ(changedSince(before), Lines());
    EXPECT_EQ(counters(), twoCounters);
    EXPECT_EQ(markers(), "");
}

TEST_F(Settings, EveryLineOffItsDefaultComesBack) {
    // Lines that one control writes together are given equal values: 10 and 137 hold 3307, 32 and
    // 41 hold 3, 33 and 42 hold Fr. Unequal ones could be evened out by the accept and show up as
    // differences.
    Lines odd{{1, "3000"},      {2, "Dos||líneas"}, {9, "4800,O,7,2,6"}, {10, "3307"},
              {11, "y:\\kd"},   {13, "7    min"},   {32, "3"},           {33, "Fr"},
              {35, "Nacional"}, {37, "/tmp"},       {38, "12"},          {39, "4"},
              {40, "/teclas"},  {41, "3"},          {42, "Fr"},          {46, "9600,N,8,1,3"},
              {48, "23"},       {49, "59"},         {50, "21"},          {51, "5"},
              {52, "caja1"},    {53, "1"},          {54, "2"},           {57, "a.dat"},
              {74, "2000"},     {76, "365"},        {77, "9"},           {78, "12"},
              {79, "3"},        {80, "p"},          {81, "n"},           {83, "/"},
              {85, "BBVV"},     {89, "TIQ.TXT"},    {92, "2"},           {95, "4"},
              {96, "3"},        {97, "555"},        {104, "10.0.0.1"},   {105, "80"},
              {119, "7"},       {120, "8"},         {121, "5"},          {122, "9"},
              {124, "3"},       {125, "2"},         {133, "12"},         {136, "balanza"},
              {137, "3307"}};
    for (int line : {63, 64, 65, 66, 67, 68, 69, 70, 71, 72, 98, 99, 100}) odd[line] = u"t%1"_qs.arg(line);
    // These lines keep their stored value. Any other line missing from odd must hold a flag, so a
    // new line of another kind fails the assertion below until it is listed here or in odd.
    const QList<int> fixed{7, 34, 44, 47, 55, 88, 117, 132};
    const Lines usual = stored();
    for (const auto& [line, value] : usual.asKeyValueRange()) {
        if (odd.contains(line) || fixed.contains(line)) continue;
        ASSERT_TRUE(value == "0" || value == "1" || value == "-1") << line;
        // A 0 becomes 1, while 1 and -1 both become 0.
        odd[line] = value == "0" ? "1" : "0";
    }
    // Replaces what the loop chose, 0 or 1, by -1 for these four.
    for (int mark : {45, 75, 91, 135}) odd[mark] = "-1";
    store(odd);
    // Taken after store, so the comparison shows only what the accept itself corrects.
    const Lines before = stored();
    open();
    ASSERT_TRUE(accept());
    EXPECT_EQ(told(), QStringList{LeerTextoIdioma(Txt::PasarelaConModem)});
    // Beef records bring 20 lines; TCP is not RS-232; the modem excludes the gateway and, with the
    // concentrator, the other systems with their options.
    EXPECT_EQ(changedSince(before), (Lines{{43, "1"},
                                           {45, "0"},
                                           {87, "1"},
                                           {94, "1"},
                                           {103, "0"},
                                           {116, "0"},
                                           {118, "0"},
                                           {123, "0"},
                                           {140, "0"},
                                           {141, "0"},
                                           {142, "0"},
                                           {143, "0"},
                                           {144, "0"},
                                           {145, "0"}}));
    // The corrections must settle at once: a second accept of the corrected file may change
    // nothing more.
    const Lines once = stored();
    open();
    ASSERT_TRUE(accept());
    EXPECT_EQ(changedSince(once), Lines());
    EXPECT_EQ(counters(), twoCounters);
}

TEST_F(Settings, EachControlChangesItsOwnLinesAndNoMore) {
    shop.execute("insert into articulo(codigo) values(1)");
    shop.execute("insert into vendedor(ident_vend) values(1)");
    // The shop has an article and a seller, so the new address in the first step is told. The
    // messages are read only after the last step, which proves that no other step adds one.
    const QStringList addressTold{addressChanged()};
    const struct {
        // With empty keys a text box is just cleared, while buttons and lists need no keys at all.
        // What is stored can differ from what is typed: 8a0 gives port 80, bbtt9 gives BBTT, and
        // double quotes around calc become nothing.
        const char *control, *keys;
        // Exactly the lines that must differ after the step. Hours and minutes move together: hour
        // 22 sets minute 0, and clearing the hour stores 25 and 61.
        Lines lines;
        const char* markers = nullptr;  // null: as they were
    } steps[] = {
        {"TxtIPKD40", " 10.0.0.7 ", {{136, "10.0.0.7"}}},
        {"TxtPuerto", "8a0", {{10, "80"}, {137, "80"}}},
        {"TxtEmpresa", "Uno||Dos", {{2, "Uno||Dos"}}},
        {"Option5", "", {}, "asign1.tst"},
        {"Option6", "", {}, "asign2.tst"},
        {"Option7", "", {}, "asign3.tst"},
        {"Option8", "", {}, "asign4.tst"},
        {"Option9", "", {}, "asign5.tst"},
        {"ChkSolicitarPedidoFin", "", {{114, "1"}}},
        {"ChkSolicitarInventarioFin", "", {{115, "1"}}},
        {"ChkSHname", "", {}, "asign5.tst shname.txt"},
        {"ChkSHname", "", {}, "asign5.tst"},
        {"ChkSubSec", "", {{134, "1"}}},
        {"Image1(1)", "", {{1, "1000"}}},
        {"ChkContinua", "", {{12, "1"}, {13, "30  sec"}}},
        {"TxtIntervalo", "", {{13, "45  sec"}}},
        {"ChkEnvioContinuo", "", {{129, "1"}}},
        {"ChkBorrarTotalKD40", "", {{23, "1"}}},
        {"ChkBorrarEti", "", {{29, "1"}}},
        {"ChkParked", "", {}, "asign5.tst nopark"},
        {"ChkBorrarTotalGA", "", {{22, "0"}, {23, "0"}, {29, "0"}, {90, "0"}}, "asign5.tst"},
        {"ChkBorrarTotalGA", "", {{22, "1"}}},
        {"ChkGaReinit", "", {{90, "1"}}},
        {"TxtDecimales", "2", {{32, "2"}, {41, "2"}}},
        {"TxtSimbolo", "Fr", {{33, "Fr"}, {42, "Fr"}}},
        {"ChkZerbal", "", {{56, "1"}}, "asign5.tst exporta"},
        {"TxtZerbalFichero", " a.dat ", {{57, "a.dat"}}},
        {"ChkZerbalTiquets", "", {{58, "0"}}},
        {"TxtNombreTicket", "bbtt9", {{85, "BBTT"}}},
        {"ChkZbDirecto", "", {{86, "1"}}},
        {"TxtCI_HORA", "22", {{48, "22"}, {49, "0"}}},
        {"txtCI_MINUTO", "30", {{49, "30"}}},
        {"TxtCI_HORA", "", {{48, "25"}, {49, "61"}}},
        {"TxtRE_HORA", "7", {{50, "7"}, {51, "0"}}},
        {"TxtRE_MINUTO", "15", {{51, "15"}}},
        {"TxtRE_HORA", "", {{50, "25"}, {51, "61"}}},
        {"ChkBackup", "", {{36, "1"}}},
        {"TxtBackup", " /tmp/ ", {{37, "/tmp"}}},
        {"TxtBackup", "/", {{37, "/"}}},
        {"TxtBackupErase", "30", {{77, "30"}}},
        {"Txtdias", "9", {{76, "9"}}},
        {"ChkIconificar", "", {{59, "1"}}},
        {"ChkIconificarInicio", "", {{60, "1"}}},
        {"ChkIconificar", "", {{59, "0"}, {60, "0"}}},
        {"ChkLogArticulos", "", {{61, "1"}}},
        {"ChklogSistema", "", {{62, "1"}}},
        {"TxtComando(0)", " Hoja ", {{63, "Hoja"}}},
        {"TxtEjecutar(4)", "\"calc\" 'a'", {{72, "calc 'a'"}}},
        {"TxtPathExport", "c:\\salida\\", {{83, "c:\\salida"}}},
        {"Optdiario(1)", "", {{84, "0"}}},
        {"CmbFormato(0)", "", {{78, "1"}}},
        {"CmbFormato(1)", "", {{79, "1"}}},
        {"TxtPositivo(0)", "p", {{80, "p"}}},
        {"TxtPositivo(1)", "n", {{81, "n"}}},
        {"ChkAbsoluto", "", {{82, "1"}}},
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(step.control);
        const Lines before = stored();
        const QString markersBefore = markers();
        open();
        change(step.control, step.keys);
        ASSERT_TRUE(accept());
        EXPECT_EQ(changedSince(before), step.lines);
        EXPECT_EQ(markers(), step.markers ? step.markers : markersBefore);
    }
    EXPECT_EQ(told(), addressTold);
    EXPECT_EQ(counters(), twoCounters);
}

TEST_F(Settings, AnotherCounterBecomesTheOnlyOne) {
    shop.execute("insert into gen_sam(tipo,numero,txt02) values('scale',3,' Gracias ')");
    shop.execute("insert into articulo(codigo,codi_ident,secc_maqui,tran_plu) values(1,7,3,'*'),(2,8,4,'*')");
    shop.execute("insert into vendedor(ident_vend) values(1)");
    placeMarker(path("master.cfg"));
    // Text1 shows the section of the first counter, 3, not its identifier, 7.
    EXPECT_EQ(open().text("Text1").text(), "3");
    change("TxtIPKD40", "10.0.0.7");
    change("Text1", "5");
    // No answer has been queued and the question is preset to No, so the accept is refused and the
    // focus goes back to the number.
    ASSERT_FALSE(accept());
    EXPECT_EQ(person.messages.takeLast().preset, Answer::No);
    EXPECT_EQ(counters(), twoCounters);
    EXPECT_EQ(window->focusWidget(), &window->text("Text1"));
    person.answers = {Answer::Yes};
    ASSERT_TRUE(accept());
    EXPECT_EQ(told().last(), addressChanged());
    EXPECT_EQ(readFile(path("servidoraqn.ini")), "10.0.0.7\r\n");
    EXPECT_EQ(Parametros.IpBalanzaActual, "10.0.0.7");
    // One counter takes the place of both, with 5 as identifier and section, and both families now
    // belong to it.
    EXPECT_EQ(counters(), "5/5 Sección 5; 5,5");
    // Only the article of the counter shown in the window moves: 7, 3 and * become 5, 5 and -.
    // Article 2 keeps 8, 4 and *.
    EXPECT_EQ(shop.value("select group_concat(codi_ident||secc_maqui||tran_plu) from articulo").text(),
              "55-,84*");
    // The row moves from 3 to 5 as well, and its text loses the blanks at both ends.
    EXPECT_EQ(shop.value("select numero||destino||txt02 from gen_sam").text(), "55Gracias");
    EXPECT_FALSE(hasMarker("master.cfg"));

    // The seller stays, so it is the lack of articles that lets the change through without a
    // question.
    shop.execute("delete from articulo");
    open();
    change("Text1", "6");
    ASSERT_TRUE(accept());
    EXPECT_EQ(told(), QStringList()) << "in a new shop nothing is lost";
    EXPECT_EQ(counters(), "6/6 Sección 6; 6,6");
}

TEST_F(Settings, ACounterThatSellsAlreadyKeepsToItsArticles) {
    shop.execute("insert into articulo(codigo,codi_ident,secc_maqui) values(1,7,3),(2,7,5)");
    // Counter 5 takes over from section 3, but section 5 already has article 2. Article 1
    // therefore stays at 7 and 3, and only article 2 gets the new identifier, going from 7 and 5
    // to 5 and 5.
    GuardarServidora({"5"}, "3", [] {});
    EXPECT_EQ(shop.value("select group_concat(codi_ident||secc_maqui) from articulo").text(), "73,55");
}

TEST_F(Settings, AStoredCounterKeepsItsNameAndTheOthers) {
    open();
    // 7 is the identifier of a stored counter, so that counter is kept and only its section goes
    // from 3 to 7. No answer is queued, so a question here would fail the accept.
    change("Text1", "7");
    ASSERT_TRUE(accept());
    EXPECT_EQ(counters(), "7/7 Fruta,8/4 Carne; 7,8");
}

TEST_F(Settings, ARefusedValueIsToldOnceAndCanBeMended) {
    const struct {
        // Written over the file as the earlier cases left it; lines not named here carry over from
        // case to case.
        Lines inFile;
        // When typed is empty, the field is not touched before the first accept: the value to
        // refuse comes from the file, or is simply missing.
        const char *field, *typed;
        QString text;
        const char* mended;
        bool server = false;
    } cases[] = {
        {{}, "TxtPuerto", "70000", LeerTextoIdioma(Txt::PuertoNoValido), "3306"},
        {{}, "Text1", "75", LeerTextoIdioma(Txt::SeccionDemasiadoAlta), "3"},
        {{}, "Text1", "x", LeerTextoIdioma(Txt::IndiqueMostrador), "3"},
        {{{3, "0"}, {38, "12"}, {39, ""}},
         "TxtEtiquetaVacuno",
         "",
         LeerTextoIdioma(Txt::FaltaEtiquetaEspecial),
         "2"},
        {{{74, "80"}}, "TxtPuertoPantallas", "", LeerTextoIdioma(Txt::PuertoPantallasNoValido), "1024"},
        {{}, "TxtRE_HORA", "24", "Hora no válida", ""},
        {{{52, "caja1"}},
         "txtCI_HOST",
         "",
         "Enlace Crandex / Número IP de Host no válido",
         "010000000007",
         true},
        {{{54, "70000"}}, "txtCI_UDP", "", "Enlace Crandex / Puerto no válido", "0", true},
        {{}, "TxtCI_HORA", "24", "Enlace Crandex / Hora no válida", "", true},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.field);
        // Placed before store, because store reads the settings again. The marker stays for the
        // cases after it.
        if (one.server) placeMarker(path("tesselserver"));
        store(one.inFile);
        const QByteArray before = readFile(Rutas.RutaParametros);
        // The reference outlives the refusal, since only an accept that succeeds unloads the
        // window.
        const TextBox& field = open().text(one.field);
        if (*one.typed) change(one.field, one.typed);
        ASSERT_FALSE(accept());
        EXPECT_EQ(told(), QStringList{one.text});
        EXPECT_TRUE(field.isVisible() && field.isEnabled() && window->focusWidget() == &field);
        expectFits(*window, QString("refused-") + one.field);
        EXPECT_EQ(readFile(Rutas.RutaParametros), before);
        change(one.field, one.mended);
        EXPECT_TRUE(accept());
    }
    EXPECT_EQ(counters(), twoCounters);
}

TEST_F(Settings, AnIntervalThatNobodyUnderstandsIsRefused) {
    store({{12, "1"}});
    ComboBox& interval = open().combo("TxtIntervalo");
    interval.setText("a veces");
    ASSERT_FALSE(accept());
    EXPECT_EQ(told(), QStringList(LeerTextoIdioma(Txt::FaltaAlgunDato) + "Intervalo"));
    // The words are reduced to a number and a short unit before they are stored.
    interval.setText("5 minutos");
    ASSERT_TRUE(accept());
    EXPECT_EQ(stored()[13], "5    min");
}

TEST_F(Settings, AnEndOfDayThatCantComeIsTold) {
    // Hour 25 stands for an emptied box. With cycle 0, an end at 22 is told and an empty one is
    // not. With cycle 1 the closing hour decides: an end one hour after 21, or two hours after 23
    // and so past midnight, is told, while one at the closing hour itself or 20 hours after 2 is
    // not.
    const struct {
        const char *cycle, *closing, *end;
        bool told;
    } cases[] = {{"0", "25", "22", true}, {"1", "21", "22", true},  {"1", "23", "1", true},
                 {"1", "2", "22", false}, {"1", "22", "22", false}, {"0", "21", "25", false}};
    for (const auto& [cycle, closing, end, isTold] : cases) {
        SCOPED_TRACE(end);
        store({{12, cycle}, {48, closing}, {49, "0"}, {50, end}, {51, "0"}});
        open();
        ASSERT_TRUE(accept());
        // The message is only a warning, as the accept goes through in every case. The bool counts
        // as 1 or 0, so a second message would fail too.
        EXPECT_EQ(told().size(), isTold);
    }
}

TEST_F(Settings, AFailedWriteIsToldAndLeavesSettingsAndCounters) {
    const QByteArray before = readFile(Rutas.RutaParametros);
    open();
    change("TxtEmpresa", "Nueva");
    change("Text1", "5");
    // Each failing accept uses up two answers, Yes to the question about the counter and Ok to the
    // failure. The seventh is for the accept that succeeds at the end.
    person.answers = {Answer::Yes, Answer::Ok, Answer::Yes, Answer::Ok, Answer::Yes, Answer::Ok, Answer::Yes};
    const auto expectNothingStored = [&] {
        EXPECT_EQ(told().size(), 2);  // the question, and the failure
        EXPECT_EQ(readFile(Rutas.RutaParametros), before);
        EXPECT_EQ(counters(), twoCounters);
    };
    {
        const FullDisk full(1000);
        ASSERT_FALSE(accept());
    }
    expectNothingStored();
    // Points the settings at a folder that does not exist. The real path must be back before the
    // check, which reads the file through it.
    const QString file = std::exchange(Rutas.RutaParametros, path("missing/tesselqn.ini"));
    ASSERT_FALSE(accept());
    Rutas.RutaParametros = file;
    expectNothingStored();
    QFile::setPermissions(file, QFile::ReadOwner);
    ASSERT_FALSE(accept());
    QFile::setPermissions(file, QFile::ReadOwner | QFile::WriteOwner);
    expectNothingStored();
    // The same window is accepted a fourth time without typing anything again, so the refusals
    // must have kept what was entered.
    ASSERT_TRUE(accept());
    EXPECT_EQ(Parametros.NombreEmpresa, "Nueva");
}

TEST_F(Settings, TheBackupFolderIsMadeAndOneThatHasGoneIsAskedFor) {
    const QString copies = path("copias");
    open();
    // The folder above it is missing too, so this path is refused; copias needs just one new level
    // and is made.
    change("TxtBackup", path("no/hay"));
    ASSERT_FALSE(accept());
    EXPECT_EQ(told(), QStringList{LeerTextoIdioma(Txt::CarpetaCopiasNoUtilizable)});
    change("TxtBackup", copies);
    ASSERT_TRUE(accept());
    EXPECT_TRUE(isFolder(copies));
    // The accept succeeds with either answer, but only Yes makes the folder again.
    for (const Answer answer : {Answer::No, Answer::Yes}) {
        QDir().rmdir(copies);
        open();
        person.answers = {answer};
        ASSERT_TRUE(accept());
        EXPECT_EQ(person.messages.takeLast().preset, Answer::No);
        EXPECT_EQ(isFolder(copies), answer == Answer::Yes);
    }
}

TEST_F(Settings, AnUnreadShopIsToldAndKeepsItsCounters) {
    shop.execute("alter table seccion rename to aside");
    EXPECT_EQ(open().text("Text1").text(), "");
    EXPECT_EQ(told().size(), 1);
    shop.execute("alter table aside rename to seccion");
    // 3 is the section the first counter already has, so typing it into the empty box changes no
    // counter.
    change("Text1", "3");
    ASSERT_TRUE(accept());
    EXPECT_EQ(counters(), twoCounters);
}

TEST_F(Settings, AnOldShopIsUpgradedAndKeepsItsFamilies) {
    shop.execute("drop table gen_sam");
    open();
    EXPECT_TRUE(shop.hasTable("gen_sam"));
    EXPECT_EQ(counters(), twoCounters);
}

TEST_F(Settings, AFirstRunMustBeAcceptedAndItsCounterWaitsForTheShop) {
    removeFile(Rutas.RutaParametros);
    Rutas.RutaBaseDatos = path("first.mdb");
    Parametros = {};
    Areas.GuardarPrimerMostrador = GuardarPrimerMostrador;
    Areas.PedirParametros = PedirParametros;
    // Queued before Crea_fichero_ini, which brings up the window and does not return until the
    // settings have been dealt with.
    soon([&] {
        window = &form<FrmConfiguracion2>();
        EXPECT_EQ(window->text("TxtIPKD40").text() + ':' + window->text("TxtPuerto").text(),
                  "127.0.0.1:3306");
        // Neither Escape nor closing may get past a first run.
        press(*window, Qt::Key_Escape);
        window->close();
        EXPECT_TRUE(window->isVisible());
        change("Text1", "05");
        EXPECT_TRUE(accept());
        close();
    });
    Crea_fichero_ini();
    // The shop is made only now, after the accept, so the counter typed above had to be remembered
    // until the next call. Its identifier becomes 5, while its name keeps the 05 as typed.
    const Database first = makeShop();
    Areas.GuardarPrimerMostrador();
    EXPECT_EQ(first.value("select group_concat(codi_ident||nombre||enviardatos) from seccion").text(),
              "5Sección 05GA");
    // One that lives by its imports needs none, and goes on as it was.
    first.execute("delete from seccion");
    first.execute("insert into fam_code(codi_fam,secc_maqui) values(7,2)");
    first.execute("insert into articulo(codigo,secc_maqui,tran_plu) values(9,1,'*')");
    // Two starts must leave a single counter, with the family still in section 2 and tran_plu
    // still *.
    for (int start = 0; start < 2; ++start) Areas.GuardarPrimerMostrador();
    EXPECT_EQ(first.value("select group_concat(codi_ident||nombre) from seccion").text(), "1Sección 1");
    EXPECT_EQ(first.value("select f.secc_maqui||tran_plu from fam_code f, articulo").text(), "2*");
}
