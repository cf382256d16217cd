/*
 * Builds the shops that the export tests read: each call adds a row to tiendas.mdb, creating the
 * list if needed, and fills the shop's own database.
 */
#pragma once
#include "platform/files/textfile.h"
#include "tests/support/shop.h"

// A shop of `tiendas.mdb` whose articles 1 to `articles` were sold on each of the `days` up to 5 March 2024.
inline Database makeMarvexShop(int number, int articles = 0, int days = 1) {
    const QString list = besideProgram("tiendas.mdb"), folder = besideProgram(u"t%1"_qs.arg(number));
    const Database groups = isPlainFile(list) ? Database::open(list) : Database::create(list);
    groups.execute("create table if not exists grupos(tienda, grp, path)");
    groups.execute("insert into grupos(tienda,path) values(?,?)",
                   {number, QString(folder + (number % 2 ? u'\\' : u'/'))});
    makeFolder(folder);
    const Database shop = makeShop(folder + "/dbasevekta.mdb");
    // With 3 articles and 2 days, i = 4 gives 4 March, article 2 and 0.05. The last filter drops
    // the extra i, so 0 articles insert nothing.
    shop.execute(
        "with n(i) as (select 0 union all select i+1 from n where i<?1*?2) "
        "insert into gtarti(fecha,codigo,peso,unidades,pesetas,tipo_iva) "
        "select date('2024-03-05', (-(i/?1))||' days'), i%?1+1, 1.5, 0, (i%997+1)/100.0, 1 from n where "
        "i<?1*?2",
        {articles, days});
    return shop;
}
