/*
 * Sends the shop's articles to the scale, together with the keyboard keys that point to them. A
 * run first removes deleted articles, then sends the waiting ones with their keys built in, and
 * last sends the keys whose article didn't go in this run. The hash `llegados` links the last two
 * steps: it holds true for an article that was composed, false for one that was refused, and
 * nothing for one that wasn't tried. After a full reload, articles that the shop doesn't have are
 * also deleted from the scale. The steps depend on this order, because each one changes marks or
 * rows that the next one reads.
 */
#include <QFile>

#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "database/articles/filaarticulo.h"
#include "langqn/txt/night.h"
#include "platform/files/paths.h"
#include "scale/link/monitor.h"
#include "scale/link/version.h"
#include "scale/send/articulobalanza.h"
#include "scale/send/bajas.h"
#include "scale/send/filasencamino.h"
#include "scale/send/marco.h"
#include "scale/send/pasos.h"

void MUE_EnviaArticuloNW(bool soloCambios) {
    pasoEnvio("MUE_EnviaArticuloNW", [&](const Database& tienda) {
        EscribirLog("Entrada en Envio de Articulos...");
        // An unknown version only brings a warning: the send goes on, without what BalanzaDesde
        // ties to a version.
        if (Estado.VersionMayor == 0)
            for (const TextId texto : {Txt::BalanzaSinVersion, Txt::DatosSegunVersion})
                MostrarYAnotar(LeerTextoIdioma(texto));
        if (Estado.BalanzaDesde(3, 5)) enviarFichas(tienda, soloCambios);
        enviarIva(tienda);
        enviarFamilias(tienda);
        // Before the articles are sent: it deletes by code on the scale, and would otherwise take
        // away a live article that was just sent under a reused code.
        borrarArticulos(tienda);
        enviarArticulos(tienda, soloCambios);
        EscribirLog("Fin envio Artículos.");
    });
}

// An article made anew under the code of a deleted one is sent again, and keeps what belongs to its code.
void borrarArticulos(const Database& tienda) {
    quitarBajas(
        tienda,
        {.tabla = "articulo",
         .orden = "codigo",
         .antes = [&](Recordset& articulo) { ReenviarConTeclas(tienda, articulo["codigo"], Intentado); },
         .enBalanza =
             [](Recordset& articulo) {
                 MostrarInfo(LeerTextoIdioma(Txt::BorrandoArticulo) + " " + articulo["codigo"].text());
                 ConexionBalanza.execute("delete from mbd.items where code=?", {articulo["codigo"]});
             },
         .enTienda =
             [&](Recordset& articulo) {
                 // Texts and keys hang on the code, not on the row, so they go only when no live
                 // article has that code any more.
                 for (const char* tabla : {"lintxt2040", "teclas"})
                     tienda.execute(
                         u"delete from %1 where codigo=?1 and not exists"
                         " (select 1 from articulo where codigo=?1 and borrado=0)"_qs.arg(
                             QLatin1String(tabla)),
                         {articulo["codigo"]});
             }});
}

namespace {

using TeclasArticulos = QHash<qint64, TeclaBalanza>;

// The keys to send, by article: the last one counts. A deleted key doesn't bring its article back.
TeclasArticulos leerTeclas(const Database& tienda, const FilasEnCamino& enCamino) {
    TeclasArticulos teclas;
    for (Recordset& fila :
         tienda.query("select codigo,tabla,codi_tec from teclas where borrado=0 and " + enCamino.esperan()))
        if (fila["tabla"].number() != 0)
            teclas.insert(fila["codigo"].whole(), {fila["tabla"], fila["codi_tec"]});
    return teclas;
}

// Articles that were sent now carry their keys already; the key of a refused one waits with it.
void enviarTeclas(const FilasEnCamino& enCamino, const TeclasArticulos& teclas,
                  const QHash<qint64, bool>& llegados) {
    if (enCamino.cuantas() == 0) return;
    IniciarBarraMonitor(enCamino.cuantas());
    const auto componer = [&](Recordset& fila, const TablaBalanza& items) -> std::optional<FilaEnvio> {
        const qint64 codigo = fila["codigo"].whole();
        MostrarInfo(u"Programación Especial Tecla Código: %1"_qs.arg(codigo));
        // An article that wasn't tried counts as arrived here, so only a refusal puts the key off.
        // Without the default of true, the keys of all untried articles would be put off as well.
        if (!llegados.value(codigo, true)) enCamino.aplazar(fila["fila"]);
        const auto tecla = teclas.constFind(codigo);
        // Nothing is composed without a usable key, for an article tried in this run, or for one
        // that the scale lacks. Otherwise just three columns change: a key 7 in table 3 gives
        // family 3, onkey 1 and familyorder 7.
        if (tecla == teclas.cend() || llegados.contains(codigo) || !items.contiene({codigo})) return {};
        return FilaEnvio{codigo, {{"family", tecla->tabla}, {"onkey", 1}, {"familyorder", tecla->numero}}};
    };
    enCamino.enviar({.consulta = "select rowid as fila,codigo from teclas where " + enCamino.esperan() +
                                 " and codigo>=? order by codigo",
                     .codigo = "codigo",
                     .nombre = "la tecla del artículo ",
                     .tabla = "mbd.items",
                     .clave = "code",
                     .componer = componer});
}

// The end of a full reload: what the shop doesn't have leaves the scale.
void quitarSobrantes(const Database& tienda, const QString& marca) {
    // All live codes are collected whatever their send state, so an article that was refused in
    // this run isn't taken for a leftover.
    QSet<qint64> vivos;
    for (Recordset& fila : tienda.query("select distinct codigo from articulo where borrado=0"))
        vivos += fila["codigo"].whole();
    GrupoBalanza grupo;
    // Items with code 0 or below are left alone.
    for (const auto item : ConexionBalanza.query("select code from mbd.items where code>0"))
        if (!vivos.contains(item[0].whole()))
            ConexionBalanza.execute("delete from mbd.items where code=?", {item[0]});
    grupo.confirmar();
    // Last of all: if the work breaks off earlier, the marker stays and the next full send reloads
    // again.
    QFile::remove(marca);
}

// Articles sent for another version, or while none was known, lack columns there: they go again, once,
// with their keys.
void repetirParaVersion(const Database& tienda) {
    // An unknown version is noted as "0.0". Going from "0.0" to "3.5" therefore counts as a change
    // and puts the sent articles and keys back to Intentado.
    const QString antes = VersionDeArticulos(), ahora = Estado.VersionMayor ? Estado.VersionBalanza : "0.0";
    if (antes == ahora) return;
    // Nothing noted yet gives no ground for repeating; the version is then just written down.
    if (!antes.isEmpty())
        storeTogether(tienda, [](const Database& tienda) {
            tienda.execute("update articulo set tran_plu=? where tran_plu=?", {Intentado, Enviado});
            tienda.execute("update teclas set tran_tec=? where tran_tec=?", {Intentado, Enviado});
        });
    // Noted after the marks are stored. A break between the two only repeats the marking, whereas
    // the other order could lose it.
    AnotarVersionDeArticulos(ahora);
}

}  // namespace

void enviarArticulos(const Database& tienda, bool soloCambios) {
    // Has to come before the rows are gathered below, so that those it puts back to Intentado can
    // go out in this same run.
    repetirParaVersion(tienda);
    const QString marcaRecarga = besideProgram("eliart");
    // A reload takes both a full send and the marker file. It makes each article go as new and
    // ends with quitarSobrantes.
    const bool recargar = !soloCambios && isPlainFile(marcaRecarga);
    const bool nombreCorto = hasMarker("shname.txt");
    // Marked together: articles that wait without their keys would lose them on the scale.
    Transaction juntas(tienda);
    const FilasEnCamino articulos(tienda, Dato::Articulos, soloCambios);
    const FilasEnCamino teclasEnCamino(tienda, Dato::Teclas, soloCambios);
    juntas.commit();
    const TeclasArticulos teclas = leerTeclas(tienda, teclasEnCamino);
    QHash<qint64, bool> llegados;  // of the articles that were tried

    if (articulos.cuantas() > 0) {
        IniciarBarraMonitor(articulos.cuantas());
        MostrarInfo(u"%1 %2"_qs.arg(LeerTextoIdioma(Txt::EnvioArticulos)).arg(articulos.cuantas()));
        EscribirLog(u"Artículos a enviar...:%1"_qs.arg(articulos.cuantas()));
    }
    const auto componer = [&](Recordset& articulo, const TablaBalanza& items) {
        const qint64 codigo = articulo["codigo"].whole();
        const QString linea = "code:" + articulo["codigo"].text() + " , PLU:" + articulo["plu"].text();
        if (articulo["codi_fam"].number() == 0) EscribirLog("code:");
        EscribirLog(linea);
        if (Marcas.VerMonitorArticulos) MostrarInfo(linea);
        const auto tecla = teclas.constFind(codigo);
        // Set while composing, before the outcome is known; a refusal turns it to false through
        // `rechazada` below.
        llegados[codigo] = true;
        // `tecla` points into the hash, which is const and so can't move its entries during the
        // send.
        return componerArticulo({.articulo = articulo,
                                 .tecla = tecla == teclas.cend() ? nullptr : &*tecla,
                                 .nombreCorto = nombreCorto,
                                 .comoNuevo = recargar},
                                items);
    };
    const bool completo = articulos.enviar(
        {.consulta = consultaArticulos(articulos.esperan("a.") +
                                       " and a.codigo>=? order by a.codigo,a.plu,a.des_plu1"),
         .codigo = "codigo",
         .nombre = "el artículo ",
         .tabla = "mbd.items",
         .clave = "code",
         .componer = componer,
         .rechazada = [&](const Value& codigo) { llegados[codigo.whole()] = false; }});
    // After an incomplete send, `llegados` can't tell an article that still waits from one that
    // had nothing to send. So neither keys nor leftovers are handled, and the reload marker stays.
    if (!completo) return;
    if (recargar) quitarSobrantes(tienda, marcaRecarga);
    enviarTeclas(teclasEnCamino, teclas, llegados);
}
