#pragma once
#include "platform/forms/window.h"
#include "reports/query/filtro.h"

// The seven drop-down lists that narrow the ticket query.
class ListasFiltro {
  public:
    enum Lista { Seccion, Balanza, Desde, Tipo, Hasta, Cliente, Vendedor };

    explicit ListasFiltro(const Controls<ComboBox>& listas) : listas(listas) {
        listas[Desde].unlistedDay = UnlistedDay::IsTheNext;
        listas[Hasta].unlistedDay = UnlistedDay::IsThePrevious;
        QObject::connect(&listas[Hasta], &ComboBox::currentIndexChanged,
                         [this] { ultimoDia = elegida(Hasta); });
    }

    // These signal no change.
    void cargar(const OpcionesFiltro& opciones);  // all stand at "all", but the first date at the newest day
    // What somebody has chosen there stays as long as it is listed, else the newest day is chosen.
    void ofrecerHasta(const DiasTiquets& dias);
    // What is chosen stays, even where the last such ticket has gone.
    void renovar(const OpcionesFiltro& opciones, const DiasTiquets& hasta);

    FiltroTiquets filtro() const;

  private:
    struct Entrada {
        QString texto;
        std::optional<Value> valor;  // "all" has none
        bool operator==(const Entrada&) const = default;
    };
    using Entradas = QList<Entrada>;

    void llenar(int lista, const Entradas& nuevas, qsizetype elegida);
    void llenarValores(Lista lista, const Values& suyos);
    void llenarDias(Lista lista, const DiasTiquets& dias, bool conTodos);
    Entrada elegida(int lista) const;

    const Controls<ComboBox> listas;
    Entradas entradas[Vendedor + 1];
    Entrada ultimoDia;  // that somebody has chosen
};
