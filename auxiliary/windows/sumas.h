#pragma once
#include "auxiliary/totals/consulta.h"
#include "platform/forms/rowsbox.h"
#include "platform/forms/window.h"

constexpr int MaxSumas = 5;

// The sums in the band under the browser's list. Each stays under its column, and that is wide enough for it.
class PieDeSumas : public QObject {
  public:
    explicit PieDeSumas(const Window& ventana);

    void mostrar(const QList<ColumnaTotales>& columnas, const ListaTotales* filas);  // no rows: zeros
    void colocar();

  private:
    void ensanchar(const QList<ColumnaTotales>& columnas);

    RowsBox& lista;
    QWidget& banda;
    Label& total;
    const Controls<Label> rotulos, sumas;
    QList<int> ColumnasTotal;
};
