/*
 * Finds the tickets that a filter asks for in BaseConsultada(), and returns them sorted and with
 * their totals. leerTiquets runs the query, and a Lector makes a Tiquet of each row, with the
 * customer's name from a Clientes that was loaded beforehand. ConsultarTiquets then sorts by
 * vaAntes and sums. The columns are read by position, so Lector::columnas and Lector::leer must
 * list them in the same order.
 */
#include "reports/query/consulta.h"

#include <QSet>

#include "core/shop/tienda.h"
#include "database/archive/consultada.h"
#include "platform/data/scan.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

class Clientes {
  public:
    struct Cliente {
        QString nombre, nif;
    };

    // Most months have no customers of their own: the shop's stand in.
    explicit Clientes(const Database& base) {
        const Database tienda = Tienda();
        // When the shop's own database is the one consulted, its customers are read just once,
        // below.
        if (tienda.path() != base.path() && base.hasTable("cliente")) leer(base, "rowid");
        // A code already loaded stays as it is, so the month's own customers win over the shop's,
        // and within the shop a customer not deleted wins over a deleted one.
        leer(tienda, "borrado<>0,rowid");
        // Added last, so it serves only when no record has the code 0.
        porCodigo.emplace(0, Cliente{"Consumidor Final", "999999990"});
    }

    const Cliente& de(const QString& codcli) const {
        // A blank code counts as 0, the final consumer. A text that is no number gives no code at
        // all, and then the name and tax number are empty.
        const auto codigo = isBlank(codcli) ? 0 : regionalNumber(codcli);
        const auto hallado = codigo ? porCodigo.find(*codigo) : porCodigo.end();
        return hallado == porCodigo.end() ? desconocido : hallado->second;
    }

  private:
    void leer(const Database& base, const QString& orden) {
        for (const Values& fila :
             Scan(base,
                  "select cod_cli,nom_cli,data3 from cliente where cod_cli is not null order by " + orden))
            porCodigo.emplace(fila[0].number(),
                              Cliente{trimBlanks(fila[1].text()), trimBlanks(fila[2].text())});
    }

    std::map<double, Cliente> porCodigo;
    const Cliente desconocido;
};

// Makes tickets of the rows of columnas().
class Lector {
  public:
    explicit Lector(const Database& base) : clientes(base) {}

    static QString columnas(const Database& base, const QString& tabla) {
        QString todas =
            "fecha,hora,nume,seccion,vended,typtic,numlin,lincan,codcli,codbar,factura,d_hora,"
            "case when d_fecha>='1900-01-01' then d_fecha else cdate(fecha) end,"
            "balanza,tipoPago,stpetic,importe,cantidadEntre,cambio,descuento";
        for (size_t tramo = 0; tramo < TramosIva().size(); ++tramo) {
            for (const char* parte : {"por", "base", "imp"}) {
                const QString columna = parte + QString::number(tramo);
                const bool falta = tramo == 5 && !base.hasColumn(tabla, columna);  // in older months
                // A zero in place of a missing column keeps the number and order of the values the
                // same for leer().
                todas += ',' + (falta ? "0" : columna);
            }
        }
        return todas;
    }

    std::unique_ptr<Tiquet> leer(const Values& fila) {
        auto t = std::make_unique<Tiquet>();
        // Each call gives the next value of the row, so the order of the calls below is the order
        // of the columns; one more or one less would shift all that follow.
        auto siguiente = [valor = fila.begin()]() mutable -> const Value& { return *valor++; };
        for (QString* texto : {&t->fecha, &t->hora, &t->nume, &t->seccion, &t->vended, &t->typtic, &t->numlin,
                               &t->lincan, &t->codcli})
            *texto = compartido(siguiente());
        t->codbar = siguiente().text();
        const Value& factura = siguiente();
        // Only a null becomes the 15 blanks; an empty text stays empty.
        t->factura = factura.isNull() ? sinFactura : compartido(factura);
        t->instante = compartido(siguiente());
        t->dia = dia(siguiente());
        t->balanza = int(siguiente().whole());
        t->tipoPago = int(siguiente().whole());
        t->marcado = EstaMarcado(siguiente().whole());
        for (double* importe : {&t->importe, &t->entregado, &t->cambio, &t->descuento})
            *importe = siguiente().number();
        for (TramoIva& tramo : t->iva)
            for (double* parte : {&tramo.por, &tramo.base, &tramo.imp}) *parte = siguiente().number();
        // The type is kept both as text and as a number, the latter for comparing and naming.
        t->tipo = int(Value(t->typtic).whole());
        const auto& cliente = clientes.de(t->codcli);
        t->nombreCliente = cliente.nombre;
        t->nifCliente = cliente.nif;
        return t;
    }

  private:
    // A year repeats the same few texts: each is kept once.
    QString compartido(const Value& valor) { return *textos.insert(valor.text()); }

    QDate dia(const Value& valor) {
        // Neighbouring rows mostly fall on the same day, so the last conversion is kept and reused
        // while the value does not change.
        if (valor != ultimoDia.first) ultimoDia = {valor, valor.date()};
        return ultimoDia.second;
    }

    const Clientes clientes;
    const QString sinFactura = QString(15, u' ');
    QSet<QString> textos;
    std::pair<Value, QDate> ultimoDia;
};

// Compares as text, without regard to case: "10" comes before "9".
bool antes(QStringView a, QStringView b) { return a.compare(b, Qt::CaseInsensitive) < 0; }

// Gives false for equals, as sorting requires; those then stay in the order of entry.
bool vaAntes(const Tiquet& a, const Tiquet& b, int orden) {
    switch (orden) {
        case PorDia:
            return a.dia < b.dia;
        case PorHora:
            return a.instante < b.instante;
        case PorNumero:
            return antes(a.nume, b.nume);
        case PorSeccion:
            return antes(a.seccion, b.seccion);
        case PorBalanza:
            return a.balanza < b.balanza;
        case PorVendedor:
            return antes(a.vended, b.vended);
        case PorCodigoBarras:
            // Tickets without a barcode go after all that have one.
            return !isBlank(a.codbar) && (isBlank(b.codbar) || antes(a.codbar, b.codbar));
        case PorFactura:
            return antes(a.factura, b.factura);
    }
    // For any other order: by day, then by the last six characters of the invoice. On the same day
    // "B-000045" comes before "A-000123".
    if (a.dia != b.dia) return a.dia < b.dia;
    // Equal texts usually share their data thanks to compartido(), which saves the comparison
    // below.
    if (a.factura.isSharedWith(b.factura)) return false;
    return antes(QStringView(a.factura).trimmed().right(6), QStringView(b.factura).trimmed().right(6));
}

// In the order of entry. No events run meanwhile.
Tiquets leerTiquets(const FiltroTiquets& filtro) {
    const Database base = Database::open(BaseConsultada());
    const QString tabla = "cabecera" + SufijoTabla(base);
    const Condicion dias = CondicionDeDias(filtro.desde, filtro.hasta), todas = CondicionDe(filtro);
    // Finds the first and last row of the days asked for, so that the main query need only walk
    // that stretch. An aggregate always gives one row; without matches both its values are null,
    // and the main query then finds nothing.
    Scan extremos(base, u"select min(rowid),max(rowid) from %1 where %2"_qs.arg(tabla, dias.sql),
                  dias.valores);
    const Values filas = *extremos.begin();
    const QString sql =
        u"select %1 from %2 not indexed where rowid between ? and ? and %3 order by rowid"_qs.arg(
            Lector::columnas(base, tabla), tabla, todas.sql);

    Tiquets tiquets;
    Lector lector(base);
    // The two row numbers go first, as their marks come before those of the filter in the query.
    for (const Values& fila : Scan(base, sql, filas + todas.valores)) tiquets.push_back(lector.leer(fila));
    return tiquets;
}

}  // namespace

ListaTiquets ConsultarTiquets(const FiltroTiquets& filtro, int orden) {
    Tiquets tiquets = leerTiquets(filtro);
    // Stable, so that tickets that compare equal keep the order of entry. Only pointers are moved.
    std::ranges::stable_sort(tiquets,
                             [orden](const auto& a, const auto& b) { return vaAntes(*a, *b, orden); });
    // Summed before the list is moved into the result.
    const TotalesTiquets totales = SumarTiquets(tiquets);
    return {filtro, std::move(tiquets), totales};
}
