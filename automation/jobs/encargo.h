#pragma once
#include <QDate>
#include <QString>

#include "automation/jobs/resultado.h"

// What a job gets, and what it may lower: an exception and Estado.ErrorComunicacion make it a failure anyway.
struct Encargo {
    QString linea;      // the whole command line
    QString parametro;  // of the command's definition
    QDate fecha;        // of the totals file; null: not given
    ResultadoTrabajo resultado = ResultadoTrabajo::Hecho;
};

enum class MarcaTrabajo { Ninguna, Envio, Recepcion };

// The rights (Derecho) that the same command needs in the main window; a job that does two things needs both.
struct PermisosTrabajo {
    constexpr PermisosTrabajo(int uno) : uno(uno), otro(uno) {}
    constexpr PermisosTrabajo(int uno, int otro) : uno(uno), otro(otro) {}
    int uno, otro;
};

struct Trabajo {
    void (*hacer)(Encargo& encargo);
    PermisosTrabajo permisos;
    MarcaTrabajo marca = MarcaTrabajo::Ninguna;
};

// The numbered actions of the command definitions; null: there is none of this number.
const Trabajo* BuscarAccion(int numero);

// Commands that are built into the program. They go before the definitions and always end the program.
struct Interruptor {
    bool (*aplica)(const QString& linea);
    Trabajo trabajo;
};
const Interruptor* BuscarInterruptor(const QString& linea);
