/*
 * Builds a window from a table of controls and drives it with keys, clicks and direct calls. The
 * handlers of FrmPrueba write what they hear into one list, whose order shows which changes were
 * reported and which were not. The fixture supplies captions made of a language and a text number,
 * and unloads the form so that the next test starts with a new one. Further tests cover closing,
 * waiting, keyboard focus and the scaling of pictures.
 */
#include <gtest/gtest.h>

#include "platform/forms/notation.h"
#include "platform/pump/pump.h"
#include "tests/support/scripteddoors.h"
#include "tests/support/text.h"
#include "tests/support/windows.h"

namespace {

using namespace notation;

// Controls of one name form an array whose numbers may have gaps: TxtIva has 0 and 3 but no 1. The
// two options sit at different depths of the frame and still exclude each other.
WindowTable table() {
    return {
        .name = "FrmPrueba",
        .title = TextId{10},
        .body = grid({
            {label("Label1", TextId{1} + "!"), text({"TxtIva", 0}, {.rules = {.limit = 5}})},
            {skip(), text({"TxtIva", 3})},
            {frame("Marco", TextId{2},
                   column({option({"OptTipo", 0}, "A"), row({option({"OptTipo", 1}, "B")})}))},
            {combo("CmbFamilia")},
            {check("ChkTodo", TextId{5}), combo("CmbModo", {.entries = {TextId{8}, "fijo"}})},
        }),
        .buttons = {button("CmdAceptar", TextId{6}, {.standard = true}),
                    button("CmdSalir", TextId{7}, {.cancel = true})},
    };
}

class FrmPrueba : public Window {
  public:
    FrmPrueba() : Window(table()) {
        on(array<TextBox>("TxtIva"), [this](int i) { heard.append(u"iva%1"_qs.arg(i)); });
        on(array<OptionButton>("OptTipo"), [this](int i) { heard.append(u"tipo%1"_qs.arg(i)); });
        on(combo("CmbFamilia"),
           [this] { heard.append(u"familia%1"_qs.arg(combo("CmbFamilia").currentIndex())); });
        on(check("ChkTodo"), [this] { heard.append("todo"); });
        // unload is called from within the window's own handler, and events are then processed
        // before heard is used again. Destroying the window at once would leave that last line
        // without an object.
        on(button("CmdAceptar"), [this] {
            heard.append("aceptar");
            if (askYesNo("¿Cerrar?")) unload();
            HacerEventos();
            heard.append("fin");  // the window still stands while its own handler runs
        });
        on(button("CmdSalir"), [this] { hide(); });
    }
    void load() override { ++loads; }
    QStringList heard;
    int loads = 0;
};

class Forms : public testing::Test {
  protected:
    Forms() {
        captionSource() = [this](TextId text) -> QString { return language + QString::number(text.number); };
    }
    // The caption source holds a pointer to this fixture, so it must be replaced before the
    // fixture goes. isLoaded is asked first because form would otherwise create a window just to
    // unload it.
    ~Forms() override {
        if (isLoaded<FrmPrueba>()) form<FrmPrueba>().unload();
        captionSource() = [](TextId) { return QString(); };
    }
    QString language = "es";
};

}  // namespace

TEST_F(Forms, CaptionsFollowTheLanguage) {
    FrmPrueba& window = form<FrmPrueba>();
    EXPECT_EQ(window.windowTitle(), "es10");
    language = "de";
    QEvent change(QEvent::LanguageChange);
    QApplication::sendEvent(&window, &change);
    EXPECT_EQ(window.label("Label1").text(), "de1!");
    // Texts given by number change inside a list too: entry 8 becomes de8.
    EXPECT_EQ(window.combo("CmbModo").itemText(0), "de8");
    EXPECT_EQ(window.windowTitle(), "de10");
    EXPECT_EQ(window.button("CmdSalir").text(), "de7");
    EXPECT_EQ(window.get<QWidget>("Marco").property("title").toString(), "de2");
    EXPECT_EQ(window.text("TxtIva", 3).objectName(), "TxtIva(3)");
    EXPECT_THROW(window.text("TxtIva", 1), std::logic_error);
}

TEST_F(Forms, AHandlerRunsForUserAndProgramAlikeAndOnlyOnAChange) {
    FrmPrueba& window = form<FrmPrueba>();
    window.show();
    type(window.text("TxtIva", 0), "1");
    // The same text again is no change and calls no handler; "2" is one, which gives the second
    // iva0.
    window.text("TxtIva", 0).setText("1");
    window.text("TxtIva", 0).setText("2");
    window.combo("CmbFamilia").fill({"a", "b"});
    // Filling the list chooses nothing, and no handler hears of it.
    EXPECT_EQ(window.combo("CmbFamilia").currentIndex(), -1);
    window.combo("CmbFamilia").setCurrentIndex(1);
    window.get<OptionButton>("OptTipo", 0).setChecked(true);
    click(window.get<OptionButton>("OptTipo", 1));
    // Clicking the chosen option again reports nothing, so tipo1 appears once.
    click(window.get<OptionButton>("OptTipo", 1));
    EXPECT_FALSE(window.get<OptionButton>("OptTipo", 0).isChecked());
    window.get<OptionButton>("OptTipo", 1).setChecked(false);  // none is chosen now
    window.check("ChkTodo").setChecked(true);
    window.check("ChkTodo").setChecked(true);
    EXPECT_EQ(window.heard.join(' '), "iva0 iva0 familia1 tipo0 tipo1 todo");
}

TEST_F(Forms, KeysAreRefusedBeforeTheyChangeTheText) {
    FrmPrueba& window = form<FrmPrueba>();
    window.show();
    TextBox& box = window.text("TxtIva", 0);
    // Lets digits through and a point as long as the text has none yet.
    box.rules.refuse = [](QChar key, const QString& text) {
        return !key.isDigit() && (key != '.' || text.contains('.'));
    };
    type(box, "2x1.5.9999");
    // x and the second point are refused, and the table's limit of 5 stops the nines after the
    // first: 2, 1, point, 5, 9.
    EXPECT_EQ(box.text(), "21.59");
    box.setText("shown whole");  // the program may
    EXPECT_EQ(box.text(), "shown whole");
    // Deleting must work even though the text is longer than the limit.
    press(box, Qt::Key_Backspace);
    EXPECT_EQ(box.text(), "shown whol");
}

TEST_F(Forms, AWindowClosedInItsOwnHandlerStandsUntilThatEnds) {
    ScriptedDoors person({Answer::No, Answer::Yes});
    // A QPointer becomes null once its window is destroyed, which tells the moment of unloading
    // from the real end.
    QPointer<FrmPrueba> window = &form<FrmPrueba>();
    window->show();
    // Return in a text box presses the standard button. The first answer, No, keeps the window
    // loaded; the second, Yes, unloads it.
    press(window->text("TxtIva", 0), Qt::Key_Return);
    EXPECT_TRUE(isLoaded<FrmPrueba>());
    press(window->text("TxtIva", 0), Qt::Key_Return);
    ASSERT_TRUE(window);
    EXPECT_EQ(window->heard.join(' '), "aceptar fin aceptar fin");
    EXPECT_FALSE(isLoaded<FrmPrueba>());
    // Once unloaded, the old window is no longer the current one, so form makes another while the
    // old one still stands.
    EXPECT_NE(&form<FrmPrueba>(), window.data());
    // The old window goes when the event loop runs again.
    QTest::qWait(20);
    EXPECT_FALSE(window);
}

TEST_F(Forms, AnEditorBlocksTheWindowBelowUntilItIsGone) {
    QWidget owner;
    owner.show();
    // Has to be arranged beforehand, since showAndWait doesn't return until the window is gone
    // from view. Escape presses the cancel button, whose handler hides it.
    soon([&] {
        EXPECT_EQ(form<FrmPrueba>().windowModality(), Qt::WindowModal);
        press(form<FrmPrueba>(), Qt::Key_Escape);
    });
    form<FrmPrueba>().showAndWait(&owner);
    // Hiding is not unloading: the same window is still there, loaded once.
    EXPECT_EQ(form<FrmPrueba>().loads, 1);
    form<FrmPrueba>().unload();
    QTest::qWait(20);
}

TEST_F(Forms, AMenuBarGivesTheKeyboardBackWhenAnotherWindowComesUp) {
    Window window({.name = "FrmMenu", .menus = {{"mnuListado", "Listado"}}, .body = text("Text1")});
    TextBox& box = window.text("Text1");
    window.show();
    box.setFocus();
    QTest::qWait(20);
    // Alt moves the keyboard to the menu bar. The other window then comes up before the menu is
    // left, and the focus must still find its way back to the box.
    press(box, Qt::Key_Alt);
    EXPECT_NE(window.focusWidget(), &box);
    QWidget question;
    question.show();
    question.activateWindow();
    QTest::qWait(20);
    question.hide();
    window.activateWindow();
    QTest::qWait(20);
    EXPECT_EQ(window.focusWidget(), &box);
}

TEST_F(Forms, APictureFitsItsBoxOnSharpScreensToo) {
    PictureBox box;
    box.resize(100, 50);
    QPixmap picture(400, 100);
    for (const double sharpness : {1.0, 2.0}) {
        picture.setDevicePixelRatio(sharpness);
        box.setPicture(picture);
        // 400 by 100 shrinks by 4 to fit the width, giving 100 by 25. At sharpness 2 the picture
        // measures 200 by 50 in logical units and must end at the same size.
        EXPECT_EQ(box.pixmap().deviceIndependentSize(), QSizeF(100, 25));
    }
}
