/*
 * Builds the tree of Control values that describes a window, without making a widget yet.
 * Arrangements hold only an order and their rows, while widget() stores a function that makes the
 * real widget once it is given a parent. The other functions add to a copy of such a Control:
 * captions, contents, the target of Enter, and for lists the steps that create empty entries and
 * the words that fill in their texts.
 */
#include "platform/forms/notation.h"

#include <QGroupBox>
#include <QStackedWidget>
#include <QTabWidget>

#include "platform/forms/rowsbox.h"

namespace notation {

namespace {

template <class W, class Prepare>
Control made(Name name, Size size, Prepare prepare) {
    // Keeps its own copy of prepare, and with it the options, because it runs after the call that
    // described the control has returned.
    const auto make = [prepare](QWidget* parent) {
        auto* one = new W(parent);
        prepare(*one);
        return one;
    };
    return widget(name, make, size);
}

Control captioned(Control control, const Caption& caption) {
    control.caption = caption;
    return control;
}

Control arranged(Control control, Control::Order order, std::vector<Row> inside) {
    control.order = order;
    control.inside = std::move(inside);
    return control;
}

Control holding(const Control& holder, const Control& content) {
    // A content that is a mere arrangement is dissolved into the holder: a frame around row({a,
    // b}) gets the grid with that one row itself. Anything with a widget or steps of its own would
    // lose them that way, so it becomes the only cell of a new grid.
    const bool bare = !content.make && content.order != Control::Order::None && content.steps.empty();
    return bare ? arranged(holder, content.order, content.inside)
                : arranged(holder, Control::Order::Grid, {{content}});
}

Control leadingTo(Control control, const Name& target) {
    control.enter = target.key;
    return control;
}

// On the window's own ground, in full ink, and Tab passes it by.
void showOnly(QWidget& box) {
    QPalette colours = box.palette();
    colours.setColor(QPalette::Base, colours.color(QPalette::Window));
    box.setPalette(colours);
    box.setFocusPolicy(Qt::ClickFocus);
    // Set by name, since QWidget has no setter for it and the text boxes that come here share no
    // nearer type with one.
    box.setProperty("readOnly", true);
}

Control comboWith(Control control, const std::vector<Caption>& entries) {
    // The entries exist from here on, but empty; their texts come from `words`. So the texts can
    // be set again without changing the number of entries or the choice.
    control.steps.push_back([count = entries.size()](QWidget& box) {
        static_cast<ComboBox&>(box).fill(QStringList(qsizetype(count), QString()));
    });
    control.words.push_back([entries](QWidget& box) {
        // A new text for the chosen entry would otherwise signal a change and could start a
        // handler, though nobody chose anything.
        const QSignalBlocker quiet(box);
        for (int i = 0; const Caption& entry : entries)
            static_cast<ComboBox&>(box).setItemText(i++, entry.text());
    });
    return control;
}

}  // namespace

Control grid(std::vector<Row> lines) { return arranged({}, Control::Order::Grid, std::move(lines)); }
Control row(Row controls) { return grid({std::move(controls)}); }

Control column(const Row& controls) {
    std::vector<Row> lines;
    // One row for each control: column({a, b}) gives {{a}, {b}}, where row({a, b}) gives {{a, b}}.
    for (const Control& control : controls) lines.push_back({control});
    return grid(lines);
}

// All controls go into a single row, which has no meaning for their position here.
Control places(Row controls) { return arranged({}, Control::Order::Places, {std::move(controls)}); }
Control skip() { return {}; }
Control space() { return skip().grows(); }

Control frame(Name name, Caption caption, const Control& content) {
    return holding(captioned(widget<QGroupBox>(name), caption), content);
}

Control panel(Name name, const Control& content) { return holding(widget<QWidget>(name), content); }

Control page(Name name, Caption tab, const Control& content) { return captioned(panel(name, content), tab); }

Control tabs(Name name, Row pages) {
    return arranged(widget<QTabWidget>(name), Control::Order::Pages, {std::move(pages)});
}

Control stack(Name name, Row panels) {
    return arranged(widget<QStackedWidget>(name), Control::Order::Pages, {std::move(panels)});
}

Control note(Name name, Caption caption, LabelOptions options) {
    const auto prepare = [options](Label& words) {
        words.setTextFormat(Qt::PlainText);  // a shop's names may hold "<"
        words.setWordWrap(options.wrap);
        if (options.right) words.setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        // Comes after `right`, so centred wins if both are set.
        if (options.centred) words.setAlignment(Qt::AlignCenter);
    };
    return captioned(made<Label>(name, {options.characters, options.lines}, prepare), caption);
}

Control label(Name name, Caption caption, LabelOptions options) {
    // A label differs from a note only in `ties`.
    Control control = note(name, caption, options);
    control.ties = true;
    return control;
}

Control text(Name name, TextOptions options) {
    const auto prepare = [options](TextBox& box) {
        // The mask comes before the text, so that the text is laid into its places. An empty mask
        // sets none; the pointer itself must not be null.
        if (*options.mask) box.setInputMask(options.mask);
        box.rules = options.rules;
        box.setText(options.text);
        if (options.right) box.setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        if (options.password) box.setEchoMode(QLineEdit::Password);
        if (options.readOnly) showOnly(box);
    };
    return leadingTo(made<TextBox>(name, {options.characters}, prepare), options.enter);
}

Control memo(Name name, MemoOptions options) {
    const auto prepare = [options](MemoBox& box) {
        box.rules = options.rules;
        box.setTabChangesFocus(true);
        // With a given number of lines the height is fixed and only the width grows.
        if (options.lines > 0) box.setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
        if (options.readOnly) showOnly(box);
    };
    return leadingTo(made<MemoBox>(name, {options.characters, options.lines}, prepare), options.enter);
}

Control combo(Name name, ComboOptions options) {
    return leadingTo(comboWith(widget<ComboBox>(name, {options.characters}), options.entries), options.enter);
}

Control editCombo(Name name, EditComboOptions options) {
    const auto prepare = [rules = options.rules](ComboBox& box) {
        // Also decides how the box is bound and followed later: Fields and Window ask isEditable()
        // and then use its text, not its position.
        box.setEditable(true);
        box.rules = rules;
    };
    const Control control = made<ComboBox>(name, {options.characters}, prepare);
    return leadingTo(comboWith(control, options.entries), options.enter);
}

Control button(Name name, Caption caption, ButtonOptions options) {
    using enum Control::Key;
    Control control = made<Button>(name, {}, [options](Button& one) {
        // In a dialog, an auto-default button becomes the default one when it gets the focus, and
        // Enter would press it instead of the standard button.
        one.setAutoDefault(false);
        one.setDefault(options.standard);
        one.cancels = options.cancel;
        one.steps = options.steps;
    });
    // The same two options again, now for the description, which can be read before any button
    // exists. With both set, one button answers to Enter and Esc.
    control.key = options.standard ? (options.cancel ? Both : Enter) : (options.cancel ? Escape : None);
    return captioned(control, caption);
}

Control closeButton(Name name, Caption caption) {
    Control control = button(name, caption, {.cancel = true});
    control.closes = true;
    return control;
}

Control check(Name name, Caption caption) { return captioned(widget<CheckBox>(name), caption); }
Control option(Name name, Caption caption) { return captioned(widget<OptionButton>(name), caption); }

Control list(Name name, ListOptions options) {
    Control control = made<ListBox>(name, {options.characters, options.lines},
                                    [count = options.entries.size()](ListBox& box) {
                                        // Round brackets matter: they make a list of `count` empty
                                        // texts.
                                        box.addItems(QStringList(qsizetype(count), QString()));
                                    });
    control.words.push_back([entries = options.entries](QWidget& box) {
        // item() gives null behind the last row, so a list that has become shorter since is filled
        // as far as it goes.
        for (int i = 0; const Caption& entry : entries)
            if (QListWidgetItem* item = static_cast<ListBox&>(box).item(i++)) item->setText(entry.text());
    });
    return control;
}

Control rows(Name name, std::vector<Heading> headings, Size size) {
    return made<RowsBox>(name, size, [headings](RowsBox& box) {
        QList<RowsBox::Column> columns;
        for (const Heading& one : headings) columns.append({one.caption, one.width, one.alignment});
        box.setColumns(columns);
    });
}

Control line(Name name) {
    return made<QFrame>(name, {}, [](QFrame& rule) {
        rule.setFrameShape(QFrame::HLine);
        rule.setForegroundRole(QPalette::Mid);
    });
}

// Each control with a widget passes through here. A Control without `make` is an arrangement or an
// empty cell, and holding() relies on that difference.
Control widget(Name name, std::function<QWidget*(QWidget*)> make, Size size) {
    Control control;
    control.name = name.key;
    control.make = std::move(make);
    control.characters = size.characters;
    control.lines = size.lines;
    return control;
}

}  // namespace notation
