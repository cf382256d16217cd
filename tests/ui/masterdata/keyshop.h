/*
 * Fills a small shop with two families, two scales and five articles, and offers the typing steps
 * that the key and barcode tests share. The filling is a function apart from the KeyShop fixture,
 * so a fixture with another base can use it on its own shop.
 */
#pragma once
#include "database/articles/articulos.h"
#include "database/master/familias.h"
#include "platform/files/paths.h"
#include "tests/ui/masterdata/teclado.h"

// Counter 1 with the scales 1 and 2. Family 12 has the articles 121 to 124 (PLU 1 to 4), family 13 has 135.
inline void fillKeyShop(const Database& shop) {
    QDir().mkpath(besideProgram("etc"));
    shop.execute("insert into seccion(codi_ident,secc_maqui,enviardatos) values(1,1,'GA')");
    shop.execute("insert into equipos(codi_ident,secc_maqui,numero_eqp,modelo) values(1,1,1,1),(1,1,2,0)");
    for (const int family : {12, 13}) GuardarFamilia({.codi_fam = family, .txt_fam = "QUESOS"});
    for (const int code : {121, 122, 123, 124, 135}) {
        // PLU and family come from the code: 124 gives PLU 4 in family 12, and 135 gives PLU 5 in
        // family 13.
        RegArticulo article{
            .codigo = code, .codi_ident = 1, .plu = code % 10, .codi_fam = code / 10, .precio = 2};
        article.des_plu[0] = u"QUESO MANCHEGO CURADO %1 MESES"_qs.arg(code);
        // ASSERT_EQ returns from the function when it fails, so it needs a void function and
        // couldn't stand in a constructor.
        ASSERT_EQ(GuardarArticulo(article), ResultadoArticulo::Nuevo);
    }
}

class KeyShop : public Editing {
  protected:
    KeyShop() { fillKeyShop(shop); }
};

// Types over what a key's box holds.
inline void onKey(Window& window, int key, const QString& typed) {
    moveFocus(window.text("TxtTecla", key - 1));
    keys(typed);
}

inline void chooseScale(Window& window, int scale) {
    window.combo("CmbTipo").setCurrentIndex(1);
    window.combo("CmbNumero").setText(QString::number(scale));
}

inline void acceptMask(Window& window, const QString& mask) {
    window.goTo(window.text("TxtMascara", 0));
    keys(mask);
    window.button("CmdAceptar").press();
}
