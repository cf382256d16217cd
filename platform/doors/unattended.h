#pragma once
#include <QString>
#include <functional>
#include <optional>

// Whether the code that runs now may ask a person. That depends on the call and not on the program: while a
// step of the night's work pumps, the clicks of a user are handled inside it, and his commands may ask him.
enum class Attendance {
    Person,      // questions are asked
    Background,  // nobody is asked and no window opens, except by the commands of a user who works meanwhile
    Nobody,      // a job that another program waits for: nobody is asked, by events that run meanwhile either
};
Attendance attendance();

// True: questions get their preset answers, which are logged.
inline bool isUnattended() { return attendance() != Attendance::Person; }

// Says so for all code that is called while this object lives. `Person` is for a window that a job opens.
class AttendanceScope {
  public:
    explicit AttendanceScope(Attendance now);
    ~AttendanceScope();
    AttendanceScope(const AttendanceScope&) = delete;

    // For an event loop: the handlers that it runs are no part of the background step that pumps.
    static AttendanceScope ofEvents();

  private:
    const Attendance former, formerInEvents;
};

// Runs a step that asks nobody. What it throws is logged under `name` and given back; no message box comes
// up, and the program doesn't end.
std::optional<QString> runUnattended(const QString& name, const std::function<void()>& step);
