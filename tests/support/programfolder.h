#pragma once
#include <gtest/gtest.h>

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include "core/ending/fin.h"
#include "core/log/log.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/state/temporizadores.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "tests/support/scripteddoors.h"
#include "tests/support/text.h"

// Thrown in a test where the program would have ended. It is no std::exception, so that nothing catches it on
// its way.
struct ProgramEnded {
    int status;
};

// The text of the FatalError that the work throws.
inline QString fatalText(const std::function<void()>& work) {
    try {
        work();
    } catch (const FatalError& error) {
        return QString::fromUtf8(error.what());
    }
    return "no FatalError";
}

// A test on a fresh program state and a folder of its own: the program folder for everything that looks
// beside the program, with the built text database in it.
class InProgramFolder : public testing::Test {
  protected:
    InProgramFolder() {
        Estado = {};
        Parametros = {};
        Rutas = {};
        Marcas = {};
        UsuarioActual = {};
        Areas = {};
        Temporizadores = {};
        setProgramFolder(folder.path());
        const QString built = QFileInfo("/proc/self/exe").canonicalPath() + "/../program/langqn";
        QFile::link(QFileInfo(built).canonicalFilePath(), folder.filePath("langqn"));
        Rutas.RutaTrabajo = folder.path();
        Rutas.RutaBaseDatos = folder.filePath("dbasevekta.mdb");
        Rutas.RutaParametros = folder.filePath("tesselqn.ini");
        AlTerminarProceso = [](int status) { throw ProgramEnded{status}; };
        // A message box may stay open all night, so no work may wait behind it.
        doors().message = [this, answer = doors().message](const Message& message) {
            EXPECT_FALSE(SistemaOcupado::Trabajando() && !workGoesOn) << qPrintable(message.text);
            return answer(message);
        };
        doors().failure = [](const std::exception& error) { showMessage(errorText(error), Icon::Critical); };
    }
    ~InProgramFolder() override { setProgramFolder({}); }

    QString path(const QString& name) const { return folder.filePath(name); }

    const QTemporaryDir folder;
    ScriptedDoors person;     // answers message boxes; what was asked stands in person.messages
    bool workGoesOn = false;  // nothing waits for the answer: at the program's start, or beside a pass
};
