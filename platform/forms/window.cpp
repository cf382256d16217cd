/*
 * Builds a window from a table, finds its controls by name and runs the steps of its life:
 * captions, placing, showing over an owner, keys, closing and delayed destruction. The lookups
 * read `named`, and captions are kept beside their controls so that a language change can write
 * them again. A close request goes from closeEvent() through letsGo() and closeRequested() to
 * unload(), which hides the window at once but leaves its deletion to the pump. Before a first
 * showing, setVisible() settles size and place; showEvent() then picks the first control for the
 * keyboard.
 */
#include "platform/forms/window.h"

#include <QApplication>
#include <QBoxLayout>
#include <QCloseEvent>
#include <QMenuBar>
#include <QScreen>
#include <QStackedWidget>
#include <QTabWidget>

#include "platform/forms/build.h"
#include "platform/pump/pump.h"

namespace {

// Width and height allowed for a frame that isn't drawn yet: a window of 400 x 300 is placed as
// one of 404 x 328.
constexpr QSize usualFrame(4, 28);

// Qt puts a page into a stack inside the tab widget, so the tab widget is the page's grandparent.
// Null for whatever isn't such a page.
QTabWidget* tabsOf(const QObject& page) {
    return page.parent() ? qobject_cast<QTabWidget*>(page.parent()->parent()) : nullptr;
}

// A page has no caption of its own, its tab has. The others are written through a Qt property,
// which spares a cast for each kind of control.
void write(QObject& control, const QString& text) {
    QTabWidget* tabs = tabsOf(control);
    if (tabs) return tabs->setTabText(tabs->indexOf(qobject_cast<QWidget*>(&control)), text);
    const char* where = qobject_cast<Window*>(&control) ? "windowTitle"
                        : control.inherits("QGroupBox") ? "title"
                                                        : "text";
    control.setProperty(where, text);
}

}  // namespace

Window::Window(const WindowTable& table) {
    setObjectName(table.name);
    if (!table.title.isEmpty()) setCaption(*this, table.title);
    Builder(*this).build(table);
}

// Controls still signal while they are destroyed, when the handlers' members are gone.
Window::~Window() {
    for (QObject* control : std::as_const(named))
        if (control) control->disconnect(this);
    qApp->disconnect(this);  // it tells of the focus that the controls lose as they go
}

TextBox& Window::text(const char* name, int index) const { return get<TextBox>(name, index); }
Button& Window::button(const char* name, int index) const { return get<Button>(name, index); }
Label& Window::label(const char* name, int index) const { return get<Label>(name, index); }
CheckBox& Window::check(const char* name, int index) const { return get<CheckBox>(name, index); }
OptionButton& Window::option(const char* name, int index) const { return get<OptionButton>(name, index); }
ComboBox& Window::combo(const char* name, int index) const { return get<ComboBox>(name, index); }
QAction& Window::item(const char* name, int index) const { return get<QAction>(name, index); }

void Window::noSuchControl(const Name& name) const {
    throw std::logic_error(QString(objectName() + " has no such control: " + name.key).toStdString());
}

// An array member's key is the name with its index in brackets: from "box(3)", the beginning
// "box(" and the last character are cut off, which leaves 3. Other keys count as -1 and drop out
// when `first` is 0 or more. The hash has no order, hence the sort. Finding none is an error, as
// with a single control.
std::vector<int> Window::indexes(const char* name, int first, int last) const {
    const QString begin = QString(name) + '(';
    std::vector<int> found;
    for (auto key = named.keyBegin(); key != named.keyEnd(); ++key) {
        const int index = key->startsWith(begin) ? key->mid(begin.size()).chopped(1).toInt() : -1;
        if (index >= first && index <= last) found.push_back(index);
    }
    if (found.empty()) noSuchControl(Name(name, first));
    std::ranges::sort(found);
    return found;
}

void Window::setCaption(QObject& control, const Caption& caption) {
    // One entry for each control, or a refresh would write the older words as well.
    captions.removeIf([&](const auto& one) { return one.first == &control; });
    captions.append({&control, caption});
    write(control, caption.text());
}

void Window::refreshCaptions() {
    for (const auto& [control, caption] : std::as_const(captions))
        if (control) write(*control, caption.text());
    // These run after the captions, so what they write to the same control stays.
    for (const Handler& refresh : std::as_const(words)) refresh();
}

// Climbs from the control to its window and turns to the right page at each level, so tabs within
// tabs work too. The tab widget is tried first, because the parent of its pages is also a
// QStackedWidget.
void bringPageToFront(QWidget& control) {
    for (QWidget* page = &control; !page->isWindow(); page = page->parentWidget()) {
        if (QTabWidget* tabs = tabsOf(*page)) {
            tabs->setTabVisible(tabs->indexOf(page), true);
            tabs->setCurrentWidget(page);
        } else if (auto* stack = qobject_cast<QStackedWidget*>(page->parent())) {
            stack->setCurrentWidget(page);
        }
    }
}

void Window::goTo(QWidget& control) {
    bringPageToFront(control);
    control.setFocus();
    if (auto* line = qobject_cast<QLineEdit*>(&control)) line->selectAll();
}

void Window::setBand(QWidget* band) {
    if (auto* whole = qobject_cast<QBoxLayout*>(layout())) return whole->insertWidget(0, band);
    // Without a box layout the controls stand at fixed places and are moved by hand: with a band
    // 30 high, a control at y = 10 goes to 40 and a window 200 high becomes 230.
    const int height = band->minimumHeight();
    for (auto* control : findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
        if (control != band) control->move(control->pos() + QPoint(0, height));
    const QSize whole = size() + QSize(0, height);
    // In a window of fixed size, resize() alone would be held back by the old limits.
    minimumSize() == maximumSize() ? setFixedSize(whole) : resize(whole);
    setContentsMargins(0, height, 0, 0);
    // A layout of its own keeps it as wide as the window and leaves all others where they stand.
    setAttribute(Qt::WA_LayoutOnEntireRect);
    auto* top = new QVBoxLayout(this);
    // Otherwise this layout, which knows only the band, could set the window's minimum size.
    top->setSizeConstraint(QLayout::SetNoConstraint);
    top->setContentsMargins({});
    top->addWidget(band, 0, Qt::AlignTop);
}

void Window::showOver(QWidget* owner) {
    if (owner) {
        const Qt::WindowFlags frame = windowFlags() & ~(Qt::WindowType_Mask | Qt::WindowMinimizeButtonHint);
        // The Dialog flag keeps it a window of its own although it gets a parent. Changing the
        // parent hides a widget, so show() has to come after.
        setParent(owner->window(), frame | Qt::Dialog);
        setWindowModality(Qt::WindowModal);
    }
    show();
    activateWindow();
}

void Window::showAndWait(QWidget* owner) {
    showOver(owner);
    // The window may be destroyed during a turn of the loop, so it is only reached through a
    // guarded pointer.
    const QPointer<Window> window(this);
    while (window && window->isVisible()) HacerEventos();
}

void Window::unload(CloseReason reason) {
    if (unloaded) return;
    // Set before unloading() runs, so that an unload() from in there returns at once. From here on
    // form<>() makes a new instance, even while this one still waits for its deletion.
    unloaded = true;
    unloading(reason);
    // Asked before hide(), which changes the answer.
    const bool hadKeyboard = isVisible() && (isActiveWindow() || !QApplication::activeWindow());
    hide();
    // Right after a message box, the window manager may be left with no window that takes the keys.
    if (hadKeyboard && parentWidget() && parentWidget()->isVisible()) parentWidget()->activateWindow();
    whenPumpIsIdle([window = QPointer<Window>(this)] {
        if (window) window->deleteLater();
    });
}

void Window::closeEvent(QCloseEvent* event) {
    // Qt must not close the window by itself: hiding and deleting are left to unload().
    event->ignore();
    if (!isEnabled()) return;
    // Comes before letsGo(), so that its checks meet the text just typed.
    if (Entry* current = Entry::of(focusWidget())) current->takeTyped();
    attempt([this] {
        if (qApp->isSavingSession()) return closeRequested(CloseReason::SessionEnd);
        if (letsGo()) closeRequested(CloseReason::User);
    });
}

// The order decides: Enter presses a focused button before the standard one, and moves the focus
// only when neither can take it. With a disabled standard button it therefore goes on to the next
// control.
void Window::keyPressEvent(QKeyEvent* event) {
    const bool enter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    auto* focused = qobject_cast<Button*>(focusWidget());
    if (event->key() == Qt::Key_Escape && cancelButton) {
        cancelButton->press();
    } else if (enter && focused) {
        focused->press();
    } else if (enter && standardButton && standardButton->isEnabled()) {
        standardButton->press();
    } else if (enter && enterMovesFocus) {
        focusNextChild();
    } else {
        QWidget::keyPressEvent(event);
    }
}

void Window::showEvent(QShowEvent* event) {
    QWidget::showEvent(event);
    // Else a button shows that it has the focus only once Tab was used, and Enter leads there too.
    setAttribute(Qt::WA_KeyboardFocusChange);
    // Only the first showing chooses a control, and only if none has the focus already. Later
    // showings leave it where it was.
    if (std::exchange(wasShown, true) || focusWidget()) return;
    // isVisibleTo() passes over controls on pages that are not in front, so goTo() doesn't turn to
    // another page here.
    const auto usable = [this](const QWidget* one) { return one->isEnabled() && one->isVisibleTo(this); };
    if (const auto first = std::ranges::find_if(tabOrder, usable); first != tabOrder.end()) goTo(**first);
}

// The place is taken before the native window is made. Moved later, it still reports the screen's corner for
// a moment, and a window that grows just then goes back there.
void Window::setVisible(bool visible) {
    // takePlace() ends in move(), which sets WA_Moved, so a window is placed once and keeps its
    // place when shown again. The size has to be settled first, since the centring uses it.
    if (visible && !testAttribute(Qt::WA_Moved)) {
        ensurePolished();
        if (layout()) layout()->activate();
        if (!testAttribute(Qt::WA_Resized)) adjustSize();
        takePlace();
    }
    QWidget::setVisible(visible);
}

void Window::takePlace() {
    const QRect free = screen()->availableGeometry(), room = free.isEmpty() ? screen()->geometry() : free;
    const QWidget* owner = parentWidget() ? parentWidget()->window() : nullptr;
    // The window manager hasn't told its frame yet.
    const bool framed = !windowFlags().testFlag(Qt::FramelessWindowHint) && windowType() != Qt::SplashScreen;
    QRect whole({}, framed ? size() + usualFrame : size());
    whole.moveCenter((owner && owner->isVisible() ? owner->frameGeometry() : room).center());
    // Keeps the whole frame on the screen. In a room from 0 to 1919, a frame 404 wide that would
    // start at 1700 starts at 1920 - 404 = 1516. The outer qMax wins for a window larger than the
    // room, so its top left corner stays in view.
    move(qMax(room.left(), qMin(whole.left(), room.right() + 1 - whole.width())),
         qMax(room.top(), qMin(whole.top(), room.bottom() + 1 - whole.height())));
}

void Window::changeEvent(QEvent* event) {
    QWidget::changeEvent(event);
    if (event->type() == QEvent::LanguageChange) refreshCaptions();
    if (event->type() != QEvent::ActivationChange) return;
    if (auto* menus = qobject_cast<QMenuBar*>(focusWidget()); menus && !isActiveWindow()) {
        // Alt has given them the keyboard, as in a quick Alt+F4. Behind a question they would keep it.
        QKeyEvent leave(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier);
        QApplication::sendEvent(menus, &leave);
    }
    if (!isActiveWindow()) return;
    // A click on a blocked window may have taken the keyboard from the editor in front of it.
    for (auto* above : findChildren<Window*>(Qt::FindDirectChildrenOnly))
        if (above->isVisible() && above->windowModality() == Qt::WindowModal) return above->activateWindow();
    // Reached only when no modal window stands in front, so an activation that was passed on isn't
    // reported here.
    attempt([this] { activated(); });
}
