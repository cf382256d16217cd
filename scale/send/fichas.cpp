#include <cmath>

#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "database/master/vacuno.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "scale/link/monitor.h"
#include "scale/send/filasencamino.h"
#include "scale/send/marco.h"
#include "scale/send/pasos.h"
#include "scale/send/tablabalanza.h"

namespace {

struct Ficha {
    Value codigo;
    Columns columnas;
};

// The scale shows beef records as its nutrition records, numbered from 1.
Ficha leerFicha(Recordset& fila) {
    const double codigo = roundHalfEven(leadingNumber(fila["codigo"].text()) + 1);
    if (std::abs(codigo) > MayorEntradaNutricion)
        throw DatabaseError(DatabaseError::OutOfRange, "código de ficha: " + fila["codigo"].text());
    QString texto;
    for (int i = 0; i < 40; ++i) {
        const QString linea = trimBlanks(fila[u"texto%1"_qs.arg(i, 2, 10, QChar(u'0'))].text());
        if (!linea.isEmpty()) texto += linea + u'\n';
    }
    return {codigo, {{"name", trimBlanks(fila["identificador"].text())}, {"info", texto}}};
}

}  // namespace

void MUE_EnviaFichas(bool soloCambios) {
    pasoEnvio("MUE_EnviaFichas", [&](const Database& tienda) {
        if (Estado.BalanzaDesde(3, 5)) {
            enviarFichas(tienda, soloCambios);
        } else if (!tienda.value(u"select 1 from fichavacuno where "_qs + tablaEnvio(Dato::Fichas).llaman)
                        .isNull()) {
            anotarRechazo("las fichas de vacuno", "su versión no es la 3.5 ni posterior, o no se conoce");
        }
    });
}

// A full send also brings back those that the scale has lost. What it has of the others may be newer.
void enviarFichas(const Database& tienda, bool soloCambios) {
    EscribirLog("Nutricional...");
    // A number that no scale takes fails every send, until its record is deleted.
    Recordset fichas =
        tienda.query("select * from fichavacuno where borrado=0 and (modificado<>0 or ?)", {!soloCambios});
    if (fichas.eof()) return;
    IniciarBarraMonitor(fichas.count());
    TablaBalanza balanza("mbd.nutritionalinfo", {"code"});
    for (Recordset& ficha : fichas) {
        Ficha enviada;
        const auto escribir = [&] {
            enviada = leerFicha(ficha);
            if (ficha["modificado"].isTrue() || !balanza.contiene({enviada.codigo}))
                balanza.escribir({enviada.codigo}, enviada.columnas);
        };
        if (!enviarFila("la ficha " + ficha["codigo"].text(), escribir)) continue;
        // Changed while it was sent, it stays to be sent.
        ficha.edit();
        if (leerFicha(ficha).columnas != enviada.columnas) continue;
        ficha["modificado"] = false;
        ficha["tranficha"] = Enviado;
        ficha.update();
    }
}
