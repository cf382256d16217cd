#include "automation/cycle/plugindiario.h"

#include <QScopedValueRollback>
#include <QThread>

#include "automation/plugin/buzon.h"
#include "automation/plugin/plugin.h"
#include "core/log/log.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"

namespace {

// Another program may be writing there.
bool insistir(const std::function<void()>& trabajo) {
    for (int intento = 0; intento < 10; ++intento) {
        try {
            trabajo();
            return true;
        } catch (const FileError&) {
            QThread::msleep(50);
        }
    }
    return false;
}

}  // namespace

void EjecutarPluginDiario(const QDateTime& ahora) {
    static QString ultimaMarca;  // counts also where it could not be written
    if (Estado.PluginEnCurso || Estado.AutoPluginEnCurso || Estado.CicloEnCurso) return;
    const QString programa = besideProgram("etc/autoplugin.prog");
    if (!isPlainFile(programa) || !HayPlugin()) return;
    QStringList lineas;
    if (!insistir([&] { lineas = readTextLines(programa); }) && Parametros.LogSistema)
        EscribirLog("Imposible acceder a \\etc\\autoplugin.prog");
    if (lineas.size() < 3) return;
    const auto hora = regionalNumber(lineas[0]), minuto = regionalNumber(lineas[1]);
    if (!hora || !minuto || ahora.time().hour() * 60 + ahora.time().minute() < *hora * 60 + *minuto) return;

    const QString marca = besideProgram("etc/autoplugin." + ahora.toString(u"yyMMdd"));
    if (isPlainFile(marca) || marca == ultimaMarca) return;
    if (!insistir([&] { placeMarker(marca); })) ultimaMarca = marca;
    const QScopedValueRollback enCurso(Estado.AutoPluginEnCurso, true);
    EjecutarPlugin(lineas[2]);
}
