/*
 * Compares a freshly made shop with a fixed list of its tables, and checks which text columns
 * refuse an empty string. The list holds the number of columns and the first and last name of each
 * table, so a change of the layout has to be repeated here.
 */
#include "tests/support/shop.h"

class ShopSchema : public InShop {};

TEST_F(ShopSchema, ANewShopHasEveryTableWithItsColumnsInOrder) {
    const struct {
        const char* table;
        int columns;
        const char *first, *last;
    } expected[] = {
        {"articulo", 93, "CODI_IDENT", "imagen2"},
        {"seccion", 11, "COM", "MULTIPLE"},
        {"equipos", 9, "CODI_IDENT", "wr482"},
        {"vendedor", 17, "TIENDA", "visible"},
        {"teclas", 14, "TIENDA", "BORRADO"},
        {"codbar", 15, "CODI_IDENT", "BORRADO"},
        {"familias", 7, "CODI_IDENT", "dpto"},
        {"tramos", 9, "Codigo", "Borrado"},
        {"trade", 8, "company", "slogan"},
        {"paises", 9, "CODIGO", "tipo"},
        {"tipoetiqueta", 3, "CODIGO", "descripcion"},
        {"gtvacuno", 12, "Ficha", "Fecha"},
        {"gtpend", 3, "fecha", "exported"},
        {"gen_sam", 46, "tipo", "tran_txt"},
        {"fam_code", 25, "codi_fam", "tran_fam"},
        {"sub_code", 3, "codi_sub", "txt_sub"},
        {"text15", 6, "codigo", "tran_txt15"},
        {"lintxt2040", 64, "codigo", "txt_80"},
        {"nutrition", 31, "card", "cadena"},
        {"vitamins", 11, "card", "cadena"},
        {"iva", 7, "Tipo", "descripcion"},
        {"cliente", 16, "Cod_Cli", "adc5"},
        {"fichavacuno", 70, "Codigo", "TEXTO39"},
        {"log", 13, "codi_ident", "texto"},
        {"rechazos", 11, "codi_ident", "comentario"},
        {"cabecera", 51, "NUME", "factura"},
        {"tickets", 35, "DATE", "importe_bruto"},
        {"descuentos", 10, "fecha", "descuentototal"},
        {"recibos", 5, "tique", "entregado"},
        {"gtsecs", 13, "Modo", "txt_sub"},
        {"gtvend", 20, "Modo", "secc_maqui"},
        {"gtarti", 20, "Modo", "txt_sub"},
        {"gthora", 18, "FECHA", "UNIDADES_NEG"},
        {"gtInfVen", 19, "ident_vend", "exported"},
    };
    // The loop only looks at tables it knows; the total is what reveals one too many.
    EXPECT_EQ(shop.tables().size(), std::size(expected));
    for (const auto& [table, columns, first, last] : expected) {
        const QList<Column> found = shop.columns(table);
        EXPECT_EQ(found.size(), columns) << table;
        // Names are compared with their case, which is why the list mixes CODI_IDENT with Codigo.
        EXPECT_EQ(found.first().name, first) << table;
        EXPECT_EQ(found.last().name, last) << table;
        EXPECT_EQ(shop.value(u"select count(*) from [%1]"_qs.arg(table)), Value(0)) << table;
    }
    // Samples from inside three wide tables, where a shifted column would leave the count and both
    // ends as they are. The index starts at 0, so lmixlabel is column 88 of 93.
    EXPECT_EQ(shop.columns("articulo")[87].name, "lmixlabel");
    EXPECT_EQ(shop.columns("lintxt2040")[23].name, "tran_txt2");
    EXPECT_EQ(shop.columns("fichavacuno")[30].name, "TEXTO00");
}

TEST_F(ShopSchema, EmptyTextsAreRefusedWhereBlanksStand) {
    // The counterpart to the loop below: these two columns of articulo do take an empty text.
    shop.execute("insert into articulo(art_cb,tran_ep) values('','')");
    for (const char* column : {"numlote", "cliente", "clienteT", "factura", "DPT"}) {
        const QString sql = u"insert into tickets(%1) values(?)"_qs.arg(column);
        // The same statement fails with an empty text and works with one blank, so it is the value
        // that is refused and not the column or the rest of the row.
        EXPECT_THROW(shop.execute(sql, {""}), DatabaseError) << column;
        shop.execute(sql, {" "});
    }
    EXPECT_THROW(shop.execute("insert into vitamins(name) values('')"), DatabaseError);
}
