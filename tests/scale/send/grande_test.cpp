#include <QElapsedTimer>
#include <QProcess>
#include <iostream>

#include "platform/files/textfile.h"
#include "tests/scale/send/bigshop.h"

namespace {

class TenThousand : public BigShop {
  protected:
    TenThousand() : BigShop(10000) {}

    qint64 timeToSend() {
        watcher.execute("delete from items");
        QElapsedTimer timer;
        timer.start();
        send();
        EXPECT_EQ(Estado.ErrorComunicacion, 0);
        return timer.elapsed();
    }

    // The same rows, one insert a row in one transaction.
    qint64 timeToLoad() {
        const ServerRows rows = watcher.query("select * from items");
        QString script = "start transaction;\n";
        for (const auto row : rows) {
            QStringList values;
            for (int i = 0; i < rows.columnNames().size(); ++i) {
                const Value value = row[i];
                const QString text = value.text();
                values += value.isNull()   ? "null"
                          : value.isText() ? '\'' + QString(text).replace(u'\'', "''") + '\''
                                           : text;
            }
            script += u"insert into items (%1) values (%2);\n"_qs.arg(rows.columnNames().join(u','),
                                                                      values.join(u','));
        }
        const QString file = path("items.sql");
        replaceFile(file, (script + "commit;\n").toUtf8());
        watcher.execute("delete from items");
        QProcess client;
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("MYSQL_PWD", LeerClaveBalanza());
        client.setProcessEnvironment(environment);
        client.setStandardInputFile(file);
        QElapsedTimer timer;
        timer.start();
        client.start("mariadb",
                     {"--host=127.0.0.1", "--user=corvMaster", "--default-character-set=utf8mb4", "mbd"});
        EXPECT_TRUE(client.waitForFinished(120'000));
        const qint64 elapsed = timer.elapsed();
        EXPECT_EQ(scale("select count(*) from items"), "10000")
            << client.readAllStandardError().toStdString();
        return elapsed;
    }
};

TEST_F(TenThousand, ArriveWholeAndThenOnlyTheChangedOnes) {
    send();
    ASSERT_EQ(Estado.ErrorComunicacion, 0);
    expectSame(items(), expected(price));
    expectMasterData();
    EXPECT_EQ(content(shop, "select count(*) from articulo where tran_plu='*'"), "10000");

    watcher.execute("create table written(code int)");
    for (const char* event : {"insert", "update"})
        watcher.execute(
            u"create trigger note_%1 after %1 on items for each row insert into written values(new.code)"_qs
                .arg(event));
    const auto changed = [](int code) { return price(code) + (code % 200 == 7 ? 1 : 0); };
    for (int code = 7; code <= articles; code += 200) store(code, changed(code));
    sendChanges();
    EXPECT_EQ(scale("select count(*),count(distinct code),sum(code%200=7) from written"), "50|50|50");
    expectSame(items(), expected(changed));

    // What the scale has already isn't written again, not even by a full send.
    watcher.execute("delete from written");
    send();
    EXPECT_EQ(scale("select count(*) from written"), "0");
    watcher.execute("drop table written");
}

// Prints how long the send takes, and the server's own client for the same rows. On a busy machine one
// comparison may be unfair, three are not.
TEST_F(TenThousand, TakeAtMostThreeTimesAsLongAsTheServersClient) {
    double times = 0;
    for (int attempt = 0; attempt < 3; ++attempt) {
        const qint64 sent = timeToSend();
        const qint64 loaded = timeToLoad();
        times = double(sent) / double(loaded);
        std::cout << "10,000 articles: sent in " << sent << " ms, loaded by the client in " << loaded
                  << " ms: " << times << " times\n";
        if (times <= 3) break;
    }
    EXPECT_LE(times, 3);
}

}  // namespace
