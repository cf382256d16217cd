/*
 * Recognises the commands built into the program and holds the work of each. BuscarInterruptor
 * passes the command line to one test after another and returns the first entry that accepts it.
 * The functions then read their arguments from fixed places in encargo.linea, so the shape that a
 * test lets through and the places its function reads must be changed together. Unusable arguments
 * raise a Failure, while work done in part lowers encargo.resultado.
 */
#include <QRegularExpression>

#include "admin/users/derechos.h"
#include "automation/commands/definiciones.h"
#include "automation/endofday/findedia.h"
#include "automation/jobs/servicios.h"
#include "automation/shops/grupo.h"
#include "core/handoff/auxiliar.h"
#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/shop/plu.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "database/master/general.h"
#include "interchange/systems/itemscsv.h"
#include "interchange/systems/tiquetsrx.h"
#include "interchange/tickets/sdf.h"
#include "interchange/tickets/vuna.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/failure.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"
#include "scale/collect/borrado.h"
#include "scale/collect/recaptura.h"
#include "scale/link/monitor.h"
#include "scale/link/volcados.h"
#include "scale/send/enviar.h"

namespace {

bool empiezaPor(const QString& linea, const char* palabra) {
    return linea.startsWith(QLatin1String(palabra), Qt::CaseInsensitive);
}

// Compares the whole line without regard to case, so "/RECIBEFIN" isn't taken for "/RECIBE". The
// text is a template argument because the table needs a plain function pointer.
template <const char* texto>
bool es(const QString& linea) {
    return linea.compare(QLatin1String(texto), Qt::CaseInsensitive) == 0;
}

// "/01BL010321050321": the tickets of these days, a day at a time.
void exportarDias(Encargo& encargo) {
    // In the example above, place 6 gives "010321", read as 01/03/21, and place 12 gives "050321",
    // read as 05/03/21.
    const auto dia = [&](int lugar) {
        const QString texto = cut(encargo.linea, lugar, 6);
        return regional().readDate(QString(texto.left(2) + u'/' + texto.mid(2, 2) + u'/' + texto.mid(4)));
    };
    const auto primero = dia(6), ultimo = dia(12);
    // Both dates are checked before the first export, so a mistyped one exports nothing.
    if (!primero || !ultimo) throw Failure("BL: fechas erróneas: " + encargo.linea);
    // Both ends are included: 01/03 to 05/03 makes five days. If the first is later than the last,
    // the loop doesn't run and the job counts as done. A day that fails lowers the result and the
    // next one is still tried.
    for (QDate actual = *primero; actual <= *ultimo; actual = actual.addDays(1)) {
        EscribirLog("BL:" + regional().date(actual));
        if (!ExportarTiquetsRx(true, actual)) encargo.resultado = ResultadoTrabajo::ConReparos;
    }
}

// "ARTKILL1" empties the articles, any other last character marks them to be sent again.
void borrarArticulos(Encargo& encargo) {
    // The test lets through just "ARTKILL" and one more character, so the last character is the
    // whole argument.
    if (!MarcarOBorrarGeneral(2, encargo.linea.endsWith(u'1'), IniciarMonitor))
        encargo.resultado = ResultadoTrabajo::Fallido;
}

void restaurarBalanza(Encargo& encargo) {
    // Letters, digits, dots and hyphens, with a letter or digit at both ends. The test asks for
    // more than 14 characters in the line, so at least 8 remain after the 7 of "RESTORE".
    static const QRegularExpression direccion("^[A-Za-z0-9]([A-Za-z0-9.-]*[A-Za-z0-9])?$");
    const QString balanza = encargo.linea.mid(7);
    if (!direccion.match(balanza).hasMatch()) throw Failure("RESTORE: no es una dirección: " + balanza);
    // Comes after the check, so a malformed address changes nothing, and before the restore, so it
    // has happened even if the restore fails.
    OlvidarEnviado();
    if (!RestaurarBaseLimpia(balanza)) encargo.resultado = ResultadoTrabajo::Fallido;
}

void copiarAGrupo(Encargo& encargo) {
    // The test demands 8 characters, so three are left here for the shop.
    const QString tienda = encargo.linea.mid(5);
    EscribirLog("TransferShop:" + tienda);
    // Takes over the result of the transfer as it is, reservations included.
    encargo.resultado = TransferShop(leadingWhole(tienda));
}

void totalesArticulos(Encargo& encargo) {
    if (!EjecutarAuxiliar("gtarti", "0")) encargo.resultado = ResultadoTrabajo::Fallido;
}

// A missing file is a Failure and ends the job; rejected entries only lower the result, as the
// rest has been converted.
void convertirItems(Encargo& encargo) {
    makeFolder(besideProgram("imports"));
    const Convertido conversion = ConvertirItemsCsv();
    if (conversion == Convertido::SinFichero) throw Failure("No existe:" + FicheroItemsCsv());
    if (conversion == Convertido::ConRechazos) encargo.resultado = ResultadoTrabajo::ConReparos;
}

// "/TARAS": taras.dat, then what it has changed goes to the scales.
void importarYEnviar(Encargo& encargo) {
    // The command without its slash is the file name: "/CLIENTESX" gives "CLIENTESX.dat", in the
    // case in which it was typed. A new word in importaFichero therefore needs a file of the same
    // name.
    importarFichero(encargo, encargo.linea.mid(1) + ".dat");
    // Sent whatever result the import has left, unless it throws. The positions are assigned after
    // the send.
    enviarCambios();
    if (hasMarker("asign.tst")) AsignarPosicionesFamilias();
}

template <bool borrar>
void recoger(Encargo&) {
    EscribirLog("Recepción de totales...");
    QB_RecogerTotales(borrar);
}

// Both choices are template arguments, so that each combination becomes a function that the table
// can point to.
template <bool borrar, Exportacion (*exportar)()>
void recogerYExportar(Encargo& encargo) {
    recoger<borrar>(encargo);
    // The flag decides just about this line of the log. The export runs after a failed collection
    // too, with the tickets that are there.
    if (Estado.ErrorComunicacion == 0) EscribirLog("tiques recibidos...");
    EscribirLog("Exportar Ficheros...");
    const Exportacion hecha = exportar();
    // An export that isn't entire lowers the result, while the closing line of the log depends on
    // `fallo` alone.
    if (!hecha.entera()) encargo.resultado = ResultadoTrabajo::ConReparos;
    if (!hecha.fallo) EscribirLog("Exportados...");
}

// KILLSRV goes before the master base is sent.
void sincronizar(Encargo&) {
    EscribirLog("parametro SINCRONIZA");
    KILLSRV();
    enviarBaseMaestra();
}

// Tickets of type 12 and their totals; those by the hour don't tell the type.
void borrarDescartados(Encargo&) {
    // The seven deletions go through one storeTogether. gthora has no condition and is emptied
    // whole, so its rows for other types of ticket go as well.
    storeTogether(AbrirBaseDatos(), [&](const Database& tienda) {
        for (const char* filas :
             {"cabecera where typtic='12'", "tickets where typtic='12'", "gtsecs where modo=12",
              "gtarti where modo=12", "gtinfven where modo=12", "gtvend where modo=12", "gthora"})
            tienda.execute(QString("delete from ") + filas);
    });
    EscribirLog("Execute: delete * from gthora");
}

// "/01 NULCAP01/03/202105/03/2021"
void marcarRecaptura(Encargo& encargo) {
    // "/01 NULCAP" takes up places 0 to 9, so the dates of ten characters begin at 10 and 20:
    // 01/03/2021 and 05/03/2021 in the example. Any outcome but Marcada is a failure.
    if (MarcarRecapturaBalanza(encargo.linea.mid(10, 10), encargo.linea.mid(20, 10)) != Recaptura::Marcada)
        encargo.resultado = ResultadoTrabajo::Fallido;
}

// The whole line must be one of these words, in any case; nothing may follow it.
bool importaFichero(const QString& linea) {
    static const QStringList ficheros{"/CLIENTES", "/CLIENTESX", "/TARAS", "/FAMPOS", "/VENPOS"};
    return ficheros.contains(linea, Qt::CaseInsensitive);
}

// Arrays with names, since `es` takes the address of its text as a template argument and a literal
// can't be one.
constexpr char totart[] = "/TOTART", muestra[] = "/QVX-SAMPLE", recibe[] = "/RECIBE",
               recibeFin[] = "/RECIBEFIN", borraTot[] = "/BORRATOT", vunaCon[] = "/VUNACON",
               vunaFin[] = "/VUNAFIN", sincroniza[] = "/SINCRONIZA";

using enum ClaseTrabajo;
constexpr MarcaTrabajo sinMarca = MarcaTrabajo::Ninguna;
// For commands that collect and then export, which need both rights.
constexpr PermisosTrabajo recibirYExportar{DerechoRecibirTotales, DerechoExportar};

// In the order in which they are tried.
constexpr Interruptor interruptores[] = {
    {EsExportarDias, {exportarDias, DerechoExportar, sinMarca, Cierre}},
    {[](const QString& linea) { return empiezaPor(linea, "ARTKILL") && linea.size() == 8; },
     {borrarArticulos, DerechoBorradoGeneral}},
    {[](const QString& linea) { return empiezaPor(linea, "RESTORE") && linea.size() > 14; },
     {restaurarBalanza, DerechoBorradoGeneral}},
    {[](const QString& linea) { return EsTransferencia(linea) && linea.size() == 8; },
     {copiarAGrupo, DerechoEnviarBaseMaestra}},
    {es<totart>, {totalesArticulos, DerechoTotales}},
    {es<muestra>, {convertirItems, DerechoImportar, sinMarca, Importacion}},
    {importaFichero,
     {importarYEnviar, {DerechoImportar, DerechoEnviarModificaciones}, MarcaTrabajo::Envio, Importacion}},
    {es<recibe>, {recogerYExportar<false, ExportarTiquetsSdf>, recibirYExportar, sinMarca, Cierre}},
    {es<recibeFin>, {recogerYExportar<true, ExportarTiquetsSdf>, recibirYExportar, sinMarca, Cierre}},
    {es<borraTot>, {recoger<true>, DerechoRecibirTotales}},
    {es<vunaCon>, {recogerYExportar<false, ExportarVunaPendientes>, recibirYExportar, sinMarca, Cierre}},
    {es<vunaFin>, {recogerYExportar<true, ExportarVunaPendientes>, recibirYExportar, sinMarca, Cierre}},
    {es<sincroniza>, {sincronizar, DerechoEnviarBaseMaestra}},
    {EsBorrarDescartados, {borrarDescartados, DerechoMantenimiento}},
    {EsRecaptura, {marcarRecaptura, DerechoRecibirTotales}},
};

}  // namespace

// The first match wins, so an entry with a wider test must stand after the narrower ones that it
// would also accept. Null means that the line is none of these commands.
const Interruptor* BuscarInterruptor(const QString& linea) {
    for (const Interruptor& interruptor : interruptores)
        if (interruptor.aplica(linea)) return &interruptor;
    return nullptr;
}
