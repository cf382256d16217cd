#include "automation/endofday/findedia.h"
#include "automation/endofday/plantillas.h"
#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/shop/compactar.h"
#include "core/state/estado.h"
#include "core/state/fatalerror.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "langqn/txt/cycle.h"
#include "platform/data/error.h"
#include "platform/doors/unattended.h"
#include "platform/files/paths.h"
#include "platform/pump/pump.h"
#include "scale/collect/borrado.h"
#include "scale/collect/leetickets.h"
#include "scale/collect/pedidos.h"
#include "scale/link/comunicacion.h"
#include "scale/link/conexion.h"
#include "scale/link/enlace.h"
#include "scale/link/monitor.h"

namespace {

// Each pass is a complete one; the later ones take what was sold during the earlier.
void recogerTiques(bool esperar) {
    const Database retenida = RetenerBaseDatos();
    int enCurso = LeeTickets();
    if (!hasMarker("nolabel.txt"))
        for (const char* sinPasada : {"nopre.txt", "nopack.txt"})
            if (!hasMarker(sinPasada)) enCurso = LeeTickets();
    if (enCurso == 0 || !esperar) return;
    MostrarDato(LeerTextoIdioma(Txt::PorFavorEspere));
    pumpFor(EsperaTique, [] { return !ComunicacionBalanza::sigue(); });
    if (ComunicacionBalanza::sigue()) enCurso = LeeTickets();
    if (enCurso > 0) EscribirLog(u"%1 tiquets en curso, quedan para la próxima recogida"_qs.arg(enCurso));
}

void recogerPedidos() {
    if (hasMarker("noinv.txt") || !(Parametros.PedidoEnRecogida || Parametros.PedidoFinDia)) return;
    for (const auto recoger : {RecogerPedidosSolicitud, RecogerPedidosRecogida, RecogerInventarioStock})
        if (ComunicacionBalanza::sigue()) recoger();
}

// What a failed end of day had left on the scales is here now, and its files lack it.
void darPorRecogido() {
    const QString recogida = LeerTextoIdioma(Txt::PasoRecogida);
    const auto fallida = BuscarPendiente(recogida);
    if (!fallida) return;
    runUnattended("end_day.ini", [&] {
        for (const Pendiente& fichero : FicherosIncompletos(fallida->dia.addDays(1)))
            AnotarPendiente(fichero);
    });
    QuitarPendiente(recogida);
}

}  // namespace

void AvisarSinBorrado(const QString& causa) { EscribirLog("Los tiquets quedan en la balanza: " + causa); }

void QB_RecogerTotales(bool Final_Dia, bool esperar) {
    const SistemaOcupado ocupado;
    Estado.ErrorComunicacion = 0;
    Estado.DetenerComunicacion = false;
    Monitor.PuedeSalir = Monitor.PuedeDetener = true;
    Monitor.QuedanTiques = false;
    EscribirLog("Qb_RecogerTotales...Conexión");
    Switch_mode();
    if (Estado.ErrorComunicacion == 1) {
        EscribirLog("Error en conexión...");
        Monitor.PuedeDetener = false;
        TerminarMonitor();
        return;
    }
    std::exception_ptr fatal;
    try {
        recogerTiques(esperar);
        recogerPedidos();
        if (Final_Dia && !Parametros.WeyloBorrarTotales)
            AvisarSinBorrado("\"Borrar Totales de Balanzas\" está desactivado");
        else if (Final_Dia && ComunicacionBalanza::sigue())
            Capa1A_GA_Erase_totals(Parametros.ReiniciarNumeracion ? 0 : 1, false);
    } catch (const std::exception& error) {
        AvisarFallo(errorText(error));
        const auto* deTienda = dynamic_cast<const DatabaseError*>(&error);
        EscribirLog(u"Error en RecogerTotales --> Err:%1 Desc.:%2"_qs.arg(deTienda ? deTienda->number : 0)
                        .arg(QString::fromUtf8(error.what())));
        if (dynamic_cast<const FatalError*>(&error)) fatal = std::current_exception();
    }
    CerrarConexionBalanza();
    if (Estado.ErrorComunicacion == 0) {
        Monitor.Error = Monitor.QuedanTiques;  // a later pass has made good what failed
        if (!Monitor.QuedanTiques) darPorRecogido();
    }
    Monitor.Texto = LeerTextoIdioma(Txt::FinComunicaciones);
    Monitor.PuedeDetener = false;
    if (Final_Dia && !fatal) {
        Monitor.PuedeSalir = false;
        CompactarBaseDatos();
    }
    TerminarMonitor();
    if (fatal) std::rethrow_exception(fatal);
}
