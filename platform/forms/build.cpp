// How the lines of a window's table become controls.
#include <QGridLayout>
#include <QGroupBox>
#include <QTabWidget>

#include "platform/forms/window.h"

namespace {

// What it holds lines up with what stands around it.
QWidget* withoutMargins(QWidget* frame) {
    (new QGridLayout(frame))->setContentsMargins(0, 0, 0, 0);
    return frame;
}

QWidget* newControl(const Control& control, QWidget* parent) {
    switch (control.kind) {
        case Kind::Label:
            return new Label(parent);
        case Kind::Text:
            return new TextBox(parent);
        case Kind::Memo:
            return new MemoBox(parent);
        case Kind::Masked:
            return new QLineEdit(parent);
        case Kind::Button:
            return new Button(parent);
        case Kind::Check:
            return new CheckBox(parent);
        case Kind::Option:
            return new OptionButton(parent);
        case Kind::Combo:
        case Kind::EditCombo:
            return new ComboBox(parent);
        case Kind::List:
            return new ListBox(parent);
        case Kind::Table:
            return new TableBox(parent);
        case Kind::Tree:
            return new QTreeWidget(parent);
        case Kind::Picture:
            return new PictureBox(parent);
        case Kind::Progress:
            return new QProgressBar(parent);
        case Kind::Tabs:
            return new QTabWidget(parent);
        case Kind::Frame:
            if (control.text > 0 || *control.options.caption) return new QGroupBox(parent);
            return withoutMargins(new QWidget(parent));
        case Kind::Line: {
            auto* line = new QFrame(parent);
            line->setFrameShape(QFrame::HLine);
            line->setForegroundRole(QPalette::Mid);
            return line;
        }
        case Kind::Page:
        case Kind::Space:
            break;
    }
    return new QWidget(parent);
}

void applyFont(QWidget* widget, const Options& options) {
    if (!options.bold && options.points == 0) return;
    QFont font = widget->font();
    font.setBold(options.bold);
    if (options.points > 0) font.setPointSize(options.points);
    widget->setFont(font);
}

void applyOptions(QWidget* widget, const Options& options) {
    applyFont(widget, options);
    if (*options.caption)
        widget->setProperty(widget->inherits("QGroupBox") ? "title" : "text", options.caption);
    if (auto* text = qobject_cast<QLineEdit*>(widget)) {
        if (options.password) text->setEchoMode(QLineEdit::Password);
        if (*options.mask) text->setInputMask(options.mask);
        if (options.right) text->setAlignment(Qt::AlignRight);
        text->setReadOnly(options.readOnly);
    }
    if (auto* box = qobject_cast<TextBox*>(widget)) box->rules.limit = options.limit;
    if (auto* memo = qobject_cast<MemoBox*>(widget)) memo->setReadOnly(options.readOnly);
    if (auto* label = qobject_cast<Label*>(widget)) {
        label->setWordWrap(options.wrap);
        if (options.right) label->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        if (options.centred) label->setAlignment(Qt::AlignCenter);
    }
    const QFontMetrics metrics(widget->font());
    if (options.characters > 0)
        widget->setMinimumWidth(options.characters * metrics.horizontalAdvance('0') + 16);
    if (options.lines > 0) widget->setMinimumHeight(options.lines * metrics.height() + 10);
    if (options.hidden) widget->hide();
    widget->setEnabled(!options.disabled);
}

void put(QWidget* widget, const Control& control, QWidget* parent) {
    if (const auto* place = std::get_if<Place>(&control.where)) {
        widget->setGeometry(pixels(place->left), pixels(place->top), pixels(place->width),
                            pixels(place->height));
        return;
    }
    const Cell cell = std::get<Cell>(control.where);
    auto* grid = qobject_cast<QGridLayout*>(parent->layout());
    if (!grid) grid = new QGridLayout(parent);
    grid->addWidget(widget, cell.row, cell.column, cell.rows, cell.columns);
    if (control.kind == Kind::Space) {
        grid->setRowStretch(cell.row, 1);
        grid->setColumnStretch(cell.column, 1);
    }
}

}  // namespace

QWidget* Window::make(const Control& control, QWidget* parent) {
    QWidget* widget = newControl(control, parent);
    if (control.kind == Kind::EditCombo) static_cast<ComboBox*>(widget)->setEditable(true);
    applyOptions(widget, control.options);
    if (*control.name) {
        const QString name =
            control.index < 0 ? QString(control.name) : u"%1(%2)"_qs.arg(control.name).arg(control.index);
        widget->setObjectName(name);
        controls.insert(name, widget);
    }
    if (control.text > 0) captions.append({widget, control.text});
    if (auto* button = qobject_cast<Button*>(widget)) {
        button->setAutoDefault(false);
        if (control.options.standard) standardButton = button;
        if (control.options.cancel) cancelButton = button;
    }
    return widget;
}

void Window::build(const std::vector<Control>& lines, QWidget* parent) {
    Label* before = nullptr;
    for (const Control& control : lines) {
        QWidget* widget = make(control, parent);
        if (auto* tabs = qobject_cast<QTabWidget*>(parent)) {
            tabs->addTab(widget, control.options.caption);
        } else {
            put(widget, control, parent);
        }
        build(control.inside, widget);
        // The access key of a label leads to the control behind it.
        if (before && widget->focusPolicy() != Qt::NoFocus) before->setBuddy(widget);
        before = qobject_cast<Label*>(widget);
    }
}
