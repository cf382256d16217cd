/*
 * Feeds short global.dat lines to a small shop and checks the rows the tables end up with, the
 * lines written back as refused and what is told on the way. Within a test the imports build on
 * each other, so a step relies on the rows and hand-made updates before it and can't be moved. In
 * these lines the character after the kind is the action: 0 stores and 1 takes away.
 */
#include "tests/interchange/exchange/exchangeshop.h"

using R = ResultadoGlobalDat;

class ImportStructure : public ExchangeShop {};

TEST_F(ImportStructure, Counters) {
    import({"0005      "});
    EXPECT_EQ(rows("select codi_ident,secc_maqui,descripcio,borrado from seccion"), "5|5||0");
    const QString counter = "0007" + QString(6, ' ') + filled("CARNE", 21) + "0122";
    // The deletion of 7 is done first although its line comes second, as the told order shows;
    // otherwise it would remove the counter just stored. The former 5|5 is gone and one row is
    // left.
    EXPECT_EQ(import({counter, "0107      "}), R::Hecho);
    EXPECT_EQ(rows("select codi_ident,secc_maqui,trim(descripcio) from seccion"), "12|7|CARNE");
    EXPECT_EQ(told(), "OK -->  - Sec. 7 / OK -->  + Sec. 12");
    shop.execute("update seccion set nombre='Carnicería',com=3,sec_ip='10.0.0.7'");
    import({counter, "0012      "});
    EXPECT_EQ(rows("select nombre,trim(descripcio),com,sec_ip from seccion"), "Carnicería|CARNE|3|10.0.0.7");
    EXPECT_EQ(import({"0099      "}), R::ConRechazos);
    EXPECT_EQ(refused(), QStringList("0099      "));
}

TEST_F(ImportStructure, Scales) {
    import({"40010301192.168.001.010", "400104", "40010500" + QString(15, ' ')});
    EXPECT_EQ(rows("select numero_eqp,codi_ident,modelo,prog_eqp from equipos"),
              "3|1|1|192.168.001.010 / 4|1|0|127.000.000.001 / 5|1|0|127.000.000.001");
    EXPECT_EQ(import({"410103", "400203", "420104"}), R::ConRechazos);
    EXPECT_EQ(refused(), QStringList("400203"));
    EXPECT_EQ(told(), "OK -->  - Eqp. 3 / NOK -->  + Eqp. 3");
}

TEST_F(ImportStructure, Sellers) {
    const QString ana =
        "G0"
        "01"
        "0007"
        "0012" +
        filled("ANA", 30);
    import({ana + "ana.png",
            "H0"
            "02"
            "0008"
            "0013"
            "LUIS"});
    const QString sellers =
        "select ident_vend,nombre,tec_vend,dpto,imagen,visible from vendedor where borrado=0";
    EXPECT_EQ(rows(sellers), "7|ANA|12|1|ana.png|-1 / 8|LUIS|13|2||-1");
    shop.execute("update vendedor set visible=0");
    import({ana,
            "H1"
            "02"
            "0008"
            "0013"});
    EXPECT_EQ(rows(sellers), "7|ANA|12|1|ana.png|0");
    import({"G00100070000EVA"});  // who has her number now
    // A new name under the same number counts as another person: the image goes and visible is -1
    // again.
    EXPECT_EQ(rows(sellers), "7|EVA|12|1||-1");
    import({ana + "ana.png"});
    import({ana + QString(10, ' ')});
    // Blanks in the place of the image empty it, whereas a line that ends before it leaves the
    // image as it was.
    EXPECT_EQ(rows(sellers), "7|ANA|12|1||-1");
    EXPECT_EQ(import({"H0"
                      "10"
                      "0007"
                      "0012"
                      "ANA",
                      "H0"
                      "01"
                      "0000"
                      "0012"
                      "ANA",
                      "G0"
                      "01"
                      "0x07"
                      "0012"}),
              R::ConRechazos);
    EXPECT_EQ(refused(), QStringList({"301000070012ANA", "300100000012ANA", "30010x070012"}));

    // Systems that know no keys send 0000.
    const QString anaWithoutKey = QString(ana).replace(8, 4, "0000");
    // A key sent as 0000 is filled in: a seller keeps the key already stored, a new one gets the
    // lowest free. Keys named in the file go first: with 0001 for seller 2, seller 1 has to take
    // 2; with 0012, seller 7 loses 12 and gets 1.
    for (const auto& [ivans, keys] : {std::pair("0000", "7|12 / 1|1 / 2|2"),
                                      {"0001", "7|12 / 1|2 / 2|1"},
                                      {"0012", "7|1 / 1|2 / 2|12"}}) {
        shop.execute("delete from vendedor where ident_vend<>7");
        // The second night must change nothing, because the keys given on the first are now stored
        // and are kept.
        for (int night = 1; night <= 2; ++night) {
            EXPECT_EQ(import({anaWithoutKey, "G00100010000EVA", u"G0010002%1IVAN"_qs.arg(ivans)}), R::Hecho);
            EXPECT_EQ(rows("select ident_vend,tec_vend from vendedor where borrado=0"), keys);
        }
    }
    import({ana, "G10100020012"});

    const QString eva = "G00100090012EVA";
    // Seller 9 takes key 12 while 7 still holds it, and the next line moves 7 to 13. That is no
    // clash, so keys are compared only once the whole file is stored.
    EXPECT_EQ(import({eva, "G00100070013ANA"}), R::Hecho);
    EXPECT_EQ(import({ana}), R::ConRechazos);
    // The clash is noted as a line beginning with *, which an import would skip as a comment.
    EXPECT_EQ(refused(), QStringList("* la tecla 12 del departamento 1 es de varios vendedores: 7, 9"));
}

TEST_F(ImportStructure, PlacesOnKeysAndFormats) {
    import({article(123)});
    EXPECT_EQ(import({"@00"
                      "01"
                      "007"
                      "000123"
                      "005"}),
              R::Hecho);
    EXPECT_EQ(rows("select posicion from articulo"), "7");
    import(
        {"@00"
         "01"
         "008"
         "000123"
         "006"});
    EXPECT_EQ(refused(), QStringList("@0001008000123006"));
    import(
        {"@10"
         "01"
         "007"
         "000123"
         "005"});
    EXPECT_EQ(rows("select posicion from articulo"), "0");

    // No kind of line leads there.
    ListasGlobalDat lists;
    lists.lineas[ListasGlobalDat::CodBar] = {
        "7"
        "0001" +
            QString("210CCCCTTTTT").repeated(5),
        "70x"};
    Marcas.TiqueUnico = true;
    // Called directly with the list filled by hand; the 1 matches the one line that can't be read,
    // 70x.
    EXPECT_EQ(ProcesarGlobalDat(lists), 1);
    EXPECT_EQ(rows("select cb_vnt,cb_ev2 from codbar"),
              "210CCCCBBBBB|210CCCCBBBBB / 210CCCCBBBBB|210CCCCBBBBB");
}

TEST_F(ImportStructure, Countries) {
    const QString countries = "select codigo,trim(nombre),modificado,tran_pais,borrado from paises";
    const QString spain = "P0034" + filled("ESPAÑA", 20);
    import({spain});
    EXPECT_EQ(rows(countries), "34|ESPAÑA|0| |0");
    shop.execute("update paises set tran_pais='*'");
    import({spain});
    // An identical line changes nothing, so the mark * stays; a new name, below, clears it and
    // sets modificado.
    EXPECT_EQ(rows(countries), "34|ESPAÑA|0|*|0");
    import({"P0034" + filled("SPAIN", 20)});
    EXPECT_EQ(rows(countries), "34|SPAIN|-1| |0");
    EXPECT_EQ(import({"P1034" + QString(20, ' '), "P1035" + QString(20, ' ')}), R::ConRechazos);
    EXPECT_EQ(rows(countries), "34|SPAIN|-1| |-1");
    EXPECT_EQ(refused(), QStringList("P1035" + QString(20, ' ')));
}

TEST_F(ImportStructure, BeefRecords) {
    const QString beef = "V0007" + filled("ES0123", 20) +
                         "1"
                         "24"
                         "3"
                         " " +
                         filled("LOTE 1", 20) + QString(6, ' ') +
                         "034"
                         "035"
                         "036"
                         "037"
                         "038"
                         "26/12/24"
                         "24.13.01"
                         "26-12-25" +
                         filled("RD", 20) + filled("RS", 20) + QString(5, ' ') + filled("TEXTO", 20);
    ASSERT_EQ(beef.size(), 160);
    const QString records =
        "select "
        "codigo,identificador,categoria,edad,raza,codcrianza,codsacrificio,fecha_sac,fecha_nac,fecha_des,"
        "modificado,borrado from fichavacuno";
    import({beef});
    // Dates are read as year, month, day, with any of the three separators used above. Month 13 of
    // 24.13.01 runs over into the next year and gives 2025-01-01.
    const QString stored = "7|" + filled("ES0123", 20) + "|1|24|3|34|38|2026-12-24|2025-01-01|2026-12-25|";
    EXPECT_EQ(rows(records), stored + "-1|0");
    import({beef, QString(beef).replace(79, 8, "        ")});
    EXPECT_EQ(rows(records), stored + "-1|0");
    EXPECT_EQ(refused().size(), 1);
    import({QString(beef).replace(1, 1, "1")});
    EXPECT_EQ(rows(records), stored + "-1|-1");
}
