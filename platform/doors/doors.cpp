#include "platform/doors/doors.h"

Doors& doors() {
    static Doors instance;
    return instance;
}

void writeLog(const QString& line) {
    if (doors().log) doors().log(line);
}

Answer showMessage(const Message& message) {
    if (doors().message && !doors().unattended) return doors().message(message);
    writeLog(message.text);
    return message.preset;
}

void showMessage(const QString& text, Icon icon) { showMessage(Message{.text = text, .icon = icon}); }

bool askYesNo(const QString& text, Icon icon, bool presetYes) {
    const Answer preset = presetYes ? Answer::Yes : Answer::No;
    return showMessage(Message{text, icon, Buttons::YesNo, preset}) == Answer::Yes;
}

QString askFile(const FileQuestion& question) {
    if (doors().file && !doors().unattended) return doors().file(question);
    writeLog(question.title);
    return {};
}

QString askText(const TextQuestion& question) {
    if (doors().text && !doors().unattended) return doors().text(question);
    writeLog(question.text);
    return {};
}

namespace {
int waitNotices = 0;
}

WaitNotice::WaitNotice(const QString& what, const QString& detail) {
    ++waitNotices;
    tell(what, detail);
}

WaitNotice::~WaitNotice() {
    if (--waitNotices == 0 && doors().wait) doors().wait({}, {});
}

void WaitNotice::tell(const QString& what, const QString& detail) {
    if (waitNotices > 0 && doors().wait) doors().wait(what, detail);
}

ScriptedDoors::ScriptedDoors(QList<Answer> answers, QStringList texts)
    : answers(std::move(answers)), texts(std::move(texts)), former(doors()) {
    doors().message = [this](const Message& message) {
        messages.append(message);
        return this->answers.isEmpty() ? message.preset : this->answers.takeFirst();
    };
    doors().file = [this](const FileQuestion&) {
        return this->texts.isEmpty() ? QString() : this->texts.takeFirst();
    };
    doors().text = [this](const TextQuestion&) {
        return this->texts.isEmpty() ? QString() : this->texts.takeFirst();
    };
    doors().log = [this](const QString& line) { logged.append(line); };
    doors().wait = [this](const QString& what, const QString& detail) { waits.append(what + detail); };
}

ScriptedDoors::~ScriptedDoors() { doors() = former; }
