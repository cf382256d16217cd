#pragma once
#include <QString>
#include <functional>
#include <optional>

// Whether the code that runs now has a person before it. That belongs to the call, not to the program: a step
// of the night's work pumps events, and the handlers that run inside it are the user's.
enum class Attendance {
    Person,      // questions are asked
    Background,  // nobody is asked and no window comes up; a user at other windows is asked as ever
    Nobody,      // a job that another program waits for: nobody is asked, inside its events either
};
Attendance attendance();

// True: the doors take their preset answers and log them.
inline bool isUnattended() { return attendance() != Attendance::Person; }

// Holds for what is called while it lives. `Person` is for a window that a job opens.
class AttendanceScope {
  public:
    explicit AttendanceScope(Attendance now);
    ~AttendanceScope();
    AttendanceScope(const AttendanceScope&) = delete;

    // For an event loop: its handlers are no part of a background step that has let them in.
    static AttendanceScope ofEvents();

  private:
    const Attendance former, formerInEvents;
};

// Runs one step in the background. What it throws is logged under its name and given back; nothing shows a
// box or ends the program.
std::optional<QString> runUnattended(const QString& name, const std::function<void()>& step);
