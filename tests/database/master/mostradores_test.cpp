/*
 * Stores counters with GuardarMostrador and removes what hangs on them with BorrarMostrador,
 * comparing both the result code and the rows left behind. Storing a new number may clear away the
 * other counters and hand their families and sellers to the new one, whereas a change leaves its
 * neighbours alone. The steps inside a test build on the rows of the steps before, so their order
 * matters.
 */
#include "database/master/mostradores.h"

#include "tests/support/content.h"
#include "tests/support/shop.h"

class Counters : public InShop {};

TEST_F(Counters, ANewOneIsTheOnlyOne) {
    shop.execute("insert into seccion(codi_ident) values(1),(2),(3)");
    shop.execute("insert into fam_code(codi_fam, codi_ident) values(5,1),(6,2)");
    shop.execute("insert into vendedor(ident_vend, codi_ident) values(1,3)");
    const QString counters =
        "select codi_ident, secc_maqui, nombre, com, sec_ip, tran_sec, multiple, enviardatos, borrado from "
        "seccion";

    RegSeccion counter{.tipo = RegSeccion::ZemoLabel,
                       .codi_ident = 7,
                       .secc_maqui = 70,
                       .nombre = "CARNE",
                       .Sec_IP = QString(16, u'1')};
    // A Sec_IP of 16 characters makes the store throw. The three old counters must still be there
    // afterwards, so clearing them away and writing the new one have to succeed or fail together.
    EXPECT_THROW(GuardarMostrador(counter), DatabaseError);
    EXPECT_EQ(content(shop, "select codi_ident from seccion"), "1 / 2 / 3");

    counter.Sec_IP = "10.0.0.1";
    EXPECT_EQ(GuardarMostrador(counter, 9100), ResultadoMostrador::Nuevo);
    // The second argument, 9100, ends up in the column multiple.
    EXPECT_EQ(content(shop, counters), "7|70|CARNE|0|10.0.0.1||9100|GA|0");
    // Families and sellers of the vanished counters now belong to 7, and their secc_maqui becomes
    // 7 too, not the 70 of the counter itself.
    EXPECT_EQ(content(shop, "select distinct codi_ident, secc_maqui from fam_code"), "7|7");
    EXPECT_EQ(content(shop, "select codi_ident, secc_maqui from vendedor"), "7|7");

    // A stored one is changed in place.
    shop.execute("insert into seccion(codi_ident, borrado) values(8,0),(9,-1)");
    // Gives family 6 to counter 8, to show that changing counter 7 does not pull families over as
    // creating it did.
    shop.execute("update fam_code set codi_ident=8 where codi_fam=6");
    counter.nombre = "PAN";
    EXPECT_EQ(GuardarMostrador(counter, 9100), ResultadoMostrador::Cambiado);
    EXPECT_EQ(content(shop, "select codi_ident, nombre from seccion"), "7|PAN / 8|? / 9|?");
    EXPECT_EQ(content(shop, "select codi_ident from fam_code"), "7 / 8");
    // Number 9 exists only as a deleted row, so it counts as new: the other counters go and a
    // single row with 9 is left.
    counter.codi_ident = 9;
    EXPECT_EQ(GuardarMostrador(counter, 9100), ResultadoMostrador::Nuevo);
    EXPECT_EQ(content(shop, "select codi_ident from seccion"), "9");

    // 0 stands for counter 1 and leaves the others.
    RegSeccion first{.nombre = "A"};
    EXPECT_EQ(GuardarMostrador(first, 9100), ResultadoMostrador::Nuevo);
    // The number is written back into the caller's record, so the caller learns which counter was
    // really stored.
    EXPECT_EQ(first.codi_ident, 1);
    first = {.nombre = "B"};
    EXPECT_EQ(GuardarMostrador(first), ResultadoMostrador::Cambiado);
    // Counter 1 also gets 1 as its secc_maqui. The second save came without the last argument, so
    // multiple is 0 here and not 9100.
    EXPECT_EQ(content(shop, counters), "9|70|PAN|0|10.0.0.1||9100|GA|0 / 1|1|B|0|||0|GA|0");
    EXPECT_EQ(content(shop, "select distinct codi_ident from fam_code"), "9");
}

TEST_F(Counters, Refused) {
    using enum ResultadoMostrador;
    const QString longName(51, u'n');
    struct Case {
        RegSeccion counter;
        ResultadoMostrador result;
    };
    // The first three records share the bad number 1000, but only the first is refused for it: a
    // section or a text that is out of range is reported before the number. Section 61 is too high
    // for Weylo and WeyloN30 but accepted for KD40, and 100 is too high for LQ7. Texts of 51
    // characters are refused.
    const Case cases[] = {
        {{.codi_ident = 1000}, MostradorAlto},
        {{.codi_ident = 1000, .secc_maqui = 100}, SeccionAlta},
        {{.codi_ident = 1000, .nombre = longName}, TextoLargo},
        {{.codi_ident = 1, .descripcio = longName}, TextoLargo},
        {{.tipo = RegSeccion::Weylo, .codi_ident = 1, .secc_maqui = 61}, SeccionAlta},
        {{.tipo = RegSeccion::WeyloN30, .codi_ident = 1, .secc_maqui = 61}, SeccionAlta},
        {{.tipo = RegSeccion::KD40, .codi_ident = 1, .secc_maqui = 61}, Nuevo},
        {{.tipo = RegSeccion::LQ7, .codi_ident = 1, .secc_maqui = 100}, SeccionAlta},
    };
    for (const Case& c : cases) {
        // GuardarMostrador may change its record and the cases are const, hence the copy.
        RegSeccion counter = c.counter;
        EXPECT_EQ(GuardarMostrador(counter), c.result) << counter.codi_ident << ' ' << counter.secc_maqui;
    }
    // Only the KD40 case was stored, so a refusal writes nothing.
    EXPECT_EQ(content(shop, "select codi_ident, secc_maqui from seccion"), "1|61");
}

TEST_F(Counters, WhatBelongsToOneGoes) {
    // The numbers are crossed on purpose. The counter is 2 with section 12, and the tables below
    // also hold 12 with 2, so a query that mixes up codi_ident and secc_maqui would hit the wrong
    // rows.
    shop.execute("insert into seccion(codi_ident, secc_maqui) values(2,12)");
    for (const char* table : {"lintxt2040", "text15"})
        shop.execute(u"insert into %1(codigo, mostrador) values(1,12),(2,2),(3,12),(4,2)"_qs.arg(table));
    shop.execute("insert into teclas(codigo, secc_maqui) values(1,12),(2,2),(3,12),(4,2)");
    for (const char* table : {"vendedor", "codbar", "articulo"})
        shop.execute(u"insert into %1(codi_ident, secc_maqui) values(2,12),(12,2)"_qs.arg(table));
    // Two that have moved. The first one was also deleted here before.
    shop.execute("insert into articulo(codigo, codi_ident, borrado) values(3,2,-1),(3,12,0),(4,2,0)");
    shop.execute("insert into fam_code(codi_fam, codi_ident, posicion) values(1,2,1),(2,12,1),(3,2,2)");
    shop.execute("update articulo set codi_fam=3 where codigo=3");  // lies on the other counter now
    shop.execute("insert into sub_code(codi_ident) values(2),(12)");
    // Only scales 1 and 3 will go, with modelo 0 and 100. Scale 2 (modelo 1) and scale 5 (null)
    // stay although they are on counter 2.
    shop.execute(
        "insert into equipos(numero_eqp, codi_ident, modelo) "
        "values(1,2,0),(2,2,1),(3,2,100),(4,12,0),(5,2,null)");

    EXPECT_EQ(BorrarMostrador({.codi_ident = 2, .secc_maqui = 12}), ResultadoMostrador::Borrado);
    // Codes 1 and 2 have no article and are judged by their own number: 12 goes, 2 stays. For
    // codes 3 and 4 the article decides: 3 now lives on counter 12 and stays despite its 12, while
    // 4 belongs to counter 2 and goes.
    for (const char* table : {"lintxt2040", "text15", "teclas"})
        EXPECT_EQ(content(shop, u"select codigo from %1"_qs.arg(table)), "2 / 3") << table;
    for (const char* table : {"vendedor", "codbar", "articulo"})
        EXPECT_EQ(content(shop, u"select distinct codi_ident from %1 where borrado=0"_qs.arg(table)), "12")
            << table;
    // Family 1 stays in the table but moves to position 1525. Family 3 is on counter 2 as well and
    // keeps position 2, because live article 3 on the other counter uses it.
    EXPECT_EQ(content(shop, "select codi_fam, posicion from fam_code"), "1|1525 / 2|1 / 3|2");
    EXPECT_EQ(content(shop, "select codi_ident from sub_code"), "12");
    EXPECT_EQ(content(shop, "select numero_eqp from equipos"), "2 / 4 / 5");
    // The row of the counter itself stays, and stays live.
    EXPECT_EQ(content(shop, "select codi_ident, borrado from seccion"), "2|0");

    // The other counter sells family 3.
    shop.execute("update fam_code set dpt1=-1 where codi_fam=3");
    // Seller 5 is in department 1, which family 3 has switched on through dpt1, and therefore
    // stays; seller 6 in department 2 goes.
    shop.execute("insert into vendedor(ident_vend, codi_ident, dpto) values(5,2,1),(6,2,2)");
    BorrarMostrador({.codi_ident = 2, .secc_maqui = 12});
    EXPECT_EQ(content(shop, "select ident_vend from vendedor where ident_vend>4 and borrado=0"), "5");
}
