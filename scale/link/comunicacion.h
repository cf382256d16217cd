#pragma once
#include "core/state/estado.h"

// Hold one of these during a whole run with the scales. It clears the stop flags, opens the monitor and marks
// the program as busy. When it goes, on whatever way, it closes the connection and enables the monitor's
// button "Salir" again.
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
