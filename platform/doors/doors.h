#pragma once
#include <QString>
#include <exception>
#include <functional>
#include <optional>

#include "platform/doors/hook.h"
#include "platform/doors/unattended.h"

// The functions by which any code asks or tells the person at the screen. Services may use them, because they
// name no window: the program puts real windows behind them, and a test its own answers. Where nobody can
// answer, the preset answer is taken and logged, so that no unattended run hangs.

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

// What stands behind these functions. It begins with what is right where nobody can be asked.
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
    // Tells the user an error in his own words, and ends the program if it can't go on.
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

// Call this when you have caught the error of a user's command: it logs the error and tells him.
void showFailure(const QString& where, const std::exception& error);

// Shows two lines, such as "Wait a minute...", for as long as this object lives. Code that runs meanwhile may
// change them with tell(). In a background step there is no notice, and tell() does nothing.
class WaitNotice {
  public:
    explicit WaitNotice(const QString& what, const QString& detail = {});
    ~WaitNotice();
    WaitNotice(const WaitNotice&) = delete;
    static void tell(const QString& what, const QString& detail = {});

  private:
    const bool shown = attendance() != Attendance::Background;
};
