#include "ui/admin/copias.h"

#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/data/error.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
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

void FrmResturarBackup::listCopies() {
    folder.setText(Parametros.RutaBackup);
    copies = CopiasDisponibles();
    copyList.setRows(int(copies.size()), [this](int row, int column) {
        return column == 0 ? regional().date(copies[row].fecha) : fileName(copies[row].fichero);
    });
}

void FrmResturarBackup::restore() {
    if (copyList.row() < 0) return showMessage(LeerTextoIdioma(Txt::SeleccioneCopia), Icon::Warning);
    if (!askYesNo(LeerTextoIdioma(Txt::ConfirmarRestaurar), Icon::Warning, false)) return;
    try {
        RestaurarCopia(copies[copyList.row()].fichero);
        showMessage(LeerTextoIdioma(Txt::OperacionRealizada), Icon::Information);
    } catch (const DatabaseError& error) {
        if (error.number != DatabaseError::Damaged && error.number != DatabaseError::NoTable) throw;
        showMessage(LeerTextoIdioma(Txt::CopiaDanada), Icon::Critical);
    }
}
