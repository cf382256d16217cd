/*
 * Prepares Qt for the program's windows: it chooses a platform before QApplication starts, then
 * sets style, palette, font and the filters for clicks and keys. showOver() wraps a window of
 * another program and makes the application its own event filter; from then on eventFilter() ties
 * top-level windows to that one as they are shown. notify() stands around the delivery of events
 * and turns an exception from a handler into a message.
 */
#include "platform/forms/application.h"

#include <sys/stat.h>
#include <unistd.h>

#include <QFont>
#include <QPainter>
#include <QPalette>
#include <QProxyStyle>
#include <QStyleOption>

#include "platform/doors/doors.h"
#include "platform/forms/numberkeys.h"
#include "platform/forms/secondclick.h"

namespace {

constexpr QRgb accent = 0x0C51B3;  // the blue of the header picture

// Without a display the windows exist, but nowhere.
int& withChosenScreen(int& count) {
    if (qEnvironmentVariableIsEmpty("DISPLAY") && qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY") &&
        qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    // Started by cron there is no session; Qt would complain at every run.
    if (qEnvironmentVariableIsEmpty("XDG_RUNTIME_DIR")) {
        const QByteArray folder = "/tmp/runtime-" + QByteArray::number(getuid());
        mkdir(folder.constData(), 0700);
        qputenv("XDG_RUNTIME_DIR", folder);
    }
    // Handed through so that the call fits into the initializer of the base class: QApplication's
    // constructor reads the variables, so setting them in the constructor's body would be too
    // late.
    return count;
}

QPalette calmPalette() {
    constexpr QRgb ink = 0x222B33;
    const std::pair<QPalette::ColorRole, QRgb> colours[] = {
        {QPalette::Window, 0xF3F5F6},
        {QPalette::WindowText, ink},
        {QPalette::Base, 0xFFFFFF},
        {QPalette::Text, ink},
        {QPalette::AlternateBase, 0xF0F4F7},
        {QPalette::Button, 0xE6EAED},
        {QPalette::ButtonText, ink},
        {QPalette::Highlight, accent},
        {QPalette::Link, accent},
        {QPalette::HighlightedText, 0xFFFFFF},
        {QPalette::PlaceholderText, 0x8A959E},
    };
    QPalette palette;
    // Without a group, setColor() sets the active, inactive and disabled colour alike. The
    // disabled ones must therefore come after this loop, or it would overwrite them.
    for (const auto& [role, colour] : colours) palette.setColor(role, QColor(colour));
    for (const auto role : {QPalette::WindowText, QPalette::ButtonText})
        palette.setColor(QPalette::Disabled, role, QColor(0x8A959E));
    // What stands in a locked box is still meant to be read.
    palette.setColor(QPalette::Disabled, QPalette::Text, QColor(0x55606A));
    // The same value as Window above, so a locked box has the ground of the window around it.
    palette.setColor(QPalette::Disabled, QPalette::Base, QColor(0xF3F5F6));
    return palette;
}

QIcon roundSign(QRgb colour, const QString& sign) {
    QPixmap picture(64, 64);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(colour));
    painter.drawEllipse(picture.rect());
    QFont letters = QApplication::font();
    letters.setPixelSize(44);
    letters.setBold(true);
    painter.setFont(letters);
    painter.setPen(Qt::white);
    painter.drawText(picture.rect(), Qt::AlignCenter, sign);
    // The painter must be done before the icon takes the picture over, since a pixmap can't be
    // shared while it is painted on.
    painter.end();
    return picture;
}

// Qt's own boxes and dialogs look like the program's windows: plain buttons, and signs in its colours.
class CalmStyle : public QProxyStyle {
  public:
    CalmStyle() : QProxyStyle("Fusion") {}

    int styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                  QStyleHintReturn* more) const override {
        if (hint == SH_DialogButtonBox_ButtonsHaveIcons) return false;
        // The wheel scrolls, and chooses nothing on the way.
        if (hint == SH_ComboBox_AllowWheelScrolling || hint == SH_TabBar_AllowWheelScrolling) return false;
        return QProxyStyle::styleHint(hint, option, widget, more);
    }

    // A list shows the focus as a box does, also while no row of it is chosen.
    void drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                       const QWidget* widget) const override {
        QProxyStyle::drawPrimitive(element, option, painter, widget);
        if (element != PE_Frame || !option->state.testFlag(State_HasFocus)) return;
        painter->save();
        painter->setPen(QColor(accent));
        // With a pen of one pixel drawRect() covers one column and one row more than its
        // rectangle. For a frame of 100 x 20 it gets 99 x 19, so the right and bottom lines stay
        // inside.
        painter->drawRect(option->rect.adjusted(0, 0, -1, -1));
        painter->restore();
    }

    QIcon standardIcon(StandardPixmap which, const QStyleOption* option,
                       const QWidget* widget) const override {
        switch (which) {
            case SP_MessageBoxInformation:
                return roundSign(accent, "i");
            case SP_MessageBoxQuestion:
                return roundSign(accent, "?");
            case SP_MessageBoxWarning:
                return roundSign(0xD98200, "!");
            case SP_MessageBoxCritical:
                return roundSign(0xB3261E, "×");
            default:
                return QProxyStyle::standardIcon(which, option, widget);
        }
    }
};

}  // namespace

Application::Application(int& count, char** arguments) : QApplication(withChosenScreen(count), arguments) {
    applyLook();
    // Closing the last window doesn't end the event loop, so quit() or exit() has to be called for
    // that.
    setQuitOnLastWindowClosed(false);
}

// Works on qApp, so an application object must exist. Qt asks the filter installed last first:
// NumberKeys gets an event before SecondClick. A second call would install both once more.
void Application::applyLook() {
    setStyle(new CalmStyle);
    setPalette(calmPalette());
    QFont letters("Liberation Sans");
    letters.setPixelSize(13);
    setFont(letters);
    qApp->installEventFilter(new SecondClick(qApp));
    qApp->installEventFilter(new NumberKeys(qApp));
}

// The platform's name is known once the application object is constructed. It is "offscreen" also
// when withChosenScreen() found no display.
bool Application::someoneIsThere() { return platformName() != "offscreen" && platformName() != "minimal"; }

// "4194311 modal" gives the number 4194311 and a modal window. Empty text or one that doesn't
// begin with a decimal number gives 0, and then no filter is installed.
void Application::showOver(const QString& window) {
    const WId number = window.section(u' ', 0, 0).toULongLong();
    if (number == 0 || platformName() != "xcb") return;
    below.reset(QWindow::fromWinId(number));
    belowIsModal = window.endsWith(u" modal");
    if (below) installEventFilter(this);
}

// Qt sends Show to a QWindow before the platform puts it on the screen, so what is set here holds
// when the window manager first sees it. Popups and tooltips have other types and are left alone.
// The result is false on both ways out, so the event still reaches its window.
bool Application::eventFilter(QObject* receiver, QEvent* event) {
    auto* window = event->type() == QEvent::Show ? qobject_cast<QWindow*>(receiver) : nullptr;
    if (!window || !window->isTopLevel() || (window->type() != Qt::Window && window->type() != Qt::Dialog))
        return false;
    if (!window->transientParent()) {
        // Window managers keep only a dialog in front, and many would have no button for it once it is
        // minimized.
        window->setFlags((window->flags() & ~Qt::WindowMinimizeButtonHint) | Qt::Dialog);
        window->setTransientParent(below.get());
    }
    // Above a modal window they keep only another.
    if (belowIsModal && window->modality() == Qt::NonModal) window->setModality(Qt::WindowModal);
    return false;
}

// An exception must not pass through Qt's event loop, so it is caught around the single delivery.
// A dialog's inner loop delivers through here too: an error in one of its handlers ends there, and
// the dialog stays open.
bool Application::notify(QObject* receiver, QEvent* event) {
    try {
        return QApplication::notify(receiver, event);
    } catch (const std::exception& error) {
        showFailure("Error", error);
        return true;
    }
}
