#pragma once
#include "core/state/estado.h"

// Frame of a run with the scales: hold one from the start to the end. It clears the stop flags, opens the
// monitor and marks the program busy; on every way out it ends the connection and gives "Salir" back.
class ComunicacionBalanza {
  public:
    ComunicacionBalanza();
    ~ComunicacionBalanza();
    ComunicacionBalanza(const ComunicacionBalanza&) = delete;

    // False as soon as an error or the user asks for the end: test it between steps and records.
    static bool sigue() { return Estado.ErrorComunicacion == 0 && !Estado.DetenerComunicacion; }
    static bool enCurso() { return abiertas > 0; }  // for handlers, which may run in the events of one

  private:
    static inline int abiertas = 0;
    const SistemaOcupado ocupado;
};
