/*
 * Lets the user edit an article's further text lines in a window of their own and hands them back
 * to the caller. ask() fills the heading and the boxes, then waits; take() passes the entries back
 * through a pointer that ask() has set, and closes the window. Closing it any other way leaves the
 * answer empty.
 */
#include "ui/masterdata/articles/lines.h"

#include <QShortcut>

#include "core/texts/textos.h"
#include "core/window/principal.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

Row lineRow(int line) {
    return {label({"lblTxt", line}, Txt::Descriptivo + u" %1"_qs.arg(PrimeraLineaAdicional + line)),
            text({"txt", line}, {.characters = 30, .rules = {.limit = 25}})};
}

Control value(int index, int characters) {
    // A label doesn't paint its background by itself, so the colour role needs the automatic fill
    // to be seen.
    return note({"lblMO", index}, {}, {.characters = characters}).with([](QWidget& label) {
        label.setBackgroundRole(QPalette::Base);
        label.setAutoFillBackground(true);
    });
}

WindowTable table() {
    return {
        .name = "FrmLinTxt2040",
        .title = Txt::Descriptivo + " 21 - 40",
        .body = column({
            row({note("lblCodigo", Txt::Codigo), value(0, 8), note("lblPlu", Txt::Plu), value(1, 6),
                 note("lblMostrador", Txt::Mostrador), value(2, 5), note("lblSTS", Txt::EstadoDosPuntos),
                 value(3, 16)}),
            line(),
            row({grid(each(0, 9, lineRow)), grid(each(10, LineasAdicionales - 1, lineRow))}),
        }),
        .buttons = {button("cmdG", Txt::Aceptar)},
    };
}

}  // namespace

FrmLinTxt2040::FrmLinTxt2040() : Editor(table(), Band::Low) {
    on(button("cmdG"), [this] { take(); });
    // Escape skips take(), so ask() returns nothing.
    on(*new QShortcut(Qt::Key_Escape, this), &QShortcut::activated, [this] { unload(); });
}

std::optional<QStringList> FrmLinTxt2040::ask(const RegArticulo& article, const Lineas2040& lines) {
    FrmLinTxt2040& window = form<FrmLinTxt2040>();
    // The order must match lblMO(0) to lblMO(2) in table(); number 3 is the state.
    for (int index = 0; const int number : {article.codigo, article.plu, article.codi_ident})
        window.values[index++].setText(u"  %1"_qs.arg(number));
    window.setCaption(window.values[3],
                      Caption("  ") + (lines.enviadas ? Txt::DatoEnviado : Txt::DatoModificado));
    for (auto [line, box] : window.boxes) box.setText(lines.lineas[line]);
    window.entriesShown();
    std::optional<QStringList> taken;
    // Points to a local variable, so it holds only while showAndWait() runs.
    window.taken = &taken;
    window.showAndWait(VentanaArticulos);
    return taken;
}

void FrmLinTxt2040::take() {
    if (taken) *taken = entries();
    unload();
}

void FrmLinTxt2040::takePlace() {
    Window::takePlace();
    // Aligns the right edges: an editor at 100, 1000 wide, puts a window of 400 at 700. It follows
    // the base class, whose placing it replaces.
    if (const QWidget* editor = parentWidget()) move(editor->x() + editor->width() - width(), editor->y());
}
