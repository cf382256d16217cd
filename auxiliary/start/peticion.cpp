#include "auxiliary/start/peticion.h"

#include "auxiliary/totals/ngt.h"
#include "core/settings/lineas.h"
#include "core/start/fatalerror.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "platform/data/value.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

QStringList leer(QStringList (*lector)(const QString&), const QString& fichero, const char* queja) {
    try {
        return lector(fichero);
    } catch (const FileError& error) {
        writeLog(error.what());
        throw FatalError(queja);
    }
}

}  // namespace

Peticion LeerPeticion() {
    if (!hasMarker("ortalin.tmp")) throw FatalError("This program must be executed by TesselQN");
    const QStringList lineas = leer(readTextLines, besideProgram("ortalin.tmp"), PeticionAjena);
    if (lineas.size() < 7 || !FijarCarpetaNgt(lineas[0])) throw FatalError(PeticionAjena);
    Rutas.RutaTrabajo = programFolder();
    Rutas.RutaBaseDatos = lineas[0];
    Rutas.RutaParametros = lineas[1];
    Parametros.UsuariosActivos = lineas[4].toUpper() == u"Y";
    UsuarioActual.Nombre = Parametros.UsuariosActivos ? lineas[5] : "admin";
    UsuarioActual.SeccionUsuario = Parametros.UsuariosActivos ? NumeroDe(lineas[6]) : 0;
    return {lineas[2].toLower(), lineas[3]};
}

void LeerParametrosAuxiliar() {
    const QStringList valores = leer(LeerValores, Rutas.RutaParametros, "Error accediendo a tesselqn.ini");
    Parametros.IdiomaActual = CodigoIdioma(valores.value(1)).value_or(0);
    // The company, the currency with its decimals and symbol, fixed subsections.
    for (const int numero : {2, 35, 41, 42, 134})
        LeerValor(LineasParametros()[size_t(numero - 1)], Parametros, valores.value(numero));
    Parametros.NombreEmpresa.replace("||", "\r\n");
    Parametros.FamiliasFijas = valores.value(132) == u"1";
}

void CargarTextosAuxiliar() {
    if (!findProgram(besideProgram("tesselmulti.exe")).isEmpty() && hasMarker("tesselmulti.ini"))
        Parametros.IdiomaActual =
            1000 * qint16(NumeroDe(LeerValores(besideProgram("tesselmulti.ini")).value(1)));
    CargarTextosIdioma();
}

int NumeroDe(const QString& texto) { return int(std::clamp<qint64>(Value(texto).whole(), INT_MIN, INT_MAX)); }

int SeccionPermitida() { return Parametros.UsuariosActivos ? UsuarioActual.SeccionUsuario : 0; }
