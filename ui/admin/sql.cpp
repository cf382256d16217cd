#include "ui/admin/sql.h"

#include "admin/sql/consola.h"
#include "core/ending/fin.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

WindowTable table() {
    return {
        .name = "FrmSQL",
        .title = "SQL",
        .width = 14000,
        .height = 9500,
        .resizable = true,
        .body = column({memo("TxtSql", {.lines = 4}), rows("LstFilas")}),
        .buttons = {note("LblFilas").grows(), button("CmdEjecutar", Txt::Ejecutar),
                    button("CmdBorrar", Txt::BorrarFilas).disabled(), closeButton("CmdSalir", Txt::Salir)},
    };
}

}  // namespace

FrmSQL::FrmSQL() : Editor(table()) {
    on(button("CmdEjecutar"), [this] { run(); });
    on(deleteButton, [this] { removeRows(); });
}

// The next start brings the tables to the layout that the program needs.
void FrmSQL::unloading(CloseReason) {
    forgetRows();
    if (structureChanged) FinalizarPrograma(false);
}

void FrmSQL::run() {
    forgetRows();
    showCount(0);
    ResultadoSql result = EjecutarSql(statement.text());
    structureChanged |= result.estructura;
    if (result.cambiadas >= 0) return showCount(result.cambiadas);
    query = statement.text();
    showRows(std::move(result.filas));
    showCount(rowList.count());
}

void FrmSQL::removeRows() {
    if (!askYesNo(LeerTextoIdioma(Txt::ConfirmarBorrarDatos), Icon::Warning, false)) return;
    const int deleted = BorrarFilasSql(query);
    forgetRows();
    showCount(deleted);
}

void FrmSQL::showRows(Recordset found) {
    QList<RowsBox::Column> columns;
    for (const QString& name : found.columnNames()) columns.append({name});
    rowList.setColumns(columns);
    const auto rows = std::make_shared<Recordset>(std::move(found));
    rowList.setRows(rows->count(), [rows, current = 0](int row, int column) mutable {
        if (std::exchange(current, -1) != row) rows->moveTo(row);  // if it fails, the next look tries again
        current = row;
        return rows->eof() ? QString() : (*rows)[column].text();
    });
}

void FrmSQL::forgetRows() {
    query.clear();
    rowList.setColumns({});
}

void FrmSQL::showCount(int count) {
    setCaption(countLine, Txt::Filas + " : " + QString::number(count));
    deleteButton.setEnabled(!query.isEmpty() && count > 0);
}
