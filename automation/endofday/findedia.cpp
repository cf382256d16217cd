#include "automation/endofday/findedia.h"

#include <QFileInfo>

#include "admin/backup/copias.h"
#include "automation/endofday/plantillas.h"
#include "core/log/log.h"
#include "core/settings/preferencias.h"
#include "core/shop/basedatos.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/fatalerror.h"
#include "core/state/parametros.h"
#include "core/state/ventana.h"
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

// What stands in red on the main window. Any process may leave it.
constexpr const char* preferencia = "FINDEDIA";
enum { Fallo = 1, SinCerrar, SinImportar, FalloFicheros };

void guardar(int indice, const QString& texto) {
    if (texto != LeerPreferencia(preferencia, indice)) GuardarPreferencia(preferencia, indice, texto);
}

// The commands that were not done are in two lists, each with the time of its first refusal.
constexpr auto diaYHora = u"dd/MM/yyyy HH:mm";

QStringList comandosDe(const QString& lista) { return lista.split(", ", Qt::SkipEmptyParts); }

void cambiarSinHacer(int lista, const QString& comando, bool falta) {
    const QString nombre = comando.simplified().toUpper().remove(u',') + u' ';
    CambiarPreferencia(preferencia, lista, [&](const QString& antes) {
        QStringList comandos = comandosDe(antes);
        const auto es = [&](const QString& uno) { return uno.startsWith(nombre); };
        if (!falta) {
            comandos.removeIf(es);
        } else if (std::ranges::none_of(comandos, es)) {
            comandos << nombre + u'(' + QDateTime::currentDateTime().toString(diaYHora) + u')';
        }
        return comandos.join(", ");
    });
}

QString comandosSinHacer(const QStringList& guardado) {
    constexpr int unaHora = 3600;
    QStringList comandos = comandosDe(guardado[SinCerrar]);
    for (const QString& uno : comandosDe(guardado[SinImportar])) {
        const auto desde = QDateTime::fromString(uno.section(u'(', -1).chopped(1), diaYHora);
        if (desde.secsTo(QDateTime::currentDateTime()) >= unaHora) comandos << uno;
    }
    return comandos.isEmpty() ? QString() : LeerTextoIdioma(Txt::ComandosSinHacer).arg(comandos.join(", "));
}

}  // namespace

void LeerFalloFinDeDia() {
    const QStringList guardado = LeerPreferencias(preferencia, FalloFicheros);
    // The line has room for some days. A long list of them comes last.
    QStringList fallos{comandosSinHacer(guardado), guardado[FalloFicheros], guardado[Fallo]};
    fallos.removeAll(QString());
    Ventana.FalloFinDeDia = fallos.join(". ");
}

void AnotarSinHacer(const QString& comando, bool importa) {
    cambiarSinHacer(importa ? SinImportar : SinCerrar, comando, true);
}

void AnotarHecho(const QString& comando) {
    for (const int lista : {SinCerrar, SinImportar})
        if (!LeerPreferencia(preferencia, lista).isEmpty()) cambiarSinHacer(lista, comando, false);
}

QStringList AnotarFinDeDia(const QStringList& fallidos, QDate dia, AlcanceFinDeDia alcance) {
    QStringList otros;
    const auto error = runUnattended("end_day.ini", [&] {
        const QString aviso = FicherosIncompletos(dia);
        if (aviso.isEmpty() || fallidos.contains(aviso)) return;
        EscribirLog("end_day.ini: " + aviso);
        otros << aviso;
    });
    if (error && !fallidos.contains("end_day.ini")) otros << "end_day.ini";
    const QStringList todos = fallidos + otros;
    const QString hora = QDateTime::currentDateTime().toString(u"dd/MM HH:mm");
    const QString fallo = todos.isEmpty() ? QString() : hora + " Fin de día con errores: " + todos.join(", ");
    if (alcance == AlcanceFinDeDia::Entero) {
        guardar(Fallo, fallo);
        guardar(FalloFicheros, {});
        if (fallidos.isEmpty()) guardar(SinCerrar, {});
    } else {
        guardar(FalloFicheros, fallo);
    }
    LeerFalloFinDeDia();
    if (!error) runUnattended("end_day.ini", [&] { DarPorAvisados(AbrirBaseDatos(), dia); });
    return otros;
}

ResultadoFinDeDia QB_FinDeDia(bool lBorrado, QDate dia) {
    const SistemaOcupado ocupado;
    QStringList fallidos;
    std::exception_ptr fatal;
    const auto paso = [&](const QString& nombre, const std::function<void()>& trabajo) {
        try {
            trabajo();
        } catch (const std::exception& error) {
            EscribirLog(u"Error en %1: %2"_qs.arg(nombre, QString::fromUtf8(error.what())));
            fallidos << nombre;
            if (!fatal && dynamic_cast<const FatalError*>(&error)) fatal = std::current_exception();
        }
    };
    const QString copia = LeerTextoIdioma(Txt::CopiasSeguridad), guion = "end_day.bat";
    paso("QB_RecogerTotales", [&] { QB_RecogerTotales(lBorrado); });
    const bool recogido = Estado.ErrorComunicacion == 0 && !Monitor.QuedanTiques;
    paso("RefrescarGrafico", Areas.RefrescarGrafico);
    paso("end_day.ini", [&] { fallidos << ExportarFinDeDia(false, dia); });
    if (lBorrado && AlguienLeeTotales())
        paso("totales.dat", [&] { fallidos << EscribirTotalesDat(false, dia, {}, dia).fallidos; });
    if (Parametros.BackupTrasTotales)
        paso(copia, [&] {
            if (Realizar_Backup(false) != CopiaHecha) fallidos << copia;
        });
    if (lBorrado)
        paso(guion, [&] {
            if (!EjecutarEndDay()) fallidos << guion;
        });
    if (lBorrado)
        fallidos << AnotarFinDeDia(
            recogido ? fallidos : QStringList(LeerTextoIdioma(Txt::PasoRecogida)) + fallidos, dia);
    if (fatal) std::rethrow_exception(fatal);
    return {fallidos};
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
