/*
 * Fills the filter lists of the totals window and reads back what is chosen. `valores` holds the
 * value behind each entry at the same index as its text, so lists must be filled through llenar.
 * cargar sets up the lists of a kind, and seguir refills those that depend on another one: the end
 * of the period on its start, family and plu on the counter.
 */
#include "auxiliary/windows/filtros.h"

#include "core/state/mostradorusuario.h"
#include "core/texts/tiposventa.h"

namespace {
const Values sinFiltro{Value()};  // the entry "all"
}

ListasFiltroTotales::ListasFiltroTotales(const Window& ventana)
    : listas(ventana.array<ComboBox>("CmbFiltro")), rotulos(ventana.array<Label>("LblFiltro")) {
    for (const auto& [lugar, lista] : listas) {
        // Else each of ten thousand codes is measured, and the open list is as high as the screen.
        lista.setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
        lista.setStyleSheet("combobox-popup: 0");
        lista.setMaxVisibleItems(20);
    }
    listas[FiltroDesde].unlistedDay = UnlistedDay::IsTheNext;
    listas[FiltroHasta].unlistedDay = UnlistedDay::IsThePrevious;
    // Remembers the chosen end, so that seguir can find it again after a new start has refilled
    // the list.
    QObject::connect(&listas[FiltroHasta], &ComboBox::currentIndexChanged,
                     [this] { ultimoDia = elegidos()[FiltroHasta]; });
}

void ListasFiltroTotales::limpiar() {
    tipo.reset();
    ultimoDia = {};
    for (const auto& [lugar, lista] : listas) {
        // The list of sale types has no entry "all", here as in cargar.
        llenar(lugar, lugar == FiltroModo ? Values() : sinFiltro);
        lista.hide();
        rotulos[lugar].hide();
    }
}

void ListasFiltroTotales::cargar(TipoTotales nuevo) {
    // Old choices are put back only if the kind is the same as before. They must be read before
    // the lists are refilled.
    const bool yaEstaban = std::exchange(tipo, nuevo) == nuevo;
    const auto antes = elegidos();
    const QList<FiltroTotales> suyos = ClaseDe(nuevo).filtros;
    for (const FiltroTotales& filtro : suyos) {
        const int lugar = filtro.lugar;
        if (lugar == FiltroModo) {
            Values modos = ValoresFiltro(filtro.Campo);
            modos.removeIf([](const Value& modo) { return NombreTipoVenta(modo.whole()).isEmpty(); });
            llenar(lugar, modos);
        } else if (lugar == FiltroHasta) {
            // Built from the start days, so FiltroDesde has to come earlier among the kind's
            // filters.
            seguir(FiltroDesde);
        } else if (lugar == FiltroSeccion && MostradorUsuario() != 0) {
            llenar(lugar, {MostradorUsuario()});
        } else {
            llenar(lugar, sinFiltro + ValoresFiltro(filtro.Campo));
        }
        rotulos[lugar].setText(filtro.rotulo.text());
        rotulos[lugar].show();
        listas[lugar].show();
    }
    if (tipo == TipoTotales::Articulos) elegir(FiltroHasta, valores[FiltroHasta].size() - 1);
    if (!yaEstaban) return;
    for (const FiltroTotales& filtro : suyos) {
        const Value& elegido = antes[size_t(filtro.lugar)];
        const Values& presentes = valores[size_t(filtro.lugar)];
        // Also one that no row has any more: all in its place would be another question. The newest day stays
        // last.
        if (!elegido.isNull() && !presentes.contains(elegido))
            llenar(filtro.lugar, presentes.first(std::min<qsizetype>(1, presentes.size())) + Values{elegido} +
                                     presentes.mid(1));
        // `presentes` refers to `valores` and so already shows an entry just added. What is not
        // found falls back to entry 0.
        elegir(filtro.lugar, std::max<qsizetype>(0, presentes.indexOf(elegido)));
        if (!elegido.isNull()) seguir(filtro.lugar);
    }
}

void ListasFiltroTotales::seguir(int lugar) {
    if (lugar == FiltroDesde) {
        // Entry 0 is "all", hence at least 1. With five days and the third chosen as start, the
        // end offers "all" and days 3 to 5. An earlier end that is gone becomes "all".
        llenar(FiltroHasta,
               sinFiltro + valores[FiltroDesde].mid(std::max(1, listas[FiltroDesde].currentIndex())));
        elegir(FiltroHasta, std::max<qsizetype>(0, valores[FiltroHasta].indexOf(ultimoDia)));
        ultimoDia = elegidos()[FiltroHasta];
    }
    if (lugar == FiltroSeccion && tipo == TipoTotales::Articulos) {
        const Value seccion = elegidos()[FiltroSeccion];
        llenar(FiltroFamilia, sinFiltro + ValoresFiltro("codi_fam", seccion));
        llenar(FiltroPlu, sinFiltro + ValoresFiltro("plu", seccion));
    }
}

void ListasFiltroTotales::cerrarPeriodo() {
    // Fewer than two entries means that there is no day beside "all".
    if (valores[FiltroDesde].size() < 2) return;
    // From the oldest day on the second list holds the same days, so its choice stays.
    if (elegidos()[FiltroDesde].isNull()) elegir(FiltroDesde, 1);
    if (elegidos()[FiltroHasta].isNull()) elegir(FiltroHasta, valores[FiltroHasta].size() - 1);
}

std::array<Value, MaxFiltros> ListasFiltroTotales::elegidos() const {
    std::array<Value, MaxFiltros> todos;
    // An empty list has index -1, for which `value` gives null: no filter.
    for (const auto& [lugar, lista] : listas)
        todos[size_t(lugar)] = valores[size_t(lugar)].value(lista.currentIndex());
    return todos;
}

void ListasFiltroTotales::llenar(int lugar, const Values& nuevos) {
    QStringList textos;
    for (const Value& valor : nuevos)
        textos.append(valor.isNull() ? u'(' + LeerTextoIdioma(Txt::Todos) + u')' : TextoFiltro(lugar, valor));
    valores[size_t(lugar)] = nuevos;
    // Without this, refilling the end of the period would overwrite `ultimoDia` while seguir still
    // needs it.
    const QSignalBlocker callada(listas[lugar]);
    listas[lugar].fill(textos);
    listas[lugar].setCurrentIndex(0);
}

void ListasFiltroTotales::elegir(int lugar, qsizetype entrada) {
    const QSignalBlocker callada(listas[lugar]);
    listas[lugar].setCurrentIndex(int(entrada));
}
