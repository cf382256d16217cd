/*
 * Runs small shell scripts and system commands as child processes and checks what is told about
 * their end. The fixture writes a script into a temporary folder and returns the call for it;
 * runProgram waits for the end, while startProgram returns at once and leaves stillRuns to tell
 * whether the child lives. Because the children are real processes, the tests need a POSIX shell
 * and its common tools.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <QDir>
#include <QTemporaryDir>
#include <QTimer>

#include "platform/files/textfile.h"
#include "platform/process/program.h"
#include "platform/pump/pump.h"
#include "tests/support/text.h"

namespace {

using namespace std::chrono_literals;

class OutsideProgram : public testing::Test {
  protected:
    // The file is stored as "tool" but called by a backslash path in capitals with .EXE, so each
    // use also needs such a path to be resolved to the existing file. The last item is the folder
    // the script runs in.
    ProgramCall script(const QByteArray& text, const QStringList& arguments = {}) const {
        replaceFile(folder.filePath("tool"), text);
        QFile::setPermissions(folder.filePath("tool"),
                              QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
        return {folder.path() + u"\\TOOL.EXE", arguments, folder.path()};
    }
    static bool ends(const ProgramResult& program) {
        // The 60 second limit turns a program that does not end into a failed test instead of a
        // hanging one.
        for (const QDeadlineTimer end(60s); program.stillRuns() && !end.hasExpired();) HacerEventos();
        return !program.stillRuns();
    }

    QTemporaryDir folder;
};

TEST_F(OutsideProgram, RunsInItsOwnFolderWithItsArgumentsAsTheyAre) {
    const QString ours = QDir::currentPath();
    // cat reads until its input ends, so the run returns only if the child's input gets closed. A
    // shell between caller and script would split "a b;$c" at the semicolon and expand $c.
    EXPECT_TRUE(runProgram(script("#!/bin/sh\ncat; printf %s \"$1\" > out", {"a b;$c"})).ok());
    EXPECT_EQ(readText(folder.filePath("out")), "a b;$c");
    EXPECT_EQ(QDir::currentPath(), ours);
    EXPECT_EQ(runProgram(splitCommandLine("sh -c \"exit 7\"")).status, 7);
}

TEST_F(OutsideProgram, EveryBadEndIsToldApart) {
    // A script that kills itself ends by a signal, not by an exit code. In the last case the file
    // exists and is executable, but its interpreter is missing, so the start itself fails.
    const std::pair<const char*, ProgramResult::End> cases[] = {
        {"#!/bin/sh\nexit 3", ProgramResult::Exited},
        {"#!/bin/sh\nkill -9 $$", ProgramResult::Crashed},
        {"#!/no/such/shell\n", ProgramResult::NotStarted},
    };
    for (const auto& [text, end] : cases) {
        const ProgramResult result = runProgram(script(text));
        EXPECT_EQ(result.end, end) << text;
        EXPECT_TRUE(result.failure.contains(folder.filePath("tool"))) << text;
    }
    EXPECT_EQ(startProgram(script("#!/no/such/shell\n")).end, ProgramResult::NotStarted);
    // A program "sh" exists on the search path, but not in this folder: a full path must not fall
    // back on the search.
    EXPECT_EQ(runProgram({folder.filePath("sh")}).end, ProgramResult::NotFound);
    EXPECT_EQ(runProgram(splitCommandLine(" ")).end, ProgramResult::NotFound);
    EXPECT_EQ(startProgram({"true", {}, folder.filePath("none")}).end, ProgramResult::NotStarted);
}

TEST_F(OutsideProgram, CancelAndTimeOutEndItWithItsChildren) {
    const QString child = folder.filePath("child");
    bool cancelled = false;
    QTimer user;
    QObject::connect(&user, &QTimer::timeout, [&] { cancelled = QFile::exists(child); });
    user.start(1);
    // The number is written to "new" and then renamed, so "child" is complete as soon as the timer
    // sees it.
    const ProgramCall call = script("#!/bin/sh\nsleep 200 & echo $! > new; mv new child; wait");
    EXPECT_EQ(runProgram(call, {.cancelled = [&] { return cancelled; }}).end, ProgramResult::Cancelled);
    // This is the number of the background sleep, not of the script. It would run for 200 seconds
    // and ends() waits for 60, so it passes only if cancelling ended the child too.
    EXPECT_TRUE(ends({.end = ProgramResult::Started, .pid = readText(child).trimmed().toLongLong()}));
    EXPECT_EQ(runProgram({"sleep", {"200"}}, {.timeout = 20ms}).end, ProgramResult::TimedOut);
}

TEST_F(OutsideProgram, OneThatIsNotWaitedForLeavesNoZombie) {
    const ProgramResult result = startProgram(script("#!/bin/sh\nwhile [ -e tool ]; do sleep 0.01; done"));
    ASSERT_TRUE(result.ok());
    EXPECT_TRUE(result.stillRuns());
    removeFile(folder.filePath("tool"));
    EXPECT_TRUE(ends(result));
    // waitpid gives 0 while a child still runs and its number if it is a zombie; -1 means that no
    // child is left to collect.
    EXPECT_EQ(waitpid(-1, nullptr, WNOHANG), -1);
}

}  // namespace
