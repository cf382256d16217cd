#pragma once
#include <QCheckBox>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPlainTextEdit>
#include <QProgressBar>
#include <QPushButton>
#include <QRadioButton>
#include <QTreeWidget>
#include <functional>

// Qt's own controls with the behaviour that all windows here count on:
// a change runs the same handler whether the user or the program made it, and only when something changed;
// groups and lists can stand at "nothing chosen"; a key can be refused before it changes the text; a length
// limit holds for what is typed or pasted, not for texts that the program shows.

// Rules for what may be entered into a text.
struct EntryRules {
    int limit = 0;  // characters, 0: any
    // True refuses the character, given the text as it stands.
    std::function<bool(QChar key, const QString& text)> refuse;
    std::function<QChar(QChar key)> turn;  // into the character that is meant, before it is judged

    // Whether `after` may take the place of `before`; turns what was entered.
    bool accept(const QString& before, QString& after) const;
};

class TextBox : public QLineEdit {
    Q_OBJECT
  public:
    explicit TextBox(QWidget* parent = nullptr);
    EntryRules rules;
    void setText(const QString& text);  // any text, whatever the rules
    void clear() { setText({}); }

    // For Qt's validator, which sees each new text before anybody else.
    bool accept(QString& after) const { return showing || rules.accept(before, after); }

  signals:
    // The user has gone on to another control of this window (not: a message box or another program came in
    // front).
    void left();

  protected:
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

  private:
    QString before;
    bool showing = false;
};

class MemoBox : public QPlainTextEdit {
    Q_OBJECT
  public:
    using QPlainTextEdit::QPlainTextEdit;
    QString text() const { return toPlainText(); }
    void setText(const QString& text);
};

class Button : public QPushButton {
    Q_OBJECT
  public:
    using QPushButton::QPushButton;
    // As a click by the user: the box that has the focus is left first.
    void press();

  protected:
    bool event(QEvent* event) override;
};

class CheckBox : public QCheckBox {
    Q_OBJECT
  public:
    using QCheckBox::QCheckBox;
};

// The options of one frame exclude each other; none may be chosen.
class OptionButton : public QRadioButton {
    Q_OBJECT
  public:
    explicit OptionButton(QWidget* parent = nullptr);

  protected:
    void nextCheckState() override { setChecked(true); }
};

class ComboBox : public QComboBox {
    Q_OBJECT
  public:
    explicit ComboBox(QWidget* parent = nullptr);
    void fill(const QStringList& entries);  // nothing is chosen afterwards

  signals:
    void left();

  protected:
    void focusOutEvent(QFocusEvent* event) override;
};

class ListBox : public QListWidget {
    Q_OBJECT
  public:
    using QListWidget::QListWidget;
    void append(const QString& line, int most = 0);  // shows it; keeps the last `most` lines
    void setTicked(int row, bool ticked);
    bool isTicked(int row) const { return item(row)->checkState() == Qt::Checked; }
};

// A list with columns.
class TableBox : public QTreeWidget {
    Q_OBJECT
  public:
    struct Column {
        QString caption;
        int width = 0;  // twips, 0: by content
        bool right = false;
    };
    explicit TableBox(QWidget* parent = nullptr);
    void setColumns(const QList<Column>& columns);
    QTreeWidgetItem* addRow(const QStringList& cells, const QVariant& data = {});
    int row() const { return indexOfTopLevelItem(currentItem()); }  // -1: none
    void chooseRow(int row) { setCurrentItem(topLevelItem(row)); }
    QVariant dataOf(int row) const { return topLevelItem(row)->data(0, Qt::UserRole); }

  private:
    QList<Column> shape;
};

class Label : public QLabel {
    Q_OBJECT
  public:
    using QLabel::QLabel;

  signals:
    void clicked();

  protected:
    void mouseReleaseEvent(QMouseEvent* event) override;
};

// A picture, as large as fits without distortion.
class PictureBox : public Label {
    Q_OBJECT
  public:
    explicit PictureBox(QWidget* parent = nullptr);
    void setPicture(const QPixmap& picture);

  protected:
    void resizeEvent(QResizeEvent* event) override;

  private:
    void fit();
    QPixmap original;
};
