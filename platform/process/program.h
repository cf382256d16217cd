#pragma once
#include <QStringList>
#include <chrono>
#include <functional>

// Starts other programs, without a shell. What they print goes where our own output goes, and they have no
// input.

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

// What ends the waiting. The program, and all that it has started, is ended then too.
struct ProgramLimits {
    std::chrono::milliseconds timeout = {};  // 0: none
    std::function<bool()> cancelled = {};
};

// Waits for its end; events run meanwhile.
ProgramResult runProgram(const ProgramCall& call, const ProgramLimits& limits = {});

// Doesn't wait. The program may go on when we have ended, and leaves no zombie process.
ProgramResult startProgram(const ProgramCall& call);

// A program and its arguments in one text; double quotes hold blanks together. The program's path needs
// none: it is the longest beginning that names one.
ProgramCall splitCommandLine(const QString& line);
