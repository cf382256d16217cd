/*
 * Runs the ticket query behind a window of filter lists, shows the tickets with the lines of the
 * chosen one, and makes reports, a text file and exports from them. A changed filter starts a
 * timer, and the query runs when it fires; sorting queries at once. The result in listados feeds
 * the rows on screen as well as the printed reports and the text file, and leida holds the stamp
 * of the database file it came from. Before a report, ponerAlDia compares that stamp and queries
 * again if the file has changed or a filter change still waits.
 */
#include "ui/tickets/consulta.h"

#include <QScopeGuard>

#include "core/texts/textos.h"
#include "database/archive/consultada.h"
#include "langqn/txt/tickets.h"
#include "platform/forms/inputpause.h"
#include "platform/forms/notation.h"
#include "platform/forms/popup.h"
#include "platform/forms/wrappingbutton.h"
#include "platform/pump/pump.h"
#include "reports/history/exportarrango.h"
#include "reports/paper/ficherotexto.h"
#include "reports/paper/impresos.h"
#include "reports/query/columnas.h"
#include "reports/query/lineas.h"
#include "reports/scale/resumenbalanza.h"
#include "ui/tickets/periodo.h"

namespace {

using namespace notation;

// The index of each CmbFiltro box is its ListasFiltro::Lista value, not its place on screen: Tipo
// is 3 and Desde is 2, yet Tipo stands above Desde. The handlers and ListasFiltro both address the
// boxes by that value.
WindowTable table() {
    using enum ListasFiltro::Lista;
    return {.name = "FrmConsultaTiquets",
            .title = Txt::ConsultaTiquets,
            .resizable = true,
            .body = places({
                label({"Label1", 0}, Txt::Seccion).at(120, 30, 1575, 255),
                combo({"CmbFiltro", Seccion}).at(1800, 0, 1875, 315),
                label({"Label1", 1}, Txt::Balanza).at(120, 390, 1575, 255),
                combo({"CmbFiltro", Balanza}).at(1800, 360, 1875, 315),
                label({"Label1", 2}, Txt::Tipo).at(120, 750, 1695, 255),
                combo({"CmbFiltro", Tipo}).at(1800, 720, 1875, 315),
                label({"Label1", 3}, Txt::DesdeFecha).at(120, 1110, 1695, 255),
                combo({"CmbFiltro", Desde}).at(1800, 1080, 1875, 315),
                label({"Label1", 4}, Txt::HastaFecha).at(120, 1470, 1695, 255),
                combo({"CmbFiltro", Hasta}).at(1800, 1440, 1875, 315),
                label({"Label1", 5}, "Client.").at(120, 1830, 1695, 255),
                combo({"CmbFiltro", Cliente}).at(1800, 1800, 1875, 315),
                label({"Label1", 6}, "Vend.").at(3720, 1830, 735, 255),
                combo({"CmbFiltro", Vendedor}).at(4560, 1800, 1575, 315),
                wrappingButton("Command1", Txt::ListarPorImpresora).at(3720, 0, 2412, 372),
                wrappingButton("Command2", Txt::ResumenImpuestos).at(3720, 480, 2415, 375),
                wrappingButton("Command3", "Resumen impuestos.Datos disponibles Balanza")
                    .at(3720, 960, 2415, 615),
                wrappingButton("CmdExport", Txt::ExportarFicheros + ".").at(8040, 600, 2415, 495),
                wrappingButton("CmdTxtFich", Txt::GenerarFicheroTexto).at(8040, 1320, 2415, 615),
                label("Label2", Txt::Maquinas).at(7440, 120, 1335, 255),
                combo("Combo1", {.entries = {"WeyloQN"}}).disabled().at(9000, 120, 1815, 315),
                rows("Lista").at(0, 2160, 11415, 3615),
                label("Label3", Txt::DetalleTiquetSeleccionado).at(0, 5880, 3855, 255),
                rows("Detalle").at(0, 6120, 11415, 2175),
            })};
}

template <class Fila>
void vaciar(RowsBox& lista, const std::vector<Columna<Fila>>& columnas) {
    QList<RowsBox::Column> cabecera;
    for (const auto& columna : columnas) cabecera.append({columna.rotulo, columna.ancho});
    lista.setColumns(cabecera);
}

}  // namespace

FrmConsultaTiquets::FrmConsultaTiquets() : VentanaConsulta(table(), Band::Low) {
    disposicion.remember();
    combo("Combo1").setCurrentIndex(0);
    on(array<ComboBox>("CmbFiltro"), [this](int lista) { elegido(lista); });
    lectura.setSingleShot(true);
    // While typed keys are still waiting for a list, the query is put off by another 200 ms
    // instead of running on a half-typed choice.
    on(lectura, [this] { typesIntoList() ? lectura.start(200) : consultar(); });
    on(Lista, [this] { Detalle.clear(); });
    on(Lista, &RowsBox::clicked, [this] { mostrarLineas(); });
    on(Lista, &RowsBox::rowActivated, [this] { mostrarLineas(); });
    // Headers count from 0, the sort orders from 1: a click on the first header gives 0 + 1 = 1.
    // The popup menu goes the other way and subtracts 1 to find the heading.
    on(Lista, &RowsBox::headerClicked, [this](int columna) { ordenarPor(columna + 1); });
    on(button("Command1"), [this] {
        // False means that no printer was chosen; the selection then stays where it was.
        if (imprimir(ImprimirListadoTiquets)) quedarEn(Lista.count() - 1);
    });
    on(button("Command2"), [this] { imprimir(ImprimirResumenImpuestos); });
    on(button("Command3"), [this] {
        const InputPause pausa(*this);
        ResumenImpuestosBalanza([this](const Periodo& disponible) { return PedirPeriodo(this, disponible); });
    });
    on(button("CmdExport"), [this] { exportar(); });
    on(button("CmdTxtFich"), [this] { escribirFichero(); });
    // The keyboard's way to the headers.
    setPopupMenu(Lista, [this] {
        PopupMenu menu;
        for (const int columna :
             {PorDia, PorHora, PorNumero, PorSeccion, PorBalanza, PorVendedor, PorCodigoBarras, PorFactura})
            menu.push_back({"mnuOrden", Txt::OrdenarTiquetsPor + ColumnasTiquet()[size_t(columna - 1)].rotulo,
                            [this, columna] { ordenarPor(columna); }});
        return menu;
    });
}

// Headings and bare filter lists come first, so the window has its shape before anything is read
// from the database.
void FrmConsultaTiquets::load() {
    vaciar(Lista, ColumnasTiquet());
    vaciar(Detalle, ColumnasLinea());
    Lista.setEnabled(false);
    filtros.cargar({});
    attempt([this] {
        // Stamped before the options are read. If the file changes between here and consultar, the
        // stamps differ and the options are read again.
        leida = FileStamp(BaseConsultada());
        filtros.cargar(LeerOpcionesFiltro());
        filtros.ofrecerHasta(DiasDesde(filtros.filtro().desde));
        consultar();
    });
}

void FrmConsultaTiquets::unloading(CloseReason) {
    // A query still waiting on the timer must not start once the window is closing.
    lectura.stop();
    attempt(ConsultarTienda);
}

// The next key may go into the list of last days, and a held arrow runs on through the days: what costs time
// waits for both.
void FrmConsultaTiquets::elegido(int lista) {
    lectura.start(combo("CmbFiltro", lista).restsAfter());
    // The last days on offer depend on the first date alone, so only that list refreshes them. It
    // happens at once, ahead of the delayed query, so that the next key finds the right days.
    if (lista == ListasFiltro::Desde) filtros.ofrecerHasta(DiasDesde(filtros.filtro().desde));
}

// It lets no events run: keys and clicks wait, and lose neither their place nor an open list.
void FrmConsultaTiquets::consultar() {
    // Sorting and reports come here directly, perhaps with the timer still running; without this
    // the same query would run a second time.
    lectura.stop();
    Detalle.clear();
    vaciar(Lista, ColumnasTiquet());
    listados = {};
    // Runs on every way out, an exception included: the list can be used only if tickets were
    // read.
    const auto usable = qScopeGuard([this] { Lista.setEnabled(!listados.tiquets.empty()); });
    // Taken before the reading, so that a write during the query leaves a stamp that no longer
    // matches and the next check reads again.
    const FileStamp ahora(BaseConsultada());
    const bool fiable = ahora.willDiffer();
    // leida is emptied here and set again only after a successful query with a reliable stamp. If
    // the query throws, it stays empty, and an empty stamp never equals a real one, so the next
    // ponerAlDia queries anew.
    const bool otrosTiquets = std::exchange(leida, std::nullopt) != ahora;
    if (otrosTiquets) filtros.renovar(LeerOpcionesFiltro(), DiasDesde(filtros.filtro().desde));
    listados = ConsultarTiquets(filtros.filtro(), OrdenLista);
    if (fiable) leida = ahora;
    // The cells are looked up in listados by row whenever their text is asked for, so listados
    // must not change without the rows being set again.
    Lista.setRows(int(listados.tiquets.size()), [this](int fila, int columna) {
        return ColumnasTiquet()[size_t(columna)].texto(*listados.tiquets[size_t(fila)]);
    });
}

// The window stands open while tickets are collected. Reports are made of those that are stored now.
void FrmConsultaTiquets::ponerAlDia() {
    // A running timer means that the filters have moved on and the tickets shown are still those
    // of the earlier choice.
    if (lectura.isActive() || leida != FileStamp(BaseConsultada())) consultar();
}

void FrmConsultaTiquets::ordenarPor(int columna) {
    OrdenLista = columna;
    consultar();
}

void FrmConsultaTiquets::mostrarLineas() {
    Detalle.clear();
    if (Lista.row() < 0) return;
    const LineasTiquet lineas = LeerLineas(*listados.tiquets[size_t(Lista.row())]);
    // The lines are captured by value, because the local list ends with this method while the rows
    // still need their texts.
    Detalle.setRows(int(lineas.size()), [lineas](int fila, int columna) {
        return ColumnasLinea()[size_t(columna)].texto(lineas[size_t(fila)]);
    });
}

// After a report the window stands on the last ticket whose lines it read.
void FrmConsultaTiquets::quedarEn(int fila) {
    if (fila < 0) return;
    Lista.chooseRow(fila);
    mostrarLineas();
}

// Returns false only when no printer is chosen. The printer is asked for before the tickets are
// brought up to date, so those collected while the dialog stood open are in the report.
bool FrmConsultaTiquets::imprimir(void (*informe)(const ListaTiquets&, const PrinterChoice&)) {
    const auto impresora = askPrinter(windowTitle());
    if (!impresora) return false;
    ponerAlDia();
    const InputPause pausa(*this);
    HacerEventos();
    informe(listados, *impresora);
    return true;
}

void FrmConsultaTiquets::escribirFichero() {
    ponerAlDia();
    {
        // The pause ends with this block, before a row is chosen and the message appears.
        const InputPause pausa(*this);
        GenerarFicheroTexto(listados);
    }
    // Steps back over marked tickets. With five rows of which the last two are marked, it passes 4
    // and 3 and stops at 2; if all are marked it ends at -1, which quedarEn ignores.
    int fila = Lista.count() - 1;
    while (fila >= 0 && listados.tiquets[size_t(fila)]->marcado) --fila;
    quedarEn(fila);
    showMessage("OK...");
}

void FrmConsultaTiquets::exportar() {
    const FiltroTiquets filtro = filtros.filtro();
    // A range needs two real days; a list standing at "all" gives a null date and ends here.
    if (!HayListaExportacionRango() || filtro.desde.isNull() || filtro.hasta.isNull())
        return showMessage("No existe definición ficheros a exportar o Fechas no válidas...", Icon::Warning);
    const QStringList puestos = RenglonesFiltro(filtro);
    // Only the two dates reach ExportarRango. Filters that are set would have no effect on the
    // files, so the user has to agree first.
    if (!puestos.isEmpty() && !askYesNo(puestos.join(u'\n') + '\n' + LeerTextoIdioma(Txt::ExportarSinFiltros),
                                        Icon::Warning, false))
        return;
    ponerAlDia();
    const QStringList fallos = [&] {
        const InputPause pausa(*this);
        return ExportarRango(filtro.desde, filtro.hasta);
    }();
    if (fallos.isEmpty()) return showMessage("Ficheros exportados", Icon::Information);
    showMessage(LeerTextoIdioma(Txt::RangoIncompleto) + '\n' + fallos.join(u'\n'), Icon::Warning);
}
