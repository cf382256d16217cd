/*
 * Rebuilds the scale's VAT totals from its article totals, on demand and over a bare connection.
 * The command looks for the marker file, asks the user, connects and then replaces the whole of
 * totalvats in one transaction. An error is logged and closes the connection, and the user sees a
 * message box; success says nothing.
 */
#include "core/log/log.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/text/numbers.h"
#include "scale/link/conexion.h"
#include "scale/link/verificar.h"

namespace {

// Articles that the scale no longer has count under its first VAT type.
constexpr char sumas[] =
    "select totalitems.date as dia, coalesce(items.vat,0) as tipo, max(vats.percent) as porcentaje, "
    "sum(totalitems.netamount) as suma from totalitems "
    "left join items on items.code=totalitems.itemcode "
    "left join vats on vats.code=coalesce(items.vat,0) "
    "where coalesce(items.vat,0) between 0 and 4 "
    "group by totalitems.date, coalesce(items.vat,0) order by dia, tipo";

void cuadrar() {
    // Without article totals nothing is touched, so the former VAT totals outlive an empty
    // totalitems.
    if (ConexionBalanza.query("select 1 from totalitems limit 1").isEmpty()) return;
    const ServerRows totales = ConexionBalanza.query(sumas);
    // One transaction: a failure leaves the former totals, because closing the connection takes all back.
    ConexionBalanza.execute("set autocommit=0");
    ConexionBalanza.execute("delete from totalvats");
    for (const auto total : totales) {
        const double suma = total["suma"].number(), porcentaje = total["porcentaje"].number();
        const double cuota = roundHalfEven(suma * porcentaje / 100, 2);
        const double resto = roundHalfEven(suma - cuota, 2);
        // A day and type with no positive remainder gets no row, and its former one has gone with
        // the delete above.
        if (resto > 0)
            ConexionBalanza.execute("insert into totalvats values (?,0,'L',?,?,?,?)",
                                    {total["dia"], total["tipo"], porcentaje, cuota, resto});
    }
    // Switching autocommit on again commits the open transaction in MySQL, so this has to stay
    // behind the last insert.
    ConexionBalanza.execute("set autocommit=1");
}

bool conectarYCuadrar() {
    const SistemaOcupado ocupado;
    try {
        ConectarSinPuesta();
        cuadrar();
        return true;
    } catch (const Failure& error) {
        EscribirLog("Error en CuadrarTotalesIva:" + QString::fromUtf8(error.what()));
        CerrarConexionBalanza();
        return false;
    }
}

}  // namespace

void CuadrarTotalesIva() {
    if (!hasMarker("solofabrica")) return;
    if (!askYesNo("Cuadrar Totales IVA ... ¿DESEA CONTINUAR?")) return;
    if (!conectarYCuadrar()) showMessage(LeerTextoIdioma(Txt::ErrorComunicaciones), Icon::Critical);
}
