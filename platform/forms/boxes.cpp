// The doors to the person as windows: message boxes, file dialogs, questions.
#include <QFileDialog>
#include <QGridLayout>
#include <QInputDialog>
#include <QKeyEvent>
#include <QMessageBox>
#include <QPushButton>

#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/forms/application.h"
#include "platform/forms/numberkeys.h"
#include "platform/forms/picturedialog.h"
#include "platform/pump/pump.h"

namespace {

struct BoxButton {
    Buttons set;
    QMessageBox::StandardButton button;
    Answer answer;
};

constexpr BoxButton boxButtons[] = {
    {Buttons::Ok, QMessageBox::Ok, Answer::Ok},
    {Buttons::OkCancel, QMessageBox::Ok, Answer::Ok},
    {Buttons::OkCancel, QMessageBox::Cancel, Answer::Cancel},
    {Buttons::YesNo, QMessageBox::Yes, Answer::Yes},
    {Buttons::YesNo, QMessageBox::No, Answer::No},
    {Buttons::YesNoCancel, QMessageBox::Yes, Answer::Yes},
    {Buttons::YesNoCancel, QMessageBox::No, Answer::No},
    {Buttons::YesNoCancel, QMessageBox::Cancel, Answer::Cancel},
};

constexpr QMessageBox::Icon boxIcons[] = {QMessageBox::NoIcon, QMessageBox::Information,
                                          QMessageBox::Question, QMessageBox::Warning, QMessageBox::Critical};

// A message may come up while somebody types without looking. The N of a name must not answer "No", and the
// Enter behind the next number must not close what nobody has read. So from the first character on only Esc,
// Alt with a letter and the mouse count, and in a question also Enter, which takes the preset answer.
class TypingTaker : public QObject {
  public:
    TypingTaker(QMessageBox& box, bool asks) : QObject(&box), box(box), asks(asks) {}

    bool eventFilter(QObject*, QEvent* event) override {
        if (event->type() != QEvent::KeyPress) return false;
        const auto& key = static_cast<const QKeyEvent&>(*event);
        const QString text = key.modifiers() & Qt::AltModifier ? QString() : key.text();
        if (!numberSign(key).isNull() || (!text.isEmpty() && text[0].isPrint() && !text[0].isSpace())) {
            if (!std::exchange(typed, true) && !asks)
                box.defaultButton()->setText(box.defaultButton()->text() + " (Esc)");
            box.defaultButton()->setFocus();
            return true;
        }
        const bool enter = key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter;
        return typed && key.key() != Qt::Key_Escape && !(asks && enter);
    }

  private:
    QMessageBox& box;
    const bool asks;
    bool typed = false;
};

Answer showBox(const Message& message) {
    const PumpLevel level;
    QMessageBox box(QApplication::activeWindow());
    box.setWindowTitle(message.title.isEmpty() ? QApplication::applicationDisplayName() : message.title);
    box.setTextFormat(Qt::PlainText);  // names from files and scales may hold "<"
    box.setText(message.text);
    box.setIcon(boxIcons[int(message.icon)]);
    Answer last = message.preset;
    auto* typing = new TypingTaker(box, message.buttons != Buttons::Ok);
    for (const BoxButton& line : boxButtons) {
        if (line.set != message.buttons) continue;
        QPushButton* button = box.addButton(line.button);
        button->installEventFilter(typing);
        if (line.answer == message.preset) box.setDefaultButton(button);
        last = line.answer;
    }
    // Beside few words the title would be cut.
    if (auto* cells = qobject_cast<QGridLayout*>(box.layout()))
        cells->setColumnMinimumWidth(cells->columnCount() - 1, 220);
    const int pressed = box.exec();
    for (const BoxButton& line : boxButtons)
        if (line.set == message.buttons && line.button == pressed) return line.answer;
    return last;  // the close box
}

QString chooseFile(const FileQuestion& question) {
    const PumpLevel level;
    QWidget* over = QApplication::activeWindow();
    const QString folder = resolvePath(question.folder);
    switch (question.kind) {
        case FileQuestion::Open:
            if (question.thumbnails) return choosePicture(over, question.title, folder, question.filter);
            return QFileDialog::getOpenFileName(over, question.title, folder, question.filter);
        case FileQuestion::Save:
            return QFileDialog::getSaveFileName(over, question.title, folder, question.filter);
        case FileQuestion::Folder:
            return QFileDialog::getExistingDirectory(over, question.title, folder);
    }
    return {};
}

QString enterText(const TextQuestion& question) {
    const PumpLevel level;
    bool accepted = false;
    const QString text = QInputDialog::getText(QApplication::activeWindow(), question.title, question.text,
                                               QLineEdit::Normal, question.preset, &accepted);
    return accepted ? QString("" + text) : QString();
}

}  // namespace

void Application::installDoors() {
    if (!someoneIsThere()) return;
    doors().message = showBox;
    doors().file = chooseFile;
    doors().text = enterText;
}
