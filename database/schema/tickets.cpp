/*
 * Declares the layout of the tables that hold tickets: their headers, their lines, the tickets
 * with a discount and the receipts still held by a scale. shopTables() joins the list behind the
 * master data. New files are created from it, and older files get the columns they lack, with the
 * rows already there filled from the first values given here. Header and line tables repeat
 * several columns, such as d_fecha, numlote, factura and importe_bruto, and each table is
 * completed in its own transaction.
 */
#include "database/schema/columnwords.h"

// A first value may be a constant or another column of the same row: when importe_bruto is added,
// old headers copy their IMPORTE and old lines their AMOUNT. Columns that refuse empty values each
// bring a first value, blanks or '0', for rows that are already there. The groups base0, por0,
// imp0 to base5, por5, imp5 are written out because a series would place base0 to base5 together
// and change the order that readers by position see. "NUME,FECHA" is one index over two columns;
// its counterpart in tickets is "NUME,DATE", since the date text has another name there.
const QList<ShopTable>& ticketTables() {
    // clang-format off
    static const QList<ShopTable> tables = {
        // Ticket headers.
        table("cabecera", {
            {"NUME", Text()},
            {"SECCION", Text()},
            {"BALANZA", Integer},
            {"VENDED", Text()},
            {"NUMLIN", Text()},
            {"LINCAN", Text()},
            {"IMPORTE", Double},
            {"HORA", Text()},
            {"ONOFF", Text()},
            {"STPETIC", Text()},
            {"CODCLI", Text()},
            {"FECHA", Text()},
            {"TYPTIC", Text()},
            {"CODBAR", Text()},
            // 1: the file name that it has taken over from another ticket
            {"RESERV{1..3}", Text()},  // 2: totals file, "/" stored, "*" written; 3: see exportedrows.h
            {"d_fecha", DateTime},
            {"d_hora", DateTime},
            {"tipoPago", Long, "0"},
            {"cantidadEntre", Double, "0"},
            {"cambio", Double, "0"},
            {"totalweight", Double, "0"},
            {"totalunits", Long, "0"},
            {"importe_bruto", Double, "IMPORTE"},
            {"Cobrado", Boolean, "0"},
            {"numlote", Text().notEmpty(), "' '"},
            {"abonado", Boolean},
            {"ticketabono", Long},
            {"ticketorigen", Long},
            {"abono", Boolean},
            {"descuento", Double},
            {"base0", Double},
            {"por0", Double},
            {"imp0", Double},
            {"base1", Double},
            {"por1", Double},
            {"imp1", Double},
            {"base2", Double},
            {"por2", Double},
            {"imp2", Double},
            {"base3", Double},
            {"por3", Double},
            {"imp3", Double},
            {"base4", Double},
            {"por4", Double},
            {"imp4", Double},
            {"base5", Double},
            {"por5", Double},
            {"imp5", Double},
            {"factura", Text(16).notEmpty(), "'                '"},
        }, {"d_fecha", "NUME,FECHA", "RESERV2", "RESERV3"}),

        // Ticket lines.
        table("tickets", {
            {"DATE", Text()},
            {"HOUR", Text()},
            {"NUMBAL", Integer},
            {"VENDOR", Text()},
            {"NUME", Text()},
            {"NUMLIN", Text()},
            {"SECC", Text()},
            {"PLU", Text()},
            {"CODE", Text()},
            {"ITEM", Text()},
            {"VAR", Text()},
            {"PRICE", Double},
            {"AMOUNT", Double},
            {"WEIGHT", Double},
            {"UNITS", Double},
            {"STPETIC", Text()},
            {"CODI_PES", Text()},  // "0" by weight, "1" by unit
            {"LINCAN", Text()},  // "1": cancelled
            {"IVA", Integer},
            {"TYPTIC", Text()},
            {"RESERV{1..3}", Text()},  // as in cabecera
            {"TIPOPAGO", Integer},
            {"d_fecha", DateTime},
            {"d_hora", DateTime},
            {"ivapercent", Double, "0"},
            {"numlote", Text().notEmpty(), "' '"},
            {"cliente", Text(15).notEmpty(), "'               '"},
            {"clienteT", Text(15).notEmpty(), "'               '"},
            {"factura", Text(16).notEmpty(), "'                '"},
            {"porcentaje", Double},
            {"descuento", Double},
            {"DPT", Text(4).notEmpty(), "'0'"},  // family
            {"importe_bruto", Double, "AMOUNT"},
        }, {"d_fecha", "NUME,DATE", "RESERV2", "RESERV3"}),

        // Tickets with a discount.
        table("descuentos", {
            {"fecha", DateTime},
            {"hora", DateTime},
            {"nume", Long},
            {"seccion", Long},
            {"balanza", Long},
            {"vended", Long},
            {"typTic", Byte},
            {"importeBruto", Double},
            {"importeNeto", Double},
            {"descuentototal", Double},
        }, {"fecha"}),

        // Tickets that this file has stored and that a scale still holds. They outlast every purge.
        table("recibos", {
            {"tique", Text()},  // moment, number, counter, scale, seller and type
            {"lineas", Long},
            {"importe", Double},
            {"tipoPago", Long},
            {"entregado", Double},
        }, {"tique"}),
    };
    // clang-format on
    return tables;
}
