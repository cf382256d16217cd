#pragma once
#include <QTableView>
#include <functional>

#include "platform/text/caption.h"

// A list with columns. It keeps no texts: it asks for a cell when that is to be shown. So any number of rows
// is there at once.
class RowsBox : public QTableView {
    Q_OBJECT
  public:
    struct Column {
        Caption caption;
        int width = 0;  // twips. 0: by the first rows; the last such column takes the room that is left
        Qt::Alignment alignment = Qt::AlignLeft;
    };
    struct Colours {
        QColor ink = {}, ground = {};  // text and background; QColor(): the usual one
    };
    // A cell that throws shows "?", with the reason as its tip and in the log.
    using Cells = std::function<QString(int row, int column)>;

    explicit RowsBox(QWidget* parent = nullptr);

    void setColumns(const QList<Column>& columns);  // and no rows
    void setRows(int count, Cells cells);           // none is current
    void clear() { setRows(0, {}); }
    void refresh();  // the same rows have other texts or colours
    std::function<Colours(int row)> colours;

    int count() const;
    QString cell(int row, int column) const;
    int row() const { return currentIndex().row(); }  // -1: none
    void chooseRow(int row);                          // and shows it

  signals:
    void rowChanged(int row);
    void rowActivated(int row);  // Enter or a double click
    void headerClicked(int column);

  protected:
    void currentChanged(const QModelIndex& current, const QModelIndex& previous) override;
    QItemSelectionModel::SelectionFlags selectionCommand(const QModelIndex&, const QEvent*) const override;
    void focusInEvent(QFocusEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyboardSearch(const QString&) override {}  // Qt's would read every row

  private:
    void shareRoom();

    class Model;
    Model* rows;
    int wideColumn = -1, wideColumnNeeds = 0;
};
