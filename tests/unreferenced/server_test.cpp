/*
 * Tests the socket servers from the client's side: where a message ends, what a silent, senseless
 * or vanishing client does to them, and what is stored or on the scale once an answer has come. In
 * most tests server and client share one thread, so the server works only while the test handles
 * events. The RemoteProcess tests run it as a program of its own instead, which can be killed in
 * the middle of an order. Estado.SistemaLibre is false as long as a client is being served.
 */
#include <QRandomGenerator>

#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "scale/link/comunicacion.h"
#include "tests/scale/send/sendtest.h"
#include "tests/support/bigshop.h"
#include "tests/unreferenced/cargador.h"
#include "tests/unreferenced/remote.h"
#include "unreferenced/socket/frmetikor.h"
#include "unreferenced/socket/frmremoto.h"

namespace {

using namespace std::chrono_literals;

const QString counters = message("CM000"), oneCounter = "CST12345678PACM0100101\r";

class RemoteServer : public InShop {
  protected:
    RemoteServer() {
        Parametros.RecepcionContinua = true;  // the cycle sends
        shop.execute("insert into seccion(codi_ident,secc_maqui) values(1,1)");
    }
    // Leaves the client connected, and so the system not free. The wait comes first because the
    // server learns of the end of the earlier connection only while events are handled.
    void expectFreeAndServing() {
        ASSERT_TRUE(pumpUntil([] { return Estado.SistemaLibre; }));
        ASSERT_TRUE(client.connect());
        EXPECT_EQ(client.ask(counters), oneCounter);
        EXPECT_FALSE(Estado.SistemaLibre);
    }
    Client client;
};

TEST_F(RemoteServer, ServesOneClientAndOneMessageAtATime) {
    const FrmRemoto server;
    ASSERT_TRUE(client.connect());
    // The carriage return comes with the third piece, so the server has to keep the first two
    // without answering.
    for (const QString& piece : {counters.left(9), counters.mid(9, 9)}) {
        client.send(piece);
        HacerEventos();
    }
    EXPECT_EQ(client.ask(counters.mid(18)), oneCounter);
    // Of two messages sent in one go, the first is answered and the second dropped. If CX were
    // kept, the next order would receive its answer.
    EXPECT_EQ(client.ask(counters + message("CX")), oneCounter);
    EXPECT_EQ(client.ask(counters), oneCounter);
    // A second client is turned away while the first is connected.
    EXPECT_FALSE(Client().connect());
    client.socket.close();
    expectFreeAndServing();
}

TEST_F(RemoteServer, SurvivesAnyClient) {
    const FrmRemoto server;
    ASSERT_TRUE(client.connect());
    const QStringList sound{counters,
                            message("CL0010000"),
                            message("CA000007"),
                            message("CP00000000"),
                            message("BA000007"),
                            message("PP000000070000300"),
                            message(RemoteArticle{.bands = RemoteArticle::twoBands}.order())};
    // The fixed seed gives the same messages in each run, so a failure at some i can be repeated.
    QRandomGenerator random(1);
    for (int i = 0; i < 10'000; ++i) {
        QByteArray bytes = toAnsi(sound[random.bounded(sound.size())].chopped(1));
        // Odd rounds cut the message at a random length, which may be 0. Every tenth round
        // overwrites a random byte 500 times, the others i % 4 times: round 12 sends its message
        // whole, round 13 cuts it and spoils one byte.
        if (i % 2) bytes.truncate(random.bounded(bytes.size()));
        for (int spoilt = i % 10 ? i % 4 : 500; spoilt > 0 && !bytes.isEmpty(); --spoilt)
            bytes[random.bounded(bytes.size())] = char(random.bounded(256));
        ASSERT_TRUE(client.ask(fromAnsi(bytes) + u'\r').endsWith(u'\r')) << i;
    }

    // A text of 1 << 20 characters without a carriage return gets no answer, only the end of the
    // connection.
    EXPECT_EQ(client.ask(QString(1 << 20, u'K')), "");
    expectFreeAndServing();
    // The client vanishes once in the middle of a message and once before reading the answer to a
    // whole one.
    for (const QString& last : {counters.left(12), counters}) {
        client.send(last);
        client.socket.abort();
        expectFreeAndServing();
    }
    EXPECT_TRUE(person.messages.isEmpty());
    EXPECT_EQ(content(shop, "pragma integrity_check"), "ok");
}

TEST_F(RemoteServer, DropsASilentClient) {
    const FrmRemoto server(50ms);
    // The limit of 50 ms holds for a client that says nothing, one that falls silent after a whole
    // order and one that stops halfway through a message.
    for (const QString& said : {QString(), counters, counters.left(9)}) {
        ASSERT_TRUE(client.connect());
        client.send(said);
        EXPECT_TRUE(pumpUntil([&] { return client.closed(); }));
        EXPECT_TRUE(Estado.SistemaLibre);
    }
}

TEST_F(RemoteServer, DropsWhatComesDuringAnOrderAndOutlivesItsClient) {
    std::function<void()> meanwhile = [&] { client.send("TWO\r"); };
    const LineServer server(Parametros.PuertoPantallas, {.answer = [&](const QString& received) {
                                // The exchange leaves doesNothing behind, so the action runs
                                // during one order only. The rounds of events after it let the
                                // server notice what the client did before this order is answered.
                                std::exchange(meanwhile, doesNothing)();
                                for (int i = 0; i < 5; ++i) HacerEventos();
                                return received;
                            }});
    ASSERT_TRUE(client.connect());
    EXPECT_EQ(client.ask("ONE\r"), "ONE\r");
    meanwhile = [&] { client.socket.abort(); };
    EXPECT_EQ(client.ask("GONE\r"), "");
    ASSERT_TRUE(client.connect());
    EXPECT_EQ(client.ask("NEXT\r"), "NEXT\r");
}

TEST_F(RemoteServer, ATakenPortIsRaisedAndLogged) {
    const FrmRemoto first;
    EXPECT_THROW(FrmRemoto(), std::runtime_error);
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("32337"));
}

TEST_F(RemoteServer, TheLabelEditorsLinkEndsAtTheCarriageReturn) {
    const FrmEtikor link;
    // A line feed leaves the link open. A carriage return ends it, whether it comes last or has
    // more text behind it, and so does too long a text without one.
    for (const QString& end : {u"C\r"_qs, u"\rmore"_qs, QString(1 << 20, u'K')}) {
        ASSERT_TRUE(client.connect(4455));
        client.send("AB\n");
        for (int i = 0; i < 5; ++i) HacerEventos();
        EXPECT_FALSE(client.closed());
        EXPECT_EQ(client.ask(end), "");
        EXPECT_TRUE(client.closed());
    }
}

class RemoteProcess : public WithCargador {
  protected:
    void start() {
        program.start(path("cargador"), {folder.path(), "FrmRemoto"});
        // A started program isn't listening yet, so the connection is tried until its port is
        // open.
        ASSERT_TRUE(client.connectWhenFree());
    }
    void kill() {
        program.kill();
        program.waitForFinished();
    }
    ~RemoteProcess() override { kill(); }

    QProcess program;
    Client client;
};

TEST_F(RemoteProcess, AClientPagesThroughAllArticles) {
    makeBigShop({.tickets = 0});
    start();
    QList<int> expected(10'000);
    std::iota(expected.begin(), expected.end(), 1);
    EXPECT_TRUE(client.codes() == expected);
}

TEST_F(RemoteProcess, WhatWasAnsweredIsWholeAfterAKill) {
    makeShop().execute("insert into seccion(codi_ident,secc_maqui) values(1,1)");
    const auto article = [](int code) {
        return RemoteArticle{.code = code, .bands = RemoteArticle::twoBands};
    };
    const auto stored = [&](int code) { return client.ask(message("CA00" + digits(code, 4))); };
    start();
    // Each round stores three articles, times the last of them and kills the program during a
    // fourth, after moment ninths of that time. If an order takes 900 microseconds, round 0 kills
    // at once, round 4 after 400 and round 9 after all 900.
    for (int moment = 0, code = 0; moment < 10; ++moment) {
        QElapsedTimer order;
        for (int i = 0; i < 3; ++i) {
            order.start();
            ASSERT_EQ(client.ask(message(article(++code).order())), programmed("BA00"));
        }
        const qint64 microseconds = order.nsecsElapsed() / 1000;
        client.send(message(article(++code).order()));
        QThread::usleep(microseconds * moment / 9);
        kill();
        // What the program sent before it was killed can still be read here, and reply() ends
        // because the connection has.
        const bool answered = !client.reply().isEmpty();

        start();
        for (int earlier = code - 3; earlier < code; ++earlier)
            EXPECT_EQ(stored(earlier), article(earlier).answer());
        const QString last = stored(code);
        // An answered article must be there whole. An unanswered one may be whole or absent, but
        // not stored in part.
        EXPECT_TRUE(last == article(code).answer() || (!answered && last == u"CST12345678PACA0\r")) << moment;
    }
}

using RemoteBesideScale = SendTest;

TEST_F(RemoteBesideScale, ThePriceIsOnTheScaleWhenTheAnswerComes) {
    const FrmRemoto server;
    Client client;
    ASSERT_TRUE(client.connect());
    EXPECT_EQ(client.ask(message(RemoteArticle{.code = 50}.order())), programmed("BA00"));
    // Storing the article is answered without the scale having it; the price order below takes it
    // there before its own answer.
    EXPECT_EQ(scale("select count(*) from items where code=50"), "0");
    EXPECT_EQ(client.ask(message("PP000000500000375")), programmed("PP01"));
    EXPECT_EQ(scale("select price=3.75 from items where code=50"), "1");
    EXPECT_FALSE(Estado.SistemaLibre);

    {
        // As long as this object lives, a new price is answered but doesn't reach the scale, which
        // still shows 3.75.
        const ComunicacionBalanza anotherRun;
        EXPECT_EQ(client.ask(message("PP000000500000390")), programmed("PP01"));
        EXPECT_EQ(scale("select price=3.75 from items where code=50"), "1");
    }

    atScale({"bench", "stop", "db"});
    EXPECT_EQ(client.ask(message("PP000000500000400")), programmed("PP01"));
    atScale({"bench", "start", "db"});
    // With the scale's database stopped, the shop still keeps the new price: 0000400 in the order
    // is 4 euros here.
    EXPECT_EQ(content(shop, "select euros, tran_plu='*' from articulo"), "4|0");
    EXPECT_TRUE(person.messages.isEmpty());
}

}  // namespace
