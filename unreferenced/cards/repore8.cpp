/*
 * Draws one price card filled with placeholder texts and gives the drawing function to labelSheet,
 * which builds the sheet from it. Frames and texts stand in two tables in hundredths of the card,
 * so the layout follows whatever card size is passed in.
 */
#include "unreferenced/cards/repore8.h"

#include <QPainter>

#include "platform/print/labelsheet.h"
#include "platform/print/lettering.h"

namespace {

struct Letrero {
    const char* texto;
    QRect sitio;  // in hundredths of the card
    double puntos;
    Qt::Alignment lado = Qt::AlignLeft;
};

constexpr char descriptivo[] = "XXXXXXXXXXXXXXXXXXXXXXXXX";
constexpr Letrero letreros[] = {
    {descriptivo, {5, 6, 90, 14}, 14, Qt::AlignHCenter},
    {"Precio:", {5, 24, 20, 22}, 12},
    {"99999.99", {25, 24, 52, 22}, 28, Qt::AlignRight},
    {" / Kg.", {78, 24, 17, 22}, 12},
    {"Origen......:", {5, 53, 21, 12}, 9},
    {descriptivo, {27, 53, 48, 12}, 8},
    {"Categoria.:", {5, 67, 21, 12}, 9},
    {descriptivo, {27, 67, 48, 12}, 8},
    {"Calibre.....:", {5, 81, 21, 12}, 9},
    {descriptivo, {27, 81, 48, 12}, 8},
    {"Tecla", {78, 53, 18, 12}, 9, Qt::AlignHCenter},
    {"XXX", {78, 65, 18, 16}, 16, Qt::AlignHCenter},
    {"99999.99", {78, 81, 18, 12}, 8, Qt::AlignHCenter},
};
// Neighbouring frames share their edges, as 4 + 18 = 22, 22 + 28 = 50 and 3 + 74 = 77; moving one
// means moving the next.
constexpr QRect marcos[] = {{3, 4, 94, 18}, {3, 22, 94, 28}, {3, 50, 74, 46}, {77, 50, 20, 46}};

void pintarFicha(QPainter& pintor, QSize ficha, int) {
    // On a card of 2000 by 1000 the first frame, {3, 4, 94, 18}, becomes {60, 40, 1880, 180}.
    const QTransform escala = QTransform::fromScale(ficha.width() / 100.0, ficha.height() / 100.0);
    pintor.setPen(QPen(Qt::black, 15));
    for (const QRect& marco : marcos) pintor.drawRect(escala.mapRect(marco));
    for (const auto& [texto, sitio, puntos, lado] : letreros)
        paintText(pintor, escala.mapRect(sitio), texto,
                  {.font = {.size = puntos, .bold = puntos > 12},
                   .align = lado | Qt::AlignVCenter,
                   .oneLine = true});
}

}  // namespace

PrintDocument ReporE8() { return labelSheet(labelsPerSheet, pintarFicha, "TesselQN"); }
