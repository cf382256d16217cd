/*
 * Fills the shop's tables with tickets for the end-of-day tests and reads them back. vender writes
 * one header to cabecera and its lines to tickets, starting from defaults that a test overrides
 * column by column. texto and marcas then give files and marks as single strings to compare.
 */
#pragma once
#include "core/shop/tienda.h"
#include "tests/interchange/templates/exportshop.h"
#include "tests/support/script.h"

// Tickets as a collection leaves them: scale 3, counter 5, seller 8, at 09:05.
class ConVentas : public ExportShop {
  protected:
    // The changes in cabecera do not reach the lines, so a mark or type meant for the whole ticket
    // has to be given twice. An empty lineas makes a header without lines, while leaving it out
    // makes one default line.
    void vender(int numero, QDate dia, const Columns& cabecera = {},
                const QList<Columns>& lineas = {Columns()}) {
        const QString fecha = dia.toString("dd/MM/yy"), nume = u"%1"_qs.arg(numero, 5, 10, QChar('0'));
        const Columns comunes{{"nume", nume},  {"d_fecha", dia}, {"stpetic", "16"},
                              {"typtic", "1"}, {"reserv2", "/"}, {"reserv3", "NO"}};
        // The caller's columns are added last so that they win over the defaults: an importe of
        // 0.1 replaces 12.6.
        add("cabecera", comunes +
                            Columns{{"fecha", fecha},
                                    {"hora", "09:05:00"},
                                    {"balanza", 3},
                                    {"seccion", "5"},
                                    {"vended", "8"},
                                    {"importe", 12.6},
                                    {"numlin", "1"}} +
                            cabecera);
        for (int n = 0; const Columns& linea : lineas)
            add("tickets", comunes +
                               Columns{{"date", fecha},
                                       {"hour", "09:05:00"},
                                       {"numbal", 3},
                                       {"secc", "5"},
                                       {"vendor", "8"},
                                       {"numlin", QString::number(++n)},
                                       {"code", "1234"},
                                       {"price", 10.5},
                                       {"weight", 1.2},
                                       {"amount", 12.6},
                                       {"lincan", "0"},
                                       {"iva", 1}} +
                               linea);
    }

    QString texto(const QString& nombre) const { return readTextLines(path(nombre)).join(u'\n'); }

    // Gives the headers' values, a bar, then the lines' values in the order of insertion, such as
    // "SI,NO|SI,NO". group_concat skips nulls, so a row without a value would shift the rest.
    QString marcas(const QString& columna) const {
        return content(
            shop,
            u"select (select group_concat(%1) from (select %1 from cabecera order by rowid)),"
            "(select group_concat(%1) from (select %1 from tickets order by rowid))"_qs.arg(columna));
    }
};
