#pragma once
#include "automation/cycle/hora.h"

// The automatic cycle. Timers call it and tell it the time, so a test can do the same.
class Ciclo {
  public:
    enum class Fase { Esperando, Pasada, FinDeDia, Pausa, Cerrando, Detenido };
    Fase fase() const { return actual; }

    // For the cycle's own timer. Does what is due: an end of day that was asked for, closing the program, or
    // a pass when its turn has come.
    void tic(const QDateTime& ahora);
    // For each second of the pause after the end of day, and of the one before the program closes.
    void segundo(const QDateTime& ahora);

    // These only note what is asked for; tic() does it.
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
    void mostrarPausa(int segundos);
    void pedirFinDeDia(QDate dia);
    void atenderEsperas();

    Fase actual = Fase::Esperando;
    bool recienIniciado = true;  // then all changes that wait are new
    HoraDelDia horaCierre, horaRecogida;
    QDate diaPedido;
    bool cierreOrdenado = false;
    bool cierreAnotado = true;  // an earlier run may have left the note
    int segundosQuedan = 0;
    bool exportacionEspera = false, pluginEspera = false;  // they came while the cycle was busy
};

// Connects the timers with the cycle. Call it at the end of the program's start and after each change of the
// settings; it starts the cycle if these ask for it. An hour that was reached before the minute of `desde`
// doesn't count.
void IniciarCiclo(const QDateTime& desde = QDateTime::currentDateTime());
