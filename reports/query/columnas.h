#pragma once
#include <functional>

#include "platform/text/caption.h"
#include "reports/query/tiquet.h"

// How tickets and their lines read, on the screen and on paper.

template <class Fila>
struct Columna {
    Caption rotulo;
    int ancho;  // twips
    std::function<QString(const Fila&)> texto;
};
const std::vector<Columna<Tiquet>>& ColumnasTiquet();
const std::vector<Columna<LineaTiquet>>& ColumnasLinea();

QString TextoNumero(const Tiquet& tiquet);
QString TextoTipo(const Tiquet& tiquet);  // these two are empty for a code that has no name
QString TextoPago(const Tiquet& tiquet);
QString TextoEstado(const Tiquet& tiquet);
QString TextoCancelada(const LineaTiquet& linea);
