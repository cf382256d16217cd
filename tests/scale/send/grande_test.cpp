#include <QElapsedTimer>
#include <QProcess>
#include <iostream>

#include "platform/files/textfile.h"
#include "tests/scale/send/bigshop.h"

namespace {

class TenThousand : public BigShop {
  protected:
    TenThousand() : BigShop(10000) {}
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

// Prints how long the send takes, and the server's own client for the same rows.
TEST_F(TenThousand, TakeAtMostThreeTimesAsLongAsTheServersClient) {
    watcher.execute("delete from items");
    QElapsedTimer timer;
    timer.start();
    send();
    const qint64 sent = timer.elapsed();
    ASSERT_EQ(Estado.ErrorComunicacion, 0);

    // The rows as the client would load them: one insert a row in one transaction.
    const ServerRows rows = watcher.query("select * from items");
    QString script = "start transaction;\n";
    for (const auto row : rows) {
        QStringList values;
        for (int i = 0; i < rows.columnNames().size(); ++i) {
            const Value value = row[i];
            values += value.isNull()   ? "null"
                      : value.isText() ? '\'' + value.text().replace(u'\'', "''") + '\''
                                       : value.text();
        }
        script +=
            "insert into items (" + rows.columnNames().join(u',') + ") values (" + values.join(u',') + ");\n";
    }
    const QString file = path("items.sql");
    replaceFile(file, (script + "commit;\n").toUtf8());
    watcher.execute("delete from items");
    QProcess client;
    client.setStandardInputFile(file);
    client.setProcessEnvironment([] {
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("MYSQL_PWD", LeerClaveBalanza());
        return environment;
    }());
    timer.restart();
    client.start("mariadb",
                 {"--host=127.0.0.1", "--user=corvMaster", "--default-character-set=utf8mb4", "mbd"});
    ASSERT_TRUE(client.waitForFinished(120'000));
    const qint64 loaded = timer.elapsed();
    ASSERT_EQ(scale("select count(*) from items"), "10000") << client.readAllStandardError().toStdString();

    std::cout << "10,000 articles: sent in " << sent << " ms, loaded by the client in " << loaded
              << " ms: " << double(sent) / double(loaded) << " times\n";
    EXPECT_LE(sent, 3 * loaded);
}

}  // namespace
