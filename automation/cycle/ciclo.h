#pragma once
#include "automation/cycle/hora.h"

// The shop that runs by itself. The timers only call it, and it is given the time.
class Ciclo {
  public:
    enum class Fase { Esperando, Pasada, FinDeDia, Pausa, Cerrando, Detenido };
    Fase fase() const { return actual; }

    // The cycle's own timer: a pending end of day, a pending close, then a pass when its turn has come.
    void tic(const QDateTime& ahora);
    // One second of the pause after the end of day, or of that before the close.
    void segundo(const QDateTime& ahora);

    // They raise the requests that tic() carries out.
    void vigilarCierre(const QDateTime& ahora);    // `export.ord`, `off.ord`, the closing hour
    void vigilarFinDeDia(const QDateTime& ahora);  // `gtotal.ord`, the collection hour
    void mirarHoras(const QDateTime& ahora);

    // The daily plug-in run, when nothing else runs.
    void vigilarPlugin();

  private:
    void seguir(const QDateTime& ahora);
    bool atenderPeticiones(const QDateTime& ahora);
    void contar();
    void pasada();
    void finDeDia();
    void cerrar(const QDateTime& ahora);
    void trabajar(Fase fase, const std::function<void()>& trabajo);
    void pausar(Fase fase, int segundos);
    void pedirFinDeDia(QDate dia);
    void atenderEsperas();

    Fase actual = Fase::Esperando;
    HoraDelDia horaCierre, horaRecogida;
    QDate diaPedido;
    int segundosQuedan = 0;
    bool exportacionEspera = false, pluginEspera = false;  // they came while the cycle was at work
};

// Gives the timers their work, at the end of the start and after each change of the settings, and starts the
// cycle where these ask for it. Hours count from the minute of `desde` on.
void IniciarCiclo(const QDateTime& desde = QDateTime::currentDateTime());
