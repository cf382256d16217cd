/*
 * Follows articles all the way to a scale: they are typed in the editor or stored by the database
 * functions, sent, and then looked up in the scale's own tables.
 */
#include "database/articles/edicion.h"
#include "database/articles/textos.h"
#include "database/master/textoslibres.h"
#include "tests/scale/send/sendtest.h"
#include "tests/ui/masterdata/articleshop.h"

TEST_F(SendTest, WhatTheEditorsStoreArrivesOnTheScale) {
    // fillShop brings counters 1 and 2 itself, so the ones already there make way.
    shop.execute("delete from seccion");
    fillShop(shop);
    shop.execute("update fam_code set dpt1=-1");  // a department without families leaves the scale
    send();
    active<FrmArticulo2>();
    keys("500\n\n7\n\n1,50\n\n\n0\n\nJAMON\n\n\n");
    keys("12\n\n9,95");
    alt(Qt::Key_M);
    keys("15");
    alt(Qt::Key_B);
    closeWindows();
    sendChanges();
    // 15 was deleted and is gone from the scale; 500 was stored by the last Enter.
    EXPECT_EQ(scale("select code,name,price from items where code in (12,15,500) order by code"),
              "12|LOMO|9.95 / 500|JAMON|1.5");

    GuardarTextosArticulo(12, {{TextoArticulo::Largo1, "Hello <b>WORLD</b>\nbye"}});
    RegArticulo article{.codigo = 30, .codi_ident = 2, .plu = 3, .codi_fam = 5};
    GuardarArticuloEditado({article, article, QStringList{"LINEA 21"}});
    GuardarTextoLibre({.mostrador = 1}, {"CABECERA"});
    sendChanges();
    EXPECT_EQ(scale("select text from items where code in (12,30) order by code"),
              "Hello <b>WORLD</b>\nbye / LINEA 21");
    EXPECT_EQ(scale("select distinct text1 from departments where code=1"), "CABECERA");

    Areas.PedirClaveEspecial = [](const QString&) { return true; };
    person.answers = {Answer::Yes, Answer::Yes};
    active<FrmArticulo2>();
    form<FrmArticulo2>().button("CmdOrder").press();
    closeWindows();
    sendChanges();
    // Renumbering goes by code across both counters, so 30 gets 2 and 500 gets 3; the deleted 15
    // leaves no gap.
    EXPECT_EQ(scale("select code,plu,orderkey from items where code in (12,30,500) order by code"),
              "12|1|1 / 30|2|2 / 500|3|3");
}
