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
    const QString consulta =
        u"select rowid as fila,* %1 order by %2 limit 100"_qs.arg(borradas, QLatin1String(bajas.orden));
    const auto enLaTienda = [&](const std::function<void(Recordset&)>& hacer, Recordset& filas) {
        storeTogether(tienda, [&](const Database&) {
            for (Recordset& fila : filas) hacer(fila);
        });
    };
    while (ComunicacionBalanza::sigue()) {
        Recordset filas = tienda.query(consulta);
        if (filas.eof()) return;
        enLaTienda(bajas.antes, filas);
        GrupoBalanza grupo;
        for (Recordset& fila : filas) {
            bajas.enBalanza(fila);
            AvanzarBarraMonitor();
        }
        grupo.confirmar();
        enLaTienda(
            [&](Recordset& fila) {
                if (tienda.execute("delete " + borradas + " and rowid=?", {fila["fila"]}) > 0 &&
                    bajas.enTienda)
                    bajas.enTienda(fila);
            },
            filas);
        HacerEventos();
    }
}
