/*
 * Sets up a small shop for the tests of the article windows and gives them short ways to type,
 * show a window and read a column. The fixture fills the shop in its constructor, before a test
 * opens a window, and closes the windows in its destructor.
 */
#pragma once
#include "admin/users/derechos.h"
#include "database/articles/articulos.h"
#include "tests/support/keyboard.h"
#include "tests/support/languages.h"
#include "tests/support/shop.h"
#include "ui/masterdata/articles/articles.h"

inline void alt(Qt::Key key) { QTest::keyClick(QApplication::focusWidget(), key, Qt::AltModifier); }

inline void retype(QWidget& box, const QString& text) {
    // A failed ASSERT only leaves this function: nothing is typed, but the test goes on.
    ASSERT_TRUE(moveFocus(box));
    keys(text);
}

template <class W>
W& active() {
    W& window = form<W>();
    if (!window.isVisible()) window.show();
    waitUntilActive(window);
    return window;
}

// Two counters, two families, and the articles 12 and 15 (counter 1) and 30 (counter 2), all sent.
inline void fillShop(const Database& shop) {
    shop.execute(
        "insert into seccion(codi_ident,secc_maqui,nombre,enviardatos) values(1,1,'A','GA'),(2,2,'B','GA')");
    shop.execute("insert into fam_code(codi_fam,txt_fam) values(5,'PAN'),(12345,'CARNE')");
    for (const auto& [code, counter, plu, name] :
         {std::tuple(12, 1, 15, "LOMO"), {15, 1, 12, "PAN"}, {30, 2, 3, "ATUN"}}) {
        RegArticulo article;
        article.codigo = code;
        article.codi_ident = counter;
        article.plu = plu;
        article.codi_fam = 12345;
        article.precio = code + 0.5;
        article.des_plu[0] = name;
        GuardarArticulo(article);
    }
    // A later store clears the '*', so a test can tell by it whether a row was written.
    shop.execute("update articulo set tran_plu='*',tran_tx1='*'");
}

class WithArticles : public InShop {
  protected:
    WithArticles() {
        speak(0);
        fillShop(shop);
    }
    ~WithArticles() override { closeWindows(); }

    QString column(const QString& name, int code, const QString& table = "articulo") const {
        return shop.value(u"select %1 from %2 where codigo=?"_qs.arg(name, table), {code}).text();
    }
    // Takes the message away, so the next call can't find it again.
    QString told() { return person.messages.isEmpty() ? QString() : person.messages.takeLast().text; }

    static void logIn(std::initializer_list<int> rights, int counter = 0) {
        Parametros.UsuariosActivos = true;
        UsuarioActual = {};
        UsuarioActual.SeccionUsuario = counter;
        // One bit for each right: right 13 sets bit 5 of byte 1.
        for (const int right : rights) UsuarioActual.Derechos[right / 8] |= 1 << right % 8;
    }
};
