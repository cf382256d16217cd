#pragma once
#include <QElapsedTimer>
#include <QProcess>
#include <QThread>
#include <filesystem>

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
        const bool ended = process.waitForFinished(60000) && process.exitStatus() == QProcess::NormalExit;
        return ended ? process.exitCode() : -1;
    }

    // Waits for what another process does.
    template <class Condition>
    bool eventually(Condition condition) {
        QElapsedTimer waiting;
        for (waiting.start(); waiting.elapsed() < 20000; QThread::msleep(5))
            if (condition()) return true;
        return false;
    }
};
