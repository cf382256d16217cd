/*
 * Exercises the database link to the scale. Switch_mode opens it, or goes on with the open one,
 * and leaves the outcome in Estado, where EstadoEnlace is 0 after success, and in the lines and
 * flags of Monitor. The tests stop, pause or kill services of the bench, or change address,
 * password and tables, and then check both the report and the recovery. The last ones cover events
 * that arrive while a query waits, and ComunicacionBalanza, the object whose lifetime frames a
 * run.
 */
#include "scale/link/conexion.h"

#include <QTimer>

#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "scale/link/clave.h"
#include "scale/link/comunicacion.h"
#include "scale/link/enlace.h"
#include "tests/support/besidescale.h"

namespace {

class Conexion : public BesideScale {
  protected:
};

TEST_F(Conexion, IsMadeOnceAndUsedAgain) {
    Switch_mode();
    ASSERT_EQ(Estado.EstadoEnlace, 0) << Monitor.Lineas.join('\n').toStdString();
    EXPECT_EQ(Monitor.Lineas, QStringList{"Conectando-->127.0.0.1,3306"});
    EXPECT_EQ(Estado.VersionBalanza, "3.5");
    // Version "3.5" is split into 3 and 5, so 3 * 10 + 5 gives 35.
    EXPECT_EQ(Estado.VersionMayor * 10 + Estado.VersionMenor, 35);
    Switch_mode();
    // A connection adds a line to the monitor, so a size still at 1 shows that the open one was
    // used again.
    EXPECT_EQ(Monitor.Lineas.size(), 1);

    // The restart kills the open connection behind the program's back; Switch_mode has to notice
    // and make a new one.
    atScale({"bench", "stop", "db"});
    atScale({"bench", "start", "db"});
    Switch_mode();
    EXPECT_EQ(Estado.EstadoEnlace, 0);
    EXPECT_EQ(ConexionBalanza.query("select 5")[0][0], Value(5));

    // The old connection still works here, but a changed address must lead to a new one.
    Parametros.IpVektaQN = "127.000.000.002";
    Switch_mode();
    EXPECT_EQ(Estado.EstadoEnlace, 0);
    EXPECT_EQ(Monitor.Lineas.last(), "Conectando-->127.000.000.002,3306");
}

TEST_F(Conexion, RemembersTheVersionOfEachScale) {
    Switch_mode();
    atScale({"bench", "stop", "ssh"});
    for (const auto& [scale, version] : {std::pair{"127.0.0.2", ""}, {"127.000.000.001", "3.5"}}) {
        Parametros.IpVektaQN = scale;
        Switch_mode();
        EXPECT_EQ(Estado.VersionBalanza, version);
    }
    CerrarConexionBalanza();
    Estado = {};  // the next run
    Switch_mode();
    EXPECT_EQ(Estado.VersionMayor * 10 + Estado.VersionMenor, 35);
    atScale({"bench", "start", "ssh"});
}

TEST_F(Conexion, SetsTheScaleUpAsTheShopWants) {
    Parametros.IdiomaActual = 1000;
    for (const char* marker : {"asign2.tst", "asign4.tst"}) placeMarker(path(marker));
    // The empty line and the one whose code is no number are passed over; codes 7 and 3 give the
    // names BONO and VALE expected below.
    replaceText(path("paymethods.cfg"), "7   BONO\r\n\r\nX   NO\r\n3   VALE\r\n");
    Switch_mode();
    ASSERT_EQ(Estado.EstadoEnlace, 0);
    EXPECT_EQ(enBalanza("select distinct familyorder from workmodeop"), "3");
    EXPECT_EQ(enBalanza("select group_concat(name order by code) from paymethods where code in (0,1,2,3,7)"),
              "CASH,CARD,CHEQUE,VALE,BONO");
    EXPECT_EQ(enBalanza("select count(*) from paymethods where counter is null"), "5");
    EXPECT_FALSE(readText(path("logtessel.txt")).contains("La balanza no tiene"));

    // A missing column is reported as table.column and a missing table by its name alone, both in
    // one line of the log. The reload brings them back.
    enBalanza("alter table ltickets drop column reserved; drop table orders");
    CerrarConexionBalanza();
    Switch_mode();
    EXPECT_TRUE(
        readText(path("logtessel.txt")).contains("La balanza no tiene: ltickets.reserved, orders\r\n"));
    atScale({"bench", "reload"});
}

TEST_F(Conexion, TellsEachFailureAndWorksTheNextTime) {
    // Each pair holds a way to break the link and the way to mend it: server stopped, server
    // hanging, wrong password, wrong address, missing table.
    const std::pair<std::function<void()>, std::function<void()>> troubles[] = {
        {[] {
             atScale({"bench", "stop", "db"});
         },
         [] {
             atScale({"bench", "start", "db"});
         }},
        {[] {
             atScale({"bench", "pause", "db"});
         },
         [] {
             atScale({"bench", "resume", "db"});
         }},
        {[] { GuardarClaveBalanza("wrong"); }, [] { GuardarClaveBalanza("vorpid"); }},
        {[] { Parametros.IpVektaQN = "10.0.0.1"; }, [] { Parametros.IpVektaQN = "127.0.0.1"; }},
        {[] { enBalanza("rename table workmodeop to w"); },
         [] { enBalanza("rename table w to workmodeop"); }},
    };
    for (const auto& [trouble, end] : troubles) {
        trouble();
        // Clears what the round before left, so that the flags and texts below come from this
        // failure.
        Monitor = {};
        QElapsedTimer clock;
        clock.start();
        Switch_mode();
        // A paused server sends no refusal, so only a time limit ends that wait.
        EXPECT_LT(clock.elapsed(), 12'000);
        EXPECT_EQ(Estado.EstadoEnlace, 1000);
        EXPECT_EQ(Estado.ErrorComunicacion, 1);
        EXPECT_TRUE(Monitor.Error);
        EXPECT_EQ(Monitor.Texto, "ERROR DE COMUNICACIONES");
        EXPECT_TRUE(Monitor.PuedeDetener);
        EXPECT_FALSE(ConexionBalanza.isOpen());
        end();
        Switch_mode();
        EXPECT_EQ(Estado.EstadoEnlace, 0) << Monitor.Lineas.join('\n').toStdString();
        EXPECT_EQ(Estado.ErrorComunicacion, 0);
        // The next trouble has to meet a new connection; a wrong password, for one, would go
        // unnoticed on an open one.
        CerrarConexionBalanza();
    }
    // The password must not reach the log, not even through the error texts of the failed logins.
    EXPECT_FALSE(readText(path("logtessel.txt")).contains("vorpid"));
}

TEST_F(Conexion, GoesToTheNamedServer) {
    // Blanks and line end around the name are ignored. Port 3307 makes the link fail, which shows
    // that the file decides where to connect, and the second text shows that it is read again each
    // time.
    replaceText(path("dns.txt"), " localhost:3307 \r\n");
    Switch_mode();
    EXPECT_EQ(Estado.EstadoEnlace, 1000);
    EXPECT_EQ(Monitor.Lineas.last(), "Conectando(SAM)-->localhost,3307");
    replaceText(path("dns.txt"), "localhost:3306");
    Switch_mode();
    EXPECT_EQ(Estado.EstadoEnlace, 0);
}

TEST_F(Conexion, OfAnotherHostWithTheSameAddressIsTold) {
    Switch_mode();
    CerrarConexionBalanza();
    atScale({"bench", "stop", "ssh"});
    // The service comes back with another host key at the same address, which has to be told
    // instead of accepted.
    QFile::remove(scaleFile("etc/ssh/host_key"));
    atScale({"bench", "start", "ssh"});
    Switch_mode();
    EXPECT_TRUE(Monitor.Lineas.last().contains("no es la misma")) << Monitor.Lineas.last().toStdString();
}

TEST_F(Conexion, StaysUsableWhileTheServerIsSlow) {
    Switch_mode();
    int ticks = 0;
    QTimer timer;
    // The timer fires while the outer query waits, so the wait handles events. From in there a
    // second query is refused with an exception, and a close is put off until the answer has
    // arrived. At 50 ms a tick, half a second has room for about ten, and more than three are
    // asked for.
    QObject::connect(&timer, &QTimer::timeout, [&] {
        ++ticks;
        EXPECT_THROW(ConexionBalanza.query("select 1"), ServerError);
        CerrarConexionBalanza();
    });
    timer.start(50);
    // The server's sleep returns 0 when it ran to its end, so the close from the timer did not cut
    // the query short.
    EXPECT_EQ(ConexionBalanza.query("select sleep(0.5) as zero")[0][0].whole(), 0);
    EXPECT_GT(ticks, 3);
    EXPECT_FALSE(ConexionBalanza.isOpen()) << "closed once the answer was there";
}

TEST_F(Conexion, IsLeftWhenTheUserStopsAndTheScaleHangs) {
    const ComunicacionBalanza run;
    Switch_mode();
    atScale({"bench", "pause", "db"});
    // The stop comes 100 ms into a query that the paused server won't answer; it must end the wait
    // as a ServerError.
    QTimer::singleShot(100, DetenerMonitor);
    QElapsedTimer clock;
    clock.start();
    EXPECT_THROW(ConexionBalanza.query("select 1"), ServerError);
    EXPECT_LT(clock.elapsed(), 5000);
    atScale({"bench", "resume", "db"});
}

TEST_F(Conexion, RunEndsWithEverythingGivenBack) {
    {
        // The inner block ends the run before the checks that follow it, since its destructor is
        // what gives Monitor and Estado back.
        const ComunicacionBalanza run;
        EXPECT_TRUE(Monitor.Visible);
        EXPECT_FALSE(Monitor.PuedeSalir);
        Switch_mode();
        Balanza_ComOK();
        EXPECT_TRUE(Monitor.UltimoContacto.startsWith("Weylo -> "));
        atScale({"bench", "kill", "db"});
        EXPECT_THROW(ConexionBalanza.query("select 1"), ServerError);
        Balanza_ComError();
        EXPECT_EQ(Monitor.Lineas.last(), "ERROR DE COMUNICACIONES - Weylo");
        EXPECT_FALSE(run.sigue());
    }
    EXPECT_TRUE(Monitor.PuedeSalir);
    EXPECT_TRUE(Estado.SistemaLibre);
    EXPECT_EQ(Monitor.Barra, 0) << "a failed run doesn't look complete";
    atScale({"bench", "start", "db"});

    const ComunicacionBalanza run;
    EXPECT_TRUE(run.sigue());
    DetenerMonitor();
    EXPECT_FALSE(run.sigue());
    EXPECT_FALSE(Monitor.PuedeDetener);
    // After a stop by the user, the error that follows is not shown: the last line is empty and
    // not "ERROR DE COMUNICACIONES".
    Balanza_ComError();
    EXPECT_EQ(Monitor.Lineas.last(), "");
}

}  // namespace
