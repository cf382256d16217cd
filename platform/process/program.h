#pragma once
#include <QStringList>
#include <chrono>
#include <functional>

// The one way to start an outside program. No shell stands between; it writes where we write and reads
// nothing.

struct ProgramCall {
    QString program;  // found by findProgram(); a bare name also along the PATH
    QStringList arguments = {};
    QString folder = {};    // the child's working folder; ours never changes
    bool captured = false;  // runProgram(): what it writes, errors too, comes back as `output`
};

struct ProgramResult {
    enum End { NotFound, NotStarted, Started, Exited, Crashed, TimedOut, Cancelled };
    End end = NotFound;
    int status = 0;        // of one that exited
    QString failure = {};  // for the log, with the program's path; empty when ok()
    qint64 pid = 0;        // of one that is not waited for
    QString output = {};

    bool started() const { return end != NotFound && end != NotStarted; }
    bool ok() const { return end == Started || (end == Exited && status == 0); }
    bool stillRuns() const;  // of one that is not waited for
};

// What ends the wait, and with it the program and those that it has started.
struct ProgramLimits {
    std::chrono::milliseconds timeout = {};  // 0: none
    std::function<bool()> cancelled = {};
};

// Waits for its end; events run meanwhile.
ProgramResult runProgram(const ProgramCall& call, const ProgramLimits& limits = {});

// Doesn't wait. The program is no child of ours: it may outlive us and leaves no zombie.
ProgramResult startProgram(const ProgramCall& call);

// A program and its arguments in one text; double quotes hold blanks together. The program's path needs
// none: it is the longest beginning that names one.
ProgramCall splitCommandLine(const QString& line);
