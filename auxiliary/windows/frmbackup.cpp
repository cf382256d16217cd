/*
 * Lists the dated copies, the shops inside the ticked copy and a running log, and makes or
 * restores copies from three picture buttons. load prepares the backup folder and then fills the
 * list of copies; ticking a copy fills the list of shops, and restoring reads the ticks of both.
 * Copying, restoring and looking into a copy all run through trabajar, which pauses input and
 * tells at the end what has failed. hayCarpeta stays false until load has found the folder usable,
 * and without it no copy is made.
 */
#include "auxiliary/windows/frmbackup.h"

#include "core/state/fatalerror.h"
#include "core/texts/textos.h"
#include "core/window/principal.h"
#include "langqn/txt/listings.h"
#include "platform/files/paths.h"
#include "platform/forms/inputpause.h"
#include "platform/forms/notation.h"
#include "platform/pump/pump.h"

namespace {

using namespace notation;

// The values are also the indices of the Command1 buttons, so botones[Restaurar] is the button
// that table() declares with that index.
enum Boton { Copiar, Todas, Restaurar };

// A button that is all picture, above the words that say what it does.
Control conDibujo(const Control& boton, const char* dibujo, int indice, TextId palabras) {
    const auto dibujar = [dibujo](QWidget& control) {
        // The cast is unchecked: boton has to build a Button, as button and closeButton do.
        auto& tecla = static_cast<Button&>(control);
        tecla.setIcon(QIcon(besideProgram(u"langqn/%1.png"_qs.arg(dibujo))));
        tecla.setIconSize({32, 32});
    };
    return column({boton.with(dibujar).grows(),
                   note({"Label2", indice}, palabras, {.characters = 12, .centred = true})});
}

WindowTable table() {
    return {
        .name = "FrmBackup",
        .title = "Backup",
        .body = grid({
            {label({"Label1", 0}, Txt::CopiasDisponibles).bold(),
             label({"Label1", 1}, Txt::DetalleCopiaSeleccionada).bold()},
            {list("List1", {.characters = 56, .lines = 12}), list("List2", {.characters = 30, .lines = 12})},
            {list("List3", {.lines = 9})},
        }),
        .buttons = {conDibujo(button({"Command1", Copiar}), "backup", 1, Txt::RealizarCopia),
                    conDibujo(button({"Command1", Todas}), "all", 2, Txt::SeleccionarTodas),
                    conDibujo(button({"Command1", Restaurar}), "restore", 3,
                              Txt::RestaurarTiendasSeleccionadas),
                    space(), conDibujo(closeButton("CmdSalir", {}), "exit", 0, Txt::Salir)},
    };
}

// dato lies under Qt::UserRole, so later steps read the copy's name or the shop's number from
// there and never from the translated text.
void agregar(ListBox& lista, const QString& texto, const QVariant& dato) {
    auto* linea = new QListWidgetItem(texto);
    linea->setData(Qt::UserRole, dato);
    // Set before the line joins the list, so that no itemChanged is raised; in copias that would
    // run marcarCopia for each line added.
    linea->setCheckState(Qt::Unchecked);
    lista.addItem(linea);
}

// The lines still belong to the list, so the pointers are good only until its next clear(). Being
// a separate list, the result can be walked while ticks change.
QList<QListWidgetItem*> marcadas(const ListBox& lista) {
    QList<QListWidgetItem*> lineas;
    for (int i = 0; i < lista.count(); ++i)
        if (lista.isTicked(i)) lineas.append(lista.item(i));
    return lineas;
}

}  // namespace

FrmBackup::FrmBackup() : Editor(table()) {
    for (const char* rotulos : {"Label1", "Label2"})
        for (const auto& rotulo : array<Label>(rotulos)) rotulo.control.setStyleSheet("color: white");
    for (ListBox* lista : {&copias, &tiendas, &progreso}) lista->setFont(QFont("Liberation Mono"));
    // Caption 0 belongs to the exit button and caption n to botones[n - 1]: caption 3 goes with
    // Restaurar, which is 2. The numbers given to conDibujo must keep this shift.
    for (auto [indice, rotulo] : array<Label>("Label2"))
        rotulo.setBuddy(indice == 0 ? &button("CmdSalir") : &botones[indice - 1]);
    progreso.setStyleSheet("QListWidget {background: #000040; color: #ffffc0}");
    on(copias, &ListBox::itemChanged, [this](QListWidgetItem* linea) { marcarCopia(*linea); });
    on(botones[Copiar], [this] {
        if (!askYesNo(LeerTextoIdioma(Txt::ConfirmarCopia), Icon::Warning, false)) return;
        Realizar_Backup();
        // Brings listadas up to date as well; with a new copy in the folder, RestaurarTiendas
        // would otherwise see a difference and refuse.
        ListarCopias();
    });
    on(botones[Todas], [this] { SeleccionarTodas(); });
    on(botones[Restaurar], [this] { RestaurarTiendas(); });
}

void FrmBackup::load() {
    hayCarpeta = PrepararCarpetaBackup();
    if (hayCarpeta) return ListarCopias();
    // The exit button is not one of botones, so the window can still be closed.
    for (const auto& boton : botones) boton.control.setEnabled(false);
    showFailure(Auxiliar.CarpetaBackup, FatalError(LeerTextoIdioma(Txt::CarpetaCopiasNoUtilizable)));
}

void FrmBackup::resizeEvent(QResizeEvent*) { PintarDegradado(*this); }

void FrmBackup::ListarCopias() {
    copias.clear();
    tiendas.clear();
    listadas = CopiasDeTiendas();
    // Characters 7 to 12 of the name are shown in pairs, the last pair first: 240315 there reads
    // 15/03/24. The whole name is kept as the line's data.
    for (const QString& copia : std::as_const(listadas))
        agregar(copias,
                u"%1 : %2/%3/%4%5 : %6"_qs.arg(LeerTextoIdioma(Txt::Fecha), copia.mid(11, 2), copia.mid(9, 2),
                                               copia.mid(7, 2), LeerTextoIdioma(Txt::Nombre), copia),
                copia);
}

void FrmBackup::marcarCopia(QListWidgetItem& linea) {
    // At most one copy stays ticked. Unticking otra raises itemChanged and enters this method
    // again, but that call finds its own line unchecked, so it unticks nothing and just empties
    // tiendas. Ticking B while A is ticked ends with B alone and its shops listed.
    for (QListWidgetItem* otra : marcadas(copias))
        if (otra != &linea && linea.checkState() == Qt::Checked) otra->setCheckState(Qt::Unchecked);
    tiendas.clear();
    if (linea.checkState() == Qt::Checked)
        trabajar([&] { DetalleCopia(linea.data(Qt::UserRole).toString()); });
}

void FrmBackup::DetalleCopia(const QString& copia) {
    for (const int tienda : TiendasDeCopia(copia))
        agregar(tiendas, LeerTextoIdioma(Txt::Tienda) + u' ' + QString::number(tienda), tienda);
}

void FrmBackup::SeleccionarTodas() {
    for (int i = 0; i < tiendas.count(); ++i) tiendas.setTicked(i, true);
}

void FrmBackup::Realizar_Backup() {
    if (!hayCarpeta) return;
    trabajar([this] {
        // Taken once, so that a run that passes midnight puts all shops under the same day.
        const QDate hoy = QDate::currentDate();
        const QStringList carpetas = CarpetasDeTiendas();
        if (carpetas.isEmpty()) anotar("Backup", {Salida::Fallo, "No hay Tiendas Disponibles"});
        for (const QString& carpeta : carpetas) {
            const QString copiando = LeerTextoIdioma(Txt::CopiandoTienda) + u' ';
            progreso.append(copiando + carpeta.right(2));
            // A folder ending in 123 gives two lines, with 23 and with 123; one ending in a07
            // gives just 07. The size test keeps a two-character name from being listed twice,
            // since right(3) would return it whole.
            if (carpeta.size() > 2 && carpeta.right(3).at(0).isDigit())
                progreso.append(copiando + carpeta.right(3));
            // Lets the new line be painted before the copy starts; the pause set by trabajar holds
            // meanwhile.
            HacerEventos();
            // A failure is noted and the loop goes on, so one bad shop does not keep the others
            // from being copied.
            anotar(copiando + carpeta, CopiarTienda(carpeta, hoy));
        }
    });
}

void FrmBackup::RestaurarTiendas() {
    if (marcadas(copias).isEmpty()) return showMessage(LeerTextoIdioma(Txt::SeleccioneCopia));
    if (marcadas(tiendas).isEmpty()) return showMessage(LeerTextoIdioma(Txt::SeleccioneAlgunaTienda));
    if (!askYesNo(LeerTextoIdioma(Txt::ConfirmarRestaurar), Icon::Warning, false)) return;
    // Compared after the question, because the folder can change while it stands open. Listing
    // again drops the ticks, so the user has to choose anew.
    if (CopiasDeTiendas() != listadas) {  // the night's job has made a newer one
        ListarCopias();
        return showMessage(LeerTextoIdioma(Txt::CopiasCambiadas), Icon::Warning);
    }
    trabajar([this] {
        // first() needs a ticked copy, which the check at the top of the method has made sure of.
        const QString copia = marcadas(copias).first()->data(Qt::UserRole).toString();
        for (const QListWidgetItem* linea : marcadas(tiendas)) {
            const QString restaurando = LeerTextoIdioma(Txt::Restaurando) + u' ' + linea->text();
            progreso.append(restaurando);
            HacerEventos();
            anotar(restaurando, RestaurarTienda(copia, linea->data(Qt::UserRole).toInt()));
        }
    });
}

void FrmBackup::trabajar(const Handler& trabajo) {
    // Each run starts with no reasons, so the closing message tells nothing of an earlier one.
    motivos.clear();
    {
        // The inner block ends the pause before the message box opens, which needs input to be
        // answered.
        const InputPause pausa(*this);
        trabajo();
    }
    if (!motivos.isEmpty() && isVisible()) showMessage(motivos.join(u'\n'), Icon::Critical);
}

// Passes one result to the list on screen, the log and Auxiliar, good or bad; only a failure also
// goes into motivos, for the message of trabajar.
void FrmBackup::anotar(const QString& tienda, const ResultadoTienda& resultado) {
    const bool bien = resultado.salida == Salida::Hecho;
    progreso.append(bien ? "OK" : "ERROR");
    writeLog(tienda + (bien ? ": OK" : ": ERROR ") + resultado.motivo);
    if (!bien) motivos.append(tienda + ": " + resultado.motivo);
    Auxiliar.anotar(resultado.salida);
}
