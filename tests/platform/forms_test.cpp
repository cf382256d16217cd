#include <gtest/gtest.h>

#include "platform/doors/doors.h"
#include "platform/pump/pump.h"
#include "tests/support/text.h"
#include "tests/support/windows.h"

namespace {

const WindowTable table{
    .name = "FrmPrueba",
    .text = 10,
    .controls =
        {
            {Kind::Label, "Label1", -1, cell(0, 0), 1},
            {Kind::Text, "TxtIva", 0, cell(0, 1), 0, {.limit = 5}},
            {Kind::Text, "TxtIva", 3, cell(1, 1)},
            {Kind::Frame,
             "Marco",
             -1,
             cell(2, 0, 1, 2),
             2,
             {},
             {{Kind::Option, "OptTipo", 0, cell(0, 0), 3}, {Kind::Option, "OptTipo", 1, cell(0, 1), 4}}},
            {Kind::Combo, "CmbFamilia", -1, cell(3, 0, 1, 2)},
            {Kind::Check, "ChkTodo", -1, cell(4, 0), 5},
            {Kind::Button, "CmdAceptar", -1, cell(5, 0), 6, {.standard = true}},
            {Kind::Button, "CmdSalir", -1, cell(5, 1), 7, {.cancel = true}},
        },
};

class FrmPrueba : public Window {
  public:
    FrmPrueba() : Window(table) {
        onEach("TxtIva", [this](int i) { heard.append(u"iva%1"_qs.arg(i)); });
        onEach("OptTipo", [this](int i) { heard.append(u"tipo%1"_qs.arg(i)); });
        on("CmbFamilia", [this] { heard.append(u"familia%1"_qs.arg(combo("CmbFamilia").currentIndex())); });
        on("ChkTodo", [this] { heard.append("todo"); });
        on("CmdAceptar", [this] {
            heard.append("aceptar");
            if (askYesNo("¿Cerrar?")) unload();
            HacerEventos();
            heard.append("fin");  // the window still stands while its own handler runs
        });
        on("CmdSalir", [this] { hide(); });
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
    ~Forms() override {
        if (isLoaded<FrmPrueba>()) form<FrmPrueba>().unload();
        captionSource() = nullptr;
    }
    QString language = "es";
};

}  // namespace

TEST_F(Forms, CaptionsFollowTheLanguage) {
    FrmPrueba& window = form<FrmPrueba>();
    EXPECT_EQ(window.windowTitle(), "es10");
    language = "de";
    window.refreshCaptions();
    EXPECT_EQ(window.windowTitle(), "de10");
    EXPECT_EQ(window.button("CmdSalir").text(), "de7");
    EXPECT_EQ(window.find("Marco")->property("title").toString(), "de2");
    EXPECT_EQ(window.find("TxtIva", 3)->objectName(), "TxtIva(3)");
    EXPECT_THROW(window.text("TxtIva", 1), std::logic_error);
}

TEST_F(Forms, AHandlerRunsForUserAndProgramAlikeAndOnlyOnAChange) {
    FrmPrueba& window = form<FrmPrueba>();
    window.show();
    type(window.text("TxtIva", 0), "1");
    window.text("TxtIva", 0).setText("1");
    window.text("TxtIva", 0).setText("2");
    window.combo("CmbFamilia").fill({"a", "b"});
    EXPECT_EQ(window.combo("CmbFamilia").currentIndex(), -1);
    window.combo("CmbFamilia").setCurrentIndex(1);
    window.get<OptionButton>("OptTipo", 0).setChecked(true);
    click(window.get<OptionButton>("OptTipo", 1));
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
    box.rules.refuse = [](QChar key, const QString& text) {
        return !key.isDigit() && (key != '.' || text.contains('.'));
    };
    type(box, "2x1.5.9999");
    EXPECT_EQ(box.text(), "21.59");
    box.setText("shown whole");  // the program may
    EXPECT_EQ(box.text(), "shown whole");
    press(box, Qt::Key_Backspace);
    EXPECT_EQ(box.text(), "shown whol");
}

TEST_F(Forms, AWindowClosedInItsOwnHandlerStandsUntilThatEnds) {
    ScriptedDoors person({Answer::No, Answer::Yes});
    QPointer<FrmPrueba> window = &form<FrmPrueba>();
    window->show();
    press(window->text("TxtIva", 0), Qt::Key_Return);
    EXPECT_TRUE(isLoaded<FrmPrueba>());
    press(window->text("TxtIva", 0), Qt::Key_Return);
    ASSERT_TRUE(window);
    EXPECT_EQ(window->heard.join(' '), "aceptar fin aceptar fin");
    EXPECT_FALSE(isLoaded<FrmPrueba>());
    EXPECT_NE(&form<FrmPrueba>(), window.data());
    QTest::qWait(20);
    EXPECT_FALSE(window);
}

TEST_F(Forms, AnEditorBlocksTheWindowBelowUntilItIsGone) {
    QWidget owner;
    owner.show();
    soon([&] {
        EXPECT_EQ(form<FrmPrueba>().windowModality(), Qt::WindowModal);
        press(form<FrmPrueba>(), Qt::Key_Escape);
    });
    form<FrmPrueba>().showAndWait(&owner);
    EXPECT_EQ(form<FrmPrueba>().loads, 1);
    form<FrmPrueba>().unload();
    QTest::qWait(20);
}

TEST_F(Forms, APictureFitsItsBoxOnSharpScreensToo) {
    PictureBox box;
    box.resize(100, 50);
    QPixmap picture(400, 100);
    for (const double sharpness : {1.0, 2.0}) {
        picture.setDevicePixelRatio(sharpness);
        box.setPicture(picture);
        EXPECT_EQ(box.pixmap().deviceIndependentSize(), QSizeF(100, 25));
    }
}
