#include "tests/scale/send/fullshop.h"
#include "tests/support/benchmark.h"

namespace {

class Sending : public FullShop {
  protected:
    Sending() : FullShop(10000) {}

    // The scale's items, one insert a row in one transaction.
    QString itemsScript() {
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
        return script + "commit;\n";
    }

    Cost fillingItems(const std::function<Cost()>& measured) {
        return fastestOf(3, [&] {
            watcher.execute("delete from items");
            const Cost cost = measured();
            EXPECT_EQ(scale("select count(*) from items"), "10000");
            return cost;
        });
    }
};

TEST_F(Sending, TenThousandArticles) {
    const Cost sent = fillingItems([] { return measure([] { send(); }); });
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    const QString script = itemsScript();
    const Cost loaded = fillingItems([&] { return measureMariadb(script); });
    report("full send of 10,000 articles", sent, "mariadb", loaded, {.times = 1.5});
}

}  // namespace
