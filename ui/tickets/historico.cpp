/*
 * Lists the archived months in a tree and opens the chosen one as a report, in the ticket window,
 * or for restoring into the database. The three buttons share conMes, which turns the selected
 * node into a file path and hands it to the action. Apart from that, two typed dates let tickets
 * be marked in the scale for another collection. MostrarHistorico is the way in, and opens the
 * window only if the archive folder exists.
 */
#include "ui/tickets/historico.h"

#include <QDir>
#include <QScopeGuard>

#include "admin/users/derechos.h"
#include "core/handoff/auxiliar.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "core/window/principal.h"
#include "database/archive/consultada.h"
#include "database/archive/historico.h"
#include "platform/data/filecare.h"
#include "platform/files/paths.h"
#include "platform/forms/inputpause.h"
#include "platform/forms/notation.h"
#include "platform/forms/wrappingbutton.h"
#include "platform/text/failure.h"
#include "reports/history/meses.h"
#include "scale/collect/recaptura.h"
#include "ui/tickets/consulta.h"
#include "ui/tickets/fechas.h"

namespace {

using namespace notation;

WindowTable table() {
    // Each 9 demands a digit and blanks show as underscores, so a partly filled date is not
    // acceptable input and DiaEscrito returns nothing for it.
    const TextOptions fecha{.mask = "99/99/9999;_"};
    return {.name = "fechaHistorico",
            .title = Txt::FechaHistorico,
            .body = places({
                widget<QTreeWidget>("tvwBck").at(0, 0, 3255, 4215),
                wrappingButton("cmdBck", Txt::Informe).at(0, 4320, 3255, 375),
                wrappingButton("cmdth", Txt::Tiques).at(0, 4800, 3255, 375),
                wrappingButton("CmdRestore", Txt::RestaurarEnBase).at(0, 5280, 3255, 375),
                text("TxtName").disabled().hidden().at(120, 5760, 1815, 285),
                text("TxtNum").disabled().hidden().at(2040, 5760, 1095, 285),
                line("Line1").at(0, 6240, 3255, 30),
                note("Lbl1", "Marcado en Base Balanzas para Captura", {.wrap = true})
                    .bold()
                    .at(120, 6360, 3015, 540),
                label("Label1", "F.Inicial:").at(120, 6960, 975, 375),
                text("MFI", fecha).at(1200, 6960, 1695, 375),
                label("Label2", "F.Final:").at(120, 7440, 975, 375),
                text("MFF", fecha).at(1200, 7440, 1695, 375),
                wrappingButton("CmdMarcar", "Marcar en Balanza.").at(1200, 7920, 1695, 495),
                list("flbBck").hidden().at(0, 0, 3195, 285),
            })};
}

bool confirmaRecaptura() {
    // The second question is put only after a yes to the first; anything but Ok there refuses.
    return askYesNo("Atención se van a marcar en Balanza los Tiques para ser capturados de nuevo...",
                    Icon::Warning, false) &&
           showMessage({"Confirme de nuevo esta acción...", Icon::Warning, Buttons::OkCancel,
                        Answer::Cancel}) == Answer::Ok;
}

}  // namespace

fechaHistorico::fechaHistorico() : VentanaConsulta(table(), Band::Low) {
    tvwBck.setHeaderHidden(true);
    conMes(button("cmdBck"), &fechaHistorico::verInforme);
    conMes(button("cmdth"), &fechaHistorico::verTiquets);
    conMes(button("CmdRestore"), &fechaHistorico::restaurar);
    on(button("CmdMarcar"), [this] { marcar(); });
}

void fechaHistorico::load() {
    // The tree owns this item, and the item owns the months below it, so none of them is deleted
    // here.
    auto* raiz = new QTreeWidgetItem(&tvwBck, {LeerTextoIdioma(Txt::RotuloHistorico)});
    for (const MesHistorico& mes : MesesHistoricos()) {
        // Node and file name are added in the same pass, so both have the same index. conMes
        // depends on it: sorting or filtering only one of the two would open the wrong month.
        new QTreeWidgetItem(raiz, {mes.rotulo.text()});
        flbBck.addItem(mes.nombre);
    }
    raiz->setExpanded(true);
}

void fechaHistorico::conMes(Button& boton, void (fechaHistorico::*accion)(const QString&)) {
    on(boton, [this, accion] {
        QTreeWidgetItem* nodo = tvwBck.currentItem();
        // The root has no parent and stands for no month. With it, or with nothing selected, the
        // buttons do nothing.
        if (nodo && nodo->parent()) {
            // The third month below the root has index 2 and takes its file name from item 2 of
            // the hidden list.
            const QString nombre = flbBck.item(nodo->parent()->indexOfChild(nodo))->text();
            (this->*accion)(QDir(CarpetaHistorico()).filePath(nombre));
        }
    });
}

void fechaHistorico::verTiquets(const QString& fichero) {
    const InputPause pausa(*this);
    // Damage may hide rows without any error. What can still be read is shown all the same.
    if (const QString defecto = databaseFault(fichero); !defecto.isEmpty())
        showFailure(objectName(), Failure(fileName(fichero) + ": " + defecto));
    // Comes before the ticket window is opened, because that window reads from the consulted
    // database as it loads.
    DesviarConsulta(fichero);
    form<FrmConsultaTiquets>().showAndWait(this);
}

void fechaHistorico::verInforme(const QString& fichero) {
    const InputPause pausa(*this);
    EjecutarAuxiliarBase("gtsecs", "0", fichero);
    // This window closes itself after handing the month over; the ticket view, by contrast,
    // returns to it.
    unload();
}

void fechaHistorico::restaurar(const QString& fichero) {
    const InputPause pausa(*this);
    for (TextBox* caja : {&TxtName, &TxtNum}) caja->show();
    // Hides the two progress boxes however the method ends, even by an exception. On a normal
    // return that is after the message has been closed.
    const auto alFinal = qScopeGuard([this] {
        for (TextBox* caja : {&TxtName, &TxtNum}) caja->hide();
    });
    const auto fallo = RestaurarMes(fichero, [this](const QString& tabla, int filas) {
        TxtName.setText(tabla);
        TxtNum.setText(QString::number(filas));
        // Paints at once. The restoring occupies this thread, so a mere update would wait until
        // the work is over and no progress would be seen.
        repaint();
    });
    // An empty result means success; otherwise it carries the number and description of the
    // failure.
    if (!fallo) return showMessage("Restore OK!", Icon::Information);
    showMessage(u"No Restore...%1 --> %2"_qs.arg(fallo->number).arg(fallo->description), Icon::Warning);
}

void fechaHistorico::marcar() {
    // The restriction holds only while user accounts are active; without them anybody may mark
    // tickets.
    if (Parametros.UsuariosActivos && UsuarioActual.Nombre != Administrador)
        return showMessage("No tiene permiso para realizar esta operación...", Icon::Critical);
    // Both dates must be complete and exist in the calendar: 31/02 is turned away here, before any
    // question is asked.
    if (!DiaEscrito(MFI) || !DiaEscrito(MFF))
        return showMessage(TextoRecaptura(Recaptura::FechasErroneas), Icon::Warning);
    if (!confirmaRecaptura()) return;
    const InputPause pausa(*this);
    // The lambda limits the busy state to the marking itself, so it has ended when the result is
    // shown. The input pause lasts until the method returns.
    const Recaptura resultado = [&] {
        const SistemaOcupado ocupado;
        return MarcarRecapturaBalanza(MFI.text(), MFF.text());
    }();
    showMessage(TextoRecaptura(resultado),
                resultado == Recaptura::Marcada ? Icon::Information : Icon::Warning);
}

void MostrarHistorico() {
    // Without the folder there are no months to list, so a message takes the place of an empty
    // window.
    if (!isFolder(CarpetaHistorico()))
        return showMessage(LeerTextoIdioma(Txt::SinDatosHistoricos), Icon::Information);
    form<fechaHistorico>().showAndWait(VentanaPrincipal);
}
