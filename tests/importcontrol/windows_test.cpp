/*
 * Drives the layout editor and the import dialog as a person would, by filling boxes and clicking
 * buttons. Both windows hold up their caller until they close, so a test first queues its clicks
 * with soon and then opens the window. Some tests start a background import while a window is open
 * and check that neither disturbs the other. Answers to questions are laid out in `person`
 * beforehand, and the messages shown are counted there afterwards.
 */
#include <QProgressBar>
#include <QScopedValueRollback>

#include "core/state/temporizadores.h"
#include "importcontrol/windows/configurator.h"
#include "importcontrol/windows/connect.h"
#include "importcontrol/windows/importar.h"
#include "langqn/txt/core.h"
#include "platform/pump/backgroundtask.h"
#include "platform/pump/pump.h"
#include "tests/importcontrol/importshop.h"
#include "tests/support/languages.h"

class ImportWindows : public ImportShop {
  protected:
    ImportWindows() { ConectarVentanasImport(); }

    static void add(frmconfigurator& editor, const QString& code, const QString& start, const QString& end) {
        editor.combo("cmbtipo").setCurrentText(code);
        editor.text("txtinicio").setText(start);
        editor.text("txtfin").setText(end);
        click(editor.button("cmdnuevo"));
    }

    // The queued function holds references to the arguments, which stay valid because
    // ConfigurarImportacion returns only after the editor is gone. The final unload ends it even
    // if the work pressed no closing button.
    static void edit(const QString& name, const std::function<void(frmconfigurator&)>& work) {
        soon([&] {
            frmconfigurator& editor = form<frmconfigurator>();
            editor.text("txtfichero").setText(name);
            click(editor.button("cmdeditar"));
            work(editor);
            editor.unload();
        });
        ConfigurarImportacion();
    }

    // As the automatic cycle does. Returns while its import of 300 articles runs.
    void beginPass() {
        EXPECT_TRUE(Estado.SistemaLibre);
        writeImportFile("night.dat", basicFields, manyArticles(300));
        startBackgroundTask([] {
            // The flag is put back when the task ends, whichever way it ends. Tests read it to
            // learn whether the pass is over.
            const QScopedValueRollback running(Estado.CicloEnCurso, true);
            EXPECT_TRUE(Importar_Background("night.dat").Tomado("night.dat"));
        });
        EXPECT_TRUE(EstadoImport.EnCurso);
    }
};

TEST_F(ImportWindows, APassImportsBesideTheEditor) {
    Estado.SistemaLibre = true;
    edit("art.dat", [&](frmconfigurator& editor) {
        add(editor, "COD", "1", "6");
        beginPass();
        workGoesOn = true;
        // Column 6 already belongs to COD, so this field is refused with the first of the two
        // messages and stays in the boxes.
        add(editor, "PLU", "6", "10");
        EsperarAlCiclo();
        EXPECT_TRUE(editor.isVisible());
        // The answer must be ready before the click, which asks about the refused PLU. No drops
        // it, so the layout keeps its heading line and COD.
        person.answers = {Answer::No};  // what was refused is asked for
        click(editor.button("cmdaceptar"));
    });
    EXPECT_EQ(person.messages.size(), 2);
    EXPECT_EQ(readTextLines(path("etc/art.dat.fia")).size(), 2);
    EXPECT_EQ(rows("select count(*) from articulo"), "300");
}

TEST_F(ImportWindows, APassImportsBesideTheDialog) {
    Estado.SistemaLibre = true;
    writeImportFile("art.dat", basicFields, {"900|900|1|100|PAN"});
    soon([&] {
        frmimportar& dialog = form<frmimportar>();
        dialog.text("txtfichero").setText("art.dat");
        beginPass();
        EXPECT_TRUE(dialog.text("txtfichero").isEnabled());
        click(dialog.button("cmdimportar"));
    });
    const auto told = [](const ResultadoImport&) {
        // One row, not 301: the list shows the dialog's own import and nothing of the pass beside
        // it.
        EXPECT_EQ(form<frmimportar>().get<RowsBox>("Lista").count(), 1);
        EXPECT_TRUE(Estado.SistemaLibre) << "the closing message holds nothing";
    };
    EXPECT_TRUE(ImportarConDialogo(told).Tomado("art.dat"));
    EXPECT_EQ(rows("select count(*) from articulo"), "301");

    soon([&] {
        beginPass();
        click(form<frmimportar>().button("cmdcancelar"));
    });
    EXPECT_EQ(ImportarConDialogo().Exito, ImportCerrada);
    // The pass was still running at the click on cancel, so the call may return only after that
    // pass has ended as well.
    EXPECT_FALSE(isLoaded<frmimportar>() || Estado.CicloEnCurso);
}

TEST_F(ImportWindows, TheEditorWritesALayoutInTheOrderOfItsColumns) {
    // The two replies go to the two TXT fields in turn: element 41 is refused and 3 is accepted.
    person.texts = {"41", "3"};
    edit("art.dat", [&](frmconfigurator& editor) {
        add(editor, "MOS", "11", "12");
        add(editor, "COD", "1", "6");
        add(editor, "PLU", "7", "10");
        // Four places that must be refused: 5 lies inside COD, 0 is before the first column, 30 to
        // 20 runs backwards and x is no number.
        for (const auto& [start, end] : {std::pair{"5", "20"}, {"0", "30"}, {"30", "20"}, {"x", "20"}})
            add(editor, "FAM", start, end);
        add(editor, "TXT", "13", "37");
        add(editor, "TXT", "13", "37");
        EXPECT_EQ(editor.get<RowsBox>("Lista").cell(3, 0), "TXT(3)");
        click(editor.button("cmdaceptar"));
    });
    // Four messages for the FAM places and one for element 41.
    EXPECT_EQ(person.messages.size(), 5);
    EXPECT_EQ(readTextLines(path("etc/art.dat.FIA")),
              QStringList({"0", "\"COD\",\"Código\",1,6,0", "\"PLU\",\"Plu\",7,10,0",
                           "\"MOS\",\"Mostrador\",11,12,0", "\"TXT\",\"Texto\",13,37,3"}));
}

TEST_F(ImportWindows, AFieldThatWasNotAddedIsAskedFor) {
    person.answers = {Answer::Yes};
    edit("art.dat", [&](frmconfigurator& editor) {
        add(editor, "COD", "1", "6");
        editor.combo("cmbtipo").setCurrentText("PLU");
        for (const auto& [box, place] : {std::pair{"txtinicio", "7"}, {"txtfin", "10"}}) {
            // The boxes are cleared and typed into key by key, but cmdnuevo is never clicked, so
            // PLU is only pending when the editor is accepted.
            editor.text(box).clear();
            type(editor.text(box), place);
        }
        click(editor.button("cmdaceptar"));
    });
    ASSERT_EQ(person.messages.size(), 1);
    EXPECT_EQ(person.messages[0].text, LeerTextoIdioma(Txt::GuardarCambios).arg("PLU"));
    // The heading line, COD and the pending PLU, which the answer Yes has added.
    EXPECT_EQ(readTextLines(path("etc/art.dat.fia")).size(), 3);
}

TEST_F(ImportWindows, TheEditorShowsTheFieldJustAdded) {
    edit("art.dat", [&](frmconfigurator& editor) {
        for (const char* place : {"1", "2", "3", "4", "5", "6", "7", "8", "9", "10", "11", "12", "13", "14"})
            add(editor, "COD", place, place);
        const RowsBox& list = editor.get<RowsBox>("Lista");
        // Row 13 is the last of the fourteen. Its lower edge must lie inside the visible part, so
        // the list has to scroll along as fields are added.
        EXPECT_LT(list.visualRect(list.model()->index(13, 0)).bottom(), list.viewport()->height());
        click(editor.button("cmdcancelar"));
    });
}

TEST_F(ImportWindows, TheEditorKeepsWhatItDoesNotShowAndStaysInItsFolder) {
    makeFolder(path("etc"));
    replaceTextLines(path("etc/a.fia"),
                     {"1", "\"COD\",\"c\",1,6,0", "\"TXT\",\"t\",7,9,55", "\"PLU\",\"p\",10,12,0"});
    edit("A", [](frmconfigurator& editor) {
        click(editor.button("cmdborrar"));
        click(editor.button("cmdaceptar"));
    });
    // Removing PLU must leave the rest as it was read: the 1 of the first line, the descriptions
    // and the element 55. The name was typed as "A" and still reaches a.fia.
    EXPECT_EQ(readTextLines(path("etc/a.fia")),
              QStringList({"1", "\"COD\",\"c\",1,6,0", "\"TXT\",\"t\",7,9,55"}));
    // A name that leads out of the folder must not be savable.
    edit("../a", [](frmconfigurator& editor) { EXPECT_FALSE(editor.button("cmdaceptar").isEnabled()); });
}

TEST_F(ImportWindows, TheDialogOffersTheLayoutsAndListsTheRun) {
    for (const QString name : {"b.dat", "art.dat", "c.dat"})
        writeImportFile(name, basicFields, {"42|7|1|100|PAN"});
    soon([] {
        frmimportar& dialog = form<frmimportar>();
        // The layouts were written as b, art, c, and the buttons offer them sorted. With three
        // layouts the button at index 3 has nothing to offer.
        EXPECT_EQ(dialog.button("Command1", 2).text(), "c.dat");
        EXPECT_FALSE(dialog.button("Command1", 3).isEnabled());
        click(dialog.button("Command1", 0));
    });
    const ResultadoImport result = ImportarConDialogo([](const ResultadoImport&) {
        frmimportar& dialog = form<frmimportar>();
        EXPECT_EQ(dialog.get<RowsBox>("Lista").cell(0, 0), "Cód : 000042    Plu : 0007    ALTA");
        EXPECT_EQ(dialog.label("LblProgreso").text(), "Línea : 1");
        EXPECT_FALSE(dialog.button("CmdVend").isEnabled() || dialog.button("cmdimportar").isEnabled())
            << "nobody would tell the result of a second run";
    });
    EXPECT_TRUE(result.Tomado("art.dat"));
    EXPECT_FALSE(isLoaded<frmimportar>());

    soon([] { click(form<frmimportar>().button("cmdcancelar")); });
    EXPECT_EQ(ImportarConDialogo().Exito, ImportCerrada);
}

TEST_F(ImportWindows, FurtherEntersLeaveTheImportWaitingForItsFile) {
    writeImportFile("art.dat", basicFields, {"42|7|1|100|PAN"});
    // While this handle is open the file counts as still being written, and the import waits for
    // it.
    QFile writer(path("art.dat"));
    ASSERT_TRUE(writer.open(QIODevice::Append));
    const auto enter = [] { QTest::keyClick(form<frmimportar>().focusWidget(), Qt::Key_Return); };
    // The two further Enters go to whatever has the focus during the wait. They must neither
    // cancel the import nor start another, and only then is the file released.
    QTimer::singleShot(500, &writer, [&] {
        enter();
        enter();
        writer.close();
    });
    soon([&] {
        form<frmimportar>().text("txtfichero").setText("art.dat");
        enter();
    });
    EXPECT_EQ(ImportarConDialogo().Exito, ImportHecha);
}

TEST_F(ImportWindows, ADialogThatLoadsWithAFileImportsItFirst) {
    writeImportFile("art.dat", basicFields, {"42|7|1|100|PAN"});
    writeImportFile("tramos.dat", "COD:3 TRM1:4 PRC1:3", {"42|1500|275"});
    ControlImportQN control;
    ini_import(control);
    // With a file name set, loading the dialog imports art.dat first and then the bands that were
    // asked for. The band 1500 is stored as 1.5 and its price 275 as 2.75.
    control.Ajustes.Fichero = "art.dat";
    control.ImportarTramos();
    EXPECT_EQ(control.Exito(), ImportHecha);
    EXPECT_EQ(rows("select codigo,tramo1,euros1 from tramos"), "42|1.5|2.75");
    control.ImportarFichaVacuno();
    EXPECT_EQ(control.Exito(), ImportSinFichero);
    // After an import that found no file the dialog must be usable again.
    EXPECT_TRUE(form<frmimportar>().button("cmdimportar").isEnabled());
    EXPECT_TRUE(form<frmimportar>().button("CmdVend").isEnabled());
    EXPECT_FALSE(form<frmimportar>().button("Command1", 3).isEnabled());
}

TEST_F(ImportWindows, CancelClosesTheDialogWhenTheRunHasReturned) {
    writeImportFile("art.dat", basicFields, manyArticles(50000));
    QTimer watch;
    QObject::connect(&watch, &QTimer::timeout, [&] {
        // The timer looks every millisecond until the first row is listed, which proves that the
        // run is under way before cancel is clicked. It stops itself first so that the click
        // happens once.
        if (EstadoImport.Progreso.Lista.isEmpty()) return;
        watch.stop();
        frmimportar& dialog = form<frmimportar>();
        EXPECT_FALSE(dialog.button("cmdimportar").isEnabled());
        click(dialog.button("cmdcancelar"));
        // The click only asks the run to stop. The window has to live on until the run has
        // returned, and `closed` then finds it gone.
        EXPECT_TRUE(isLoaded<frmimportar>());
    });
    watch.start(1);
    soon([] { click(form<frmimportar>().button("Command1", 0)); });
    const auto closed = [](const ResultadoImport&) { EXPECT_FALSE(isLoaded<frmimportar>()); };
    EXPECT_EQ(ImportarConDialogo(closed).Exito, ImportDetenida);
    // A run that was cancelled must have logged exactly the articles it stored.
    EXPECT_EQ(rows("select count(*) from articulo").toInt(), readTextLines(path("art.log")).size());

    bool ticked = false;
    // The program's timers must still fire after a cancelled run. The handler refers to a local
    // variable, so the timer is switched off before the test ends.
    Temporizadores.timetqt.AlVencer = [&] { ticked = true; };
    Temporizadores.timetqt.Ajustar(true, 1);
    EXPECT_TRUE(QTest::qWaitFor([&] { return ticked; }));
    Temporizadores.timetqt.Apagar();
}

TEST_F(ImportWindows, NoWordIsCutOffInAnyOfTheControlsLanguages) {
    writeImportFile("artcon.dat", basicFields, manyArticles(20));
    for (const int language : {0, 1000, 2000}) {
        ControlImportQN control;
        ini_import(control);
        control.Idioma(language);
        control.importar();
        click(form<frmimportar>().button("Command1", 0));
        expectFits(form<frmimportar>(), u"frmimportar-%1"_qs.arg(language));

        frmconfigurator& editor = form<frmconfigurator>();
        editor.show();
        editor.text("txtfichero").setText("artcon.dat");
        click(editor.button("cmdeditar"));
        // The basic fields fill columns 1 to 43, so 44 is the first free one.
        add(editor, "WGH", "44", "44");
        expectFits(editor, u"frmconfigurator-%1"_qs.arg(language));
    }
}
