/*
 * Sends 10,000 articles, then 50 changed prices, then everything once more, and checks after each
 * what was written. The server's question counter shows how many statements were needed, and
 * triggers on items note the rows that were touched.
 */
#include "tests/scale/send/fullshop.h"

namespace {

class TenThousand : public FullShop {
  protected:
    TenThousand() : FullShop(10000) {}
};

TEST_F(TenThousand, ArriveWholeAndThenOnlyTheChangedOnes) {
    const char answers[] =
        "select variable_value from information_schema.global_status where variable_name='questions'";
    const int before = scale(answers).toInt();
    send();
    // Fewer than 1,000 questions for 10,000 articles is possible only if many rows share a
    // statement.
    EXPECT_LT(scale(answers).toInt() - before, 1000) << "a far scale answers each after its time";
    ASSERT_EQ(Estado.ErrorComunicacion, 0);
    expectSame(items(), expected(price));
    expectMasterData();
    EXPECT_EQ(content(shop, "select count(*) from articulo where tran_plu='*'"), "10000");

    watcher.execute("create table written(code int)");
    for (const char* event : {"insert", "update"})
        watcher.execute(
            u"create trigger note_%1 after %1 on items for each row insert into written values(new.code)"_qs
                .arg(event));
    // Codes 7, 207 and so on up to 9807: 50 articles, each 1 dearer.
    const auto changed = [](int code) { return price(code) + (code % 200 == 7 ? 1 : 0); };
    for (int code = 7; code <= articles; code += 200) store(code, changed(code));
    sendChanges();
    // 50 writes, 50 different codes, 50 of them changed ones: nothing is written twice and no
    // unchanged row is touched.
    EXPECT_EQ(scale("select count(*),count(distinct code),sum(code%200=7) from written"), "50|50|50");
    expectSame(items(), expected(changed));

    // What the scale has already isn't written again, not even by a full send.
    watcher.execute("delete from written");
    send();
    EXPECT_EQ(scale("select count(*) from written"), "0");
    watcher.execute("drop table written");
}

}  // namespace
