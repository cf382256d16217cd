#include "auxiliary/windows/sumas.h"

#include <QHeaderView>
#include <QScrollBar>

#include "platform/text/numbers.h"

PieDeSumas::PieDeSumas(const Window& ventana)
    : lista(ventana.get<RowsBox>("Lista")),
      banda(ventana.get<QWidget>("Shape1")),
      total(ventana.label("Label3")),
      rotulos(ventana.array<Label>("LblDesc")),
      sumas(ventana.array<Label>("LblTot")) {
    banda.setMinimumSize(0, 0);
    banda.setStyleSheet("background: black; color: white");
    for (const auto& [par, suma] : sumas) {
        rotulos[par].setStyleSheet("color: #ffffc0");
        suma.setStyleSheet("border: 1px solid gray");
    }
    connect(lista.horizontalHeader(), &QHeaderView::sectionResized, this, [this] { colocar(); });
    connect(lista.horizontalScrollBar(), &QScrollBar::valueChanged, this, [this] { colocar(); });
}

void PieDeSumas::mostrar(const QList<ColumnaTotales>& columnas, const ListaTotales* filas) {
    ColumnasTotal.clear();
    for (int i = 0; i < columnas.size(); ++i)
        if (columnas[i].clase == ColumnaTotales::Suma) ColumnasTotal.append(i);
    for (const auto& [par, suma] : sumas) {
        const int columna = ColumnasTotal.value(par, -1);
        suma.setVisible(columna >= 0);
        rotulos[par].setVisible(columna >= 0);
        if (columna < 0) continue;
        rotulos[par].setText(columnas[columna].rotulo.text());
        suma.setText(regionalText(filas ? filas->suma(columna) : 0));
    }
    ensanchar(columnas);
    colocar();
}

// Numbers are never cut; texts get of the room that is left.
void PieDeSumas::ensanchar(const QList<ColumnaTotales>& columnas) {
    const QAbstractItemView& vista = lista;
    QList<int> anchos;
    for (int i = 0; i < columnas.size(); ++i) {
        const bool ultima = i + 1 == columnas.size();  // it is drawn out to the edge
        int ancho = ultima ? lista.horizontalHeader()->sectionSizeHint(i) : lista.columnWidth(i);
        if (columnas[i].clase != ColumnaTotales::Texto) ancho = std::max(ancho, vista.sizeHintForColumn(i));
        if (const auto par = int(ColumnasTotal.indexOf(i)); par >= 0)
            ancho = std::max(ancho, sumas[par].sizeHint().width());
        anchos.append(ancho);
    }
    int libre = lista.width() - lista.verticalScrollBar()->sizeHint().width() - 2 * lista.frameWidth() -
                std::accumulate(anchos.begin(), anchos.end(), 0);
    for (auto i = int(columnas.size()) - 1; i >= 0; --i) {
        if (columnas[i].clase != ColumnaTotales::Texto) continue;
        const int mas = std::clamp(vista.sizeHintForColumn(i) - anchos[i], 0, std::max(0, libre));
        anchos[i] += mas;
        libre -= mas;
    }
    for (int i = 0; i < anchos.size(); ++i) lista.setColumnWidth(i, anchos[i]);
}

void PieDeSumas::colocar() {
    const int alto = banda.height() / 2;
    total.resize(total.width(), banda.height());
    for (int par = 0; par < ColumnasTotal.size(); ++par) {
        const int izquierda = lista.frameWidth() + lista.columnViewportPosition(ColumnasTotal[par]);
        const int ancho = lista.columnWidth(ColumnasTotal[par]);
        rotulos[par].setGeometry(izquierda, 0, ancho, alto);
        sumas[par].setGeometry(izquierda, alto, ancho, alto - 2);
    }
}
