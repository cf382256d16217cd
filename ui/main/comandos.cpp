/*
 * Carries out the commands of the main window, most of them as a question, a call to the code that
 * does the work, and a message about the result. Commands that delete or overwrite data return at
 * the first refusal, before anything is changed. The session commands share EntrarYMostrar, which
 * puts the login before the main window.
 */
#include "ui/main/comandos.h"

#include <QScopeGuard>

#include "automation/cycle/ciclo.h"
#include "automation/endofday/findedia.h"
#include "core/ending/fin.h"
#include "core/handoff/auxiliar.h"
#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "core/window/principal.h"
#include "database/master/general.h"
#include "interchange/exchange/globaldat.h"
#include "interchange/totals/totales.h"
#include "langqn/txt/cycle.h"
#include "platform/doors/doors.h"
#include "platform/process/program.h"
#include "scale/capture/capturas.h"
#include "scale/link/monitor.h"
#include "scale/send/enviar.h"
#include "ui/admin/sql.h"
#include "ui/main/bandeja.h"
#include "ui/main/corvane.h"
#include "ui/settings/configuracion.h"

namespace {

// True for Yes or Ok alone. The preset is the answer offered first, and riskier questions pass No
// or Cancel.
bool confirmar(TextId texto, Buttons botones, Answer preset, const QString& antes = {}) {
    const Answer respuesta = showMessage({antes + LeerTextoIdioma(texto), Icon::Warning, botones, preset});
    return respuesta == Answer::Yes || respuesta == Answer::Ok;
}

// No value means that the file wasn't created, and a count above 0 sends the user to the log. A
// count of 0 is success and stays silent.
void avisarExportacion(std::optional<int> omitidos) {
    if (!omitidos)
        showMessage(LeerTextoIdioma(Txt::FicheroNoCreado) + "GLOBAL.DAT", Icon::Critical);
    else if (*omitidos > 0)
        showMessage("GLOBAL.DAT: " + LeerTextoIdioma(Txt::VerRegistro), Icon::Warning);
}

}  // namespace

void Listado(const QString& orden, bool conTienda) {
    // Shop 0 stands for a setup with a single shop.
    const QString tienda = QString::number(Estado.ModoMultitienda ? Estado.NumeroTienda : 0);
    EjecutarAuxiliar(orden, conTienda ? tienda : QString());
}

void ExportarFicheroGlobal() {
    if (confirmar(Txt::ConfirmarExportarGlobalDat, Buttons::YesNo, Answer::No))
        avisarExportacion(ExportarGlobalDatCompleto());
}

void ExportarArticulosCambiados() { avisarExportacion(Exporta_globaldat_art(AbrirBaseDatos())); }
void ExportarArticulos() { avisarExportacion(ExportarGlobalDatArticulos(AbrirBaseDatos())); }

void GenerarTotalesDat() {
    if (const auto aviso = AvisoDeFallidos(EscribirTotalesDat(false, {}, {}).fallidos)) showMessage(*aviso);
}

// Yes deletes, No marks and Cancel leaves. A second question then confirms whichever was chosen.
void BorradoGeneral(int modo) {
    const Answer respuesta = showMessage(
        {LeerTextoIdioma(Txt::PreguntaBorrarOMarcar), Icon::Question, Buttons::YesNoCancel, Answer::Yes});
    if (respuesta == Answer::Cancel) return;
    const bool borrar = respuesta == Answer::Yes;
    if (!confirmar(borrar ? Txt::ConfirmarBorrarDatos : Txt::ConfirmarMarcarDatos, Buttons::OkCancel,
                   Answer::Ok))
        return;
    // Set up before the work, so the monitor is ended even if the work throws.
    const auto dejarSalir = qScopeGuard(TerminarMonitor);
    MarcarOBorrarGeneral(modo, borrar, IniciarMonitor);
}

void GenerarBaseVacia() {
    if (!Areas.PedirClaveEspecial("FABRICA")) return;
    // Logged before the questions, so an order that is then cancelled leaves its trace too. The
    // text ends in "de" to join either way: "del usuario : ..." or "de un usuario".
    EscribirLog(
        "Recibida orden de borrar base de datos por parte de" +
        (Parametros.UsuariosActivos ? QString("l usuario : " + UsuarioActual.Nombre) : " un usuario"));
    for (TextId pregunta : {Txt::ConfirmarBaseVacia, Txt::ConfirmarPerderDatos})
        if (!confirmar(pregunta, Buttons::OkCancel, Answer::Cancel)) return;
    constexpr int todo = 0;
    // The empty function means that no monitor is started here; on failure neither the refresh nor
    // the success message follows.
    if (!MarcarOBorrarGeneral(todo, true, [] {})) return;
    Areas.RefrescarGrafico();
    showMessage(LeerTextoIdioma(Txt::OperacionRealizada));
}

void AbsorberEstructura() {
    // The old data of the scale would take their place.
    const QString cambios =
        HayPorEnviar(Cambios::Todos) ? LeerTextoIdioma(Txt::CambiosSinEnviar) + ".\n\n" : QString();
    // The second question appears only after a yes to the first, and opens with the warning about
    // unsent changes if there are any.
    if (confirmar(Txt::ConfirmarCaptura, Buttons::YesNo, Answer::No) &&
        confirmar(Txt::ConfirmarModificarTienda, Buttons::OkCancel, Answer::Cancel, cambios))
        AbsorberDatosBalanza();
}

void Configurar() {
    form<FrmConfiguracion2>().showAndWait(VentanaPrincipal);
    // Without continuous reception a stopped cycle isn't kept stopped. This must precede
    // IniciarCiclo.
    if (!Parametros.RecepcionContinua) Estado.CicloDetenido = false;
    if (isLoaded<frmCorvane>()) form<frmCorvane>().Activar_Menues();
    IniciarCiclo();
}

void ConsolaSQL() {
    for (TextId pregunta : {Txt::ConfirmarConsolaSql, Txt::ConfirmarModificarTienda})
        if (!confirmar(pregunta, Buttons::YesNo, Answer::No)) return;
    MostrarSobrePrincipal(form<FrmSQL>());
}

void ComandoLibre(int indice) {
    Estado.PluginEnCurso = true;
    // Clears the flag on every way out, and only after the failure message has been closed.
    const auto fin = qScopeGuard([] { Estado.PluginEnCurso = false; });
    if (!runProgram(splitCommandLine(Parametros.ComandoLibreLinea[indice])).started())
        showMessage(LeerTextoIdioma(Txt::ComandoNoEjecutable), Icon::Critical);
}

// The user is cleared before anything else can be shown. In the tray the next login waits for a
// click on the icon; without a tray, or without either setting, it is asked for at once.
void CerrarSesion() {
    VentanaPrincipal->hide();
    UsuarioActual = {};
    if ((Parametros.IconificarBarra || Parametros.IconificarInicio) && EsconderEnBandeja()) return;
    EntrarYMostrar();
}

void EntrarYMostrar() {
    const bool entrado = !Parametros.UsuariosActivos || Areas.PedirLogin();
    if (!entrado) FinalizarPrograma(false);
    MostrarPrincipal();
}

void SalirDelPrograma() {
    // While a cycle is running the command does nothing.
    if (!Estado.CicloEnCurso) FinalizarPrograma(false);
}
