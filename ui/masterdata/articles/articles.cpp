#include "ui/masterdata/articles/articles.h"

#include <QMouseEvent>
#include <QPainter>
#include <QScreen>
#include <QTabBar>
#include <QTabWidget>

#include "admin/users/derechos.h"
#include "core/shop/modotextos.h"
#include "core/state/mostradorusuario.h"
#include "core/state/parametros.h"
#include "core/window/principal.h"
#include "database/articles/listas.h"
#include "interchange/systems/olmera.h"
#include "platform/files/paths.h"
#include "ui/masterdata/articles/hidden.h"
#include "ui/masterdata/articles/layout.h"

FrmArticulo2::FrmArticulo2() : Editor(articleEditorTable(), Band::Low) {
    VentanaArticulos = this;
    setWindowFlag(Qt::FramelessWindowHint);
    // Measuring every entry would take longer than all the rest.
    for (ComboBox* list : {&code, &plu, &family})
        list->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    textTabs.setCurrentIndex(firstLongTextTab);
    // Tab ends at the long text, so that Shift+Tab reaches it from the code.
    QWidget* before = &button("CmdSalir");
    for (QWidget* next : std::initializer_list<QWidget*>{textTabs.tabBar(), &longTexts[0], &longTexts[1]})
        setTabOrder(std::exchange(before, next), next);
    connectKeys();
    connectCommands();
    connectHiddenArticleControls(*this);
}

void FrmArticulo2::load() {
    const bool mayChange = !Parametros.UsuariosActivos || TienePermiso(DerechoArticulos);
    storeButton.setEnabled(mayChange);
    button("CmdBorrar").setEnabled(mayChange);
    button("CmdPL").setVisible(hasMarker("teclasp.exe"));

    const MostradoresDeArticulos counters = MostradoresParaArticulos();
    {
        const QSignalBlocker quiet(counter);
        counter.fill(counters.numeros);
        counter.setText(counters.primeroVivo);
    }
    LlenarCodigos();
    counterChosen();
    showNew(following());
    code.setFocus();
}

QStringList FrmArticulo2::entries() const {
    return data.texts() + heldLines.value_or(QStringList()) +
           (state.isStored() ? QStringList() : longTexts.texts());
}

// It lies over the main window, and is larger only where its content needs that.
void FrmArticulo2::takePlace() {
    const bool overMain = VentanaPrincipal && VentanaPrincipal->isVisible();
    const QRect room = screen()->availableGeometry();
    const QRect main = overMain ? VentanaPrincipal->frameGeometry() : QRect();
    QRect place({}, QSize(main.width(), pixels(7200)).boundedTo(room.size()).expandedTo(minimumSizeHint()));
    overMain ? place.moveTopLeft(main.topLeft()) : place.moveCenter(room.center());
    place.moveLeft(std::max(room.left(), std::min(place.left(), room.right() + 1 - place.width())));
    place.moveTop(std::max(room.top(), std::min(place.top(), room.bottom() + 1 - place.height())));
    setGeometry(place);
}

// A line in place of the frame.
void FrmArticulo2::paintEvent(QPaintEvent*) {
    QPainter painter(this);
    painter.setPen(QPen(palette().highlight(), 2));
    painter.drawRect(rect());
}

// A click on a key that the article on show locks asks for another article.
void FrmArticulo2::mousePressEvent(QMouseEvent* event) {
    for (ComboBox* key : {&code, &counter, &plu}) {
        if (key->isEnabled() || !key->rect().contains(key->mapFrom(this, event->pos()))) continue;
        if (key == &counter && MostradorUsuario() != 0) continue;
        attempt([&] {
            if (!state.isStored() || !letsGo()) return enableKeys();
            if (state.isStored()) clear();
        });
        moveFocus(*key);
    }
}

void FrmArticulo2::closeRequested(CloseReason reason) {
    typingPause.stop();
    if (hasMarker("olmera.txt")) attempt([] { ExportarArticulosOlmera(); });
    attempt(AsegurarModoTextos);
    unload(reason);
}
