/*
 * Adds up the totals of a group of tickets in memory and then writes each pending row with one
 * update, or an insert if there is no such row. `anadir` finds the counter and family of each line
 * through `apunteDe` and sums it into the rows that `filaDe` gives; `guardar` writes them. What
 * was looked up in the shop is kept for the life of the object, so later changes to articles or
 * sections aren't seen. The pending rows refer to the tickets, which must stay in place until
 * `guardar` has run.
 */
#include "scale/collect/totales.h"

#include <cmath>

#include "core/convert/conversiones.h"
#include "core/state/estado.h"
#include "platform/text/numbers.h"
#include "scale/collect/filas.h"

using namespace totales;

namespace {

// Gives one class of each kind: sale, refund or cancelled; with or without article; by unit or by
// weight. A cancelled line loses its sale or refund class, whatever its sign. An amount of 0 is a
// sale.
int clasesDe(const RegLineaTique& linea) {
    int clases = linea.importe < 0 ? Devolucion : Venta;
    if (linea.cancelada) clases = Cancelada;
    clases |= linea.Code != 0 ? ConCodigo : SinCodigo;
    return clases | (linea.porUnidades ? PorUnidad : Pesada);
}

double medir(Medida medida, const RegLineaTique& linea) {
    switch (medida) {
        case Peso:
            return linea.porUnidades ? 0 : linea.peso;
        case Unidades:
            return linea.porUnidades ? linea.unidades : 0;
        case Importe:
            return linea.importe;
        case ImporteSinSigno:
            return std::fabs(linea.importe);
        default:
            // For `Lineas`: each line counts as one.
            return 1;
    }
}

int decimalesDe(Medida medida) {
    if (medida == Importe || medida == ImporteSinSigno) return DecimalesPrecio();
    return medida == Peso || medida == Unidades ? 3 : 0;
}

void sumar(const TablaTotales& tabla, std::vector<double>& sumas, const RegLineaTique& linea) {
    const int clases = clasesDe(linea);
    for (size_t i = 0; i < sumas.size(); ++i) {
        const Suma& suma = tabla.sumas[i];
        if (!suma.cuenta(clases)) continue;
        const double valor = medir(suma.medida, linea);
        if (std::fabs(valor) > MayorExacto) continue;  // its line holds 0 too
        // Rounded at each step, so that binary fractions don't pile up: 0.1 and 0.2 kg give 0.3.
        sumas[i] = roundHalfEven(sumas[i] + valor, decimalesDe(suma.medida));
    }
}

// The parameters are one for each sum, in the order of `sumas`, then the day and the key.
QString sqlSuma(const TablaTotales& tabla) {
    QStringList cambios;
    // A count that is full stays full: it may refuse no ticket.
    for (const Suma& suma : tabla.sumas)
        cambios += u"%1=min(round(ifnull(%1,0)+?,%2),%3)"_qs.arg(QLatin1String(suma.columna))
                       .arg(decimalesDe(suma.medida))
                       .arg(qint64(MayorNumero(tabla.nombre, suma.columna)));
    // Older shops may hold several rows with one key.
    return u"update %1 set %2 where rowid=(select rowid from %1 where %3 order by rowid limit 1)"_qs.arg(
        QLatin1String(tabla.nombre), cambios.join(u','), QLatin1String(tabla.clave));
}

void guardarFila(const Database& tienda, const TablaTotales& tabla, const QString& sql, const Apunte& apunte,
                 const std::vector<double>& sumas) {
    Values valores(sumas.begin(), sumas.end());
    valores += apunte.tique.fecha;
    for (const int numero : tabla.valoresClave(apunte)) valores += numero;
    // The key has four numbers, but `clave` may ask for fewer. For gthora, 13 sums, the day and 4
    // numbers make 18 values, cut to the 15 that the SQL takes.
    valores.resize(sql.count(u'?'));  // a shorter key
    if (tienda.execute(sql, valores) > 0) return;
    Columns fila = tabla.filaNueva(tienda, apunte);
    for (size_t i = 0; i < sumas.size(); ++i) fila += {tabla.sumas[i].columna, sumas[i]};
    AnadirFila(tienda, tabla.nombre, fila);
}

}  // namespace

TotalesPendientes::TotalesPendientes(const Database& tienda)
    : tienda(tienda), pendientes(Marcas.SoloTotalesSeccion ? 1 : tablas().size()) {}

double TotalesPendientes::porcentajeIva(int tipo) {
    if (!porcentajes.contains(tipo))
        porcentajes.insert(tipo, tienda.value("select valor from iva where tipo=?", {tipo}).number());
    return porcentajes[tipo];
}

// Prefers a live row, then the one of the article's counter, then the oldest. If section 3 belongs
// to counters 1 and 2, an article of counter 2 goes to 2. A section without a row serves as its
// own counter.
int TotalesPendientes::mostradorDe(int seccion, int delArticulo) {
    const std::pair clave(seccion, delArticulo);
    if (!mostradores.contains(clave)) {
        const Value propio = tienda.value(
            "select codi_ident from seccion where secc_maqui=? "
            "order by borrado desc,codi_ident=? desc,rowid limit 1",
            {seccion, delArticulo});
        mostradores.insert(clave, propio.isNull() ? seccion : int(propio.whole()));
    }
    return mostradores[clave];
}

Apunte TotalesPendientes::apunteDe(const RegTique& tique, const RegLineaTique& linea) {
    if (linea.Code != 0 && !articulos.contains(linea.Code)) {
        Recordset fila = tienda.query("select codi_ident,codi_sub,codi_fam" + articuloDe, {linea.Code});
        // An unknown code is kept as an empty entry, so it isn't asked for again.
        articulos.insert(linea.Code, fila.eof() ? Values() : Values{fila[0], fila[1], fila[2]});
    }
    Apunte apunte{tique, linea, mostradorDe(tique.seccion)};
    apunte.delArticulo = apunte.mostrador;
    apunte.familia = linea.familia;
    // The shop's family replaces the one on the line. Without an article the line's family stays
    // and the sub-family is 0.
    if (const Values lugar = articulos.value(linea.Code); !lugar.isEmpty()) {
        apunte.delArticulo = int(lugar[0].whole());
        apunte.mostrador = mostradorDe(tique.seccion, apunte.delArticulo);
        apunte.subfamilia = int(lugar[1].whole());
        apunte.familia = int(lugar[2].whole());
        apunte.conArticulo = true;
    }
    return apunte;
}

// A ticket counts once in each row that it reaches.
TotalesPendientes::Suplemento& TotalesPendientes::filaDe(size_t numero, const Apunte& apunte) {
    const TablaTotales& tabla = tablas()[numero];
    auto& [filas, lugares] = pendientes[numero];
    // A new key gets the index that the push_back below will fill. Indexes stay right when the
    // vector grows; the reference returned here may not, so use it before the next call.
    const auto [lugar, nueva] =
        lugares.try_emplace({apunte.tique.fecha, tabla.valoresClave(apunte)}, filas.size());
    if (nueva) filas.push_back({apunte, std::vector<double>(tabla.sumas.size())});
    Suplemento& fila = filas[lugar->second];
    // Tickets are told apart by address. This needs the lines of one ticket to come together, as
    // `anadir` brings them.
    if (std::exchange(fila.ultimo, &apunte.tique) != &apunte.tique)
        for (size_t i = 0; i < tabla.sumas.size(); ++i)
            if (tabla.sumas[i].medida == Tiques) ++fila.sumas[i];
    return fila;
}

void TotalesPendientes::anadir(const RegTique& tique) {
    // A cancelled ticket still notes its day, but adds to no total.
    dias.insert({tique.fecha, tique.anulado()});
    if (tique.anulado()) return;
    // Static because pending rows keep a reference to it after this call.
    static const RegLineaTique ninguna;
    const Apunte entero{tique, ninguna, mostradorDe(tique.seccion)};
    std::vector<Apunte> apuntes;
    for (const RegLineaTique& linea : tique.lineas) apuntes.push_back(apunteDe(tique, linea));

    for (size_t i = 0; i < pendientes.size(); ++i) {
        const TablaTotales& tabla = tablas()[i];
        // Makes the row even if no line reaches it, so a ticket without lines is counted too.
        if (tabla.porTique) filaDe(i, entero);
        for (const Apunte& apunte : apuntes)
            if (clasesDe(apunte.linea) & tabla.lineas)
                sumar(tabla, filaDe(i, tabla.porTique ? entero : apunte).sumas, apunte.linea);
    }
}

void TotalesPendientes::guardar() {
    for (size_t i = 0; i < pendientes.size(); ++i) {
        const QString sql = sqlSuma(tablas()[i]);
        for (const Suplemento& fila : pendientes[i].filas)
            guardarFila(tienda, tablas()[i], sql, fila.primero, fila.sumas);
        // Emptied once written, so that a second call can't add the same sums again.
        pendientes[i] = {};
    }
    AnotarDiasVendidos(tienda, std::exchange(dias, {}));
}
