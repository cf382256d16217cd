#pragma once
#include <QProcess>
#include <stdexcept>

// For tests that run beside a real scale (tests/bench/README.md).

// Runs one of the bench's commands, such as {"bench", "kill", "db"} or {"sell", "20"}, and returns what it
// printed.
inline QString atScale(QStringList command) {
    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    const QString program = command.takeFirst();
    process.start(program, command);
    if (!process.waitForFinished(60'000) || process.exitStatus() != QProcess::NormalExit ||
        process.exitCode() != 0)
        throw std::runtime_error(program.toStdString() + ' ' + command.join(' ').toStdString() + " failed");
    return QString::fromUtf8(process.readAllStandardOutput()).trimmed();
}

// Runs a statement on the scale's database. Columns come apart by tabs, rows by line ends.
inline QString enBalanza(const QString& sql) { return atScale({"bench", "sql", sql}); }

// Where a file of the scale stands, for example "tmp/htickets.txt".
inline QString scaleFile(const QString& path) { return qEnvironmentVariable("BENCH_SCALE") + '/' + path; }
