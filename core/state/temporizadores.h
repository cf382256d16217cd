#pragma once
#include <QTimer>
#include <functional>
#include <memory>

// A timer of the unattended work. While its handler runs it doesn't tick; afterwards it goes on, whatever
// happened, unless the handler has switched it off.
class Temporizador {
  public:
    std::function<void()> AlVencer;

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
inline TemporizadoresPrograma Temporizadores;
