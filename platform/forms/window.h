#pragma once
#include <QAction>
#include <QHash>
#include <QMenuBar>
#include <QPointer>
#include <QWidget>
#include <functional>
#include <stdexcept>

#include "platform/forms/controls.h"
#include "platform/forms/table.h"
#include "platform/text/caption.h"

enum class CloseReason { User = 0, Code = 1, SessionEnd = 2, Killed = 3 };

// A window made of a table, and the base of its behaviour. Loading, showing, hiding and unloading are
// separate steps; each class has one default instance, form<FrmIVA>().
class Window : public QWidget {
    Q_OBJECT
  public:
    explicit Window(const WindowTable& table);
    ~Window() override;

    // A control by its name, in an array with its index.
    template <class T>
    T& get(const char* name, int index = -1) const {
        auto* control = qobject_cast<T*>(find(name, index));
        if (!control) throw std::logic_error(std::string("no such control: ") + name);
        return *control;
    }
    TextBox& text(const char* name, int index = -1) const { return get<TextBox>(name, index); }
    Button& button(const char* name, int index = -1) const { return get<Button>(name, index); }
    Label& label(const char* name, int index = -1) const { return get<Label>(name, index); }
    CheckBox& check(const char* name, int index = -1) const { return get<CheckBox>(name, index); }
    ComboBox& combo(const char* name, int index = -1) const { return get<ComboBox>(name, index); }
    QWidget* find(const char* name, int index = -1) const;

    // What happens when the control changes or is clicked, by the user or by the program.
    void on(const char* name, std::function<void()> handler) { on(name, -1, std::move(handler)); }
    void on(const char* name, int index, std::function<void()> handler);
    void onEach(const char* name, const std::function<void(int index)>& handler);  // all of an array

    void setMenus(const std::vector<MenuEntry>& entries);
    QAction& item(const char* name, int index = -1) const;

    // Captions by number, anew after a change of language.
    void refreshCaptions();

    // Over another window, which takes no clicks and no close request until this one is gone.
    void showOver(QWidget* owner);
    void showAndWait(QWidget* owner);  // returns when the window is hidden
    // Hides the window and destroys it as soon as no handler of it is running.
    void unload(CloseReason reason = CloseReason::Code);
    bool isUnloaded() const { return unloaded; }

    // Called once by form<>() after the window was made.
    virtual void load() {}

  protected:
    virtual void activated() {}          // each time the window becomes the active one
    virtual void captionsRefreshed() {}  // for captions that are no part of the table
    // The close box or the session's end. Unloads, unless the window does otherwise.
    virtual void closeRequested(CloseReason reason) { unload(reason); }
    virtual void unloading(CloseReason) {}

    void closeEvent(QCloseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void showEvent(QShowEvent* event) override;
    void changeEvent(QEvent* event) override;

    bool enterMovesFocus = true;  // where no button answers Enter

  private:
    struct Caption {
        QObject* object;
        int text;
    };

    void build(const std::vector<Control>& controls, QWidget* parent);
    QWidget* make(const Control& control, QWidget* parent);
    template <class Menu>
    void addMenu(const std::vector<MenuEntry>& entries, Menu* menu);
    void setCaption(const Caption& caption);

    QList<Caption> captions;
    QHash<QString, QWidget*> controls;
    QHash<QString, QAction*> actions;
    Button* standardButton = nullptr;
    Button* cancelButton = nullptr;
    bool unloaded = false, placed = false;
};

namespace forms_detail {
template <class W>
QPointer<W>& slot() {
    static QPointer<W> instance;
    return instance;
}
}  // namespace forms_detail

template <class W>
bool isLoaded() {
    const auto& instance = forms_detail::slot<W>();
    return instance && !instance->isUnloaded();
}

// The default instance of a window, made and loaded on first use.
template <class W>
W& form() {
    auto& instance = forms_detail::slot<W>();
    if (!isLoaded<W>()) {
        instance = new W;
        instance->load();
    }
    return *instance;
}
