#include "core/handoff/peticion.h"

#include <climits>

#include "platform/files/pathlines.h"
#include "platform/files/paths.h"
#include "platform/text/numbers.h"

int NumeroDe(const QString& texto) {
    return int(qBound<double>(INT_MIN, roundHalfEven(leadingNumber(texto)), INT_MAX));
}

void EscribirPeticion(const QString& nombre, const PeticionAuxiliar& peticion) {
    replacePathLines(
        besideProgram(nombre),
        {peticion.baseDatos, peticion.parametros, peticion.orden, peticion.argumento,
         peticion.usuariosActivos ? "Y" : "N", peticion.usuario, u" %1 "_qs.arg(peticion.seccionUsuario)},
        true);
}

PeticionAuxiliar LeerPeticion(const QString& nombre) {
    constexpr int lineas = 7;
    const QString ruta = besideProgram(nombre);
    if (!isPlainFile(ruta)) throw FatalError(SinPeticion);
    return ExigirFichero(PeticionAjena, [&]() -> PeticionAuxiliar {
        const QStringList linea = readTextLines(ruta);
        if (linea.size() < lineas) throw FileError(ruta, "faltan líneas");
        return {.baseDatos = linea[0],
                .parametros = linea[1],
                .orden = linea[2].toLower(),
                .argumento = linea[3],
                .usuariosActivos = linea[4].toUpper() == u"Y",
                .usuario = linea[5],
                .seccionUsuario = NumeroDe(linea[6])};
    });
}
