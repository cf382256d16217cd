/*
 * Tests three windows for bar code masks by typing masks and reading the rows back. FrmCodBar128
 * keeps one row per type, target and number in gen_sam, and FrmCodBar2 keeps its masks in codbar.
 * FrmSelBarras overwrites the active cbCod masks with those of another type. Deleting only sets a
 * mark to -1 in the row, baja in gen_sam and borrado in codbar.
 */
#include "tests/ui/masterdata/keyshop.h"
#include "ui/masterdata/barcodes/activetype.h"
#include "ui/masterdata/barcodes/masks.h"

namespace {

using BarCodes = KeyShop;

QString result(Window& window) { return window.label("LblInfo2").text(); }

TEST_F(BarCodes, ATargetHasOneLiveRow) {
    shop.execute("insert into seccion(codi_ident,secc_maqui,enviardatos) values(7,1,'GA')");
    Window& window = opened<FrmCodBar128>();
    EXPECT_EQ(window.combo("CmbNumero").text(), "1 , 7");
    // Spaces around the mask are dropped and the letters become capitals. Line breaks and tabs
    // lead through the other boxes to the accept button.
    keys(" 20ttttIIIIII \n\n\n\n\n\t\t\t\tcode128 format\n\n");
    EXPECT_EQ(result(window), "Dato Guardado: EAN13 20TTTTIIIIII");  // no scale gets the last one
    // Enter on the same button again changes the row, so the query below still finds one.
    keys("\n");
    EXPECT_EQ(result(window), "Dato Modificado: EAN13 20TTTTIIIIII");
    EXPECT_EQ(rows("select tipo,destino,numero,txt01,txt10,txt11,tran_txt from gen_sam"),
              "cbCod|1|1|20TTTTIIIIII|CODE128 FORMAT|?| ");

    // The length decides the kind of code: 7 characters give EAN8, 12 give EAN13 and 13 give
    // CODE128. Eleven are shown with a 0 in front as EAN13, but stored as typed.
    for (const auto& [mask, code] : {std::pair("2TTTTIIIIII", "EAN13 02TTTTIIIIII"),
                                     {"20RRRRIIIIII", "EAN13 20RRRRIIIIII"},
                                     {"2TIIIII", "EAN8 2TIIIII"},
                                     {"20TTTTTIIIIII", "CODE128 20TTTTTIIIIII"}}) {
        acceptMask(window, mask);
        EXPECT_EQ(result(window), "Dato Modificado: " + QString(code));
        EXPECT_EQ(rows("select txt01 from gen_sam"), mask);
    }

    // A scale without a row shows empty boxes, and deleting there reports nothing.
    chooseScale(window, 2);
    EXPECT_EQ(window.text("TxtMascara", 0).text(), "");
    window.button("CmdBorrar").press();
    EXPECT_EQ(result(window), "");  // it had no row
    window.button("CmdAceptar").press();
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::IndiqueNumeroBalanza));

    // Back at the first target its row is found again, and deleting marks it.
    window.combo("CmbTipo").setCurrentIndex(0);
    window.combo("CmbNumero").setCurrentIndex(0);
    EXPECT_EQ(window.label("LblInfo").text(), "Dato Existente");
    window.button("CmdBorrar").press();
    EXPECT_EQ(result(window), "Dato Borrado");
    EXPECT_EQ(rows("select baja from gen_sam"), "-1");
}

TEST_F(BarCodes, EanMasksTakeTheirLettersAndLengthOnly) {
    Window& window = opened<FrmCodBar2>();
    // G is no letter for these masks. The focus returns to the box and no row is written.
    acceptMask(window, "20ttttGiiiii");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::CodigoBarrasIncorrecto));
    EXPECT_EQ(focusName(), "TxtMascara(0)");
    EXPECT_EQ(rows("select * from codbar"), "");
    // The mask has 14 characters and is stored with 12. A locked database loses nothing: the next
    // press stores what was typed.
    whileHeld([&] { acceptMask(window, "20ttttiiiiiiii"); });
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::BaseEnUso));
    window.button("CmdAceptar").press();
    EXPECT_EQ(rows("select codi_ident,secc_eqp,cb_vnt from codbar"), "1|0|20TTTTIIIIII");

    closeWindows();
    Window& again = opened<FrmCodBar2>();
    EXPECT_EQ(again.text("TxtMascara", 0).text(), "20TTTTIIIIII");
    again.button("CmdBorrar").press();
    EXPECT_EQ(rows("select borrado from codbar"), "-1");
}

TEST_F(BarCodes, TheOnlySystemOpensOnItsModelWideSet) {
    Parametros.UsarWeylo = false;
    Parametros.UsarOrbelBX = true;
    Window& window = opened<FrmCodBar2>();
    // With a single system there is no number to choose and nothing to delete. The masks go under
    // 1001 instead of a department.
    EXPECT_FALSE(window.combo("CmbNumero").isEnabled() || window.button("CmdBorrar").isEnabled());
    acceptMask(window, "20TTTTIIIIII");
    EXPECT_EQ(rows("select codi_ident,cb_vnt from codbar"), "1001|20TTTTIIIIII");
}

TEST_F(BarCodes, AnotherTypeReplacesTheActiveMasksAfterAsking) {
    shop.execute(
        "insert into gen_sam(tipo,destino,numero,txt02) "
        "values('cbCod',1,1,'20TTTTIIIIII'),('cb8',1,1,'2IIIIII')");
    Window& window = opened<FrmSelBarras>();
    EXPECT_TRUE(window.option("OptTipo", 1).isChecked());
    EXPECT_FALSE(window.option("OptTipo", 1).isEnabled());
    // The first press is answered No and keeps the active mask, the second Yes and copies the one
    // of cb8. No is also the preset answer.
    person.answers = {Answer::No, Answer::Yes};
    for (const char* active : {"20TTTTIIIIII", "2IIIIII"}) {
        click(window.option("OptTipo", 0));
        window.button("CmdAceptar").press();
        EXPECT_EQ(person.messages.takeLast().preset, Answer::No);
        EXPECT_EQ(rows("select txt02 from gen_sam where tipo='cbCod'"), active);
    }
    EXPECT_EQ(result(window), "Dato Modificado");
}

}  // namespace
