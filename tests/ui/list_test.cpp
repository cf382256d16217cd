#include <QRegularExpression>
#include <QSettings>

#include "tests/support/keyboard.h"
#include "tests/support/languages.h"
#include "tests/support/shop.h"
#include "ui/list/windows.h"

using AllWindows = InShop;

namespace {

// Where a control takes the mouse. Null: it holds no number.
QLineEdit* numberIn(QWidget& control) {
    Entry* box = Entry::of(&control);
    if (!box || !box->rules.number) return nullptr;
    box->check = {};  // it may refuse what is typed here
    auto* list = qobject_cast<ComboBox*>(&control);
    return list ? list->lineEdit() : qobject_cast<QLineEdit*>(&control);
}

// As X11 tells of the key 4 of the number pad while NumLock is off.
void pressPadLeft(QWidget& control) {
    constexpr quint32 padLeft = 0xff96;
    QKeyEvent key(QEvent::KeyPress, Qt::Key_Left, Qt::KeypadModifier, 0, padLeft, 0);
    QApplication::sendEvent(&control, &key);
}

bool takesWheel(QWidget& control) {
    const QPointF place = control.rect().center();
    QWheelEvent wheel(place, control.mapToGlobal(place), {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
    QApplication::sendEvent(&control, &wheel);
    return wheel.isAccepted();
}

// What is typed into a closed list counts when another key follows, or is told.
void expectTypedInto(ComboBox& list, QList<Message>& told) {
    const int chosen = list.currentIndex();
    for (const Qt::Key key : {Qt::Key_Escape, Qt::Key_Return}) {
        told.clear();
        type(list, "98765,4");
        press(list, key);
        EXPECT_EQ(told.size(), key == Qt::Key_Return) << qPrintable(told.value(0).text);
        EXPECT_EQ(list.currentIndex(), chosen);
        EXPECT_TRUE(list.hasFocus());
    }
    told.clear();
    const QString last = list.itemText(list.count() - 1),
                  number = last.left(last.indexOf(QRegularExpression("\\D")));
    if (number.isEmpty()) return;
    type(list, number);
    EXPECT_EQ(list.currentIndex(), chosen);
    press(list, Qt::Key_Tab);
    EXPECT_EQ(list.text(), last);
}

}  // namespace

TEST_F(AllWindows, OpenInAnEmptyShopAndFitInEveryLanguage) {
    QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope, path("user"));
    expectAllFit(allWindows());
    for (const Message& message : person.messages) ADD_FAILURE() << qPrintable(message.text);
}

TEST_F(AllWindows, TakeWhatIsTypedAfterOneClickAndNothingFromTheWheel) {
    int numbers = 0, lists = 0;
    const auto use = [&](QWidget& control) {
        auto* list = qobject_cast<ComboBox*>(&control);
        if (list && !list->isEditable() && list->count() > 1) {
            const int chosen = list->currentIndex();
            EXPECT_FALSE(takesWheel(*list));
            EXPECT_EQ(list->currentIndex(), chosen);
            expectTypedInto(*list, person.messages);
            ++lists;
        }
        QLineEdit* number = numberIn(control);
        if (!number || number->isReadOnly()) return;
        number->setText("3");
        control.clearFocus();
        click(*number);
        QTest::keyClicks(&control, "2");
        EXPECT_EQ(number->text(), "2");
        pressPadLeft(control);
        QTest::keyClicks(&control, "x;1234567");
        EXPECT_EQ(number->text().remove(u'x'), "24;1234567");
        number->setText("3");
        ++numbers;
    };
    for (const ListedWindow& listed : allWindows()) {
        SCOPED_TRACE(listed.name);
        Window& window = listed.open();
        window.show();
        waitUntilActive(window);
        for (QWidget* control : window.findChildren<QWidget*>()) {
            SCOPED_TRACE(qPrintable(control->objectName()));
            if (!Entry::of(control) || !control->isEnabled()) continue;
            window.goTo(*control);
            if (control->isVisible()) use(*control);
        }
        window.unload();
        QTest::qWait(1);
    }
    EXPECT_GT(numbers, 50);
    EXPECT_GT(lists, 20);
}

TEST_F(AllWindows, AreFoundByName) {
    programWindows() = allWindows();
    EXPECT_EQ(windowNamed("FrmNadie"), nullptr);
    Window* window = windowNamed("FrmIVA");
    ASSERT_TRUE(window);
    EXPECT_EQ(window->objectName(), "FrmIVA");
    window->unload();
}
