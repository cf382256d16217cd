#pragma once
#include "core/state/fatalerror.h"
#include "platform/files/textfile.h"

// The request that the main program leaves for a companion: a file of seven lines, in this order.
struct PeticionAuxiliar {
    QString baseDatos, parametros;  // full paths
    QString orden;                  // read in lower case
    QString argumento;
    bool usuariosActivos = false;  // the user counts only then
    QString usuario;
    int seccionUsuario = 0;
};

// Their names beside the program.
inline constexpr char PeticionOrtalin[] = "ortalin.tmp";
inline constexpr char PeticionDupliva[] = "fifo";

// The argument of a companion that is started where nobody is asked: a message box of its own would hold the
// work.
inline constexpr char SinNadie[] = "/unattended";

// What a companion says when it has no request, and when it can't use the one that it has.
inline constexpr char SinPeticion[] = "This program must be executed by TesselQN";
inline constexpr char PeticionAjena[] = "Este programa sólo puede ser ejecutado desde TesselQN";

// It names a user without a password, so only its owner can read it. FileError
void EscribirPeticion(const QString& nombre, const PeticionAuxiliar& peticion);

// FatalError with one of the two texts when it is missing, or unreadable or short.
PeticionAuxiliar LeerPeticion(const QString& nombre);

// The number at the start of a text, rounded to a whole one.
int NumeroDe(const QString& texto);

// For a companion's work on a file that it can't do without: the log gets the reason of a failure, and the
// run ends with this text.
template <class Trabajo>
auto ExigirFichero(const char* aviso, const Trabajo& trabajo) {
    try {
        return trabajo();
    } catch (const FileError& error) {
        writeLog(error.what());
        throw FatalError(aviso);
    }
}
