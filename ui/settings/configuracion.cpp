/*
 * Runs the settings window from the stored values to an accept or a cancel. load() fills the draft
 * and lets each part show its controls and leave readers behind. accept() runs those readers,
 * hands the result to AceptarConfiguracion, and then either stores the markers and closes or leads
 * the person to the refused field. The language bypasses the draft: speak() changes it in
 * `Parametros`, accept() picks it up there and closeRequested() restores the draft's one.
 */
#include "ui/settings/configuracion.h"

#include <QScopeGuard>

#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "core/window/selectfolder.h"
#include "database/master/equipos.h"
#include "platform/files/paths.h"
#include "ui/settings/fieldrules.h"
#include "ui/settings/pages.h"

namespace {

constexpr int euroEntry = 1, textsPerLanguage = 1000;

// Needs an entry for each field that AceptarConfiguracion can refuse: accept() dereferences what
// it finds here, and a missing key would give null.
constexpr std::pair<Rechazo::Campo, const char*> refusableFields[] = {
    {Rechazo::Seccion, "Text1"},
    {Rechazo::PuertoPantallas, "TxtPuertoPantallas"},
    {Rechazo::PuertoSerie, "CmbKD40Port"},
    {Rechazo::Host, "txtCI_HOST"},
    {Rechazo::PuertoTcp, "txtCI_TCP"},
    {Rechazo::PuertoUdp, "txtCI_UDP"},
    {Rechazo::HoraCierre, "TxtCI_HORA"},
    {Rechazo::MinutoCierre, "txtCI_MINUTO"},
    {Rechazo::HoraRecogida, "TxtRE_HORA"},
    {Rechazo::MinutoRecogida, "TxtRE_MINUTO"},
    {Rechazo::Intervalo, "TxtIntervalo"},
    {Rechazo::FamiliaEspecial, "TxtFamiliaVacuno"},
    {Rechazo::EtiquetaEspecial, "TxtEtiquetaVacuno"},
    {Rechazo::CarpetaCopias, "TxtBackup"},
};

}  // namespace

FrmConfiguracion2::FrmConfiguracion2() : Editor(settings::table(), Band::Low) {
    settings::giveFieldRules(*this);
    for (const auto& [field, name] : refusableFields) refusable.insert(field, &get<QWidget>(name));

    const QList<int> pageOf = settings::categoryPages();
    categories.setSpacing(3);
    categories.setCurrentRow(0);
    on(categories, [this, pageOf] { pages.setCurrentIndex(pageOf.value(categories.currentRow(), -1)); });
    // The two handlers set each other off, and stop once the row and the page agree. A page
    // without a category gives row -1, so none is marked.
    on(pages, &QStackedWidget::currentChanged,
       [this, pageOf](int page) { categories.setCurrentRow(int(pageOf.indexOf(page))); });

    // Icon 2 gives 2 * 1000 = 2000 as the language number.
    on(languages, [this](int icon) { speak(icon * textsPerLanguage); });
    on(currency, [this] { chooseCurrency(); });
    on(button("CmdCarpeta", 0), [this, &box = text("TxtBackup")] { chooseFolder(box); });
    on(button("CmdCarpeta", 1), [this, &box = text("TxtPathExport")] { chooseFolder(box); });
    on(array<Button>("CmdPath"),
       [this, lines = array<TextBox>("TxtEjecutar")](int i) { chooseProgram(lines[i]); });
    on(acceptButton, [this] { accept(); });
    on(acceptKey, &QShortcut::activated, [this] { acceptButton.press(); });
    offerAcceptKey();
}

// A control's handler runs here as after a click, so the order decides what an accept saves.
void FrmConfiguracion2::load() {
    readStored();
    MuestraIdiomas();
    markers.show();
    systems.showLowRange(draft);
    systems.showRemoteAccess(draft);
    concentrator.showModel(draft);
    dependents.showLinks(draft);
    // After showLinks, because it overrides the stored links in the boxes; on accept the readers
    // take what the boxes say.
    AjustarModoServidor();
    concentrator.showSerialLines(draft);
    systems.showHighRange(draft);
    concentrator.showLink(draft);
    versions.show(draft);
    settings::showPlainFields(*this, draft);
    dependents.followTray();
    showCurrency();
    if (Estado.ModoServidor) option("OptKD40", 1).setEnabled(false);
    AjustarModoMultitienda();

    // After showPlainFields, which replaces an empty address and a port of 0.
    Parametros.IpBalanzaActual = draft.values.IpVektaQN;
    Parametros.PuertoTcpIp = QString::number(draft.values.PuertoVektaQN);
    goTo(text("TxtIPKD40"));
}

// What can't be read is told, and its boxes stay empty.
void FrmConfiguracion2::readStored() {
    ConfiguracionPedida& asked = draft.asked;
    // Each read has its own attempt, so one that fails doesn't keep the other from being tried.
    attempt([&] { asked.maestro = LeerEnlaceMaestro(); });
    get<QWidget>("Frame22").setEnabled(asked.maestro.papel != EnlaceMaestro::Ninguno);
    attempt([&] { asked.servidora = LeerServidora(); });
    // Kept apart because reading the box Text1 writes over servidora.seccion.
    asked.seccionLeida = asked.servidora.seccion;
}

void FrmConfiguracion2::MuestraIdiomas() {
    const QStringList names{"Español", "English", "Français", "Deutsch"};
    for (auto [i, icon] : languages) {
        const QString file = resolvePath(besideProgram(u"langqn/%1.ico"_qs.arg(i + 1)));
        icon.setVisible(isPlainFile(file));
        // isHidden() tells what was set one line above; isVisible() would be false for every icon
        // until the window itself is on screen.
        if (icon.isHidden()) continue;
        icon.setIcon(QIcon(file));
        icon.setIconSize({32, 32});
        icon.setToolTip(names.value(i));
        icon.setAccessibleName(names.value(i));
    }
}

// A server always has the socket link, and no other.
void FrmConfiguracion2::AjustarModoServidor() {
    if (!Estado.ModoServidor) return;
    check("ChkCrandex").setChecked(true);
    for (const char* name : {"ChkZerbal", "ChkModem", "ChkPasarela", "ChkPantallas"})
        settings::offer(check(name), false);
    settings::setVisible(settings::widgets(*this, {"ChkZerbal", "Frame19", "Frame21"}), false);
}

void FrmConfiguracion2::AjustarModoMultitienda() {
    if (!Estado.ModoMultitienda) return;
    settings::setVisible(
        settings::widgets(*this, {"ChkPantallas", "TxtPuertoPantallas", "Frame6", "Frame18", "Frame19"}),
        false);
    label("Label46").setText("Configuración General de la Tienda " + QString::number(Estado.NumeroTienda));
    label("Label46").show();
}

void FrmConfiguracion2::showCurrency() {
    // Otherwise setting the list would run chooseCurrency, which asks for a special key.
    const QSignalBlocker quiet(currency);
    currency.setCurrentIndex(draft.values.MonedaEuro ? euroEntry : 0);
}

// It holds at once: the person has to read the window.
void FrmConfiguracion2::speak(int language) {
    // Set before the texts are loaded, and put back by the guard if loading throws, so the number
    // and the texts don't part.
    const int before = std::exchange(Parametros.IdiomaActual, language);
    auto undo = qScopeGuard([before] { Parametros.IdiomaActual = before; });
    CargarTextosIdioma();
    undo.dismiss();
    refreshCaptions();
    offerAcceptKey();
}

// Where the caption has the key itself, a second one would make it ambiguous.
void FrmConfiguracion2::offerAcceptKey() { acceptKey.setEnabled(acceptButton.shortcut() != acceptKey.key()); }

void FrmConfiguracion2::chooseCurrency() {
    if (!Areas.PedirClaveEspecial("FABRICA")) return showCurrency();
    const bool euro = currency.currentIndex() == euroEntry;
    if (draft.values.MonedaEuro != euro)
        showMessage(LeerTextoIdioma(Txt::AvisoMonedaNacional), Icon::Information);
    draft.values.MonedaEuro = euro;
}

void FrmConfiguracion2::chooseFolder(TextBox& box) {
    ClassPath picker;
    picker.Show(this);
    if (!picker.Path().isEmpty()) box.setText(picker.Path());
}

void FrmConfiguracion2::chooseProgram(TextBox& box) {
    if (const QString program = askFile({}); !program.isEmpty()) box.setText(program);
}

void FrmConfiguracion2::accept() {
    // A copy, so that the changes below don't reach the draft if the window stays open after a
    // refusal.
    ConfiguracionPedida asked = draft.read();
    asked.valores.IdiomaActual = Parametros.IdiomaActual;
    // The master's boxes may still hold text while the link is off; that text isn't handed on.
    if (!masterLink.isChecked()) asked.maestro = {};
    // Noted first, because `Parametros` may hold another address once the settings are accepted.
    const QString scale = Parametros.IpVektaQN;
    const std::optional<Rechazo> refusal = AceptarConfiguracion(asked);
    if (!refusal) {
        // The message may stay open all night: by then everything must be stored.
        const bool stored = attempt([this] { markers.store(); });
        AvisarDireccionCambiada(scale, Parametros.IpVektaQN);
        // The window stays open, so the markers can be tried again with another accept.
        if (!stored) return;
        if (const auto warning = AvisoSinFinDeDia()) showMessage(*warning, Icon::Warning);
        return unload();
    }
    reveal(*refusable[refusal->campo]);
    if (!refusal->texto.isEmpty()) showMessage(refusal->texto, refusal->icono);
}

// Also a hidden one, or its value would block every accept.
void FrmConfiguracion2::reveal(QWidget& field) {
    // Climbs to the page that lies directly in `pages`. A field outside `pages` would never meet
    // that end, so refusable fields must lie inside.
    for (QWidget* part = &field; part->parentWidget() != &pages; part = part->parentWidget()) {
        part->setEnabled(true);
        part->show();
    }
    goTo(field);
}

void FrmConfiguracion2::closeRequested(CloseReason reason) {
    // PedirParametros disables the cancel button, which makes the window drop requests to close.
    if (!cancelButton.isEnabled()) return;
    const int before = draft.values.IdiomaActual;
    // A failure to load the old texts is caught here, so the window still closes.
    if (Parametros.IdiomaActual != before) attempt([&] { speak(before); });
    unload(reason);
}

bool PedirParametros() {
    FrmConfiguracion2& window = form<FrmConfiguracion2>();
    window.button("CmdCancelar").setEnabled(false);
    window.showAndWait(nullptr);
    return true;
}
