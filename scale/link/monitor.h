#pragma once
#include <QElapsedTimer>
#include <QString>
#include <QStringList>

#include "platform/doors/hook.h"

// The communications monitor: what an exchange with the scales tells about itself, and how the user stops it.
// Exchanges write here and know no window; `frmMonitor` shows it while Visible is set.
enum class Luz { Negra, Roja, Azul };

struct MonitorComunicaciones {
    QStringList Lineas;
    int LineasOlvidadas = 0;    // cleared so far, so that a window knows which lines are new
    QString Texto;              // the status below the lines
    bool Error = false;         // the banner "ERROR DE COMUNICACIONES"
    QString Motivo;             // what failed, in plain words
    bool QuedanTiques = false;  // the last collection or erase left tickets that someone must look at
    double Barra = 0, BarraMaxima = 100;
    bool PuedeDetener = true, PuedeSalir = false;
    bool DetenerVisible = true;  // a job without a user can't be stopped here
    Luz LuzEnvio = Luz::Roja, LuzRecibe = Luz::Azul;
    QElapsedTimer Conectando;  // valid while a connection is made
    QString UltimoContacto;    // "Weylo -> 10:15:00", for the main window
    bool Visible = false;

    // The window's part: opens and closes itself when Visible has changed.
    Hook<void()> AlMostrar = doesNothing;
};
inline MonitorComunicaciones Monitor;

// Every long run begins and ends with these. At first the monitor's button "Detener" is enabled and "Salir"
// is not.
void IniciarMonitor();
void TerminarMonitor();

// For commands that show the monitor without a run of their own.
void MostrarMonitor(bool visible);

void VaciarMonitor();  // its lines
void MostrarDato(const QString& linea);
void MostrarYAnotar(const QString& linea);  // in the log too, whatever LogSistema says
void MostrarInfo(const QString& titulo);
void AvanzarBarraMonitor();
void IniciarBarraMonitor(double maximo);

// "Detener": asks the running exchange to stop at its next record. "Salir": leaves the monitor.
void DetenerMonitor();
void SalirMonitor(bool principalVisible = false);
