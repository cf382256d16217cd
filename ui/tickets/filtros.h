#pragma once
#include "platform/forms/window.h"
#include "reports/query/filtro.h"

// The seven drop-down lists that narrow the ticket query.
class ListasFiltro {
  public:
    enum Lista { Seccion, Balanza, Desde, Tipo, Hasta, Cliente, Vendedor };

    explicit ListasFiltro(const Controls<ComboBox>& listas) : listas(listas) {}

    // These two signal no change.
    void cargar(const OpcionesFiltro& opciones);  // all stand at "all", but the first date at the newest day
    void ofrecerHasta(const DiasTiquets& dias);   // the last of them is chosen

    FiltroTiquets filtro() const;

  private:
    void llenar(Lista lista, const QStringList& textos, int elegido);
    void llenarValores(Lista lista, const Values& suyos);
    void llenarDias(Lista lista, const DiasTiquets& dias, bool conTodos);
    std::optional<Value> elegido(Lista lista) const;

    const Controls<ComboBox> listas;
    QList<std::optional<Value>> valores[Vendedor + 1];  // of each entry; "all" has none
};
