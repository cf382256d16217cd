/*
 * Builds reports from a small sales table, saves them as PDF or as a web page, and compares the
 * text read back from those files with the expected lines. Rows go in through add, document makes
 * the report, and printed returns one list of lines for each PDF page. The tests cover grouping
 * and order, sums, page breaks, escaping and the regional form of values.
 */
#include <QRegularExpression>
#include <QTemporaryDir>

#include "platform/data/database.h"
#include "platform/files/textfile.h"
#include "platform/print/output.h"
#include "platform/text/regional.h"
#include "tests/platform/listing.h"
#include "tests/support/pdf.h"
#include "tests/support/text.h"

namespace {

class Report : public testing::Test {
  protected:
    // The columns have no declared type, so that one table can take numbers, texts and dates as
    // counters.
    Report() { db.execute("create table sales(counter, code, name, amount)"); }

    void add(const QList<Values>& rows) {
        Transaction together(db);
        for (const Values& row : rows) db.execute("insert into sales values(?,?,?,?)", row);
        together.commit();
    }

    PrintDocument document(const QString& groupBy = {}) {
        return makeReport(listing({{"code", 20}, {"name", 34}, {"Amount", 6}}, groupBy), db, "sales");
    }

    QList<QStringList> printed(const PrintDocument& document) {
        savePdf(document, folder.filePath("report.pdf"));
        return pdfPages(folder.filePath("report.pdf"));
    }

    // Keeps the group headers in the order of printing; the column headings are in capitals and do
    // not match.
    QStringList groupLines() {
        QStringList lines;
        for (const QStringList& page : printed(document("counter"))) lines += page.filter("Counter");
        return lines;
    }

    const QString today = regional().date(QDate::currentDate());
    QTemporaryDir folder;
    // Declared after the folder it lies in: it is made after the folder and closed before the
    // folder is deleted.
    Database db = Database::create(folder.filePath("work.mdb"));
};

TEST_F(Report, PaperAndWebPageHoldTheSameRowsAndSums) {
    add({{10, 1, "<b>A&B", 1234567.79}, {2, 2, "Jamón €", 0.1}, {10, 3, Value(), 0.1}, {2, 4, "Pan", 0.2}});
    // Group 2 comes before 10 although 10 was added first and would be the lesser as text. The
    // number before "Subtotal" counts the group's rows. The sums are 0.1 + 0.2 = 0,3 and
    // 1234567.79 + 0.1 = 1234567,89, together 1234568,19.
    const QStringList body = {
        "Counter 2",       "CODE NAME AMOUNT", "2 Jamón € 0,1",       "4 Pan 0,2", "2 Subtotal 0,3",
        "Counter 10",      "CODE NAME AMOUNT", "1 <b>A&B 1234567,79", "3 0,1",     "2 Subtotal 1234567,89",
        "Total 1234568,19"};
    const PrintDocument report = document("counter");
    EXPECT_EQ(printed(report), QList<QStringList>{QStringList({"100%pan & Co Sales", "Main Street"}) + body +
                                                  QStringList{today + " 1 -- 1"}});

    saveHtml(report, folder.filePath("report.htm"));
    const QString html = QString::fromUtf8(readFile(folder.filePath("report.htm")));
    EXPECT_TRUE(html.contains("<title>Sales &lt;2023&gt;</title>"));
    EXPECT_TRUE(html.contains(">&lt;b&gt;A&amp;B</td>"));
    EXPECT_TRUE(html.contains("100%pan &amp; Co<br>Main Street"));
    QStringList rows;
    for (QString row : html.split(u'\n').filter("<tr>")) {
        // Each table row must fill three columns: a cell counts one, a span of two adds one more
        // and a span of three adds two more.
        EXPECT_EQ(row.count("<td") + row.count("colspan=\"2\"") + 2 * row.count("colspan=\"3\""), 3)
            << row.toStdString();
        row.replace(QRegularExpression("<[^>]*>"), " ");
        // The ampersand is decoded last; done first, it would turn an escaped "&amp;lt;" into a
        // second entity and decode that as well.
        rows.append(row.replace("&lt;", "<").replace("&gt;", ">").replace("&amp;", "&").simplified());
    }
    EXPECT_EQ(rows.mid(1, rows.size() - 2), body);
}

TEST_F(Report, DatesAscendAndTextsStayAsTheyFirstAppear) {
    // The two rows of 9 February are not neighbours, yet make one group. Sorted as shown text,
    // "09/02/23" would come before "31/12/22".
    add({{QDate(2023, 2, 9), 1, "", 1}, {QDate(2022, 12, 31), 2, "", 1}, {QDate(2023, 2, 9), 3, "", 1}});
    EXPECT_EQ(groupLines(), QStringList({"Counter 31/12/22", "Counter 09/02/23"}));
    // The first row now has Z and the second A, so alphabetical order would put A first.
    db.execute("update sales set counter = case code when 2 then 'A' else 'Z' end");
    EXPECT_EQ(groupLines(), QStringList({"Counter Z", "Counter A"}));
}

TEST_F(Report, EveryRowIsPrintedOnceAndNoGroupHeaderStandsLast) {
    QList<Values> rows;
    // A group gets from 1 to 11 rows, for example 8 for group 1 (7 % 11 = 7, counted from 0), so
    // that page breaks fall at different places within the groups. The code numbers all rows from
    // 0.
    for (int group = 0; group < 45; ++group)
        for (int i = 0; i <= group * 7 % 11; ++i) rows.append({group, int(rows.size()), "row", 1});
    add(rows);
    const auto pages = printed(document("counter"));
    int seen = 0;
    for (int page = 0; page < pages.size(); ++page) {
        const QStringList& lines = pages[page];
        EXPECT_EQ(lines.last(), u"%1 %2 -- %3"_qs.arg(today).arg(page + 1).arg(pages.size()));
        // The last line is the foot; headings directly above it would be cut off from their rows.
        EXPECT_FALSE(lines[lines.size() - 2].contains("CODE"));
        // Since the codes run on, a row that is lost, doubled or out of place breaks the
        // comparison from there on.
        for (const QString& line : lines.filter(" row ")) EXPECT_EQ(line, u"%1 row 1"_qs.arg(seen++));
    }
    EXPECT_EQ(seen, rows.size());
    // Each amount is 1, so the total equals the number of rows.
    EXPECT_TRUE(pages.last().contains(u"Total %1"_qs.arg(seen)));
}

TEST_F(Report, ALongTextGrowsItsRowAndEveryPageHasItsHeadings) {
    add(QList<Values>(37, {1, 1, "short", 1}));
    EXPECT_EQ(document().pageCount, 1);
    // The 37 short rows fit on one page; wrapping this one name over several lines is enough to
    // need a second page.
    db.execute("update sales set name=? where rowid=1", {QString("word ").repeated(60)});
    const auto pages = printed(document());
    ASSERT_EQ(pages.size(), 2);
    EXPECT_EQ(pages[0].join(u' ').count("word"), 60);
    EXPECT_EQ(pages[1].first(), "CODE NAME AMOUNT");

    // The text is fifty times as long as before, yet the report stays at two pages, so the height
    // of a row has a limit.
    db.execute("update sales set name=? where rowid=1", {QString("word ").repeated(3000)});
    EXPECT_EQ(document().pageCount, 2);
}

TEST_F(Report, AnEmptyListingIsOnePageWithItsHeadings) {
    for (const char* groupBy : {"", "counter"}) {
        const auto pages = printed(document(groupBy));
        ASSERT_EQ(pages.size(), 1);
        EXPECT_TRUE(pages[0].contains("CODE NAME AMOUNT"));
    }
}

// The table is empty here, so the error cannot depend on reading a row.
TEST_F(Report, AnUnknownColumnIsAnErrorAlsoWithoutRows) { EXPECT_THROW(document("nothing"), DatabaseError); }

TEST(ShownValue, IsRegional) {
    // Numbers get a decimal comma, but a text that looks like a number or a date stays as it is. A
    // time of midnight is shown in full and not taken for an empty value.
    const std::pair<Value, const char*> cases[] = {
        {12.5, "12,5"},
        {Value(), ""},
        {"007.50", "007.50"},
        {QDate(2023, 2, 9), "09/02/23"},
        {QTime(9, 7, 33), "09:07:33"},
        {QTime(0, 0), "00:00:00"},
        {QDateTime({2023, 2, 9}, {9, 7}), "09/02/23 09:07:00"},
        {"9345-67-89", "9345-67-89"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(shownValue(value), text);
}

}  // namespace
