/*
 * Checks lettering by the ink it leaves in a small image, and printing by the text read back from
 * the finished PDF. The printing tests share one output path, so that they can also see whether an
 * earlier file was replaced or left alone. Where a file name would be asked of the user, scripted
 * doors supply it.
 */
#include <QDir>
#include <QImage>
#include <QPainter>
#include <QTemporaryDir>

#include "platform/files/textfile.h"
#include "platform/print/labelsheet.h"
#include "platform/print/lineprinter.h"
#include "platform/print/output.h"
#include "tests/support/fulldisk.h"
#include "tests/support/pdf.h"
#include "tests/support/scripteddoors.h"
#include "tests/support/text.h"

namespace {

// Around everything that is painted, in twips.
QRect inkOf(const std::function<void(QPainter&)>& paint) {
    // At this scale the image covers 3200 by 1600 twips; ink beyond that is cut off and goes
    // unnoticed.
    constexpr int twipsPerPixel = 4;
    QImage image(800, 400, QImage::Format_Grayscale8);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.scale(1.0 / twipsPerPixel, 1.0 / twipsPerPixel);
    paint(painter);
    painter.end();
    QRect ink;
    // Pale edge pixels don't count. A pixel adds only its top left twip, so the right and bottom
    // edges may come out up to 3 twips short.
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            if (image.constScanLine(y)[x] < 200) ink |= QRect(QPoint(x, y) * twipsPerPixel, QSize(1, 1));
    return ink;
}

TEST(Lettering, WhatDoesNotFitIsDrawnSmallerInsideItsBox) {
    // Lies well inside the image, so that ink spilling over any side would be seen.
    const QRect box(1000, 400, 568, 564);
    const TextStyle style{{.size = 12, .bold = true}, Qt::AlignHCenter};
    for (const char* text :
         {"1234567,89", "Stornierte Vorgänge gesamt", "Donaudampfschifffahrtsgesellschaft"}) {
        const QRect ink = inkOf([&](QPainter& painter) { paintText(painter, box, text, style); });
        EXPECT_TRUE(box.contains(ink)) << text;
        EXPECT_GT(ink.width(), box.width() * 3 / 4) << text;
    }
    EXPECT_LT(inkOf([&](QPainter& painter) { paintText(painter, box, "-1234567890,12", style); }).height(),
              100);
}

TEST(Lettering, ALineIsAsWideAsMeasuredOrNarrowed) {
    const QString text = "AVATAR office WAVE ñ€M";
    // The wide limit leaves the line as it is, the narrow one squeezes it. In Courier New at 7.5
    // points 22 characters take about 1980 twips, so the ink should end near 1980 and then near
    // 900.
    for (const Typeface face : {Typeface::Arial, Typeface::ArialNarrow, Typeface::CourierNew})
        for (const int width : {3000, 900}) {
            const PrintFont font{face, 7.5};
            const QRect ink = inkOf([&](QPainter& painter) { paintLine(painter, {}, text, font, width); });
            EXPECT_NEAR(ink.right(), std::min<double>(width, textWidth(text, font)), 25);
        }
    // At 10 points a Courier New character is 120 twips wide: five take 600, a sixth would make
    // 720.
    EXPECT_EQ(cutToWidth("abcdefgh", {Typeface::CourierNew, 10}, 700), "abcde");
}

class Printing : public testing::Test {
  protected:
    static void lines(LinePrinter& printer, int count, double size) {
        printer.font.size = size;
        for (int i = 0; i < count; ++i) printer.line(u"line %1"_qs.arg(i));
    }

    QList<int> linesOfPages() const {
        QList<int> counts;
        for (const QStringList& page : pdfPages(pdf)) counts.append(int(page.size()));
        return counts;
    }

    QTemporaryDir folder;
    const QString pdf = folder.filePath("out.pdf");
    LinePrinter printer{{pdf}};
};

TEST_F(Printing, AFullPageGoesOnByItselfAndNoPageStaysEmpty) {
    lines(printer, 62, 12);
    printer.newPage();
    lines(printer, 61, 12);
    printer.newPage();
    lines(printer, 2, 14);
    lines(printer, 85, 8);
    printer.newPage();
    printer.end();
    // The 62nd line moves to a second page by itself. The next 61 fill a page exactly, and
    // newPage() after them adds no empty one. The last page mixes 2 large and 85 small lines, and
    // newPage() before the end adds nothing.
    EXPECT_EQ(linesOfPages(), QList<int>({61, 1, 61, 87}));
}

TEST_F(Printing, ALineTooWideIsPrintedWhole) {
    const QString wide = QString("0123456789").repeated(20);
    printer.line(wide);
    printer.line("two\r\nparts");
    printer.end();
    // All 200 characters stay in one line, and the line break inside the second text becomes a
    // space.
    EXPECT_EQ(pdfPages(pdf), QList<QStringList>({{wide, "two parts"}}));
}

TEST_F(Printing, AnUnfinishedOrFailedDocumentLeavesTheEarlierFile) {
    replaceFile(pdf, "earlier");
    // Destroyed without end(), so nothing may reach the file.
    LinePrinter({pdf}).line("never ended");
    const PrintDocument failing{"", 2, [](QPainter&, int page) {
                                    // Fails on the second page, when the first is already painted.
                                    if (page == 1) throw std::runtime_error("no rows");
                                }};
    EXPECT_THROW(savePdf(failing, pdf), std::runtime_error);
    lines(printer, 20, 12);
    {
        const FullDisk full(1000);
        EXPECT_THROW(printer.end(), FileError);
    }
    EXPECT_EQ(readFile(pdf), "earlier");
    // Counts hidden files too, so a half-written file left beside the old one would show.
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden).size(), 1);
    EXPECT_THROW(savePdf(failing, folder.filePath("missing/out.pdf")), FileError);
}

TEST_F(Printing, EightLabelsFillOnePageRowByRow) {
    const auto paint = [](QPainter& painter, QSize size, int label) {
        paintText(painter, {{}, size}, u"L%1"_qs.arg(label), {{.size = 20}, Qt::AlignCenter});
    };
    ScriptedDoors user({}, {pdf, pdf});
    EXPECT_TRUE(printDocument(labelSheet(8, paint)));
    EXPECT_EQ(pdfPages(pdf), QList<QStringList>({{"L0 L1", "L2 L3", "L4 L5", "L6 L7"}}));
    EXPECT_TRUE(printDocument(labelSheet(3, paint)));
    // Both scripted names are used up by now, which counts as the user cancelling; the file keeps
    // the three labels.
    EXPECT_FALSE(printDocument(labelSheet(1, paint)));
    EXPECT_EQ(pdfPages(pdf), QList<QStringList>({{"L0 L1", "L2"}}));
}

TEST_F(Printing, WithoutAUserItIsCancelledAndLogged) {
    ScriptedDoors user({}, {pdf});
    // A file name is at hand, but with nobody there it must not be used: the log gets the title
    // instead.
    const AttendanceScope night(Attendance::Nobody);
    EXPECT_FALSE(printDocument(labelSheet(0, {}, "Labels")));
    EXPECT_EQ(user.logged.filter("Labels").size(), 1);
    EXPECT_FALSE(QFile::exists(pdf));
}

}  // namespace
