/*
 * Checks that tick boxes and masks of the barcode windows reach their own columns of gen_sam and
 * come back from them.
 */
#include "unreferenced/barcodes/identifiers.h"

#include "tests/ui/masterdata/teclado.h"

namespace {

class Identifiers : public Editing {
  protected:
    Identifiers() {
        shop.execute("insert into seccion(codi_ident,secc_maqui,enviardatos) values(3,1,'GA'),(7,1,'GA')");
    }
};

TEST_F(Identifiers, EachTickHasItsColumn) {
    Window& window = opened<FrmEan128>();
    EXPECT_EQ(window.check("CheckIA", 21).text(), "IA 950");
    click(window.check("CheckIA", 21));
    window.button("CmdAceptar").press();
    // The 21 zeros are boxes 0 to 20, so the 1 after them belongs to box 21.
    EXPECT_EQ(rows("select * from gen_sam"),
              "cb128|1|3|0|0|" + u"0|"_qs.repeated(21) + "1|0|" + u"?|"_qs.repeated(17) + " ");
    EXPECT_FALSE(opened<FrmEanGs1>().check("CheckIA", 21).isChecked());

    closeWindows();
    shop.execute("update gen_sam set txt01='x'");
    EXPECT_EQ(opened<FrmEan128>().array<CheckBox>("CheckIA").chosen(), 21);
}

TEST_F(Identifiers, TheSingleMaskLeavesTheOthers) {
    shop.execute(
        "insert into gen_sam(tipo,destino,numero,txt01,txt02,txt10) values('cbCod',1,3,'A','B','C')");
    opened<FrmEanCodNO>();
    // The blanks around the word are trimmed, and only txt01 is written: txt02 and txt10 keep B
    // and C.
    keys(" new \n\n");
    EXPECT_EQ(rows("select txt01,txt02,txt10 from gen_sam"), "new|B|C");
}

}  // namespace
