/*
 * Sends the shop to a scale and checks in the scale's own database which barcode masks are active
 * and which key an article has. Each check closes the windows, sends everything and then asks the
 * scale, so a change made in a window has gone the whole way before it is compared.
 */
#include "scale/send/enviar.h"
#include "tests/support/besidescale.h"
#include "tests/ui/masterdata/keyshop.h"
#include "ui/masterdata/barcodes/activetype.h"
#include "ui/masterdata/barcodes/masks.h"
#include "ui/masterdata/keyboards/keyboards.h"

namespace {

class KeysOnTheScale : public BesideScale {
  protected:
    KeysOnTheScale() { fillKeyShop(makeShop()); }

    // Closing comes first so that windows store what they hold before the data goes out. Every
    // call sends again, so even a plain comparison through activeMasks or item changes the scale.
    static QString afterSend(const QString& sql) {
        closeWindows();
        EnviarDatosBalanza(true, 0, EnvioTodo);
        EXPECT_EQ(Estado.ErrorComunicacion, 0);
        return enBalanza(sql);
    }
    static QString activeMasks() {
        // One line per scale and kind of mask: "1 3 20TTTTIIIIII EAN13 1" means that scale 1 has
        // three such rows.
        return afterSend(
            "select group_concat(line order by line separator ' / ') from (select concat_ws(' ',scalecode,"
            "count(*),format,defaultformat,bctype) line from barcode where isactive=1 and netstat='N' and"
            " workmode=0 group by scalecode,format,defaultformat,bctype) masks");
    }
    static QString item() {
        return afterSend("select concat_ws(' ',onkey,family,familyorder) from items where code=123");
    }
};

TEST_F(KeysOnTheScale, TheNearestGeneralMaskIsActive) {
    enBalanza("delete from barcode");
    const QString ofCounter = "1 3 20TTTTIIIIII EAN13 1 / 2 3 20TTTTIIIIII EAN13 1";
    acceptMask(opened<FrmCodBar128>(), "20TTTTIIIIII");
    EXPECT_EQ(activeMasks(), ofCounter);
    acceptMask(opened<FrmCodBar14>(), "21TTTTIIIIII");
    EXPECT_EQ(activeMasks(), ofCounter);

    chooseScale(opened<FrmCodBar128>(), 2);
    // A mask for scale 2 alone takes the place of the counter's there, and deleting it brings the
    // counter's back.
    acceptMask(form<FrmCodBar128>(), "22TTTTIIIIII");
    EXPECT_EQ(activeMasks(), "1 3 20TTTTIIIIII EAN13 1 / 2 3 22TTTTIIIIII EAN13 1");
    chooseScale(opened<FrmCodBar128>(), 2);
    form<FrmCodBar128>().button("CmdBorrar").press();
    EXPECT_EQ(activeMasks(), ofCounter);

    acceptMask(opened<FrmCodBar8>(), "2IIIIII");
    // The answer has to be ready before the button is pressed, which is when the question comes.
    person.answers = {Answer::Yes};
    click(opened<FrmSelBarras>().option("OptTipo", 0));
    form<FrmSelBarras>().button("CmdAceptar").press();
    EXPECT_EQ(activeMasks(), "1 3 2IIIIII EAN8 0 / 2 3 2IIIIII EAN8 0");
}

TEST_F(KeysOnTheScale, AKeyOutlastsAPriceChangeAndGoesWhenEmptied) {
    onKey(opened<FrmTeclas2T>(), 7, "123\n");
    EXPECT_EQ(item(), "1 12 7");
    RegArticulo dearer{.codigo = 123, .precio = 3};
    EXPECT_EQ(CambiarPrecioArticulo(dearer, true), ResultadoPrecio::Cambiado);
    EXPECT_EQ(item(), "1 12 7");
    onKey(opened<FrmTeclas2T>(), 9, "123\n");
    EXPECT_EQ(item(), "1 12 9");
    RegArticulo moved{.codigo = 123};
    // The stored article is read first, so that saving it changes the family and nothing else. Its
    // key 9 goes along to family 13.
    ASSERT_TRUE(LeerArticulo(moved));
    moved.codi_fam = 13;
    EXPECT_EQ(GuardarArticulo(moved), ResultadoArticulo::Cambiado);
    EXPECT_EQ(item(), "1 13 9");
    moved.codi_fam = 12;
    EXPECT_EQ(GuardarArticulo(moved), ResultadoArticulo::Cambiado);
    onKey(opened<FrmTeclas2T>(), 9, "\b\n");
    EXPECT_EQ(item().left(1), "0");
}

}  // namespace
