#pragma once
#include <QString>
#include <QStringList>
#include <functional>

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

struct Doors {
    std::function<Answer(const Message&)> message;
    std::function<QString(const FileQuestion&)> file;  // empty: cancelled
    std::function<QString(const TextQuestion&)> text;  // null: cancelled
    std::function<void(const QString&)> log;
    std::function<void(const QString& what, const QString& detail)> wait;  // both empty: it is over
    bool unattended = false;  // a job runs that another program waits for: nobody is asked
};
Doors& doors();

Answer showMessage(const Message& message);
void showMessage(const QString& text, Icon icon = Icon::None);
bool askYesNo(const QString& text, Icon icon = Icon::Question, bool presetYes = true);
QString askFile(const FileQuestion& question);
QString askText(const TextQuestion& question);
void writeLog(const QString& line);

// "Wait a minute...": two lines that stay up while a long operation runs, gone on every way out. What the
// operation calls may change them; without a notice that does nothing.
class WaitNotice {
  public:
    explicit WaitNotice(const QString& what, const QString& detail = {});
    ~WaitNotice();
    WaitNotice(const WaitNotice&) = delete;
    static void tell(const QString& what, const QString& detail = {});
};

// For tests: takes over all doors while it lives, gives the queued answers in order (then the presets) and
// keeps what was asked.
class ScriptedDoors {
  public:
    explicit ScriptedDoors(QList<Answer> answers = {}, QStringList texts = {});
    ~ScriptedDoors();
    ScriptedDoors(const ScriptedDoors&) = delete;

    QList<Answer> answers;
    QStringList texts;  // answers to files and text questions
    QList<Message> messages;
    QStringList logged;
    QStringList waits;  // lines of the wait notice, "" for its end

  private:
    Doors former;
};
