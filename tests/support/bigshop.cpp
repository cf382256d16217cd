/*
 * Fills a shop with records and sales computed from codes and serial numbers, without any chance
 * in them. makeBigShop() does it all in one transaction: the master records, then the sales. The
 * first days and the last are sold ticket by ticket through the program's services, and the days
 * between are copied from the first ones in SQL. Ticket lines take their article from
 * bigShopArticle() instead of reading it back, so that function must keep giving what was stored.
 */
#include "tests/support/bigshop.h"

#include <QFile>

#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "database/articles/articulos.h"
#include "database/master/clientes.h"
#include "database/master/familias.h"
#include "database/master/vendedores.h"
#include "database/schema/tables.h"
#include "platform/text/numbers.h"
#include "scale/collect/tique.h"
#include "scale/collect/totales.h"

namespace {

// By default a day has 300,000 / 365 = 821 tickets, so five days have 821 * 5 * 3 = 12,315 lines
// for 10,000 articles.
constexpr int differentDays = 5;  // enough for a year's shop to sell each of its articles
constexpr int linesOfTicket = 3;

void storeRecords(const Database& shop, const BigShop& size) {
    shop.execute(
        "insert into seccion(codi_ident,secc_maqui,nombre,descripcio,enviardatos,multiple) "
        "select 1,1,'Carne','Fresca','GA',0 where not exists(select 1 from seccion)");
    shop.execute(
        "insert into iva(tipo,valor) select * from (values(1,4),(2,10),(3,21)) "
        "where not exists(select 1 from iva)");
    for (int code = 1; code <= size.families; ++code) {
        RegFamilia family{.codi_fam = code, .txt_fam = u"FAMILIA %1"_qs.arg(code), .posicion = code};
        family.dpt[code % 2] = true;
        GuardarFamilia(family);
    }
    for (int code = 1; code <= size.customers; ++code) {
        // ticket() works out the same discount from the customer's code, so a change here belongs
        // there too.
        RegCliente customer{
            .cod_cli = code, .nom_cli = u"CLIENTE %1"_qs.arg(code), .discount = code % 5 * 1.0};
        GuardarCliente(customer);
    }
    for (int code = 1; code <= size.sellers; ++code)
        GuardarVendedor(
            {.ident_vend = code, .nombre = u"VENDEDOR %1"_qs.arg(code), .tec_vend = code, .dpto = 1}, "");
    for (int code = 1; code <= size.articles; ++code)
        if (!Aceptado(GuardarArticulo(bigShopArticle(code, size))))
            throw std::runtime_error("the shop refuses article " + std::to_string(code));
    // This reads articulo, so it must come after the articles are stored.
    shop.execute(
        "insert into text15(codigo,plu,mostrador,text1,text2) select codigo,plu,codi_ident,"
        "'Texto ['||codigo||'] ; con señas','Otro '||codigo from articulo where codigo%2=0");
}

RegLineaTique line(qint64 serial, double discount, const BigShop& size) {
    // 7919 is prime: unless the number of articles is a multiple of it, consecutive lines go
    // through all articles before one repeats. Of 10,000, serials 0, 1 and 2 give articles 1, 7920
    // and 5839. The product needs 64 bits, as it leaves int at a serial of about 271,000.
    const RegArticulo article = bigShopArticle(int(serial * 7919 % size.articles) + 1, size);
    RegLineaTique line{.numlin = int(serial % linesOfTicket) + 1,
                       .Code = article.codigo,
                       .plu = article.plu,
                       .nombre = article.des_plu[0],
                       .familia = article.codi_fam,
                       .porUnidades = article.por_unidades,
                       .cancelada = serial % 101 == 100,
                       .precio = article.precio,
                       .descuento = discount,
                       .tipoIva = article.tipo_iva};
    if (line.porUnidades) {
        line.unidades = double(serial % 4 + 1);
    } else {
        line.peso = double(100 + serial * 37 % 2400) / 1000;
    }
    // Only one of weight and units is set, so their sum is the quantity. Serial 2 sells 0.174 of
    // article 5839 at 12.90: 2.2446, rounded to 2.24. The discount is taken from the rounded
    // amount.
    line.bruto = roundHalfUp(line.precio * (line.peso + line.unidades), 2);
    line.importe = roundHalfUp(line.bruto * (100 - discount) / 100, 2);
    return line;
}

// Every tenth is a customer's, with his discount; every third is paid by card.
RegTique ticket(int serial, QDate day, QTime time, const BigShop& size) {
    // Each seller counts his own tickets and stays at one scale. With 20 sellers, serial 47 is
    // ticket 3 of seller 8 at scale 4.
    RegTique ticket{.fecha = day,
                    .hora = time,
                    .nume = serial / size.sellers % 99'999 + 1,
                    .seccion = 1,
                    .balanza = serial % size.sellers % 4 + 1,
                    .vended = serial % size.sellers + 1,
                    .typtic = 1,
                    .enRed = true,
                    .tipoPago = serial % 3 == 2};
    if (serial % 10 == 9 && size.customers > 0) ticket.cliente = serial / 10 % size.customers + 1;
    ticket.descuento = ticket.cliente % 5;
    for (int i = 0; i < linesOfTicket; ++i) {
        const RegLineaTique& sold =
            ticket.lineas.emplace_back(line(qint64(serial) * linesOfTicket + i, ticket.descuento, size));
        // A cancelled line stays in the ticket but adds nothing to its totals.
        if (sold.cancelada) continue;
        ticket.bruto = roundHalfUp(ticket.bruto + sold.bruto, 2);
        ticket.importe = roundHalfUp(ticket.importe + sold.importe, 2);
        ticket.peso = roundHalfUp(ticket.peso + sold.peso, 3);
        ticket.unidades += int(sold.unidades);
    }
    // Cash is the next multiple of 5 above the whole part: 12.30 is paid with 15, and 10.00 with
    // 15 too. A card pays the exact amount, so its change is 0.
    ticket.entregado = ticket.tipoPago == 0 ? (int(ticket.importe) / 5 + 1) * 5 : ticket.importe;
    ticket.cambio = roundHalfUp(ticket.entregado - ticket.importe, 2);
    // Always 12 digits: 20, four of the ticket number and six of the cents. Ticket 3 of 12.30
    // gives 200003001230.
    ticket.codbar = u"20%1%2"_qs.arg(ticket.nume % 10'000, 4, 10, QChar(u'0'))
                        .arg(qRound(ticket.importe * 100) % 1'000'000, 6, 10, QChar(u'0'));
    return ticket;
}

// From nine to nine.
void sell(QDate day, int firstSerial, int count, const BigShop& size) {
    MesesArchivados archive;
    for (int i = 0; i < count; ++i) {
        // Spreads the tickets evenly over 12 hours: four would fall at 9, 12, 15 and 18. In int
        // the product would overflow on a day of some 50,000 tickets.
        const QTime time = QTime(9, 0).addSecs(int(qint64(i) * 12 * 3600 / count));
        const RegTique sold = ticket(firstSerial + i, day, time, size);
        storeTogether([&](const Database& shop) {
            TotalesPendientes totals(shop);
            GuardarTique(shop, sold, archive, totals);
            totals.guardar();
        });
    }
}

// The rows of the days that are sold so far, again and again up to the day before `end`.
void repeatDays(const Database& shop, QDate first, int sold, QDate end) {
    static const struct {
        QString name, date, dateText;
    } tables[] = {{"cabecera", "d_fecha", "fecha"},
                  {"tickets", "d_fecha", "date"},
                  {"descuentos", "fecha"},
                  {"gtsecs", "fecha"},
                  {"gtarti", "fecha"},
                  {"gtvend", "fecha"},
                  {"gthora", "fecha"},
                  {"gtInfVen", "fecha"}};
    shop.execute("PRAGMA ignore_check_constraints=ON");  // these rows have passed them
    for (const auto& table : tables) {
        QStringList values;
        for (const Column& column : shop.columns(table.name)) {
            const QString name = column.name.toLower();
            // The insert below names no columns, so these values must stay in the table's own
            // order. Only the dates are replaced.
            values += name == table.date ? u"?1"_qs : name == table.dateText ? u"?2"_qs : quotedName(name);
        }
        for (int i = 0; i < sold; ++i)
            shop.execute(
                u"create temp table sold%1 as select * from %2 where %3=? order by rowid"_qs.arg(i).arg(
                    table.name, table.date),
                {first.addDays(i)});
        // The sold days take turns as the source: with five, the sixth day copies the first and
        // the seventh the second. With none sold, `end` is `first`, so the loop and its remainder
        // are never reached.
        for (QDate day = first.addDays(sold); day < end; day = day.addDays(1)) {
            Values bound = {day};
            if (!table.dateText.isEmpty()) bound += day.toString(u"dd/MM/yy");
            shop.execute(u"insert or fail into %1 select %2 from sold%3"_qs.arg(table.name, values.join(u','))
                             .arg(first.daysTo(day) % sold),
                         bound);
        }
        for (int i = 0; i < sold; ++i) shop.execute(u"drop table sold%1"_qs.arg(i));
    }
    shop.execute("PRAGMA ignore_check_constraints=OFF");
}

void storeSales(const Database& shop, const BigShop& size) {
    if (size.tickets == 0) return;
    const int daily = size.tickets / size.days, leftOver = size.tickets % size.days;
    const QDate first = size.lastDay.addDays(1 - size.days);
    // Leaves at least the last day to be sold on its own. It continues the serials of the first
    // days and takes the remainder: by default from serial 4,105, with 821 + 335 tickets.
    const int different = std::min(differentDays, size.days - 1);
    for (int day = 0; day < different; ++day) sell(first.addDays(day), day * daily, daily, size);
    repeatDays(shop, first, different, size.lastDay);
    sell(size.lastDay, different * daily, daily + leftOver, size);
}

}  // namespace

RegArticulo bigShopArticle(int code, const BigShop& size) {
    RegArticulo article;
    article.codigo = article.plu = article.posicion = code;
    article.codi_ident = 1;
    article.codi_fam = code % size.families + 1;
    article.des_plu[0] = u"ARTÍCULO %1"_qs.arg(code);
    // From 0.95 to 35.90 in steps of 0.05, repeating after 700 codes.
    article.precio = (95 + code % 700 * 5) / 100.0;
    article.por_unidades = code % 5 == 0;
    article.tipo_iva = code % 3 + 1;
    article.caducidad = code % 4;
    return article;
}

void makeBigShop(const BigShop& size) {
    // Asked before the file is created, since only a new shop needs its tables made.
    const bool isNew = !QFile::exists(Rutas.RutaBaseDatos);
    const Database shop = isNew ? Database::create(Rutas.RutaBaseDatos) : Database::open(Rutas.RutaBaseDatos);
    if (isNew) CrearTablas(shop);
    Transaction together(shop);
    storeRecords(shop, size);
    storeSales(shop, size);
    together.commit();
    shop.execute("PRAGMA shrink_memory");  // a benchmark's memory is its own
}
