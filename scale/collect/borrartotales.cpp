/*
 * Erases tickets and totals on the scale. Capa1A_GA_Erase_totals connects and calls borrar, which
 * does what may fail harmlessly first: it reads through the shop file and makes the copies, and
 * only then touches the numbering and the tickets. An ordinary erase compares each collected
 * ticket with the shop or its archived month and deletes those that are equal, while a complete
 * one deletes without comparing. A Failure from any of this is handled in one place, and what was
 * erased until then stays erased.
 */
#include <QMap>

#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "langqn/txt/night.h"
#include "platform/files/paths.h"
#include "platform/pump/pump.h"
#include "platform/text/failure.h"
#include "scale/collect/borrado.h"
#include "scale/collect/cotejo.h"
#include "scale/collect/lectura.h"
#include "scale/collect/vaciado.h"
#include "scale/files/imagenes.h"
#include "scale/link/conexion.h"
#include "scale/link/enlace.h"
#include "scale/link/motivo.h"
#include "scale/link/volcados.h"
#include "scale/send/enviar.h"

namespace {

// ltickets is here although borrarTiques has already deleted lines: that goes by the headers, and
// lines without a header would be left.
constexpr TablaBorrable datosDeFabrica[] = {
    {"ltickets"},       {"paytickets"},       {"taxeshtickets"},        {"totalitems"},    {"totalvats"},
    {"totalcustomers"}, {"grandtotals"},      {"transactions"},         {"preselections"}, {"priceparts"},
    {"pricerules"},     {"items", "code<>0"}, {"customers", "code<>0"},
};

// Rows without lines or amounts, from which the scale goes on counting.
void guardarNumeracion() {
    // The last ticket of a seller is the one with the highest id, not the highest number. If
    // seller 3 has number 118 under id 40 and number 119 under id 52, one row with number 119 is
    // added for them.
    const ServerRows ultimos = ConexionBalanza.query(
        "select h.vendorcode,h.number,date_format(now(),'%Y-%m-%d %H:%i:%s') as ahora from mbd.htickets h "
        "join (select max(id) as ultimo from mbd.htickets group by vendorcode) u on u.ultimo=h.id");
    const int mostrador = PrimerMostrador().value_or(1);
    QList<Columns> filas;
    for (const auto ultimo : ultimos)
        filas.append({{"number", ultimo["number"]},
                      {"countercode", mostrador},
                      {"vendorcode", ultimo["vendorcode"]},
                      {"dattim", ultimo["ahora"]},
                      {"captured", "*"}});
    ConexionBalanza.insert("mbd.htickets", filas);
}

QStringList tablasDependientes() {
    QStringList tablas = {"ltickets"};
    // Not every scale has these two tables, and a delete from a missing one would break off the
    // erasing.
    for (const char* tabla : {"paytickets", "taxeshtickets"})
        if (TieneTabla(tabla)) tablas += tabla;
    return tablas;
}

// A group at a time, so that no statement outlasts the link. The lines go first: after a break the header is
// still there for the next time.
void borrarGrupo(const QList<qint64>& ids, const QStringList& dependientes) {
    for (const QString& tabla : dependientes)
        EjecutarIds("delete from mbd." + tabla + " where idhticket", ids);
    EjecutarIds("delete from mbd.htickets where id", ids);
}

// Without a look at the shop. False here and below: the user has stopped it.
bool borrarTiques(const QString& condicion, qint64 hasta) {
    // No position is kept between groups: what was deleted no longer turns up, so each query gives
    // the lowest ids that remain. A stop takes effect between groups, never between the lines and
    // the headers of one.
    const QStringList dependientes = tablasDependientes();
    while (!Estado.DetenerComunicacion) {
        QList<qint64> ids;
        for (const auto fila :
             ConexionBalanza.query("select id from mbd.htickets where id<=? and (" + condicion +
                                       ") order by id limit " + QString::number(TiquesPorGrupo),
                                   {hasta}))
            ids += fila["id"].whole();
        if (ids.isEmpty()) return true;
        borrarGrupo(ids, dependientes);
        HacerEventos();
    }
    return false;
}

// Counting walks every page of a table without reading its rows: quick enough for each evening, and a page
// that is lost shows.
void comprobarPaginas(const Database& tienda) {
    for (const QString& tabla : tienda.tables()) {
        // "not indexed" forces the walk through the table itself, as SQLite could otherwise count
        // from an index. The number is of no interest; a damaged page raises an error, which ends
        // the erase before anything is deleted.
        tienda.value("select count(*) from " + quotedName(tabla) + " not indexed");
        HacerEventos();
    }
}

// The tickets that stay on the scale though they are marked as collected.
class Retenidos {
  public:
    void anotar(const RegTique& tique, Cotejo cotejo) {
        hay = true;
        // Tickets that are missing in the shop are only counted by day, so 40 of one day make one
        // line in the log. One that differs, or has no valid date, gets a line of its own.
        if (cotejo == Cotejo::Falta && tique.fecha.isValid()) {
            ++faltan[tique.fecha];
            return;
        }
        EscribirLog(u"No se borra el %1, mostrador %2, balanza %3 (%4): %5"_qs.arg(tique.nombre())
                        .arg(tique.seccion)
                        .arg(tique.balanza)
                        .arg(tique.momento, cotejo == Cotejo::Distinto ? "difiere del guardado en la tienda"
                                                                       : "fecha no válida"));
    }

    void contar() const {
        if (hay) AvisarTiquesRetenidos(LeerTextoIdioma(Txt::TiquetsSinBorrar));
        // Past this point there is at least one day, which firstKey and lastKey need. The map is
        // sorted by date, so they are the earliest and the latest day, and the command covers the
        // days between them too.
        if (faltan.isEmpty()) return;
        const auto texto = [](QDate dia) { return dia.toString(u"dd/MM/yyyy"); };
        for (const auto [dia, cuantos] : faltan.asKeyValueRange())
            EscribirLog(u"No se borran %1 tiquets del %2: no están en esta base de datos"_qs.arg(cuantos).arg(
                texto(dia)));
        EscribirLog(u"Para recogerlos de nuevo: ./TesselQN \"/%1NULCAP%2%3\""_qs.arg(
            digits(qMax(1, Estado.NumeroTienda), 2).leftJustified(3), texto(faltan.firstKey()),
            texto(faltan.lastKey())));
    }

  private:
    bool hay = false;
    QMap<QDate, int> faltan;
};

bool borrarGuardados(const Database& tienda, qint64 hasta) {
    const QStringList dependientes = tablasDependientes();
    Retenidos retenidos;
    // Unlike in borrarTiques, the position must be carried along, because retained tickets stay on
    // the scale and would be read again without end. If 11 is retained out of 10, 11 and 12, the
    // next group is read from 12.
    for (qint64 desde = 0; !Estado.DetenerComunicacion; HacerEventos()) {
        std::vector<RegTique> grupo = LeerGrupo(Recogido::Si, desde);
        // Tickets that came after the erase began are dropped. The loop ends when nothing of a
        // group is left, which relies on the groups coming in order of id.
        std::erase_if(grupo, [&](const RegTique& tique) { return tique.id > hasta; });
        if (grupo.empty()) break;
        desde = grupo.back().id;
        QList<qint64> ids;
        MesesArchivados archivo;
        for (const RegTique& tique : grupo) {
            // A row that counts as esSemilla is not looked up in the shop and goes with the equal
            // ones.
            const Cotejo cotejo = tique.esSemilla() ? Cotejo::Igual : CotejarTique(tienda, tique, archivo);
            cotejo == Cotejo::Igual ? ids.append(tique.id) : retenidos.anotar(tique, cotejo);
        }
        borrarGrupo(ids, dependientes);
        // Follows the delete on the scale: if that throws, the receipts of this group are still in
        // the shop.
        storeTogether(tienda, [&](const Database&) {
            for (const RegTique& tique : grupo)
                if (ids.contains(tique.id)) QuitarRecibo(tienda, tique);
        });
    }
    // Also reached after a stop, so that what was retained until then is told.
    retenidos.contar();
    return !Estado.DetenerComunicacion;
}

void contarAparcados() {
    const ServerRows aparcados = ConexionBalanza.query("select count(*) from mbd.htickets where status='S'");
    // A count gives one row even for an empty table, so the first field can be read without a
    // test.
    if (const qint64 cuantos = aparcados[0][0].whole(); cuantos > 0)
        EscribirLog(u"Quedan en la balanza %1 tiquets aparcados, sin terminar"_qs.arg(cuantos));
}

bool borrar(int numeracion, bool completo) {
    // In a complete erase the shop is not opened, and nothing on that path may use tienda.
    const Database tienda = completo ? Database() : Tienda();
    if (!completo) comprobarPaginas(tienda);
    // Read before guardarNumeracion adds its rows: they get higher ids, and borrarGuardados
    // therefore leaves them on the scale.
    const qint64 ultimo = ConexionBalanza.query("select max(id) from mbd.htickets")[0][0].whole();
    // If the CSV fails, the copy of the database is not tried. Either failure throws while the
    // scale is still untouched.
    if (Parametros.KD40BorrarTotales && !(DescargarTiquetsCsv() && CopiarBaseBalanza()))
        throw Failure(LeerTextoIdioma(Txt::BalanzaNoPudo).arg("mysqldump"));

    EscribirLog("Iniciar Numeración si Procede...");
    // Has to come before the deletes, because the last numbers are read from the tickets
    // themselves.
    if (numeracion != 0) {
        guardarNumeracion();
    } else if (Marcas.ModoSilvor || Marcas.TiqueUnico) {
        ConexionBalanza.execute("update mbd.invoiceoptions set lastinvoiceno='000000'");
    }

    if (completo) {
        if (!borrarTiques("1=1", std::numeric_limits<int>::max())) return false;
        OlvidarEnviado();
        for (const TablaBorrable& tabla : datosDeFabrica) VaciarTabla(tabla);
        ConexionBalanza.update("mbd.invoiceoptions", {},
                               {{"serial", "000"},
                                {"firstinvoiceno", 1},
                                {"lastinvoiceno", Value()},
                                {"lastinvoicedate", Value()}});
        EnviarImagenes(false);
        return true;
    }
    if (!borrarGuardados(tienda, ultimo)) return false;
    // Parked tickets are erased only where this marker is set; otherwise they stay and the log
    // tells how many there are.
    if (hasMarker("nopark")) {
        if (!borrarTiques("status='S'", ultimo)) return false;
    } else {
        contarAparcados();
    }
    // The totals go last: a stop during the tickets has already returned above and leaves them
    // whole. Tickets that were retained do not hold this back.
    if (Parametros.KD40BorrarTotales) VaciarTabla({"totalitems"});
    if (Parametros.KD40BorrarEtiDat)
        for (const char* tabla : {"totalvats", "totalcustomers"}) VaciarTabla({tabla});
    return true;
}

}  // namespace

bool Capa1A_GA_Erase_totals(int numeracion, bool completo) {
    EscribirLog("Capa1A_GA_Erase_totals");
    Switch_mode();
    bool hecho = false;
    if (Estado.EstadoEnlace == 0 && !Estado.DetenerComunicacion) {
        try {
            hecho = borrar(numeracion, completo);
        } catch (const Failure& error) {  // of the shop, the scale's database or its files
            EscribirLog("Error en Capa1A_GA_Erase_Totals. Error:" + QString::fromUtf8(error.what()));
            AvisarFallo(Motivo(error));
            CerrarConexionBalanza();
        }
    }
    // Covers a failed link, an error and a stop by the user alike, so callers can go by either the
    // flag or the result.
    if (!hecho) Estado.ErrorComunicacion = 1;
    return hecho;
}
