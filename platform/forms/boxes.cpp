// The doors to the person as windows: message boxes, file dialogs, questions.
#include <QFileDialog>
#include <QInputDialog>
#include <QMessageBox>
#include <QPushButton>

#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/forms/application.h"
#include "platform/forms/picturedialog.h"
#include "platform/forms/window.h"
#include "platform/pump/pump.h"

namespace {

struct BoxButton {
    Buttons set;
    QMessageBox::StandardButton button;
    Answer answer;
    int text;
};

constexpr int textYes = 285, textNo = 286, textOk = 287, textCancel = 288;

constexpr BoxButton boxButtons[] = {
    {Buttons::Ok, QMessageBox::Ok, Answer::Ok, textOk},
    {Buttons::OkCancel, QMessageBox::Ok, Answer::Ok, textOk},
    {Buttons::OkCancel, QMessageBox::Cancel, Answer::Cancel, textCancel},
    {Buttons::YesNo, QMessageBox::Yes, Answer::Yes, textYes},
    {Buttons::YesNo, QMessageBox::No, Answer::No, textNo},
    {Buttons::YesNoCancel, QMessageBox::Yes, Answer::Yes, textYes},
    {Buttons::YesNoCancel, QMessageBox::No, Answer::No, textNo},
    {Buttons::YesNoCancel, QMessageBox::Cancel, Answer::Cancel, textCancel},
};

constexpr QMessageBox::Icon boxIcons[] = {QMessageBox::NoIcon, QMessageBox::Information,
                                          QMessageBox::Question, QMessageBox::Warning, QMessageBox::Critical};

// Qt itself speaks English here.
QString buttonText(int text) { return captionSource() ? captionSource()(text) : QString(); }

Answer showBox(const Message& message) {
    const PumpLevel level;
    QMessageBox box(QApplication::activeWindow());
    box.setWindowTitle(message.title.isEmpty() ? QApplication::applicationDisplayName() : message.title);
    box.setText(message.text);
    box.setIcon(boxIcons[int(message.icon)]);
    Answer last = message.preset;
    for (const BoxButton& line : boxButtons) {
        if (line.set != message.buttons) continue;
        QPushButton* button = box.addButton(line.button);
        if (const QString text = buttonText(line.text); !text.isEmpty()) button->setText(text);
        if (line.answer == message.preset) box.setDefaultButton(button);
        last = line.answer;
    }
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
    QInputDialog dialog(QApplication::activeWindow());
    dialog.setWindowTitle(question.title);
    dialog.setLabelText(question.text);
    dialog.setTextValue(question.preset);
    if (const QString text = buttonText(textOk); !text.isEmpty()) dialog.setOkButtonText(text);
    if (const QString text = buttonText(textCancel); !text.isEmpty()) dialog.setCancelButtonText(text);
    return dialog.exec() == QDialog::Accepted ? QString("" + dialog.textValue()) : QString();
}

}  // namespace

void Application::installDoors() {
    if (!someoneIsThere()) return;
    doors().message = showBox;
    doors().file = chooseFile;
    doors().text = enterText;
}
