/*
 * Brings the shop's VAT rows to the scale's table mbd.vats. From each row it builds two lists,
 * columns to write in either case and columns for a new row only, and TablaBalanza decides whether
 * a statement is needed at all. A refused row is counted by enviarFila and the loop goes on; once
 * it is through, types that articles use without a rate are checked against the scale.
 */
#include "core/log/log.h"
#include "core/texts/textos.h"
#include "langqn/txt/night.h"
#include "platform/pump/pump.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "scale/link/monitor.h"
#include "scale/link/texto.h"
#include "scale/send/filasencamino.h"
#include "scale/send/marco.h"
#include "scale/send/pasos.h"
#include "scale/send/tablabalanza.h"

void MUE_EnviaIva(bool) { pasoEnvio("MUE_EnviaIva", enviarIva); }

void enviarIva(const Database& tienda) {
    EscribirLog("Verificación IVA...");
    Recordset tipos = tienda.query("select * from iva");
    if (!tipos.eof()) IniciarBarraMonitor(tipos.count());
    const FilasEnCamino cambios(tienda, Dato::Iva, true);
    TablaBalanza balanza("mbd.vats", {"code"});
    PumpClock reloj;
    for (Recordset& fila : tipos) {
        const Value tipo = fila["tipo"], valor = fila["valor"];
        const QString tipoTexto = regionalText(tipo.number()), valorTexto = regionalText(valor.number());
        MostrarInfo("IVA: " + tipoTexto + (valor.isNull() ? QString() : " Valor:" + valorTexto));
        const QString nombre = trimBlanks(fila["descripcion"].text());
        Columns columnas, soloNuevas;
        // Without a rate in the shop, 0 goes only to a row that the scale lacks; a percent that is
        // there stays.
        if (valor.isNull()) {
            soloNuevas.append({"percent", 0});
        } else {
            columnas.append({"percent", valor});
        }
        // The program's own name follows its rate, also where a take-over has brought it into the shop.
        const Value propio = NombreDeIva(tipoTexto, valorTexto);
        const QString ahora = nombre.isEmpty() ? balanza.valor({tipo}, "name").text() : nombre;
        // The name built without a rate, less its last character, serves as a prefix, so that a
        // name made with an earlier rate is recognised and replaced.
        if (!valor.isNull() && ahora.startsWith(NombreDeIva(tipoTexto, {}).chopped(1))) {
            columnas.append({"name", propio});
        } else if (!nombre.isEmpty()) {
            columnas.append({"name", ConvertirTextoBalanza(nombre)});
        } else {
            soloNuevas.append({"name", propio});
        }
        enviarFila("el IVA " + tipoTexto, [&] { balanza.escribir({tipo}, columnas, soloNuevas); });
        AvanzarBarraMonitor();
        reloj.step();
    }
    cambios.enviadas();
    // This comes after the loop because valor() also sees what was just written: a type added
    // above with percent 0 is reported, one for which the scale holds 10 is not.
    for (Recordset& vacio :
         tienda.query("select distinct tipo_iva from articulo where borrado=0 and tipo_iva<>0 and not exists"
                      " (select 1 from iva where tipo=tipo_iva and valor is not null)"))
        if (balanza.valor({vacio[0]}, "percent").number() == 0)
            anotarFallo(LeerTextoIdioma(Txt::IvaSinPorcentaje).arg(vacio[0].text()));
}
