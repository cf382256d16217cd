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
#include <QWheelEvent>

#include "platform/forms/entry.h"
#include "platform/forms/entrymeant.h"

// Qt's own controls with the behaviour on which all windows rely. A change runs the same handler whether the
// user or the program made it, and only when something has changed. In groups and lists nothing may be
// chosen. Every box is an Entry.

// One line; with setInputMask() a text with fixed places. A date with two places for the year understands
// four digits: the last two count.
class TextBox : public QLineEdit, public Entry {
    Q_OBJECT
  public:
    explicit TextBox(QWidget* parent = nullptr);
    ~TextBox() override;
    bool event(QEvent* event) override;
    bool takesNumbers() const override { return rules.number || !inputMask().isEmpty(); }

  signals:
    void left();

  protected:
    void keyPressEvent(QKeyEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;

  private:
    bool isShortDate() const;
    void pasteDate();
    void selectText() override { selectAll(); }
    void signalLeft() override { emit left(); }
};

class MemoBox : public QPlainTextEdit, public Entry {
    Q_OBJECT
  public:
    explicit MemoBox(QWidget* parent = nullptr);
    QString text() const { return toPlainText(); }
    void setText(const QString& text);

  signals:
    void left();

  protected:
    bool event(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void inputMethodEvent(QInputMethodEvent* event) override;
    void insertFromMimeData(const QMimeData* source) override;

  private:
    void selectText() override;
    void signalLeft() override { emit left(); }
    bool admit(QString& entered) const;
};

// A drop-down list. An editable one takes any text that its rules allow, and never completes it. The wheel
// scrolls what lies behind, because nobody would notice another choice.
//
// A number or day that is typed into a closed one stands in its box, as in every other, and counts when the
// box is left or another key follows. Until then text() is the old entry, which Esc gives back.
class ComboBox : public QComboBox, public Entry {
    Q_OBJECT
  public:
    explicit ComboBox(QWidget* parent = nullptr);
    ~ComboBox() override;
    void showPopup() override;
    bool eventFilter(QObject* watched, QEvent* event) override;
    void setEditable(bool editable);
    void fill(const QStringList& entries);  // nothing is chosen afterwards
    QString text() const { return currentText(); }
    void setText(const QString& text);  // without such an entry, a list that isn't editable shows nothing
    void setCurrentIndex(int entry);
    bool event(QEvent* event) override;
    bool takesNumbers() const override;
    void takeTyped() override;
    bool holdsTyped() const { return !typedEntry.isEmpty(); }  // what doesn't count yet, or is no entry
    // ms until work that takes long may follow a choice: a held arrow runs on through the entries.
    int restsAfter() const { return running ? 200 : 0; }

    UnlistedDay unlistedDay = UnlistedDay::IsWrong;

  signals:
    void picked(int entry);  // by the user, with mouse or keys
    void typed();
    void left();

  protected:
    void keyPressEvent(QKeyEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void wheelEvent(QWheelEvent* event) override { event->ignore(); }

  private:
    void selectText() override;
    void signalLeft() override { emit left(); }
    bool isWrong() const override;
    QString typedText() const override;
    void setTyped(const QString& text);
    void choose(int entry);
    bool endsWord(const QKeyEvent& key);
    bool typesNumber(const QKeyEvent& key);
    bool closesList(const QKeyEvent& key);

    QString typedEntry;          // into a closed list, and not taken over yet
    QString word;                // the letters that were typed last
    bool running = false;        // the last key was repeated because it is held
    bool typedOverList = false;  // it was open, and a digit has closed it
};

// However it is pressed, the box that has the focus is left first; when that refuses, nothing happens.
class Button : public QPushButton {
    Q_OBJECT
  public:
    using QPushButton::QPushButton;
    bool cancels = false;  // a wrong value in a box doesn't stop it
    bool steps = false;    // through pages or records: each click of a double one counts
    void press();          // as the user does

    static inline const Button* beingPressed = nullptr;  // while the boxes are left for it

  protected:
    bool event(QEvent* event) override;

  private:
    bool boxesLetGo();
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

class ListBox : public QListWidget {
    Q_OBJECT
  public:
    using QListWidget::QListWidget;
    void append(const QString& line, int most = 0);  // shows it; keeps the last `most` lines
    void setTicked(int row, bool ticked);
    bool isTicked(int row) const { return item(row)->checkState() == Qt::Checked; }
};

class Label : public QLabel {
    Q_OBJECT
  public:
    using QLabel::QLabel;

  signals:
    void clicked();

  protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

  private:
    bool pressed = false;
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
