#include "ui/admin/copias.h"

#include "admin/backup/copias.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/data/error.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/text/regional.h"

namespace {

const WindowTable table{
    .name = "FrmResturarBackup",
    .text = 32,
    .controls =
        {
            {Kind::Label, "Label1", -1, cell(0, 0, 1, 3), 1155, {.bold = true}},
            {Kind::Label, "LblCarpeta", -1, cell(1, 0, 1, 3)},
            {Kind::Table, "LstCopias", -1, cell(2, 0, 1, 3), 0, {.characters = 56, .lines = 14}},
            {Kind::Button, "CmdCopiar", -1, cell(3, 0), 1157},
            {Kind::Button, "CmdRestaurar", -1, cell(3, 1), 1514},
            {Kind::Button, "CmdSalir", -1, cell(3, 2), 7, {.cancel = true}},
        },
};

}  // namespace

FrmResturarBackup::FrmResturarBackup() : Editor(table) {
    on("CmdCopiar", [this] {
        Realizar_Backup(true);
        listCopies();
    });
    on("CmdRestaurar", [this] { restore(); });
    on("CmdSalir", [this] { unload(); });
}

void FrmResturarBackup::load() {
    captionsRefreshed();
    listCopies();
}

void FrmResturarBackup::captionsRefreshed() {
    get<TableBox>("LstCopias").setColumns({{LeerTextoIdioma(434), 2000}, {LeerTextoIdioma(745)}});
}

void FrmResturarBackup::listCopies() {
    label("LblCarpeta").setText(Parametros.RutaBackup);
    TableBox& list = get<TableBox>("LstCopias");
    list.clear();
    for (const CopiaSeguridad& copy : CopiasDisponibles())
        list.addRow({regional().date(copy.fecha), fileName(copy.fichero)}, copy.fichero);
}

void FrmResturarBackup::restore() {
    const TableBox& list = get<TableBox>("LstCopias");
    if (list.row() < 0) return showMessage(LeerTextoIdioma(1161), Icon::Warning);
    if (!askYesNo(LeerTextoIdioma(1162), Icon::Warning, false)) return;
    try {
        RestaurarCopia(list.dataOf(list.row()).toString());
        showMessage(LeerTextoIdioma(362), Icon::Information);
    } catch (const DatabaseError& error) {
        const bool damaged = error.number == DatabaseError::Damaged || error.number == DatabaseError::NoTable;
        showMessage(damaged ? LeerTextoIdioma(1515) : errorText(error), Icon::Critical);
    }
}
