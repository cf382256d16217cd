#pragma once
#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <QProcess>
#include <QThread>
#include <filesystem>

#include "tests/support/patience.h"
#include "tests/support/programfolder.h"

// A program folder with the built programs in it, to start them as a user or another program does. Make the
// test depend on the targets of these programs.
class WithPrograms : public InProgramFolder {
  protected:
    WithPrograms() {
        const QDir built(QFileInfo("/proc/self/exe").canonicalPath() + "/../program");
        for (const QFileInfo& file : built.entryInfoList(QDir::Files | QDir::Executable)) {
            const std::filesystem::path from = file.canonicalFilePath().toStdString();
            const std::filesystem::path to = path(file.fileName()).toStdString();
            std::error_code otherDisk;
            std::filesystem::create_hard_link(from, to, otherDisk);
            if (otherDisk) std::filesystem::copy_file(from, to);
        }
    }

    // Its exit status; -1 when it crashed or didn't end.
    int run(const QString& program, const QStringList& arguments = {}) {
        QProcess process;
        process.setProcessChannelMode(QProcess::ForwardedChannels);
        process.start(path(program), arguments);
        const bool ended =
            process.waitForFinished(programPatience) && process.exitStatus() == QProcess::NormalExit;
        return ended ? process.exitCode() : -1;
    }

    // Starts it and ends it by kill -9 as soon as a condition holds. False: it had ended by itself before.
    template <class Condition>
    bool killWhen(const QString& program, const QStringList& arguments, Condition condition) {
        QProcess process;
        process.setProcessChannelMode(QProcess::ForwardedChannels);
        process.start(path(program), arguments);
        if (!process.waitForStarted()) throw std::runtime_error(process.errorString().toStdString());
        const QDeadlineTimer patience(programPatience);
        while (!condition()) {
            if (process.waitForFinished(1)) {
                EXPECT_EQ(process.exitStatus(), QProcess::NormalExit) << "it crashed";
                return false;
            }
            if (patience.hasExpired()) throw std::runtime_error("the moment for the kill never came");
        }
        process.kill();
        process.waitForFinished();
        return process.exitStatus() == QProcess::CrashExit;
    }

    // The same after a time: take shares of what a whole run has lasted.
    bool killAfter(const QString& program, const QStringList& arguments, qint64 milliseconds) {
        const QDeadlineTimer moment(milliseconds);
        return killWhen(program, arguments, [&] { return moment.hasExpired(); });
    }

    // Waits for what another process does.
    template <class Condition>
    bool eventually(Condition condition) {
        QElapsedTimer waiting;
        for (waiting.start(); waiting.elapsed() < programPatience / 3; QThread::msleep(5))
            if (condition()) return true;
        return false;
    }
};
