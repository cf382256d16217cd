/*
 * Starts programs, and either waits for their end in runProgram() or leaves them to themselves in
 * startProgram(). Both go through prepare() first, which finds the file and sets up the process or
 * gives the result that ends the call. runProgram() then asks hasEnded() again and again, which
 * lets events run, and looks at the limits in between. When a limit is reached, endGroup() ends
 * the child with its whole process group; that works because the child was put into a group of its
 * own at the start.
 */
#include "platform/process/program.h"

#include <unistd.h>

#include <QDeadlineTimer>
#include <QFileInfo>
#include <QProcess>
#include <QStandardPaths>
#include <csignal>
#include <optional>

#include "platform/files/paths.h"
#include "platform/pump/pump.h"

namespace {

using namespace std::chrono_literals;

constexpr auto timeToEnd = 2s;  // between being asked to and being killed

ProgramResult failed(ProgramResult::End end, const QString& program, const QString& reason, int status = 0) {
    return {.end = end, .status = status, .failure = program + u": " + reason};
}

// Gives the result when there is nothing to start.
std::optional<ProgramResult> prepare(QProcess& process, const ProgramCall& call) {
    QString file = findProgram(call.program);
    // Only a bare name is looked up along the PATH; one that comes with a folder must be found by
    // findProgram().
    if (file.isEmpty() && fileName(call.program) == call.program)
        file = QStandardPaths::findExecutable(call.program);
    if (file.isEmpty()) return failed(ProgramResult::NotFound, call.program, "not found");
    const QString folder = resolvePath(call.folder);
    if (!QFileInfo(file).isExecutable()) return failed(ProgramResult::NotStarted, file, "is not executable");
    if (!folder.isEmpty() && !QFileInfo(folder).isDir())
        return failed(ProgramResult::NotStarted, file, u"there is no folder " + folder);
    // Absolute, because the child changes to its working folder before the program is started, and
    // a relative path would then lead elsewhere.
    process.setProgram(QFileInfo(file).absoluteFilePath());
    process.setArguments(call.arguments);
    process.setWorkingDirectory(folder);
    process.setProcessChannelMode(QProcess::ForwardedChannels);
    process.setStandardInputFile(QProcess::nullDevice());
    return {};
}

// Not by events alone: none are handled while a transaction is open.
bool hasEnded(QProcess& process) {
    // Waits up to 5 ms, which keeps the callers' loops from spinning, and then lets events run.
    // The state is asked again afterwards, as the program may have ended meanwhile.
    if (process.state() != QProcess::NotRunning && !process.waitForFinished(5)) HacerEventos();
    return process.state() == QProcess::NotRunning;
}

// Needs a running child that leads its own group: its process number is then the group's, and the
// minus sign addresses all members. The number is taken first because processId() gives 0 once the
// child has ended.
void endGroup(QProcess& process) {
    const auto group = pid_t(process.processId());
    kill(-group, SIGTERM);
    for (const QDeadlineTimer patience(timeToEnd); !hasEnded(process) && !patience.hasExpired();) {
    }
    // Sent even if the child has ended in time, since its own children may have ignored the first
    // signal.
    kill(-group, SIGKILL);
    if (process.state() != QProcess::NotRunning) process.waitForFinished();
}

}  // namespace

bool ProgramResult::stillRuns() const {
    QFile file(u"/proc/%1/stat"_qs.arg(pid));
    if (end != Started || !file.open(QIODevice::ReadOnly)) return false;
    const QByteArray line = file.readAll();  // "pid (name) state ..."
    // The name may itself hold blanks and brackets, so the state is looked for after the last
    // bracket: "12 (a) b) S 1" gives S. A zombie, Z, has ended and only waits to be collected.
    return !line.isEmpty() && line.mid(line.lastIndexOf(')') + 2, 1) != "Z";
}

ProgramResult runProgram(const ProgramCall& call, const ProgramLimits& limits) {
    QProcess process;
    if (const auto refusal = prepare(process, call)) return *refusal;
    const QString program = process.program();
    // A timeout of 0 means no limit, but a deadline of 0 has expired at once, so the deadline may
    // only be asked when `timed` is set.
    const bool timed = limits.timeout > 0ms;
    // A script's own children must end with it.
    if (timed || limits.cancelled) process.setChildProcessModifier([] { setpgid(0, 0); });
    if (call.captured) process.setProcessChannelMode(QProcess::MergedChannels);
    process.start();
    if (!process.waitForStarted(-1)) return failed(ProgramResult::NotStarted, program, process.errorString());

    const QDeadlineTimer deadline(limits.timeout);
    while (!hasEnded(process)) {
        const bool late = timed && deadline.hasExpired();
        if (!late && !(limits.cancelled && limits.cancelled())) continue;
        // The program can have ended while cancelled() ran. Its process number would then be 0,
        // and a signal to group 0 goes to our own.
        if (process.state() == QProcess::NotRunning) break;
        endGroup(process);
        return late ? failed(ProgramResult::TimedOut, program, "did not end in time")
                    : failed(ProgramResult::Cancelled, program, "cancelled");
    }
    if (process.exitStatus() == QProcess::CrashExit)
        return failed(ProgramResult::Crashed, program, "crashed");
    const int status = process.exitCode();
    ProgramResult result{.end = ProgramResult::Exited};
    // The end stays Exited for a status other than 0. Only ok() turns false, and captured output
    // is still handed over.
    if (status != 0) result = failed(result.end, program, u"ended with status %1"_qs.arg(status), status);
    if (call.captured) result.output = QString::fromLocal8Bit(process.readAll());
    return result;
}

ProgramResult startProgram(const ProgramCall& call) {
    QProcess process;
    if (const auto refusal = prepare(process, call)) return *refusal;
    qint64 pid = 0;
    if (!process.startDetached(&pid))
        return failed(ProgramResult::NotStarted, process.program(), process.errorString());
    return {.end = ProgramResult::Started, .pid = pid};
}

ProgramCall splitCommandLine(const QString& line) {
    // Cuts off one word at a time from the end. For "/opt/my tool/run -x 1" it tries the whole
    // text, then "/opt/my tool/run -x", then "/opt/my tool/run"; if that can be executed, "-x" and
    // "1" are the arguments. If no beginning with a blank fits, the text is split at its blanks
    // and quotes.
    for (QString head = line.trimmed(); head.contains(u' '); head.truncate(head.lastIndexOf(u' ')))
        if (QFileInfo(findProgram(head)).isExecutable())
            return {head, QProcess::splitCommand(line.trimmed().mid(head.size()))};
    const QStringList words = QProcess::splitCommand(line);
    return {words.value(0), words.mid(1)};
}
