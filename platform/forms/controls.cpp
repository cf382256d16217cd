#include "platform/forms/controls.h"

#include <QFocusEvent>
#include <QMouseEvent>
#include <QValidator>

#include "platform/forms/table.h"

namespace {

// Qt asks a validator about every change that the user makes, typed, pasted or dropped, and about none that
// the program makes.
class RulesValidator : public QValidator {
  public:
    explicit RulesValidator(TextBox* box) : QValidator(box), box(box) {}
    State validate(QString& after, int&) const override { return box->accept(after) ? Acceptable : Invalid; }

  private:
    TextBox* box;
};

bool staysInWindow(const QFocusEvent* event) {
    return event->reason() != Qt::ActiveWindowFocusReason && event->reason() != Qt::PopupFocusReason &&
           event->reason() != Qt::MenuBarFocusReason;
}

}  // namespace

bool EntryRules::accept(const QString& before, QString& after) const {
    if (limit > 0 && after.size() > limit && after.size() > before.size()) return false;
    // What was entered stands between the parts that both texts share.
    qsizetype begin = 0, end = 0;
    while (begin < before.size() && begin < after.size() && before[begin] == after[begin]) ++begin;
    while (end < before.size() - begin && end < after.size() - begin &&
           before[before.size() - 1 - end] == after[after.size() - 1 - end])
        ++end;
    QString text = before.left(begin) + before.right(end);
    for (qsizetype i = begin; i < after.size() - end; ++i) {
        if (turn) after[i] = turn(after[i]);
        if (refuse && refuse(after[i], text)) return false;
        text.insert(i, after[i]);
    }
    return true;
}

TextBox::TextBox(QWidget* parent) : QLineEdit(parent) {
    setValidator(new RulesValidator(this));
    connect(this, &QLineEdit::textChanged, this, [this](const QString& text) { before = text; });
}

void TextBox::setText(const QString& text) {
    showing = true;
    QLineEdit::setText(text);
    showing = false;
}

void TextBox::focusInEvent(QFocusEvent* event) {
    QLineEdit::focusInEvent(event);
    if (event->reason() == Qt::TabFocusReason || event->reason() == Qt::BacktabFocusReason) selectAll();
}

void TextBox::focusOutEvent(QFocusEvent* event) {
    QLineEdit::focusOutEvent(event);
    if (staysInWindow(event)) emit left();
}

void MemoBox::setText(const QString& text) {
    if (text != toPlainText()) setPlainText(text);
}

void Button::press() {
    if (!isEnabled() || !isVisible()) return;
    setFocus(Qt::ShortcutFocusReason);
    click();
}

bool Button::event(QEvent* event) {
    if (event->type() == QEvent::Shortcut) setFocus(Qt::ShortcutFocusReason);
    return QPushButton::event(event);
}

OptionButton::OptionButton(QWidget* parent) : QRadioButton(parent) {
    // Qt's own groups can't go back to "none chosen".
    setAutoExclusive(false);
    connect(this, &QRadioButton::toggled, this, [this](bool chosen) {
        if (!chosen || !parentWidget()) return;
        for (auto* other : parentWidget()->findChildren<OptionButton*>(Qt::FindDirectChildrenOnly))
            if (other != this) other->setChecked(false);
    });
}

ComboBox::ComboBox(QWidget* parent) : QComboBox(parent) {
    // With a placeholder Qt doesn't choose the first entry by itself.
    setPlaceholderText(" ");
    setInsertPolicy(NoInsert);
}

void ComboBox::fill(const QStringList& entries) {
    clear();
    addItems(entries);
    setCurrentIndex(-1);
}

void ComboBox::focusOutEvent(QFocusEvent* event) {
    QComboBox::focusOutEvent(event);
    if (staysInWindow(event)) emit left();
}

void ListBox::append(const QString& line, int most) {
    addItem(line);
    while (most > 0 && count() > most) delete takeItem(0);
    scrollToBottom();
}

void ListBox::setTicked(int row, bool ticked) {
    item(row)->setCheckState(ticked ? Qt::Checked : Qt::Unchecked);
}

TableBox::TableBox(QWidget* parent) : QTreeWidget(parent) {
    setRootIsDecorated(false);
    setUniformRowHeights(true);
    setAlternatingRowColors(true);
    setAllColumnsShowFocus(true);
}

void TableBox::setColumns(const QList<Column>& columns) {
    shape = columns;
    QStringList captions;
    for (const Column& column : columns) captions.append(column.caption);
    setColumnCount(int(columns.size()));
    setHeaderLabels(captions);
    for (int i = 0; i < columns.size(); ++i) {
        if (columns[i].width > 0) setColumnWidth(i, pixels(columns[i].width));
        if (columns[i].right) headerItem()->setTextAlignment(i, Qt::AlignRight | Qt::AlignVCenter);
    }
}

QTreeWidgetItem* TableBox::addRow(const QStringList& cells, const QVariant& data) {
    auto* item = new QTreeWidgetItem(cells);
    item->setData(0, Qt::UserRole, data);
    for (int i = 0; i < shape.size(); ++i)
        if (shape[i].right) item->setTextAlignment(i, Qt::AlignRight | Qt::AlignVCenter);
    addTopLevelItem(item);
    return item;
}

void Label::mouseReleaseEvent(QMouseEvent* event) {
    QLabel::mouseReleaseEvent(event);
    if (event->button() == Qt::LeftButton && rect().contains(event->pos())) emit clicked();
}

PictureBox::PictureBox(QWidget* parent) : Label(parent) {
    setAlignment(Qt::AlignCenter);
    setMinimumSize(1, 1);
}

void PictureBox::setPicture(const QPixmap& picture) {
    original = picture;
    fit();
}

void PictureBox::resizeEvent(QResizeEvent* event) {
    Label::resizeEvent(event);
    fit();
}

void PictureBox::fit() {
    if (original.isNull()) return clear();
    const QSizeF natural = original.deviceIndependentSize();
    const bool larger = natural.width() > width() || natural.height() > height();
    const QSize room = size() * original.devicePixelRatio();
    setPixmap(larger ? original.scaled(room, Qt::KeepAspectRatio, Qt::SmoothTransformation) : original);
}
