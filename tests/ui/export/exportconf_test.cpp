/*
 * Drives the export template editor through its own controls and compares the messages shown and
 * the .fet files left under etc. configure() opens a new window and brings up a template, insert()
 * adds one element to the window that is already open, and accept() saves and expects the window
 * to be gone. told() empties the list of messages, so one that a step leaves unread turns up in
 * the next check.
 */
#include "ui/export/exportconf.h"

#include "langqn/txt/core.h"
#include "langqn/txt/export.h"
#include "tests/ui/export/exportwindow.h"

class Drawing : public ExportWindow<FrmExportConf> {
  protected:
    // Types count from 1, as in the stored file, and the combo from 0. The default 0 therefore
    // gives index -1, no choice, which will do for a template that is stored already but is
    // refused for a new one.
    FrmExportConf& configure(const QString& name, int type = 0) {
        FrmExportConf& window = open();
        window.text("TxtNombre").setText(name);
        window.combo("CmbTipo").setCurrentIndex(type - 1);
        click(window.button("CmdConfigurar"));
        return window;
    }

    // What the user is told.
    QString insert(int code, const char* start, const char* end) {
        // Uses the window left by configure(), so elements add up over several calls. The combo
        // index is the element's code, and -1 chooses none.
        FrmExportConf& window = form<FrmExportConf>();
        window.combo("CmbElemento").setCurrentIndex(code);
        window.text("TxtInicio").setText(start);
        window.text("TxtFin").setText(end);
        click(window.button("CmdIncluir"));
        return told();
    }

    void accept() {
        click(form<FrmExportConf>().button("CmdAceptar"));
        EXPECT_EQ(told(), LeerTextoIdioma(Txt::FicheroExportacionGuardado));
        EXPECT_FALSE(isLoaded<FrmExportConf>());
    }

    QString stored(const QString& name) { return readTextLines(path("etc/" + name + ".fet")).join(" / "); }
};

TEST_F(Drawing, ATemplateIsWrittenAndComesBackInAnotherLanguage) {
    QDir(path("etc")).removeRecursively();
    Parametros.UsarKD40 = true;
    placeMarker(path("tesselmulti"));
    FrmExportConf& window = configure("cab", 4);
    // The answer to the question for the free text, element 0. Its leading blank and its comma
    // have to survive between the quotes of the file.
    person.texts = {" a,"};
    EXPECT_EQ(insert(7, "20", "26") + insert(0, "1", "3") + insert(2, "30", "30") + insert(13, "4", "16"),
              "");
    window.combo("Cmbcual").setCurrentIndex(2);
    type(window.text("TxtGA"), "AB");
    type(window.text("txtKD40"), "\"");
    // The tick leaves no trace here: the stored type is a plain 4. With ModoMultitienda on,
    // further down, the same click gives 5+.
    click(window.check("ChkNTienda"));
    expectFitsInAllLanguages(window, "FrmExportConf-elements");
    click(window.button("CmdAceptar"));
    // A quote would end the quoted field in the file, so it is refused and the window stays open
    // with what was entered.
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::ComillasNoAdmitidas));
    window.text("txtKD40").setText("K");
    // Rows stand in order of their start, 1, 4, 20 and 30, so row 3 is the element at 30, whatever
    // the order of insertion.
    window.get<RowsBox>("Lista").chooseRow(3);
    click(window.button("CmdEliminar"));
    accept();
    const QString spanish =
        R"(4 / 3,"A","K" / "1","3","0  Texto Libre"," a," / "4","16","13 EAN13","0113" / "20","26","7  Importe","")";
    EXPECT_EQ(stored("cab"), spanish);

    speak(3000);
    // The stored type 4 wins over the 1 chosen here, and saving in another language must not
    // change the Spanish element names in the file.
    EXPECT_TRUE(configure("cab", 1).text("txtKD40").isVisible());
    accept();
    EXPECT_EQ(stored("cab"), spanish);

    Estado.ModoMultitienda = true;
    click(configure("lin", 5).check("ChkNTienda"));
    insert(20, "1", "2");
    accept();
    EXPECT_EQ(stored("lin"), R"(5+ / 3,"","" / "1","2","20  PLU","")");
}

TEST_F(Drawing, WhatWouldSpoilATemplateIsRefused) {
    const std::pair<const char*, TextId> names[] = {{" ", Txt::IndiqueNombreFichero},
                                                    {"a/b", Txt::NombreConSignosProhibidos},
                                                    {"a:", Txt::NombreConSignosProhibidos},
                                                    {"new", Txt::ElijaTipoExportacion}};
    // The bad names come without a type as well, so these cases also show that the name is checked
    // before the type.
    for (const auto& [name, why] : names) {
        configure(name);
        EXPECT_EQ(told(), LeerTextoIdioma(why));
    }
    Parametros.UsarWeylo = false;
    FrmExportConf& window = configure("new", 5);
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::SinBalanzasConTiquets));

    EXPECT_EQ(insert(1, "5", "8"), "");
    // Taken in turn by the two rows with code 0 below: three characters don't fit into positions 1
    // to 2, and the second text holds a quote.
    person.texts = {"abc", "a\""};
    const struct {
        int code;
        const char *start, *end;
        TextId why;
    } elements[] = {
        {-1, "1", "2", Txt::ElijaElemento},       {2, "", "2", Txt::IndiquePosicionInicio},
        {2, "1", "", Txt::IndiquePosicionFinal},  {2, "0", "2", Txt::PosicionesEmpiezanEnUno},
        {2, "8", "9", Txt::ElementoNoInsertable}, {2, "1", "5", Txt::ElementoNoInsertable},
        {2, "4", "9", Txt::ElementoNoInsertable}, {2, "3", "2", Txt::ElementoNoInsertable},
        {0, "1", "2", Txt::TextoNoCabe},          {0, "1", "2", Txt::ComillasNoAdmitidas},
    };
    // Positions 5 to 8 are taken by now. The ranges 8-9, 1-5 and 4-9 touch them at the end, at the
    // start and all over, while 3-2 runs backwards.
    for (const auto& e : elements) EXPECT_EQ(insert(e.code, e.start, e.end), LeerTextoIdioma(e.why));
    // Chosen before TxtEAN is filled. insert() sets the same index once more, which a Qt combo box
    // doesn't report as a change.
    window.combo("CmbElemento").setCurrentIndex(16);
    const std::pair<const char*, TextId> firsts[] = {{"", Txt::IndiquePrimeraYUltima},
                                                     {"0", Txt::PosicionesEmpiezanEnUno},
                                                     {"2", Txt::PosicionesInvertidas}};
    for (const auto& [first, why] : firsts) {
        window.text("TxtEAN", 0).setText(first);
        EXPECT_EQ(insert(16, "9", "9"), LeerTextoIdioma(why));
    }
    EXPECT_EQ(window.get<RowsBox>("Lista").count(), 1);
}

TEST_F(Drawing, AnElementThatWasNotInsertedIsAskedFor) {
    // Leaves one element in the list, at 1 to 8, and a second one typed in but not inserted.
    const auto typeElement = [&](const char* name) -> FrmExportConf& {
        FrmExportConf& window = configure(name, 5);
        insert(1, "1", "8");
        window.combo("CmbElemento").setCurrentIndex(2);
        type(window.text("TxtInicio"), "9");
        type(window.text("TxtFin"), "12");
        return window;
    };
    // Cancelling drops the typed element without a question.
    click(typeElement("left").button("CmdCancelar", 1));
    EXPECT_EQ(told(), "");
    const struct {
        const char* name;
        Answer answer;
        qsizetype elements;  // 0: the window stays
    } cases[] = {{"back", Answer::Cancel, 0}, {"dropped", Answer::No, 1}, {"inserted", Answer::Yes, 2}};
    for (const auto& [name, answer, elements] : cases) {
        FrmExportConf& window = typeElement(name);
        const QString asked =
            LeerTextoIdioma(Txt::GuardarCambios).arg(window.combo("CmbElemento").text().simplified());
        person.answers = {answer};
        click(window.button("CmdAceptar"));
        // Taken singly, not by told(), because the message about the saved file may follow it.
        EXPECT_EQ(person.messages.takeFirst().text, asked);
        EXPECT_EQ(ExistePlantilla(name) ? LeerPlantillaFet(name).elementos.size() : 0, elements);
        EXPECT_EQ(isLoaded<FrmExportConf>(), elements == 0);
        person.messages.clear();
    }
}

TEST_F(Drawing, TwoTemplatesAreJoined) {
    FrmExportConf& window = configure("todo", 6);
    type(window.text("Text1", 0), "cab");
    click(window.button("CmdAceptar"));
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::IndiqueNombreFichero));
    type(window.text("Text1", 1), "lin");
    expectFitsInAllLanguages(window, "FrmExportConf-joined");

    // A folder in the file's place makes the write fail. The window has to outlive that, as
    // accept() saves from it once the folder is gone.
    makeFolder(path("etc/todo.fet"));
    click(window.button("CmdAceptar"));
    EXPECT_TRUE(told().contains("todo.fet"));
    QDir().rmdir(path("etc/todo.fet"));
    accept();
    EXPECT_EQ(stored("todo"), "6 / cab / lin");
}

TEST_F(Drawing, ADamagedTemplateShowsWhatIsLeft) {
    // The second element breaks off inside its second field. The whole one before it is kept,
    // which leaves 9 to 12 free for the insertion.
    replaceText(path("etc/a.fet"), "3\n\"1\",\"8\",\"1  Fecha\",\"\"\n\"9\",\"1");
    EXPECT_EQ(configure("a").get<RowsBox>("Lista").count(), 1);
    insert(4, "9", "12");
    accept();
    EXPECT_EQ(LeerPlantillaFet("a").elementos.size(), 2);

    // Without elements it can't be stored in place of the old one.
    FrmExportConf& window = configure("a");
    for (int element = 0; element < 2; ++element) {
        // Row 0 both times, since the second element moves up when the first is deleted.
        window.get<RowsBox>("Lista").chooseRow(0);
        click(window.button("CmdEliminar"));
    }
    click(window.button("CmdAceptar"));
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::ElijaElemento));
    EXPECT_TRUE(window.isVisible());

    replaceText(path("etc/a.fet"), "8");
    configure("a");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::FicheroExportacionNoValido));
    EXPECT_FALSE(isLoaded<FrmExportConf>());

    // A new template without elements closes the window and writes no file, unlike the stored one
    // above, which asks for an element.
    click(configure("empty", 1).button("CmdAceptar"));
    EXPECT_FALSE(isLoaded<FrmExportConf>() || ExistePlantilla("empty"));
}
