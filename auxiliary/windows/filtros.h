#pragma once
#include "auxiliary/totals/consulta.h"
#include "platform/forms/window.h"

// The filter lists of the totals browser. What is chosen here by the program raises no handler.
class ListasFiltroTotales {
  public:
    explicit ListasFiltroTotales(const Window& ventana);

    void limpiar();
    void cargar(TipoTotales tipo);  // from the work table. After limpiar() nothing is chosen, else it stays
    void seguir(int lugar);         // the lists that depend on one whose choice has changed
    void cerrarPeriodo();           // the oldest and the newest day in place of "all"

    bool hayModos() const { return !valores[FiltroModo].isEmpty(); }
    std::array<Value, MaxFiltros> elegidos() const;

    const Controls<ComboBox> listas;

  private:
    void llenar(int lugar, const Values& nuevos);
    void elegir(int lugar, qsizetype entrada);

    const Controls<Label> rotulos;
    std::array<Values, MaxFiltros> valores;  // one for each entry; null for "all"
    std::optional<TipoTotales> tipo;
    Value ultimoDia;  // that somebody has chosen
};
