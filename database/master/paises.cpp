/*
 * Reads and stores the rows of `paises` that have `tipo=1`. `PaisesVivos` filters the full list of
 * `LeerPaises` in memory, while a store looks up the live row and writes it within one
 * `storeTogether`.
 */
#include "database/master/paises.h"

#include "core/shop/tienda.h"
#include "platform/text/records.h"

QList<RegPais> LeerPaises() {
    QList<RegPais> countries;
    for (Recordset& row : Tienda().query("select * from paises where tipo=1 order by rowid"))
        countries.append({int(row["codigo"].whole()), row["nombre"].text(), trimBlanks(row["valor"].text()),
                          row["borrado"].isTrue()});
    return countries;
}

QList<RegPais> PaisesVivos() {
    QList<RegPais> countries = LeerPaises();
    countries.removeIf([](const RegPais& country) { return country.borrado; });
    return countries;
}

bool GuardarPais(int codigo, const QString& nombre) {
    return storeTogether([&](const Database& shop) {
        // A deleted row isn't revived: storing its code adds a second row, and `LeerPaises` then
        // returns both.
        Recordset found = shop.query(
            "select * from paises where codigo=? and tipo=1 and borrado=0 order by rowid", {codigo});
        // `valor` takes the name too and loses any other list text; `modificado` is false on a new
        // row and true on a changed one.
        return storeRow(found, {{"codigo", codigo},
                                {"nombre", trimBlanks(nombre)},
                                {"valor", trimBlanks(nombre)},
                                {"abrv_2", "  "},
                                {"abrv_3", "   "},
                                {"borrado", false},
                                {"tran_pais", " "},
                                {"modificado", !found.eof()},
                                {"tipo", 1}});
    });
}
