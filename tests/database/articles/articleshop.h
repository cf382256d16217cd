#pragma once
#include "core/texts/textos.h"
#include "database/articles/articulos.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"

// A shop with counter 5, which is section 3 on the scales, and the texts and settings that the log needs.
class ArticleShop : public InShop {
  protected:
    ArticleShop() {
        shop.execute("insert into seccion(codi_ident,secc_maqui,enviardatos,multiple) values(5,3,'GA',0)");
        CargarTextosIdioma();
        Parametros.LogArticulos = true;
    }

    static RegArticulo beef() {
        RegArticulo articulo;
        articulo.codigo = 123;
        articulo.codi_ident = 5;
        articulo.plu = 7;
        articulo.codi_fam = 12;
        articulo.precio = 12.5;
        articulo.des_plu[0] = " TERNERA ";
        return articulo;
    }

    QString article(const QString& columns, int code = 123) const {
        return content(shop, "select " + columns + " from articulo where codigo=?", {code});
    }

    void everythingSent() const {
        for (const QString& flag : flags()) shop.execute(u"update articulo set %1='*'"_qs.arg(flag));
        shop.execute("update articulo set prc3=1");
    }

    // What waits to be sent of an article: the flags without their "tran_", and "time" for a new change time.
    QString waiting(int code = 123) const {
        QStringList names;
        Recordset row = shop.query("select * from articulo where codigo=?", {code});
        for (const QString& flag : flags())
            if (row[flag].text() != u"*") names.append(flag.mid(5));
        if (row["prc3"].number() != 1) names.append("time");
        return names.join(u' ');
    }

    static QStringList flags() {
        return {"tran_plu", "tran_plukd40", "tran_texto", "tran_textokd40", "tran_tx1",    "tran_tx1kd40",
                "tran_cb",  "tran_cbkd40",  "tran_en",    "tran_el",        "tran_textoel"};
    }

    QString refusals() const { return content(shop, "select codigo,precio,comentario from rechazos"); }
    int priceChanges() const { return int(shop.value("select count(*) from log").whole()); }
};
