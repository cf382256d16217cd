/*
 * Takes the request that the main program left, checks it and hands it to TraspasarHist. The order
 * of the steps matters: the request gives the paths, the settings are read from one of them, and
 * the transfer takes its period from the settings. A refusal travels as an exception and becomes a
 * message and ResultadoHist::Detenido at the end.
 */
#include "archiver/orden.h"

#include <QDir>

#include "archiver/registro.h"
#include "core/handoff/peticion.h"
#include "core/settings/lineas.h"
#include "database/archive/historico.h"
#include "platform/files/paths.h"

namespace {

constexpr int lineasDeMas = 5;  // the first one, which is no setting, and those of a newer version
// Places in the list of values, whose entry 0 is no setting: place 76 is valores[76] but
// LineasParametros()[75].
constexpr int lineaVacuno = 5, lineaDias = 76;

void tomarRutas(const PeticionAuxiliar& peticion) {
    // A name without a folder equals its own fileName; it would depend on the directory that the
    // process runs in.
    if (fileName(peticion.baseDatos) == peticion.baseDatos)
        throw Failure("fifo: la base de datos no lleva carpeta");
    Rutas.RutaBaseDatos = peticion.baseDatos;
    Rutas.RutaParametros = peticion.parametros;
}

void crearCarpeta() {
    const QFileInfo carpeta(CarpetaHistorico());
    // exists() follows a link, so one that leads nowhere gets as far as mkdir, fails there and is
    // told apart below. mkdir makes one level: a missing parent folder is an error too.
    if (carpeta.exists() || QDir().mkdir(carpeta.filePath())) return;
    QString causa = u"%1: %2"_qs.arg(carpeta.filePath(), qt_error_string());
    if (carpeta.isSymLink())  // its disk may not be mounted
        causa = u"%1 -> %2: no existe"_qs.arg(carpeta.filePath(), carpeta.symLinkTarget());
    RegistrarError("la carpeta del histórico", causa);
    throw FatalError(causa);
}

// Not LeerParametros(): that rewrites the file and takes the main program's markers away.
void LeerParametrosHist() {
    const QStringList valores =
        ExigirFichero("Error accediendo a rarozuvidad.ini", [] { return LeerValores(Rutas.RutaParametros); });
    if (valores.size() > std::ssize(LineasParametros()) + lineasDeMas)
        throw Failure(Rutas.RutaParametros + u": sobran líneas");
    // Just the two settings that the transfer uses are taken. In a file that is too short value()
    // gives an empty text, and LeerValor judges it.
    for (const int lugar : {lineaVacuno, lineaDias})
        if (const LineaParametros& linea = LineasParametros()[lugar - 1];
            !LeerValor(linea, Parametros, valores.value(lugar)))
            throw Failure(u"%1: valor no válido en \"%2\""_qs.arg(Rutas.RutaParametros, linea.etiqueta));
}

ResultadoHist rechazar(const QString& mensaje) {
    showMessage({.text = mensaje, .icon = Icon::Critical, .title = "dupliva"});
    return ResultadoHist::Detenido;
}

}  // namespace

ResultadoHist ProcesarOrdenHistorico(const AvanceHist& avance) {
    try {
        ReiniciarRegistro();
        const PeticionAuxiliar peticion = LeerPeticion(PeticionDupliva);
        const QString& orden = peticion.orden;
        tomarRutas(peticion);
        crearCarpeta();
        LeerParametrosHist();
        if (orden != u"proctotalhistorico" && orden != u"procsiosi")
            throw Failure(u"Error 1000, orden: " + orden);
        // `procsiosi` archives up to today. The other order ends its period DiasTotales days
        // earlier: with 30, a run on 31 March ends at 1 March.
        return TraspasarHist(orden == u"procsiosi", avance);
    } catch (const FatalError& rechazo) {
        return rechazar(rechazo.what());
    } catch (const std::exception& error) {
        // The cause goes to the log; the user sees the fixed text PeticionAjena instead.
        writeLog(error.what());
        return rechazar(PeticionAjena);
    }
}
