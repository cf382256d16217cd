#pragma once
#include <QString>
#include <QStringList>
#include <exception>
#include <functional>
#include <optional>

#include "platform/doors/hook.h"
#include "platform/doors/unattended.h"

// The doors to the person in front of the program. A service asks here and knows no window: the program
// installs real windows, a test installs its answers. Where nobody can answer, the preset answer is taken and
// logged, so that no unattended run hangs.

enum class Icon { None, Information, Question, Warning, Critical };
enum class Buttons { Ok, OkCancel, YesNo, YesNoCancel };
enum class Answer { Ok, Cancel, Yes, No };

struct Message {
    QString text;
    Icon icon = Icon::None;
    Buttons buttons = Buttons::Ok;
    Answer preset = Answer::Ok;
    QString title = {};  // empty: the program's title
};

struct FileQuestion {
    enum Kind { Open, Save, Folder } kind = Open;
    QString title;
    QString folder;
    QString filter;           // "Pictures (*.png)"
    bool thumbnails = false;  // Open: shows the pictures themselves
};

struct TextQuestion {
    QString title, text, preset;
};

struct PrintDocument;

// Where to print (platform/print/output.h): what the printer dialog chose, or else a PDF file.
struct PrinterChoice {
    QString pdfFile;
    std::function<void(const PrintDocument&)> send;
};

// As they stand where nobody can be asked.
struct Doors {
    static Answer presetAnswer(const Message& message);
    static QString noFile(const FileQuestion& question);
    static QString noText(const TextQuestion& question);
    static std::optional<PrinterChoice> noPrinter(const QString& title);
    static void plainFailure(const std::exception& error);

    Hook<Answer(const Message&)> message = presetAnswer;
    Hook<QString(const FileQuestion&)> file = noFile;  // empty: cancelled
    Hook<QString(const TextQuestion&)> text = noText;  // null: cancelled
    Hook<std::optional<PrinterChoice>(const QString& title)> printer = noPrinter;
    Hook<void(const QString&)> log = doesNothing;
    Hook<void(const QString& what, const QString& detail)> wait = doesNothing;  // both empty: it is over
    // The program's edge: it tells an error in the user's words, and ends where it can't go on.
    Hook<void(const std::exception&)> failure = plainFailure;
};
Doors& doors();

Answer showMessage(const Message& message);
void showMessage(const QString& text, Icon icon = Icon::None);
bool askYesNo(const QString& text, Icon icon = Icon::Question, bool presetYes = true);
QString askFile(const FileQuestion& question);
QString askText(const TextQuestion& question);
std::optional<PrinterChoice> askPrinter(const QString& title);  // nothing: cancelled
void writeLog(const QString& line);

// For whoever catches the error of a user's command or handler: logs it and tells him.
void showFailure(const QString& where, const std::exception& error);

// "Wait a minute...": two lines that stay up while a long operation runs, gone on every way out. What the
// operation calls may change them; without a notice, and in a background step, that does nothing.
class WaitNotice {
  public:
    explicit WaitNotice(const QString& what, const QString& detail = {});
    ~WaitNotice();
    WaitNotice(const WaitNotice&) = delete;
    static void tell(const QString& what, const QString& detail = {});

  private:
    const bool shown = attendance() != Attendance::Background;
};

// For tests: takes over all doors while it lives, gives the queued answers in order (then the presets) and
// keeps what was asked.
class ScriptedDoors {
  public:
    explicit ScriptedDoors(QList<Answer> answers = {}, QStringList texts = {});
    ~ScriptedDoors();
    ScriptedDoors(const ScriptedDoors&) = delete;

    QList<Answer> answers;
    QStringList texts;  // answers to files and text questions; to the printer dialog a PDF file
    QList<Message> messages;
    QStringList logged;
    QStringList waits;  // lines of the wait notice, "" for its end

  private:
    Doors former;
};
