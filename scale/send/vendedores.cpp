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

Teclas leerTeclas() {
    Teclas teclas;
    for (const auto fila :
         ConexionBalanza.query("select vendor,counter,department,vendorkey from mbd.vendorkeys"))
        teclas[fila[0].whole()].append({fila[1], fila[2], fila[3]});
    return teclas;
}

// Sellers who lack a key where they are to have one go again: a colleague may have left it there, or their
// department has come to a further counter.
void llamarVendedores(const Database& tienda, const QHash<qint64, Puesto>& puestos, const Teclas& teclas) {
    storeTogether(tienda, [&](const Database&) {
        for (const auto& [codigo, puesto] : puestos.asKeyValueRange()) {
            const QList<Values> suyas = teclas.value(codigo);
            const auto falta = [&](int mostrador) {
                return std::ranges::none_of(
                    suyas, [&](const Values& una) { return una[0] == mostrador && una[1] == puesto.dpto; });
            };
            if (puesto.dpto.isTrue() && std::ranges::any_of(puesto.mostradores, falta))
                tienda.execute("update vendedor set tran_vend=? where rowid=? and tran_vend=?",
                               {Intentado, puesto.fila, Enviado});
        }
    });
}

void enviarVendedor(Recordset& vendedor, const Puesto& puesto, QList<Values> teclas, bool soloCambios) {
    const Value codigo = vendedor["ident_vend"];
    const QString nombre = trimBlanks(vendedor["nombre"].text());
    const Value imagen = vendedor["imagen"];
    MostrarInfo(LeerTextoIdioma(Txt::EnviandoVendedor) + " " + codigo.text());
    EscribirLog("Vendedor:" + nombre);
    ConexionBalanza.save("mbd.vendors", {{"code", codigo}},
                         {{"name", ConvertirTextoBalanza(nombre)},
                          {"icon", imagen.isNull() ? imagen : trimBlanks(imagen.text())}},
                         {{"savedtare", 0}});

    QList<Values> nuevas;
    for (const int mostrador : puesto.mostradores) nuevas += {mostrador, puesto.dpto, puesto.tecla};
    // Of his keys those in his department change, or else those that he had in another one. After a full send
    // he has no others.
    if (soloCambios && !teclas.isEmpty()) {
        const auto enSuDpto = [&](const Values& una) { return una[1] == puesto.dpto; };
        const Value cambia = std::ranges::any_of(teclas, enSuDpto) ? puesto.dpto : teclas[0][1];
        teclas.removeIf([&](const Values& una) { return una[1] != cambia; });
    }
    QList<Values> dejadas = teclas;
    dejadas.removeIf([&](const Values& una) { return nuevas.contains(una); });
    for (const Values& nueva : nuevas) {
        // One seller on a key.
        ConexionBalanza.execute(
            "delete from mbd.vendorkeys where counter=? and department=? and vendorkey=? and vendor<>?",
            nueva + Values{codigo});
        const Values antes = teclas.contains(nueva) || dejadas.isEmpty() ? nueva : dejadas.takeFirst();
        const Values valores = nueva + Values{vendedor["visible"].isTrue() ? 1 : 0, codigo};
        if (ConexionBalanza.execute(
                "update mbd.vendorkeys set counter=?,department=?,vendorkey=?,isavailable=?"
                " where vendor=? and counter<=>? and department<=>? and vendorkey<=>?",
                valores + antes) == 0)
            ConexionBalanza.execute(
                "insert into mbd.vendorkeys"
                " (counter,department,vendorkey,isavailable,vendor) values (?,?,?,?,?)",
                valores);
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
        borrarVendedores(tienda);
        const Teclas teclas = leerTeclas();
        const QHash<qint64, Puesto> puestos = RepartirPuestos(tienda, teclas);
        llamarVendedores(tienda, puestos, teclas);
        const Pendientes pendientes(tienda, Dato::Vendedores, soloCambios);
        Recordset vendedores = tienda.query("select rowid as fila,* from vendedor where " +
                                            pendientes.esperan() + " order by rowid");
        if (!vendedores.eof()) IniciarBarraMonitor(vendedores.count());
        Values filas;
        QSet<qint64> codigos;
        PumpClock reloj;
        for (Recordset& vendedor : vendedores) {
            const qint64 codigo = vendedor["ident_vend"].whole();
            const Puesto puesto = puestos.value(codigo);
            const auto escribir = [&] {
                if (vendedor["fila"].whole() == puesto.fila)
                    enviarVendedor(vendedor, puesto, teclas.value(codigo), soloCambios);
            };
            if (enviarFila(u"el vendedor %1"_qs.arg(codigo), escribir)) filas += vendedor["fila"].value();
            codigos += codigo;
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
