/*
 * Shows the backups of the shop database, makes new ones and puts a chosen one back. The window
 * keeps the list it last read, and listCopies() both refreshes it and tells whether it changed.
 * Restoring relies on that: after the user's confirmation the list is read again, and a copy is
 * put back only if it is still the same list. Otherwise the new list is already on the screen and
 * the user has to choose again.
 */
#include "ui/admin/copias.h"

#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "langqn/txt/listings.h"
#include "platform/data/error.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/forms/inputpause.h"
#include "platform/forms/notation.h"
#include "platform/text/regional.h"

namespace {

using namespace notation;

WindowTable table() {
    return {
        .name = "FrmResturarBackup",
        .title = Txt::CopiasSeguridad,
        .body = column({
            note("Label1", Txt::CopiasDisponibles).bold(),
            note("LblCarpeta"),
            rows("LstCopias", {{Txt::Fecha, 2000}, {Txt::Fichero}}, {.characters = 56, .lines = 14}),
        }),
        .buttons = {button("CmdCopiar", Txt::RealizarCopia), button("CmdRestaurar", Txt::Restaurar),
                    closeButton("CmdSalir", Txt::Salir)},
    };
}

}  // namespace

FrmResturarBackup::FrmResturarBackup() : Editor(table()) {
    on(button("CmdCopiar"), [this] {
        Realizar_Backup(true);
        listCopies();
    });
    on(button("CmdRestaurar"), [this] { restore(); });
}

void FrmResturarBackup::load() { listCopies(); }

bool FrmResturarBackup::listCopies() {
    folder.setText(Parametros.RutaBackup);
    const QList<CopiaSeguridad> before = std::exchange(copies, CopiasDisponibles());
    // Only the files and their order count. When they are the same, the rows on the screen aren't
    // set again.
    if (std::ranges::equal(before, copies, {}, &CopiaSeguridad::fichero, &CopiaSeguridad::fichero))
        return false;
    // The rows are read from the member by index, so it must already hold the new list here.
    copyList.setRows(int(copies.size()), [this](int row, int column) {
        return column == 0 ? regional().date(copies[row].fecha) : fileName(copies[row].fichero);
    });
    return true;
}

void FrmResturarBackup::restore() {
    if (copyList.row() < 0) return showMessage(LeerTextoIdioma(Txt::SeleccioneCopia), Icon::Warning);
    // A copy of the name, not a reference: putBack() reads the list again and replaces the entry
    // it came from.
    const QString chosen = copies[copyList.row()].fichero;
    if (!askYesNo(LeerTextoIdioma(Txt::ConfirmarRestaurar), Icon::Warning, false)) return;
    try {
        if (putBack(chosen))
            showMessage(LeerTextoIdioma(Txt::OperacionRealizada), Icon::Information);
        else
            showMessage(LeerTextoIdioma(Txt::CopiasCambiadas), Icon::Warning);
    } catch (const DatabaseError& error) {
        // These two errors are taken to mean that the chosen file is no usable database. Others
        // say nothing about the copy and go on to the caller.
        if (error.number != DatabaseError::Damaged && error.number != DatabaseError::NoTable) throw;
        showMessage(LeerTextoIdioma(Txt::CopiaDanada), Icon::Critical);
    }
}

// The end of day may have made a newer copy since the list was read, or be making one now. A second click
// during this wait would read the new list, and the first would then find it unchanged.
bool FrmResturarBackup::putBack(const QString& copy) {
    const InputPause pause(*this);
    // Both guards end with this method, also when restoring throws, so the user can answer the
    // message that restore() shows next.
    const SistemaOcupado busy;
    if (listCopies()) return false;
    RestaurarCopia(copy);
    return true;
}
