#include "archiver/orden.h"

#include <QDir>

#include "archiver/registro.h"
#include "core/settings/lineas.h"
#include "database/archive/historico.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

constexpr int lineasPeticion = 7, maximoLineasParametros = 151;
constexpr int lineaVacuno = 5, lineaDias = 76;

// A refusal with a message of its own.
struct Rechazo {
    const char* mensaje;
};

[[noreturn]] void fallar(const QString& causa) { throw std::runtime_error(causa.toStdString()); }

// Sets the two paths; gives the order.
QString leerPeticion() {
    if (!hasMarker("fifo")) throw Rechazo{"This program must be executed by TesselQN"};
    const QStringList lineas = readTextLines(besideProgram("fifo"));
    if (lineas.size() < lineasPeticion) fallar("fifo: faltan líneas");
    if (fileName(lineas[0]) == lineas[0]) fallar("fifo: la base de datos no lleva carpeta");
    Rutas.RutaBaseDatos = lineas[0];
    Rutas.RutaParametros = lineas[1];
    return lineas[2].toLower();
}

void crearCarpeta() {
    const QString carpeta = CarpetaHistorico();
    if (QFileInfo::exists(carpeta) || QDir().mkdir(carpeta)) return;
    const QString causa = u"%1: %2"_qs.arg(carpeta, qt_error_string());
    RegistrarError("la carpeta del histórico", causa);
    fallar(causa);
}

// Not LeerParametros(): that rewrites the file and takes the main program's markers away.
void LeerParametrosHist() {
    QStringList valores;
    try {
        valores = LeerValores(Rutas.RutaParametros);
    } catch (const FileError& error) {
        writeLog(error.what());
        throw Rechazo{"Error accediendo a rarozuvidad.ini"};
    }
    if (valores.size() > maximoLineasParametros) fallar(Rutas.RutaParametros + u": sobran líneas");
    for (const int lugar : {lineaVacuno, lineaDias})
        if (const LineaParametros& linea = LineasParametros()[lugar - 1];
            !LeerValor(linea, Parametros, valores.value(lugar)))
            fallar(u"%1: valor no válido en \"%2\""_qs.arg(Rutas.RutaParametros, linea.etiqueta));
}

ResultadoHist rechazar(const QString& mensaje) {
    showMessage({.text = mensaje, .icon = Icon::Critical, .title = "dupliva"});
    return ResultadoHist::Detenido;
}

}  // namespace

ResultadoHist ProcesarOrdenHistorico(const AvanceHist& avance) {
    try {
        ReiniciarRegistro();
        const QString orden = leerPeticion();
        crearCarpeta();
        LeerParametrosHist();
        if (orden != u"proctotalhistorico" && orden != u"procsiosi") fallar(u"Error 1000, orden: " + orden);
        return TraspasarHist(orden == u"procsiosi", avance);
    } catch (const Rechazo& rechazo) {
        return rechazar(rechazo.mensaje);
    } catch (const std::exception& error) {
        writeLog(error.what());
        return rechazar("Este programa sólo puede ser ejecutado desde TesselQN");
    }
}
