#pragma once
#include <QTimer>
#include <memory>

#include "platform/doors/hook.h"

// A timer that starts unattended work. Its handler is a background task (platform/pump/backgroundtask.h) and
// asks nobody. The timer doesn't tick while its handler runs. Afterwards it goes on, also after an error,
// unless it was switched off. TESSELQN_TIMER_SPEED=100 in the environment makes all of these timers that much
// faster, to rehearse weeks.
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
    Temporizador TmrPausa;      // the seconds of the cycle's pauses
    Temporizador TmrPlugin;     // the daily plug-in run
};
extern TemporizadoresPrograma Temporizadores;
