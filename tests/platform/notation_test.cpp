/*
 * Builds small windows from tables of controls and checks what comes out: places, keyboard order,
 * errors and the exchange of values with a record. The layout and keyboard tests show the window
 * first, because places and focus are settled only then. Errors in handlers are read from scripted
 * doors, which take the place of message boxes.
 */
#include "platform/forms/notation.h"

#include <gtest/gtest.h>

#include <QScreen>
#include <QTabWidget>

#include "platform/forms/fields.h"
#include "tests/support/scripteddoors.h"
#include "tests/support/text.h"
#include "tests/support/windows.h"

using namespace notation;

namespace {

// Maps to the window itself, so that controls inside frames or pages can be compared with those
// outside.
QRect placeOf(const Window& window, const char* name) {
    const QWidget& control = window.get<QWidget>(name);
    return {control.mapTo(&window, QPoint()), control.size()};
}

void open(Window& window) {
    window.show();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window, 60000));
}

}  // namespace

TEST(Notation, CellsComeByOrderAndButtonsStandAtTheBottomRight) {
    // The list takes the first column for three rows, so the second and third rows begin in the
    // column after it. T3 therefore starts under L2, and only T4 is back at the left edge. A row's
    // last control stretches to the right edge of the grid.
    Window window({.name = "W",
                   .body = grid({{list("Lista", {.characters = 8, .lines = 6}).down(3), label("L1", "&Uno"),
                                  text("T1", {.characters = 4})},
                                 {label("L2", "Dos"), text("T2")},
                                 {text("T3")},
                                 {text("T4")}}),
                   .buttons = {button("Si", "Sí"), closeButton("Salir", "Salir")}});
    open(window);
    const auto at = [&](const char* name) { return placeOf(window, name); };
    EXPECT_TRUE(at("Lista").width() < 256 && at("Lista").height() < 192);
    EXPECT_EQ(at("T1").left(), at("T2").left());
    EXPECT_LT(at("T1").width(), at("T2").width());
    EXPECT_EQ(at("T3").left(), at("L2").left());
    EXPECT_EQ(at("T3").right(), at("T2").right());
    EXPECT_EQ(at("T4").left(), at("Lista").left());
    EXPECT_EQ(at("Salir").right(), at("T4").right());
    // The space right of and below the last button equals the space left of and above the list.
    EXPECT_EQ(window.rect().bottomRight() - at("Salir").bottomRight(), at("Lista").topLeft());
    // The mnemonic of a label leads to the control that follows it in the row.
    EXPECT_EQ(window.label("L1").buddy(), &window.text("T1"));
}

TEST(Notation, GivenPlacesGetMarginsAndMoveUnderABand) {
    // The base window is built first, then the band, which needs it as parent, and only then can
    // setBand() run. Inside the class, text alone would find the member of Window, hence the
    // qualified name.
    struct Banded : Window {
        Banded()
            : Window({.name = "W",
                      .body = places({frame("F", "", places({notation::text("T").at(150, 300, 1500, 300)}))
                                          .at(150, 900, 3000, 900)})}) {
            band->setFixedHeight(50);
            setBand(band);
        }
        QWidget* band = new QWidget(this);
    } window;
    open(window);
    // Fifteen units make a pixel, so 150, 300, 1500, 300 becomes 10, 20, 100, 20. The frame's own
    // offset of 150, 900 gives way to a margin of 12, and the band pushes everything down by 50.
    EXPECT_EQ(placeOf(window, "T"), QRect(12 + 10, 50 + 12 + 20, 100, 20));
    // The frame is 3000 by 900, or 200 by 60 pixels: with margins and band the window is 224 by
    // 134.
    EXPECT_EQ(window.size(), QSize(12 + 200 + 12, 50 + 12 + 60 + 12));
    EXPECT_EQ(window.band->geometry(), QRect(0, 0, window.width(), 50));
}

TEST(Notation, AWindowHasItsPlaceBeforeItIsMadeAndIgnoresAHiddenOwner) {
    struct Watched : Window {
        using Window::Window;
        bool event(QEvent* event) override {
            // Qt sends this event when the native window comes into being, so a window moved only
            // afterwards would be caught here with its old place.
            if (event->type() == QEvent::WinIdChange) made = geometry();
            return Window::event(event);
        }
        QRect made;
    };
    QWidget hidden;
    // Centred over this owner the window would lie near the top left corner, far from the middle
    // of the screen.
    hidden.setGeometry(0, 0, 100, 30);
    Watched window({.name = "W", .body = text("A", {.characters = 20})});
    window.showOver(&hidden);
    EXPECT_LT((window.made.center() - window.screen()->geometry().center()).manhattanLength(), 30);
    EXPECT_FALSE(window.windowFlags().testAnyFlags(Qt::WindowMinMaxButtonsHint));
}

TEST(Notation, TheKeyboardGoesWhereTheTableSays) {
    Window window(
        {.name = "W",
         .body =
             column({text("A"), text("Visto", {.readOnly = true}), text("B", {.enter = "D"}), editCombo("C"),
                     text("D"),
                     tabs("Hojas", {page("P1", "Uno", text("E")), page("P2", "Dos", text("F")).hidden()})}),
         .tabOrder = {"C", "A"}});
    open(window);
    QString way;
    // C and A come from tabOrder, then B follows in table order because the read-only field is
    // skipped. Return in B jumps to D, as its enter entry says. Names are noted before the key is
    // pressed, so where the last Tab leads isn't checked.
    for (const Qt::Key key : {Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Return, Qt::Key_Tab}) {
        way += window.focusWidget()->objectName();
        press(*window.focusWidget(), key);
    }
    EXPECT_EQ(way, "CABD");
    auto& pages = window.get<QTabWidget>("Hojas");
    EXPECT_TRUE(pages.isTabVisible(0) && !pages.isTabVisible(1) && pages.tabText(1) == "Dos");
    // F lies on the hidden page, so goTo() has to bring up that page before the field can take the
    // focus.
    window.goTo(window.text("F"));
    EXPECT_TRUE(window.text("F").isVisible() && window.text("F").hasFocus());
}

TEST(Notation, ATableThatCannotBeMeantStopsTheOpening) {
    // In turn: a name used twice, a fixed place within a row, a span and a width in characters
    // within places, and an Enter target that names no control.
    for (const Control& body :
         {row({text("A"), text("A")}), row({text("A").at(0, 0, 90, 90)}), places({text("A").span(2)}),
          places({text("A", {.characters = 2})}), text("A", {.enter = "Nadie"})})
        EXPECT_THROW(Window({.name = "W", .body = body}), std::logic_error);
}

TEST(Notation, AHandlersErrorIsToldAndAWindowThatFailsToLoadIsNotKept) {
    struct Failing : Window {
        Failing() : Window({.name = "Fallida", .body = notation::button("B")}) {
            on(button("B"), [this] { load(); });
        }
        void load() override { throw std::runtime_error("disco lleno"); }
    };
    const ScriptedDoors person;
    // This window doesn't come from form(), so load() runs only through the click. The window
    // tells a handler's error itself, whereas form() passes an error from load() on to its caller.
    Failing().button("B").click();
    ASSERT_EQ(person.messages.size(), 1);
    EXPECT_EQ(person.messages[0].text, "disco lleno");
    EXPECT_TRUE(person.logged.contains("Fallida: disco lleno"));
    EXPECT_THROW(form<Failing>(), std::runtime_error);
    EXPECT_FALSE(isLoaded<Failing>());
}

TEST(Fields, WhatTheUserLeftAloneComesBackAsItWas) {
    Window window({.name = "W",
                   .body = column({text("Nombre"), text("Precio"), text("Dias"), check("Visible"),
                                   combo("Puerto", {.entries = {"COM1", "COM2"}}), option({"Tipo", 1}),
                                   option({"Tipo", 4})})});
    struct Record {
        QString name;
        double price;
        int days;
        bool visible;
        int port, type;
        // Compares the price exactly, so 1.234 must come back as it was and not as the 1.23 on
        // show.
        bool operator==(const Record&) const = default;
    };
    // Port 6 is beyond the two entries and type 9 has no option button: both must outlive a form
    // that can't show them.
    const Record stored{"Pan", 1.234, 7, true, 6, 9};
    Record record = stored;
    Fields fields;
    fields.bind(window.text("Nombre"), record.name);
    fields.bind(window.text("Precio"), record.price, 2);
    fields.bind(window.text("Dias"), record.days);
    fields.bind(window.check("Visible"), record.visible);
    fields.bind(window.combo("Puerto"), record.port);
    fields.bind(window.array<OptionButton>("Tipo"), record.type);
    fields.show();
    EXPECT_EQ(window.text("Precio").text(), "1,23");
    // Clearing the record proves that read() writes the untouched values back and doesn't merely
    // leave them alone.
    record = {};
    fields.read();
    EXPECT_TRUE(record == stored);

    window.text("Precio").setText("2.5");
    EXPECT_TRUE(fields.changed(window.text("Precio")) && !fields.changed(window.text("Nombre")));
    window.text("Nombre").setText("Sal");
    window.text("Dias").setText("");
    window.check("Visible").setChecked(false);
    window.combo("Puerto").setCurrentIndex(1);
    window.option("Tipo", 4).setChecked(true);
    fields.read();
    // A point is read as a decimal sign as well as the comma, an empty number becomes 0, and the
    // option's value is its index in the array.
    EXPECT_TRUE(record == Record("Sal", 2.5, 0, false, 1, 4));
}
