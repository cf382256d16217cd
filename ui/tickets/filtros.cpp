/*
 * Fills the filter lists and turns what is chosen in them into a FiltroTiquets. Each list has its
 * rows in entradas, in the order shown, so the current index of a box finds the value behind its
 * text. All filling goes through llenar, which keeps the two in step and silences the box.
 */
#include "ui/tickets/filtros.h"

#include "core/texts/textos.h"

void ListasFiltro::cargar(const OpcionesFiltro& opciones) {
    llenarValores(Seccion, opciones.secciones);
    llenarValores(Balanza, opciones.balanzas);
    llenarValores(Cliente, opciones.clientes);
    llenarValores(Vendedor, opciones.vendedores);
    llenarDias(Desde, opciones.dias, true);
    // No days yet, only "all": the caller has to follow with ofrecerHasta once the first date is
    // known.
    llenarDias(Hasta, {}, true);
    Entradas tipos;
    for (const TipoFiltro& tipo : TiposFiltro()) tipos += {tipo.rotulo.text(), {}};
    llenar(Tipo, tipos, 0);
}

void ListasFiltro::ofrecerHasta(const DiasTiquets& dias) {
    // "All" is offered as last day only while the first date stands at "all" too.
    llenarDias(Hasta, dias, !elegida(Desde).valor);
    const qsizetype sigue = entradas[Hasta].indexOf(ultimoDia);
    if (sigue >= 0) return llenar(Hasta, entradas[Hasta], sigue);
    // The day is no longer listed, so it is forgotten and does not come back when a later offer
    // contains it.
    ultimoDia = {};
}

void ListasFiltro::renovar(const OpcionesFiltro& opciones, const DiasTiquets& hasta) {
    Entradas antes;
    // Read before cargar, which replaces the entries and resets each choice.
    for (int lista = 0; lista <= Vendedor; ++lista) antes += elegida(lista);
    cargar(opciones);
    for (int lista = 0; lista <= Vendedor; ++lista) {
        if (lista == Hasta) ofrecerHasta(hasta);  // by the first date, which stands before it
        if (antes[lista].texto.isEmpty() && !antes[lista].valor) continue;  // nothing was
        Entradas nuevas = entradas[lista];
        // A choice that has gone from the options is added at the end, so the filter does not
        // silently widen to "all".
        if (!nuevas.contains(antes[lista])) nuevas += antes[lista];
        llenar(lista, nuevas, nuevas.indexOf(antes[lista]));
    }
}

FiltroTiquets ListasFiltro::filtro() const {
    // A box without a selection has index -1; it counts as the first type, 0.
    return {.seccion = elegida(Seccion).valor,
            .balanza = elegida(Balanza).valor,
            .cliente = elegida(Cliente).valor,
            .vendedor = elegida(Vendedor).valor,
            .desde = elegida(Desde).valor.value_or(Value()).date(),
            .hasta = elegida(Hasta).valor.value_or(Value()).date(),
            .tipo = std::max(0, listas[Tipo].currentIndex())};
}

void ListasFiltro::llenar(int lista, const Entradas& nuevas, qsizetype elegida) {
    QStringList textos;
    for (const Entrada& entrada : nuevas) textos += entrada.texto;
    entradas[lista] = nuevas;
    // Without this, filling would reach the handlers as if somebody had chosen: ultimoDia would be
    // overwritten and a query started.
    const QSignalBlocker callada(listas[lista]);
    listas[lista].fill(textos);
    listas[lista].setCurrentIndex(int(elegida));
}

void ListasFiltro::llenarValores(Lista lista, const Values& suyos) {
    Entradas nuevas{{LeerTextoIdioma(Txt::Todos), {}}};
    for (const Value& valor : suyos) nuevas += {valor.text(), valor};
    llenar(lista, nuevas, 0);
}

void ListasFiltro::llenarDias(Lista lista, const DiasTiquets& dias, bool conTodos) {
    Entradas nuevas;
    if (conTodos) nuevas += {LeerTextoIdioma(Txt::Todos), {}};
    for (const auto& [dia, texto] : dias) nuevas += {texto, Value(dia)};
    // Chooses the last entry: "all" and three days make four, so index 3. With no entries it is
    // -1, no selection.
    llenar(lista, nuevas, nuevas.size() - 1);
}

ListasFiltro::Entrada ListasFiltro::elegida(int lista) const {
    static const Entrada ninguna;
    return entradas[lista].value(listas[lista].currentIndex(), ninguna);
}
