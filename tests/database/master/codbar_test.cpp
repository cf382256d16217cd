/*
 * Stores and deletes bar code formats for a counter or a single scale and checks which rows of
 * codbar come of it. An owner can have two rows, the network set with secc_eqp 0 and the local one
 * with 1. Formats of a counter are written for the counters of its whole section, those of a scale
 * for that scale alone. A deleted row stays in the table with borrado set.
 */
#include "database/master/codbar.h"

#include "tests/support/content.h"
#include "tests/support/shop.h"

class BarCodeFormats : public InShop {
  protected:
    void SetUp() override {
        // Counters 1 and 2 share section 10, so what is stored for one must show up for both;
        // scale 5 belongs to counter 1.
        shop.execute("insert into seccion(codi_ident, secc_maqui) values(1,10),(2,10),(3,30)");
        shop.execute("insert into equipos(numero_eqp, codi_ident, secc_maqui) values(5,1,10)");
    }

    // Owner, set and first format of the live rows, and whether all targets are to get them.
    QString rows() {
        // The joined marks are empty only if all five are, and a single null among them would make
        // the whole join null.
        return content(
            shop,
            "select ifnull(codi_ident,'?')||','||ifnull(secc_maqui,'?')||','||ifnull(numero_eqp,'?'), "
            "secc_eqp,"
            " cb_vnt, tran_bar||tran_barKD40||tran_ep||tran_el||tran_en from codbar where borrado=0"
            " order by codi_ident, numero_eqp, secc_eqp");
    }

    // formatos[0] is the first format of the network set and formatos[5] the first of the local
    // one; the others stay unset.
    static RegCodBar formats(int counter, int scale, const QString& network, const QString& local) {
        RegCodBar record{.codi_ident = counter, .numero_eqp = scale};
        record.formatos[0] = network;
        record.formatos[5] = local;
        return record;
    }
    const QString mask = "2PPPPPIIIIII", other = "21AAAAIIIIII";
};

TEST_F(BarCodeFormats, EachLevelHasItsRows) {
    using enum ResultadoCodBar;
    struct Case {
        const char* what;
        RegCodBar record;
        ResultadoCodBar result;
        QString rows;
    };
    const QString two = "1,10,?|0|" + mask + "| / 2,10,?|0|" + mask + "|";
    const QString both = "1,10,?|0|| / 1,10,?|1|" + other + "| / 2,10,?|0|| / 2,10,?|1|" + other + "|";
    const Case cases[] = {
        {"nothing to store", formats(1, 0, "", ""), SinCambios, ""},
        {"a format of 11 characters", formats(9, 0, mask.chopped(1), ""), LargoMalo, ""},
        {"unknown counter", formats(9, 0, mask, ""), SinMostrador, ""},
        {"unknown scale", formats(1, 6, mask, ""), SinEquipo, ""},
        {"unknown scale and counter", formats(9, 6, mask, ""), SinMostrador, ""},
        {"network set of a section", formats(1, 0, mask, ""), Nuevo, two},
        {"local set, the network set emptied", formats(2, 0, "", other), Cambiado, both},
    };
    // The last case finds the rows of the one before. Length is checked before the counter, and
    // the counter before the scale. An emptied network set keeps its row, with an empty format.
    for (const Case& c : cases) {
        RegCodBar record = c.record;
        EXPECT_EQ(GuardarCodigosBarras(record), c.result) << c.what;
        EXPECT_EQ(rows(), c.rows) << c.what;
    }

    // The record names counter 3, but scale 5 stands at counter 1; saving corrects the record.
    RegCodBar ofScale = formats(3, 5, mask, "");
    EXPECT_EQ(GuardarCodigosBarras(ofScale), Nuevo);
    EXPECT_EQ(ofScale.codi_ident, 1);
    RegCodBar ofModel = formats(1001, 0, mask, "");
    EXPECT_EQ(GuardarCodigosBarras(ofModel), Nuevo);
    EXPECT_TRUE(rows().contains("1,10,5|0|" + mask)) << rows().toStdString();
    EXPECT_TRUE(rows().endsWith("1001,1001,?|0|" + mask + "|")) << rows().toStdString();

    // The clean-up of nulls writes 0; the row is still the counter's, and found again.
    shop.execute("update codbar set numero_eqp=0 where numero_eqp is null");
    const int before = int(shop.value("select count(*) from codbar").whole());
    RegCodBar again = formats(1, 0, mask, other);
    EXPECT_EQ(GuardarCodigosBarras(again), Cambiado);
    EXPECT_EQ(shop.value("select count(*) from codbar").whole(), before);
}

TEST_F(BarCodeFormats, WithoutThoseOfAScaleTheCountersAreSentAgain) {
    RegCodBar ofCounter = formats(1, 0, mask, other), ofScale = formats(1, 5, "", other);
    GuardarCodigosBarras(ofCounter);
    GuardarCodigosBarras(ofScale);
    // This leaves the scale without a network row, so deleting has to cope with one set alone.
    shop.execute("delete from codbar where numero_eqp=5 and secc_eqp=0");
    shop.execute("update codbar set tran_bar='*', tran_barKD40='*', tran_ep='*', tran_el='*', tran_en='*'");

    EXPECT_EQ(BorrarCodigosBarras(ofScale), ResultadoCodBar::Borrado);
    EXPECT_EQ(BorrarCodigosBarras(ofScale), ResultadoCodBar::SinCambios);
    // Two of the five marks are empty again in each row, for counter 2 as well, so the formats of
    // the counters go out to take the place of the scale's.
    EXPECT_EQ(rows(), "1,10,?|0|" + mask + "|*** / 1,10,?|1|" + other + "|*** / 2,10,?|0|" + mask +
                          "|*** / 2,10,?|1|" + other + "|***");
    EXPECT_EQ(content(shop, "select codi_ident, secc_eqp, cb_vnt, tran_bar from codbar where borrado<>0"),
              "1|1||");

    EXPECT_EQ(BorrarCodigosBarras(formats(9, 0, "", "")), ResultadoCodBar::SinCambios);
    EXPECT_EQ(BorrarCodigosBarras(ofCounter), ResultadoCodBar::Borrado);
    EXPECT_EQ(rows(), "");
}
