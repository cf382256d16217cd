/*
 * Brings the sellers and their keys on the scale into line with the shop. Deleted sellers go
 * first; then the keys on the scale are read, RepartirTeclas works out which keys are due, and
 * sellers who lack one are marked to go again. Each waiting seller is sent with the missing keys,
 * and old keys are taken away only after that. The two sets, "deben" for the keys due and "hay"
 * for those found before the send, drive nearly every decision here.
 */
#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "langqn/txt/night.h"
#include "platform/pump/pump.h"
#include "platform/text/records.h"
#include "scale/link/enlace.h"
#include "scale/link/monitor.h"
#include "scale/link/texto.h"
#include "scale/send/filasencamino.h"
#include "scale/send/marco.h"
#include "scale/send/pasos.h"
#include "scale/send/tablabalanza.h"
#include "scale/send/teclasvendedores.h"

namespace {

constexpr int primeroReservado = 8000;  // from here on the sellers are the scale's own

void borrarVendedores(const Database& tienda) {
    for (Recordset& borrado : tienda.query("select * from vendedor where borrado<>0")) {
        const Value codigo = borrado["ident_vend"];
        EscribirLog("Baja Vendedor:" + codigo.text());
        // The deletes below go by code, so they would also hit a living seller who now has the
        // same code. Her row is marked first and she goes again, even if the deletion then fails.
        tienda.execute("update vendedor set tran_vend=? where borrado=0 and ident_vend=?",
                       {Intentado, codigo});
        const auto borrar = [&] {
            ConexionBalanza.execute("delete from mbd.vendors where code=?", {codigo});
            ConexionBalanza.execute("delete from mbd.vendorkeys where vendor=?", {codigo});
        };
        // The shop keeps the deleted row until the scale has dropped both seller and keys;
        // otherwise the next send would not know of her.
        if (enviarFila("la baja del vendedor " + codigo.text(), borrar)) borrado.remove();
    }
}

// Some scales keep these numbers as texts.
Teclas leerTeclas() {
    // Whole numbers here make the keys comparable with those of RepartirTeclas. A null stays null
    // and is not turned into a number.
    const auto numero = [](const Value& valor) { return valor.isNull() ? valor : valor.whole(); };
    Teclas teclas;
    for (const auto fila :
         ConexionBalanza.query("select vendor,counter,department,vendorkey from mbd.vendorkeys"))
        teclas.insert(fila[0].whole(), {numero(fila[1]), numero(fila[2]), numero(fila[3])});
    return teclas;
}

// The order in a key is counter, department, number. The same columns serve to write a key and to
// remove exactly that one.
Columns filaDeTecla(const Value& codigo, const Values& tecla) {
    return {{"vendor", codigo}, {"counter", tecla[0]}, {"department", tecla[1]}, {"vendorkey", tecla[2]}};
}

// Sellers who lack a key go again: a colleague may have left it, or their department has come to a further
// counter.
void llamarVendedores(const Database& tienda, const Teclas& deben, const Teclas& hay) {
    // Only rows noted as sent are touched. If seller 5 is due {1,3,7} and {2,3,7} and the scale
    // has just the first, she is marked once and the second key follows when she is sent.
    storeTogether(tienda, [&](const Database&) {
        for (const auto& [codigo, tecla] : deben.asKeyValueRange())
            if (!hay.contains(codigo, tecla))
                tienda.execute(
                    "update vendedor set tran_vend=? where ident_vend=? and borrado=0 and tran_vend=?",
                    {Intentado, codigo, Enviado});
    });
}

void enviarVendedor(Recordset& vendedor, const QList<Values>& deben, const QList<Values>& hay,
                    const DeDepartamentos& mostradores) {
    const Value codigo = vendedor["ident_vend"], disponible = vendedor["visible"].isTrue() ? 1 : 0;
    const QString nombre = trimBlanks(vendedor["nombre"].text());
    const Value imagen = vendedor["imagen"];
    MostrarInfo(LeerTextoIdioma(Txt::EnviandoVendedor) + " " + codigo.text());
    EscribirLog("Vendedor:" + nombre);
    ConexionBalanza.save("mbd.vendors", {{"code", codigo}},
                         {{"name", ConvertirTextoBalanza(nombre)},
                          {"icon", imagen.isNull() ? imagen : trimBlanks(imagen.text())}},
                         {{"savedtare", 0}});
    for (const Values& tecla : deben) {
        if (hay.contains(tecla)) continue;
        // The counters on which she is due this same department and number. For {1,3,7} and
        // {2,3,7} that is "1,2".
        QStringList buenos;
        for (const int uno : mostradores.value(int(tecla[1].whole())))
            if (deben.contains(Values{uno, tecla[1], tecla[2]})) buenos += QString::number(uno);
        const Columns fila = filaDeTecla(codigo, tecla) + Columns{{"isavailable", disponible}};
        // Some scales keep one row for a seller or for a key. It changes, and one good counter is enough.
        const auto cambiar = [&] {
            // MySQL assigns from left to right, so "counter" must come first, while "vendor" still
            // holds the old seller. With "1,2" as good counters, her row on counter 1 stays there
            // when {2,3,7} is written; on counter 4, or with a colleague as its seller, it would
            // move to 2.
            ConexionBalanza.add(
                "insert into", "mbd.vendorkeys", {fila},
                " on duplicate key update"
                " counter=if(vendor=values(vendor) and find_in_set(counter,?),counter,values(counter)),"
                "vendor=values(vendor),department=values(department),vendorkey=values(vendorkey)",
                {buenos.join(u',')});
        };
        // Where they keep one for each of both, a colleague may still have hers there.
        if (!cabe(cambiar)) ConexionBalanza.add("replace into", "mbd.vendorkeys", {fila});
    }
    // Needed for all her rows: keys already on the scale were skipped above, and a changed row
    // keeps its former isavailable.
    ConexionBalanza.update("mbd.vendorkeys", {{"vendor", codigo}}, {{"isavailable", disponible}});
}

// The keys that sellers have left go when all have their new ones, so that each can sell at any moment.
void quitarTeclas(const Teclas& deben, const Teclas& hay, const QSet<qint64>& llegados) {
    // Who is due each key, whoever holds it now.
    QHash<QString, qint64> duenos;
    for (const auto& [codigo, tecla] : deben.asKeyValueRange()) duenos[textoDeClave(tecla)] = codigo;
    for (const auto& [codigo, tecla] : hay.asKeyValueRange()) {
        // A key that nobody is due counts as its present holder's. If seller 5 leaves a key to 9,
        // it goes only once 9 has arrived; if nobody is due it, once 5 has been sent herself.
        const qint64 dueno = duenos.value(textoDeClave(tecla), codigo);
        if (llegados.contains(dueno) && !deben.contains(codigo, tecla))
            ConexionBalanza.remove("mbd.vendorkeys", filaDeTecla(codigo, tecla));
    }
}

// The end of a full send: sellers that the shop doesn't have leave the scale.
void quitarSobrantes(const QString& tabla, const QString& columna, const QSet<qint64>& enviados) {
    // Codes from primeroReservado on are never looked at: 7999 can be deleted, 8000 cannot.
    for (const auto fila : ConexionBalanza.query(
             u"select distinct %1 from mbd.%2 where %1<?"_qs.arg(columna, tabla), {primeroReservado}))
        if (!enviados.contains(fila[0].whole()))
            ConexionBalanza.execute(u"delete from mbd.%1 where %2=?"_qs.arg(tabla, columna), {fila[0]});
}

// A scale that only self-service uses has no seller on any counter.
void avisarSinVendedor(const Database& tienda) {
    // The first condition wants at least one available key somewhere; without it every counter of
    // a self-service scale would be listed. A key counts only if its department exists on the
    // scale.
    for (const auto mostrador :
         ConexionBalanza.query("select code from mbd.counters where exists"
                               " (select 1 from mbd.vendorkeys where isavailable<>'0') and not exists"
                               " (select 1 from mbd.vendorkeys where isavailable<>'0' and counter=code"
                               " and department in (select code from mbd.departments))")) {
        // A counter that no living article of the shop is assigned to needs no warning.
        if (tienda.value("select 1 from articulo where borrado=0 and secc_maqui=?", {mostrador[0]}).isNull())
            continue;
        MostrarYAnotar(LeerTextoIdioma(Txt::MostradorSinVendedor).arg(mostrador[0].text()));
        MostrarYAnotar(LeerTextoIdioma(Txt::ComoVenderAlli));
    }
}

}  // namespace

void MUE_EnviaVendedor(bool soloCambios) {
    EscribirLog("Envío de Vendedores...");
    Switch_mode();
    if (Estado.EstadoEnlace != 0) {  // told by Switch_mode
        if (!soloCambios) EscribirLog("Error en MUE_EnviaVendedor:0 Descr.:" + Monitor.Motivo);
        return;
    }
    pasoEnvio("MUE_EnviaVendedor", [&](const Database& tienda) {
        // Before leerTeclas, so that the keys of deleted sellers no longer count as present.
        borrarVendedores(tienda);
        const Teclas hay = leerTeclas();
        const DeDepartamentos mostradores = MostradoresDeDepartamentos(tienda);
        const Teclas deben = RepartirTeclas(tienda, hay, mostradores, soloCambios);
        // Must come before the query below, which has to find the sellers marked here.
        llamarVendedores(tienda, deben, hay);
        const FilasEnCamino enCamino(tienda, Dato::Vendedores, soloCambios);
        Recordset vendedores =
            tienda.query("select rowid as fila,* from vendedor where " + enCamino.esperan());
        if (!vendedores.eof()) IniciarBarraMonitor(vendedores.count());
        Values filas;
        QSet<qint64> codigos, llegados;
        PumpClock reloj;
        for (Recordset& vendedor : vendedores) {
            const qint64 codigo = vendedor["ident_vend"].whole();
            // Noted before sending, so that quitarSobrantes does not delete a seller just because
            // her send failed.
            codigos += codigo;
            const auto escribir = [&] {
                enviarVendedor(vendedor, deben.values(codigo), hay.values(codigo), mostradores);
            };
            if (enviarFila(u"el vendedor %1"_qs.arg(codigo), escribir)) {
                filas += vendedor["fila"].value();
                // A seller without a department is due no key and does not count here.
                // quitarTeclas then leaves the keys she has, unless someone else who is due them
                // has arrived.
                if (vendedor["dpto"].isTrue()) llegados += codigo;
            }
            AvanzarBarraMonitor();
            Balanza_ComOK();
            reloj.step();
            // Leaves before the removals as well: after a full send broken off halfway, "codigos"
            // would lack the sellers still to come, and quitarSobrantes would delete them from the
            // scale.
            if (Estado.DetenerComunicacion) return;
        }
        quitarTeclas(deben, hay, llegados);
        if (!soloCambios) {
            quitarSobrantes("vendorkeys", "vendor", codigos);
            quitarSobrantes("vendors", "code", codigos);
        }
        enCamino.enviadas(filas);
        // "is not" also finds rows where prog_vend is null, which "<>" would pass over.
        tienda.execute("update vendedor set prog_vend='*' where tran_vend='*' and prog_vend is not '*'");
        avisarSinVendedor(tienda);
    });
}
