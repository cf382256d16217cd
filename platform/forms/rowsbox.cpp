/*
 * Shows rows whose texts are fetched through a function while the table paints. The box hands
 * columns, row count and that function to its inner model, which resets itself and from then on
 * answers Qt's questions from them. setColumns() comes first, since setRows() keeps the columns
 * that are there. Whatever changes a width ends in shareRoom(), which gives the spare width to one
 * column. The current row is the only selection, and rowChanged() tells of it, also when new rows
 * have wiped it out.
 */
#include "platform/forms/rowsbox.h"

#include <QHeaderView>
#include <QKeyEvent>
#include <QMetaMethod>

#include "platform/doors/doors.h"
#include "platform/forms/table.h"

class RowsBox::Model : public QAbstractTableModel {
  public:
    explicit Model(RowsBox& box) : QAbstractTableModel(&box), box(box) { box.installEventFilter(this); }

    // The captions of another language may need wider columns.
    bool eventFilter(QObject*, QEvent* event) override {
        // Columns only grow here, so a width that the user has enlarged stays. The new need of the
        // wide column is noted as well, else shareRoom() could make it narrower than its caption.
        if (event->type() != QEvent::LanguageChange || columns.isEmpty()) return false;
        emit headerDataChanged(Qt::Horizontal, 0, int(columns.size()) - 1);
        for (int i = 0; i < columns.size(); ++i) {
            const int needed = box.horizontalHeader()->sectionSizeHint(i);
            if (i == box.wideColumn) box.wideColumnNeeds = std::max(box.wideColumnNeeds, needed);
            if (needed > box.columnWidth(i)) box.setColumnWidth(i, needed);
        }
        box.shareRoom();
        return false;
    }

    void take(QList<Column> newColumns, int newCount, Cells newCells) {
        beginResetModel();
        columns = std::move(newColumns);
        count = newCount;
        cells = std::move(newCells);
        // The new rows may log an error of their own.
        logged = false;
        endResetModel();
    }

    int rowCount(const QModelIndex& parent) const override { return parent.isValid() ? 0 : count; }
    int columnCount(const QModelIndex& parent) const override {
        return parent.isValid() ? 0 : int(columns.size());
    }

    QVariant headerData(int section, Qt::Orientation side, int role) const override {
        if (side == Qt::Vertical || section >= columns.size()) return {};
        if (role == Qt::TextAlignmentRole) return alignment(section);
        return role == Qt::DisplayRole ? QString(gap(section) + columns[section].caption.text()) : QVariant();
    }

    // No error may leave here: the caller is painting.
    QVariant data(const QModelIndex& cell, int role) const override {
        try {
            return cell.isValid() ? read(cell, role) : QVariant();
        } catch (const std::exception& error) {
            const QString reason = QString::fromUtf8(error.what());
            // Painting asks for the same cells again and again, so only the first error since the
            // last take() is logged.
            if (!std::exchange(logged, true)) writeLog(box.objectName() + ": " + reason);
            if (role == Qt::ToolTipRole) return reason;
            if (role == Qt::EditRole) return "?";
            return role == Qt::DisplayRole ? QString(gap(cell.column()) + '?') : QVariant();
        }
    }

    // Keeps words apart from the numbers that end the column before them.
    QString gap(int column) const {
        // Only a right-aligned column followed by a left-aligned one needs this: there the two
        // texts would touch. The header and the cells both use it, so they stay in line.
        const bool meet = column > 0 && columns[column - 1].alignment == Qt::AlignRight &&
                          columns[column].alignment == Qt::AlignLeft;
        return meet ? "  " : "";
    }

    QList<Column> columns;
    int count = 0;

  private:
    int alignment(int column) const { return (columns[column].alignment | Qt::AlignVCenter).toInt(); }

    // Stored names are filled up with blanks, for which "..." would be drawn.
    QString shown(const QModelIndex& cell) const {
        QString text = cells(cell.row(), cell.column());
        while (text.endsWith(u' ')) text.chop(1);
        return text;
    }

    QVariant read(const QModelIndex& cell, int role) const {
        switch (role) {
            case Qt::DisplayRole:
                return QString(gap(cell.column()) + shown(cell));
            case Qt::EditRole:
                // The text as it is stored, with its blanks at the end and without the gap. This
                // is what cell() returns.
                return cells(cell.row(), cell.column());
            case Qt::ToolTipRole: {
                const QString text = shown(cell);
                const bool cut = box.fontMetrics().horizontalAdvance(gap(cell.column()) + text) + 8 >
                                 box.columnWidth(cell.column());
                // Only a text that doesn't fit gets a tip. The tag makes Qt treat it as rich text,
                // which wraps long lines, and the escaping keeps a "<" in the data from being read
                // as markup.
                return cut ? QString("<qt>" + text.toHtmlEscaped()) : QVariant();
            }
            case Qt::TextAlignmentRole:
                return alignment(cell.column());
            case Qt::ForegroundRole:
            case Qt::BackgroundRole: {
                const Colours own = box.colours ? box.colours(cell.row()) : Colours();
                const QColor colour = role == Qt::ForegroundRole ? own.ink : own.ground;
                // An empty answer leaves the usual colours, and so the alternating ground of the
                // rows.
                return colour.isValid() ? QVariant(QBrush(colour)) : QVariant();
            }
        }
        return {};
    }

    RowsBox& box;
    Cells cells;
    mutable bool logged = false;
};

RowsBox::RowsBox(QWidget* parent) : QTableView(parent), rows(new Model(*this)) {
    setModel(rows);
    setSelectionBehavior(SelectRows);
    setSelectionMode(SingleSelection);
    setEditTriggers(NoEditTriggers);
    setTabKeyNavigation(false);
    setAlternatingRowColors(true);
    setWordWrap(false);
    setHorizontalScrollMode(ScrollPerPixel);
    verticalHeader()->hide();
    verticalHeader()->setDefaultSectionSize(fontMetrics().height() + 7);
    horizontalHeader()->setHighlightSections(false);
    horizontalHeader()->setResizeContentsPrecision(100);  // rows to look at
    connect(horizontalHeader(), &QHeaderView::sectionClicked, this, &RowsBox::headerClicked);
    connect(this, &QTableView::doubleClicked, this,
            [this](const QModelIndex& cell) { emit rowActivated(cell.row()); });
}

void RowsBox::setColumns(const QList<Column>& columns) {
    // The old rows go while their columns are still there, and rowChanged(-1) is sent if one was
    // current.
    clear();
    rows->take(columns, 0, {});
    wideColumn = -1;
    for (int i = 0; i < columns.size(); ++i)
        if (columns[i].width == 0) wideColumn = i;
    // With widths 0, 1500 and 0, column 2 is the wide one, and column 0 just fits its contents.
    // Without any 0, the header itself stretches the last column.
    horizontalHeader()->setStretchLastSection(wideColumn < 0);
    // A caption is never cut: the given widths are those of one language.
    for (int i = 0; i < columns.size(); ++i)
        setColumnWidth(i, std::max(pixels(columns[i].width), horizontalHeader()->sectionSizeHint(i)));
    wideColumnNeeds = columnWidth(wideColumn);
    shareRoom();
}

void RowsBox::setRows(int count, Cells cells) {
    // Asked before take(), because the reset leaves no row current.
    const bool hadCurrent = row() >= 0;
    rows->take(rows->columns, count, std::move(cells));
    scrollToTop();
    for (int i = 0; i < rows->columns.size(); ++i)
        if (rows->columns[i].width == 0) resizeColumnToContents(i);
    wideColumnNeeds = columnWidth(wideColumn);
    shareRoom();
    updateGeometries();  // else a scroll that follows at once stops where the earlier rows ended
    // A model reset clears the current cell without a call of currentChanged(), so the signal is
    // sent by hand. It comes last, when the new rows can already be read.
    if (hadCurrent) emit rowChanged(-1);
}

void RowsBox::shareRoom() {
    if (wideColumn < 0) return;
    // With columns 500 wide in all, 200 of them the wide one, the others take 300. A viewport of
    // 600 leaves 300 for the wide one; if it needs 350, it gets 350 and the table scrolls
    // sideways.
    const int others = horizontalHeader()->length() - columnWidth(wideColumn);
    setColumnWidth(wideColumn, std::max(wideColumnNeeds, viewport()->width() - others));
}

void RowsBox::resizeEvent(QResizeEvent* event) {
    QTableView::resizeEvent(event);
    shareRoom();
}

// Painting fetches the texts and colours again. The column widths aren't measured anew.
void RowsBox::refresh() { viewport()->update(); }

int RowsBox::count() const { return rows->count; }

QString RowsBox::cell(int row, int column) const {
    // Going through the model, a cell that throws reads as "?" and one outside the table as an
    // empty text.
    return rows->index(row, column).data(Qt::EditRole).toString();
}

void RowsBox::chooseRow(int row) {
    // Keeps the column, or takes the first when nothing is current (column -1). A row that doesn't
    // exist gives an invalid index, which leaves no row current.
    const QModelIndex cell = rows->index(row, std::max(0, currentIndex().column()));
    setCurrentIndex(cell);
    scrollTo(cell);
}

void RowsBox::currentChanged(const QModelIndex& current, const QModelIndex& previous) {
    QTableView::currentChanged(current, previous);
    // A move to another column of the same row isn't reported.
    if (current.row() != previous.row()) emit rowChanged(current.row());
}

// The row that is marked is always the current one, whatever keys are held.
QItemSelectionModel::SelectionFlags RowsBox::selectionCommand(const QModelIndex& cell,
                                                              const QEvent* event) const {
    // A click below the last row changes nothing. Without an event the call comes from the
    // program, and there an invalid cell does clear the mark.
    if (event && !cell.isValid()) return QItemSelectionModel::NoUpdate;
    return QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows;
}

// Qt would make the first row current without showing it.
void RowsBox::focusInEvent(QFocusEvent* event) {
    QAbstractScrollArea::focusInEvent(event);
    // The handler that is passed over would have repainted too; the marked row looks different
    // with the focus.
    refresh();
}

void RowsBox::keyPressEvent(QKeyEvent* event) {
    switch (event->key()) {
        case Qt::Key_Return:
        case Qt::Key_Enter:
            // Where activating means nothing, Enter is the window's.
            if (!isSignalConnected(QMetaMethod::fromSignal(&RowsBox::rowActivated))) return event->ignore();
            // Without a current row the key is still used up and doesn't reach the window.
            if (row() >= 0) emit rowActivated(row());
            return;
        // In Qt's table, Home and End alone go to the first and last column of the row. In an
        // empty list both leave no row current.
        case Qt::Key_Home:
            return chooseRow(0);
        case Qt::Key_End:
            return chooseRow(count() - 1);
    }
    QTableView::keyPressEvent(event);
}
