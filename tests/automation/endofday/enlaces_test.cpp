/*
 * Checks that a ticket is marked as delivered when its file or record has really arrived, although
 * programs are killed, servers die, disks fill up and names collide. Some tests run the real
 * program and kill it; others call the send function in the test's own process, where the FTP
 * connection has to be dropped when the server's rules change. The mark is reserv3='SI' in the
 * shop's database, and the tests compare it with what stands in the files.
 */
#include <QRandomGenerator>

#include "interchange/templates/nombres.h"
#include "interchange/tickets/zerbal.h"
#include "scale/files/ftp.h"
#include "tests/automation/endofday/noche.h"
#include "tests/support/smalldisk.h"

namespace {

// The links that take every ticket once, on bad days.
class Enlaces : public Noche {
  protected:
    ~Enlaces() override { DesconectarFtpConfigurado(); }

    QString pendientes() const { return enTienda("select count(*) from cabecera where reserv3<>'SI'"); }

    // Gives how many are marked.
    int marcadosEstanEnElServidor() const {
        // The file name of each marked ticket is worked out again from its row. The server's file
        // must equal the local copy in exporta and hold one record for the header and one for each
        // line; the first two records are 134 and 56 characters long together.
        int marcados = 0;
        for (Recordset& fila : Tienda().query("select * from cabecera where reserv3='SI'")) {
            const QString nombre = NombreFicheroTiquet({.balanza = fila["balanza"].whole(),
                                                        .seccion = fila["seccion"].whole(),
                                                        .numero = fila["nume"].whole(),
                                                        .vendedor = fila["vended"].whole()},
                                                       fila["d_fecha"].date());
            const QStringList registros = readTextLines(servidor + nombre);
            EXPECT_EQ(registros.size(), 1 + fila["numlin"].whole());
            EXPECT_EQ(registros, readTextLines(path("exporta/" + nombre)));
            EXPECT_EQ(registros.value(0).size() + registros.value(1).size(), 134 + 56);
            ++marcados;
        }
        return marcados;
    }
};

TEST_F(Enlaces, NoTicketIsCalledDeliveredBeforeItIs) {
    makeBigShop({.articles = 50, .tickets = 2000, .days = 20, .lastDay = QDate::currentDate().addDays(-2)});
    placeMarker(path("merlida.cfg"));
    QRandomGenerator azar(1);
    // This counts the entries . and .. too, which does no harm, as the number is only compared
    // with itself. A new QDir reads the folder afresh each time.
    const auto subidos = [&] { return QDir(servidor, {}, QDir::Unsorted).count(); };
    for (int vez = 0; vez < 15; ++vez) {
        const uint meta = subidos() + azar.bounded(10, 50);
        // Every third time it is the server that dies, and the program ends by itself.
        const bool alServidor = vez % 3 == 2;
        bool caido = false;
        const bool muerto = killWhen("TesselQN", {"/01PEEKTOT"}, [&] {
            if (subidos() < meta) return false;
            // The condition is asked again and again, so the exchange lets the server be killed
            // just once. Returning false leaves the program alive to meet the broken connection.
            if (alServidor && !std::exchange(caido, true)) atScale({"bench", "kill", "ftp"});
            return !alServidor;
        });
        if (caido) atScale({"bench", "start", "ftp"});
        EXPECT_TRUE(muerto || caido || pendientes() == "0");
        RecordProperty(std::to_string(vez), marcadosEstanEnElServidor());
    }
    EXPECT_EQ(trabajo("/01PEEKTOT"), 0);
    EXPECT_EQ(pendientes(), "0");
    EXPECT_EQ(marcadosEstanEnElServidor(), enCarpeta(servidor).size());
}

TEST_F(Enlaces, ARefusedTicketStopsNoOtherAndKeepsItsCopyOnTheScale) {
    makeBigShop({.articles = 20, .tickets = 3, .days = 1, .lastDay = {2026, 10, 15}});
    for (const char* tabla : {"cabecera set seccion='5',vended", "tickets set secc='5',vendor"})
        Tienda().execute(u"update %1='8'"_qs.arg(tabla));
    Tienda().execute("update cabecera set nume=rowid");
    // Each ticket has three lines, so line rows 1 to 3 go to ticket 1, 4 to 6 to ticket 2 and 7 to
    // 9 to ticket 3. With the pattern T the number alone makes the name: ticket 2 of 15 October is
    // 2.15A.
    Tienda().execute("update tickets set nume=(rowid+2)/3");
    Parametros.PatronFicheroTiquets = "T";
    Parametros.IpBalanzaActual = "127.0.0.1";
    Marcas.ModoSilvor = true;
    const QString enBalanza = scaleFile("home/dezazez/Pictures/Clients/Export/");
    makeFolder(enBalanza);
    QFile::setPermissions(enBalanza, QFile::Permissions(0x7777));
    // The scale's copies are named by section, vendor and number: 05, 08 and 000001. Ticket 3 has
    // no copy, which must not hinder it.
    for (const char* nombre : {"0508000001.15A", "0508000002.15A"}) placeMarker(enBalanza + nombre);

    cuentaFtp("otra-clave");
    EXPECT_FALSE(Zerbal_EnviaTiquetsPendientes());
    EXPECT_EQ(pendientes(), "3");
    const auto sinEntregar = [] { return TiquetsSinEntregar({2026, 10, 1}, {2026, 10, 15}); };
    EXPECT_EQ(sinEntregar(), "");
    Parametros.EnlaceZerbal = true;
    EXPECT_EQ(sinEntregar(), "3 (3 del 15/10/2026)");
    cuentaFtp(LeerClaveBalanza());
    // A folder of that name makes the server refuse ticket 2 alone, so its copy on the scale must
    // outlast that of ticket 1.
    makeFolder(servidor + "2.15A");
    EXPECT_FALSE(Zerbal_EnviaTiquetsPendientes());
    EXPECT_EQ(enTienda("select nume from cabecera where reserv3='NO'"), "2");
    EXPECT_EQ(enCarpeta(servidor).join(u' '), "1.15A 3.15A");
    EXPECT_EQ(enCarpeta(enBalanza).join(u' '), "0508000002.15A");
}

TEST_F(Enlaces, ATicketWaitsUntilTheServersFileOfItsNameIsFetched) {
    makeBigShop({.articles = 20, .tickets = 3, .days = 1, .lastDay = {2026, 10, 15}});
    // All three tickets get number 7 and so the name 7.15A; the vendor tells them apart.
    for (const char* filas : {"cabecera set vended=rowid,nume", "tickets set vendor=(rowid+2)/3,nume"})
        Tienda().execute(u"update %1='7'"_qs.arg(filas));
    Parametros.PatronFicheroTiquets = "T";
    const QString nombre = "7.15A";
    const auto enviar = [&]() -> QString {
        const bool todos = Zerbal_EnviaTiquetsPendientes();
        return enTienda("select group_concat(vended) from cabecera where reserv3='SI'") + (todos ? "!" : "");
    };
    EXPECT_EQ(enviar(), "1");
    removeFile(path("exporta/" + nombre));  // the end of day empties it
    // The server's file alone still holds ticket 2 back.
    EXPECT_EQ(enviar(), "1");
    const QByteArray primero = readFile(servidor + nombre);
    removeFile(servidor + nombre);
    EXPECT_EQ(enviar(), "1,2");
    const QByteArray segundo = readFile(servidor + nombre);
    EXPECT_NE(segundo, primero);

    // An upload that broke off, and one whose mark a kill has prevented.
    for (const qsizetype hasta : {qsizetype(0), qsizetype(100), segundo.size()}) {
        Tienda().execute("update cabecera set reserv3='NO' where vended='2'");
        Tienda().execute("update tickets set reserv3='NO' where vendor='2'");
        replaceFile(servidor + nombre, segundo.left(hasta));
        EXPECT_EQ(enviar(), "1,2");
        EXPECT_EQ(readFile(servidor + nombre), segundo);
    }
    removeFile(servidor + nombre);
    EXPECT_EQ(enviar(), "1,2,3!");
}

TEST_F(Enlaces, AnAccountThatMayNotListIsAskedForTheFileItself) {
    const QString ajustes = scaleFile("etc/vsftpd.conf"), deSiempre = readText(ajustes);
    const auto cuenta = [&](const char* denegado) {
        atScale({"bench", "stop", "ftp"});
        replaceText(ajustes, deSiempre + denegado);
        atScale({"bench", "start", "ftp"});
        DesconectarFtpConfigurado();
    };
    // `listaVacia` means that listing is allowed but shows nothing, and `seSabe` that a way
    // remains to learn whether the file is there: SIZE or MDTM, or else RETR.
    const struct {
        const char* denegado;
        bool listaVacia, seSabe;
    } cuentas[] = {
        {"", true, true},
        {"cmds_denied=NLST,LIST\n", false, true},
        {"cmds_denied=SIZE,MDTM\n", true, true},
        {"cmds_denied=RETR\n", true, true},
        {"cmds_denied=NLST,LIST,SIZE,MDTM,RETR\n", false, false},
        {"cmds_denied=SIZE,MDTM,RETR\n", true, false},
    };
    Parametros.PatronFicheroTiquets = "T";
    makeBigShop({.articles = 20, .tickets = 2, .days = 1, .lastDay = {2026, 10, 15}});
    for (const char* filas : {"cabecera set vended=rowid,nume", "tickets set vendor=(rowid+2)/3,nume"})
        Tienda().execute(u"update %1='7'"_qs.arg(filas));
    for (const auto& [denegado, listaVacia, seSabe] : cuentas) {
        SCOPED_TRACE(u"%1 %2"_qs.arg(denegado).arg(listaVacia).toStdString());
        for (const char* tabla : {"cabecera", "tickets"})
            Tienda().execute(u"update %1 set reserv1=' ',reserv3='NO'"_qs.arg(tabla));
        cuenta(denegado);
        // 0x3333 takes away the right to read the folder but leaves writing and entering, so the
        // list comes out empty while the file can still be reached by name.
        QFile::setPermissions(servidor, QFile::Permissions(listaVacia ? 0x3333 : 0x7777));
        EXPECT_FALSE(Zerbal_EnviaTiquetsPendientes());
        EXPECT_EQ(pendientes(), "1") << "no name is used twice in a run";
        // Where the file can be found, the second ticket waits and the run is not complete. Where
        // nothing can be learnt, the ticket is sent all the same, so after the removal below
        // nothing is left to send and no file appears.
        EXPECT_EQ(Zerbal_EnviaTiquetsPendientes(), !seSabe);
        removeFile(servidor + "7.15A");
        EXPECT_TRUE(Zerbal_EnviaTiquetsPendientes());
        EXPECT_EQ(isPlainFile(servidor + "7.15A"), seSabe);
        removeFile(servidor + "7.15A");
    }
    EXPECT_EQ(log().count("no deja ver"), 1);
    // The server serves the tests that follow too, so it gets its usual settings back.
    cuenta("");
}

class EnlacesSinSitio : public OnSmallDisk, public Enlaces {};

TEST_F(EnlacesSinSitio, EveryTicketStandsOnceInTheSdfFiles) {
    makeBigShop({.articles = 50, .tickets = 10'000, .days = 100});
    ASSERT_EQ(trabajo("/01PEEKTOT"), 0);
    disk.fill(3'000'000);  // runs out between the two files
    EXPECT_EQ(trabajo("/RECIBE"), 2);
    disk.makeRoom();

    // When the files have changed, or a moment later: before, within and after a group's marks.
    QRandomGenerator azar(1);
    int muertes = 0;
    for (int vez = 0; vez < 20; ++vez) {
        const auto tamano = [&] { return QFileInfo(path("cabtqt.sdf")).size(); };
        const qint64 antes = tamano();
        // A timer set to forever does not expire. Once the file's size changes it gets a real
        // term: 0 to 39 ms in even rounds, 0 or 1 ms in odd ones.
        QDeadlineTimer momento(QDeadlineTimer::Forever);
        muertes += killWhen("TesselQN", {"/RECIBE"}, [&] {
            if (momento.isForever() && tamano() != antes)
                momento.setRemainingTime(azar.bounded(vez % 2 ? 2 : 40));
            return momento.hasExpired();
        });
    }
    EXPECT_GT(muertes, 0);
    RecordProperty("killed", muertes);
    ASSERT_EQ(trabajo("/RECIBE"), 0);
    EXPECT_EQ(pendientes(), "0");
    for (const auto& [fichero, tabla] : {std::pair{"cabtqt.sdf", "cabecera"}, {"tiquet.sdf", "tickets"}}) {
        QStringList registros = readTextLines(path(fichero));
        // No duplicates and as many records as rows: the kills have neither lost a ticket nor
        // written one twice.
        EXPECT_EQ(registros.removeDuplicates(), 0);
        EXPECT_EQ(QString::number(registros.size()), enTienda(u"select count(*) from "_qs + tabla));
    }
}

TEST_F(Enlaces, VunaOnAFullDiskMarksNothing) {
    Parametros.ExportRuta = path("out");
    GuardarParametros();
    makeTemplate("vuna.txt", 5, {{1, 10}, {4, 5}, {9, 7}});
    atScale({"sell", "5"});
    const SmallDisk disco(path("out"));
    // The old file has to survive a run that cannot write the new one whole.
    replaceTextLines(path("out/vuna.txt"), {"anterior"});
    disco.fill();
    EXPECT_EQ(trabajo("/VUNACON"), 2);
    EXPECT_EQ(readText(path("out/vuna.txt")), "anterior\r\n");
    const QString marcadas = "select count(*) from tickets where reserv3='SI'";
    EXPECT_EQ(enTienda(marcadas), "0");
    disco.makeRoom();
    EXPECT_EQ(trabajo("/VUNACON"), 0);
    EXPECT_EQ(enTienda(marcadas), QString::number(readTextLines(path("out/vuna.txt")).size()));
}

}  // namespace
