// The commands that talk to the scales.
#include "automation/endofday/findedia.h"
#include "core/state/temporizadores.h"
#include "core/state/ventana.h"
#include "core/texts/textos.h"
#include "importcontrol/control.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/link/giveup.h"
#include "scale/collect/borrado.h"
#include "scale/link/comunicacion.h"
#include "scale/link/conexion.h"
#include "scale/link/monitor.h"
#include "ui/main/comandos.h"

namespace {

void recoger(bool borrar) {
    EsperarAlCiclo();  // a pass may have begun during the question, and keeps the monitor hidden
    IniciarMonitor();
    if (const auto aviso = AvisoDeFallidos(QB_FinDeDia(borrar).fallidos)) showMessage(*aviso);
}

}  // namespace

void RecibirTiquets() { recoger(false); }

void FinDeDia() {
    if (!askYesNo(LeerTextoIdioma(Txt::ConfirmarFinDeDia), Icon::Warning, false)) return;
    recoger(true);
}

void ReiniciarBalanza() {
    if (!hasMarker("solofabrica")) return showMessage("Not allowed option", Icon::Warning);
    if (!askYesNo("Se reiniciará la Balanza ... ¿DESEA CONTINUAR?", Icon::None)) return;
    const SistemaOcupado ocupado;
    Switch_mode();
    if (Estado.EstadoEnlace != 0) return;
    const ComunicacionBalanza comunicacion;
    // After a failure the monitor shows what went wrong until the user leaves it.
    if (Capa1A_GA_Erase_totals(0, true)) MostrarMonitor(false);
}

void PararOReanudarCiclo() {
    Estado.CicloDetenido = !Estado.CicloDetenido;
    giveUpWaits(Estado.PasadaDetenida());
    if (!Estado.CicloDetenido) {
        BloquearMenues();
        Temporizadores.timetqt.Encender();
        return;
    }
    // A pass in progress gives up its exchange, and begins no other step.
    Estado.ErrorComunicacion = 1;
    if (Estado.PasadaEnCurso) DetenerMonitor();
    HabilitarMenues();
    try {
        placeMarker(besideProgram("cancel.tqt"));
    } catch (const FileError&) {
        // Nobody here reads it, and the cycle is stopped all the same.
    }
}

void CancelarImportacion() {
    if (Estado.EstadoImportacion == Importando) ControlImportQN::CancelarImportacion();
    if (Estado.EstadoImportacion != EnviandoImportado) return;
    Estado.ErrorComunicacion = 1;
    giveUpWaits(Estado.PasadaEnCurso);
}
