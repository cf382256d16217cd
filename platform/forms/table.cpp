/*
 * Describes controls as plain values before any widget exists. Each method copies the control,
 * changes the copy and returns it, so calls can be chained and the one they start from stays as it
 * was. What needs the widget itself is stored as a function that takes it.
 */
#include "platform/forms/table.h"

#include <QWidget>

namespace {

template <class Change>
Control changed(Control control, Change change) {
    change(control);
    return control;
}

}  // namespace

Name::Name(const char* name, int index) : key(index < 0 ? name : u"%1(%2)"_qs.arg(name).arg(index)) {}

// Here, so that no window has to compile them.
Control::Control() = default;
Control::Control(const Control&) = default;
Control& Control::operator=(const Control&) = default;
Control::~Control() = default;

Control Control::span(int count) const {
    return changed(*this, [&](Control& control) { control.columns = count; });
}

Control Control::down(int count) const {
    return changed(*this, [&](Control& control) { control.rows = count; });
}

Control Control::grows() const {
    return changed(*this, [](Control& control) { control.growing = true; });
}

// Each value is rounded down by itself: left 100 and width 100 give 6 and 6, though 200 twips are
// 13 pixels.
Control Control::at(int left, int top, int width, int height) const {
    const QRect given(pixels(left), pixels(top), pixels(width), pixels(height));
    return changed(*this, [&](Control& control) { control.place = given; });
}

// Steps add up, while a second span() or at() replaces the first.
Control Control::with(std::function<void(QWidget&)> step) const {
    return changed(*this, [&](Control& control) { control.steps.push_back(std::move(step)); });
}

Control Control::hidden() const { return with(&QWidget::hide); }

Control Control::disabled() const {
    return with([](QWidget& widget) { widget.setEnabled(false); });
}

Control Control::bold() const {
    return with([](QWidget& widget) {
        // The font is read when the step runs, so bold() and points() keep each other's change.
        QFont font = widget.font();
        font.setBold(true);
        widget.setFont(font);
    });
}

Control Control::points(int size) const {
    return with([size](QWidget& widget) {
        QFont font = widget.font();
        font.setPointSize(size);
        widget.setFont(font);
    });
}

Control Control::tip(const Caption& tip) const {
    return changed(*this, [&](Control& control) {
        // Among the words, not the steps, so that the tip follows a change of language.
        control.words.push_back([tip](QWidget& widget) { widget.setToolTip(tip.text()); });
    });
}
