#include "database/master/familias.h"

#include "core/log/log.h"
#include "core/shop/familia1.h"
#include "core/shop/tienda.h"
#include "platform/pump/pump.h"
#include "platform/text/records.h"
#include "scale/link/monitor.h"
#include "scale/link/texto.h"
#include "scale/send/departamentos.h"
#include "scale/send/marco.h"
#include "scale/send/pasos.h"
#include "scale/send/pendientes.h"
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

// The scale has those of the departments 1 to 10 that a family belongs to. Tells their counters.
QMap<QString, int> ponerDepartamentos(const Database& tienda) {
    EscribirLog("Alta familias Fam_Code...");
    TablaBalanza balanza("mbd.departments", {"code"});
    const TablaBalanza enMostrador("mbd.departments", {"code", "counter"});
    QMap<QString, int> mostradores;  // by the column of the department
    for (int codigo = 1; const QString columna : ColumnasDepartamento) {
        const Value numero = codigo++;
        const bool enUso = !tienda.value(u"select 1 from fam_code where %1<>0"_qs.arg(columna)).isNull();
        const bool existe = balanza.contiene({numero});
        if (!enUso && !existe) continue;
        enviarFila("el departamento " + numero.text(), [&] {
            if (!enUso) {
                ConexionBalanza.execute("delete from mbd.departments where code=?", {numero});
                return;
            }
            const int suyo = MostradorDeDepartamento(tienda, numero).value_or(0);
            mostradores[columna] = suyo;
            if (enMostrador.contiene({numero, suyo})) return;
            // The keys of its sellers may lie on another counter.
            tienda.execute("update vendedor set tran_vend=? where dpto=? and borrado=0", {Intentado, numero});
            balanza.escribir({numero}, {}, {{"counter", suyo}, {"name", u"DPTO. %1"_qs.arg(numero.text())}});
            if (existe)  // on several counters, perhaps
                ConexionBalanza.execute(
                    "update mbd.departments set counter=? where code=? order by counter limit 1",
                    {suyo, numero});
        });
    }
    return mostradores;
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

// Each family has one place in the list of the scale's first counter. The other counters of its departments
// list it too, and keep the place that they have for it.
void ponerEnLista(const Database& tienda, const QString& condicion, int mostrador,
                  const QMap<QString, int>& suyos) {
    TablaBalanza lista("mbd.counterfamilies", {"countercode", "familycode", "familyindex"});
    const TablaBalanza conFamilia("mbd.counterfamilies", {"countercode", "familycode"});
    QHash<qint64, qint64> lugares;
    for (Recordset& fila : tienda.query("select * from fam_code where " + condicion)) {
        const qint64 codigo = fila["codi_fam"].whole(), indice = fila["index"].whole();
        lugares.insert(codigo, indice == 0 ? codigo : indice);
        EscribirLog(u"delete from mbd.CounterFamilies where familyindex<>%1"_qs.arg(indice));
        EscribirLog(u"select * from mbd.CounterFamilies where familyindex=%1"_qs.arg(indice));
        const auto enlazar = [&] {
            lista.escribir({mostrador, codigo, lugares[codigo]}, {});
            for (const auto& [columna, suyo] : suyos.asKeyValueRange())
                if (fila[columna].isTrue() && !conFamilia.contiene({suyo, codigo}))
                    lista.escribir({suyo, codigo, lugares[codigo]}, {});
        };
        if (!enviarFila(u"el lugar de la familia %1"_qs.arg(codigo), enlazar))
            lugares.remove(codigo);  // keeps its old one
    }
    for (const auto fila : lista.leidas()) {
        const auto lugar = lugares.constFind(fila["familycode"].whole());
        if (fila["countercode"].whole() == mostrador && lugar != lugares.cend() &&
            fila["familyindex"].whole() != *lugar)
            ConexionBalanza.execute(
                "delete from mbd.counterfamilies where countercode=? and familycode=? and familyindex=?",
                {mostrador, fila["familycode"], fila["familyindex"]});
    }
}

}  // namespace

void enviarFamilias(const Database& tienda) {
    const int mostrador = PrimerMostrador().value_or(0);
    const Pendientes cambios(tienda, Dato::Familias, true);
    // A new shop has no departments, and would take those of a scale that sells away.
    const bool nueva = tienda.value(u"select 1 from fam_code where "_qs + FamiliasPedidas).isNull();
    borrarFamilias(tienda);
    const auto suyos = nueva ? QMap<QString, int>() : ponerDepartamentos(tienda);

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
        if (familias.count() > 0) ponerEnLista(tienda, condicion, mostrador, suyos);
    } catch (const ServerError& error) {
        if (error.linkLost()) throw;
        anotarRechazo("la lista de familias", error);  // the prices don't need it
    }
    cambios.enviadas();
    EscribirLog("Fin familias 'familias' a counterfamilies...");
}
