/*
 * Runs command-line jobs inside the test process and checks what they leave behind: exit status,
 * marker file, shop database, scale and log. The fixture puts one argument into the global Estado
 * and lets ProcesarLineaComandos work; a job ends by throwing ProgramEnded, which takes the place
 * of the exit of the process. The scale remembers what earlier jobs collected or sent, so the
 * order of the steps within a test matters.
 */
#include "admin/users/cuentas.h"
#include "admin/users/usuarios.h"
#include "automation/commands/definiciones.h"
#include "automation/jobs/puertas.h"
#include "automation/jobs/trabajo.h"
#include "core/settings/ficheroparametros.h"
#include "core/shop/ficheros.h"
#include "core/shop/pendientes.h"
#include "platform/files/textfile.h"
#include "tests/automation/marcas.h"
#include "tests/support/besidescale.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"

// Jobs as the start of the program runs them, beside a scale that has sold for two days.
class Trabajos : public BesideScale {
  protected:
    Trabajos() {
        // The doors are global, and a test may hang a lambda there that refers to its own local
        // variables. They are emptied here so that none outlives its test.
        PuertasTrabajo = {};
        GuardarParametros();
        EscribirComandosDefecto();
        atScale({"bench", "reload"});
    }

    // The exit status of the program; -1 when it goes on to its main window.
    int trabajo(const QString& linea) {
        Estado.LineaComandos = {linea};
        person.logged.clear();
        // Nobody is there for the length of this call only; the scope ends both on the plain
        // return and on the exception.
        const AttendanceScope job(Attendance::Nobody);
        try {
            ProcesarLineaComandos();
            return -1;
        } catch (const ProgramEnded& end) {
            return end.status;
        }
    }
    QString registro() const { return readText(path("logtessel.txt")); }

    // Members are built before the body of the constructor, so the shop exists before the
    // parameters and commands are written.
    const Database shop = makeShop();
};

TEST_F(Trabajos, CollectAndLeaveTheirMark) {
    EXPECT_EQ(trabajo("/01PEEKTOT"), 0);
    EXPECT_EQ(marcas(), "recok.dat");
    EXPECT_EQ(content(shop, "select count(*) from cabecera"), "31");

    // Offered again, they are not added twice.
    EXPECT_EQ(trabajo("/01 NULCAP03/03/202602/03/2026"), 0);
    EXPECT_EQ(marcas(), "");
    // The 31 tickets collected before are free again, and with the parked one that makes 32. The
    // next collection takes the 31 and adds none of them twice to the shop.
    EXPECT_EQ(enBalanza("select count(*) from htickets where captured=''"), "32");
    EXPECT_EQ(trabajo("/01PEEKTOT"), 0);
    EXPECT_EQ(enBalanza("select count(*) from htickets where captured=''"), "1");  // the parked one
    EXPECT_EQ(content(shop, "select count(*) from cabecera"), "31");
    // The two dates follow each other without a gap, day first. The second has 13 as its month and
    // is refused.
    EXPECT_EQ(trabajo("/01 NULCAP03/03/202602/13/2026"), 1);

    // Collected and then erased there.
    EXPECT_EQ(trabajo("/BORRATOT"), 0);
    // One letter means one row: the collected tickets are erased, and the parked one stays.
    EXPECT_EQ(enBalanza("select group_concat(status) from htickets"), "S");
}

TEST_F(Trabajos, TellThatTheDayHasNoBackup) {
    Parametros.BackupTrasTotales = true;
    // This folder is never made, so the backup fails after the totals have been collected. The
    // collection keeps its good mark, and only status 2 tells of the lack.
    Parametros.RutaBackup = path("no/disk");
    EXPECT_EQ(trabajo("/01SZ"), 2);
    EXPECT_EQ(marcas(), "recok.dat");
}

TEST_F(Trabajos, EndWithoutAMarkBesideInvoicing) {
    // Marcas is the global setting, while marcas() reads the marker files. With this link on,
    // neither job below leaves one.
    Marcas.EnlaceDervaline = true;
    EXPECT_EQ(trabajo("/01EZ"), 0);  // nothing there
    makeFolder(CarpetaTienda());
    replaceText(CarpetaTienda() + "/global.dat", "F001005002PAN");
    EXPECT_EQ(trabajo("/01EZ"), 2);  // and no articles to send
    EXPECT_EQ(marcas(), "");
}

TEST_F(Trabajos, ImportAndSendWhatTheShopLeaves) {
    makeFolder(path("etc"));
    // Both imports are noted as pending. Without a file one ends with 1 and the other with 0, but
    // the notes must go in both cases.
    for (const char* refused : {"/01GLOBAL", "/01FZ"}) AnotarPendiente({.que = refused});
    EXPECT_EQ(trabajo("/01GLOBAL"), 1);
    EXPECT_EQ(trabajo("/01FZ"), 0);
    EXPECT_TRUE(registro().contains("No hay ningún fichero que importar"));
    EXPECT_FALSE(hasMarker("pendientes.txt")) << "nothing is left to import";
    EXPECT_EQ(trabajo("/01GLOBAL2"), 2);  // but sent
    EXPECT_EQ(marcas(), "envok.dat");
    const QString counter = "0001      " + QString(21, u'A') + "0000", family = "F001005002PAN";
    replaceTextLines(path("global.dat"), {counter, family});
    EXPECT_EQ(trabajo("/01GLOBAL2"), 0);
    // In F001005002PAN the second group of three digits, 005, gives the code of the family, and
    // what follows the third is its name.
    EXPECT_EQ(enBalanza("select name from families where code=5"), "PAN");
    // One line that can't be read lowers the status to 2, though the two before it are the same
    // that gave 0.
    replaceTextLines(path("global.dat"), {counter, family, "Q0abc"});
    EXPECT_EQ(trabajo("/01GLOBAL"), 2);
}

TEST_F(Trabajos, ClearTheScaleBeforeTheMasterDataWhereAsked) {
    shop.execute(
        "insert into articulo(codigo,plu,codi_ident,secc_maqui,des_plu1,euros) values(7,7,1,1,'PAN',1.5)");
    placeMarker(path("machaca.bat"));
    makeFolder(scaleFile("home/dezazez/Pictures"));
    const QString vieja = scaleFile("home/dezazez/Pictures/vieja.png"),
                  otra = scaleFile("home/dezazez/Pictures/x.txt");
    placeMarker(vieja);
    placeMarker(otra);
    EXPECT_EQ(trabajo("/01UZ"), 0);
    // Only article 7 of the shop is left, so the items the scale held before were cleared. The 32
    // tickets are untouched.
    EXPECT_EQ(enBalanza("select group_concat(code) from items where code>0"), "7");
    EXPECT_EQ(enBalanza("select count(*) from htickets where captured=''"), "32");
    EXPECT_FALSE(isPlainFile(vieja));
    // Clearing takes the picture but spares a file of another kind in the same folder.
    EXPECT_TRUE(isPlainFile(otra));
    // The flag must fall with the job, or the next send would clear the scale as well.
    EXPECT_FALSE(Estado.BorrarAntesDeSubir);

    // What the master data did not bring back comes with the next changes.
    enBalanza("rename table families to former");
    EXPECT_EQ(trabajo("/01UZ"), 1);
    enBalanza("rename table former to families");
    // The send failed after the clearing, so the item is missing on the scale. It has to count as
    // unsent again, or /01TZ, which sends changes, would pass it over.
    EXPECT_EQ(enBalanza("select count(*) from items where code=7"), "0");
    EXPECT_EQ(trabajo("/01TZ"), 0);
    EXPECT_EQ(enBalanza("select count(*) from items where code=7"), "1");
}

TEST_F(Trabajos, FetchInventoryAndOrders) {
    enBalanza("update items set stock=0,inventory=0");
    enBalanza("update items set inventory=3.25 where code=104");
    enBalanza("delete from orders");
    enBalanza("delete from orderlines");
    enBalanza("insert into orders(id,kind,countercode,dattim,status) values(1,'R',1,now(),'C')");
    enBalanza("insert into orderlines(idorder,itemcode,quantity) values(1,106,2)");
    Parametros.BorrarInventarioRecogida = true;
    GuardarParametros();
    EXPECT_EQ(trabajo("/01INV"), 0);
    EXPECT_EQ(marcas(), "recok.dat");
    // The weight is written in thousandths without a separator: 3.25 becomes 00003250. The order
    // below counts pieces, so there 2 stays 00000002.
    EXPECT_EQ(readTextLines(path("inventario.txt")), QStringList("000104W00003250JAMÓN SERRANO CORTADO"));
    EXPECT_EQ(enBalanza("select inventory from items where code=104"), "0");
    // Fetching doesn't use the order up, and the file is written anew: the second round must give
    // the same single line.
    for (int vez = 0; vez < 2; ++vez) {
        EXPECT_EQ(trabajo("/01PED"), 0);
        EXPECT_EQ(readTextLines(path("pedido.txt")), QStringList("000106U00000002POLLO ASADO ENTERO"));
    }
    // A scale without the table of orders counts as one without orders, not as a failure.
    enBalanza("drop table orders");
    EXPECT_EQ(trabajo("/01PED"), 0);
    EXPECT_EQ(marcas(), "recok.dat");
}

TEST_F(Trabajos, FailTrulyAndLeaveNoOldMark) {
    atScale({"bench", "stop", "db"});
    // Jobs that need the stopped database are mixed with lines that can't be carried out at all,
    // such as one with an impossible date. The order matters: an empty mark after a job that left
    // one, as with /BORRATOT after /01INV, shows that the old mark was cleared.
    const struct {
        const char *linea, *marcas;
    } casos[] = {
        {"/01TZ", "enverr.dat"},
        {"/01IVAZ", "enverr.dat"},
        {"/01UPDATE", "enverr.dat"},
        {"/01PEEKTOT", "recerr.dat"},
        {"/01INV", "recerr.dat"},
        {"/BORRATOT", ""},
        {"/01NADA", ""},
        {"/01GLOBAL", ""},
        {"/BACKUP", ""},
        {"/TARAS", "enverr.dat"},
        {"/TI01", ""},
        {"/01BL010326000026", ""},
        {"TRANS005", ""},
        {"RESTORE192.168.1.5;reboot", ""},
        {"/TOTART", ""},
        {"/01TOTDAT231/02/26", ""},
    };
    for (const auto& caso : casos) {
        EXPECT_EQ(trabajo(caso.linea), 1) << caso.linea;
        EXPECT_EQ(marcas(), caso.marcas) << caso.linea;
    }
    atScale({"bench", "start", "db"});
    // With nobody there, a message would wait for an answer that never comes.
    EXPECT_TRUE(person.messages.isEmpty());
}

TEST_F(Trabajos, ErasesWhatTheSwitchesName) {
    shop.execute("insert into cabecera(typtic,nume) values('12','1'),('1','2')");
    shop.execute("insert into gtsecs(modo) values(12),(1)");
    shop.execute("insert into gthora(tiquet) values(1)");
    // Here the switch needs a blank after the shop's number; without it nothing is erased.
    EXPECT_EQ(trabajo("/01KILLTRA"), 1);
    EXPECT_EQ(trabajo("/01 KILLTRA"), 0);
    // Two answers in one text: "2" is the number of the ticket that stays and "1" the modo that
    // stays. The rows with 12 are gone from both tables.
    EXPECT_EQ(content(shop, "select nume from cabecera") + content(shop, "select modo from gtsecs"), "21");
    EXPECT_EQ(content(shop, "select count(*) from gthora"), "0");

    shop.execute("insert into articulo(codigo,tran_plu,borrado) values(5,'*',0)");
    EXPECT_EQ(trabajo("ARTKILL0"), 0);
    // ARTKILL0 keeps the article and empties its mark, so that it counts as unsent; ARTKILL1 below
    // deletes the row itself.
    EXPECT_EQ(content(shop, "select codigo,tran_plu from articulo"), "5|");
    EXPECT_EQ(trabajo("ARTKILL1"), 0);
    EXPECT_EQ(content(shop, "select codigo from articulo"), "");
}

TEST_F(Trabajos, LogInFirstWithUsersOn) {
    CrearUsuariosDefecto();
    Parametros.UsuariosActivos = true;
    GuardarParametros();
    EXPECT_EQ(trabajo("/01TZ"), 0);
    EXPECT_EQ(marcas(), "envok.dat");

    // Without rights.
    Usuario cuenta = CuentaComandos();
    // Saved with nothing but its name, the account still exists but has no rights.
    GuardarUsuario({.Nombre = cuenta.Nombre}, cuenta.Nombre);
    EXPECT_EQ(trabajo("/01TZ"), 1);
    EXPECT_EQ(marcas(), "enverr.dat");
    EXPECT_EQ(trabajo("/01PEEKTOT"), 1);

    // Without the account.
    BorrarUsuario(cuenta.Nombre);
    EXPECT_EQ(trabajo("/01PEEKTOT"), 1);
    EXPECT_EQ(marcas(), "recerr.dat");
    shop.execute("insert into gthora(tiquet) values(1)");
    EXPECT_EQ(trabajo("/KILLTRA"), 1);
    EXPECT_EQ(content(shop, "select count(*)>0 from gthora"), "1");
}

TEST_F(Trabajos, GoOnToTheMainWindowWhereTheirDefinitionSaysSo) {
    EXPECT_EQ(trabajo("/01T"), 0);  // there is none
    Areas.HayPrincipal = true;
    // The same line ended with 0 just before: a job goes on to the main window only where there is
    // one.
    EXPECT_EQ(trabajo("/01T"), -1);
    EXPECT_EQ(marcas(), "envok.dat");
    EXPECT_FALSE(Estado.ComandoEnCurso);
    // A start without a command also clears the mark that the last job left.
    Estado.LineaComandos.clear();
    ProcesarLineaComandos();
    EXPECT_EQ(marcas(), "");
}

TEST_F(Trabajos, OpenAnEditorForThePersonWhoIsThere) {
    QString abierta;
    // The lambda refers to local variables, so it may be called only while this test runs.
    PuertasTrabajo.EditarEn = [&](const QString& ventana) {
        abierta = ventana;
        // trabajo declares that nobody is there, but an editor needs a person, so this must have
        // been turned round before the door is called.
        EXPECT_FALSE(isUnattended());
        // The answer decides the status: true for FrmIVA gives 0, false for the other window gives
        // 1.
        return ventana == "FrmIVA";
    };
    EXPECT_EQ(trabajo("/TI01"), 0);
    EXPECT_EQ(abierta, "FrmIVA");
    placeMarker(path("test.tst"));
    EXPECT_EQ(trabajo("/TE01"), 1);
    EXPECT_EQ(abierta, "FrmOrdTec");
}
