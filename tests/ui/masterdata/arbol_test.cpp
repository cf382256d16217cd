/*
 * Works the tree of counters and scales and the editors opened from its context menu, as a user at
 * the keyboard would. The fixture fills the tables first; a test then picks a node by its key,
 * triggers a menu item by its object name, types into the editor and compares the tree, the panel
 * and the stored rows. Keys are S with a counter number, M with a scale number, and "sistema" for
 * the root.
 */
#include "ui/masterdata/shop/arbol.h"

#include <QMenu>
#include <QTreeWidget>

#include "platform/files/textfile.h"
#include "tests/ui/masterdata/teclado.h"
#include "ui/masterdata/shop/balanza.h"
#include "ui/masterdata/shop/informacion.h"
#include "ui/masterdata/shop/mostrador.h"

namespace {

class ShopTree : public Editing {
  protected:
    ShopTree() {
        shop.execute(
            "insert into seccion(codi_ident,secc_maqui,nombre,enviardatos) "
            "values(5,15,'Pan','GA'),(3,3,'Carne','GA')");
        // Scale 7 has two rows of different models but must appear as one node, and scale 8 of
        // model 300 does not appear at all: the tree reads S3 M9 S5 M7.
        shop.execute(
            "insert into equipos(numero_eqp,codi_ident,secc_maqui,modelo,prog_eqp) values"
            "(7,5,15,1,'010.000.000.007'),(7,5,15,0,''),(8,5,15,300,''),(9,3,3,0,'')");
    }

    static QTreeWidget& tree() { return form<FrmSeccionyMaquina>().get<QTreeWidget>("Arbol"); }
    static QString panel() { return form<FrmSeccionyMaquina>().get<MemoBox>("info").text(); }
    static QString result() { return form<FrmSeccionyMaquina>().label("lblinfo2").text(); }

    // Walks the tree from top to bottom, so a scale follows its counter; mid(1) drops the root.
    static QString nodes() {
        QStringList all;
        for (QTreeWidgetItemIterator node(&tree()); *node; ++node)
            all << (*node)->data(0, Qt::UserRole).toString();
        return all.mid(1).join(' ');
    }

    // False: the node has no menu.
    static bool command(const QString& key, const char* item) {
        for (QTreeWidgetItemIterator node(&tree()); *node; ++node)
            if ((*node)->data(0, Qt::UserRole) == key) tree().setCurrentItem(*node);
        bool shown = false;
        QTimer user;
        user.callOnTimeout([&] {
            auto* menu = qobject_cast<QMenu*>(QApplication::activePopupWidget());
            // The exchange lets the first tick that finds a menu act and makes later ones return,
            // so the item is not pressed twice.
            if (!menu || std::exchange(shown, true)) return;
            menu->setActiveAction(menu->findChild<QAction*>(item));
            press(*menu, Qt::Key_Return);
        });
        user.start(1);
        // A menu event from the keyboard refers to the current node and needs no mouse position.
        QContextMenuEvent menuKey(QContextMenuEvent::Keyboard, {}, {});
        QApplication::sendEvent(&tree(), &menuKey);
        return shown;
    }
};

TEST_F(ShopTree, AScaleIsAddedChangedAndDeleted) {
    opened<FrmSeccionyMaquina>();
    EXPECT_EQ(nodes(), "S3 M9 S5 M7");
    command("S5", "mnuCreaBalanza");
    FrmBalanza& editor = form<FrmBalanza>();
    waitUntilActive(editor);
    EXPECT_GT(editor.combo("CmbEquipo").count(), 0);
    keys("9\n");
    EXPECT_EQ(told(), "La balanza 9 ya pertenece al mostrador 3");
    moveFocus(editor.combo("CmbEquipo"));
    keys("2\n1.2.3\n\n\n");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::IndiqueDireccionIp));
    keys("10.0.0.5:3306\nCaja\n\n");
    EXPECT_EQ(rows("select prog_eqp,modelo,secc_maqui from equipos where numero_eqp=2"),
              "010.000.000.005|0|15");
    EXPECT_EQ(nodes(), "S3 M9 S5 M7 M2");

    // A number that was refused keeps the window open, and Esc asks for nothing.
    type(editor.text("TxtDescripcion"), "Horno");
    // In the first round closing asks nothing, in the second it asks once, because a valid 4 was
    // typed before the refused 9. Either way the window stays open and keeps its text.
    for (const int questions : {0, 1}) {
        if (questions) type(editor.combo("CmbEquipo"), "4\t");  // and another one over that
        type(editor.combo("CmbEquipo"), "9");
        person.answers = {Answer::No};
        person.messages.clear();
        editor.close();
        EXPECT_EQ(told() + editor.text("TxtDescripcion").text(),
                  "La balanza 9 ya pertenece al mostrador 3Horno");
        EXPECT_EQ(person.messages.size(), questions);
        EXPECT_FALSE(editor.isUnloaded());
    }
    person.messages.clear();
    type(editor.combo("CmbEquipo"), "9");
    press(editor, Qt::Key_Escape);
    EXPECT_EQ(told(), "");
    EXPECT_FALSE(isLoaded<FrmBalanza>());

    command("M2", "mnuModificaBalanza");
    waitUntilActive(form<FrmBalanza>());
    // With articles and sellers present, a changed scale has to be sent its data, and the user is
    // told so.
    shop.execute("insert into articulo(codigo) values(1)");
    shop.execute("insert into vendedor(ident_vend) values(1)");
    keys("10.0.0.6\nHorno\n\n");
    EXPECT_TRUE(told().contains("«Envío de Base Maestra»"));
    EXPECT_FALSE(isLoaded<FrmBalanza>());
    EXPECT_EQ(result(), "Dato Modificado");
    EXPECT_EQ(panel(),
              "Balanza Weylo\n\n\"Horno\"\nNúmero de Balanza 2\nMostrador: 5\nSecc. Máq. 15\nDirección IP "
              "010.000.000.006");

    // The first No cancels. Yes and Ok belong to the attempt while the database is held, which
    // fails and changes nothing. The remaining two confirm the deletion of scale 2 and of scale 9.
    person.answers = {Answer::No, Answer::Yes, Answer::Ok, Answer::Yes, Answer::Yes};
    command("M2", "mnuEliminaBalanza");
    whileHeld([] { command("M2", "mnuEliminaBalanza"); });
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::BaseEnUso));
    EXPECT_EQ(result(), "Dato Modificado");
    command("M2", "mnuEliminaBalanza");
    EXPECT_EQ(result() + '|' + nodes() + '|' + panel(), "Dato Borrado|S3 M9 S5 M7|");
    // The row vanishes behind the tree's back. Deleting the stale node then reports nothing and
    // just brings the tree up to date.
    shop.execute("delete from equipos where numero_eqp=9");
    command("M9", "mnuEliminaBalanza");
    EXPECT_EQ(result() + '|' + nodes(), "|S3 S5 M7");
}

TEST_F(ShopTree, AnOlderLineNeedsNoAddressAndASectionThatIsServed) {
    Parametros.UsarLQ7 = Parametros.UsarKD40 = Parametros.UsarJ4J5 = true;
    form<FrmBalanza>().SeccionAsignada(5);
    ComboBox& kind = opened<FrmBalanza>().combo("CmbTipo");
    kind.setCurrentIndex(1);
    EXPECT_EQ(kind.text() + told(), "WEYLO");
    // A type that is not activated is refused and the box falls back to the former choice.
    kind.setCurrentIndex(2);
    EXPECT_EQ(kind.text() + told(), "WEYLO" + LeerTextoIdioma(Txt::TipoBalanzaNoActivado));
    kind.setCurrentIndex(3);
    keys("\n4\n\n\n");
    EXPECT_EQ(rows("select modelo,prog_eqp from equipos where numero_eqp=4"), "400|999.999.999.999");
}

TEST_F(ShopTree, ACounterIsEmptiedRenamedAndReplaced) {
    replaceText(path("plrm.txt"), " 05c:\\x \r\n");
    // Counter 5 has machine section 15. Emptying it must delete the keys of 15 and spare those of
    // 5, which shows that the machine section counts and not the counter number.
    shop.execute("insert into teclas(secc_maqui) values(15),(5)");
    opened<FrmSeccionyMaquina>();
    person.answers = {Answer::Yes};
    command("S5", "mnuEliminaMostrador");
    EXPECT_EQ(person.messages.takeLast().preset, Answer::No);
    EXPECT_EQ(nodes() + '|' + rows("select secc_maqui from teclas"), "S3 M9 S5 M7|5");

    command("S5", "mnuModificaMostrador");
    waitUntilActive(form<FrmMostrador2>());
    EXPECT_EQ(form<FrmMostrador2>().combo("CmbMostrador").text(), "005");
    // The path is read without the blanks around it and gains a closing backslash.
    EXPECT_EQ(form<FrmMostrador2>().text("TextPathSec").text(), "c:\\x\\");
    keys("Horno\n\n\n");
    EXPECT_EQ(nodes(), "S3 M9 S5 M7");
    EXPECT_TRUE(panel().startsWith("Mostrador\nHorno\n")) << qPrintable(panel());

    command("sistema", "mnuCreaSeccion");
    FrmMostrador2& editor = form<FrmMostrador2>();
    waitUntilActive(editor);
    keys("75\n\n\n\n");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::SeccionMayorDeSesenta));
    // Creating a counter replaces the whole tree, so No is preset. The check at the start of the
    // second round shows that No changed nothing; after Yes just counter 7 remains.
    for (const Answer answer : {Answer::No, Answer::Yes}) {
        EXPECT_EQ(nodes(), "S3 M9 S5 M7");
        person.answers = {answer};
        moveFocus(editor.combo("CmbMostrador"));
        keys("7\n\n\n\n");
        EXPECT_EQ(person.messages.takeLast().preset, Answer::No);
    }
    EXPECT_EQ(rows("select codi_ident,secc_maqui,enviardatos from seccion") + ' ' + nodes(), "7|7|GA S7");
    // The line of counter 5 outlives its counter, now in tidy form, and 07 is added.
    EXPECT_EQ(readText(path("plrm.txt")), "05c:\\x\\\r\n07\\\r\n");
    keys("7\n\n\n\n");
    EXPECT_EQ(editor.label("LblInfo2").text(), "Dato Modificado");
}

TEST_F(ShopTree, AZemoLabelCounterHasAnAddressOrASerialPort) {
    Parametros.UsarOrbelBX = true;
    Window& editor = opened<FrmMostrador2>();
    editor.combo("CmbEnviar").setCurrentIndex(3);
    // 70000 is above 65535, the highest port number, and is refused.
    keys("7\n\n\n\n\n10.0.0.5\n70000\n");
    EXPECT_EQ(told(), "PORT Error");
    person.answers = {Answer::Yes, Answer::Yes};
    keys("4001\n\n");
    EXPECT_EQ(rows("select sec_ip,multiple,com from seccion"), "010.000.000.005|4001|0");
    keys("8\n\n\n\n\n10.0.0.5\n4001");
    // Choosing a serial port wins over the address already typed: the address is stored empty and
    // the port as 0.
    editor.combo("CmbCOM").setCurrentIndex(2);
    click(editor.button("CmdAceptar"));
    EXPECT_EQ(rows("select sec_ip,multiple,com from seccion"), "|0|2");
}

TEST_F(ShopTree, AUserBoundToACounterSeesOnlyThatOne) {
    Parametros.UsuariosActivos = true;
    UsuarioActual.SeccionUsuario = 3;
    opened<FrmSeccionyMaquina>();
    EXPECT_EQ(nodes(), "S3 M9");
    // For a bound user the node offers no menu, so there is no way to delete even the own counter.
    EXPECT_FALSE(command("S3", "mnuEliminaMostrador"));
}

TEST_F(ShopTree, ThePanelTellsOfEachKindOfNode) {
    shop.execute(
        "insert into seccion(codi_ident,enviardatos,sec_ip,multiple,com) values"
        "(1,'ZEMOL','192.168.1.20',4001,0),(2,'ZEMOL','',0,2)");
    EXPECT_EQ(LineasInformacion("S1").last(), "IP : 192.168.1.20:4001");
    EXPECT_EQ(LineasInformacion("S2").last(), "RS-232 COM2");
    // Scale 7 has rows of models 1 and 0, and the panel describes it as the server.
    EXPECT_EQ(LineasInformacion("M7").first(), "Balanza Weylo (SRV)");
    EXPECT_TRUE(LineasInformacion("S4").isEmpty());
    Parametros.UsarKD40 = Parametros.UsarJ4J5 = Parametros.UsarLQ7 = true;
    // One of the six sections is for packing, which leaves 1 to 5 for sale and 6 for packing.
    Parametros.SeccionesJ4J5 = 1;
    Parametros.TipoLQ7 = Parametros.PuertoLQ7 = 3;
    EXPECT_EQ(LineasInformacion("sistema").join('|'),
              "Sistema||Balanzas Weylo - Ethernet|Concentrador J4/J5||5 Venta + 1 Envasado|Sección Venta|"
              "1,2,3,4,5 (max 599 PLUs)|Sección Envasado|6 (max 499 PLUs)|LQ7 LCD - RS-232 - COM 3");
}

}  // namespace
