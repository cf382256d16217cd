/*
 * Checks what the record editors store, refuse and keep: customers, families, sellers, countries,
 * beef records, scales and counters. A test opens a window, types a key and then the other boxes,
 * and compares the rows in the database with what the person was told. The number in the key box
 * decides which record a press works on, so many cases change it at an awkward moment. Several
 * tests also write to the database while a window is open.
 */
#include <QTreeWidget>

#include "core/window/cajaimagen.h"
#include "langqn/txt/core.h"
#include "langqn/txt/editors.h"
#include "platform/files/textfile.h"
#include "tests/support/smalldisk.h"
#include "tests/ui/masterdata/teclado.h"
#include "ui/masterdata/beef/fichas.h"
#include "ui/masterdata/beef/paises.h"
#include "ui/masterdata/beef/textos.h"
#include "ui/masterdata/customers/clientes.h"
#include "ui/masterdata/families/familias.h"
#include "ui/masterdata/families/fammos.h"
#include "ui/masterdata/sellers/vendedores.h"
#include "ui/masterdata/shop/balanza.h"
#include "ui/masterdata/shop/mostrador.h"

namespace {

// Joins the editors' fixture with a disk that can be filled up and given room again.
class AllEditors : public OnSmallDisk, public Editing {};

// Quotes of both kinds, an accented letter and a percent sign would show a value that was pasted
// unescaped into SQL or into a pattern.
const QString name = "l'\"ñ\" 5%";

TEST_F(AllEditors, KeepWhatWasTypedUntilTheShopTakesIt) {
    // Counter 3 is used near the end of the table, for the new scale and for the counter that gets
    // a name.
    shop.execute("insert into seccion(codi_ident,secc_maqui) values(3,3)");
    const struct {
        // Runs when the loop reaches the editor, so it can rely on rows stored by the editors
        // before it.
        std::function<Window&()> open;
        QString typed;  // up to the accept button
        const char* stored;
    } editors[] = {
        {opened<FrmClientes>, "8\n" + name + "\n\n\n\n\n", "select nom_cli from cliente"},
        {opened<FrmFamilias>, "12\n" + name + QString(14, u'\n'), "select txt_fam from fam_code"},
        {[&]() -> Window& {
             // Gives the family stored just before to department 1, where the seller is going to
             // be put.
             shop.execute("update fam_code set dpt1=-1");
             return opened<FrmVendedor2>();
         },
         "15\n" + name + "\n\n4\n\n", "select nombre from vendedor"},
        {opened<FrmPaises>, "76\n" + name + "\n", "select nombre from paises"},
        {opened<frmFichasVacuno>, "7\n" + name + QString(8, u'\n'), "select identificador from fichavacuno"},
        {opened<Form4>, "9\n" + name + "\nPan" + QString(40, u'\n'),
         "select identificador from fichavacuno where codigo='8'"},
        {[]() -> Window& {
             form<FrmBalanza>().SeccionAsignada(3);
             return opened<FrmBalanza>();
         },
         "2\n10.0.0.5\n\n" + name + "\n", "select descripcio from equipos"},
        {opened<FrmMostrador2>, "3\n" + name + "\n\n", "select nombre from seccion where nombre<>''"},
    };
    for (const auto& editor : editors) {
        SCOPED_TRACE(editor.stored);
        editor.open();
        keys(editor.typed);
        // The typed line breaks have led the focus to the accept button, so each further Enter
        // presses it.
        auto* accept = qobject_cast<Button*>(QApplication::focusWidget());
        // The same record is tried three times: with the database locked, with the disk full and
        // with nothing in the way. The first two leave no row, and nothing is typed again before
        // the third.
        whileHeld([] { keys("\n"); });
        EXPECT_EQ(told(), LeerTextoIdioma(Txt::BaseEnUso));
        disk.fill();
        keys("\n");
        disk.makeRoom();
        EXPECT_TRUE(told().contains(LeerTextoIdioma(Txt::DiscoLleno)));
        EXPECT_EQ(rows(editor.stored), "");
        keys("\n");
        EXPECT_EQ(told(), "");
        EXPECT_EQ(rows(editor.stored), name);
        // After a save the focus is back in the empty key box, and its list is no longer empty.
        auto* keyBox = qobject_cast<ComboBox*>(QApplication::focusWidget());
        ASSERT_TRUE(keyBox && keyBox->text().isEmpty() && keyBox->count() > 0);

        // Another number over a shown record makes no copy, whose boxes would be empty.
        keys(editor.typed.section(u'\n', 0, 0) + "\n");
        type(*keyBox, "5");
        // The second press must be refused like the first; the message does not count as consent.
        for (int press = 0; press < 2; ++press) {
            accept->press();
            EXPECT_EQ(told(), LeerTextoIdioma(Txt::PrimeroLaClave));
        }
        // Some lists pad their numbers, so 5 is looked for as "005" too.
        EXPECT_FALSE(keyBox->findText("5") >= 0 || keyBox->findText("005") >= 0);
        closeWindows();
    }
}

TEST_F(Editing, ACustomerIsAddedChangedAndDeleted) {
    Window& window = opened<FrmClientes>();
    const Label& result = window.label("LblInfo");
    // The x is not accepted in the number. The tabs pass over boxes that stay empty until the
    // discount is reached.
    keys("8x\nAna\nCalle\nVilla\nB1\n08001\t\t\t\t\t\t2.5\n\n");
    EXPECT_EQ(rows("select cod_cli,nom_cli,data1,data3,data4,discount,tran_cli from cliente"),
              "8|Ana|Calle|B1|08001|2.5|-");
    EXPECT_EQ(result.text(), "Dato Guardado");
    EXPECT_EQ(window.text("TxtNombre").text() + window.text("MaskDescuento").text(), "");

    // The window does not write this column, so the change of name below must leave it as it is.
    shop.execute("update cliente set factura=-1");
    keys("8\nEva");
    EXPECT_EQ(window.label("LblInfo2").text() + result.text(), "Dato Existente");
    moveFocus(window.combo("CmbCodigo"));  // and leaving it again wipes nothing
    click(window.button("Command1", 0));
    EXPECT_EQ(rows("select nom_cli,discount,factura from cliente"), "Eva|2.5|-1");
    EXPECT_EQ(result.text(), "Dato Modificado");

    // Zero and an empty box both count as no number, for saving as well as for deleting.
    for (const char* code : {"0", "\b"}) {
        keys(code);
        click(window.button("Command1", 0));
        click(window.button("Command1", 1));
        moveFocus(window.combo("CmbCodigo"));
        EXPECT_EQ(told() + result.text(), LeerTextoIdioma(Txt::IndiqueCodigo));
    }
    keys("8");
    // The number was typed without Enter; the click on the delete button makes it count. The row
    // stays and is marked.
    click(window.button("Command1", 1));
    EXPECT_EQ(rows("select borrado from cliente"), "-1");
    EXPECT_EQ(result.text(), "Dato Borrado");
    EXPECT_EQ(window.text("TxtNombre").text(), "");
}

// Only the boxes that the person changed are written, so a value stored by somebody else in the
// meantime is not replaced by the older one on the screen.
TEST_F(Editing, WhatThePersonHasNotTouchedKeepsWhatOthersStored) {
    shop.execute("insert into cliente(cod_cli,nom_cli,data1) values(8,'Eva','Calle')");
    shop.execute("insert into fam_code(codi_fam,txt_fam,visible,dpt1,[index]) values(5,'PAN',0,0,1)");
    const QString street(250, u'x');
    const struct {
        std::function<Window&()> open;
        // The update ends inside an open quote. The loop adds the value and the closing quote.
        const char *typed, *meanwhile, *accept;
        int index;
        const char* stored;
        QString expected;
    } cases[] = {
        {opened<FrmClientes>, "8\nAna", "update cliente set data1='", "Command1", 0,
         "select nom_cli,data1 from cliente", "Ana|" + street},
        {opened<FrmFamilias>, "5\nBOLLOS", "update fam_code set dpt1=-1,visible=-1,etiqueta='", "Command1",
         -1, "select txt_fam,etiqueta,visible,dpt1 from fam_code", "BOLLOS|" + street.left(20) + "|-1|-1"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.stored);
        Window& window = one.open();
        keys(one.typed);
        // 250 characters for the customer's street, 20 for the family's label. The index tells the
        // two cases apart.
        shop.execute(one.meanwhile + street.left(one.index == 0 ? 250 : 20) + "'");
        click(window.button(one.accept, one.index));
        EXPECT_EQ(rows(one.stored), one.expected);
        closeWindows();
    }
}

TEST_F(Editing, APressThatWipesWhatWasTypedStoresNothing) {
    shop.execute("insert into cliente(cod_cli,nom_cli) values(8,'Eva'),(9,'Luis')");
    Window& window = opened<FrmClientes>();
    Button& add = window.button("Command1", 0);
    // Accepting makes the number count first, which loads the stored record over "Ana". The press
    // then stores nothing, since the person has not seen that record yet. The second pass takes 9,
    // so that a record is loaded again.
    for (const bool byMouse : {true, false}) {
        type(window.text("TxtNombre"), "Ana");
        type(window.combo("CmbCodigo"), byMouse ? "8" : "9");
        byMouse ? click(add) : add.press();
        EXPECT_EQ(told(), LeerTextoIdioma(Txt::PrimeroLaClave));
    }
    EXPECT_EQ(rows("select nom_cli from cliente"), "Eva / Luis");
}

TEST_F(Editing, ANewRecordKeepsWhatWasTypedWhenItsNumberIsCorrected) {
    Window& window = opened<FrmClientes>();
    keys("8\nAna");
    // Nothing was stored under 8 yet, so the typed name simply moves to 7.
    type(window.combo("CmbCodigo"), "7");
    click(window.button("Command1", 0));
    EXPECT_EQ(rows("select cod_cli,nom_cli from cliente"), "7|Ana");

    // Or its first one, over the boxes of a stored record that has just been changed.
    keys("7\nEva");
    click(window.button("Command1", 0));
    // Record 7 is on the screen with a changed name, and 9 does not exist. The name goes to a new
    // 9 while 7 remains Eva.
    type(window.text("TxtNombre"), "Luis");
    type(window.combo("CmbCodigo"), "9");
    click(window.button("Command1", 0));
    EXPECT_EQ(rows("select cod_cli,nom_cli from cliente"), "7|Eva / 9|Luis");

    // Also if the window is left behind the number.
    type(window.text("TxtNombre"), "Rosa");
    type(window.combo("CmbCodigo"), "5");
    // The third button leaves the window, which asks whether to save. Yes stores the name under
    // the 5 that was typed last.
    person.answers = {Answer::Yes};
    click(window.button("Command1", 2));
    EXPECT_EQ(rows("select cod_cli,nom_cli from cliente where cod_cli=5"), "5|Rosa");
}

TEST_F(Editing, WhoeverGoesBackToARecordDoesNotDeleteIt) {
    shop.execute("insert into cliente(cod_cli,borrado) values(8,0),(9,0)");
    Window& window = opened<FrmClientes>();
    keys("8\nAna");
    // The boxes show 8 with a change while the number already says 9. Delete asks first, and after
    // Cancel neither of them is deleted.
    type(window.combo("CmbCodigo"), "9");
    person.answers = {Answer::Cancel};
    window.button("Command1", 1).press();
    EXPECT_EQ(rows("select borrado from cliente"), "0 / 0");
    EXPECT_EQ(focusName(), "CmbCodigo");
}

TEST_F(Editing, YesStoresNoWrongNumber) {
    shop.execute("insert into cliente(cod_cli,discount) values(8,2)");
    Window& window = opened<FrmClientes>();
    keys("8\n");
    // Not a number, so Yes cannot be carried out. The window stays open and the old discount is
    // kept.
    type(window.text("MaskDescuento"), "1,5,5");
    person.answers = {Answer::Yes};
    window.close();
    EXPECT_FALSE(window.isUnloaded());
    EXPECT_EQ(rows("select discount from cliente"), "2");
}

TEST_F(Editing, AFamilyKeepsWhatTheWindowDoesNotShow) {
    shop.execute("insert into seccion(codi_ident) values(6),(4)");
    shop.execute(
        "insert into "
        "fam_code(codi_fam,txt_fam,[index],posicion,codi_ident,secc_maqui,dpto,imagen,etiqueta,istraza,"
        "visible,visible1)"
        " values(5,'PAN',2,2,6,7,8,'falta.png','e.xml',-1,-1,-1)");
    Window& window = opened<FrmFamilias>();
    EXPECT_EQ(window.text("Text1").text(), "PAN");
    click(window.button("Command5", 0));
    // Three clicks end with the box ticked. Check3(1) shows the opposite each time, and both
    // visible columns are stored as 0.
    for (const bool hidden : {true, false, true}) {
        click(window.check("Check2", 0));
        EXPECT_EQ(window.check("Check3", 1).isChecked(), !hidden);
    }
    click(window.button("Command1"));
    // The counter, the department, the picture and the other values not touched here come back as
    // they were inserted.
    EXPECT_EQ(
        rows(
            "select codi_ident,secc_maqui,dpto,imagen,etiqueta,istraza,visible,visible1,dpt10 from fam_code"),
        "6|7|8|falta.png|e.xml|-1|0|0|-1");

    keys("5\n");
    moveFocus(window.combo("CmbFamilias"));
    // A new number right after a loaded family must not inherit its values. Family 12 gets a
    // default name, place 3 behind the existing 2, counter 4 although 6 was inserted first, and no
    // picture.
    keys("12\n");
    click(window.button("Command1"));
    EXPECT_EQ(
        rows("select txt_fam,[index],posicion,codi_ident,dpto,imagen,dpt10 from fam_code where codi_fam=12"),
        "Familia 12|3|3|4|4||0");
    click(window.button("Command1"));
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::IndiqueCodigoFamilia));

    // The tick takes effect at once, in the marker file and in the flag in memory, without the
    // accept button.
    for (const bool ticked : {true, false}) {
        click(window.check("ChkNoImpFam"));
        EXPECT_EQ(hasMarker("noimpfam.txt"), ticked);
        EXPECT_EQ(Marcas.NoImportarFamilias, ticked);
    }
}

TEST_F(Editing, AFamilyWithArticlesIsDeletedOnlyAfterYes) {
    shop.execute("insert into fam_code(codi_fam,posicion) values(12,3)");
    shop.execute("insert into articulo(codigo,codi_fam) values(1,12),(2,13)");
    Window& window = opened<FrmFamilias>();
    // No answer has been prepared, and the family keeps its place.
    click(window.button("Command3"));
    EXPECT_EQ(rows("select posicion from fam_code"), "3");
    person.answers = {Answer::Yes};
    window.button("Command4").click();
    // The second window lists the same families and must lose the deleted one without being opened
    // again.
    ComboBox& beside = form<FrmFamMos>().combo("CmbFamilias");
    EXPECT_EQ(beside.count(), 1);
    click(window.button("Command3"));
    EXPECT_EQ(told(), "OK");
    EXPECT_EQ(beside.count(), 0);
    // The family's row remains with place 1525. Article 1 belonged to it and is marked; article 2,
    // of family 13, is not.
    EXPECT_EQ(rows("select posicion from fam_code") + ' ' + rows("select borrado from articulo"),
              "1525 -1 / 0");
    EXPECT_EQ(window.combo("CmbFamilias").count(), 0);
    // Closing the families window takes the one beside it along.
    window.unload();
    EXPECT_FALSE(isLoaded<FrmFamMos>());
}

TEST_F(Editing, WhoHasACounterDeletesNoArticlesOfOthersWithTheirFamily) {
    Parametros.UsuariosActivos = true;
    UsuarioActual.SeccionUsuario = 2;
    shop.execute("insert into fam_code(codi_fam,posicion) values(12,3)");
    shop.execute("insert into articulo(codigo,codi_fam,codi_ident,borrado) values(1,12,2,0),(2,12,3,0)");
    Window& window = opened<FrmFamilias>();
    // Article 2 belongs to counter 3, not to the person's counter 2. The whole deletion is
    // refused, so not even article 1 is marked.
    click(window.button("Command3"));
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::SinPermiso));
    EXPECT_EQ(rows("select borrado from articulo"), "0 / 0");
    // Once the other counter's article is deleted already, it no longer stands in the way.
    shop.execute("update articulo set borrado=-1 where codigo=2");
    person.answers = {Answer::Yes};
    click(window.button("Command3"));
    EXPECT_EQ(rows("select borrado from articulo"), "-1 / -1");
}

TEST_F(Editing, TheCountersOfAFamilyAreShownWithItsPlace) {
    shop.execute("insert into seccion(codi_ident,nombre) values(3,'Carne'),(5,'Pan 12')");
    shop.execute("insert into fam_code(codi_fam,txt_fam,posicion) values(12,'AVES',3)");
    shop.execute("insert into familias(codi_fam,codi_ident,secc_maqui,[index]) values(12,3,3,4)");
    Window& window = opened<FrmFamMos>();
    auto& counters = window.get<ListBox>("List1");
    // The place shown is the 4 from familias, the counter's own, and not the 3 in fam_code.
    // Counter 5 has a 12 in its name but is not ticked for family 12.
    EXPECT_EQ(counters.item(0)->text(), "3    - Carne Pos.:0004");
    EXPECT_TRUE(counters.isTicked(0) && !counters.isTicked(1));
    // Enter without a selected line must do no harm; only the next one, with a line, has a counter
    // to work on.
    press(window.text("TxtOrden"), Qt::Key_Return);  // no line is current
    counters.setCurrentRow(0);
    press(window.text("TxtOrden"), Qt::Key_Return);
    EXPECT_EQ(window.get<QTreeWidget>("Arbol").topLevelItem(0)->child(0)->text(0), "Familia:12  Pos.:4");
    EXPECT_EQ(rows("select txt_fam from fam_code") + told(), "AVES");
    moveFocus(window.text("TxtOrden"));
    // An invalid place does not hold the window back: it closes without a message.
    keys("1,5");  // no number
    click(window.button("Command2"));
    EXPECT_EQ(told(), "");
    EXPECT_FALSE(window.isVisible());
}

TEST_F(Editing, ASellersPictureAndOddKeyStayWithThatSeller) {
    shop.execute(
        "insert into vendedor(ident_vend,nombre,dpto,tec_vend,imagen) values(3,'Eva',12,95,'eva.png')");
    Window& window = opened<FrmVendedor2>();
    EXPECT_EQ(window.combo("CmbTecla").text(), "95");
    // Seller 3 is saved untouched. The key 95 and the picture must survive that, and the new
    // seller 15 must not take over the picture.
    click(window.button("CmdAceptar"));
    keys("15\nLuis\n2\n4\n\n\n");
    EXPECT_EQ(rows("select ident_vend,dpto,tec_vend,imagen,tran_vend from vendedor order by 1"),
              "3|12|95|eva.png|- / 15|2|4||-");
    // From now on key 4 of department 7 is taken.
    shop.execute("insert into vendedor(ident_vend,dpto,tec_vend) values(20,7,4)");
    // He is still one seller, and goes to another's key only when somebody says so.
    for (const char* moved : {"5|4", "7|1"}) {
        keys("15\n");
        // Department 7 is passed on the way. Whoever ends in 5 keeps key 4, as it is free there;
        // whoever ends in 7 gets key 1 instead of the one seller 20 has.
        for (const QString& passed : {QString("7"), QString(moved).left(1)})
            window.combo("CmbMostrador").setText(passed);
        click(window.button("CmdAceptar"));
        EXPECT_EQ(rows("select dpto,tec_vend from vendedor where ident_vend=15"), moved);
    }
    keys("3");
    click(window.button("CmdBorrar"));
    EXPECT_EQ(rows("select ident_vend from vendedor where borrado=0"), "15 / 20");
}

TEST_F(Editing, ASellerWhoCannotSellIsTold) {
    shop.execute("insert into vendedor(ident_vend,nombre,dpto,tec_vend) values(7,'ANA',1,1),(8,'LUIS',1,2)");
    // The only family belongs to department 1, so department 2 has nothing to sell.
    shop.execute("insert into fam_code(codi_fam,dpt1) values(5,-1)");
    // The warnings do not prevent the save. Seller 8 takes key 1 although ANA has it, then ANA
    // moves to the free key 2, and her change to department 2 is stored as well.
    const std::tuple<const char*, int, const char*, QString> steps[] = {
        {"8", 1, "1", LeerTextoIdioma(Txt::MismaTecla).arg("7 ANA")},
        {"7", 1, "2", ""},  // exchanged
        {"7", 2, "2", LeerTextoIdioma(Txt::DepartamentoSinFamilias).arg(2)},
    };
    for (const auto& [number, department, key, expected] : steps) {
        Window& window = opened<FrmVendedor2>();
        keys(QString(number) + '\n');
        window.combo("CmbMostrador").setText(QString::number(department));
        window.combo("CmbTecla").setText(key);
        click(window.button("CmdAceptar"));
        EXPECT_EQ(told(), expected);
        closeWindows();
    }
    EXPECT_EQ(rows("select ident_vend,dpto,tec_vend from vendedor"), "7|2|2 / 8|1|1");
}

TEST_F(Editing, ANewSellerIsVisibleOnTheFirstFreeKey) {
    // Fills keys 1 to 90 of department 1 except 7, so that there is just one free key to find.
    shop.execute(
        "with recursive n(key) as (select 1 union all select key+1 from n where key<90)"
        " insert into vendedor(ident_vend,dpto,tec_vend) select 100+key,1,key from n where key<>7");
    Window& window = opened<FrmVendedor2>();
    keys("15\nLuis");
    click(window.button("CmdAceptar"));
    EXPECT_EQ(rows("select dpto,tec_vend,visible from vendedor where ident_vend=15"), "1|7|-1");
    // All 90 keys are taken now. The save stops at the key box, and the name typed before is still
    // there when department 2 offers key 1.
    keys("16\nEva");
    click(window.button("CmdAceptar"));
    EXPECT_EQ(focusName(), "CmbTecla");
    EXPECT_TRUE(window.label("LblInfo2").text().endsWith("Posi."));
    window.combo("CmbMostrador").setText("2");
    click(window.button("CmdAceptar"));
    EXPECT_EQ(rows("select nombre,dpto,tec_vend from vendedor where ident_vend=16"), "Eva|2|1");
}

}  // namespace
