/*
 * Checks the database client of the scale against a running server and, for the login, against a
 * host played in this process. enBalanza sends statements to the server apart from the client
 * under test, and atScale kills, pauses and restarts it. The tests share that server: whoever
 * changes a global setting or stops it has to put it back before the end, or the tests after it
 * fail. Temporary tables belong to the connection that made them and need no such care.
 */
#include "platform/link/scaledatabase.h"

#include <gtest/gtest.h>

#include <QCryptographicHash>
#include <QElapsedTimer>
#include <QTcpServer>
#include <QTcpSocket>

#include "platform/link/giveup.h"
#include "tests/support/errors.h"
#include "tests/support/scale.h"
#include "tests/support/text.h"

namespace {

// One second for each wait keeps the tests with silent hosts short.
const ServerAddress scale{.host = "127.0.0.1",
                          .user = "corvMaster",
                          .password = "vorpid",
                          .database = "mbd",
                          .seconds = 1,
                          .answerSeconds = 1};
// The played host below sends no error of its own, so this number comes from the client, unlike
// 1045, which the server sends.
constexpr int refusedHere = 5010;  // a login method

TEST(ScaleDatabase, ReadsAndWritesRows) {
    ScaleDatabase db;
    db.open(scale);
    const ServerRows items =
        db.query("select Code,Name,Price,Icon from mbd.Items where code>? order by code", {100});
    ASSERT_EQ(items.size(), 12u);
    // Columns are found whatever the case of their name: the statement says Name and Price, the
    // test asks for "name" and "PRICE".
    EXPECT_EQ(items[3]["name"].text(), "JAMÓN SERRANO CORTADO");
    EXPECT_EQ(items[3]["PRICE"].number(), 22.4);
    EXPECT_TRUE(items[3]["icon"].isNull());

    // A statement other than a select can return rows as well.
    EXPECT_EQ(db.query("repair table mbd.workmodeop").size(), 1u);
    // Both kinds of quotes, a backslash and letters beyond ASCII would spoil the statement or the
    // text if the value were not passed on properly.
    const QString name = "PIÑA 'O\" \\ €";
    EXPECT_EQ(db.execute("update items set name=?,stock=? where code=?", {name, 1.5, 203}), 1);
    // By default a MySQL server counts the rows it changed and would answer 0 to the same text
    // again; here the rows found count.
    EXPECT_EQ(db.execute("update items set name=? where code=?", {name, 203}), 1)
        << "matched, though not changed";
    EXPECT_EQ(db.query("select name from items where stock=1.5")[0][0].text(), name);
}

TEST(ScaleDatabase, SavesARowByItsKeyWithOnlyTheColumnsTold) {
    ScaleDatabase db;
    db.open(scale);
    // The answer tells whether the row is new. The third argument is written in both cases, the
    // last one just to a new row: the second call sets percent to 4 but leaves the name "NEW".
    EXPECT_TRUE(db.save("vats", {{"code", 77}}, {{"percent", 12.5}}, {{"name", "NEW"}}));
    EXPECT_FALSE(db.save("vats", {{"code", 77}}, {{"percent", 4}}, {{"name", "OLD"}}));
    const ServerRows rows = db.query("select * from vats where code=77");
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_EQ(rows[0]["name"].text(), "NEW");
    EXPECT_EQ(rows[0]["percent"].number(), 4);
}

TEST(ScaleDatabase, WritesManyRowsEachWithItsOwnColumns) {
    ScaleDatabase db;
    db.open(scale);
    db.execute(
        "create temporary table many(code int, price decimal(10,2) default 7, name varchar(20) charset "
        "utf8)");
    db.insert(
        "many",
        {{{"code", 1}, {"price", 1.5}}, {{"code", 2}, {"name", "PIÑA €"}}, {{"code", 3}, {"name", "3"}}});
    // The rows name different columns, and what a row does not name must stay. Row 1 keeps its
    // price 1.5, row 2 trades the default 7 for 2.35 and loses its name, and row 3 keeps the name
    // "3".
    db.update("many", {{{"code", 1}, {"name", "AÑO"}},
                       {{"code", 2}, {"price", 2.35}, {"name", Value()}},
                       {{"code", 3}, {"price", 4}}});
    QString rows;
    for (const auto row : db.query("select * from many order by code"))
        rows += row[0].text() + u'|' + row[1].text() + u'|' + row[2].text() + u' ';
    // Decimals are read without trailing zeros, 1.5 and 4 instead of 1.50 and 4.00, and a NULL
    // reads as an empty text.
    EXPECT_EQ(rows, "1|1.5|AÑO 2|2.35| 3|4|3 ");
}

TEST(ScaleDatabase, GivesEachColumnWhatItCanHold) {
    // The expected text joins the values of both rows, with ? for NULL. "71" means that NULL
    // became the default 7 and 1 stayed 1; for e, NULL became an empty text, so just "1" is left.
    // The column i has no default and falls back on its first value N, while g may be NULL and
    // ignores its default.
    struct {
        const char *name, *type, *shown;  // in a row that was given NULL and in one with the number 1
    } const columns[] = {
        {"a", "int null default 7", "?1"},
        {"b", "int not null default 7", "71"},
        {"c", "int not null", "01"},
        {"d", "varchar(9) not null default 'it''s'", "it's1"},
        {"e", "varchar(9) not null", "1"},
        {"f", "bit(2) not null default b'10'", "21"},
        {"g", "enum('0','1','2') null default '2'", "?1"},
        {"h", "enum('0','1','2') not null default '2'", "21"},
        {"i", "enum('N','1') not null", "N1"},
    };
    // No row gives a value for own or more. The first is required and has no default, which a
    // strict server refuses; the second is computed and cannot be written.
    QString types =
        "create or replace table kinds (id int auto_increment primary key, code int,"
        " own text not null, more int as (code+1)";
    Columns nulls, ones;
    for (const auto& [name, type, shown] : columns) {
        types += u",%1 %2"_qs.arg(QLatin1String(name), QLatin1String(type));
        nulls.append({name, Value()});
        ones.append({name, 1});
    }
    // With an empty mode the server bends values that do not fit, with TRADITIONAL it refuses
    // them; the result must be the same. A global mode applies to connections opened later, hence
    // a new client in each round.
    for (const char* mode : {"", "TRADITIONAL"}) {
        enBalanza(u"set global sql_mode='%1'; %2)"_qs.arg(QLatin1String(mode), types));
        ScaleDatabase db;
        db.open(scale);
        db.missing();
        // The rows are joined in the order of their code, so the row that was given NULLs must
        // have the lower code at each call.
        const auto expect = [&](const char* after) {
            const ServerRows rows = db.query("select * from kinds order by code");
            for (const auto& [name, type, shown] : columns) {
                QString both;
                for (const auto row : rows) both += row[name].isNull() ? "?" : row[name].text();
                EXPECT_EQ(both, shown) << type << ' ' << mode << " after " << after;
            }
        };
        db.insert("mbd.kinds", {Columns{{"code", 1}} + nulls, Columns{{"code", 2}} + ones});
        expect("an insert");
        // Compared with a number, an ENUM goes by position, where 1 means the first value '0'. The
        // row with the text '1' has to be found: it is the one with code 2, which now becomes 0.
        EXPECT_TRUE(db.update("kinds", {{"g", 1}}, {{"code", 0}})) << "found by an ENUM";
        // Code 0 held the ones and code 1 the NULLs; this swaps their contents, so the NULLs are
        // again in the lower row.
        db.update("kinds", {Columns{{"code", 0}} + nulls, Columns{{"code", 1}} + ones});
        expect("an update of both");
        db.update("kinds", {{"code", 0}}, ones);
        // The ones went to code 0 just before, so this row moves to -1 to stand before it.
        db.update("kinds", {{"code", 1}}, nulls + Columns{{"code", -1}});
        expect("an update of each");
    }
    // The global mode outlives this test and would change the ones after it.
    enBalanza("set global sql_mode=default");
}

TEST(ScaleDatabase, LeavesToTheServerWhatItGivesNewRowsByItself) {
    // The trigger puts 5 into own when it gets a NULL there. A client that filled in a 0 for the
    // column nobody gave would hide that.
    enBalanza(
        "create table filled (code int, own int not null, name varchar(9) not null, price int default 7);"
        "create trigger filling before insert on filled for each row set new.own=ifnull(new.own,5);"
        "create table hidden (code int, own int not null, name varchar(9) not null, price int default 7);"
        "create view seen as select * from hidden");
    ScaleDatabase db;
    db.open(scale);
    db.missing();
    for (const auto& [table, rows] : {std::pair{"filled", "1|5|a| 2|0|| "}, {"seen", "1|0|a| 2|0|| "}}) {
        // No table has the column "lacked", and that must not cost the row its other values. A
        // price given as NULL stays NULL instead of becoming the default 7, which is why the
        // fourth text is empty.
        db.insert(table, {{{"code", 1}, {"name", "a"}, {"price", Value()}, {"lacked", Value()}},
                          {{"code", 2}, {"name", Value()}, {"price", Value()}}});
        QString found;
        for (const auto row : db.query(u"select * from %1 order by code"_qs.arg(QLatin1String(table))))
            found +=
                row[0].text() + u'|' + row[1].text() + u'|' + row[2].text() + u'|' + row[3].text() + u' ';
        EXPECT_EQ(found, rows) << table;
    }
    EXPECT_TRUE(db.errors.empty());
}

TEST(ScaleDatabase, FollowsAServerWithOtherNames) {
    // Each entry reads ours=theirs, first the table and then its columns; a name without = is the
    // same on both sides, and null stands in for a column the server does not have.
    static constexpr ServerNames::Table tables[] = {{"vats=taxes", "code=number name percent"},
                                                    {"items", "code vat=tax barcode lot=null"},
                                                    {"barcode=formats", "code"}};
    const ServerNames names(tables);
    // Names inside quotes stay. In a join each alias follows its own table, so v.code becomes
    // v.number while i.code stays, and the bare vat becomes tax. The word barcode changes as a
    // table, but not as a column of items.
    const std::pair<const char*, const char*> statements[] = {
        {"select code,name from mbd.Vats where code=? order by code",
         "select number,name from mbd.taxes where number=? order by number"},
        {"select barcode from items where barcode='code'", "select barcode from items where barcode='code'"},
        {"select v.code,i.code,vat from vats as v join items i on i.vat=v.code",
         "select v.number,i.code,tax from taxes as v join items i on i.tax=v.number"},
        {"insert into vats (code,name) values (?,?)", "insert into taxes (number,name) values (?,?)"},
        {"delete from barcode", "delete from formats"},
        {"select lot from items", "select null from items"},
    };
    for (const auto& [ours, theirs] : statements) EXPECT_EQ(names.toServer(ours), theirs);

    ScaleDatabase db(names);
    db.open(scale);
    db.execute("create temporary table taxes (number int, name char(10), percent double)");
    db.save("vats", {{"code", 3}}, {{"name", "x"}});
    // The server calls the column number; in the answer it goes by our name again.
    EXPECT_EQ(db.query("select * from vats")[0]["code"], Value(3));

    // Beside it the server has a table "vats" of its own, which takes a NULL there.
    db.execute("drop table taxes");
    // The temporary table had to go first, as it would hide this one from the client's connection.
    enBalanza("create table taxes (number int, name char(10) not null)");
    db.missing();
    db.save("vats", {{"code", 4}}, {{"name", Value()}});
    // The empty text shows that the column was looked up in taxes, where name must not be NULL.
    EXPECT_EQ(db.query("select name from vats")[0][0], Value(""));
}

TEST(ScaleDatabase, TellsARefusedLoginFromALostLink) {
    ScaleDatabase db;
    ServerAddress wrong = scale;
    wrong.password = "wrong";
    // 1045 is the server's number for access denied; a lost link has to be told apart from it, as
    // further down.
    EXPECT_EQ(errorOf<ServerError>([&] { db.open(wrong); }), 1045);
    EXPECT_FALSE(db.isOpen());

    db.open(scale);
    atScale({"bench", "kill", "db"});
    try {
        db.query("select 1");
        FAIL() << "answered by a dead server";
    } catch (const ServerError& error) {
        EXPECT_TRUE(error.linkLost()) << error.number;
    }
    atScale({"bench", "start", "db"});
    // The same object can be opened again after its link was lost, without being closed first.
    db.open(scale);
    EXPECT_EQ(db.query("select count(*) from htickets")[0][0].whole(), 32);
}

TEST(ScaleDatabase, WorksAlikeOnAServerThatIsSetUpOtherwise) {
    // A MySQL server does not run init_connect for accounts with administrator rights, so the test
    // needs a user whose rights end at one database.
    enBalanza("create user plain@'%' identified by 'vorpid'");
    enBalanza("grant all on mbd.* to plain@'%'");
    // Left to these settings, the connection would use another character set and its writes would
    // stay uncommitted.
    enBalanza("set global init_connect='set names utf8mb4', global autocommit=0");
    ServerAddress plain = scale;
    plain.user = "plain";
    ScaleDatabase db;
    db.open(plain);
    db.execute("update items set name=? where code=203", {"PIÑA Ó"});
    EXPECT_EQ(db.query("select name from items where code=203")[0][0].text(), "PIÑA Ó");
    db.close();
    // Read from outside after the client has closed: the name is there only if the update was
    // committed.
    EXPECT_EQ(enBalanza("select name from items where code=203"), "PIÑA Ó");
    enBalanza("set global init_connect='', global autocommit=1");

    db.open(scale);
    db.execute("create temporary table marks (cancelled bit(1), wide bit(12))");
    // Bit columns arrive as raw bytes. 259 is 1 * 256 + 3 and takes two of them, which shows
    // whether they are put together in the right order.
    db.execute("insert into marks values (?,?),(0,null)", {1, 259});
    const ServerRows marks = db.query("select * from marks");
    EXPECT_EQ(marks[0]["cancelled"], Value(1));
    EXPECT_EQ(marks[0]["wide"], Value(259));
    EXPECT_EQ(marks[1]["cancelled"], Value(0));
}

TEST(ScaleDatabase, GivesNoHostThePasswordInTheClear) {
    enBalanza("install soname 'auth_pam_v1'");
    enBalanza("create user asked@'%' identified via pam");  // by the method "dialog"
    ServerAddress asked = scale;
    asked.user = "asked";
    ScaleDatabase db;
    // The dialog method would send the password readable, so the client has to end the login by
    // itself.
    EXPECT_EQ(errorOf<ServerError>([&] { db.open(asked); }), refusedHere);
}

// Plays a scale whose greeting names one method, and which then asks for the password by another. It lets in
// whoever proves that he knows it in the usual way, and obeys each statement.
class AskingHost : public QTcpServer {
  public:
    // Without a port given, the system picks a free one, which the test reads from serverPort. The
    // work is done in signal handlers, so the host answers only while this thread handles events.
    AskingHost(const QByteArray& greeting, const QByteArray& method) {
        listen(QHostAddress::LocalHost);
        connect(this, &QTcpServer::newConnection, this, [=, this] {
            QTcpSocket* const client = nextPendingConnection();
            const auto send = [client](char number, const QByteArray& packet) {
                // A packet starts with three length bytes, lowest first, and its number. Just the
                // lowest is filled in here, so a packet must stay below 256 bytes.
                client->write(char(packet.size()) + QByteArray(2, '\0') + number + packet);
            };
            const QByteArray abilities = QByteArray::fromHex("dff7080200bf0f15");
            // The 20 bytes of salt travel in two parts, the first 8 here and the other 12 after
            // the gap, as the greeting of the protocol has them.
            send(0, "\n8.0.36" + QByteArray(5, '\0') + salt.left(8) + '\0' + abilities +
                        QByteArray(10, '\0') + salt.mid(8) + '\0' + greeting + '\0');
            connect(client, &QTcpSocket::readyRead, this, [=, this] {
                const QByteArray packet = client->readAll();
                // Everything received is kept, so that the test can search it for the password.
                heard += packet;
                // Answers carry the next number after the packet they reply to. The client's first
                // login packet is 1 and gets the request for the other method as 2; its proof is 3
                // and is checked before 4 is sent. A later statement starts again at 0 and gets
                // its OK as 1.
                const char number = char(packet[3] + 1);
                if (number == 2) return send(number, '\xfe' + method + '\0' + salt + '\0');
                if (number == 4 && packet.mid(4) != proof()) return client->close();
                send(number, QByteArray::fromHex("00000002000000"));
            });
        });
    }

    QByteArray heard;

  private:
    static QByteArray proof() {
        const auto hash = [](const QByteArray& bytes) {
            return QCryptographicHash::hash(bytes, QCryptographicHash::Sha1);
        };
        QByteArray known = hash(scale.password.toLatin1());
        // The usual proof is SHA1(password) combined by XOR with SHA1(salt +
        // SHA1(SHA1(password))). The mask must be ready before the loop, which overwrites the
        // first hash in place.
        const QByteArray mask = hash(salt + hash(known));
        for (int i = 0; i < known.size(); ++i) known[i] = char(known[i] ^ mask[i]);
        return known;
    }
    static inline const QByteArray salt = "12345678901234567890";
};

TEST(ScaleDatabase, LooksAtHowAHostAsksForThePasswordAndNotAtItsGreeting) {
    const char* const methods[] = {"mysql_native_password", "sha256_password", "caching_sha2_password",
                                   "mysql_clear_password"};
    for (const char* greeting : methods)
        for (const char* method : methods) {
            const AskingHost host(greeting, method);
            ServerAddress asking = scale;
            asking.port = host.serverPort();
            ScaleDatabase db;
            // Both pointers come from the same array, so comparing addresses is enough. Of the 16
            // pairs the 4 that ask by the first method log in, whatever the greeting named.
            const int expected = method == methods[0] ? 0 : refusedHere;
            EXPECT_EQ(errorOf<ServerError>([&] { db.open(asking); }), expected) << greeting << ' ' << method;
            EXPECT_EQ(db.isOpen(), expected == 0);
            EXPECT_FALSE(host.heard.contains(asking.password.toLatin1()));
        }
}

TEST(ScaleDatabase, WaitsNoLongerThanTold) {
    ScaleDatabase db;
    ServerAddress switchedOff = scale;
    switchedOff.host = "10.0.0.1";
    QElapsedTimer clock;
    clock.start();
    EXPECT_NE(errorOf<ServerError>([&] { db.open(switchedOff); }), 0);

    db.open(scale);
    // A paused server keeps its connections but does not answer, so just the client's own time
    // limit can end the query.
    atScale({"bench", "pause", "db"});
    EXPECT_NE(errorOf<ServerError>([&] { db.query("select 1"); }), 0);
    atScale({"bench", "resume", "db"});
    // Two waits of about a second each have to fit in, with room for the bench commands.
    EXPECT_LT(clock.elapsed(), 10'000);
}

TEST(ScaleDatabase, AStopEndsTheWaitForAHungServer) {
    ScaleDatabase db;
    ServerAddress patient = scale;
    // With limits of an hour, the test can end soon only if the stop cuts the waits short.
    patient.seconds = patient.answerSeconds = 3600;
    db.open(patient);
    atScale({"bench", "pause", "db"});
    // Set before the calls, so both the query and the new login begin with the stop already in
    // force. It is not tied to one connection and has to be taken back, or later tests would give
    // up too.
    giveUpWaits(true);
    EXPECT_NE(errorOf<ServerError>([&] { db.query("select 1"); }), 0);
    EXPECT_NE(errorOf<ServerError>([&] { db.open(patient); }), 0);
    giveUpWaits(false);
    atScale({"bench", "resume", "db"});
}

}  // namespace
