#include "ui/admin/sql.h"

#include <QAbstractTableModel>
#include <QGridLayout>
#include <QHeaderView>
#include <QTableView>

#include "admin/sql/consola.h"
#include "core/start/fin.h"
#include "core/texts/textos.h"
#include "platform/data/error.h"
#include "platform/doors/doors.h"

// Reads the rows that the table shows, whatever their number.
class SqlRows : public QAbstractTableModel {
  public:
    using QAbstractTableModel::QAbstractTableModel;

    void take(Recordset found) {
        beginResetModel();
        rows = std::move(found);
        columns = rows.columnNames();
        current = 0;
        endResetModel();
    }

    int rowCount(const QModelIndex& parent = {}) const override {
        return parent.isValid() ? 0 : rows.count();
    }
    int columnCount(const QModelIndex& parent = {}) const override {
        return parent.isValid() ? 0 : int(columns.size());
    }
    QVariant headerData(int section, Qt::Orientation side, int role) const override {
        if (role != Qt::DisplayRole) return {};
        return side == Qt::Horizontal ? QVariant(columns[section]) : QVariant(section + 1);
    }
    QVariant data(const QModelIndex& cell, int role) const override {
        if (role != Qt::DisplayRole) return {};
        try {
            if (cell.row() != current) rows.moveTo(cell.row());
            current = cell.row();
            return rows.eof() ? QVariant() : QVariant(rows[cell.column()].text());
        } catch (const DatabaseError&) {
            current = -1;  // a cell that can't be read now stays empty; the next look tries again
            return {};
        }
    }

  private:
    mutable Recordset rows;
    mutable int current = 0;
    QStringList columns;
};

namespace {

const WindowTable table{
    .name = "FrmSQL",
    .caption = "SQL",
    .width = 14000,
    .height = 9500,
    .resizable = true,
    .controls =
        {
            {Kind::Memo, "TxtSql", -1, cell(0, 0, 1, 4), 0, {.lines = 4}},
            {Kind::Button, "CmdEjecutar", -1, cell(1, 0), 1516},
            {Kind::Button, "CmdBorrar", -1, cell(1, 1), 1532, {.disabled = true}},
            {Kind::Label, "LblFilas", -1, cell(1, 2)},
            {Kind::Button, "CmdSalir", -1, cell(1, 3), 7, {.cancel = true}},
        },
};

}  // namespace

FrmSQL::FrmSQL() : Editor(table), rows(new SqlRows(this)) {
    auto& statement = get<MemoBox>("TxtSql");
    statement.setMaximumHeight(statement.minimumHeight());
    view = new QTableView(this);
    view->setObjectName("LstFilas");
    view->setModel(rows);
    view->setAlternatingRowColors(true);
    view->verticalHeader()->setDefaultSectionSize(22);
    view->horizontalHeader()->setResizeContentsPrecision(100);  // rows to look at
    auto* grid = static_cast<QGridLayout*>(layout());
    grid->addWidget(view, 2, 0, 1, 4);
    grid->setRowStretch(2, 1);
    grid->setColumnStretch(2, 1);
    on("CmdEjecutar", [this] { run(); });
    on("CmdBorrar", [this] { removeRows(); });
    on("CmdSalir", [this] { unload(); });
}

// The next start brings the tables to the layout that the program needs.
void FrmSQL::unloading(CloseReason) {
    rows->take({});
    if (structureChanged) FinalizarPrograma(false);
}

void FrmSQL::showCount(int count) {
    label("LblFilas").setText(LeerTextoIdioma(1517) + " : " + QString::number(count));
    button("CmdBorrar").setEnabled(!query.isEmpty() && count > 0);
}

void FrmSQL::run() {
    query.clear();
    rows->take({});
    showCount(0);
    attempt([this] {
        const QString statement = get<MemoBox>("TxtSql").text();
        ResultadoSql result = EjecutarSql(statement);
        structureChanged |= result.estructura;
        if (result.cambiadas >= 0) return showCount(result.cambiadas);
        query = statement;
        rows->take(std::move(result.filas));
        view->resizeColumnsToContents();
        showCount(rows->rowCount());
    });
}

void FrmSQL::removeRows() {
    if (!askYesNo(LeerTextoIdioma(695), Icon::Warning, false)) return;
    attempt([this] {
        const int deleted = BorrarFilasSql(query);
        rows->take({});
        query.clear();
        showCount(deleted);
    });
}
