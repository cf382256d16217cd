#include "automation/endofday/findedia.h"

#include <QFileInfo>

#include "admin/backup/copias.h"
#include "automation/endofday/plantillas.h"
#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/fatalerror.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "database/archive/porescribir.h"
#include "interchange/totals/totales.h"
#include "langqn/txt/cycle.h"
#include "langqn/txt/endofday.h"
#include "platform/doors/unattended.h"
#include "platform/files/paths.h"
#include "platform/process/program.h"
#include "scale/link/monitor.h"

namespace {

// "ventas.txt (FTP)" is the file and what went wrong with it.
Pendiente pasoPendiente(const QString& fallido, QDate dia, Repara alcance) {
    return {.que = fileName(fallido.endsWith(u')') ? fallido.section(" (", 0, -2) : fallido),
            .motivo = AhoraConMotivo("Fin de día con errores: "),
            .texto = fallido,
            .repara = alcance,
            .dia = dia};
}

}  // namespace

QStringList AnotarFinDeDia(const QStringList& fallidos, QDate dia, Repara alcance) {
    QStringList otros, dias;
    QList<Pendiente> quedan, ficheros;
    const auto error = runUnattended("end_day.ini", [&] { ficheros = FicherosIncompletos(dia, alcance); });
    if (error && !fallidos.contains("end_day.ini")) otros << "end_day.ini";
    for (const QString& fallido : fallidos + otros) quedan << pasoPendiente(fallido, dia, alcance);
    RenovarPendientes(alcance, quedan + ficheros);
    if (!error) runUnattended("end_day.ini", [&] { DarPorAvisados(AbrirBaseDatos(), dia); });
    if (ficheros.isEmpty()) return otros;
    for (const Pendiente& fichero : std::as_const(ficheros)) dias << fichero.texto;
    dias.removeDuplicates();
    otros << LeerTextoIdioma(Txt::FicherosIncompletos) + dias.join(u' ');
    EscribirLog("end_day.ini: " + otros.last());
    return otros;
}

ResultadoFinDeDia PasosFinDeDia(bool lBorrado, QDate dia) {
    const SistemaOcupado ocupado;
    ResultadoFinDeDia hecho;
    QStringList& fallidos = hecho.fallidos;
    const auto paso = [&](const QString& nombre, const std::function<void()>& trabajo) {
        try {
            trabajo();
        } catch (const std::exception& error) {
            EscribirLog(u"Error en %1: %2"_qs.arg(nombre, QString::fromUtf8(error.what())));
            fallidos << nombre;
            if (!hecho.fatal && dynamic_cast<const FatalError*>(&error))
                hecho.fatal = std::current_exception();
        }
    };
    const QString copia = LeerTextoIdioma(Txt::CopiasSeguridad), guion = "end_day.bat";
    const QString totales = "totales.dat";
    paso("QB_RecogerTotales", [&] { QB_RecogerTotales(lBorrado); });
    hecho.recogido = Estado.ErrorComunicacion == 0 && !Monitor.QuedanTiques;
    paso("RefrescarGrafico", Areas.RefrescarGrafico);
    paso("end_day.ini", [&] { fallidos << ExportarFinDeDia(false, dia); });
    if (lBorrado && AlguienLeeTotales())
        paso(totales, [&] {
            const QStringList causas = EscribirTotalesDat(false, dia, {}, dia).fallidos;
            if (!causas.isEmpty()) fallidos << totales + " (" + causas.join(", ") + u')';
        });
    if (Parametros.BackupTrasTotales)
        paso(copia, [&] {
            if (Realizar_Backup(false) != CopiaHecha) fallidos << copia;
        });
    if (lBorrado)
        paso(guion, [&] {
            if (!EjecutarEndDay()) fallidos << guion;
        });
    return hecho;
}

ResultadoFinDeDia QB_FinDeDia(bool lBorrado, QDate dia) {
    const SistemaOcupado ocupado;
    ResultadoFinDeDia hecho = PasosFinDeDia(lBorrado, dia);
    if (lBorrado)
        hecho.fallidos << AnotarFinDeDia(
            hecho.recogido ? hecho.fallidos
                           : QStringList(LeerTextoIdioma(Txt::PasoRecogida)) + hecho.fallidos,
            dia);
    if (hecho.fatal) std::rethrow_exception(hecho.fatal);
    return hecho;
}

std::optional<Message> AvisoDeFallidos(const QStringList& fallidos) {
    if (fallidos.isEmpty()) return {};
    return Message{LeerTextoIdioma(Txt::NoCompletado) + fallidos.join(", "), Icon::Critical};
}

bool EjecutarEndDay() {
    const QString fichero = besideProgram("end_day.bat");
    if (!isPlainFile(fichero)) return true;
    const ProgramResult resultado = startProgram(QFileInfo(fichero).isExecutable()
                                                     ? ProgramCall{fichero, {}, Rutas.RutaTrabajo}
                                                     : ProgramCall{"/bin/sh", {fichero}, Rutas.RutaTrabajo});
    EscribirLog(resultado.ok() ? QString("Iniciado " + fichero)
                               : QString("No se puede iniciar " + resultado.failure));
    return resultado.ok();
}
