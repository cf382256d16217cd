/*
 * Types codes into the key windows and checks that the two places where a key is kept, the rows of
 * teclas and the posicion of the article, tell the same story. The fixture reads both back as
 * short strings, so one comparison covers a whole layout. The tests go from placing, moving and
 * refusing articles, through scales with keys of their own and positions without a row, to a
 * locked database, a full disk and a process killed in the middle of its work.
 */
#include "ui/masterdata/keyboards/keyboards.h"

#include <QThread>

#include "core/settings/preferencias.h"
#include "core/shop/modotextos.h"
#include "tests/support/smalldisk.h"
#include "tests/ui/masterdata/keyshop.h"

namespace {

class Keyboards : public KeyShop {
  protected:
    // The first field is ? for a key of the counter and the scale's number for a key that a scale
    // has of its own.
    QString liveKeys() const {
        return rows(
            "select numero_eqp,codi_tec,codigo from teclas where borrado=0 order by numero_eqp,codi_tec");
    }
    QString placed() const {
        return rows("select codigo,posicion from articulo where posicion<>0 or onkey<>0 order by codigo");
    }
};

// Keys count from 1 but the boxes from 0, so key 7 is TxtTecla(6).
QString onBox(Window& window, int key) { return window.text("TxtTecla", key - 1).text(); }

TEST_F(Keyboards, AnArticleIsPlacedMovedAndReplaced) {
    shop.execute("update articulo set tran_plu='*'");
    Window& window = opened<FrmTeclas2T>();
    EXPECT_EQ(window.combo("CmbTabla").text(), "12-QUESOS");
    // Three Enters and three Tabs go from key 1 to key 7. The last Enter stores 123 there and
    // moves on to key 8.
    keys("\n\n\n\t\t\t123\n");
    EXPECT_EQ(focusName(), "TxtTecla(7)");
    EXPECT_EQ(rows("select "
                   "codi_ident,secc_maqui,numero_eqp,tabla,codi_tec,plu,desc_plu,tran_tecKD40,prog_tec,tran_"
                   "tec from teclas"),
              "1|1|?|12|7|3|QUESO MANCHEGO CURADO 123|1|VEKTA|-");
    // An article has one place in a table: typing 123 on key 9 takes it off key 7.
    keys("\n123\t");
    EXPECT_EQ(onBox(window, 7), "");
    EXPECT_EQ(placed(), "123|9");
    onKey(window, 9, "121\n");
    onKey(window, 7, "122");
    // No Enter was pressed after 122, so this shows that leaving by Escape still stores what was
    // typed.
    press(*QApplication::focusWidget(), Qt::Key_Escape);
    EXPECT_EQ(liveKeys(), "?|7|122 / ?|9|121");
    EXPECT_EQ(placed(), "121|9 / 122|7");
    // Deleted rows would count here too: four placements on two keys leave no more than two rows.
    EXPECT_EQ(rows("select count(*) from teclas"), "2");
    // Article 123 is marked as changed although it has no key any more, because it lost one.
    EXPECT_EQ(rows("select codigo from articulo where tran_plu<>'*'"), "121 / 122 / 123");
}

TEST_F(Keyboards, ARefusalIsToldAndChangesNothing) {
    shop.execute("update articulo set borrado=-1 where codigo=124");
    Window& window = opened<FrmTeclas2T>();
    keys("121\n");
    const QString unknown = LeerTextoIdioma(Txt::NoExisteCodigoArticulo);
    // In turn a code that doesn't exist, one that is deleted, and one of family 13 while the table
    // is family 12.
    for (const auto& [code, why] : {std::pair<QString, QString>{"999", unknown},
                                    {"124", unknown},
                                    {"135", "El artículo es de otra familia"}}) {
        onKey(window, 1, code + '\n');
        EXPECT_EQ(window.label("LblInfo").text(), why);
        // The refused code stays selected, so the next typing replaces it, and Tab brings back the
        // stored 121.
        EXPECT_EQ(window.text("TxtTecla", 0).selectedText(), code);
        keys("\t");
        EXPECT_EQ(onBox(window, 1), "121");
    }
    onKey(window, 1, "1.22");  // no number
    press(*QApplication::focusWidget(), Qt::Key_Escape);
    EXPECT_EQ(liveKeys(), "?|1|121");
    EXPECT_EQ(placed(), "121|1");
}

TEST_F(Keyboards, ABoundUserLaysOutOnlyTheOwnCounter) {
    shop.execute("insert into seccion(codi_ident,secc_maqui,enviardatos) values(2,2,'GA')");
    shop.execute("update articulo set codi_ident=2 where codigo=122");
    Parametros.UsuariosActivos = true;
    UsuarioActual.SeccionUsuario = 2;
    Window& window = opened<FrmTeclas2T>();
    EXPECT_EQ(window.combo("CmbDestino").count(), 1);
    // 121 belongs to counter 1 and is refused. Focus stays on the first key, which is why 122 ends
    // up on key 1 and not on key 2.
    keys("121\n122\n");
    EXPECT_EQ(rows("select codi_ident,codi_tec,codigo from teclas"), "2|1|122");
}

TEST_F(Keyboards, AScaleShowsItsCountersKeysUntilItHasItsOwn) {
    Window& window = opened<FrmTeclas2T>();
    keys("121\n122\n");
    click(window.option("OptBalanza"));
    // From here on the boxes show and take PLUs: 121 reads 1 and 122 reads 2.
    click(window.option("OptPlu"));
    window.combo("CmbDestino").setText("2");
    const auto shown = [&]() -> QString {
        return onBox(window, 1) + '|' + onBox(window, 2) + '|' + onBox(window, 4);
    };
    EXPECT_EQ(shown(), "1|2|");
    // Article 121 now sits on key 4 of scale 2, so that scale no longer shows it on key 1, while
    // key 2 still comes from the counter.
    onKey(window, 4, "1\n");
    EXPECT_EQ(shown(), "|2|1");
    shop.execute("update teclas set tran_tec='*'");
    // Typing 0 empties the scale's own key, and the counter's 121 appears on key 1 again.
    onKey(window, 4, "0\n");
    EXPECT_EQ(shown(), "1|2|");
    EXPECT_EQ(liveKeys(), "?|1|121 / ?|2|122");
    EXPECT_EQ(placed(), "121|1 / 122|2");
    // All marks were set to '*' before, so this tells which live row the emptying has touched:
    // that of 121, not that of 122.
    EXPECT_EQ(rows("select codigo from teclas where borrado=0 and tran_tec='-'"), "121");
    onKey(window, 1, "3\n");
    EXPECT_EQ(liveKeys(), "?|2|122 / 2|1|123");
    EXPECT_EQ(placed(), "122|2 / 123|1");

    closeWindows();
    EXPECT_EQ(LeerPreferencia("TECLAS", 1), "11056");
    // The options chosen in one window type are taken up by the other.
    Window& again = opened<FrmTeclas2TE>();
    EXPECT_TRUE(again.option("OptPlu").isChecked() && again.option("OptBalanza").isChecked());
    shop.execute("delete from seccion");  // the first scale outlasts its counter
    EXPECT_EQ(LeerTeclas({{.equipo = 2}, 12}, 1, 9).size(), 2);
}

TEST_F(Keyboards, APositionWithoutARowIsAKeyOnItsPage) {
    shop.execute("update articulo set posicion=999,onkey=-1 where codigo in (122,123)");
    Window& window = opened<FrmTeclas2T>();
    window.combo("CmbTeclas").setText("28");
    while (window.button("CmdSiguiente").isEnabled()) window.button("CmdSiguiente").press();
    // With 28 keys to a page, 35 pages end at key 980, so key 999 is the 19th box of the next
    // page. The box after it would be key 1000 and is hidden.
    EXPECT_EQ(onBox(window, 19), "122");
    EXPECT_FALSE(window.text("TxtTecla", 19).isVisible());
    onKey(window, 19, "121");
    window.close();
    // Both articles claimed position 999. Only the one on show, 122, gives way to 121.
    EXPECT_EQ(placed(), "121|999 / 123|999");
}

TEST_F(Keyboards, TheKeyOrderGoesByPositions) {
    placeMarker(path("test.tst"));
    shop.execute("update articulo set posicion=plu where codi_fam=12");
    for (const QString table : {"12-QUESOS", "12"}) {
        Window& window = opened<FrmOrdTec>();
        EXPECT_EQ(window.combo("CmbTabla").text(), table);
        keys("3\n");
        // PLU 3 goes to the first position and 121, which stood there, loses its place. The others
        // don't move up. The second round finds 123 already first and ends the same.
        EXPECT_EQ(placed(), "122|2 / 123|1 / 124|4");
        EXPECT_EQ(onBox(window, 1) + onBox(window, 2) + onBox(window, 3), "32");
        closeWindows();
        // A familias row without a name makes the second round show the bare number 12.
        shop.execute("insert into familias(codi_ident,secc_maqui,codi_fam) values(1,1,12)");
    }
    EXPECT_EQ(LeerPreferencia("TECLAS", 1), "10056");
}

// The base order matters: the small disk is set up before KeyShop's constructor fills the tables.
class KeyboardsOnABadDay : public OnSmallDisk, public Keyboards {};

TEST_F(KeyboardsOnABadDay, AFailedStoreIsToldAndShowsNoKey) {
    Window& window = opened<FrmTeclas2T>();
    whileHeld([&] { keys("121\t"); });
    EXPECT_NE(told(), "");
    // A failed store keeps the focus on its key, so a plain Enter can try again.
    EXPECT_EQ(focusName(), "TxtTecla(0)");
    disk.fill();
    keys("\n");
    EXPECT_NE(told(), "");
    EXPECT_EQ(onBox(window, 1), "121");
    // The typed code may stay in the box, but an empty name shows that nothing is stored under it.
    EXPECT_EQ(window.label("LblNombre", 0).text(), "");
    EXPECT_EQ(liveKeys() + placed(), "");
    disk.makeRoom();
    keys("\n");
    EXPECT_EQ(liveKeys(), "?|1|121");
}

TEST_F(Keyboards, RowsAndPositionsAgreeAfterAKill) {
    for (int round = 1; round <= 10; ++round) {
        OtherProgram placer([&](auto ready) {
            for (int n = 0;; ++n) {
                // Four articles take turns on three keys, so the placements keep moving and
                // replacing one another.
                PonerEnTecla({{.mostrador = 1}, 12}, n % 3 + 1, 121 + n % 4, false);
                if (n == 3) ready();
            }
        });
        // The delay grows from 0.7 to 7 milliseconds, so each round kills the placer at another
        // point of its work.
        QThread::usleep(round * 700);
        placer.stop();
        EXPECT_EQ(rows("select codigo,codi_tec from teclas where borrado=0 order by codigo"), placed());
    }
}

}  // namespace
