/*
 * Drives the VAT rate window with real key presses and clicks and then checks the shop's tables,
 * not just what the window displays. The fixture gives it one stored rate, two families and four
 * articles that all begin with tipo_iva 0 and tran_plu '*', so whatever the window touches stands
 * out. The tests cover storing rates, giving a rate to a family, a user bound to one counter, and
 * a database that another program holds before or after the window has read it.
 */
#include "ui/masterdata/iva/iva.h"

#include "tests/support/heldshop.h"
#include "tests/support/languages.h"
#include "tests/support/shop.h"

class Iva : public InShop {
  protected:
    Iva() {
        speak(0);
        shop.execute("insert into iva(tipo,valor,descripcion) values(1,10.5,'Reducido')");
        shop.execute("insert into fam_code(codi_fam,txt_fam) values(5,'PAN'),(7,'CARNE')");
        // Article 1 falls into family 7 and articles 2 to 4 into family 5, which is where the
        // counts of 3 and 1 further down come from.
        for (int i = 1; i <= 4; ++i)
            shop.execute("insert into articulo(codigo,codi_fam,tipo_iva,tran_plu) values(?,?,0,'*')",
                         {i, i > 1 ? 5 : 7});
    }
    ~Iva() override {
        // Asking for the form gives a window even when none is loaded, so the check has to come
        // first. The wait lets the event loop finish what the unload leaves pending.
        if (isLoaded<FrmIVA>()) form<FrmIVA>().unload();
        QTest::qWait(1);
    }
};

TEST_F(Iva, ByKeyboardAlone) {
    FrmIVA& window = form<FrmIVA>();
    window.show();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window, 60000));
    EXPECT_EQ(window.text("Text1", 1).text(), "10,5");
    EXPECT_EQ(window.focusWidget(), &window.text("Text1", 1));
    // The first key replaces the selected 10,5, the point arrives as a comma and the x is refused,
    // which leaves 21,52.
    for (const char* keys : {"21.5", "x", "2"}) QTest::keyClicks(window.focusWidget(), keys);
    EXPECT_EQ(window.text("Text1", 1).text(), "21,52");
    press(*window.focusWidget(), Qt::Key_Return);
    QTest::keyClicks(window.focusWidget(), "Un nombre largo de 15");
    EXPECT_EQ(window.text("Text2", 1).text(), "Un nombre largo");

    click(window.button("Command1", 0));
    EXPECT_EQ(shop.value("select valor from iva where tipo=1 and tran_iva='-'"), Value(21.52));
    // There was one row before, so storing adds five, and the four rates left blank become null
    // rather than 0.
    EXPECT_EQ(shop.value("select count(*) from iva"), Value(6));
    EXPECT_EQ(shop.value("select group_concat(tipo) from iva where valor is null"), Value("2,3,4,5"));
    EXPECT_EQ(person.messages.last().text, "Dato Modificado");

    EXPECT_FALSE(window.button("Command2").isEnabled());
    click(window.get<OptionButton>("Option1", 2));
    EXPECT_EQ(window.text("Text1", 6).text(), "PAN");
    click(window.button("Command2"));
    EXPECT_EQ(shop.value("select count(*) from articulo where tipo_iva=2 and tran_plu='' and codi_fam=5"),
              Value(3));
    EXPECT_EQ(shop.value("select count(*) from articulo where tipo_iva=0 and tran_plu='*'"), Value(1));

    // A rate that was typed doesn't pass for stored.
    type(window.text("Text1", 1), "7");
    // Cleared so that the next count covers this click alone. It stores the typed 7 for tipo 1 as
    // well, hence two messages.
    person.messages.clear();
    click(window.button("Command2"));
    EXPECT_EQ(person.messages.size(), 2);
    EXPECT_EQ(shop.value("select valor from iva where tipo=1"), Value(7));
    window.combo("CmbFamilias").setEditText("12x");
    EXPECT_FALSE(window.button("Command2").isEnabled());
    press(window, Qt::Key_Escape);
    EXPECT_FALSE(isLoaded<FrmIVA>());
}

TEST_F(Iva, AUserBoundToACounterChangesOnlyItsArticles) {
    // Puts every article on the counter with its own number, so article 3 is the one live article
    // of counter 3.
    shop.execute("update articulo set codi_ident=codigo");
    shop.execute("insert into articulo(codigo,codi_fam,codi_ident,borrado,tran_plu) values(9,7,3,-1,'*')");
    Parametros.UsuariosActivos = true;
    UsuarioActual.SeccionUsuario = 3;
    FrmIVA& window = form<FrmIVA>();
    window.show();
    click(window.get<OptionButton>("Option1", 2));
    // Family 7 has just the deleted article 9 on counter 3 and so counts as empty, while family 5
    // has article 3 there.
    for (const auto& [family, told] : {std::pair("7", Txt::NoHayArticulos), {"5", Txt::DatoModificado}}) {
        window.combo("CmbFamilias").setEditText(family);
        click(window.button("Command2"));
        EXPECT_EQ(person.messages.takeLast().text, LeerTextoIdioma(told));
    }
    EXPECT_EQ(shop.value("select group_concat(codigo) from articulo where tipo_iva=2 or tran_plu=''"),
              Value("3"));
}

TEST_F(Iva, ALockedDatabaseIsTold) {
    FrmIVA& window = form<FrmIVA>();
    window.show();
    // Taken after the window has read its rates, so that the store is what meets the lock.
    const OtherProgram writer = holdShop(shop);
    click(window.button("Command1", 0));
    ASSERT_EQ(person.messages.size(), 1);
    EXPECT_EQ(person.messages[0].text, LeerTextoIdioma(Txt::BaseEnUso));
    EXPECT_EQ(shop.value("select count(*) from iva"), Value(1));
}

TEST_F(Iva, RatesThatCouldNotBeReadAreNotStored) {
    OtherProgram holder = holdShop(shop, "EXCLUSIVE");
    FrmIVA& window = form<FrmIVA>();
    window.show();
    EXPECT_FALSE(person.messages.isEmpty());
    // Released before the click: what keeps 10.5 in place is the failed reading, not a lock that
    // still stands.
    holder.stop();
    click(window.button("Command1", 0));
    EXPECT_EQ(shop.value("select valor from iva where tipo=1"), Value(10.5));
    window.unload();
    QTest::qWait(1);
    EXPECT_TRUE(form<FrmIVA>().button("Command1", 0).isEnabled());
}
