/*
 * Sends order texts to ProcesarOrdenRemota and compares the answers, the article table and the
 * log. Two letters choose the order: CM, CL, CP and CA read, PP sets a price, BA deletes, and
 * RemoteArticle builds the order that saves an article. Malformed orders are answered with Nack
 * and those the user may not give with NoLogin; other failures come back as codes within a normal
 * answer.
 */
#include "unreferenced/remote/protocolo.h"

#include "admin/users/derechos.h"
#include "admin/users/usuarios.h"
#include "platform/files/textfile.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"
#include "tests/unreferenced/remote.h"

namespace {

class RemoteOrders : public InShop {
  protected:
    RemoteOrders() {
        Parametros.RecepcionContinua = true;  // the cycle sends
        // Inserted in reverse, so that the list of counters proves that it sorts by codi_ident.
        shop.execute("insert into seccion(codi_ident,secc_maqui) values(2,12),(1,11)");
    }
    static QString ask(const QString& order, const QString& user = {}, const QString& password = "clave") {
        return ProcesarOrdenRemota(message(order, user, password));
    }
    static void addUser(const QString& name, std::initializer_list<Derecho> rights, int counter = 0) {
        Usuario user{.Nombre = name, .Clave = "clave", .SeccionUsuario = counter};
        // Rights are packed eight to a byte: right 10 would set bit 2 of byte 1.
        for (const Derecho right : rights) user.Derechos[right / 8] |= 1 << right % 8;
        ASSERT_EQ(GuardarUsuario(user), FaltaUsuario::Ninguna);
    }
    QString articles() const { return content(shop, "select * from articulo"); }
    QString log() const { return readText(path("logtessel.txt")); }
};

TEST_F(RemoteOrders, WhatIsMalformedIsRefusedWithoutABox) {
    // An article is stored first, so that a damaged save or price order that got through would
    // show as a change in the table.
    ask(RemoteArticle().order());
    const QString before = articles(), save = RemoteArticle{.price = 1}.order();
    for (const QString& text : QStringList{
             QString(20, u'K') + u'\r', message("CM000").toLower(), message("CM000").replace("CST", "PRG"),
             message("CX000"), message("CM0a0"), message("CL00100"), message("CP00 00001"),
             message("PP00000007000030"), message(save.chopped(1)),
             message(QString(save).replace(118, 1, u'x')), message(QString(save).replace(300, 1, u'\r'))})
        EXPECT_EQ(ProcesarOrdenRemota(text), Nack) << qPrintable(text);
    EXPECT_EQ(articles(), before);
    EXPECT_TRUE(person.messages.isEmpty());
    EXPECT_TRUE(log().contains("\"CX\""));

    // A database that cannot be found must also end in Nack, for reading and for saving.
    Rutas.RutaBaseDatos = path("none.mdb");
    EXPECT_EQ(ask("CM000"), Nack);
    EXPECT_EQ(ask(save), Nack);
}

TEST_F(RemoteOrders, AnArticleComesBackAsItWasSaved) {
    const char* result = "BA00";
    // The first save creates the article and answers BA00, the later ones BA01. Ending with
    // noBands again proves that bands saved earlier are removed.
    for (const QString& bands :
         {RemoteArticle::noBands, RemoteArticle::twoBands, RemoteArticle::oneBand, RemoteArticle::noBands}) {
        const RemoteArticle article{.bands = bands};
        EXPECT_EQ(ask(article.order()), programmed(result));
        result = "BA01";
        EXPECT_EQ(ask("CA000007"), article.answer());
        EXPECT_EQ(ask("CA100701"), article.answer());
    }
    // 16 characters of head, 635 of article and the closing carriage return.
    EXPECT_EQ(RemoteArticle().answer().size(), 16 + 635 + 1);
    EXPECT_EQ(
        content(shop, "select euros, tara, tipo_iva, pref, trim(des_plu0), trim(des_plux) from articulo"),
        "2.5|15|2|5|Añojo 10 €|Añojo 11 €");
}

TEST_F(RemoteOrders, TheServicesCodesPassThrough) {
    Parametros.RechazarPrecioCero = true;
    // The steps share one article, so their order matters: repeating the save at 400, or setting
    // that price again, changes nothing and is answered with code 04, while 401 is stored.
    // Likewise the second BA000007 finds nothing left to delete.
    const std::pair<QString, const char*> steps[] = {
        {RemoteArticle{.price = 0}.order(), "BA04"},
        {RemoteArticle{.price = 400}.order(), "BA00"},
        {RemoteArticle{.price = 400}.order(), "BA04"},
        {RemoteArticle{.code = 0}.order(), "BA14"},
        {RemoteArticle{.code = 8, .counter = 9}.order(), "BA03"},
        {"PP000000070000400", "PP04"},
        {"PP100100070000401", "PP01"},
        {"PP100000070000402", "PP03"},
        {"PP000000080000402", "PP02"},
        {"BA000000", "BA02"},
        {"BA000007", "BA00"},
        {"BA000007", "BA04"},
    };
    for (const auto& [order, codes] : steps)
        EXPECT_EQ(ask(order), programmed(codes)) << qPrintable(order.left(30));
    EXPECT_EQ(ask("CA000007"), "CST12345678PACA0\r");
}

TEST_F(RemoteOrders, ANewPriceKeepsTheLabels) {
    Parametros.MonedaEuro = false;
    Parametros.DecimalesMoneda = 3;
    ask(RemoteArticle().order());
    shop.execute("update articulo set label1='A', label2='B'");
    // With three decimals 0001500 means 1.500, and without the euro it goes to the column precio.
    EXPECT_EQ(ask("PP000000070001500"), programmed("PP01"));
    EXPECT_EQ(content(shop, "select precio, label1, label2 from articulo"), "1.5|A|B");
}

TEST_F(RemoteOrders, ListsPageByTheirKeys) {
    // The codes fall as plu rises, from 199 for plu 1 to 138 for plu 62, so a list sorted by the
    // wrong key would show. Plu 3 is deleted, which leaves 61 articles.
    shop.execute(
        "with n(i) as (select 1 union all select i+1 from n where i<62) insert into "
        "articulo(codigo,plu,codi_ident,euros,des_plu1,borrado) select 200-i,i,1,1.005,' PAN',-(i=3) from n");
    EXPECT_EQ(ask("CM000"),
              "CST12345678PACM02"
              "00111"
              "00212\r");
    EXPECT_EQ(ask("CM001"),
              "CST12345678PACM01"
              "00212\r");
    // A page holds 60 articles, here plu 1 to 61 without 3. The next order gives 61 as the last
    // key seen and gets only plu 62.
    EXPECT_EQ(ask("CL0010000").left(27),
              "CST12345678PACL60"
              "0001000199");
    EXPECT_EQ(ask("CL  1  61"),
              "CST12345678PACL01"
              "0062000138\r");
    EXPECT_EQ(ask("CL+010000"), "CST12345678PACL00\r");
    // The price 1.005 is rounded to 1.01 and written 0000101, and the name loses its leading
    // blank.
    EXPECT_EQ(ask("CP10010061"),
              "CST12345678PACP01"
              "0001380010062PAN                      0000101\r");
    EXPECT_EQ(ask("CA000199").size(), 16 + 635 + 1) << "null columns keep their places";
}

TEST_F(RemoteOrders, NeedTheLoginTheRightAndTheOwnCounter) {
    // Both articles are saved before UsuariosActivos is set, since from then on each order needs a
    // user with rights.
    ask(RemoteArticle().order());
    ask(RemoteArticle{.code = 8, .counter = 2}.order());
    Parametros.UsuariosActivos = true;
    // The user at the program itself must neither lend rights to remote orders nor be replaced by
    // them.
    UsuarioActual = {.Nombre = "otro", .SeccionUsuario = 1};
    addUser("nadie", {});
    addUser("ve", {DerechoVerArticulos});
    addUser("dos", {DerechoArticulos, DerechoTextosArticulos}, 2);
    const QString before = articles();

    EXPECT_EQ(ask("BA000008", "dos", "secreta"), NoLogin);
    // Refused are an unknown name, users without the right, and "dos", who is tied to counter 2,
    // for whatever touches counter 1. Saving article 7 with counter 2 is refused too, because the
    // stored article belongs to counter 1.
    const std::pair<QString, const char*> refused[] = {
        {"CM000", "extraño"},
        {"CL0010000", "nadie"},
        {"CA000007", "nadie"},
        {"CP00000000", "nadie"},
        {RemoteArticle{.price = 1}.order(), "ve"},
        {"BA000007", "ve"},
        {"PP000000070000001", "ve"},
        {RemoteArticle{.code = 9}.order(), "dos"},
        {RemoteArticle{.counter = 2}.order(), "dos"},
        {"BA000007", "dos"},
        {"PP000000070000001", "dos"},
        {"PP100100070000001", "dos"},
    };
    for (const auto& [order, user] : refused)
        EXPECT_EQ(ask(order, user), NoLogin) << qPrintable(order.left(30));
    EXPECT_EQ(articles(), before);

    // Case and a leading blank do not matter in the login. Counter 0, the default in addUser, does
    // not tie "ve" to any counter.
    EXPECT_EQ(ask("CA000007", " VE", "CLAVE"), RemoteArticle().answer());
    // To "dos" an article of another counter looks as if it did not exist, instead of being
    // refused.
    EXPECT_EQ(ask("CA000007", "dos"), "CST12345678PACA0\r");
    EXPECT_EQ(ask("CM000", "dos"),
              "CST12345678PACM01"
              "00212\r");
    EXPECT_EQ(ask("PP000000080000001", "dos"), programmed("PP01"));
    EXPECT_EQ(UsuarioActual.Nombre, "otro");
    EXPECT_FALSE(log().contains("clave") || log().contains("secreta"));
}

}  // namespace
