/*
 * Drives the form controls with keys, clicks and focus changes, and checks their text, their focus
 * and the order of their signals. A test adds its controls to the fixture's window, connects them
 * and then calls open(), since typing needs an active window. Signals connected through hear()
 * gather in one list, which told() joins and empties, so each answer covers only what happened
 * since the last one. ScriptedDoors collects messages and log entries. captionSource() is global,
 * so a test that sets it puts back an empty one.
 */
#include <gtest/gtest.h>

#include <QAbstractItemView>
#include <QApplication>
#include <QClipboard>
#include <QHeaderView>
#include <QMenu>
#include <QTabWidget>
#include <QVBoxLayout>

#include "platform/forms/popup.h"
#include "platform/forms/proportional.h"
#include "platform/forms/rowsbox.h"
#include "tests/support/scripteddoors.h"
#include "tests/support/text.h"
#include "tests/support/windows.h"

namespace {

class Boxes : public testing::Test {
  protected:
    Boxes() { new QVBoxLayout(&window); }

    // The window owns the control, so the reference is good until the fixture goes. The order of
    // adding is also the order of Tab, on which several tests rely.
    template <class T>
    T& add() {
        auto* control = new T(&window);
        window.layout()->addWidget(control);
        return *control;
    }
    void open() {
        window.show();
        window.activateWindow();
        // A failed ASSERT leaves only this function; the test that called it goes on.
        ASSERT_TRUE(QTest::qWaitForWindowActive(&window, 60000));
    }
    auto hear(const QString& what) {
        return [this, what] { heard.append(what); };
    }
    QString told() { return std::exchange(heard, {}).join(' '); }

    // Declared before the window and so destroyed after it: a signal sent while the controls go
    // can still be appended.
    QStringList heard;
    QWidget window;
};

// Goes through the real clipboard and Ctrl+V, so the text takes the path of a user's paste and
// replaces what the clipboard held.
void paste(QWidget& box, const QString& text) {
    QApplication::clipboard()->setText(text);
    QTest::keyClick(&box, Qt::Key_V, Qt::ControlModifier);
}

// A template, as it needs text(), setText() and rules from each kind of box. It leaves its last
// rules and text in the box.
template <class Box>
void expectRules(Box& box) {
    // Typing comes first and the paste follows at the cursor. Too many digits are kept, as in
    // 12,345 with two decimals, because a number that doesn't fit is told on leaving the box and
    // not while typing. A dot or an apostrophe becomes the comma. In "6 50", "6;5" and "6m50" the
    // odd character stays, or the entry would quietly become 650; once there is a comma, as in
    // "m6,5m0", letters are dropped.
    const struct {
        EntryRules rules;
        QString typed, pasted, text;
    } cases[] = {
        {EntryRules::digits(4), "1x 2345", "", "12345"},
        {EntryRules::digits(4), "", " 105\u00a0", "105"},
        {EntryRules::digits(4), "1", "23", "123"},
        {EntryRules::decimal(8, 2), "12.345", "", "12,345"},
        {EntryRules::decimal(8, 2), "6,.5", "", "6,5"},
        {EntryRules::decimal(8, 2), "6'50", "", "6,50"},
        {EntryRules::decimal(8, 2), "6;5", "", "6;5"},
        {EntryRules::decimal(8, 2), "6 50", "", "6 50"},
        {EntryRules::decimal(8, 2), "6m50", "", "6m50"},
        {EntryRules::decimal(8, 2), "m6,5m0", "", "6,50"},
        {EntryRules::decimal(8, 2), "", "6\u201950 €", "6,50"},
        {EntryRules::decimal(8, 2), "", "1.5", "1,5"},
        {EntryRules::decimal(8, 2), "", "\t6,50 €\r\n", "6,50"},
        {EntryRules::decimal(8, 2, 3), "1234.5", "", "1234,5"},
        {{.limit = 3}, "a", "bcde", "abc"},
        {{.limit = 2, .pasteLimit = 4}, "abc", "xyz", "abxy"},
    };
    for (const auto& one : cases) {
        box.setText("");
        box.rules = one.rules;
        type(box, one.typed);
        if (!one.pasted.isEmpty()) paste(box, one.pasted);
        EXPECT_EQ(box.text(), one.text) << box.metaObject()->className();
    }
    // Digits typed in front of an existing number join it: 11 before 2,50 gives 112,50.
    box.rules = EntryRules::decimal(5, 2);
    box.setText("2,50");
    press(box, Qt::Key_Home);
    type(box, "11");
    EXPECT_EQ(box.text(), "112,50");
    box.setText("no.number");  // the program may
    press(box, Qt::Key_End);
    press(box, Qt::Key_Backspace);
    EXPECT_EQ(box.text(), "no.numbe");
    // Entering the box selects its text, so the 7 replaces it all.
    moveFocus(box);
    type(box, "7");
    EXPECT_EQ(box.text(), "7");
    box.setText("no");
    moveFocus(box);
    // The letter is refused and must leave the selected text whole; treated as a deletion followed
    // by nothing, it would empty the box.
    type(box, "n");  // over its equal
    EXPECT_EQ(box.text(), "no");
}

}  // namespace

TEST_F(Boxes, EveryKindFollowsTheRules) {
    auto& list = add<ComboBox>();
    list.setEditable(true);
    auto& line = add<TextBox>();
    auto& memo = add<MemoBox>();
    auto& closed = add<ComboBox>();
    open();
    expectRules(list);
    expectRules(line);
    expectRules(memo);
    // The event carries the text "a", as a real one does, so a box that looked only at the text
    // would type it.
    const auto pressAltA = [](QWidget& box) {  // which the window doesn't have
        QKeyEvent command(QEvent::KeyPress, Qt::Key_A, Qt::AltModifier, "a");
        QApplication::sendEvent(&box, &command);
    };
    const auto pasted = [&](auto& box) {
        box.rules = {.limit = 8};
        box.setText("");
        paste(box, "PAN\nSAL\r\n");
        pressAltA(box);
        return box.text();
    };
    // The memo's text is exactly 8 characters with each line end counted as one, so "\r\n" has to
    // be turned into "\n" before the limit of 8 is applied. The boxes of one line turn the inner
    // line end into a blank and drop the last.
    EXPECT_EQ(pasted(list) + '|' + pasted(line) + '|' + pasted(memo), "PAN SAL|PAN SAL|PAN\nSAL\n");
    closed.fill({"a"});
    // Taken as typing, the letter would choose the entry "a".
    pressAltA(closed);
    EXPECT_EQ(closed.text(), "");
}

TEST_F(Boxes, ANumberThatDoesntFitIsToldAndKeepsItsBox) {
    captionSource() = [](TextId) { return QString("Wrong: "); };
    ScriptedDoors person;
    auto& days = add<TextBox>();
    auto& code = add<ComboBox>();
    auto& accept = add<Button>();
    auto& cancel = add<Button>();
    QLabel caption("&Days", &window);
    caption.setBuddy(&days);
    code.setEditable(true);
    cancel.cancels = true;
    days.rules = code.rules = EntryRules::digits(3);
    days.enterLeadsTo(code);
    QObject::connect(&accept, &Button::clicked, hear("accept"));
    QObject::connect(&cancel, &Button::clicked, hear("cancel"));
    open();
    // True if leaving gave exactly one message and the focus stayed. The messages are cleared so
    // that the next count starts from zero.
    const auto refused = [&](QWidget& box, const std::function<void()>& leave) {
        leave();
        const bool once = person.messages.size() == 1;
        person.messages.clear();
        return once && box.hasFocus();
    };
    for (QWidget* box : {static_cast<QWidget*>(&days), static_cast<QWidget*>(&code)}) {
        // Each entry is tried with Tab, with a click and with press(), which runs the button
        // without moving the focus there first. moveFocus selects the text, so each entry replaces
        // the refused one before it.
        for (const QString entry : {"6,25", "0'21", "1234,5", ",", "1234", "-5"}) {
            moveFocus(*box);
            type(*box, entry);
            EXPECT_TRUE(refused(*box, [&] { press(*box, Qt::Key_Tab); })) << qPrintable(entry);
            EXPECT_TRUE(refused(*box, [&] { click(accept); })) << qPrintable(entry);
            EXPECT_TRUE(refused(*box, [&] { accept.press(); })) << qPrintable(entry);
        }
        paste(*box, "105 chickens");
        EXPECT_TRUE(refused(*box, [&] { click(accept); }));
        // A button with cancels set works in spite of the wrong entry; otherwise nobody could get
        // out of the form.
        click(cancel);
        EXPECT_EQ(told(), "cancel");
        moveFocus(*box);
        // The "\b" leaves "6," and the two Backspaces empty the box. An empty box is no wrong
        // number, so accept is heard.
        type(*box, "6,2\b");
        press(*box, Qt::Key_Backspace);
        press(*box, Qt::Key_Backspace);
        click(accept);
        EXPECT_EQ(told(), "accept");
    }
    type(days, ",");
    press(days, Qt::Key_Return);
    // The box is named after the label whose buddy it is, without the "&".
    EXPECT_EQ(person.messages.value(0).text, "Wrong: Days");
    EXPECT_TRUE(days.hasFocus());
    days.setText("1,5");  // the program may
    // Text set by the program isn't checked, even though 1,5 breaks the rule for whole numbers.
    click(accept);
    EXPECT_EQ(told(), "accept");
    days.rules = EntryRules::decimal(5, 2);
    moveFocus(days);
    type(days, "7 ");
    click(accept);
    EXPECT_EQ(told() + days.text(), "accept7");
    person.messages.clear();
    moveFocus(days);
    type(days, ",");
    EXPECT_TRUE(refused(days, [&] { click(accept); }));
    // The program's 9,8 becomes the user's as soon as keys change it: Delete takes the 9 and
    // Backspace the 8, and the comma left over is refused. One more Backspace empties the box,
    // which is fine.
    days.setText("9,8");
    press(days, Qt::Key_Home);
    press(days, Qt::Key_Delete);
    press(days, Qt::Key_End);
    press(days, Qt::Key_Backspace);
    EXPECT_TRUE(refused(days, [&] { click(accept); })) << "the digits of the old number were deleted";
    press(days, Qt::Key_Backspace);
    click(accept);
    EXPECT_EQ(told() + days.text(), "accept");
    // The limit of 100 is itself allowed: 100,00 passes and 100,01 doesn't.
    days.rules = EntryRules::percentage(6);
    for (const auto& [typed, outcome] :
         {std::pair("150", ""), {"100,01", ""}, {"12,5", "accept"}, {"100,00", "accept"}}) {
        moveFocus(days);
        type(days, typed);
        click(accept);
        EXPECT_EQ(told(), outcome) << typed;
    }
    captionSource() = [](TextId) { return QString(); };
}

// As X11 tells of the keys of the number pad while NumLock is off, and of an accent that waits for its
// letter.
TEST_F(Boxes, ForNumbersAndDatesTakeThePadAsDigitsAndAnAccentAsApostrophe) {
    struct Key {
        int code;
        quint32 native;
        Qt::KeyboardModifiers modifiers = Qt::KeypadModifier;
    };
    // Without NumLock the pad's 1 arrives as End and its point as Delete, so only the keypad
    // modifier and the native code tell them from the real keys. The last two are to stay cursor
    // keys: a plain arrow, and a pad key with Shift.
    const Key one{Qt::Key_End, 0xff9c}, two{Qt::Key_Down, 0xff99}, point{Qt::Key_Delete, 0xff9f},
        accent{Qt::Key_Dead_Acute, 0xfe51, {}}, arrow{Qt::Key_Left, 0xff51, {}},
        shifted{Qt::Key_Left, 0xff96, Qt::KeypadModifier | Qt::ShiftModifier};
    auto& price = add<TextBox>();
    auto& day = add<TextBox>();
    auto& name = add<TextBox>();
    price.rules = EntryRules::decimal(8, 2);
    day.setInputMask("00/00/00;_");
    open();
    const auto after = [](TextBox& box, const QList<Key>& pressed) {
        moveFocus(box);
        for (const Key& key : pressed) {
            // Built by hand, because QTest's key functions can't give a native code.
            QKeyEvent event(QEvent::KeyPress, key.code, key.modifiers, 0, key.native, 0);
            QApplication::sendEvent(&box, &event);
        }
        return box.text();
    };
    EXPECT_EQ(after(price, {one, two, point, one}), "12,1");
    // The accent makes "1," and the 2 makes "1,2". The arrow steps back over the 2, Shift with the
    // pad selects the comma, and the last 1 replaces it: 112.
    EXPECT_EQ(after(price, {one, accent, two, arrow, shifted, one}), "112");
    // The point moves on to the next part of the mask, so a day of one digit needs no zero.
    EXPECT_EQ(after(day, {one, point, one, two, point, two, one}), "1/12/21");
    // Without rules or a mask the pad keys keep moving the cursor and the accent waits for its
    // letter.
    EXPECT_EQ(after(name, {one, accent}), "");
}

TEST_F(Boxes, AClickSelectsANumberOrMaskAndTheNextOneSetsTheCursor) {
    auto& other = add<TextBox>();
    auto& price = add<TextBox>();
    auto& code = add<ComboBox>();
    auto& name = add<TextBox>();
    auto& day = add<TextBox>();
    code.setEditable(true);
    price.rules = code.rules = EntryRules::decimal(8, 2);
    price.setText("5,95");
    code.setText("105");
    name.setText("HAM");
    day.setInputMask("00/00/00;_");
    day.setText("31/12/26");
    open();
    for (QLineEdit* box : {static_cast<QLineEdit*>(&price), code.lineEdit(), static_cast<QLineEdit*>(&day)}) {
        // The first click must select everything whether the focus was elsewhere or had already
        // come to the box without the mouse. The second click clears the selection to set the
        // cursor.
        for (QWidget* first : {static_cast<QWidget*>(&other), static_cast<QWidget*>(box)}) {
            other.setFocus();
            first->setFocus();
            click(*box);
            EXPECT_EQ(box->selectedText(), box->text());
            click(*box);
            EXPECT_FALSE(box->hasSelectedText());
        }
        QTest::mouseDClick(box, Qt::LeftButton);
        QTest::mouseRelease(box, Qt::LeftButton);
        // The ordinary double click would take one word, such as only the day of a date.
        EXPECT_EQ(box->selectedText(), box->text());
    }
    click(name);
    EXPECT_FALSE(name.hasSelectedText());
    code.fill({"101", "102"});
    // Choosing with the arrow selects the text as well, so the 7 replaces the entry instead of
    // joining it.
    press(code, Qt::Key_Down);
    QTest::keyClicks(&code, "7");
    EXPECT_EQ(code.text(), "7");
    other.setFocus();
    QTest::mouseClick(&code, Qt::LeftButton, {}, {1, 1});  // the frame
    QTest::keyClicks(code.lineEdit(), "8");
    EXPECT_EQ(code.text(), "8");
    other.setFocus();
    // A drag from the middle of the date to its start. The user's own selection has to stay as it
    // was drawn and not grow to the whole date, though this is the first press in the box.
    const int middle = day.height() / 2, half = day.fontMetrics().horizontalAdvance("31/1");
    QTest::mousePress(&day, Qt::LeftButton, {}, {half, middle});
    QTest::mouseMove(&day, {0, middle});
    QTest::mouseRelease(&day, Qt::LeftButton, {}, {0, middle});
    EXPECT_TRUE(day.selectedText().startsWith("31") && day.selectedText() != day.text());
    other.setFocus();
    click(day);
    QTest::keyClicks(&day, "020127");
    EXPECT_EQ(day.text(), "02/01/27");
}

// The mask has room for two digits of the year. Cutting 25/12/2026 to fit would give 25/12/20, so
// the century has to be recognised and dropped, with or without separators, typed or pasted. The
// box starts with another date to show that the old one is replaced.
TEST_F(Boxes, ADateWithAShortYearUnderstandsALongOne) {
    auto& day = add<TextBox>();
    day.setInputMask("00/00/00;_");
    open();
    for (const QString entry : {"25/12/2026", "25122026", "25/12/26", "251226", "25.12.26"}) {
        for (const auto& enter :
             {std::function([&] { type(day, entry); }), {[&] { paste(day, entry + ' '); }}}) {
            day.setText("01/01/20");
            moveFocus(day);
            enter();
            EXPECT_EQ(day.text(), "25/12/26") << qPrintable(entry);
        }
    }
}

TEST_F(Boxes, AClosedListIsTypedIntoLikeAnyBox) {
    captionSource() = [](TextId) { return QString("Wrong: "); };
    ScriptedDoors person;
    auto& list = add<ComboBox>();
    auto& accept = add<Button>();
    QObject::connect(&accept, &Button::clicked, hear("accept"));
    open();
    // later begins at 02/11/26 and has no "(All)" in front.
    const QStringList families{"(All)", "10  -Fish", "21  -Pork", "2   -Beef", "1   -Lamb", "1000-7UP"},
        days{"(All)", "30/11/25", "01/12/25", "02/11/26", "29/11/26", "12/12/26"}, later = days.mid(3);
    using enum UnlistedDay;
    // Numbers match as a whole, so 1 finds Lamb and not 10 or 1000, and 02 finds 2; an entry with
    // the very same text goes before one of equal value. A day may lack its year: 29/2 finds
    // 29/02/24. With IsTheNext, 1/11 moves on to 02/11/26, and with IsThePrevious 30/11 goes back
    // to 29/11/26. A day beyond the end of the list in that direction is told.
    const struct {
        QStringList entries;
        QString typed, chosen;  // "": it is told
        UnlistedDay unlisted = IsWrong;
    } cases[] = {
        {families, "1", "1   -Lamb"},
        {families, "02", "2   -Beef"},
        {families, "21", "21  -Pork"},
        {families, "1000", "1000-7UP"},
        {families, "3", ""},
        {families, "6,45", ""},
        {families, ",21", ""},
        {families, "'21", ""},
        {families, "2/1", ""},
        {{"01", "1"}, "1", "1"},
        {{"Si", "No"}, "6", ""},
        {days, "12/12", "12/12/26"},
        {days, "12.12.2026", "12/12/26"},
        {days, "2025-12-01", "01/12/25"},
        {days, "29-11", "29/11/26"},
        {days, "30", ""},
        {days, "1/11", ""},
        {days, "31/12", ""},
        {days, "1/11", "02/11/26", IsTheNext},
        {days, "1/12/25", "01/12/25", IsTheNext},
        {days, "13/12/26", "", IsTheNext},
        {later, "30/11", "29/11/26", IsThePrevious},
        {later, "31/1", "12/12/26", IsThePrevious},
        {later, "1/11/26", "", IsThePrevious},
        {later, "31/10", "", IsThePrevious},
        {{"Todos", "29/02/24", "01/12/26"}, "29/2", "29/02/24"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(qPrintable(one.typed));
        list.fill(one.entries);
        list.unlistedDay = one.unlisted;
        list.setCurrentIndex(0);
        const QString before = list.text();
        type(list, one.typed);
        // Typing only collects the keys; the choice is made on leaving, here by the click on
        // accept.
        EXPECT_EQ(list.text(), before);
        click(accept);
        EXPECT_EQ(list.text(), one.chosen.isEmpty() ? before : one.chosen);
        EXPECT_EQ(told(), one.chosen.isEmpty() ? "" : "accept");
        // The bool counts as 0 or 1: one message if nothing was chosen, else none.
        EXPECT_EQ(person.messages.size(), one.chosen.isEmpty());
        person.messages.clear();
        click(accept);  // what was wrong has gone
        EXPECT_EQ(told(), "accept");
    }

    list.fill(families);
    list.setFocus();
    // Gives the part after the "-" once the keys and the last key are handled. The calls build on
    // each other, since each starts from the entry the one before left.
    const auto after = [&](const QString& keys, Qt::Key key) {
        QTest::keyClicks(&list, keys);
        press(list, key);
        return list.text().section(u'-', 1);
    };
    // Down first settles 21 as Pork and then moves one entry on, to Beef.
    EXPECT_EQ(after("21", Qt::Key_Down), "Beef");
    EXPECT_EQ(after("10", Qt::Key_Escape), "Beef");
    EXPECT_EQ(after("19\b", Qt::Key_Return), "Lamb");
    // 9 isn't listed, so it is told, and Up doesn't move on from Lamb either.
    EXPECT_EQ(after("9", Qt::Key_Up), "Lamb");
    EXPECT_EQ(std::exchange(person.messages, {}).size(), 1);
    // In an open list, too. Enter closes it, as it looks to whoever types, and doesn't lead on.
    list.enterLeadsTo(accept);
    list.showPopup();
    // The digit closes the list and stays typed, so the 1 that follows makes 21.
    QTest::keyClicks(list.view(), "2");
    EXPECT_FALSE(list.view()->isVisible());
    EXPECT_EQ(after("1", Qt::Key_Return), "Pork");
    EXPECT_TRUE(list.hasFocus());
    press(list, Qt::Key_Return);
    EXPECT_TRUE(accept.hasFocus());
    list.fill(later);
    list.unlistedDay = IsTheNext;
    list.setFocus();
    list.showPopup();
    QTest::keyClicks(list.view(), "2");
    after("/11", Qt::Key_Return);
    EXPECT_EQ(list.text(), "02/11/26");
    EXPECT_TRUE(accept.hasFocus());

    list.fill({"COM1", "COM3", "Todos", "1"});
    for (const auto& [keys, entry] : {std::pair{"1t", "Todos"}, {"COM3", "COM3"}}) {
        type(list, keys);
        EXPECT_EQ(list.text(), entry);
    }
    // Tab leads to what the choice shows.
    auto& file = add<TextBox>();
    file.hide();
    QObject::connect(&list, &ComboBox::picked, &file, &QWidget::show);
    type(list, "1");
    // The choice has to be settled before the next box is looked for. It makes the hidden file box
    // visible, and that one, added last, comes before the list in the ring of Tab.
    press(list, Qt::Key_Backtab);
    EXPECT_TRUE(file.hasFocus());
    for (const bool held : {true, false}) {
        // The last argument marks the key as repeating. Only then does restsAfter() ask for a
        // wait; a single press needs none.
        QKeyEvent up(QEvent::KeyPress, Qt::Key_Up, {}, {}, held);
        QApplication::sendEvent(&list, &up);
        EXPECT_EQ(list.restsAfter() > 0, held);
    }
    captionSource() = [](TextId) { return QString(); };
}

TEST_F(Boxes, TheSecondHalfOfADoubleClickPressesNoButton) {
    auto& store = add<Button>();
    auto& next = add<Button>();
    next.steps = true;
    QObject::connect(&store, &Button::clicked, hear("store"));
    QObject::connect(&next, &Button::clicked, hear("next"));
    open();
    // As the system tells of them, with its own times.
    int time = 1000000;
    // The pause comes before the press, and press and release take 50 more each. Times are passed
    // in, so the result doesn't depend on the speed of the machine.
    const auto clickAfter = [&](int pause, QWidget& control) {
        QWindow* window = control.window()->windowHandle();
        const QPoint place = control.mapTo(control.window(), control.rect().center());
        time += pause;
        for (const auto type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease})
            qt_handleMouseEvent(window, place, window->mapToGlobal(place),
                                type == QEvent::MouseButtonPress ? Qt::LeftButton : Qt::NoButton,
                                Qt::LeftButton, type, {}, time += 50);
        QApplication::processEvents();
    };
    for (Button* button : {&store, &next})
        for (const int pause : {2000, 100, 100, 2000}) clickAfter(pause, *button);
    // Of four clicks on store the two quick ones are ignored. A button with steps set hears all
    // four, so that it can be clicked fast.
    EXPECT_EQ(told(), "store store next next next next");

    // A message comes up under the pointer, and another one in its place.
    QWidget messages[2];
    for (QWidget& message : messages) {
        message.setGeometry({store.mapToGlobal(QPoint()), store.size()});
        auto* yes = new Button(&message);
        yes->steps = true;
        yes->resize(message.size());
        QObject::connect(yes, &Button::clicked, hear("yes"));
        message.show();
    }
    // Each quick click falls on another window than the one before, so it is ignored even though
    // these buttons have steps set: a double click on store mustn't answer the message that
    // appears under it.
    clickAfter(2000, store);
    clickAfter(100, messages[0]);
    clickAfter(2000, messages[0]);
    clickAfter(100, messages[1]);
    clickAfter(100, store);
    EXPECT_EQ(told(), "store yes");
}

TEST_F(Boxes, AnEditableListCompletesNothingAndTellsAPickFromTyping) {
    auto& list = add<ComboBox>();
    auto& next = add<TextBox>();
    list.setEditable(true);
    list.fill({"15", "16", "17"});
    QObject::connect(&list, &ComboBox::picked, hear("picked"));
    QObject::connect(&list, &ComboBox::typed, hear("typed"));
    QObject::connect(&list, &ComboBox::left, hear("left"));
    open();
    type(list, "1");
    EXPECT_EQ(list.text(), "1");
    type(list, "6");
    next.setFocus();
    // Typing 16 isn't a pick, even though the text now equals an entry.
    EXPECT_EQ(told(), "typed typed left");
    list.setFocus();
    list.showPopup();
    // Opening the list looks up what was typed, so Down moves from 16 to 17.
    EXPECT_EQ(list.view()->currentIndex().data().toString(), "16");
    list.hidePopup();
    press(list, Qt::Key_Down);
    EXPECT_EQ(list.text(), "17");
    // Neither text set by the program nor opening and closing the list sends a signal.
    list.setText("15");
    list.showPopup();
    list.hidePopup();
    EXPECT_EQ(told(), "picked");
    list.showPopup();
    QTest::keyClicks(list.view(), "1");
    type(list, "6");
    EXPECT_EQ(list.text(), "16");
    list.enterLeadsTo(next);
    // With the list open, Enter picks and stays; it doesn't lead on to the next box.
    press(list, Qt::Key_Return);
    EXPECT_TRUE(list.hasFocus());
    EXPECT_EQ(told(), "typed typed picked");
}

TEST_F(Boxes, ARefusedValueHoldsTheFocusWithOneMessage) {
    auto& port = add<TextBox>();
    auto& cancel = add<Button>();
    auto& next = add<TextBox>();
    auto& tick = add<CheckBox>();
    auto& accept = add<Button>();
    tick.setText("tick");
    cancel.cancels = true;
    port.check = [&] {
        heard.append("check");
        return port.text() != "0";
    };
    next.check = [&] {
        heard.append("next");
        return true;
    };
    port.enterLeadsTo(next);
    next.setText("old");
    QObject::connect(&port, &TextBox::left, hear("left"));
    QObject::connect(&accept, &Button::clicked, hear("accept"));
    QObject::connect(&cancel, &Button::clicked, hear("cancel"));
    QObject::connect(&tick, &CheckBox::clicked, hear("tick"));
    open();
    type(port, "0");
    // Every way out asks the check just once, and neither the signal of leaving nor that of the
    // button or box clicked may follow. The check of next isn't asked, as the focus never gets
    // there.
    for (const std::function<void()>& leave : std::vector<std::function<void()>>{
             [&] { press(port, Qt::Key_Tab); }, [&] { press(port, Qt::Key_Return); }, [&] { accept.press(); },
             [&] { click(accept); }, [&] { click(tick); }, [&] { click(next); }}) {
        leave();
        EXPECT_EQ(told(), "check");
        EXPECT_TRUE(port.hasFocus());
    }
    click(cancel);
    EXPECT_EQ(told(), "left cancel");
    // The refused 0 is still in the box after the cancel, so accept asks again.
    click(accept);  // no way round the check
    EXPECT_EQ(told(), "check");
    cancel.press();
    EXPECT_EQ(told(), "left cancel");

    type(port, "80");
    press(port, Qt::Key_Return);
    EXPECT_EQ(told(), "check left");
    EXPECT_EQ(next.selectedText(), "old");
    click(accept);
    // Accept asks the check of the box in use, even though nobody changed its text.
    EXPECT_EQ(told(), "next accept");
}

TEST_F(Boxes, ARefusalBringsBackThePageThatWasTurned) {
    auto& pages = add<QTabWidget>();
    auto& accept = add<Button>();
    auto* box = new TextBox;
    pages.addTab(box, "1");
    pages.addTab(new TextBox, "2");
    box->check = [] { return false; };
    QObject::connect(&accept, &Button::clicked, hear("accept"));
    open();
    type(*box, "0");
    // The program turns the page without asking the check, so the refusal comes only with accept
    // and must show the first page again to give its box the focus.
    pages.setCurrentIndex(1);
    accept.press();
    EXPECT_EQ(told(), "");
    EXPECT_EQ(pages.currentIndex(), 0);
    EXPECT_TRUE(box->hasFocus());
}

TEST_F(Boxes, AListReadsOnlyWhatIsSeen) {
    auto& list = add<RowsBox>();
    auto& next = add<TextBox>();
    int reads = 0;
    list.setColumns({{"Code", 1000, Qt::AlignRight}, {"Name"}});
    // The cells are fetched through this function when needed. Their text is the row times ten
    // plus the column, so cell 299999, 1 must read 2999991.
    list.setRows(300000, [&](int row, int column) {
        ++reads;
        return QString::number(row * 10 + column);
    });
    list.colours = [](int row) { return RowsBox::Colours{.ink = row == 2 ? QColor(Qt::red) : QColor()}; };
    const auto hearNumber = [this](const QString& what) {
        return [this, what](int number) { heard.append(what + QString::number(number)); };
    };
    QObject::connect(&list, &RowsBox::rowChanged, hearNumber("row"));
    QObject::connect(&list, &RowsBox::rowActivated, hearNumber("go"));
    QObject::connect(&list, &RowsBox::headerClicked, hearNumber("head"));
    open();
    list.setFocus();
    // The first Return finds no current row and says nothing; Down then goes to row 0. Right and X
    // change nothing, and Tab leaves the list instead of moving between cells.
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Down, Qt::Key_Right, Qt::Key_X, Qt::Key_End,
                              Qt::Key_Return, Qt::Key_Home, Qt::Key_Tab})
        press(list, key);
    EXPECT_TRUE(next.hasFocus());
    QTest::mouseClick(list.horizontalHeader()->viewport(), Qt::LeftButton, {}, {20, 5});
    const QPoint second(20, list.rowViewportPosition(1) + 5);
    QTest::mouseClick(list.viewport(), Qt::LeftButton, {}, second);
    QTest::mouseDClick(list.viewport(), Qt::LeftButton, {}, second);
    picture(window, "RowsBox");
    EXPECT_EQ(list.cell(299999, 1), "2999991");
    // Far below the 600000 cells of the list, though it jumped to its end and was painted.
    EXPECT_LT(reads, 3000);
    list.clear();
    // The double click activates row 1 once and doesn't report it as changed again. Clearing tells
    // of row -1, which means none.
    EXPECT_EQ(told(), "row0 row299999 go299999 row0 head0 row1 go1 row-1");

    ScriptedDoors log;
    // An exception mustn't escape through Qt's event handling, so the cell shows "?" and the error
    // goes to the log.
    list.setRows(5, [](int, int) -> QString { throw std::runtime_error("locked"); });
    EXPECT_EQ(list.cell(3, 0), "?");
    EXPECT_EQ(log.logged.size(), 1);
}

TEST_F(Boxes, AListWidensItsColumnsForAnotherLanguage) {
    auto& list = add<RowsBox>();
    captionSource() = [](TextId) { return QString("Peso"); };
    list.setColumns({{TextId{1}, 600}, {"Name"}});
    open();
    const QString longer = "Storniertes Gewicht";
    captionSource() = [&](TextId) { return longer; };
    QEvent change(QEvent::LanguageChange);
    // Sent to the window, and has to reach the list inside it.
    QApplication::sendEvent(&window, &change);
    EXPECT_GT(list.columnWidth(0), list.fontMetrics().horizontalAdvance(longer));
    // The source before this one refers to the local text, so it mustn't outlive the test.
    captionSource() = [](TextId) { return QString(); };
}

TEST_F(Boxes, APopupMenuLeavesTheChoiceAndRunsItsEntry) {
    auto& list = add<ListBox>();
    list.addItems({"a", "b"});
    list.setCurrentRow(1);
    setPopupMenu(list, [this] {
        return PopupMenu{{"off", "Off", hear("off"), false}, {}, {"on", "On", hear("on")}};
    });
    open();
    // The click falls on the first row, and the second must stay the current one.
    QTest::mouseClick(list.viewport(), Qt::RightButton, {}, {5, 5});
    EXPECT_EQ(list.currentRow(), 1);
    // Queued before the menu is asked for, as there is no menu to find until then. One Down must
    // land on "On", past the disabled entry and the empty one.
    soon([&] {
        press(*list.findChild<QMenu*>(), Qt::Key_Down);
        press(*list.findChild<QMenu*>(), Qt::Key_Return);
    });
    QContextMenuEvent key(QContextMenuEvent::Keyboard, {5, 5}, list.mapToGlobal(QPoint(5, 5)));
    QApplication::sendEvent(&list, &key);
    EXPECT_EQ(told(), "on");
}

TEST(ProportionalLayout, StretchesListsButNotDropDownsAndKeepsALeastSize) {
    QWidget window;
    window.resize(400, 400);
    auto* drop = new ComboBox(&window);
    auto* list = new ListBox(&window);
    drop->setGeometry(10, 10, 100, 24);
    list->setGeometry(10, 50, 100, 100);
    ProportionalLayout layout(window);
    // The sizes remembered here are the base: at 800 against 400 everything doubles, except the
    // height of the drop-down, which stays at 24.
    layout.remember();
    window.resize(800, 800);
    layout.adjust();
    EXPECT_EQ(drop->geometry(), QRect(20, 20, 200, 24));
    EXPECT_EQ(list->geometry(), QRect(20, 100, 200, 200));
    window.resize(10, 10);
    // The window refuses to shrink below 266, two thirds of the remembered 400 rounded down.
    EXPECT_EQ(window.size(), QSize(266, 266));
}
