#include "core/log/log.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/files/paths.h"
#include "platform/pump/pump.h"
#include "scale/collect/borrado.h"
#include "scale/collect/lectura.h"
#include "scale/collect/vaciado.h"
#include "scale/files/imagenes.h"
#include "scale/link/conexion.h"
#include "scale/link/enlace.h"
#include "scale/link/motivo.h"
#include "scale/link/volcados.h"
#include "scale/send/enviar.h"

namespace {

constexpr TablaBorrable datosDeFabrica[] = {
    {"ltickets"},       {"paytickets"},       {"taxeshtickets"},        {"totalitems"},    {"totalvats"},
    {"totalcustomers"}, {"grandtotals"},      {"transactions"},         {"preselections"}, {"priceparts"},
    {"pricerules"},     {"items", "code<>0"}, {"customers", "code<>0"},
};

// Rows without lines or amounts, from which the scale goes on counting.
void guardarNumeracion() {
    const ServerRows ultimos = ConexionBalanza.query(
        "select vendorcode,number from mbd.htickets where id in (select max(id) from mbd.htickets group by "
        "vendorcode)");
    const ServerRows mostradores =
        ConexionBalanza.query("select code from mbd.counters order by code limit 1");
    const Value mostrador = mostradores.isEmpty() ? Value(1) : mostradores[0][0];
    for (const auto ultimo : ultimos)
        ConexionBalanza.execute(
            "insert into mbd.htickets (number,countercode,vendorcode,dattim,captured) values "
            "(?,?,?,date_format(now(),'%Y-%m-%d %H:%i:%s'),'*')",
            {ultimo["number"], mostrador, ultimo["vendorcode"]});
}

// In groups, so that no statement outlasts the link. The lines go first: after a break the header is still
// there for the next time. False: the user has stopped it.
bool borrarTiques(const QString& condicion, qint64 hasta) {
    QStringList dependientes = {"ltickets"};
    for (const char* tabla : {"paytickets", "taxeshtickets"})
        if (TieneTabla(tabla)) dependientes += tabla;
    while (!Estado.DetenerComunicacion) {
        QList<qint64> ids;
        for (const auto fila :
             ConexionBalanza.query("select id from mbd.htickets where id<=? and (" + condicion +
                                       ") order by id limit " + QString::number(TiquesPorGrupo),
                                   {hasta}))
            ids += fila["id"].whole();
        if (ids.isEmpty()) return true;
        for (const QString& tabla : std::as_const(dependientes))
            EjecutarIds("delete from mbd." + tabla + " where idhticket", ids);
        EjecutarIds("delete from mbd.htickets where id", ids);
        HacerEventos();
    }
    return false;
}

bool borrar(int numeracion, bool completo) {
    const qint64 ultimo = ConexionBalanza.query("select max(id) from mbd.htickets")[0][0].whole();
    if (Parametros.KD40BorrarTotales && !(DescargarTiquetsCsv() && CopiarBaseBalanza())) return false;

    EscribirLog("Iniciar Numeración si Procede...");
    if (numeracion != 0) {
        guardarNumeracion();
    } else if (Marcas.ModoSilvor || Marcas.TiqueUnico) {
        ConexionBalanza.execute("update mbd.invoiceoptions set lastinvoiceno='000000'");
    }

    if (completo) {
        if (!borrarTiques("1=1", std::numeric_limits<int>::max())) return false;
        OlvidarEnviado();
        for (const TablaBorrable& tabla : datosDeFabrica) VaciarTabla(tabla);
        ConexionBalanza.execute(
            "update mbd.invoiceoptions set "
            "serial='000',firstinvoiceno=1,lastinvoiceno=null,lastinvoicedate=null");
        EnviarImagenes(false);
        return true;
    }
    QString condicion = "captured='*' and (status is null or status<>'S')";
    if (hasMarker("nopark")) condicion += " or status='S'";  // parked ones go too
    if (!borrarTiques(condicion, ultimo)) return false;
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
        } catch (const std::runtime_error& error) {  // of the scale's database, or of its files
            EscribirLog("Error en Capa1A_GA_Erase_Totals. Error:" + QString::fromUtf8(error.what()));
            AvisarFallo(Motivo(error));
            CerrarConexionBalanza();
        }
    }
    if (!hecho) Estado.ErrorComunicacion = 1;
    return hecho;
}
