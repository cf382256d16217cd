#pragma once
#include <QStringList>

#include "platform/doors/doors.h"

// While it lives it answers all questions, with the given answers in their order and then with the preset
// ones, and keeps what was asked.
class ScriptedDoors {
  public:
    explicit ScriptedDoors(QList<Answer> answers = {}, QStringList texts = {})
        : answers(std::move(answers)), texts(std::move(texts)), former(doors()) {
        doors().message = [this](const Message& message) {
            messages.append(message);
            return this->answers.isEmpty() ? message.preset : this->answers.takeFirst();
        };
        doors().file = [this](const FileQuestion&) { return nextText(); };
        doors().text = [this](const TextQuestion&) { return nextText(); };
        doors().printer = [this](const QString&) -> std::optional<PrinterChoice> {
            const QString file = nextText();
            if (file.isEmpty()) return {};
            return PrinterChoice{file};
        };
        doors().log = [this](const QString& line) { logged.append(line); };
        doors().wait = [this](const QString& what, const QString& detail) { waits.append(what + detail); };
    }
    ~ScriptedDoors() { doors() = former; }
    ScriptedDoors(const ScriptedDoors&) = delete;

    QList<Answer> answers;
    QStringList texts;  // answers to files and text questions; to the printer dialog a PDF file
    QList<Message> messages;
    QStringList logged;
    QStringList waits;  // lines of the wait notice, "" for its end

  private:
    QString nextText() { return texts.isEmpty() ? QString() : texts.takeFirst(); }

    const Doors former;
};
