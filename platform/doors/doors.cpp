/*
 * Sends questions, messages and log lines through the hooks of one shared Doors object. Before a
 * question or a message, isUnattended() decides: with nobody to ask, the static preset functions
 * answer directly, even if a window stands behind the hook. They still log through the hook.
 */
#include "platform/doors/doors.h"

#include <QScopedValueRollback>

Doors& doors() {
    static Doors instance;
    return instance;
}

Answer Doors::presetAnswer(const Message& message) {
    writeLog(message.text);
    return message.preset;
}

QString Doors::noFile(const FileQuestion& question) {
    writeLog(question.title);
    return {};
}

QString Doors::noText(const TextQuestion& question) {
    writeLog(question.text);
    return {};
}

std::optional<PrinterChoice> Doors::noPrinter(const QString& title) {
    writeLog("Not printed, nobody can choose a printer: " + title);
    return {};
}

void Doors::plainFailure(const std::exception& error) {
    showMessage(QString::fromUtf8(error.what()), Icon::Critical);
}

void writeLog(const QString& line) { doors().log(line); }

void showFailure(const QString& where, const std::exception& error) {
    writeLog(where + ": " + QString::fromUtf8(error.what()));
    // What fails again and again during a night leaves one message, not thousands inside each other.
    static bool telling = false;
    // The message may run events in which another command fails: that error is logged above and
    // goes no further. The rollback clears the flag even if the failure hook throws.
    if (telling) return;
    const QScopedValueRollback told(telling, true);
    doors().failure(error);
}

Answer showMessage(const Message& message) {
    return isUnattended() ? Doors::presetAnswer(message) : doors().message(message);
}

void showMessage(const QString& text, Icon icon) { showMessage(Message{.text = text, .icon = icon}); }

bool askYesNo(const QString& text, Icon icon, bool presetYes) {
    const Answer preset = presetYes ? Answer::Yes : Answer::No;
    return showMessage(Message{text, icon, Buttons::YesNo, preset}) == Answer::Yes;
}

QString askFile(const FileQuestion& question) {
    return isUnattended() ? Doors::noFile(question) : doors().file(question);
}

QString askText(const TextQuestion& question) {
    return isUnattended() ? Doors::noText(question) : doors().text(question);
}

std::optional<PrinterChoice> askPrinter(const QString& title) {
    return isUnattended() ? Doors::noPrinter(title) : doors().printer(title);
}

namespace {
int waitNotices = 0;
}

WaitNotice::WaitNotice(const QString& what, const QString& detail) {
    // `shown` is set before this body runs and never changes, so the destructor takes back exactly
    // what was counted here, whatever the attendance is by then.
    if (shown) ++waitNotices;
    tell(what, detail);
}

WaitNotice::~WaitNotice() {
    // Notices may nest: when the inner of two ends, the count goes from 2 to 1 and the text stays
    // up.
    if (shown && --waitNotices == 0) doors().wait({}, {});
}

void WaitNotice::tell(const QString& what, const QString& detail) {
    if (waitNotices > 0 && attendance() != Attendance::Background) doors().wait(what, detail);
}
