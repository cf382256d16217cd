#include "core/texts/textos.h"
#include "platform/forms/notation.h"
#include "ui/settings/pages.h"

namespace settings {

using namespace notation;

namespace {

const std::vector<Caption> speeds{"1200", "2400", "9600", "14400", "19200"};
const std::vector<Caption> parities{"E", "O", "N"};
const std::vector<Caption> dataBits{"8", "7"};

Control choice(Name name, const std::vector<Caption>& entries) {
    return combo(name, {.characters = 8, .entries = entries});
}

Control ports(Name name, int count) {
    return choice(name, each(1, count, [](int port) { return Caption("COM" + QString::number(port)); }));
}

Control number(Name name) { return text(name, {.characters = 6, .rules = {.number = true}}); }
Control address(Name name) { return text(name, {.characters = 15, .mask = "000.000.000.000;_"}); }

Caption receiving(const Caption& what) { return Txt::RecibirTotalesDe + " " + what; }
Caption usingOf(const Caption& what) { return Txt::Utilizar + " " + what; }

Caption totalsOfKind(int kind) {
    const Caption kinds[] = {Txt::Venta, "Super", Txt::OpcionEnvasado, Txt::Autoservicio};
    return receiving(kinds[kind]);
}

}  // namespace

std::vector<Caption> concentratorSizes() {
    return each(1, 3, [](int i) {
        return Caption(QString::number(2 * i + 1)) + " " + Txt::SeccionesVenta + " + 1 " + Txt::Envasado;
    });
}

Control scaleSystemsFrame() {
    const auto printModel = [](int i) {
        constexpr const char* models[] = {"LQ7 STD", "LQ7 CE", "LQ7 ZB", "LQ7 LCD"};
        return option({"OptLQ7", i}, models[i]).disabled();
    };
    const Control rows = grid({
        {check("ChkGamaAlta", Txt::UtilizarWeylo)},
        {check("ChkKD40", Txt::UtilizarConcentradorKd40),
         panel({}, row({option({"OptKD40", 0}, "KD40").disabled(),
                        option({"OptKD40", 1}, "J5 / J4").disabled(), check("chkJ4Cod", "COD")}))},
        {check("ChkZemoNet", Txt::Red + " N20"),
         panel({}, row({option({"OptZEMO", 0}, "Zemo").hidden().disabled(),
                        option({"OptZEMO", 1}, "N20").hidden().disabled()}))},
        {check("ChkZemoLabel", Txt::Red + " Orbel BX-DVR"),
         row({check("Option3", "9600").disabled(), check("option4", "19200").disabled(),
              check("CheckOrbelNew", "Orbel V:1-X-YL0").disabled(),
              check("CheckOrbelAlfa", "Orbel V4 Alfa.").disabled(), check("Check31R", "31R.").disabled(),
              check("Check47R", "47R.").disabled()})},
        {check("ChkZemoPrint", "LQ7 / LQ7 LCD"), panel({}, row(each(0, 3, printModel)))},
    });
    return frame("Frame1", "Tipo de Sistemas a utilizar", rows).hidden();
}

Control workOptionsFrame() {
    const Control rows = grid({
        {check("ChkPantallas", Txt::ActivarPantallasRemotas + ".   " + Txt::Puerto),
         row({number("TxtPuertoPantallas").disabled(), label("Label8", Txt::ReintentosComunicacion),
              text("TxtRetries", {.characters = 3})})},
        {check("ChkPasarela", Txt::UsaPasarelaRemota),
         row({label("Label44", Txt::Host + " :").disabled(), address("TxtPasarelaHost").disabled(),
              label("Label45", Txt::Puerto).disabled(), number("TxtPasarelaPort").disabled()})},
        {check("ChkModem", Txt::UtilizarModem), check("ChkPlu0", Txt::RechazarPrecioCero)},
        {check("ChkFamilias", Txt::FamiliasFijas),
         check("ChkGruposConservacion", usingOf(Txt::GruposConservacion))},
        {check("ChkEstiloInterfaz", Txt::EstiloBarra).hidden(),
         check("ChkEtikor", usingOf(Txt::Etikor)).hidden()},
    });
    return frame("Frame9", "Opciones de Trabajo", rows).hidden();
}

Control scaleTextsPanel() {
    const auto line = [](int i) {
        return Row{label({"Label2", i == 0 ? 10 : i}, "A.T. " + QString::number(i + 1)),
                   text({"TxtTexto", i}, {.rules = {.limit = 40}})};
    };
    return panel("TextosBalanza", grid(each(0, 9, line))).hidden();
}

Control concentratorTotalsFrame() {
    Row boxes = each(0, 3, [](int i) { return check({"ChkTotalesKD40", i}, totalsOfKind(i)); });
    boxes.push_back(check("ChkBorrarTiquet", erasing(" TICKET.DAT")));
    return frame("Frame8", "KD40", column(boxes)).hidden();
}

Control scaleTotalsFrame() {
    std::vector<Row> rows = each(0, 3, [](int i) {
        return Row{note({"Label24", i}, totalsOfKind(i)), check({"ChkTotalesGamaAlta", i}),
                   check({"ChkTotalesGamaAlta", i + 4})};
    });
    rows.insert(rows.begin(), {skip(), note({"Label25", 0}, Txt::Red), note({"Label25", 1}, "Local")});
    rows.push_back({note("LabelMRL", "Eliminar Vendedores tras Borrado de totales.").hidden().disabled(),
                    check("CheckMRL", "Check1").hidden().disabled()});
    rows.push_back({check("ChkNoTiquet", Txt::ChequeoRigidoTiquets)});
    rows.push_back({check("ChkTotalesVacuno", receiving(Txt::RotuloFichasVacuno)).disabled()});
    rows.push_back({check("ChkBorrarVacuno", erasing(Txt::TotalesFichasVacuno)).disabled()});
    return frame("Frame7", "Sorbel", grid(rows)).hidden();
}

Control socketLinkFrame() {
    const Control rows = grid({{label("Label18", Txt::Host), address("txtCI_HOST")},
                               {label("Label19", Txt::PuertoTcp), number("txtCI_TCP")},
                               {label("Label20", Txt::PuertoUdp), number("txtCI_UDP")}});
    return frame("Frame17", "Datos de Comunicaciones con el Host", rows).hidden();
}

Control highRangePage() {
    const Control serialLine = grid({{label({"Label2", 0}, Txt::Puerto), ports("CmbCOM", 5)},
                                     {label("Label3", Txt::Baudios), choice("CmbVelocidad", speeds)},
                                     {label("Label4", Txt::BitsDatos), choice("CmbBits", dataBits)},
                                     {label("Label5", Txt::Paridad), choice("CmbParidad", parities)}});
    const Control versions = column({
        check("ChkL000", "Version >= 00L-000."),
        check("chkLin2040",
              "Versión F.00C o posterior: Programación de textos adicionales de artículo líneas 20 - 40"),
        check("ChkClientes", Txt::VersionDClientes),
        check("Chk20Lineas", Txt::UsarVeinteLineas),
        check("ChkFichaVacuno", usingOf(Txt::RotuloFichasVacuno)).disabled(),
        row({option({"Option1", 0}, Txt::VersionAnteriorAD),
             option({"Option1", 1}, Txt::VersionDOPosterior)}),
    });
    return column({
        frame("Frame14", Txt::FamiliaEspecial,
              grid({{label("Label12", Txt::RotuloFamilia), number("TxtFamiliaVacuno")},
                    {label("Label13", Txt::Etiqueta), number("TxtEtiquetaVacuno")}}))
            .disabled(),
        check("ChkSolicitarPedido", Txt::SolicitarPedidoEnContinua),
        frame("Frame16", "Versión 9 y posteriores", versions).hidden(),
        frame("Frame2", Txt::TituloComunicaciones,
              column({check("ChkMultiSorbel", Txt::ServidoraPorSeccion).hidden(),
                      option("OptTCPIP", "Ethernet (TCP/IP)"), option("OPTRS232", "Serial (RS-232)").hidden(),
                      frame("Frame4", "RS-232", serialLine).hidden()})),
    });
}

Control concentratorPage() {
    const std::vector<Caption> protocols{"Standard", "Standard Extend.", "Modem", "P-4", "P-5"};
    const Control rows = grid({
        {row({option({"OptKD40Comu", 0}, Txt::RutaRed), option({"OptKD40Comu", 1}, "Serial RS-232"),
              option({"OptKD40Comu", 2}, "TCP/IP")})},
        {label("Label6", Txt::RutaRedConcentrador),
         row({text("TxtPathKD40").grows(), button("CmdElegirPAthKD40", "...")})},
        {label("Label15", Txt::Puerto), ports("CmbKD40Port", 5)},
        {label("Label17", Txt::Velocidad), choice("CMBKD40Baudios", speeds)},
        {label("Label14", Txt::BitsDatos), choice("CmbKD40bits", dataBits)},
        {label("Label16", Txt::Paridad), choice("CmbKD40Paridad", parities)},
        {label("lblProtocolo", Txt::Protocolo), combo("CmbProtocolo", {.entries = protocols})},
        {label("LblTipoJ4", Txt::NumeroSecciones), combo("CmbTipoJ4", {.entries = concentratorSizes()})},
        {label("LblKD40TCP", "Port:"), number("TxtTCPKD40")},
        {check("Chk4Lineas", Txt::CuatroLineasDescriptivo)},
    });
    return column({frame("Frame5", Txt::TituloComunicaciones, rows)});
}

Control lowRangePage() {
    return column({
        frame("Frame3", "Red Zemo1 / N20",
              grid({{label("Label48", Txt::NumeroEquipoConectado), number("TxtEquipoN20")},
                    {label("Label47", Txt::Puerto), ports("CmbPortN20", 6)}})),
        frame("Frame23", "Red Zemo2",
              grid({{label("Label49", Txt::NumeroEquipoConectado), number("TxtEquipoLabel")},
                    {label("Label50", Txt::Puerto), ports("CmbPortLabel", 6)}}))
            .hidden(),
        frame("Frame30", "ZemoPrint / LQ7",
              grid({{check("ChkPedidoLQ7", "Solicitar pedido/inventario al recoger totales").hidden()},
                    {check("ChkZemoSoloUna", Txt::SoloUnaMaquina)},
                    {label("Label51", Txt::Puerto), ports("CmbPortPrint", 6)}}))
            .disabled(),
    });
}

Control masterLinkPage() {
    const Control rows = grid({
        {option({"OptMaestro", 0}, "Tessel Basic Master"), option({"OptMaestro", 1}, "Tessel Basic Slave")},
        {label({"Label31", 0}, Txt::PuertoLocal), number("TxtMasterLPort")},
        {label({"Label31", 1}, Txt::HostRemoto), address("TxtMasterRHost")},
        {label({"Label31", 3}, Txt::RutaRed), text("TxtMasterPath")},
    });
    return column({check("ChkMaestro", "Activar Configuración Master/Slave").hidden(),
                   frame("Frame22", Txt::ConfiguracionMasterSlave, rows).hidden()});
}

Control modemPage() {
    const Control rows = grid({
        {label("Label39", Txt::VelocidadModem),
         row({choice("CmbModemVelocidad", {"1200", "2400", "9600", "19200"}),
              note("Label40", Txt::Baudios)})},
        {label("Label41", Txt::PuertoModem), ports("CmbModemPuerto", 4)},
        {label("Label42", Txt::TelefonoModem), text("TxtModemTel")},
        {check("ChkColgarModem", Txt::ColgarAutomaticamente)},
        {label("Label43", Txt::Cadena), text({"TxtModemCadena", 0})},
        {text({"TxtModemCadena", 1}).hidden(), text({"TxtModemCadena", 2}).hidden()},
    });
    return column({frame("Frame26", Txt::Modem, rows)});
}

}  // namespace settings
