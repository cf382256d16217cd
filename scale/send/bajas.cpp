/*
 * Removes the rows marked as deleted in one table, in groups of at most 100, with the callbacks of
 * Bajas doing what is special to the table. For each group `antes` runs in the shop, `enBalanza`
 * on the scale, and then the row and what belongs to it leave the shop. The loop ends when no rows
 * are left or communication stops.
 */
#include "scale/send/bajas.h"

#include "core/shop/tienda.h"
#include "platform/pump/pump.h"
#include "scale/link/comunicacion.h"
#include "scale/link/monitor.h"
#include "scale/send/marco.h"

void quitarBajas(const Database& tienda, const Bajas& bajas) {
    const QString borradas = u"from %1 where borrado<>0"_qs.arg(QLatin1String(bajas.tabla));
    const int total = int(tienda.value("select count(*) " + borradas).whole());
    if (total == 0) return;
    IniciarBarraMonitor(total);
    const QString consulta = u"select rowid as fila,* %1 order by %2 limit 100 offset ?"_qs.arg(
        borradas, QLatin1String(bajas.orden));
    const auto enLaTienda = [&](const std::function<void(Recordset&)>& hacer, Recordset& filas) {
        storeTogether(tienda, [&](const Database&) {
            for (Recordset& fila : filas) hacer(fila);
        });
    };
    int rechazadas = 0;  // they stay, and come first from then on
    while (ComunicacionBalanza::sigue()) {
        // The offset skips the rows that were refused. If 3 of 100 fail, 97 leave the table and
        // the next group starts at offset 3; without it the same 3 would come back endlessly.
        Recordset filas = tienda.query(consulta, {rechazadas});
        if (filas.eof()) return;
        enLaTienda(bajas.antes, filas);
        GrupoBalanza grupo;
        Values quedan;
        for (Recordset& fila : filas) {
            const QString que = u"la baja de %1 %2"_qs.arg(bajas.tabla, fila[bajas.orden].text());
            if (!enviarFila(que, [&] { bajas.enBalanza(fila); })) quedan += fila["fila"].value();
            AvanzarBarraMonitor();
        }
        grupo.confirmar();
        rechazadas += int(quedan.size());
        enLaTienda(
            [&](Recordset& fila) {
                if (quedan.contains(fila["fila"].value())) return;
                // The condition is checked again, so a row that is no longer marked as deleted
                // stays, and `enTienda` runs only for a row that really went.
                if (tienda.execute("delete " + borradas + " and rowid=?", {fila["fila"]}) > 0 &&
                    bajas.enTienda)
                    bajas.enTienda(fila);
            },
            filas);
        HacerEventos();
    }
}
