/*
 * Slides a coloured cover with a notice over a list and back, painting every step at once. Both
 * directions end in ajustar, which sets the final height whatever the last step reached.
 */
#include "auxiliary/windows/cortina.h"

#include <QThread>

#include "platform/files/paths.h"
#include "platform/forms/table.h"

namespace {
constexpr int paso = pixels(400);
}

// Keeps references only, so the three widgets must outlive this object.
Cortina::Cortina(QWidget& tela, Label& aviso, const QWidget& lista) : tela(tela), aviso(aviso), lista(lista) {
    tela.setPalette(QColor(0, 0, 128));
    tela.setAutoFillBackground(true);
    aviso.setStyleSheet("color: white");
}

void Cortina::bajar() {
    aviso.setVisible(desliza());
    for (int alto = 0; !bajada && alto < lista.height() && desliza(); alto += paso) {
        colgar(alto);
        pintar();
    }
    bajada = true;
    ajustar();
    pintar();
}

void Cortina::subir() {
    aviso.hide();
    for (int alto = lista.height(); alto > 0 && desliza(); alto -= paso) {
        colgar(alto);
        pintar();
    }
    bajada = false;
    ajustar();
    pintar();
}

void Cortina::ajustar() { colgar(bajada ? lista.height() : 0); }

void Cortina::colgar(int alto) {
    tela.setMinimumSize(0, 0);
    tela.setGeometry(lista.x(), lista.y(), lista.width(), alto);
    // Centred by the list's full height, not by `alto`, so the notice keeps its place during the
    // glide.
    aviso.setGeometry(0, (lista.height() - aviso.height()) / 2, lista.width(), aviso.height());
}

void Cortina::pintar() const {
    QThread::msleep(1);
    tela.parentWidget()->repaint();
}

bool Cortina::desliza() const { return lista.isVisible() && !hasMarker("linux.txt"); }
