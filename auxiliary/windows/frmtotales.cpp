/*
 * Lets the user browse the grand totals by type, filters and sort column, and prints them. A
 * change of any of these ends in trasLaCortina, which covers and empties the list, runs the
 * reading steps and uncovers it with its sums. The steps keep one order: leerTotales brings the
 * work table and the filters up to date, then RellenarLista queries with seleccion(). Changing a
 * filter only starts the timer lectura, which refreshes once the typing has stopped.
 */
#include "auxiliary/windows/frmtotales.h"

#include <QScreen>

#include "auxiliary/start/estado.h"
#include "auxiliary/totals/ficherostot.h"
#include "auxiliary/totals/ngt.h"
#include "auxiliary/windows/frmngt.h"
#include "auxiliary/windows/mostrar.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/forms/inputpause.h"
#include "platform/forms/notation.h"
#include "platform/text/failure.h"

namespace {

using namespace notation;

// The pairs of caption and sum start hidden and without a place, since the columns are known only
// when a type is chosen.
Control bandaDeSumas() {
    Row partes = {note("Label3", "TOTAL:").bold().points(12).at(120, 0, 1212, 732)};
    for (int par = 0; par < MaxSumas; ++par) {
        partes.push_back(note({"LblDesc", par}).hidden());
        partes.push_back(note({"LblTot", par}).bold().hidden());
    }
    return panel("Shape1", places(partes));
}

WindowTable table() {
    // The entries of CmbTipo must stand in the order of TipoTotales: cargarTipo casts the index to
    // the type, and elegir casts it back.
    Row controles = {
        label("Label1", Txt::TotalesPor).at(1920, 45, 1572, 360),
        combo("CmbTipo",
              {.entries = {Txt::Secciones, Txt::Articulos, Txt::Vendedores, Txt::Secciones + "-N.G.T."}})
            .at(3600, 45, 1920, 360),
        button("Command3", "N.G.T.").hidden().at(5640, 45, 1335, 360),
    };
    // Each filter takes 720 units, its list 270 below its label: for i = 2 the label is at 1620
    // and the list at 1890.
    for (int i = 0; i < MaxFiltros; ++i) {
        controles.push_back(label({"LblFiltro", i}).hidden().at(120, 180 + 720 * i, 1695, 270));
        controles.push_back(combo({"CmbFiltro", i}).hidden().at(120, 450 + 720 * i, 1695, 360));
    }
    // Cortina has the same rectangle as Lista and comes after it, so it can cover the rows
    // exactly.
    controles.insert(controles.end(),
                     {
                         rows("Lista").at(1920, 450, 7332, 5670),
                         panel("Cortina", places({note("Label2", Txt::PorFavorEspere, {.centred = true})
                                                      .bold()
                                                      .points(11)
                                                      .hidden()
                                                      .at(2040, 2520, 3132, 492)}))
                             .at(1920, 450, 7332, 5670),
                         bandaDeSumas().at(1920, 6120, 7332, 732),
                         button("Command1", Txt::Imprimir).disabled().at(1920, 6930, 1572, 390),
                         note("Label4", "(Incluye totales no consolidados en la base)", {.centred = true})
                             .bold()
                             .hidden()
                             .at(3600, 6930, 4200, 390),
                         closeButton("Command2", Txt::Salir).at(7920, 6930, 1332, 390),
                         check("ChkTotPer", "Period. Tot.").hidden().at(120, 7350, 1695, 345),
                         check("ChkLocal", Txt::TotalizarRedYLocal).at(1920, 7350, 7332, 345),
                     });
    return {
        .name = "FrmTotales", .title = Txt::ConsultaTotales, .resizable = true, .body = places(controles)};
}

}  // namespace

FrmTotales::FrmTotales() : Editor(table(), Band::Low) {
    sinConsolidar.setStyleSheet("background: #ffffc0");
    // The places given in table() are recorded before the resize below, since later resize events
    // adjust from them.
    disposicion.remember();
    resize(qRound(0.97 * screen()->availableGeometry().width()), height());

    on(tipos, [this] { cargarTipo(); });
    // The next key may go into the list of last days, and a held arrow runs on through the days: what costs
    // time waits for both.
    on(filtros.listas, [this](int lugar) {
        // Starting a running timer begins its wait anew, so a quick run of choices costs one
        // reading.
        lectura.start(filtros.listas[lugar].restsAfter());
        filtros.seguir(lugar);
    });
    lectura.setSingleShot(true);
    // While typesIntoList() holds, it looks again after 200 ms instead of reading.
    on(lectura, [this] { typesIntoList() ? lectura.start(200) : refrescar(); });
    on(porPeriodo, [this] { refrescar(); });
    on(lista, &RowsBox::headerClicked, [this](int columna) { ordenarPor(columna); });
    on(imprimir, [this] { ImprimirTotales(); });
    on(numeroNgt, [this] { pedirNumeroNgt(); });
}

void FrmTotales::resizeEvent(QResizeEvent*) {
    disposicion.adjust();
    cortina.ajustar();
    pie.colocar();
}

void FrmTotales::unloading(CloseReason) {
    // Stopped first, so that no pending refresh fires on a window that is going away.
    lectura.stop();
    BorrarLista();
    enMemoria.close();
    // Unloading it emits cerrada and so leads to refrescar; the isUnloaded() test in trasLaCortina
    // is there for such late calls.
    if (isLoaded<frmnGT>()) form<frmnGT>().unload();
}

SeleccionTotales FrmTotales::seleccion() const {
    return {tipo, filtros.elegidos(), ColumnaOrden, porPeriodo.isChecked()};
}

// What fails leaves an empty list: never the rows of an earlier choice. No events run meanwhile: keys and
// clicks wait, and lose neither their place nor an open list.
void FrmTotales::trasLaCortina(const Handler& trabajo) {
    if (isUnloaded()) return;
    // This run reads everything a waiting refresh would.
    lectura.stop();
    cortina.bajar();
    BorrarLista();
    attempt(trabajo);
    // filas is null when trabajo failed or RellenarLista had nothing to query, and then there is
    // nothing to print.
    imprimir.setEnabled(filas != nullptr);
    pie.mostrar(ClaseDe(tipo).columnas, filas.get());
    cortina.subir();
    // fallo stays set while the files are unchanged, so without avisados each refresh would tell
    // it again. It is told after the curtain is up.
    if (fallo.isEmpty() || avisados.contains(fallo)) return;
    avisados.insert(fallo);
    showFailure(objectName(), Failure(fallo));
}

void FrmTotales::cargarTipo() {
    if (tipos.currentIndex() < 0) return;
    trasLaCortina([&] {
        tipo = TipoTotales(tipos.currentIndex());
        // Forces leerTotales to read, even if no file has changed.
        leidos.clear();
        ColumnaOrden = ModoNGT() ? 1 : 0;
        numeroNgt.setVisible(ModoNGT());
        porPeriodo.setVisible(tipo == TipoTotales::Articulos);
        // Has to precede leerTotales, whose filtros.cargar would otherwise keep what was chosen
        // for the previous type.
        filtros.limpiar();
        QList<RowsBox::Column> columnas;
        for (const ColumnaTotales& columna : ClaseDe(tipo).columnas)
            columnas.append({columna.rotulo, columna.ancho});
        lista.setColumns(columnas);
        leerTotales();
        RellenarLista();
    });
}

// The window stands open while tickets are collected: what it lists and prints are the totals of this moment.
void FrmTotales::leerTotales() {
    // Taken before the reading: a file that changes during it has another stamp at the next call
    // and is read again.
    const QList<FileStamp> ahora{FileStamp(Rutas.RutaBaseDatos), FileStamp(RutaFicheroTot(tipo))};
    if (leidos == ahora) return;
    // Stays empty if a step below throws, so the next call does not take a half-made table for a
    // current one.
    leidos.clear();
    const bool fiables = std::ranges::all_of(ahora, &FileStamp::willDiffer);
    enMemoria = CargarTotales(tipo);
    // Adds to the table just loaded, and the filters are filled after both. A failure is kept in
    // fallo and does not stop the listing of what was loaded.
    const ImportacionTot importado = ImportarFicheroTot(tipo);
    if (importado.sumadas > 0) sinConsolidar.show();
    fallo = importado.fallo;
    filtros.cargar(tipo);
    // Unless every stamp is sure to show a later write, none is kept and the next call reads
    // again.
    if (fiables) leidos = ahora;
}

void FrmTotales::RellenarLista() {
    // Leaves filas null, which also keeps printing disabled.
    if (!ModoNGT() && !filtros.hayModos()) return;
    filas = std::make_unique<ListaTotales>(seleccion());
    lista.setRows(filas->filas(), [this](int fila, int columna) { return filas->celda(fila, columna); });
}

void FrmTotales::BorrarLista() {
    // The rows go first, because their cell handler reads through filas, which the next line makes
    // null.
    lista.clear();
    filas.reset();
}

void FrmTotales::refrescar() {
    trasLaCortina([this] {
        leerTotales();
        RellenarLista();
    });
}

void FrmTotales::ordenarPor(int columna) {
    // A column without campo cannot be sorted by; value() gives an empty column for an index out
    // of range, so that is ignored too.
    if (ClaseDe(tipo).columnas.value(columna).campo.isEmpty()) return;
    ColumnaOrden = columna;
    refrescar();
}

void FrmTotales::ImprimirTotales() {
    const InputPause pausa(*this);
    // In an attempt of its own, so that failing to store the number does not stop the printing.
    attempt([] { GuardarNumeroNgt(Auxiliar.NumeroNgt, 5); });
    if (ModoNGT()) {
        const auto impresora = askPrinter(ClaseDe(tipo).titulo.text());
        if (!impresora) return;
        // Read again after the printer dialog, which may have stood open for long, so that the
        // paper shows the totals of now.
        refrescar();
        if (filas) ImprimirListadoNgt(*filas, *impresora);
        return;
    }
    trasLaCortina([this] {
        leerTotales();
        // Between the two steps: it needs the days just loaded, and the list must be filled with
        // the closed period that the report gets through seleccion().
        filtros.cerrarPeriodo();
        RellenarLista();
    });
    if (filas) MostrarInforme(ListadoTotales(seleccion(), redYLocal.isChecked()), this);
}

void FrmTotales::pedirNumeroNgt() {
    // The signal is connected just when the form is newly loaded, so pressing the button again
    // brings it forward without a second refresh on closing.
    if (!isLoaded<frmnGT>()) {
        if (!LeerNumeroNgt()) return refrescar();
        // In front of this window, which stays usable.
        form<frmnGT>().setParent(this, Qt::Dialog);
        on(form<frmnGT>(), &frmnGT::cerrada, [this] { refrescar(); });
    }
    form<frmnGT>().showOver(nullptr);
}
