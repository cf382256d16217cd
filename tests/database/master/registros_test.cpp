/*
 * Stores, changes and deletes customers, VAT types, sellers, scales and keys through their own
 * functions, and checks the result code as well as the row that was written. Bad input, missing
 * rows and a database locked by another program come back as result values, while a text that the
 * database refuses throws DatabaseError. Several tests put '*' into the transfer columns first, so
 * that it shows when saving or deleting resets them. The path of the shop and the Ethernet setting
 * are globals.
 */
#include "core/state/parametros.h"
#include "database/master/clientes.h"
#include "database/master/equipos.h"
#include "database/master/ivas.h"
#include "database/master/teclas.h"
#include "database/master/vendedores.h"
#include "platform/files/textfile.h"
#include "tests/support/content.h"
#include "tests/support/otherprogram.h"
#include "tests/support/shop.h"

class MasterData : public InShop {};

TEST_F(MasterData, CustomersAreStoredAsTypedAndMarked) {
    RegCliente customer;
    customer.cod_cli = 12;
    customer.nom_cli = QString(150, u'n');
    // The array counts from 0 and the columns from 1: datos[3] is read back from data4, and
    // datos[8] from adc5.
    customer.datos[3] = QString(25, u'4');
    customer.datos[8] = "a@b.es";
    customer.factura = true;
    customer.discount = 2.5;
    EXPECT_EQ(GuardarCliente(customer), ResultadoCliente::Nuevo);
    shop.execute("update cliente set tran_cli='*'");
    // A second save with the same number finds the live row, changes it and turns the '*' back
    // into '-'.
    EXPECT_EQ(GuardarCliente(customer), ResultadoCliente::Cambiado);
    EXPECT_EQ(content(shop,
                      "select length(nom_cli), length(data4), adc5, factura, discount, tran_cli, borrado"
                      " from cliente"),
              "150|25|a@b.es|-1|2.5|-|0");

    EXPECT_EQ(BorrarCliente(12), ResultadoCliente::Borrado);
    // Deleting only sets borrado to -1, and a deleted row no longer counts as existing. The next
    // save therefore adds a second row with number 12 instead of reviving the first.
    EXPECT_EQ(BorrarCliente(12), ResultadoCliente::NoExiste);
    EXPECT_EQ(GuardarCliente(customer), ResultadoCliente::Nuevo);
    EXPECT_EQ(content(shop, "select cod_cli, tran_cli, borrado from cliente"), "12|-|-1 / 12|-|0");

    // The two numbers just outside the accepted range; neither may leave a row, so the count stays
    // at 2.
    for (const int code : {0, 100000}) {
        customer.cod_cli = code;
        EXPECT_EQ(GuardarCliente(customer), ResultadoCliente::CodigoMalo);
    }
    EXPECT_EQ(content(shop, "select count(*) from cliente"), "2");
}

TEST_F(MasterData, AllSixVatTypesOrNone) {
    // The position in both lists is the type: 5.5 and "X" at index 5 become the row with tipo 5. A
    // second save replaces the values without adding rows.
    EXPECT_EQ(GuardarIvas({0, 4, 10, 21, 0, 5.5}, {"", "SUPER", "RED", "GEN", "", "X"}), ResultadoIva::Hecho);
    shop.execute("update iva set tran_iva='*'");
    EXPECT_EQ(GuardarIvas({0, 4, 10, 21, 0, 7}, {"", "SUPER", "RED", "GEN", "", "X"}), ResultadoIva::Hecho);
    const QString stored = "0|0||-| / 1|4|SUPER|-| / 2|10|RED|-| / 3|21|GEN|-| / 4|0||-| / 5|7|X|-|";
    const QString all = "select tipo, valor, descripcion, tran_iva, tran_en from iva";
    EXPECT_EQ(content(shop, all), stored);
    // Only the fifth text is too long, so the first four types are valid. The stored rows must
    // still be the old ones, which means that the six are written as one unit.
    EXPECT_THROW(GuardarIvas({1, 1, 1, 1, 1, 1}, {"", "", "", "", QString(51, u'x'), ""}), DatabaseError);
    EXPECT_EQ(content(shop, all), stored);
}

TEST_F(MasterData, ASellerHasOneRow) {
    RegVendedor seller{.ident_vend = 7, .nombre = " ANA ", .tec_vend = 3, .dpto = 2, .visible = true};
    // The blanks around the name and the picture are trimmed. A new seller gets the department as
    // counter, here 2, with section 0.
    EXPECT_EQ(GuardarVendedor(seller, " ana.jpg "), ResultadoVendedor::Hecho);
    const QString all =
        "select ident_vend, codi_vend, dpto, codi_ident, secc_maqui, nombre, tec_vend, imagen, visible,"
        " tran_vend, prog_vend, tran_asign, borrado from vendedor";
    EXPECT_EQ(content(shop, all), "7|7|2|2|0|ANA|3|ana.jpg|-1|-|-||0");
    // Moves the seller to counter 1, section 11, which differs from department 2. Saving in the
    // same department has to keep that; only the change to department 3 below sets the counter to
    // 3 and the section to 0 again.
    shop.execute("update vendedor set codi_ident=1, secc_maqui=11, tran_vend='*', tran_asign='*'");
    EXPECT_EQ(GuardarVendedor(seller, ""), ResultadoVendedor::Hecho);
    EXPECT_EQ(content(shop, all), "7|7|2|1|11|ANA|3||-1|-|-||0") << "the counter holds in the department";
    seller.dpto = 3;
    EXPECT_EQ(GuardarVendedor(seller, "a"), ResultadoVendedor::Hecho);
    EXPECT_EQ(content(shop, all), "7|7|3|3|0|ANA|3|a|-1|-|-||0");

    EXPECT_EQ(BorrarVendedor(seller), ResultadoVendedor::Hecho);
    // Deleting keeps the row but clears tran_vend, which a save had set to '-'.
    EXPECT_EQ(content(shop, "select distinct tran_vend, borrado from vendedor"), "|-1");
    EXPECT_EQ(BorrarVendedor(seller), ResultadoVendedor::NoExiste);
    EXPECT_EQ(GuardarVendedor({}, ""), ResultadoVendedor::GuardarSinNumero);
    EXPECT_EQ(BorrarVendedor({}), ResultadoVendedor::BorrarSinNumero);
}

TEST_F(MasterData, AddressTexts) {
    // Unfinished addresses pass: nothing at all, fewer than four groups, or a dot after the third
    // group.
    for (const char* good : {"10.1.2.3", "010.001.002.003", "1.2", "1.2.3.", "", "255", "99.99.99.99"})
        EXPECT_TRUE(ValidarMascaraIp(good)) << good;
    // Refused are a group above 255 or of more than three digits, an empty group, a dot after the
    // fourth group, and anything but digits and dots. The line break at the end is worth a case of
    // its own, since $ in a regular expression normally matches before it.
    for (const char* bad : {"256.1.1.1", "1..2", ".1", "1.2.3.4.", "1234", "1.2.3.a", "999.999.999.999",
                            "___.___.___.___", "1.2.3.4\n"})
        EXPECT_FALSE(ValidarMascaraIp(bad)) << bad;
}

TEST_F(MasterData, Scales) {
    shop.execute("insert into seccion(codi_ident, secc_maqui) values(2,12),(3,13)");
    struct Case {
        const char* what;
        RegEquipo scale;
        bool ethernet;
        ResultadoEquipo result;
        const char* row;  // of the scale's number
    };
    using enum ResultadoEquipo;
    const QString mask = "___.___.___.___";
    const Case cases[] = {
        {"new", {5, 2, "CAJA", "10.0.0.5", 0}, true, Nuevo, "2|12|CAJA|10.0.0.5|0|?|0"},
        {"changed", {5, 2, "CAJA 2", "10.0.0.6", 1}, true, Cambiado, "2|12|CAJA 2|10.0.0.6|1||0"},
        {"of another counter", {5, 3, "", "10.0.0.5"}, true, DeOtroMostrador, "2|12|CAJA 2|10.0.0.6|1||0"},
        {"counter unknown", {6, 4, "", "10.0.0.5"}, true, SinMostrador, ""},
        {"number 0", {0, 4}, true, NumeroMalo, ""},
        {"number 61", {61, 2}, true, NumeroMalo, ""},
        {"no address", {6, 2}, true, DireccionMala, ""},
        {"no address, serial", {6, 2, "", "", 50}, false, Nuevo, "2|12||___.___.___.___|0|?|0"},
        {"older line, bad address", {7, 3, "", "1..2", 200}, true, DireccionMala, ""},
        {"older line without address", {8, 3, "", "", 100}, true, Nuevo, "3|13||999.999.999.999|100|?|0"},
        {"older line", {7, 3, "", "1.2.3.4", 200}, true, Nuevo, "3|13||999.999.999.999|200|?|0"},
    };
    for (const Case& c : cases) {
        // The setting decides whether scale 6 needs an address: with Ethernet it is refused,
        // without it the empty mask is stored.
        Parametros.WeyloPorEthernet = c.ethernet;
        RegEquipo scale = c.scale;
        EXPECT_EQ(GuardarEquipo(scale), c.result) << c.what;
        EXPECT_EQ(content(shop,
                          "select codi_ident, secc_maqui, descripcio, prog_eqp, modelo, tran_eqp, borrado"
                          " from equipos where numero_eqp=?",
                          {scale.numero_eqp}),
                  c.row)
            << c.what;
        // An empty address is replaced by the mask in the caller's record too, even when the scale
        // is refused. One that was typed stays in the record, also where the row holds
        // 999.999.999.999.
        EXPECT_EQ(scale.prog_eqp, c.scale.prog_eqp.isEmpty() ? mask : c.scale.prog_eqp);
    }
    EXPECT_EQ(BorrarEquipo(5), Borrado);
    EXPECT_EQ(BorrarEquipo(5), NoExiste);
    EXPECT_EQ(content(shop, "select numero_eqp from equipos"), "6 / 8 / 7");
}

TEST_F(MasterData, AShopThatAnotherProgramKeepsIsAResult) {
    shop.execute("insert into equipos(numero_eqp) values(5)");
    shop.close();
    const OtherProgram holder([](auto ready) {
        const Database theirs = Database::open(Rutas.RutaBaseDatos);
        // BEGIN IMMEDIATE takes the write lock but still lets others read, so the last check can
        // look at the table. ready() comes after it, so that the lock exists when the test goes
        // on, and pause() holds it.
        theirs.execute("BEGIN IMMEDIATE");
        ready();
        pause();
    });
    shop = Database::open(Rutas.RutaBaseDatos);
    shop.setWait(10);
    EXPECT_EQ(BorrarEquipo(5), ResultadoEquipo::Bloqueado);
    // There is no customer 5, but the lock is met first, so the answer is Bloqueado and not
    // NoExiste.
    EXPECT_EQ(BorrarCliente(5), ResultadoCliente::Bloqueado);
    EXPECT_EQ(content(shop, "select numero_eqp from equipos"), "5");
}

TEST_F(MasterData, KeysPlaceTheArticlesOfAFamily) {
    shop.execute(
        "insert into articulo(codigo, codi_fam, tran_plu, borrado) "
        "values(1,12,'*',0),(2,13,'*',0),(3,12,'*',-1)");
    struct Case {
        int article;
        bool clear;
        ResultadoTecla result;
    };
    using enum ResultadoTecla;
    const QString places = "select posicion from articulo";
    // tabla is compared with the family of the article. Article 1 is in family 12 and gets place
    // 7, article 2 is in 13, article 3 is deleted, and 0 is no article.
    for (const Case& c :
         {Case{1, false, Hecho}, {2, false, OtraFamilia}, {3, false, SinArticulo}, {0, false, SinArticulo}})
        EXPECT_EQ(AsignarPosicionArticulo({.tabla = 12, .codi_tec = 7, .codigo = c.article}, c.clear),
                  c.result)
            << c.article;
    // Only the article that was placed changes, and its '*' becomes '-'; the refused ones keep
    // null and '*'.
    EXPECT_EQ(content(shop, "select posicion, tran_plu from articulo"), "7|- / ?|* / ?|*");
    // With clear set, the same call takes the place away again by storing 0, not null.
    EXPECT_EQ(AsignarPosicionArticulo({.tabla = 12, .codi_tec = 7, .codigo = 1}, true), Hecho);
    EXPECT_EQ(content(shop, "select posicion from articulo where codigo=1"), "0");
}

TEST_F(MasterData, ADeletedKeyForgetsItsArticleUnlessFamiliesKeepPlaces) {
    shop.execute(
        "insert into teclas(tran_tecKD40, tabla, codi_tec, codigo, tran_tec) "
        "values('3',12,7,501,'*'),('3',12,8,502,'*')");
    const RegTecla key{.tabla = 12, .codi_tec = 7, .grupo = 3};
    EXPECT_EQ(BorrarTecla(key), ResultadoTecla::Hecho);
    // From here on the marker file exists in the program folder, and that alone makes the
    // difference: key 7, deleted before, lost its article (501 became 0), while key 8 keeps 502.
    // Both are marked deleted and lose their '*'.
    placeMarker(path("test.tst"));
    EXPECT_EQ(BorrarTecla({.tabla = 12, .codi_tec = 8, .grupo = 3}), ResultadoTecla::Hecho);
    EXPECT_EQ(content(shop, "select codigo, tran_tec, borrado from teclas"), "0||-1 / 502||-1");
    EXPECT_EQ(BorrarTecla({.tabla = 12, .codi_tec = 8, .grupo = 4}), ResultadoTecla::NoExiste);
    // A key cannot belong to a scale and a counter at once, and this has a result of its own.
    EXPECT_EQ(BorrarTecla({.numero_eqp = 1, .mostrador = 1}), ResultadoTecla::EquipoYMostrador);
}
