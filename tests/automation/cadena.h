/*
 * Sets up a chain of shops, each with its own folder, database and settings, and drives the
 * shipped program over them by command line or by an order file. A test opens its shops first,
 * since that registers them and creates their files; it can then change prices, give an order and
 * look at the shop's markers or the log they share.
 */
#pragma once
#include "core/settings/ficheroparametros.h"
#include "core/shop/grupos.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "tests/automation/marcas.h"
#include "tests/support/bigshop.h"
#include "tests/support/content.h"
#include "tests/support/program.h"

// The shipped program in a folder that serves several shops.
class Cadena : public WithPrograms {
  protected:
    Cadena() {
        placeMarker(path("tesselmulti.exe"));
        Database::create(path("tiendas.mdb"))
            .execute("create table grupos(tienda integer,grp integer,nombre text,nota text,path text)");
    }

    // Also makes the new shop the current one for this process, so Rutas and Parametros belong to
    // the shop opened last.
    void abrir(int tienda, int grupo, int articulos = 3, const QString& balanza = "127.0.0.1") {
        makeFolder(de(tienda, {}));
        Database::open(path("tiendas.mdb"))
            .execute("insert into grupos(tienda,grp,path) values(?,?,?)",
                     {tienda, grupo, de(tienda, {}).replace(u'/', u'\\')});
        // Both paths have to be set before the saving and filling below, which would otherwise
        // write into the shop opened before.
        Rutas.RutaBaseDatos = de(tienda, "dbasevekta.mdb");
        Rutas.RutaParametros = de(tienda, "tesselqn.ini");
        Parametros.IpVektaQN = balanza;
        GuardarParametros();
        makeBigShop({.articles = articulos, .customers = 2, .tickets = 0});
    }

    int comando(const QString& linea) { return run("TesselQN", {linea}); }
    // Only leaves the order in its file; orden() also runs the program to carry it out.
    void ordenar(int tienda, const QString& accion, const QString& usuario = {}) {
        replaceTextLines(path("multistart.ord"),
                         {"1000", de(tienda, "tesselqn.ini"), de(tienda, "dbasevekta.mdb"), "Centro", accion,
                          QString::number(tienda), usuario});
    }
    int orden(int tienda, const QString& accion, const QString& usuario = {}) {
        ordenar(tienda, accion, usuario);
        return run("TesselQN");
    }

    // Shop 7 lies in t07. An empty name gives the folder itself with its final slash.
    QString de(int tienda, const QString& fichero) const {
        return path(u't' + digits(tienda, 2) + u'/' + fichero);
    }
    Database base(int tienda) const { return Database::open(de(tienda, "dbasevekta.mdb")); }
    void ponerPrecio(int tienda, int centimos, const QString& articulos = "codigo=1") const {
        // The price is kept twice, in cents and in euros: 250 gives 250 and 2.5. Dividing by 100.0
        // keeps the decimals that a division of whole numbers would lose. The condition goes into
        // the SQL as it stands.
        base(tienda).execute("update articulo set precio=?1,euros=?1/100.0,tran_plu='-' where " + articulos,
                             {centimos});
    }
    QString precio(int tienda) const {
        return content(base(tienda), "select euros from articulo where codigo=1");
    }
    QString marcas(int tienda) const { return marcasEn(de(tienda, {})); }
    bool enRegistro(const QString& texto) const { return readText(path("logtessel.txt")).contains(texto); }
};
