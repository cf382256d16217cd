#include "platform/forms/window.h"

#include <QApplication>
#include <QCloseEvent>
#include <QLayout>
#include <QScreen>
#include <QTabWidget>

#include "platform/pump/pump.h"

namespace {

QString key(const char* name, int index) {
    return index < 0 ? QString(name) : u"%1(%2)"_qs.arg(name).arg(index);
}

}  // namespace

Window::Window(const WindowTable& table) {
    setObjectName(table.name);
    setWindowTitle(table.caption);
    if (table.text > 0) captions.append({this, table.text});
    build(table.controls, this);
    refreshCaptions();
    if (table.width > 0) {
        const QSize size(pixels(table.width), pixels(table.height));
        if (table.resizable) {
            resize(size);
        } else {
            setFixedSize(size);
        }
    } else if (!table.resizable && layout()) {
        layout()->setSizeConstraint(QLayout::SetFixedSize);
    }
}

Window::~Window() = default;

QWidget* Window::find(const char* name, int index) const { return controls.value(key(name, index)); }

void Window::on(const char* name, int index, std::function<void()> handler) {
    const auto run = [handler = std::move(handler)] { handler(); };
    QWidget* control = find(name, index);
    if (auto* text = qobject_cast<QLineEdit*>(control)) {
        connect(text, &QLineEdit::textChanged, this, run);
    } else if (auto* memo = qobject_cast<MemoBox*>(control)) {
        connect(memo, &MemoBox::textChanged, this, run);
    } else if (auto* combo = qobject_cast<ComboBox*>(control)) {
        if (combo->isEditable()) {
            connect(combo, &ComboBox::currentTextChanged, this, run);
        } else {
            connect(combo, &ComboBox::currentIndexChanged, this, run);
        }
    } else if (auto* list = qobject_cast<ListBox*>(control)) {
        connect(list, &ListBox::currentRowChanged, this, run);
    } else if (auto* tree = qobject_cast<QTreeWidget*>(control)) {
        connect(tree, &QTreeWidget::currentItemChanged, this, run);
    } else if (auto* label = qobject_cast<Label*>(control)) {
        connect(label, &Label::clicked, this, run);
    } else if (auto* option = qobject_cast<OptionButton*>(control)) {
        connect(option, &OptionButton::toggled, this, [run](bool chosen) {
            if (chosen) run();
        });
    } else if (auto* check = qobject_cast<CheckBox*>(control)) {
        connect(check, &CheckBox::stateChanged, this, run);
    } else if (auto* button = qobject_cast<Button*>(control)) {
        connect(button, &Button::clicked, this, run);
    } else {
        throw std::logic_error(std::string("no such control: ") + name);
    }
}

void Window::onEach(const char* name, const std::function<void(int)>& handler) {
    const QString begin = QString(name) + '(';
    for (const QString& control : controls.keys()) {
        if (!control.startsWith(begin)) continue;
        const int index = control.mid(begin.size()).chopped(1).toInt();
        on(name, index, [handler, index] { handler(index); });
    }
}

QAction& Window::item(const char* name, int index) const {
    QAction* action = actions.value(key(name, index));
    if (!action) throw std::logic_error(std::string("no such menu item: ") + name);
    return *action;
}

void Window::setMenus(const std::vector<MenuEntry>& entries) {
    auto* bar = new QMenuBar(this);
    addMenu(entries, bar);
    if (layout()) layout()->setMenuBar(bar);
    refreshCaptions();
}

template <class Menu>
void Window::addMenu(const std::vector<MenuEntry>& entries, Menu* menu) {
    for (const MenuEntry& entry : entries) {
        if (!*entry.name) {
            menu->addSeparator();
            continue;
        }
        QAction* action = nullptr;
        if (entry.items.empty()) {
            action = menu->addAction(entry.caption);
        } else {
            QMenu* inner = menu->addMenu(entry.caption);
            addMenu(entry.items, inner);
            action = inner->menuAction();
        }
        action->setObjectName(key(entry.name, entry.index));
        actions.insert(action->objectName(), action);
        if (entry.text > 0) captions.append({action, entry.text});
    }
}

void Window::setCaption(const Caption& caption) {
    const QString text = captionSource()(TextId{caption.text});
    auto* widget = qobject_cast<QWidget*>(caption.object);
    auto* tabs = widget && widget->parentWidget()
                     ? qobject_cast<QTabWidget*>(widget->parentWidget()->parentWidget())
                     : nullptr;
    if (caption.object == this) {
        setWindowTitle(text);
    } else if (tabs) {
        tabs->setTabText(tabs->indexOf(widget), text);
    } else {
        caption.object->setProperty(caption.object->inherits("QGroupBox") ? "title" : "text", text);
    }
}

void Window::refreshCaptions() {
    if (!captionSource()) return;
    for (const Caption& caption : std::as_const(captions)) setCaption(caption);
    captionsRefreshed();
}

void Window::showOver(QWidget* owner) {
    if (owner) {
        setParent(owner->window(), Qt::Dialog | Qt::WindowTitleHint | Qt::WindowCloseButtonHint);
        setWindowModality(Qt::WindowModal);
    }
    show();
    activateWindow();
}

void Window::showAndWait(QWidget* owner) {
    showOver(owner);
    const QPointer<Window> window(this);
    while (window && window->isVisible()) HacerEventos();
}

void Window::unload(CloseReason reason) {
    if (unloaded) return;
    unloaded = true;
    unloading(reason);
    hide();
    whenPumpIsIdle([window = QPointer<Window>(this)] {
        if (window) window->deleteLater();
    });
}

void Window::closeEvent(QCloseEvent* event) {
    event->ignore();
    if (isEnabled()) closeRequested(qApp->isSavingSession() ? CloseReason::SessionEnd : CloseReason::User);
}

void Window::keyPressEvent(QKeyEvent* event) {
    const bool enter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    auto* focused = qobject_cast<Button*>(focusWidget());
    if (event->key() == Qt::Key_Escape && cancelButton) {
        cancelButton->press();
    } else if (enter && focused) {
        focused->press();
    } else if (enter && standardButton) {
        standardButton->press();
    } else if (enter && enterMovesFocus) {
        focusNextChild();
    } else {
        QWidget::keyPressEvent(event);
    }
}

void Window::showEvent(QShowEvent* event) {
    QWidget::showEvent(event);
    if (placed || event->spontaneous()) return;
    placed = true;
    const QRect room = screen()->availableGeometry();
    const QRect around = parentWidget() ? parentWidget()->window()->frameGeometry() : room;
    const QPoint corner = around.center() - rect().center();
    move(qBound(room.left(), corner.x(), qMax(room.left(), room.right() - width())),
         qBound(room.top(), corner.y(), qMax(room.top(), room.bottom() - height())));
}

void Window::changeEvent(QEvent* event) {
    QWidget::changeEvent(event);
    if (event->type() != QEvent::ActivationChange || !isActiveWindow()) return;
    // A click on a blocked window may have taken the keyboard from the editor in front of it.
    for (auto* above : findChildren<Window*>(Qt::FindDirectChildrenOnly))
        if (above->isVisible() && above->windowModality() == Qt::WindowModal) return above->activateWindow();
    activated();
}
