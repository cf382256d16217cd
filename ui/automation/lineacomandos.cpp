#include "ui/automation/lineacomandos.h"

#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "core/window/keeproom.h"
#include "langqn/txt/settings.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

constexpr int fileBoxes = 4;

// By their numbers from 1.
std::vector<Caption> actions() {
    const Caption screen = Txt::MostrarPantallaDe + " ", import = Txt::Importar + " + ";
    std::vector<Caption> all{
        Txt::EnvioBaseMaestra,
        Txt::EnvioModificaciones,
        Txt::EnvioArticulosWeylo,
        Txt::EnvioCodigosBarras,
        Txt::EnvioVendedores,
        Txt::RecepcionGrandesTotales,
        Txt::ImportarFichero,
        screen + Txt::SeccionesYEquipos,
        screen + Txt::ConfiguracionArticulos,
        screen + Txt::Vendedores,
        screen + Txt::CodigosBarras,
        screen + Txt::CambiosPrecio,
        screen + Txt::TiposIva,
        Txt::Enviar + " " + Txt::TiposIva,
        Txt::ImportarFichero + " + " + Txt::EnvioModificaciones,
        Txt::ImportaYGeneraFichero,
        Txt::BackupMultitienda,
        Txt::RecepcionGrandesTotales + " + " + Txt::TituloEnvioModificaciones,
        Txt::RecogerTotalesSinBorrado,
        "ERASE TOTALS TABLES",
        import + Txt::Clientes + ".dat",
        import + "FAMPOS.dat",
        import + "VENPOS.dat",
        Txt::Exportar + " TOTALES.dat (not exported)",
        Txt::Exportar + " TOTALES.dat (all)",
        Txt::Exportar + " files into END_DAY.ini (all)",
        "Kill Server data. (Use under your own responsability)",
        Txt::Exportar + " files into END_DAY.ini (not exported)",
        Txt::ImportarGlobalDat,
        Txt::ImportarGlobalDat + " " + Txt::EnvioModificaciones,
        Txt::SolicitarPedido,
        Txt::SolicitarInventario,
        screen + Txt::Teclas,
    };
    for (int number = 0; Caption & words : all)
        words = Caption(QString::number(++number).leftJustified(4)) + words;
    return all;
}

// The files lie beside the program: no folder, no drive.
Row fileRow(int box) {
    const EntryRules bareName{.refuse = [](QChar key, const QString&) { return u"\\/:"_qs.contains(key); }};
    return {label({"lblAdicional", box}, Txt::Fichero + " " + QString::number(box + 1)),
            text({"TxtAdicional", box}, {.characters = 26, .rules = bareName})};
}

WindowTable table() {
    std::vector<Row> lines{
        {label("Label2", Txt::Comando),
         row({editCombo("CmbTexto", {.characters = 22}), space(), widget<StateLabel>("LblInfo")})},
        {skip(), note("Label1", "Indique con símbolos ## el lugar donde se indicará el número de tienda")},
        {label("Label3", Txt::Accion), combo("cmbaccion", {.characters = 62, .entries = actions()})},
    };
    for (int box = 0; box < fileBoxes; ++box) lines.push_back(fileRow(box));
    lines.push_back({skip(), check("ChkSalir", Txt::SalirAlFinalizar)});
    return {
        .name = "FrmLineaComandos",
        .title = Txt::ConfiguracionLineaComandos,
        .body = grid(lines),
        .buttons = {widget<ResultLine>("LblInfo2").grows(), button("CmdAceptar", Txt::Anadir),
                    button("CmdBorrar", Txt::Borrar), button("CmdDefecto", Txt::ValoresPorDefecto),
                    closeButton("CmdSalir", Txt::Salir)},
    };
}

}  // namespace

FrmLineaComandos::FrmLineaComandos() : Editor(table()) {
    label("Label1").setVisible(Estado.ModoMultitienda);
    for (auto [box, name] : files) {
        keepRoom(name);
        keepRoom(fileLabels[box]);
    }
    on(word, &ComboBox::picked, [this] { goOn(); });
    goesOnFromKey(acceptButton);
    on(action, [this] { showFiles(); });
    on(acceptButton, [this] { store(); });
    on(button("CmdBorrar"), [this] { remove(); });
    on(button("CmdDefecto"), [this] { restoreDefaults(); });
}

void FrmLineaComandos::load() {
    if (!hasMarker("cmdlinevekta.cfg")) EscribirComandosDefecto();
    CargarComandos();
}

void FrmLineaComandos::CargarComandos() {
    commands = LeerComandos();
    QStringList words;
    for (const DefinicionComando& command : std::as_const(commands)) words.append(command.Opcion);
    word.fill(words);
    word.setText({});
    showCommand(nullptr);
    goTo(word);
}

QString FrmLineaComandos::givenKey() {
    const QString given = word.text().trimmed().toUpper();
    return given.isEmpty() || given.startsWith(u'/') ? given : u'/' + given;
}

qsizetype FrmLineaComandos::givenCommand() {
    const auto found = std::ranges::find(std::as_const(commands), givenKey(), &DefinicionComando::Opcion);
    return found == commands.cend() ? -1 : found - commands.cbegin();
}

void FrmLineaComandos::showGiven(ComboBox&) {
    word.setText(givenKey());
    const qsizetype place = givenCommand();
    if (!hasUnstored()) showCommand(place < 0 ? nullptr : &commands[place]);
}

QStringList FrmLineaComandos::entries() const {
    QStringList all{action.text(), endsProgram.isChecked() ? "Y" : "N"};
    for (auto [box, name] : files) all.append(name.text());
    return all;
}

void FrmLineaComandos::showCommand(const DefinicionComando* command) {
    state.setStored(command);
    if (command) setCaption(acceptButton, Txt::Modificar);
    const int number = command ? command->accion() : 0;
    action.setCurrentIndex(number >= 1 && number <= action.count() ? number - 1 : -1);
    endsProgram.setChecked(!command || command->terminaPrograma());
    const QStringList names = command ? command->ficheros() : QStringList();
    for (auto [box, name] : files) name.setText(names.value(box));
    showFiles();
    entriesShown();
}

void FrmLineaComandos::showFiles() {
    for (auto [box, name] : files) {
        name.setVisible(ImportaFicheros(chosenAction()));
        fileLabels[box].setVisible(ImportaFicheros(chosenAction()));
    }
}

void FrmLineaComandos::store() {
    result.clear();
    if (const bool isNamed = takesKey(); !isNamed || givenKey().isEmpty()) {
        goTo(word);
        return showMessage(
            isNamed ? (Txt::FaltaAlgunDato + Txt::Comando).text() : LeerTextoIdioma(Txt::PrimeroElComando),
            Icon::Warning);
    }
    if (chosenAction() == 0) return showMessage(LeerTextoIdioma(Txt::ElijaAccion));
    const qsizetype place = givenCommand();
    QString list;
    if (ImportaFicheros(chosenAction())) {
        for (auto [box, name] : files)
            if (!name.text().trimmed().isEmpty()) list += (box == 0 ? "" : "\\") + name.text();
        if (list.isEmpty()) return showMessage(LeerTextoIdioma(Txt::IndiqueAlgunFichero));
        for (const QString& unseen : commands.value(place).ficheros().mid(fileBoxes)) list += u'\\' + unseen;
    }
    const DefinicionComando command{givenKey(), action.text(), (endsProgram.isChecked() ? "Y" : "N") + list};
    QList<DefinicionComando> changed = commands;
    place < 0 ? changed.append(command) : changed.replace(place, command);
    GuardarComandos(changed);
    result.done(place < 0 ? Txt::ComandoAnadido : Txt::ComandoModificado);
    CargarComandos();
}

void FrmLineaComandos::remove() {
    result.clear();
    const qsizetype place = givenCommand();
    if (place < 0) return;
    QList<DefinicionComando> changed = commands;
    changed.removeAt(place);
    GuardarComandos(changed);
    result.done(Txt::DatoBorrado);
    CargarComandos();
}

void FrmLineaComandos::restoreDefaults() {
    if (!askYesNo(LeerTextoIdioma(Txt::ConfirmarComandosPorDefecto), Icon::Warning, false)) return;
    EscribirComandosDefecto();
    unload();
}
