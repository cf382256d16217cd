/*
 * Reads, checks, stores and clears the counters in seccion, together with what hangs on them in
 * other tables. A caller asks AdmiteMostrador() before GuardarMostrador(), because storing an
 * unknown number removes the other counters without a further question. BorrarMostrador() works in
 * steps: it first removes the counter's articles, then judges sellers, texts, keys and families by
 * the articles that are still live.
 */
#include "database/master/mostradores.h"

#include "core/shop/familia1.h"
#include "core/shop/tienda.h"
#include "core/texts/textos.h"
#include "database/master/familias.h"
#include "database/master/numeros.h"
#include "langqn/txt/settings.h"
#include "platform/doors/doors.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

const char* const liveCounter = "select * from seccion where borrado=0 and codi_ident=?";

// Nuevo stands for no fault. The first fault found decides, and the limit of the section depends
// on the system: 61 is too high for Weylo but passes for KD40.
ResultadoMostrador fault(const RegSeccion& counter) {
    const bool weylo = RegSeccion::esWeylo(counter.tipo);
    if (counter.nombre.size() > 50 || counter.descripcio.size() > 50) return ResultadoMostrador::TextoLargo;
    if (counter.secc_maqui > (weylo ? 60 : 99)) return ResultadoMostrador::SeccionAlta;
    if (counter.codi_ident > 999) return ResultadoMostrador::MostradorAlto;
    return ResultadoMostrador::Nuevo;
}

}  // namespace

// "3" gives counter and section 3 with the name "Sección 3". AdmiteMostrador() knows an unnamed
// counter by that beginning, so the two texts must change together.
RegSeccion MostradorSinNombrar(const QString& seccion) {
    RegSeccion counter;
    counter.codi_ident = counter.secc_maqui = leadingWhole(seccion);
    counter.nombre = "Sección " + trimBlanks(seccion);
    counter.descripcio = "Sistema " + trimBlanks(seccion);
    return counter;
}

QList<int> NumerosMostradores() {
    return numbersOf("select distinct codi_ident from seccion where borrado=0 order by codi_ident");
}

std::optional<MostradorLeido> LeerMostrador(int numero) {
    Recordset row = Tienda().query(liveCounter, {numero});
    if (row.eof()) return {};
    return MostradorLeido{{.codi_ident = numero,
                           .secc_maqui = int(row["secc_maqui"].whole()),
                           .nombre = row["nombre"].text(),
                           .descripcio = row["descripcio"].text(),
                           .COM = int(row["com"].whole()),
                           .Sec_IP = row["sec_ip"].text()},
                          row["enviardatos"].text(),
                          int(row["multiple"].whole())};
}

bool AdmiteMostrador(int numero) {
    // In a new shop nothing is lost: its counter has only the name that MostradorSinNombrar() gave.
    const char* const inUse =
        "select 1 from articulo where borrado=0 union all select 1 from seccion"
        " where borrado=0 and nombre<>'' and nombre not like 'Sección %'";
    // The tests run from left to right, and the user is asked only when none before has settled
    // it. Number 0 and a stored counter displace nothing, and neither does a new one in a shop
    // without live articles or named counters.
    return numero == 0 || LeerMostrador(numero) || Tienda().value(inUse).isNull() ||
           askYesNo(LeerTextoIdioma(Txt::ConfirmarMostradorUnico).arg(numero), Icon::Warning, false);
}

ResultadoMostrador GuardarMostrador(RegSeccion& mostrador, int puertoTcp) {
    // Checked before anything is changed, so a refused record goes back to the caller as it came.
    const ResultadoMostrador refused = fault(mostrador);
    if (refused != ResultadoMostrador::Nuevo) return refused;

    return storeTogetherOr(ResultadoMostrador::Bloqueado, [&](const Database& shop) {
        // Noted before the number is replaced, since the test below must still know that none was
        // given.
        const bool unnumbered = mostrador.codi_ident == 0;
        if (unnumbered) mostrador.codi_ident = mostrador.secc_maqui = 1;
        Recordset found = shop.query(liveCounter, {mostrador.codi_ident});
        // Storing an unknown counter 5 deletes all rows of seccion, also those marked as deleted,
        // and moves every family and seller to 5. Without a given number this is skipped, so
        // counter 1 joins the others.
        if (found.eof() && !unnumbered) {
            shop.execute("delete from seccion");
            shop.execute("update fam_code set secc_maqui=?1, codi_ident=?1", {mostrador.codi_ident});
            shop.execute("update vendedor set secc_maqui=?1, codi_ident=?1", {mostrador.codi_ident});
        }
        // The recordset was empty before the deletion, so storeRow() adds the new counter's row.
        // `multiple` holds the port for ZemoLabel and is set to 0 for the other systems.
        const bool isNew =
            storeRow(found, {{"codi_ident", mostrador.codi_ident},
                             {"secc_maqui", mostrador.secc_maqui},
                             {"descripcio", mostrador.descripcio},
                             {"nombre", mostrador.nombre},
                             {"com", mostrador.COM},
                             {"sec_ip", mostrador.Sec_IP},
                             {"tran_sec", NoEnviado},
                             {"tran_secKD40", NoEnviado},
                             {"multiple", mostrador.tipo == RegSeccion::ZemoLabel ? puertoTcp : 0},
                             {"enviardatos", "GA"}});
        return isNew ? ResultadoMostrador::Nuevo : ResultadoMostrador::Cambiado;
    });
}

ResultadoMostrador BorrarMostrador(const RegSeccion& mostrador) {
    // These run first, as the later statements look for live articles and must no longer find
    // those of this counter. Articles are only marked, so that their deletion can still be sent.
    static constexpr const char* ofCounter[] = {
        "update codbar set borrado=-1 where codi_ident=?",
        "delete from sub_code where codi_ident=?",
        "update articulo set borrado=-1, tran_plu='' where codi_ident=?",
        "delete from equipos where codi_ident=? and modelo<>1",
    };
    // An article that has moved to another counter takes them along, though they still bear this number.
    static constexpr struct {
        // The tables name their section column differently, so each is paired with its own.
        const char *table, *section;
    } ofArticles[] = {{"lintxt2040", "mostrador"}, {"text15", "mostrador"}, {"teclas", "secc_maqui"}};
    // Sellers stay as long as another counter sells their department.
    QStringList departments;
    // The number is the length of the list plus one, in step with the columns: the first part
    // reads "vendedor.dpto=1 and f.dpt1<>0", the tenth pairs 10 with dpt10.
    for (const char* column : ColumnasDepartamento)
        departments +=
            u"vendedor.dpto=%1 and f.%2<>0"_qs.arg(departments.size() + 1).arg(QLatin1String(column));
    return storeTogether([&](const Database& shop) {
        for (const char* sql : ofCounter) shop.execute(sql, {mostrador.codi_ident});
        // A seller of department 3 stays while some live article belongs to a family with dpt3
        // set.
        shop.execute(
            u"update vendedor set borrado=-1, tran_vend='', tran_asign='', tran_vendKD40='', "
            u"tran_asignKD40=''"
            " where codi_ident=? and not exists (select 1 from articulo a join fam_code f using(codi_fam)"
            " where a.borrado=0 and (%1))"_qs.arg(departments.join(" or ")),
            {mostrador.codi_ident});
        // Rows go by the section they bear or by an article of this counter, but stay while a live
        // article has the same code. The first value is the section on the scales, the second the
        // counter's number.
        for (const auto& [table, section] : ofArticles)
            shop.execute(
                u"delete from %1 where (%2=? or codigo in (select codigo from articulo where"
                " codi_ident=?)) and not exists"
                " (select 1 from articulo where codigo=%1.codigo and borrado=0)"_qs.arg(
                    QLatin1String(table), QLatin1String(section)),
                {mostrador.secc_maqui, mostrador.codi_ident});
        // A family of this counter stays if another counter still has live articles in it;
        // otherwise it gets the same mark as in BorrarFamilia().
        shop.execute(
            u"update fam_code set posicion=?, tran_fam=? where codi_ident=? and not exists"
            " (select 1 from articulo where codi_fam=fam_code.codi_fam and borrado=0) and "_qs +
                FamiliasPedidas,
            {FamiliaBorrada, PorEnviar, mostrador.codi_ident});
        return ResultadoMostrador::Borrado;
    });
}
