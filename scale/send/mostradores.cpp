/*
 * Writes the names and descriptions of the shop's counters to mbd.counters and notes in seccion
 * which of them are done. A counter is written only if the scale's table already has its code; one
 * that it lacks is marked as sent too, since there is nothing to wait for. A refused one keeps its
 * mark.
 */
#include "core/shop/tienda.h"
#include "core/texts/textos.h"
#include "langqn/txt/night.h"
#include "platform/pump/pump.h"
#include "platform/text/records.h"
#include "scale/link/comunicacion.h"
#include "scale/link/monitor.h"
#include "scale/link/texto.h"
#include "scale/send/marco.h"
#include "scale/send/pasos.h"
#include "scale/send/tablabalanza.h"

// Names the counters that the scale has; it never gets or loses one.
void MUE_EnviaDesSec(bool) {
    pasoEnvio("MUE_EnviaDesSec", [](const Database& tienda) {
        Recordset mostradores = tienda.query("select * from seccion where borrado=0");
        if (mostradores.eof()) return;
        IniciarBarraMonitor(mostradores.count());
        TablaBalanza balanza("mbd.counters", {"code"});
        PumpClock reloj;
        for (Recordset& fila : mostradores) {
            // Counters not reached when the communication is stopped keep their marks.
            if (!ComunicacionBalanza::sigue()) break;
            const Value codigo = fila["secc_maqui"];
            // The substitute stands in for null only; a text that is empty in the shop is sent
            // empty. Counter 3 with a null nombre becomes "Sección: 3".
            const auto texto = [&](const char* columna, const QString& sinTexto) {
                const Value valor = fila[columna];
                return valor.isNull() ? sinTexto : ConvertirTextoBalanza(trimBlanks(valor.text()));
            };
            bool llegado = true;  // one that the scale lacks waits for nothing
            // This check is needed because escribir() would insert a row for a code that it
            // doesn't find.
            if (balanza.contiene({codigo})) {
                MostrarInfo(LeerTextoIdioma(Txt::EnviandoMostrador) + " " + codigo.text());
                const Columns columnas{
                    {"name", texto("nombre", "Sección: " + codigo.text())},
                    {"description", texto("descripcio", "---" + LeerTextoIdioma(Txt::Seccion) + " " +
                                                            codigo.text() + "---")}};
                const auto escribir = [&] { balanza.escribir({codigo}, columnas); };
                llegado = enviarFila("el mostrador " + codigo.text(), escribir);
            } else if (!tienda.value("select 1 from articulo where borrado=0 and secc_maqui=?", {codigo})
                            .isNull()) {
                // Reported only if an article that isn't deleted belongs to this counter, and not
                // counted as a failure.
                MostrarYAnotar(LeerTextoIdioma(Txt::MostradorSinBalanza).arg(codigo.text()));
            }
            // The names are compared with those read at the start; `is` lets null match null,
            // which `=` would not.
            if (llegado && fila["tran_sec"].text() != Enviado)
                tienda.execute(  // unless it has got other names meanwhile
                    "update seccion set tran_sec=?"
                    " where secc_maqui=? and nombre is ? and descripcio is ?",
                    {Enviado, codigo, fila["nombre"], fila["descripcio"]});
            AvanzarBarraMonitor();
            reloj.step();
        }
    });
}
