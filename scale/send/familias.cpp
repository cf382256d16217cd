#include "database/master/familias.h"

#include "core/log/log.h"
#include "core/shop/familia1.h"
#include "core/shop/tienda.h"
#include "platform/pump/pump.h"
#include "platform/text/records.h"
#include "scale/link/monitor.h"
#include "scale/link/texto.h"
#include "scale/send/departamentos.h"
#include "scale/send/filasencamino.h"
#include "scale/send/marco.h"
#include "scale/send/pasos.h"
#include "scale/send/tablabalanza.h"

namespace {

struct Disponible {
    const char* tienda;
    const char* balanza;
    const char* otroNombre;  // some scales call it so
};
constexpr Disponible disponibles[] = {{"visible", "isavailable", ""},
                                      {"visible0", "availableinsale", "isavailableinsale"},
                                      {"visible1", "availableinpack", "isavailableinpack"},
                                      {"visible2", "availableinself", "isavailableinself"}};

// The items of a deleted family leave the scale with it. An article that the shop still sells may only lie on
// that key page: it stays, and the articles' turn writes it anew. Item 0 is the scale's own, and no send
// would bring it back.
void borrarItems(const Database& tienda, const Value& familia) {
    Values sobran;
    const ServerRows items =
        ConexionBalanza.query("select code from mbd.items where family=? and code>0", {familia});
    storeTogether(tienda, [&](const Database&) {
        for (const auto item : items)
            if (tienda.execute("update articulo set tran_plu=? where borrado=0 and codigo=?",
                               {Intentado, item[0]}) == 0)
                sobran += item[0];
    });
    for (const Value& codigo : sobran)
        ConexionBalanza.execute("delete from mbd.items where code=?", {codigo});
}

void borrarFamilias(const Database& tienda) {
    Recordset borradas = tienda.query("select * from fam_code where posicion=?", {FamiliaBorrada});
    if (borradas.eof()) return;
    IniciarBarraMonitor(borradas.count());
    PumpClock reloj;
    for (Recordset& borrada : borradas) {
        const Value familia = borrada["codi_fam"];
        MostrarInfo("Baja Familia: " + familia.text());
        const auto borrar = [&] {
            ConexionBalanza.execute("delete from mbd.families where code=?", {familia});
            borrarItems(tienda, familia);
            ConexionBalanza.execute("delete from mbd.counterfamilies where familycode=?", {familia});
        };
        if (!enviarFila("la baja de la familia " + familia.text(), borrar)) continue;
        storeTogether(tienda, [&](const Database&) {
            tienda.execute("delete from fam_code where codi_fam=? and posicion=?", {familia, FamiliaBorrada});
            // A new family with that code stays, and goes to the scale with the others. So do the keys on its
            // page.
            if (ExisteFamilia(tienda, int(familia.whole()))) {
                tienda.execute("update teclas set tran_tec=? where tabla=? and borrado=0",
                               {Intentado, familia});
            } else {
                tienda.execute("delete from familias where codi_fam=?", {familia});
            }
        });
        AvanzarBarraMonitor();
        reloj.step();
    }
}

// The scale has those of the departments 1 to 10 that a family belongs to, on each of their counters. On a
// further one a department prints the same as on its first one, unless the scale keeps one row for each.
void ponerDepartamentos(const Database& tienda) {
    EscribirLog("Alta familias Fam_Code...");
    const TablaBalanza balanza("mbd.departments", {"code"});
    TablaBalanza enMostrador("mbd.departments", {"code", "counter"});
    QStringList demas = ConexionBalanza.names.columnNames("mbd.departments");
    demas.removeIf([&](const QString& columna) {
        return columna == u"counter" || !balanza.leidas().hasColumn(columna);
    });
    const DeDepartamentos mostradores = MostradoresDeDepartamentos(tienda);
    const int primero = PrimerMostrador().value_or(0);
    for (int codigo = 1; const QString columna : ColumnasDepartamento) {
        const Value numero = codigo;
        const QList<int> suyos = mostradores.value(codigo++, {primero});
        const bool enUso = !tienda.value(u"select 1 from fam_code where %1<>0"_qs.arg(columna)).isNull();
        const bool existe = balanza.contiene({numero});
        if (!enUso && !existe) continue;
        enviarFila("el departamento " + numero.text(), [&] {
            if (!enUso) {
                ConexionBalanza.remove("mbd.departments", {{"code", numero}});
                return;
            }
            if (!existe)
                enMostrador.escribir({numero, suyos[0]}, {{"name", u"DPTO. %1"_qs.arg(numero.text())}});
            for (const int mostrador : suyos) {
                if (enMostrador.contiene({numero, mostrador})) continue;
                const QString primera = " from mbd.departments where code=? order by counter limit 1";
                // On the scale itself, which keeps letters that Windows-1252 lacks. The other way loses them,
                // but it serves scales that want values in columns of their own.
                const auto copiar = [&] {
                    ConexionBalanza.execute(
                        u"insert into mbd.departments (counter,%1) select ?,%1%2"
                        " on duplicate key update code=values(code)"_qs.arg(demas.join(u','), primera),
                        {mostrador, numero});
                };
                if (ConexionBalanza.takes(copiar, &ServerError::lacksValue)) continue;
                for (const auto fila : ConexionBalanza.query("select *" + primera, {numero})) {
                    Columns nueva{{"counter", mostrador}};
                    for (const QString& columna : demas)
                        nueva.append({lastingName(columna), fila[lastingName(columna)]});
                    cabe([&] { ConexionBalanza.insert("mbd.departments", {nueva}); });
                }
            }
        });
    }
}

void ponerFamilia(Recordset& familia, TablaBalanza& balanza) {
    const Value codigo = familia["codi_fam"], nombre = familia["txt_fam"];
    MostrarInfo("Alta Familia: " + codigo.text());
    EscribirLog("select * from mbd.Families where code=" + codigo.text());
    if (!balanza.contiene({codigo}))
        EscribirLog("Se detecta familia:" + codigo.text() + " No existente en Tabla Balanza...");
    Columns columnas;
    columnas.append({"name", nombre.isNull() ? "FAM. " + codigo.text()
                                             : trimBlanks(ConvertirTextoBalanza(nombre.text()))});
    // Left empty in the shop, they stay as they are on the scale.
    const QString etiqueta = familia["etiqueta"].text(), imagen = familia["imagen"].text();
    if (!etiqueta.isEmpty()) columnas.append({"label", trimBlanks(ConvertirTextoBalanza(etiqueta))});
    if (!imagen.isEmpty()) columnas.append({"icon", trimBlanks(imagen)});
    for (const char* departamento : ColumnasDepartamento)
        columnas.append({departamento, familia[departamento].isTrue() ? 1 : 0});
    for (const Disponible& columna : disponibles)
        columnas.append({balanza.tieneColumna(columna.balanza) ? columna.balanza : columna.otroNombre,
                         familia[columna.tienda].isTrue() ? 1 : 0});
    // Older scales lack some of them.
    columnas.removeIf([&](const auto& columna) { return !balanza.tieneColumna(columna.name); });
    EscribirLog("Se graba...");
    balanza.escribir({codigo}, columnas);
}

// Each family has one place in the list of the scale's first counter. The others list those that have a key
// there, and keep the place that they have for them.
void ponerEnListas(const Database& tienda, const QString& condicion) {
    const QList<int> mostradores = MostradoresBalanza();
    const int primero = mostradores.value(0);
    QMap<qint64, qint64> lugares;
    for (Recordset& fila : tienda.query("select * from fam_code where " + condicion)) {
        const qint64 codigo = fila["codi_fam"].whole(), indice = fila["index"].whole();
        lugares[codigo] = indice == 0 ? codigo : indice;
        EscribirLog(u"delete from mbd.CounterFamilies where familyindex<>%1"_qs.arg(indice));
        EscribirLog(u"select * from mbd.CounterFamilies where familyindex=%1"_qs.arg(indice));
    }
    GrupoBalanza grupo;
    // First all old places go: two families may exchange theirs.
    for (const auto fila :
         ConexionBalanza.query("select familycode,familyindex,countercode from mbd.counterfamilies"))
        if (fila[2].whole() == primero && lugares.value(fila[0].whole(), fila[1].whole()) != fila[1].whole())
            ConexionBalanza.remove(
                "mbd.counterfamilies",
                {{"countercode", fila[2]}, {"familycode", fila[0]}, {"familyindex", fila[1]}});
    TablaBalanza listas("mbd.counterfamilies", {"countercode", "familycode"});
    const auto poner = [&](int mostrador, qint64 familia) {
        const auto en = [&](qint64 lugar) {
            listas.escribir({mostrador, familia}, {}, {{"familyindex", lugar}});
        };
        enviarFila(u"el lugar de la familia %1"_qs.arg(familia), [&] {
            // Some scales have one family on a place: it comes last.
            if (!cabe([&] { en(lugares[familia]); })) en(1000 + familia);
        });
    };
    for (const qint64 familia : lugares.keys()) poner(primero, familia);
    for (Recordset& fila :
         tienda.query("select codi_fam,secc_maqui from articulo where borrado=0 union select"
                      " tabla,a.secc_maqui from teclas t join articulo a using(codigo)"
                      " where t.borrado=0 and a.borrado=0"))
        if (mostradores.contains(int(fila[1].whole())) && lugares.contains(fila[0].whole()))
            poner(int(fila[1].whole()), fila[0].whole());
    grupo.confirmar();
}

}  // namespace

void enviarFamilias(const Database& tienda) {
    const FilasEnCamino cambios(tienda, Dato::Familias, true);
    // A new shop has no departments, and would take those of a scale that sells away.
    const bool nueva = tienda.value(u"select 1 from fam_code where "_qs + FamiliasPedidas).isNull();
    borrarFamilias(tienda);
    if (!nueva) ponerDepartamentos(tienda);

    // Such a scale also keeps its own first family, until somebody gives it another.
    TablaBalanza balanza("mbd.families", {"code"});
    const QString condicion = balanza.contiene({1}) ? FamiliasPedidas : "1";
    EscribirLog("select * from fam_code order by codi_fam");
    Recordset familias = tienda.query("select * from fam_code where " + condicion + " order by codi_fam");
    if (!familias.eof()) IniciarBarraMonitor(familias.count());
    PumpClock reloj;
    for (Recordset& fila : familias) {
        enviarFila("la familia " + fila["codi_fam"].text(), [&] { ponerFamilia(fila, balanza); });
        AvanzarBarraMonitor();
        reloj.step();
    }
    EscribirLog("Alta familias 'Fam_Code' a counterFamilies...");
    try {
        if (familias.count() > 0) ponerEnListas(tienda, condicion);
    } catch (const ServerError& error) {
        if (error.linkLost()) throw;
        anotarRechazo("la lista de familias", error);  // the prices don't need it
    }
    cambios.enviadas();
    EscribirLog("Fin familias 'familias' a counterfamilies...");
}
