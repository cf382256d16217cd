/*
 * Checks the functions that convert between bytes, text, numbers, dates and record fields, mostly
 * through tables of inputs and expected results. No state is shared and nothing outside the
 * process is needed. The cases fix the edges: what is rounded, padded, refused or passed through
 * unchanged.
 */
#include "tests/support/text.h"

#include <gtest/gtest.h>

#include "platform/text/codepage.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"

TEST(Codepage, EveryByteComesBack) {
    QByteArray all;
    // This includes the five bytes to which Windows-1252 gives no character; they must survive the
    // way there and back too.
    for (int i = 0; i < 256; ++i) all.append(char(i));
    EXPECT_EQ(toAnsi(fromAnsi(all)), all);
    // A character without a place in the code page becomes one question mark, even the emoji,
    // which takes two units in UTF-16.
    EXPECT_EQ(toAnsi(u"Ñ€ŋ😀x"), QByteArray("\xD1\x80??x"));
}

TEST(Codepage, CopiedTextIsComposed) {
    // Invisible marks vanish, the n and its loose tilde become one letter, the ligature becomes
    // two, and the special minus, hyphen and space become plain ones. Full compatibility
    // normalization would also change ½ and ª, which have to stay.
    EXPECT_EQ(composed(u"\u200Epin\u0303a con\uFB01\u00ADtada \u221218\u202F°C E\u2011120 ½ ª ż"_qs),
              u"piña confitada -18 °C E-120 ½ ª ż"_qs);
}

TEST(Numbers, LeadingNumber) {
    // Blanks are skipped even inside the number, so " - 3 4x" gives -34. A comma or a second point
    // ends it, and no number at all gives 0.
    const std::pair<QString, double> cases[] = {{"12.5 kg", 12.5}, {"12,5", 12}, {" - 3 4x", -34}, {"", 0},
                                                {"abc", 0},        {".5", 0.5},  {"1.2.3", 1.2}};
    for (const auto& [text, number] : cases) EXPECT_EQ(leadingNumber(text), number) << text.toStdString();
}

TEST(Numbers, RegionalNumberTakesTheWholeText) {
    // Here the point groups thousands and the comma starts the decimals; anything left over gives
    // no number at all.
    EXPECT_EQ(regionalNumber(u" 1.234,5 "), 1234.5);
    EXPECT_EQ(regionalNumber(u"-3"), -3);
    for (const char16_t* text : {u"", u"12 kg", u"1,2,3", u"x"}) EXPECT_FALSE(regionalNumber(text));
}

TEST(Numbers, RoundingWorksOnTheDecimalText) {
    struct Case {
        double x;
        int decimals;
        double even, up;
    };
    // 2.675 is stored slightly below its written value, yet rounds to 2.68 because the decimal
    // text counts. The two ways differ at ties: 0.125 gives 0.12 or 0.13, and -2.5 gives -2 or -3,
    // away from zero. 3.455 gives 3.46 both ways, as 6 is even.
    for (const Case& c : {Case{2.675, 2, 2.68, 2.68},
                          {0.125, 2, 0.12, 0.13},
                          {-2.5, 0, -2, -3},
                          {0.5, 0, 0, 1},
                          {3.455, 2, 3.46, 3.46},
                          {999.995, 2, 1000, 1000},
                          {0.004, 2, 0, 0},
                          {1.005, 2, 1, 1.01}}) {
        EXPECT_EQ(roundHalfEven(c.x, c.decimals), c.even) << c.x;
        EXPECT_EQ(roundHalfUp(c.x, c.decimals), c.up) << c.x;
    }
}

TEST(Numbers, Texts) {
    // The sum is really 0.30000000000000004; the text leaves out that noise, and large or tiny
    // numbers get no exponent.
    EXPECT_EQ(plainNumber(0.1 + 0.2), u"0.3");
    EXPECT_EQ(plainNumber(1e15), u"1000000000000000");
    EXPECT_EQ(plainNumber(-0.00001), u"-0.00001");
    EXPECT_EQ(regionalText(12.5), u"12,5");
    // The zeros set the least number of digits, and the decimals are rounded: 2.675 becomes
    // 0002.68. The sign comes on top of the width, and longer numbers are not cut.
    EXPECT_EQ(masked(2.675, QLatin1String("0000.00"), u'.'), u"0002.68");
    EXPECT_EQ(masked(-7, QLatin1String("000")), u"-007");
    EXPECT_EQ(masked(12345, QLatin1String("0.0")), u"12345,0");
}

TEST(Regional, Dates) {
    // Two-digit years up to 68 belong to 2000 and those from 69 to 1900. A day that does not
    // exist, a year of three digits or a missing part gives no date.
    const std::pair<const char16_t*, QDate> cases[] = {{u"05/03/24", QDate(2024, 3, 5)},
                                                       {u"5-3-1999", QDate(1999, 3, 5)},
                                                       {u"01.02.68", QDate(2068, 2, 1)},
                                                       {u"01.02.69", QDate(1969, 2, 1)},
                                                       {u"2024-03-05", QDate(2024, 3, 5)},
                                                       {u"31/02/24", QDate()},
                                                       {u"05/03/202", QDate()},
                                                       {u"12/24", QDate()}};
    for (const auto& [text, day] : cases) EXPECT_EQ(regional().readDate(text).value_or(QDate()), day);
    // Unlike readDate, this carries the surplus over: February 1999 has 28 days, so day 31 is 3
    // March.
    EXPECT_EQ(rolledDate(31, 2, 99), QDate(1999, 3, 3));
    EXPECT_EQ(regional().dateTime(QDateTime(QDate(2024, 3, 5), QTime(9, 7, 3))), u"05/03/24 09:07:03");
}

TEST(Records, WrittenItems) {
    // Blanks before an item are skipped, #TRUE# reads as -1, and an empty place and an empty
    // quoted text both give an empty item.
    EXPECT_EQ(readWritten(u"5,\"a,b\", #TRUE#,,\"\""), QStringList({"5", "a,b", "-1", "", ""}));
    // Quotes inside the text and the line end are dropped, so the written item stays one item on
    // one line.
    EXPECT_EQ(writtenText("say \"x\"\r\n"), u"\"say x\"");
}

TEST(Records, FixedFields) {
    // Positions count from 1: the fifth character is e, and of the 4 asked for just 2 are left. A
    // start behind the end gives an empty text.
    EXPECT_EQ(cut(u"abcdef", 5, 4), u"ef");
    EXPECT_EQ(cut(u"abc", 9, 4), u"");
    // leftField pads on the right, while rightField keeps the last characters of a text that is
    // too long.
    EXPECT_EQ(leftField(u"abc", 5) + rightField(u"12345", 3), u"abc  345");
    EXPECT_EQ(digits(123456, 5), u"123456");
    // The least 64-bit number has no positive counterpart, so its digits cannot be had by negating
    // it.
    EXPECT_EQ(digits(std::numeric_limits<qint64>::min(), 5), u"-9223372036854775808");
}
