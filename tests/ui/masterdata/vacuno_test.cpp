/*
 * Drives the beef record, country and text windows with keys and clicks, then compares the rows
 * they leave in the shop. The fixture reads the settings and seeds one live and one deleted
 * country before any window opens. A window that comes up over another is answered by work queued
 * with soon before the keys that bring it up.
 */
#include "core/settings/ficheroparametros.h"
#include "langqn/txt/editors.h"
#include "platform/forms/rowsbox.h"
#include "tests/ui/masterdata/teclado.h"
#include "ui/masterdata/beef/fichas.h"
#include "ui/masterdata/beef/paises.h"
#include "ui/masterdata/beef/textos.h"

namespace {

class Beef : public Editing {
  protected:
    Beef() {
        LeerParametros();
        shop.execute(
            "insert into paises(codigo,nombre,valor,tipo,borrado) values(724,'España','España',1,0),"
            "(250,'Francia','Francia',1,-1)");
    }
};

TEST_F(Beef, AnUnknownCountryIsNamedOnTheWay) {
    Window& window = opened<frmFichasVacuno>();
    keys("7\nES01\n\n\nL1\n");
    press(window.combo("Combo1", 0), Qt::Key_Down);
    soon([] {
        waitUntilActive(form<FrmPaises>());
        EXPECT_EQ(focusName(), "CmbNombre");
        keys("Brasil\n\n");
    });
    // Country 76 is not among the seeded ones, so this entry brings up the country window, where
    // the queued work types Brasil.
    keys("\n76\n");
    waitUntilActive(window);
    EXPECT_EQ(focusName(), "Combo1(2)");
    EXPECT_EQ(window.combo("Combo1", 1).text(), "76");
    EXPECT_EQ(rows("select nombre,tipo,modificado from paises where codigo=76"), "Brasil|1|0");
    // Closed without a name this time, so 9 is not kept and codsacrificio stays 0 in the stored
    // row.
    soon([] { form<FrmPaises>().close(); });
    keys("9\n");
    waitUntilActive(window);
    keys("\n\n");
    const QString stored =
        "select codigo,rsidespiece,lote,codnacimiento,valorpnacimiento,codcrianza,codsacrificio,modificado "
        "from fichavacuno";
    EXPECT_EQ(rows(stored), "7|0|L1|724|España|76|0|-1");
    // 007 has to reach the record stored as 7, not add a second row.
    keys("007\n");
    click(window.button("CmdAceptar"));
    EXPECT_EQ(rows(stored), "7|0|L1|724|España|76|0|-1");
    EXPECT_EQ(window.windowTitle(), "Dato Modificado");
}

TEST_F(Beef, AWrongDateLeavesTheBoxes) {
    Window& window = opened<frmFichasVacuno>();
    keys("7\nES01");
    TextBox& slaughtered = window.text("MaskD", 2);
    // 2005 is no leap year, while 290200 below is accepted as 2000-02-29. The rest are 31 April,
    // day 0, month 13 and an unfinished day.
    for (const char* wrong : {"29/02/05", "31/04/10", "00/05/10", "15/13/10", "1_/05/10"}) {
        slaughtered.setText(wrong);
        click(window.button("CmdAceptar"));
        EXPECT_EQ(told(), LeerTextoIdioma(Txt::FechaNoValida)) << wrong;
        EXPECT_EQ(focusName(), "MaskD(2)");
    }
    // The last refusal left the focus in MaskD(2), so these digits land there.
    keys("290200");
    click(window.button("CmdAceptar"));
    EXPECT_EQ(rows("select identificador,fecha_nac,fecha_sac from fichavacuno"),
              "ES01|2000-01-01|2000-02-29");
}

TEST_F(Beef, ADeletedRowNeverHidesTheLiveOne) {
    shop.execute("insert into fichavacuno(codigo,identificador) values('007','vieja')");
    Window& records = opened<frmFichasVacuno>();
    keys("7");
    click(records.button("CmdBorrar"));
    EXPECT_EQ(records.label("LblInfo").text(), LeerTextoIdioma(Txt::NuevoDato));
    // The first pass adds a live row beside the deleted one; the second must update it, so otra
    // replaces nueva and vieja stays as it was.
    for (const char* typed : {"7\nnueva", "7\notra"}) {
        keys(typed);
        click(records.button("CmdAceptar"));
    }
    closeWindows();
    Window& texts = opened<Form4>();
    // Texts are numbered one above the stored code: 8 reaches the row of code 7, as 1 reaches code
    // 0 in the next test.
    keys("8\n\nPan");
    click(texts.button("CmdAceptar"));
    EXPECT_EQ(rows("select identificador,texto00,borrado from fichavacuno"), "vieja|?|-1 / otra|Pan|0");

    // A live article that uses text 8 blocks its deletion; once the article is marked deleted, the
    // same click goes through.
    shop.execute("insert into articulo(codigo,nutri) values(1,8)");
    keys("8");
    click(texts.button("CmdBorrar"));
    EXPECT_TRUE(told().endsWith("Baja no permitida"));
    shop.execute("update articulo set borrado=-1");
    click(texts.button("CmdBorrar"));
    EXPECT_EQ(rows("select borrado from fichavacuno"), "-1 / -1");
}

TEST_F(Beef, TextsAreMarkedUpAndKeepTheirLineFeeds) {
    Window& window = opened<Form4>();
    for (const char* number : {"0", "32768"}) {
        keys(number);
        click(window.button("CmdAceptar"));
        EXPECT_EQ(told(), LeerTextoIdioma(Txt::NumeroEntradaNoValido));
    }
    keys("1\n\nPan de trigo");
    window.text("TxtTraza", 0).setCursorPosition(3);
    // With the cursor after Pan and nothing selected, the tags enclose the rest of the text. The
    // second click must not nest another pair.
    for (int twice = 0; twice < 2; ++twice) click(window.button("CmdU"));
    type(window.text("TxtTraza", 1), "AguaSal");
    window.text("TxtTraza", 1).setCursorPosition(4);
    click(window.button("CmdCR"));
    keys("-");
    type(window.text("TxtTraza", 2), "Soja, sal");
    window.text("TxtTraza", 2).setSelection(0, 4);
    click(window.button("CmdU"));
    keys("!");
    type(window.text("TxtTraza", 3), "Con ");
    // At the end of the text there is nothing to enclose, so what is typed next has to land
    // between the tags.
    click(window.button("CmdU"));
    keys("leche");
    click(window.button("CmdAceptar"));
    keys("1\n\n\n");
    press(*window.focusWidget(), Qt::Key_End);
    keys("!");
    click(window.button("CmdAceptar"));
    EXPECT_EQ(rows("select codigo,texto00,texto01,texto02,texto03,modificado from fichavacuno"),
              "0|Pan<b> de trigo</b>|Agua\n-Sal!|<b>Soja</b>!, sal|Con <b>leche</b>|-1");
}

TEST_F(Beef, ADeletedCountryIsTakenFromTheList) {
    Window& window = opened<FrmPaises>();
    keys("76\n\n\n");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::IndiqueNombrePais));
    keys("Brasil\n\n");
    auto& list = window.get<RowsBox>("Lista");
    EXPECT_EQ(list.cell(2, 1), "076");
    // Francia is only there as deleted. Accepting it adds a live row and leaves the deleted one in
    // place.
    list.chooseRow(1);
    click(window.button("CmdAceptar"));
    EXPECT_EQ(rows("select valor,borrado from paises where codigo=250"), "Francia|-1 / Francia|0");
}

}  // namespace
