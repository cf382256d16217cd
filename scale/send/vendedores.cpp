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
#include "scale/send/marco.h"
#include "scale/send/pasos.h"
#include "scale/send/pendientes.h"
#include "scale/send/puestos.h"

namespace {

constexpr int primeroReservado = 8000;  // from here on the sellers are the scale's own

void borrarVendedores(const Database& tienda) {
    for (Recordset& borrado : tienda.query("select * from vendedor where borrado<>0")) {
        const Value codigo = borrado["ident_vend"];
        EscribirLog("Baja Vendedor:" + codigo.text());
        tienda.execute("update vendedor set tran_vend=? where borrado=0 and ident_vend=?",
                       {Intentado, codigo});
        const auto borrar = [&] {
            ConexionBalanza.execute("delete from mbd.vendors where code=?", {codigo});
            ConexionBalanza.execute("delete from mbd.vendorkeys where vendor=?", {codigo});
        };
        if (enviarFila("la baja del vendedor " + codigo.text(), borrar)) borrado.remove();
    }
}

// Where nobody sells the articles of a department, it may lie on a counter of the scale all the same.
int mostradorDeBalanza(const Value& dpto) {
    const ServerRows filas = ConexionBalanza.query(
        "select counter from mbd.departments where code=? and counter in (select code from mbd.counters)"
        " order by counter",
        {dpto});
    return filas.isEmpty() ? PrimerMostrador().value_or(1) : int(filas[0][0].whole());
}

Teclas leerTeclas() {
    Teclas teclas;
    for (const auto fila :
         ConexionBalanza.query("select vendor,counter,department,vendorkey from mbd.vendorkeys"))
        teclas[fila[0].whole()].append({fila[1], fila[2], fila[3]});
    return teclas;
}

// The scale has one seller on a key. Who has it in the shop goes again when another one leaves it there.
void devolverTeclas(const Database& tienda) {
    Recordset cambiados = tienda.query(
        "select distinct ident_vend from vendedor where borrado<>0 or tran_vend is not ?", {Enviado});
    if (cambiados.eof()) return;
    const Teclas teclas = leerTeclas();
    storeTogether(tienda, [&](const Database&) {
        for (Recordset& cambiado : cambiados)
            for (const Values& tecla : teclas.value(cambiado[0].whole()))
                tienda.execute(
                    "update vendedor set tran_vend=?1 where borrado=0 and dpto=?2 and tec_vend=?3 and not "
                    "exists (select 1 from vendedor where borrado=0 and dpto=?2 and tec_vend=?3 and "
                    "ident_vend=?4) and rowid in (select max(rowid) from vendedor where borrado=0 group by "
                    "ident_vend)",
                    {Intentado, tecla[1], tecla[2], cambiado[0]});
    });
}

// Sellers who lack a key where they stand go again: a counter may have come to the scale, or their department
// to a further one. Of one with several rows the scale has the key that changed last.
void llamarVendedores(const Database& tienda, const Puestos& puestos, const Teclas& teclas) {
    Recordset enviados = tienda.query(
        "select rowid as fila,* from vendedor where borrado=0 group by ident_vend"
        " having count(*)=1 and tran_vend=?",
        {Enviado});
    for (Recordset& vendedor : enviados) {
        const QList<Values> suyas = teclas.value(vendedor["ident_vend"].whole());
        const auto falta = [&](int mostrador) {
            return puestos.libre(vendedor, mostrador) &&
                   std::ranges::none_of(suyas, [&](const Values& una) { return una[0] == mostrador; });
        };
        if (std::ranges::any_of(puestos.de(vendedor), falta))
            tienda.execute("update vendedor set tran_vend=? where rowid=?", {Intentado, vendedor["fila"]});
    }
}

void enviarVendedor(Recordset& vendedor, Puestos& puestos, QList<Values>& teclas, bool soloCambios) {
    const Value codigo = vendedor["ident_vend"], dpto = vendedor["dpto"], tecla = vendedor["tec_vend"];
    const QString nombre = trimBlanks(vendedor["nombre"].text());
    const Value imagen = vendedor["imagen"];
    MostrarInfo(LeerTextoIdioma(Txt::EnviandoVendedor) + " " + codigo.text());
    EscribirLog("Vendedor:" + nombre);
    ConexionBalanza.save("mbd.vendors", {{"code", codigo}},
                         {{"name", ConvertirTextoBalanza(nombre)},
                          {"icon", imagen.isNull() ? imagen : trimBlanks(imagen.text())}},
                         {{"savedtare", 0}});

    // Of several keys the one changes that is as the shop says, or else one in that department. He may have
    // it on several counters. After a full send he has no others.
    const auto comoLaTienda = [&](const Values& una) { return std::pair(una[1] == dpto, una[2] == tecla); };
    const Values vieja = teclas.isEmpty() ? Values(3) : *std::ranges::max_element(teclas, {}, comoLaTienda);
    const auto cambia = [&](const Values& una) { return una[1] == vieja[1] && una[2] == vieja[2]; };

    // Nobody loses a counter where he can sell, or his key to a colleague, unless that one has no other
    // place.
    const auto libre = [&](int mostrador) { return puestos.libre(vendedor, mostrador); };
    QList<int> mostradores = puestos.de(vendedor);
    if (vieja[1] == dpto)
        for (const Values& una : teclas)
            if (cambia(una)) mostradores += int(una[0].whole());
    if (mostradores.isEmpty()) mostradores += mostradorDeBalanza(dpto);
    if (std::ranges::any_of(mostradores, libre))
        mostradores.removeIf(std::not_fn(libre));
    else
        mostradores.resize(1);
    QList<Values> nuevas;
    for (const int mostrador : mostradores)
        if (const Values una{mostrador, dpto, tecla}; !nuevas.contains(una)) nuevas += una;

    QList<Values> dejadas;
    for (const Values& una : teclas)
        if (!nuevas.contains(una) && (!soloCambios || cambia(una))) dejadas += una;
    teclas.removeIf([&](const Values& una) { return dejadas.contains(una); });
    for (const Values& nueva : nuevas) {
        // One seller on a key.
        ConexionBalanza.execute(
            "delete from mbd.vendorkeys where counter=? and department=? and vendorkey=? and vendor<>?",
            nueva + Values{codigo});
        const bool tiene = teclas.contains(nueva);
        const Values antes = tiene || dejadas.isEmpty() ? nueva : dejadas.takeFirst();
        const Values valores = nueva + Values{vendedor["visible"].isTrue() ? 1 : 0, codigo};
        if (ConexionBalanza.execute(
                "update mbd.vendorkeys set counter=?,department=?,vendorkey=?,isavailable=?"
                " where vendor=? and counter<=>? and department<=>? and vendorkey<=>?",
                valores + antes) == 0)
            ConexionBalanza.execute(
                "insert into mbd.vendorkeys"
                " (counter,department,vendorkey,isavailable,vendor) values (?,?,?,?,?)",
                valores);
        if (!tiene) teclas += nueva;
        puestos.ocupar(nueva, codigo.whole());
    }
    for (const Values& una : dejadas)
        ConexionBalanza.execute(
            "delete from mbd.vendorkeys where vendor=? and counter<=>? and department<=>? and vendorkey<=>?",
            Values{codigo} + una);
}

// The end of a full send: sellers that the shop doesn't have leave the scale.
void quitarSobrantes(const QString& tabla, const QString& columna, const QSet<qint64>& enviados) {
    for (const auto fila : ConexionBalanza.query(
             u"select distinct %1 from mbd.%2 where %1<?"_qs.arg(columna, tabla), {primeroReservado}))
        if (!enviados.contains(fila[0].whole()))
            ConexionBalanza.execute(u"delete from mbd.%1 where %2=?"_qs.arg(tabla, columna), {fila[0]});
}

// A scale that only self-service uses has no seller on any counter.
void avisarSinVendedor(const Database& tienda) {
    for (const auto mostrador : ConexionBalanza.query(
             "select code from mbd.counters where exists (select 1 from mbd.vendorkeys where isavailable<>0)"
             " and not exists (select 1 from mbd.vendorkeys where isavailable<>0 and counter=code)")) {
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
        devolverTeclas(tienda);
        borrarVendedores(tienda);
        Teclas teclas = leerTeclas();
        Puestos puestos(tienda, teclas, soloCambios);
        llamarVendedores(tienda, puestos, teclas);
        const Pendientes pendientes(tienda, Dato::Vendedores, soloCambios);
        // Of a seller's rows the last one counts: the others may name a key that a colleague has now.
        Recordset vendedores = tienda.query(
            u"select rowid as fila,exists(select 1 from vendedor w where w.ident_vend=v.ident_vend and"
            " w.rowid>v.rowid and %1) as siguen,* from vendedor v where %2 order by rowid"_qs.arg(
                pendientes.esperan("w."), pendientes.esperan()));
        if (!vendedores.eof()) IniciarBarraMonitor(vendedores.count());
        Values filas;
        QSet<qint64> codigos;
        PumpClock reloj;
        for (Recordset& vendedor : vendedores) {
            const auto escribir = [&] {
                if (!vendedor["siguen"].isTrue())
                    enviarVendedor(vendedor, puestos, teclas[vendedor["ident_vend"].whole()], soloCambios);
            };
            if (enviarFila("el vendedor " + vendedor["ident_vend"].text(), escribir))
                filas += vendedor["fila"].value();
            codigos += vendedor["ident_vend"].whole();
            AvanzarBarraMonitor();
            Balanza_ComOK();
            reloj.step();
            if (Estado.DetenerComunicacion) return;
        }
        if (!soloCambios) {
            quitarSobrantes("vendorkeys", "vendor", codigos);
            quitarSobrantes("vendors", "code", codigos);
        }
        pendientes.enviadas(filas);
        tienda.execute("update vendedor set prog_vend='*' where tran_vend='*' and prog_vend is not '*'");
        avisarSinVendedor(tienda);
    });
}
