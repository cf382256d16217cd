// The doors to the person as windows: message boxes, file dialogs, questions.
#include <QFileDialog>
#include <QGridLayout>
#include <QInputDialog>
#include <QMessageBox>

#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/forms/application.h"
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

Answer showBox(const Message& message) {
    const PumpLevel level;
    QMessageBox box(QApplication::activeWindow());
    box.setWindowTitle(message.title.isEmpty() ? QApplication::applicationDisplayName() : message.title);
    box.setTextFormat(Qt::PlainText);  // names from files and scales may hold "<"
    box.setText(message.text);
    box.setIcon(boxIcons[int(message.icon)]);
    Answer last = message.preset;
    for (const BoxButton& line : boxButtons) {
        if (line.set != message.buttons) continue;
        QPushButton* button = box.addButton(line.button);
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
