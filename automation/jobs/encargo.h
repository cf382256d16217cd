#pragma once
#include <QDate>
#include <QString>

#include "automation/commands/resultado.h"
#include "importcontrol/state/state.h"

// What a job is given. A job that has not done everything lowers `resultado`. An exception and
// Estado.ErrorComunicacion make it a failure anyway.
struct Encargo {
    QString linea;      // the whole command line
    QString parametro;  // of the command's definition, or what follows the action code
    QDate fecha;        // of the totals file; null: not given
    ResultadoTrabajo resultado = ResultadoTrabajo::Hecho;
    bool deComando = true;                  // else a plug-in or a start order has asked for it
    QString respuesta = "000";              // to these
    ExitoImport exitoImport = ImportHecha;  // of the last file of a list
};

// The rights (Permiso) that the same command needs in the main window; a job that does two things needs both.
struct PermisosTrabajo {
    constexpr PermisosTrabajo(int uno) : uno(uno), otro(uno) {}
    constexpr PermisosTrabajo(int uno, int otro) : uno(uno), otro(otro) {}
    int uno, otro;
};

// What stays undone when the program was open and refused the job's command. The next collection makes up for
// a refused one, the main window shows by itself what a send would bring, and nobody misses a window.
enum class ClaseTrabajo { Otra, Cierre, Importacion };  // `Cierre` ends the day or exports

struct Trabajo {
    void (*hacer)(Encargo& encargo);
    PermisosTrabajo permisos;
    MarcaTrabajo marca = MarcaTrabajo::Ninguna;
    ClaseTrabajo clase = ClaseTrabajo::Otra;
    bool conTienda = true;  // else it can run where no shop is chosen
};

// By the number that a command's definition gives, and by the code of a request; null: there is none.
const Trabajo* BuscarAccion(int numero);
const Trabajo* BuscarCodigo(int codigo);

// Commands that are built into the program. They go before the definitions and always end the program.
struct Interruptor {
    bool (*aplica)(const QString& linea);
    Trabajo trabajo;
};
const Interruptor* BuscarInterruptor(const QString& linea);
