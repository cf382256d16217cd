#pragma once
#include <functional>

#include "platform/data/database.h"
#include "platform/link/scaledatabase.h"

// Runs one step of a send on the shop database. An error ends the step; it is logged under its name, shown on
// the monitor and kept in Estado.ErrorComunicacion.
void pasoEnvio(const char* nombre, const std::function<void(const Database& tienda)>& trabajo);

// Writes one row. False: the scale refuses the row, or it can't be brought into the form that the scale
// needs. That is logged with `que`; the send goes on, and ends as failed. An error that concerns more than
// this row is thrown.
bool enviarFila(const QString& que, const std::function<void()>& escribir);

// False: another row already has what this scale keeps one row for.
bool cabe(const std::function<void()>& escribir);

// The same report for something larger that the send can do without.
void anotarRechazo(const QString& que, const ServerError& error);
void anotarRechazo(const QString& que, const QString& motivo);

// Something wrong that the scale takes all the same: the send goes on, and ends as failed with it.
void anotarFallo(const QString& motivo);
QString tomarFallo();

int cuantosRechazos();
bool todosDelDato();  // whatever was refused would be so again: its data are to blame, not the scale's state
int tomarRechazos();  // and begins to count anew

// Rows written between its beginning and confirmar() reach the scale together, where its tables know
// transactions; otherwise each one by itself.
class GrupoBalanza {
  public:
    GrupoBalanza();
    ~GrupoBalanza();
    GrupoBalanza(const GrupoBalanza&) = delete;
    void confirmar();

  private:
    bool abierto = true;
};
