/*
 * Drives end-of-day and related commands against a scale database and a shop database, and checks
 * that no sale is lost, doubled or brought back. The fixture Noche carries the shared state:
 * trabajo gives the exit status of a command, enBalanza and enTienda query the two databases, and
 * registro and marcas show what was reported. A typical test collects with /01PEEKTOT, upsets one
 * side, runs /01SZ and compares the tickets on both sides. The order matters, because what is
 * already stored in the shop decides what may be erased from the scale. Many tests then run /01SZ
 * again, to show that a repeat finishes the work without storing anything twice.
 */
#include "tests/automation/noche.h"

#include <sys/stat.h>
#include <unistd.h>

#include <QRegularExpression>

#include "admin/users/cuentas.h"
#include "admin/users/usuarios.h"
#include "database/master/general.h"
#include "platform/data/filecare.h"
#include "platform/link/scaledatabase.h"
#include "platform/text/records.h"
#include "scale/link/clave.h"
#include "tests/support/smalldisk.h"

namespace {

// Tickets the scale holds when a test begins; the counts below are derived from it, such as
// vendidos - 1 when one ticket cannot be stored.
constexpr int vendidos = 31;

// What happens between a collection and the end of the day.
struct Percance {
    // Also becomes the name of the test case, so it must be unique and made of letters, digits or
    // underscores.
    const char* nombre;
    const char* antes;    // on the scale, before the collection
    // A change made here leaves the scale different from what the shop has already stored.
    // LateLines adds a line to ticket 1 after the collection: the status is 2, that one ticket
    // stays on the scale and the shop keeps its 31.
    const char* despues;  // and after it
    // Runs on the shop after the collection. With the headers deleted there, the tickets must go
    // from the scale too and not come back: 0 and 0.
    const char* enTienda;
    // The status is 2 in the rows where one ticket stays on the scale and 0 where none does. If
    // that ticket was spoilt before the first collection, the shop has only 30; if it changed
    // later, 31.
    int estado, enLaBalanza, enLaTienda;  // afterwards; tickets
    // Text the log must contain. Left empty it asks for nothing, since any string contains the
    // empty one.
    const char* registro = "";
};
// Found by GoogleTest through the type's namespace; PrintToStringParamName uses it to name the
// cases.
void PrintTo(const Percance& percance, std::ostream* salida) { *salida << percance.nombre; }

// clang-format off
constexpr Percance percances[] = {
    {"Nothing", "", "", "", 0, 0, vendidos},
    {"LateLines", "", "insert into ltickets(idhticket,linenumber,netamount) values(1,9,5)", "", 2, 1, vendidos,
     "difiere"},
    {"LatePayment", "", "insert into paytickets(idhticket,paymethod,amount) values(1,2,50)", "", 2, 1, vendidos,
     "difiere"},
    {"OtherAmount", "", "update htickets set netamount=netamount+0.01 where id=1", "", 2, 1, vendidos, "difiere"},
    {"BrokenErase", "", "delete from ltickets where idhticket<9; delete from paytickets where idhticket<5", "",
     0, 0, vendidos},
    {"TwinOnAnotherCounter",
     "create temporary table t select * from htickets where id=1; update htickets join t set "
     "htickets.number=t.number,htickets.vendorcode=t.vendorcode,htickets.scalecode=t.scalecode,"
     "htickets.dattim=t.dattim,htickets.countercode=t.countercode+1 where htickets.id=2", "", "", 0, 0, vendidos},
    {"MoneyThatDoesNotFit", "update ltickets set netamount=1e300 where idhticket=1", "", "", 2, 1, vendidos - 1,
     "importe no válido"},
    {"NoDate", "update htickets set dattim=null where id=1", "", "", 2, 1, vendidos - 1, "fecha no válida"},
    {"MarkedByAnother", "update htickets set captured='*' where id=1", "", "", 2, 1, vendidos - 1, "NULCAP"},
    {"DeletedInTheConsole", "", "", "delete from cabecera", 0, 0, 0},
};
// clang-format on

class MalaNoche : public Noche, public testing::WithParamInterface<Percance> {};

// The same figures are expected from two nights in a row: the second must neither store a ticket
// twice nor erase the one that was held back.
TEST_P(MalaNoche, CostsNoSale) {
    const Percance& percance = GetParam();
    if (*percance.antes) enBalanza(percance.antes);
    // This collection has to lie between the two changes: it fixes what the shop knows before the
    // scale is altered again.
    trabajo("/01PEEKTOT");
    if (*percance.despues) enBalanza(percance.despues);
    if (*percance.enTienda) Database::open(Rutas.RutaBaseDatos).execute(percance.enTienda);
    for (int noche = 0; noche < 2; ++noche) {
        EXPECT_EQ(trabajo("/01SZ"), percance.estado);
        EXPECT_EQ(enBalanza("select count(*) from htickets").toInt(), percance.enLaBalanza);
        EXPECT_EQ(enTienda("select count(*) from cabecera").toInt(), percance.enLaTienda);
        EXPECT_TRUE(registro().contains(percance.registro)) << registro().toStdString();
    }
    // A receipt may remain only for a ticket that is still on the scale, so where enLaBalanza is 0
    // the table must be empty.
    EXPECT_LE(enTienda("select count(*) from recibos").toInt(), percance.enLaBalanza);
    // Keeps an amount such as 1e300 out of the sellers' totals. An empty table would fail as well:
    // its max is null, and the comparison then gives null instead of 1.
    EXPECT_EQ(enTienda("select max(pesetas)<1000 from gtvend"), "1");
}
INSTANTIATE_TEST_SUITE_P(Noche, MalaNoche, testing::ValuesIn(percances), testing::PrintToStringParamName());

// Two rounds: first the shop goes back to a copy made before the last 20 sales, then its file is
// deleted. Both times the sales had been collected already, so /01SZ must hold them on the scale
// until the command named in the log is run.
TEST_F(Noche, WithYesterdaysShopOrNoneTheSalesStayUntilAskedFor) {
    const char* const ventas = "select count(*),round(sum(importe),2) from cabecera";
    for (const bool conCopia : {true, false}) {
        ASSERT_EQ(trabajo("/01SZ"), 0);
        // Taken after the end of day has emptied the scale and before the new sales, so the copy
        // lacks exactly those 20 tickets.
        copyDatabase(Rutas.RutaBaseDatos, path("ayer.mdb"));
        atScale({"sell", "20"});
        // conCopia counts as 1 or 0, so the sales fall on 5 March in the first round and on 4
        // March in the second. The log is searched for the same day further down.
        enBalanza(u"update htickets set dattim='2026-03-0%1 10:00:00'"_qs.arg(4 + conCopia));
        ASSERT_EQ(trabajo("/01PEEKTOT"), 0);
        // Number and total of the sales with the 20 included; the restored shop must come back to
        // precisely this.
        const QString todas = enTienda(ventas);
        conCopia ? replaceDatabase(path("ayer.mdb"), Rutas.RutaBaseDatos)
                 : deleteDatabase(Rutas.RutaBaseDatos);

        EXPECT_EQ(trabajo("/01SZ"), 2);
        EXPECT_EQ(enBalanza("select count(*) from htickets"), "20");
        EXPECT_TRUE(registro().contains(u"20 tiquets del 0%1/03/2026"_qs.arg(4 + conCopia)));
        // The log quotes the command that brings the sales in. It is cut out and run as it stands,
        // so this also proves that the advice given there works.
        EXPECT_EQ(trabajo(QRegularExpression("TesselQN \"(.*)\"").match(registro()).captured(1)), 0);
        EXPECT_EQ(trabajo("/01SZ"), 0);
        EXPECT_EQ(enBalanza("select count(*) from htickets"), "0");
        // The restored copy regains all its sales, while the new shop that follows the deletion
        // can only know the 20 from the scale.
        EXPECT_TRUE(enTienda(ventas).startsWith(conCopia ? todas : "20|"));
    }
}

// Sales deleted on purpose look much like lost ones: they are on the scale and not in the shop.
// Here they must not return, and the next end of day clears them from the scale with status 0.
TEST_F(Noche, WhatWasDeletedOnPurposeIsErased) {
    // Two ways to delete: by command, and by calling the function within the test's own process.
    const std::function<void()> borrados[] = {
        [&] { EXPECT_EQ(trabajo("/01ERASETOT"), 0); },
        [] { EXPECT_TRUE(MarcarOBorrarGeneral(0, true, [] {})); },
    };
    // Starts from a bare scale, so each round deals only with the three tickets it sells.
    enBalanza("truncate htickets; truncate ltickets; truncate paytickets; truncate taxeshtickets");
    for (const auto& borrar : borrados) {
        atScale({"sell", "3"});
        ASSERT_EQ(trabajo("/01PEEKTOT"), 0);
        borrar();
        EXPECT_EQ(trabajo("/01SZ"), 0);
        // Joins two counts as text: "00" means none in the shop and none on the scale.
        EXPECT_EQ(enTienda("select count(*) from cabecera") + enBalanza("select count(*) from htickets"),
                  "00");
    }
}

TEST_F(Noche, WithTheEraseSwitchedOffTheLogSaysThatTheTicketsStay) {
    Parametros.WeyloBorrarTotales = false;
    // The change above is only in this process's memory; it is saved so that the run below finds
    // it.
    GuardarParametros();
    // Tickets left by choice are no error, so the status is 0 although all 31 remain.
    EXPECT_EQ(trabajo("/01SZ"), 0);
    EXPECT_TRUE(registro().contains("Los tiquets quedan en la balanza: \"Borrar Totales"));
    EXPECT_EQ(enBalanza("select count(*) from htickets").toInt(), vendidos);
}

// The kill falls when the lines are gone from the scale and the headers are not. The next run must
// take such a ticket for one whose erase was cut short, not for one that differs from the shop.
TEST_F(Noche, AKillInTheMiddleOfTheEraseCostsNothing) {
    ScaleDatabase cerrojo;  // keeps the erase waiting between lines and payments
    cerrojo.open(
        {.host = "127.0.0.1", .user = "corvMaster", .password = LeerClaveBalanza(), .database = "mbd"});
    // A read lock lets other connections go on reading but makes their writes wait, so the erase
    // stops at the first payment it wants to delete. It belongs to this connection, which
    // therefore stays open until the kill.
    cerrojo.execute("lock tables paytickets read");
    // Counted before the erase, to be compared with the shop's lines at the end. The join leaves
    // out lines without a header.
    const QString lineas = enBalanza("select count(*) from ltickets join htickets on id=idhticket");
    killWhen("TesselQN", {"/01SZ"},
             [] { return enBalanza("select count(*) from ltickets join htickets on id=idhticket") == u"0"; });
    // Releases the lock; the next erase would otherwise wait for it too.
    cerrojo.close();
    EXPECT_EQ(enBalanza("select count(*) from htickets").toInt(), vendidos);
    EXPECT_EQ(trabajo("/01SZ"), 0);
    EXPECT_EQ(enBalanza("select count(*) from htickets"), "0");
    EXPECT_EQ(enTienda("select count(*) from cabecera").toInt(), vendidos);
    EXPECT_EQ(enTienda("select count(*) from tickets"), lineas);
}

// Collects again and again while another process sells. A ticket caught half written would later
// differ from its stored copy, and the last /01SZ would then not give 0.
TEST_F(Noche, WhileTheScaleSellsEveryTicketIsStoredWhole) {
    ASSERT_EQ(trabajo("/01SZ"), 0);
    QProcess ventas;
    ventas.start("sell", {"60"});
    // The state is looked at first because waitForFinished also returns false for a process that
    // has already ended. Its wait of one millisecond leaves hardly any pause between collections.
    do EXPECT_EQ(trabajo("/01PEEKTOT"), 0);
    while (ventas.state() != QProcess::NotRunning && !ventas.waitForFinished(1));
    EXPECT_EQ(trabajo("/01SZ"), 0) << "none differs from the stored one";
    EXPECT_EQ(enBalanza("select count(*) from htickets"), "0");
    EXPECT_EQ(enTienda("select count(*) from cabecera").toInt(), vendidos + 60);
}

// With a shop that cannot be read or is not there, the end of day must fail with its marker and
// leave the 31 tickets on the scale.
TEST_F(Noche, ADamagedOrUnmountedShopErasesNothing) {
    ASSERT_EQ(trabajo("/01PEEKTOT"), 0);
    // So many that no start reads them.
    Database::open(Rutas.RutaBaseDatos)
        .execute(
            "with recursive n(i) as (select 1 union all select i+1 from n where i<3000)"
            " insert into cabecera(nume) select i from n");
    ASSERT_EQ(trabajo("/01PEEKTOT"), 0);
    const QByteArray sana = readFile(Rutas.RutaBaseDatos);
    const int pagina = enTienda("pragma page_size").toInt();
    // SQLite counts pages from 1, hence the minus 1: page 5 of 4096 bytes starts at byte 4 * 4096
    // = 16384. One page is the root of a totals table, the other a leaf deep inside cabecera.
    const qsizetype paginas[] = {
        enTienda("select rootpage-1 from sqlite_schema where name='gtvend'").toInt(),
        enTienda("select pageno-1 from dbstat where name='cabecera' and pagetype='leaf' limit 1 offset 40")
            .toInt()};
    // Each round starts from the sound bytes, so only one page is blank at a time.
    for (const qsizetype perdida : paginas) {
        replaceFile(Rutas.RutaBaseDatos,
                    QByteArray(sana).replace(perdida * pagina, pagina, QByteArray(pagina, 0)));
        EXPECT_EQ(trabajo("/01SZ"), 1);
        EXPECT_EQ(marcas(), "recerr.dat");
        EXPECT_TRUE(registro().contains("malformed"));
    }

    removeFile(Rutas.RutaBaseDatos);
    // The link leads to a file that this test does not create, as when a disk is not mounted. The
    // run must not put a new, empty shop in place of the link.
    QFile::link(path("disco/tienda.mdb"), Rutas.RutaBaseDatos);
    EXPECT_EQ(trabajo("/01SZ"), 1);
    EXPECT_EQ(marcas(), "recerr.dat");
    EXPECT_TRUE(QFileInfo(Rutas.RutaBaseDatos).isSymLink());
    EXPECT_EQ(enBalanza("select count(*) from htickets").toInt(), vendidos);
}

// Rows that cannot be used are left out one by one, first on the way from global.dat to the shop
// and then from the shop to the scale.
TEST_F(Noche, OneBadRowKeepsNoPriceBack) {
    // A record of fixed width: the price takes five characters, so " 1250" is read as 12.5, and
    // leftField brings the name to 25 characters.
    const auto articulo = [](int codigo, const QString& precio, const QString& nombre = "PAN") -> QString {
        return "50" + digits(codigo, 6) + "01" + digits(codigo, 4) + "0000001" + precio + "W0050" +
               leftField(nombre, 25) + "00000";
    };
    QStringList lineas{"0001      " + QString(21, u'A') + "0000"};
    for (int codigo = 1; codigo <= 20; ++codigo) lineas += articulo(codigo, " 1250", "JAMÓN");
    // Four rows to be refused: a comma, a letter O among the digits, an exponent, and a name whose
    // UTF-8 bytes were read as Windows-1252. Only the 20 before them may arrive.
    lineas << articulo(21, "12,50") << articulo(22, "1O250") << articulo(23, "9e300")
           << articulo(24, "01250", "JAMÃ“N");
    replaceTextLines(path("global.dat"), lineas);
    EXPECT_EQ(trabajo("/01GLOBAL"), 2);
    EXPECT_EQ(enTienda("select count(*),min(euros),max(euros) from articulo"), "20|12.5|12.5");
    EXPECT_TRUE(registro().contains("Windows-1252"));

    const char* const precios = "select count(*) from items where code<100 and price=12.5";
    // Two obstacles at once: a ticket without a date, and a scale that refuses article 3. The
    // other 19 prices must still get through.
    enBalanza(
        "update htickets set dattim=null where id=1; alter table items add constraint no3 check(code<>3)");
    EXPECT_EQ(trabajo("/01UPDATE"), 1);
    EXPECT_EQ(marcas(), "enverr.dat");
    EXPECT_TRUE(registro().contains("rechaza el artículo 3:"));
    EXPECT_EQ(enBalanza(precios), "19");
    // Only the refused article stays unsent, so a later update can try it again. In SQLite "is
    // not" also finds nulls, which "<>" would miss.
    EXPECT_EQ(enTienda("select codigo from articulo where tran_plu is not '*'"), "3");
    enBalanza("alter table items drop constraint no3");
    // Article 3 now arrives without being changed again. Ticket 1 still has no date while this
    // runs, and the status expected is 2, not 0.
    EXPECT_EQ(trabajo("/01UPDATE"), 2);
    EXPECT_EQ(enBalanza(precios), "20");
}

TEST_F(Noche, APurgeTellsOfTheConverterThatFailed) {
    // The marker stands under the converter's name without being a program that could do the work.
    // Without it the same command gives 0 in the test above.
    placeMarker(path("dovrak1.exe"));
    EXPECT_EQ(trabajo("/01ERASETOT"), 2);
}

// The account used for commands is saved with a name and nothing else. Each command must then end
// with 1 and change nothing on the scale or in the shop.
TEST_F(Noche, AnAccountWithoutRightsDoesNothing) {
    replaceTextLines(path("global.dat"), {"0001      " + QString(21, u'A') + "0000"});
    // Runs before accounts are switched on, so that there is a shop with something in it to
    // protect.
    ASSERT_EQ(trabajo("/01PEEKTOT"), 0);
    Database::open(Rutas.RutaBaseDatos).execute("insert into articulo(codigo,borrado) values(7,0)");
    CrearUsuariosDefecto();
    Parametros.UsuariosActivos = true;
    GuardarParametros();
    const QString cuenta = CuentaComandos().Nombre;
    GuardarUsuario({.Nombre = cuenta}, cuenta);
    for (const char* linea :
         {"/BORRATOT", "/RECIBEFIN", "/01UPDATE", "/01GLOBAL", "/01ERASETOT", "ARTKILL1", "/TI01"})
        EXPECT_EQ(trabajo(linea), 1) << linea;
    EXPECT_EQ(enBalanza("select count(*) from htickets").toInt(), vendidos);
    // Article 7 is still there, and no section was made from the A's in global.dat.
    EXPECT_EQ(
        enTienda(
            "select (select count(*) from articulo),(select count(*) from seccion where nombre like 'AAA%')"),
        "1|0");
}

// The shop's file lives on another disk behind a link. Backup, compaction and restore have to work
// on the real file and keep its mode and owner.
TEST_F(Noche, BackupAndCompactionKeepModeOwnerAndLink) {
    const SmallDisk otroDisco(path("disco"));
    const QString real = path("disco/tienda.mdb");
    Parametros.BackupTrasTotales = true;
    Parametros.RutaBackup = path("copias");
    makeFolder(Parametros.RutaBackup);
    GuardarParametros();
    ASSERT_EQ(trabajo("/01PEEKTOT"), 0);
    // Creating and dropping a large table leaves its pages free inside the file. The file
    // therefore shrinks below 1,000,000 bytes only if it is really compacted.
    Database::open(Rutas.RutaBaseDatos).execute("create table hueco as select zeroblob(1000000)");
    Database::open(Rutas.RutaBaseDatos).dropTable("hueco");
    ASSERT_TRUE(QFile::rename(Rutas.RutaBaseDatos, real) && QFile::link(real, Rutas.RutaBaseDatos));
    // Both calls return 0 or -1, so the sum is 0 only when both succeed.
    ASSERT_EQ(chown(qPrintable(real), 12, 13) + chmod(qPrintable(real), 0640), 0);
    const auto permisos = [](const QString& fichero) { return atScale({"stat", "-c", "%a %u %g", fichero}); };

    EXPECT_EQ(trabajo("/01SZ"), 0);
    EXPECT_LT(QFileInfo(real).size(), 1'000'000);
    const QString copia = QDir(path("copias")).entryInfoList({"*.mdb"}).at(0).filePath();
    EXPECT_EQ(permisos(copia), "640 12 13");
    // Gives the copy another mode, 600. If the shop has 640 after the restore, it kept its own
    // mode and did not take the copy's.
    QFile::setPermissions(copia, QFile::ReadOwner | QFile::WriteOwner);
    replaceDatabase(copia, Rutas.RutaBaseDatos);  // as a restore does
    EXPECT_EQ(permisos(real), "640 12 13");
    EXPECT_TRUE(QFileInfo(Rutas.RutaBaseDatos).isSymLink());
}

// OnSmallDisk comes first among the bases, so the disk is there before Noche is set up and
// outlives it.
class NocheSinSitio : public OnSmallDisk, public Noche {};

TEST_F(NocheSinSitio, AStartThatFailsLeavesItsMarker) {
    disk.fill(100'000);  // not enough for a shop
    EXPECT_EQ(trabajo("/01SZ"), 1);
    EXPECT_EQ(marcas(), "recerr.dat");
    // With room again, the second failure can only come from the spoilt parameter file. The marker
    // follows the command: recerr.dat for /01SZ, enverr.dat for /01TZ.
    disk.makeRoom();
    replaceText(Rutas.RutaParametros, "estropeado\r\n");
    EXPECT_EQ(trabajo("/01TZ"), 1);
    EXPECT_EQ(marcas(), "enverr.dat");
}

}  // namespace
