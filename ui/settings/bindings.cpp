// Which control holds which setting.
#include <QRegularExpression>

#include "core/settings/ficheroparametros.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "ui/settings/dependents.h"
#include "ui/settings/draft.h"

namespace settings {

namespace {

using P = ParametrosTienda;

// Names a control and a member of the settings, without an object; bindSettings joins them with
// `s.*member`. The control is looked up at run time, so a mistyped name still compiles.
template <class T>
struct Binding {
    const char* control;
    T P::*member;
};

// In the order of showing: a box comes before those that its handler sets.
constexpr Binding<bool> switches[] = {
    {"ChkFamilias", &P::FamiliasFijas},
    {"ChkSubSec", &P::SubseccionesFijas},
    {"Chk4Lineas", &P::KD40CuatroLineas},
    {"ChkMultiSorbel", &P::VariasServidoras},
    {"ChkEnvioContinuo", &P::EnvioContinuo},
    {"ChkPedidoLQ7", &P::LQ7PedidoTotales},
    {"ChkZemoSoloUna", &P::ComunicarSoloUna},
    {"ChkSolicitarPedido", &P::PedidoEnRecogida},
    {"ChkBorrarPedido", &P::BorrarPedidoRecogida},
    {"ChkPedidoFinalDia", &P::BorrarPedidoFinDia},
    {"ChkSolicitarInventario", &P::InventarioEnRecogida},
    {"ChkBorrarInventario", &P::BorrarInventarioRecogida},
    {"ChkInventarioFinal", &P::BorrarInventarioFinDia},
    {"ChkSolicitarPedidoFin", &P::PedidoFinDia},
    {"ChkSolicitarInventarioFin", &P::InventarioFinDia},
    {"ChkPlu0", &P::RechazarPrecioCero},
    {"ChkAbsorverCambios", &P::AbsorberCambiosPrecio},
    {"ChkColgarModem", &P::ModemColgar},
    {"chkLin2040", &P::Lineas2040},
    {"ChkNoTiquet", &P::ChequeoRigido},
    {"ChkGaReinit", &P::ReiniciarNumeracion},
    {"ChkZbDirecto", &P::EnvioDirectoAscii},
    {"ChkLogArticulos", &P::LogArticulos},
    {"ChklogSistema", &P::LogSistema},
    {"ChkZerbalTiquets", &P::ZerbalDejarTiquets},
    {"ChkContinua", &P::RecepcionContinua},
    {"ChkBorrarTotalGA", &P::WeyloBorrarTotales},
    {"ChkBorrarTotalKD40", &P::KD40BorrarTotales},
    {"ChkTotalesKD40(0)", &P::KD40TotalesVenta},
    {"ChkTotalesKD40(1)", &P::KD40TotalesSuper},
    {"ChkTotalesKD40(2)", &P::KD40TotalesEnvasado},
    {"ChkTotalesKD40(3)", &P::KD40TotalesAutoservicio},
    {"ChkTotalesGamaAlta(0)", &P::WeyloTotalesVenta},
    {"ChkTotalesGamaAlta(1)", &P::WeyloTotalesSuper},
    {"ChkTotalesGamaAlta(2)", &P::WeyloTotalesEnvasado},
    {"ChkTotalesGamaAlta(3)", &P::WeyloTotalesAutoservicio},
    {"ChkTotalesGamaAlta(4)", &P::WeyloTotalesVentaLocal},
    {"ChkTotalesGamaAlta(5)", &P::WeyloTotalesSuperLocal},
    {"ChkTotalesGamaAlta(6)", &P::WeyloTotalesEnvasadoLocal},
    {"ChkTotalesGamaAlta(7)", &P::WeyloTotalesAutoservicioLocal},
    {"ChkTotalesVacuno", &P::VacunoRecibirTotales},
    {"ChkBorrarTiquet", &P::KD40BorrarTicketDat},
    {"ChkBorrarVacuno", &P::VacunoBorrarTotales},
    {"ChkBorrarEti", &P::KD40BorrarEtiDat},
    {"ChkIconificar", &P::IconificarBarra},
    {"ChkIconificarInicio", &P::IconificarInicio},
    {"ChkBackup", &P::BackupTrasTotales},
    {"ChkAbsoluto", &P::ExportValorAbsoluto},
};

// TxtIPKD40 stands here and not in `addresses`, so a host's name in IpVektaQN is passed to its
// box.
constexpr Binding<QString> texts[] = {
    {"TxtIPKD40", &P::IpVektaQN},
    {"TxtEmpresa", &P::NombreEmpresa},
    {"TxtModemTel", &P::ModemTelefono},
    {"TxtAllTicket", &P::NombreFicheroUnico},
    {"TxtNombreTicket", &P::PatronFicheroTiquets},
    {"TxtZerbalFichero", &P::FicheroZerbal},
    {"TxtPathKD40", &P::RutaRedKD40},
    {"TxtSimbolo", &P::SimboloMoneda},
    {"TxtBackup", &P::RutaBackup},
    {"TxtFamiliaVacuno", &P::FamiliaEspecial},
    {"TxtEtiquetaVacuno", &P::EtiquetaEspecial},
    {"TxtDbteclas", &P::RutaDbTeclas},
    {"TxtPositivo(0)", &P::ExportSignoPositivo},
    {"TxtPositivo(1)", &P::ExportSignoNegativo},
    {"TxtPathExport", &P::ExportRuta},
};

// Apart from `texts` because bindAddress shows dotted numbers only. The master's host isn't a
// member of ParametrosTienda, so bindTheRest binds it.
constexpr Binding<QString> addresses[] = {{"TxtPasarelaHost", &P::HostPasarela},
                                          {"txtCI_HOST", &P::HostSocket}};

constexpr Binding<int> numbers[] = {
    {"TxtPuerto", &P::PuertoVektaQN},      {"TxtRetries", &P::Reintentos},
    {"TxtEquipoN20", &P::EquipoN20},       {"TxtEquipoLabel", &P::EquipoOrbelBX},
    {"TxtDecimales", &P::DecimalesMoneda}, {"TxtPasarelaPort", &P::PuertoPasarela},
};

constexpr Binding<int> dayCounts[] = {{"Txtdias", &P::DiasTotales}, {"TxtBackupErase", &P::DiasBackup}};

constexpr Binding<int> positions[] = {{"CmbTipoJ4", &P::SeccionesJ4J5},
                                      {"CmbFormato(0)", &P::ExportFormatoFecha},
                                      {"CmbFormato(1)", &P::ExportFormatoHora}};

// The stored number is the entry's index plus one: 1 is the first entry and 0 is none.
constexpr Binding<int> positionsFromOne[] = {
    {"CmbPortN20", &P::PuertoN20},
    {"CmbPortLabel", &P::PuertoOrbelBX},
    {"CmbPortPrint", &P::PuertoLQ7},
    {"CmbModemPuerto", &P::ModemPuerto},
    {"CmbModemVelocidad", &P::ModemVelocidad},
};

// A host's name leaves the box empty: the mask would pick the digits out of it.
void bindAddress(Fields& fields, TextBox& box, QString& member) {
    static const QRegularExpression groups(R"(\A\d{1,3}(\.\d{1,3}){3}\z)");
    const auto shown = [](const QString& host) { return groups.match(host).hasMatch() ? host : QString(); };
    fields.bind(box, member, shown, std::identity());
}

// A count below 1 is shown as an empty box: 30 gives `30`, while 0 and -1 give nothing. On the way
// back leadingWhole turns the text into the number.
void bindDays(Fields& fields, TextBox& box, int& member) {
    fields.bind(
        box, member, [](int days) { return days < 1 ? QString() : QString::number(days); },
        [](const QString& text) { return leadingWhole(text); });
}

// Goes by the entry's text both ways. A stored 3 shows the entry at index 2, and finding that text
// gives 2 + 1 = 3. A stored 0 asks for index -1, which has no text; a text that isn't listed gives
// -1 + 1 = 0. Of two equal entries the first is found, so the texts must differ.
void bindFromOne(Fields& fields, ComboBox& list, int& member) {
    fields.bind(
        list, member, [&list](int position) { return list.itemText(position - 1); },
        [&list](const QString& entry) { return list.findText(entry) + 1; });
}

// The settings in the form in which they are shown.
void prepare(ConfiguracionPedida& asked) {
    P& s = asked.valores;
    // `A`, a line break and `B` become `A||B`, so the name is one line in its box.
    s.NombreEmpresa.replace("\r\n", "||");
    s.RutaDbTeclas = trimBlanks(s.RutaDbTeclas);
    for (QString& name : s.ComandoLibreNombre) name = trimBlanks(name);
    for (QString& line : s.ComandoLibreLinea) line = trimBlanks(line);
    // FrmConfiguracion2::load copies the draft's address and port to `Parametros` after this, so
    // an empty one has to be filled by then.
    if (s.IpVektaQN.isEmpty()) s.IpVektaQN = "127.0.0.1";
    if (s.PuertoVektaQN == 0) s.PuertoVektaQN = 3306;
    if (s.IntervaloRecepcion.isEmpty()) s.IntervaloRecepcion = IntervaloUsual;
    // Ports and times become text because their boxes are bound to text. What is typed then
    // reaches AceptarConfiguracion as text, which can refuse it.
    asked.puertoPantallas = QString::number(s.PuertoPantallas);
    asked.puertoTcp = QString::number(s.PuertoTcpSocket);
    asked.puertoUdp = QString::number(s.PuertoUdpSocket);
    const auto time = [](int hour, int minute) -> ConfiguracionPedida::Hora {
        // An hour from 24 or a minute from 60 means no time, and neither number is given: 24 and 0
        // yield an empty pair, 23 and 5 yield `23` and `5`, without a leading zero.
        if (hour >= 24 || minute >= 60) return {};
        return {QString::number(hour), QString::number(minute)};
    };
    asked.cierre = time(s.HoraCierre, s.MinutoCierre);
    asked.recogida = time(s.HoraRecogida, s.MinutoRecogida);
}

// Fills `fields` and shows nothing yet. The bindings refer into `s`, so the draft must stay in
// place as long as they are used.
void bindSettings(const Window& w, Fields& fields, P& s) {
    for (const auto& [name, member] : switches) fields.bind(w.check(name), s.*member);
    for (const auto& [name, member] : texts) fields.bind(w.text(name), s.*member);
    for (const auto& [name, member] : addresses) bindAddress(fields, w.text(name), s.*member);
    for (const auto& [name, member] : numbers) fields.bind(w.text(name), s.*member);
    for (const auto& [name, member] : dayCounts) bindDays(fields, w.text(name), s.*member);
    for (const auto& [name, member] : positions) fields.bind(w.combo(name), s.*member);
    for (const auto& [name, member] : positionsFromOne) bindFromOne(fields, w.combo(name), s.*member);
    // The box's index also picks the element, so the window mustn't have more boxes than the
    // settings have places.
    for (auto [i, box] : w.array<TextBox>("TxtComando")) fields.bind(box, s.ComandoLibreNombre[i]);
    for (auto [i, box] : w.array<TextBox>("TxtEjecutar")) fields.bind(box, s.ComandoLibreLinea[i]);
    for (auto [i, box] : w.array<TextBox>("TxtModemCadena")) fields.bind(box, s.ModemCadena[i]);
    // Bound after the switches: showing ChkContinua as on makes its handler write the usual
    // interval here, and the stored one has to replace that.
    fields.bind(w.combo("TxtIntervalo"), s.IntervaloRecepcion);
    fields.bind(w.array<OptionButton>("OptLQ7"), s.TipoLQ7);
}

void bindTheRest(const Window& w, Fields& fields, ConfiguracionPedida& asked) {
    // The pair holds a reference, so bind can write into the draft although the table is const.
    const std::pair<const char*, QString&> typed[] = {
        {"TxtPuertoPantallas", asked.puertoPantallas},
        {"txtCI_TCP", asked.puertoTcp},
        {"txtCI_UDP", asked.puertoUdp},
        {"TxtCI_HORA", asked.cierre.hora},
        {"txtCI_MINUTO", asked.cierre.minuto},
        {"TxtRE_HORA", asked.recogida.hora},
        {"TxtRE_MINUTO", asked.recogida.minuto},
        {"TxtMasterLPort", asked.maestro.puertoLocal},
        {"TxtMasterPath", asked.maestro.rutaRemota},
        {"Text1", asked.servidora.seccion},
    };
    for (const auto& [name, member] : typed) fields.bind(w.text(name), member);
    for (auto [i, box] : w.array<TextBox>("TxtTexto")) fields.bind(box, asked.servidora.textos[i]);
    bindAddress(fields, w.text("TxtMasterRHost"), asked.maestro.hostRemoto);
    fields.bind(w.array<OptionButton>("OptMaestro"), asked.maestro.papel);
}

}  // namespace

void showPlainFields(const Window& window, Draft& draft) {
    // Before show(), which puts these texts and defaults into the boxes.
    prepare(draft.asked);
    bindSettings(window, draft.fields, draft.values);
    bindTheRest(window, draft.fields, draft.asked);
    draft.fields.show();
    draft.show(window.check("ChkEstiloInterfaz"), draft.values.EstiloInterfaz);
    draft.show(window.option("Optdiario", 0), draft.values.ExportSoloDiario);
    // Only option 0 has a reader. Option 1 shows the opposite, and choosing it counts through
    // option 0 being off.
    window.option("Optdiario", 1).setChecked(!draft.values.ExportSoloDiario);
}

}  // namespace settings
