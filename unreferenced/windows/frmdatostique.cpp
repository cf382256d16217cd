#include "unreferenced/windows/frmdatostique.h"

#include "core/texts/textos.h"
#include "core/window/principal.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

Row numbered(const char* labelName, const char* boxName, TextId words, int index) {
    return {
        label({labelName, index}, words + " " + QString::number(index + 1)).bold(),
        text({boxName, index}, {.characters = AnchoDatoTique, .rules = {.limit = AnchoDatoTique}}).bold()};
}

WindowTable table() {
    std::vector<Row> lines;
    for (int i = 0; i < CabecerasTique; ++i) lines.push_back(numbered("LblCab", "TxtCab", Txt::Cabecera, i));
    lines.push_back({line()});
    for (int i = 0; i < LeyendasTique; ++i) lines.push_back(numbered("LblLey", "TxtLey", Txt::Leyenda, i));
    return {.name = "FrmDatosTique",
            .title = Txt::DatosTiquet,
            .body = grid(lines),
            .buttons = {button("CmdAceptar", Txt::Aceptar).bold(),
                        closeButton("CmdSalir", Txt::Cancelar).bold()}};
}

}  // namespace

FrmDatosTique::FrmDatosTique() : Editor(table()) {
    for (auto [index, box] : array<TextBox>("TxtCab")) fields.bind(box, lines[index]);
    for (auto [index, box] : array<TextBox>("TxtLey")) fields.bind(box, lines[CabecerasTique + index]);
    on(button("CmdAceptar"), [this] { store(); });
}

void FrmDatosTique::load() {
    // Lines that couldn't be read must not be stored over.
    button("CmdAceptar").setEnabled(attempt([this] { lines = LeerDatosTique(); }));
    fields.show();
}

void FrmDatosTique::store() {
    fields.read();
    GuardarDatosTique(lines);
    unload();
}

void FrmDatosTique::unloading(CloseReason) { HabilitarPrincipal(true); }
