/*
 * Drives the shared windows as a person would: the folder picker, the wait window and the editor
 * with its state label and result line. A call that waits for its window is served by soon(),
 * whose steps are queued before the call and run while it waits. Questions and messages end up in
 * person.messages, where the tests count them.
 */
#include "tests/support/windows.h"

#include "core/texts/textos.h"
#include "core/window/editor.h"
#include "core/window/selectfolder.h"
#include "core/window/status.h"
#include "core/window/wait.h"
#include "platform/forms/notation.h"
#include "tests/support/languages.h"

class CoreWindows : public InProgramFolder {
  protected:
    CoreWindows() { CargarTextosIdioma(); }
};

TEST_F(CoreWindows, FolderPicker) {
    QDir(folder.path()).mkpath("copias/viejas");
    QWidget owner;
    owner.show();
    ClassPath picker;
    // Has to be queued before Show, which does not return until the picker is closed.
    soon([&] {
        FrmSelectFolder& window = form<FrmSelectFolder>();
        ListBox& list = window.get<ListBox>("Dir1");
        picture(window, "FrmSelectFolder");
        // Looks the line up at each use, because opening "copias" fills the list again and items
        // found earlier would be gone.
        const auto lineOf = [&](const char* name) { return list.findItems(name, Qt::MatchContains)[0]; };
        // Activating a line enters the folder; making "viejas" the current line is enough for the
        // button to take it.
        emit list.itemActivated(lineOf("copias"));
        list.setCurrentItem(lineOf("viejas"));
        click(window.button("Command1", 0));
    });
    picker.Show(&owner);
    EXPECT_EQ(picker.Path(), path("copias/viejas"));
    soon([] { form<FrmSelectFolder>().close(); });
    picker.Show(&owner);
    // Closing the window without a choice empties the path, so the one chosen before is not
    // mistaken for a new answer.
    EXPECT_EQ(picker.Path(), "");
}

TEST_F(CoreWindows, WaitWindowShowsAtOnce) {
    form<frmWAIT>().tell("Eliminando totales antiguos...", "gtarti");
    // Visible directly after tell(), with no event loop run in between, since the work that
    // follows would keep it from appearing.
    EXPECT_TRUE(form<frmWAIT>().isVisible());
    picture(form<frmWAIT>(), "frmWAIT");
    form<frmWAIT>().unload();
}

TEST_F(CoreWindows, StateAndResultOfAnEditor) {
    using namespace notation;
    // The form mixes grids, tabs, frames, a memo and boxes, so that the check of the fit in all
    // languages meets many kinds of control.
    Editor window(
        {.name = "FrmFicha",
         .body =
             grid({{label("", Txt::Familia), text("Codigo", {.characters = 6}), widget<StateLabel>("Estado")},
                   {label("", Txt::Nombre), text("Nombre", {.characters = 40}).span(2)},
                   {tabs("", {page("", Txt::Tipo,
                                   grid({{label("", Txt::Clave), combo("", {.characters = 8})},
                                         {label("", Txt::Filas), memo("", {.lines = 3})}})),
                              page("", Txt::Totales,
                                   row({frame("", Txt::Fecha,
                                              column({check("", Txt::Tienda), check("", Txt::Copiar)})),
                                        frame("", Txt::Fichero, text(""))}))})}}),
         .buttons = {widget<ResultLine>("Resultado").grows(), button("Aceptar"),
                     closeButton("Salir", Txt::Salir)}},
        Band::Low);
    auto& state = window.get<StateLabel>("Estado");
    // From here the label also sets the caption of this button: add for a new record, modify for a
    // stored one.
    state.setAcceptButton(window.button("Aceptar"));
    const auto said = [&] { return QString(state.text() + '/' + window.button("Aceptar").text()); };
    EXPECT_EQ(said(), "Nuevo Dato/&Añadir");
    state.setStored(true);
    window.get<ResultLine>("Resultado").refused(Txt::BaseEnUso);
    expectFitsInAllLanguages(window, "FrmFicha");
    speak(1000);
    // The captions follow the new language through the event loop, so the comparison is repeated
    // until they match or time runs out.
    QTRY_COMPARE(said(), "Stored Record/&Modify");
}

// A price that was typed into a list by mistake, and yes: the window stays for whoever types it again.
TEST_F(CoreWindows, WhatYesRefusesKeepsTheWindow) {
    using namespace notation;
    struct Card : Editor {
        using Editor::Editor;
        // Gives the record a name, which makes it one that the editor can ask about on closing.
        QString recordName() const override { return "1"; }
    } window({.name = "FrmFicha", .body = combo("Familia", {.entries = {"1", "2"}})});
    window.show();
    for (const bool wrong : {true, false}) {
        // 6,45 is not among the entries 1 and 2. Closing brings the question and then the refusal,
        // two messages, and the window stays. The second round types nothing, so the window closes
        // without a word.
        if (wrong) type(window.combo("Familia"), "6,45");
        window.close();
        EXPECT_EQ(std::exchange(person.messages, {}).size(), wrong ? 2 : 0);
        EXPECT_EQ(window.isUnloaded(), !wrong);
    }
}
