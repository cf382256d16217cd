/*
 * Times a piece of work and finds its peak of memory, in this process through /proc or in a child
 * through time(1), and prints the result as a row of tab-separated cells. Every measurement ends
 * as a Cost; the script helpers put their script in a temporary file and hand it to
 * measureProgram() as standard input. A run that fails throws, so it never becomes a row, while a
 * missed goal is only told in the last cell.
 */
#include "tests/support/benchmark.h"

#include <malloc.h>

#include <QElapsedTimer>
#include <QProcess>
#include <QTemporaryDir>
#include <algorithm>
#include <fstream>
#include <iostream>
#include <vector>

#include "platform/files/textfile.h"
#include "scale/link/clave.h"

namespace {

double secondsOf(const std::function<void()>& work) {
    QElapsedTimer clock;
    clock.start();
    work();
    return double(clock.nsecsElapsed()) / 1e9;
}

// What the preparations took is not the work's.
void forgetPeak() {
    // Free heap pages go back to the system first, or the new peak would start with them. Writing
    // 5 then sets VmHWM back to what the process holds now; the temporary stream closes at the end
    // of the statement, before any work starts.
    malloc_trim(0);
    std::ofstream("/proc/self/clear_refs") << "5";
}

double peakMegabytes() {
    std::ifstream status("/proc/self/status");
    std::string word;
    // Without the label the stream ends here in a failed state, so the extraction below fails too
    // and throws.
    while (status >> word && word != "VmHWM:") {
    }
    double kilobytes = 0;
    if (!(status >> kilobytes)) throw std::runtime_error("the system doesn't tell the peak of memory");
    return kilobytes / 1024;
}

Cost measureScript(const QString& tool, const QStringList& arguments, const QString& script,
                   const QString& output) {
    const QTemporaryDir folder;
    const QString input = folder.filePath("script.sql");
    replaceFile(input, script.toUtf8());
    return measureProgram(tool, arguments, {.input = input, .output = output});
}

QString timeText(double seconds) {
    if (seconds >= 1) return QString::number(seconds, 'f', 2) + " s";
    return QString::number(seconds * 1000, 'g', 3) + " ms";
}

QString memoryText(double megabytes) { return QString::number(megabytes, 'f', 0) + " MB"; }

}  // namespace

Cost measure(const std::function<void()>& work) {
    forgetPeak();
    const double seconds = secondsOf(work);
    return {seconds, peakMegabytes()};
}

// Through time(1): the peak of a child of our own would begin at what this process holds.
Cost measureProgram(const QString& program, const QStringList& arguments, const ProgramRun& run) {
    const QTemporaryDir folder;
    const QString peak = folder.filePath("peak");
    QProcess process;
    process.setStandardInputFile(run.input.isEmpty() ? QProcess::nullDevice() : run.input);
    process.setStandardOutputFile(run.output.isEmpty() ? QProcess::nullDevice() : run.output);
    bool ended = false;
    const double seconds = secondsOf([&] {
        process.start("time", QStringList{"--quiet", "--format=%M", "--output", peak, program} + arguments);
        ended = process.waitForFinished(-1) && process.exitStatus() == QProcess::NormalExit;
    });
    if (!ended) throw std::runtime_error("time: " + process.errorString().toStdString());
    // time passes on the exit status of the program it ran.
    if (process.exitCode() != run.status)
        throw std::runtime_error(program.toStdString() + " ended with " + std::to_string(process.exitCode()) +
                                 ": " + process.readAllStandardError().toStdString());
    return {seconds, readFile(peak).trimmed().toDouble() / 1024};
}

Cost measureSqlite(const QString& database, const QString& script, const QString& output) {
    // -bail stops at the first error with a nonzero status, so a broken script throws instead of
    // looking fast.
    return measureScript("sqlite3", {"-bail", database}, script, output);
}

Cost measureMariadb(const QString& script, const QString& output) {
    return measureScript("mariadb",
                         {"--host=127.0.0.1", "--user=corvMaster", "--password=" + LeerClaveBalanza(),
                          "--default-character-set=utf8mb4", "--skip-column-names", "mbd"},
                         script, output);
}

Cost fastestOf(int tries, const std::function<Cost()>& measured) {
    Cost fastest = measured();
    // One run is already done, so 3 tries are 1 + 2, and 0 tries still measure once.
    while (--tries > 0)
        if (const Cost cost = measured(); cost.seconds < fastest.seconds) fastest = cost;
    return fastest;
}

Medians mediansInTurns(int turns, const std::function<Cost()>& work, const std::function<Cost()>& reference) {
    std::vector<Cost> works, references;
    for (int i = 0; i < turns; ++i) {
        works.push_back(work());
        references.push_back(reference());
    }
    const auto median = [&](std::vector<Cost>& costs) {
        // Sorting by time alone keeps each run's memory with its time. Of 4 runs the third is
        // taken, the upper of the middle two; turns must be at least 1.
        std::ranges::sort(costs, {}, &Cost::seconds);
        return costs[costs.size() / 2];
    };
    return {median(works), median(references)};
}

void report(const QString& work, const Cost& cost, const Goal& goal) { report(work, cost, {}, {}, goal); }

// One line for tools/benchmarks.
void report(const QString& work, const Cost& cost, const QString& referenceName, const Cost& reference,
            const Goal& goal) {
    // A reference of 0 seconds counts as none, which also keeps the division below from dividing
    // by zero.
    const bool compared = reference.seconds > 0;
    if (!compared && (goal.times > 0 || goal.secondsMore > 0 || goal.megabytesMore > 0))
        throw std::logic_error("this goal needs a reference");
    const double times = compared ? cost.seconds / reference.seconds : 0;
    const struct {
        double most, found;
        QString text;
    } limits[] = {
        {goal.seconds, cost.seconds, timeText(goal.seconds)},
        {goal.times, times, QString::number(goal.times) + " x"},
        {goal.secondsMore, cost.seconds - reference.seconds, '+' + timeText(goal.secondsMore)},
        {goal.megabytes, cost.megabytes, memoryText(goal.megabytes)},
        {goal.megabytesMore, cost.megabytes - reference.megabytes, '+' + memoryText(goal.megabytesMore)},
    };
    QStringList asked, missed;
    for (const auto& [most, found, text] : limits) {
        if (most <= 0) continue;
        asked += text;
        // Reaching the limit exactly still meets it. With times = 5, 2 s against 0.5 s is 4 and
        // met; against 0.25 s it is 8 and gives "MISSED 5 x".
        if (found > most) missed += text;
    }
    QString outcome = asked.isEmpty() ? "" : "met";
    if (!missed.isEmpty()) outcome = "MISSED " + missed.join(", ");
    const QStringList cells = {"ROW",
                               work,
                               timeText(cost.seconds),
                               compared ? QString(timeText(reference.seconds) + ' ' + referenceName) : "",
                               compared ? QString::number(times, 'f', 2) : "",
                               cost.megabytes > 0 ? memoryText(cost.megabytes) : "",
                               asked.join(", "),
                               outcome};
    std::cout << '\n' << cells.join(u'\t').toStdString() << std::endl;
}
