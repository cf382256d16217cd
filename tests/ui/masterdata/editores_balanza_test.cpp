/*
 * Changes records in the editor windows, sends them and queries the scale's own database to see
 * what arrived. The fixture sends the whole shop first, so each test starts with a scale that
 * matches it and only later edits can make a difference.
 */
#include "core/window/cajaimagen.h"
#include "scale/send/enviar.h"
#include "tests/support/besidescale.h"
#include "tests/support/bigshop.h"
#include "tests/ui/masterdata/teclado.h"
#include "ui/masterdata/beef/textos.h"
#include "ui/masterdata/customers/clientes.h"
#include "ui/masterdata/families/familias.h"
#include "ui/masterdata/prices/precios.h"
#include "ui/masterdata/sellers/vendedores.h"

namespace {

class EditedShop : public BesideScale {
  protected:
    EditedShop() {
        makeShop();
        makeBigShop({.articles = 40, .families = 2, .sellers = 1, .customers = 1, .tickets = 0});
        sendChanges();
    }

    // Also runs in the constructor, before a test makes its own changes. A transfer that fails is
    // reported here, not as a missing row later.
    static void sendChanges() {
        closeWindows();
        EnviarDatosBalanza(true, 0, EnvioTodo);
        EXPECT_EQ(Estado.ErrorComunicacion, 0);
    }
};

TEST_F(EditedShop, JustThePricesThatWereTypedReachTheScale) {
    // Marks every price on the scale. An article that is sent again loses the 999, so those sent
    // without need would be counted too.
    enBalanza("update items set price=999");
    Window& window = opened<FrmCambiosPrecio>();
    for (int code = 1; code <= 10; ++code) keys(u"%1\n%1,25\n"_qs.arg(code));
    window.option("Option1", 1).setChecked(true);
    window.check("Check1").setChecked(true);
    keys("11\n");
    // After the first number only prices are typed, as each Enter leads on to the next article.
    // The point serves as decimal sign like the comma above.
    for (int plu = 11; plu <= 20; ++plu) keys(u"%1.25\n"_qs.arg(plu));
    sendChanges();
    // sum() over a comparison counts the rows where it holds. Twenty rows changed, twenty have the
    // right price, and the highest code is 20. A fraction of 0.25 is exact in binary, so the
    // equality is reliable.
    EXPECT_EQ(
        enBalanza(
            "select concat(count(*),' ',sum(price=code+0.25),' ',max(code)) from items where price<>999"),
        "20 20 20");
}

TEST_F(EditedShop, RecordsComeAndGo) {
    QImage logo(8, 8, QImage::Format_RGB32);
    logo.fill(Qt::red);
    logo.save(path("logo.png"));
    person.texts = {path("logo.png")};
    // An index of -1 stands for a button that is not part of an array.
    const auto edit = [](Window& editor, const QString& typed, const char* button, int index = -1) {
        keys(typed);
        click(editor.button(button, index));
        closeWindows();
    };
    Window& families = opened<FrmFamilias>();
    keys("77\nAñejos");
    // The picture is chosen between typing and accepting, so the family's keys are typed before
    // edit() is called with none.
    click(families.get<CajaImagen>("picture1"));
    edit(families, {}, "Command1");
    edit(opened<FrmVendedor2>(), "77\nIñigo\n\n9", "CmdAceptar");
    edit(opened<FrmClientes>(), "77\nO'Neil", "Command1", 0);
    edit(opened<Form4>(), "77\nBuey\nPan", "CmdAceptar");
    sendChanges();
    const QString onScale =
        "select concat(name,icon) from families where code=77 union all select name from vendors where "
        "code=77"
        " union all select name from customers where code=77 union all select name from nutritionalinfo "
        "where code=77";
    EXPECT_EQ(enBalanza(onScale), "Añejoslogo.png\nIñigo\nO'Neil\nBuey");

    // The beef text is not deleted, so of the four rows only its name may remain.
    edit(opened<FrmFamilias>(), "77", "Command3");
    edit(opened<FrmVendedor2>(), "77", "CmdBorrar");
    edit(opened<FrmClientes>(), "77", "Command1", 1);
    sendChanges();
    EXPECT_EQ(enBalanza(onScale), "Buey");
}

}  // namespace
