#include "ui/tickets/filtros.h"

#include "core/texts/textos.h"

void ListasFiltro::cargar(const OpcionesFiltro& opciones) {
    llenarValores(Seccion, opciones.secciones);
    llenarValores(Balanza, opciones.balanzas);
    llenarValores(Cliente, opciones.clientes);
    llenarValores(Vendedor, opciones.vendedores);
    llenarDias(Desde, opciones.dias, true);
    llenarDias(Hasta, {}, true);
    QStringList tipos;
    for (const TipoFiltro& tipo : TiposFiltro()) tipos += tipo.rotulo.text();
    llenar(Tipo, tipos, 0);
}

void ListasFiltro::ofrecerHasta(const DiasTiquets& dias) { llenarDias(Hasta, dias, !elegido(Desde)); }

FiltroTiquets ListasFiltro::filtro() const {
    return {.seccion = elegido(Seccion),
            .balanza = elegido(Balanza),
            .cliente = elegido(Cliente),
            .vendedor = elegido(Vendedor),
            .desde = elegido(Desde).value_or(Value()).date(),
            .hasta = elegido(Hasta).value_or(Value()).date(),
            .tipo = std::max(0, listas[Tipo].currentIndex())};
}

void ListasFiltro::llenar(Lista lista, const QStringList& textos, int elegido) {
    const QSignalBlocker callada(listas[lista]);
    listas[lista].fill(textos);
    listas[lista].setCurrentIndex(elegido);
}

void ListasFiltro::llenarValores(Lista lista, const Values& suyos) {
    QStringList textos{LeerTextoIdioma(Txt::Todos)};
    valores[lista] = {std::nullopt};
    for (const Value& valor : suyos) {
        textos += valor.text();
        valores[lista].append(valor);
    }
    llenar(lista, textos, 0);
}

void ListasFiltro::llenarDias(Lista lista, const DiasTiquets& dias, bool conTodos) {
    QStringList textos;
    valores[lista].clear();
    if (conTodos) {
        textos += LeerTextoIdioma(Txt::Todos);
        valores[lista].append(std::nullopt);
    }
    for (const auto& [dia, texto] : dias) {
        textos += texto;
        valores[lista].append(Value(dia));
    }
    llenar(lista, textos, int(textos.size()) - 1);
}

std::optional<Value> ListasFiltro::elegido(Lista lista) const {
    return valores[lista].value(listas[lista].currentIndex());
}
