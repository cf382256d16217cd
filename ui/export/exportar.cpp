#include "ui/export/exportar.h"

#include <QScopeGuard>

#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "interchange/templates/exportar.h"
#include "interchange/templates/maestros.h"
#include "interchange/templates/plantilla.h"
#include "langqn/txt/cycle.h"
#include "platform/forms/notation.h"
#include "platform/text/numbers.h"
#include "platform/text/regional.h"
#include "ui/export/hint.h"

namespace {

using namespace notation;

constexpr int buttonCount = 12;

Control templateButton(int index) {
    return button({"Command1", index})
        .disabled()
        .at(120 + index % 4 * 1320, 600 + index / 4 * 480, 1212, 372);
}

WindowTable table() {
    Row controls = each(0, buttonCount - 1, templateButton);
    controls.insert(controls.end(),
                    {
                        note("LblInfo", Txt::PulseFicheroAExportar, {.centred = true})
                            .bold()
                            .with(asHint)
                            .at(120, 120, 5172, 372),
                        text("TxtNombre", {.enter = "CmdExportar"}).at(120, 2040, 5172, 372),
                        widget<QProgressBar>("Barra").at(120, 2520, 5172, 492),
                        button("Command2", "Export. CSV's").bold().at(120, 3120, 1575, 495),
                        check("Check1", "Histórico (dd/mm/yy)").at(240, 3720, 2655, 315),
                        text("txtfecha", {.mask = "00/00/00;_"}).disabled().at(3120, 3720, 2175, 375),
                        button("CmdExportar", Txt::Exportar).bold().at(120, 4200, 1932, 492),
                        closeButton("CmdCancelar", Txt::Cancelar).bold().at(3360, 4200, 1932, 492),
                        list("File1").hidden(),
                        list("FileZB").hidden(),
                    });
    return {.name = "FrmExportar", .title = Txt::TituloExportarFicheros, .body = places(controls)};
}

// Null when "dd/mm/yy" is no day. Day 00 is the last of the month before.
QDate dayOf(const QString& text) {
    const auto month = regionalNumber(text.mid(3, 2)), year = regionalNumber(text.mid(6, 2));
    if (!month || !year) return {};
    const QDate first(fullYear(int(*year)), int(*month), 1);
    const int day = leadingWhole(text.left(2));
    return day <= first.daysInMonth() ? first.addDays(day - 1) : QDate();
}

bool endsTheWindow(TipoPlantilla type) {
    using enum TipoPlantilla;
    return type != Secciones && type != Vendedores && type != Horario;
}

}  // namespace

FrmExportar::FrmExportar() : Editor(table()) {
    on(templateButtons, [this](int index) { runTemplate(templates[index]); });
    on(button("CmdExportar"), [this] { runTyped(); });
    on(button("Command2"), [this] { run("CSV", ExportarCSV); });
    on(anotherDay, [this] { chooseDay(); });
    day.check = [this] { return dayIsValid(); };
}

void FrmExportar::load() {
    const QStringList all = NombresDePlantillas();
    for (const QString& name : all) get<ListBox>("File1").append(name + ".fet");
    templates = all.mid(0, buttonCount);
    for (int index = 0; const QString& name : std::as_const(templates)) {
        Button& button = templateButtons[index++];
        QString shown = button.fontMetrics().elidedText(name, Qt::ElideMiddle, button.width() - 10);
        if (shown != name) button.setToolTip(name.toHtmlEscaped());
        button.setText(shown.replace(u'&', "&&"));
        button.setEnabled(true);
    }
    bar.setValue(0);
    anotherDay.setVisible(Parametros.ExportSoloDiario);
    day.setVisible(Parametros.ExportSoloDiario);
    cancel.setEnabled(!Estado.ComandoEnCurso);
}

void FrmExportar::chooseDay() {
    if (anotherDay.isChecked()) day.setText(regional().date(QDate::currentDate()));
    day.setEnabled(anotherDay.isChecked());
}

bool FrmExportar::dayIsValid() {
    if (!anotherDay.isChecked() || dayOf(day.displayText()).isValid()) return true;
    showMessage(LeerTextoIdioma(Txt::FechaNoValida), Icon::Critical);
    return false;
}

void FrmExportar::runTyped() {
    const auto isTyped = [&](const QString& name) { return name.toUpper() == typedName.text().toUpper(); };
    if (const auto found = std::ranges::find_if(templates, isTyped); found != templates.end())
        runTemplate(*found);
}

void FrmExportar::runTemplate(const QString& name) {
    if (!dayIsValid()) return goTo(day);
    const QDate chosen = anotherDay.isChecked() ? dayOf(day.displayText()) : QDate();
    cancel.setEnabled(false);  // what was exported can't be taken back; the close box stays
    const bool done = run(name, [&](const OpcionesExportacion& options) {
        return ExportarFichero(name, chosen, false, options);
    });
    if (done && endsTheWindow(LeerPlantillaFet(name).tipo)) unload();
}

bool FrmExportar::run(const QString& name,
                      const std::function<Exportacion(const OpcionesExportacion&)>& work) {
    const auto follow = [this](qint64 done, qint64 all) { bar.setValue(int(done * bar.maximum() / all)); };
    bar.setValue(0);
    Exportacion result;
    {
        // Tickets with their lines let events in, and with them a second press.
        const auto release = qScopeGuard([this, focused = focusWidget()] {
            setEnabled(true);
            if (focused) focused->setFocus();
        });
        setEnabled(false);
        result = work({.avance = follow});
    }
    if (result.fallo) showMessage(*result.fallo);
    if (!result.aviso.isEmpty()) showMessage(result.aviso, Icon::Information);
    if (!result.reparos.isEmpty())
        showMessage(name + ": " + LeerTextoIdioma(Txt::VerRegistro), Icon::Warning);
    return !result.fallo;
}
