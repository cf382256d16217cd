#include "ui/settings/pages.h"

#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "core/window/keeproom.h"
#include "langqn/txt/settings.h"
#include "platform/forms/notation.h"

namespace settings {

using namespace notation;

namespace {

struct Category {
    int page;
    Caption caption;
};

std::vector<Category> categories() {
    std::vector<Category> all{{0, "General"},        {3, Txt::Totales},        {4, Txt::Moneda},
                              {6, Txt::Enlaces},     {7, Txt::PestanaSistema}, {8, Txt::ComandosLibres},
                              {10, Txt::Exportacion}};
    if (Estado.ModoMultitienda) std::erase_if(all, [](const Category& one) { return one.page == 6; });
    return all;
}

Control browse(Name name) { return button(name, "..."); }

// A language without an icon leaves a gap.
Control languageIcon(int index) {
    return button({"Image1", index}).with([](QWidget& icon) {
        keepRoom(icon);
        icon.setFixedSize(44, 40);
    });
}

Control generalPage() {
    Row languages = each(0, 9, languageIcon);
    languages.push_back(space());
    return grid({
        {note("Label46").bold().hidden()},
        {frame("FrameServidora", Txt::BalanzaServidora,
               row({label("LblKD40IP", "IP:"), text("TxtIPKD40", {.characters = 18}),
                    label("Label1", Txt::Puerto), text("TxtPuerto", {.characters = 6}),
                    label("Label52", "Servidora (Sección):"), text("Text1", {.characters = 3})}))},
        {frame("Frame12", Txt::NombreEmpresa, text("TxtEmpresa"))},
        {frame("Label53", "Orden Presentación artículos en Familia",
               column({option("Option5", "Orden correlativo por Código."),
                       option("Option6", "Orden Correlativo por Precio."),
                       option("Option7", "Orden Correlativo por Nombre."),
                       option("Option8", "Orden Correlativo por PLU."),
                       option("Option9", "Orden Correlativo por posición"),
                       check("ChkPosFam", Txt::UsarPosicionEnFamilias).hidden(),
                       check("ChkAsignTec", Txt::AsignarPosicionEnFamilias).hidden()})),
         column({frame("Frame29", "Pedido / Inventario",
                       column({check("ChkBorrarPedido", Txt::BorrarPedidoTrasRecogida).hidden(),
                               check("ChkPedidoFinalDia", Txt::BorrarPedidoFinDeDia).hidden(),
                               check("ChkSolicitarPedidoFin", Txt::SolicitarPedidoFinDeDia),
                               check("ChkSolicitarInventarioFin", Txt::SolicitarInventarioFinDeDia)})),
                 check("ChkSolicitarInventario", Txt::SolicitarInventarioEnContinua).hidden(),
                 check("ChkBorrarInventario", Txt::BorrarInventarioTrasRecogida).hidden(),
                 check("ChkInventarioFinal", Txt::BorrarInventarioFinDeDia).hidden(),
                 check("ChkSHname", "name=shortname"), check("ChkSubSec", "S. IMG.")})},
        {row(languages)},
        {workOptionsFrame()},
        {scaleSystemsFrame()},
        {scaleTextsPanel()},
    });
}

Control totalsPage() {
    const std::vector<Caption> intervals{"2    sec", "5    sec", "10  sec",  "15  sec",  "20  sec",
                                         "30  sec",  "45  sec",  "1    min", "2    min", "3    min",
                                         "4    min", "5    min", "10  min"};
    const Control withTheTotals =
        column({check("ChkGaReinit", Txt::ReiniciarNumeracionTiquets).disabled(),
                check("ChkBorrarTotalKD40", erasing(Txt::TotalesBaseBalanza)).disabled(),
                check("ChkBorrarEti", erasing(" I.V.A (V.A.T)")).disabled(),
                check("ChkParked", "Clear ticket Parked").disabled()});
    return column({
        frame("Frame6", Txt::RecepcionContinuaTiquets,
              grid({{check("ChkContinua", Txt::RecepcionContinuaTiquets)},
                    {label("LblIntervalo", Txt::Intervalo).disabled(),
                     editCombo("TxtIntervalo", {.characters = 9, .entries = intervals}).disabled()},
                    {check("ChkEnvioContinuo", Txt::ModificacionesEnMismoIntervalo).disabled()}})),
        check("ChkBorrarTotalGA", erasing(Txt::TotalesBalanzas)),
        row({note({}, {}, {.characters = 2}), withTheTotals}),
        check("ChkNoLabel", "No Recoger Etiquetas (Envasado, AutoServicio)").hidden(),
        check("ChkNoPack", "No recoger etiquetas AutoServicio").hidden(),
        check("ChkNoPre", "No recoger etiquetas Envasado").hidden(),
        check("ChkAcuSS", "Acumular SS").hidden(),
        check("ChkAcuET", "Acumular Envasado").hidden(),
        concentratorTotalsFrame(),
        scaleTotalsFrame(),
        frame("Frame28", "Cambios de Precio Realizados en Balanzas",
              check("ChkAbsorverCambios", Txt::AbsorberCambiosPrecio))
            .hidden(),
    });
}

Control currencyPage() {
    return column({
        frame("Frame11", "Euro",
              row({label("Label9", Txt::MonedaUtilizar),
                   combo("CmbMoneda", {.characters = 12, .entries = {"Nacional", "Euro"}})})),
        frame("Frame10", Txt::MonedaNacional + " (No Euro)",
              grid({{label("Label7", Txt::Decimales), text("TxtDecimales", {.characters = 3})},
                    {label("Label10", Txt::Simbolo), text("TxtSimbolo", {.characters = 8})}})),
    });
}

Control linksPage() {
    return column({
        check("ChkZerbal", Txt::EnlaceAscii),
        check("ChkCrandex", Txt::EnlaceSocket).hidden().disabled(),
        frame("Frame21", Txt::Opciones,
              grid({{label("Label30", Txt::FicheroImportacion), text("TxtZerbalFichero", {.characters = 24})},
                    {check("ChkZerbalTiquets", Txt::DejarFicherosTiquets)},
                    {label({"Label38", 0}, Txt::NombreFicheroTiquets),
                     row({text("TxtNombreTicket", {.characters = 14}), note({"Label38", 1}, ".ddm")})},
                    {option({"Option2", 0}, Txt::FicheroPorTiquet).hidden(),
                     option({"Option2", 1}, Txt::FicheroUnico).hidden()},
                    {label("LblAllTicket", Txt::FicheroUnico).hidden(),
                     text("TxtAllTicket", {.characters = 24}).hidden()},
                    {check("ChkZbDirecto", Txt::EnviarModificacionesAlRecoger)}}))
            .disabled(),
        socketLinkFrame(),
    });
}

Control systemPage() {
    const Caption hour = Txt::Hora + "(0-23)", minute = Txt::Minuto + "(0-59)";
    const auto number = [](Name name) { return text(name, {.characters = 3, .rules = {.number = true}}); };
    return column({
        frame("Frame18", Txt::CierreYRecogidaAutomaticos,
              grid({{note({"Label26", 0}, Txt::HoraCierre, {.characters = 18}), label("Label21", hour),
                     number("TxtCI_HORA"), label({"Label22", 0}, minute), number("txtCI_MINUTO")},
                    {note({"Label26", 1}, Txt::HoraRecogida), label("Label27", hour), number("TxtRE_HORA"),
                     label({"Label22", 1}, minute), number("TxtRE_MINUTO")},
                    {note("Label23", Txt::HoraEnBlanco)}})),
        frame("Frame13", Txt::OpcionCopiasSeguridad,
              column({check("ChkBackup", Txt::RealizarBackupBase),
                      row({label("Label11", "Path"), text("TxtBackup").grows(), browse({"CmdCarpeta", 0})}),
                      row({label("Label34", Txt::BorrarCopiasDeMas), number("TxtBackupErase"),
                           note({"Label33", 1}, Txt::DiasDeEdad)})})),
        frame("Frame19", Txt::BarraEstado,
              row({check("ChkIconificar", Txt::IconificarBarraEstado),
                   check("ChkIconificarInicio", Txt::IconificarInicio).disabled()})),
        row({label("Label32", Txt::BorrarTotalesDeMas), number("Txtdias"),
             note({"Label33", 0}, Txt::DiasDeEdad)}),
        check("ChklogSistema", Txt::ActivarTraza),
        check("ChkLogArticulos", Txt::LogArticulos),
        frame("Frame15", Txt::Ubicacion + "  dbTeclas.dbf", text("TxtDbteclas")).hidden(),
    });
}

Control commandsPage() {
    return grid(each(0, 4, [](int i) {
        return Row{label({"Label28", i}, Txt::Nombre), text({"TxtComando", i}, {.characters = 16}),
                   label({"Label29", i}, Txt::LineaComandos),
                   text({"TxtEjecutar", i}, {.characters = 30}).grows(), browse({"CmdPath", i})};
    }));
}

Control exportPage() {
    const std::vector<Caption> dates{"dd/mm/yy", "mm/dd/yy", "dd/mm/yyyy", "mm/dd/yyyy", "ddmmyy",
                                     "mmddyy",   "ddmmyyyy", "mmddyyyy",   "dd-mm-yy"};
    const std::vector<Caption> times{"hh:mm", "hhmm", "hh-mm", "hh"};
    return column({
        frame(
            "Frame24", Txt::Ubicacion,
            row({label("Label35", Txt::Carpeta), text("TxtPathExport").grows(), browse({"CmdCarpeta", 1})})),
        frame("Frame25", Txt::FormatoExportacion,
              grid({{note("Label37", Txt::Exportacion),
                     row({option({"Optdiario", 0}, Txt::Diario), option({"Optdiario", 1}, Txt::Acumulado)})},
                    {label({"Label36", 2}, Txt::FormatoFecha),
                     combo({"CmbFormato", 0}, {.characters = 13, .entries = dates})},
                    {label({"Label36", 3}, Txt::FormatoHora),
                     combo({"CmbFormato", 1}, {.characters = 13, .entries = times})},
                    {label({"Label36", 0}, Txt::SignoPositivo), text({"TxtPositivo", 0}, {.characters = 3})},
                    {label({"Label36", 1}, Txt::SignoNegativo), text({"TxtPositivo", 1}, {.characters = 3})},
                    {check("ChkAbsoluto", Txt::UtilizarValoresAbsolutos)}})),
    });
}

}  // namespace

Caption erasing(const Caption& what) { return withoutAccessKey(Txt::Borrar) + " " + what; }

QList<int> categoryPages() {
    QList<int> pages;
    for (const Category& category : categories()) pages.append(category.page);
    return pages;
}

WindowTable table() {
    std::vector<Caption> captions;
    for (const Category& category : categories()) captions.push_back(category.caption);
    Row pages{generalPage(),  highRangePage(),  concentratorPage(), totalsPage(),
              currencyPage(), lowRangePage(),   linksPage(),        systemPage(),
              commandsPage(), masterLinkPage(), exportPage(),       modemPage()};
    for (int i = 0; Control & page : pages) page = panel({"Pagina", i++}, page);
    return {
        .name = "FrmConfiguracion2",
        .title = Txt::Configuracion,
        .body = row({list("Lista", {.characters = 20, .entries = captions}), stack("Tabla", pages).grows()}),
        .buttons = {button("CmdAceptar", Txt::Aceptar), closeButton("CmdCancelar", Txt::Cancelar)}};
}

}  // namespace settings
