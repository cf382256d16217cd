#pragma once
#include <QTimer>
#include <memory>

#include "platform/doors/hook.h"

// A timer of the unattended work. Its handler is a background step (runUnattended). While that runs the timer
// doesn't tick; afterwards it goes on, whatever happened, unless the handler has switched it off.
class Temporizador {
  public:
    Hook<void()> AlVencer = doesNothing;

    bool Activo() const { return activo; }
    int Intervalo() const { return intervalo; }  // milliseconds

    void Ajustar(bool encender, int milisegundos);
    void Encender() { Ajustar(true, intervalo); }
    void Apagar() { Ajustar(false, intervalo); }

  private:
    void apply();
    void expire();

    bool activo = false, running = false;
    int intervalo = 0;
    std::unique_ptr<QTimer> clock;
};

struct TemporizadoresPrograma {
    Temporizador timetqt;       // the automatic cycle
    Temporizador TmrCierre;     // order files and the closing hour
    Temporizador TmrGranTotal;  // the hour of the end of day
};
extern TemporizadoresPrograma Temporizadores;
