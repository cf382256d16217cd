/*
 * Takes up the main program's request and sets the shared state that the rest of the run reads:
 * Rutas, Parametros, UsuarioActual and Auxiliar. TomarPeticion() has to come first, as
 * LeerParametrosAuxiliar() reads the path it stores. CargarTextosAuxiliar() comes last, as it may
 * replace the language set there.
 */
#include "auxiliary/start/peticion.h"

#include "auxiliary/start/estado.h"
#include "core/settings/lineas.h"
#include "core/shop/grupos.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"

bool FijarCarpetaNgt(const QString& rutaBaseDatos) {
    QString carpeta = rutaBaseDatos.chopped(fileName(rutaBaseDatos).size());
    if (carpeta.size() < 3) return false;
    // C:/Tienda/S/ loses its last two characters and becomes C:/Tienda/; backslashes and a small s
    // count too.
    if (carpeta.right(3).toUpper().replace(u'\\', u'/') == u"/S/") carpeta.chop(2);
    Auxiliar.CarpetaNgt = carpeta;
    return true;
}

PeticionAuxiliar TomarPeticion() {
    const PeticionAuxiliar peticion = LeerPeticion(PeticionOrtalin);
    if (!FijarCarpetaNgt(peticion.baseDatos)) throw FatalError(PeticionAjena);
    Rutas.RutaTrabajo = programFolder();
    Rutas.RutaBaseDatos = peticion.baseDatos;
    Rutas.RutaParametros = peticion.parametros;
    Parametros.UsuariosActivos = peticion.usuariosActivos;
    // With users switched off the run goes as admin with section 0, whatever the request names.
    UsuarioActual.Nombre = peticion.usuariosActivos ? peticion.usuario : "admin";
    UsuarioActual.SeccionUsuario = peticion.usuariosActivos ? peticion.seccionUsuario : 0;
    return peticion;
}

void LeerParametrosAuxiliar() {
    const QStringList valores =
        ExigirFichero("Error accediendo a tesselqn.ini", [] { return LeerValores(Rutas.RutaParametros); });
    Parametros.IdiomaActual = CodigoIdioma(valores.value(1)).value_or(0);
    // The company, the currency with its decimals and symbol, fixed subsections.
    for (const int numero : {2, 35, 41, 42, 134})
        LeerValor(LineasParametros()[size_t(numero - 1)], Parametros, valores.value(numero));
    Parametros.NombreEmpresa.replace("||", "\r\n");
    Parametros.FamiliasFijas = valores.value(132) == u"1";
}

void CargarTextosAuxiliar() {
    // The launcher's number is turned into thousands: 3 gives 1000 * 3 = 3000.
    if (HayLanzadorTiendas() && hasMarker("tesselmulti.ini"))
        Parametros.IdiomaActual =
            1000 * qint16(NumeroDe(LeerValores(besideProgram("tesselmulti.ini")).value(1)));
    CargarTextosIdioma();
}
