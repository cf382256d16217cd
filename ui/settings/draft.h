#pragma once
#include "admin/settings/aceptar.h"
#include "platform/forms/fields.h"
#include "platform/forms/window.h"

namespace settings {

// The copy of the settings that the window works on, and the way back to it from each control.
struct Draft {
    ConfiguracionPedida asked;
    ParametrosTienda& values = asked.valores;
    Fields fields;  // shown last, all at once
    QList<Window::Handler> readers;

    // For a box whose handler changes other settings: it is shown at once, and gives back what all these
    // handlers have made of it.
    void show(QAbstractButton& box, bool& member) {
        take(box, member);
        box.setChecked(member);
    }
    void take(QAbstractButton& box, bool& member) {
        readers.append([&box, &member] { member = box.isChecked(); });
    }
    // The same for a number of which 1 is on. Other numbers stay while the box is off.
    void show(QAbstractButton& box, int& member) {
        readers.append([&box, &member] { member = box.isChecked() ? 1 : member == 1 ? 0 : member; });
        box.setChecked(member == 1);
    }

    const ConfiguracionPedida& read() {
        fields.read();
        for (const Window::Handler& reader : std::as_const(readers)) reader();
        return asked;
    }
};

// Binds and shows every control that changes no other setting.
void showPlainFields(const Window& window, Draft& draft);

using Widgets = QList<QWidget*>;

inline Widgets widgets(const Window& window, std::initializer_list<const char*> names) {
    Widgets all;
    for (const char* name : names) all.append(&window.get<QWidget>(name));
    return all;
}

inline void enable(const Widgets& controls, bool enabled) {
    for (QWidget* control : controls) control->setEnabled(enabled);
}

// A box that has a sense only while `offered`.
inline void offer(QAbstractButton& box, bool offered) {
    if (!offered) box.setChecked(false);
    box.setEnabled(offered);
}

inline void setVisible(const Widgets& controls, bool visible) {
    for (QWidget* control : controls) control->setVisible(visible);
}

}  // namespace settings
