/*
 * Runs the preview window on a grouped report of three pages and notes which page was painted
 * last. The fixture makes the table, wraps the painting, hands the document over and shows the
 * window; the tests then use buttons, keys and scripted file names.
 */
#include "platform/print/preview.h"

#include <QScrollBar>

#include "platform/data/database.h"
#include "tests/platform/listing.h"
#include "tests/support/languages.h"
#include "tests/support/pdf.h"
#include "tests/support/scripteddoors.h"

namespace {

class Preview : public InProgramFolder {
  protected:
    Preview() {
        const Database db = Database::create(path("work.mdb"));
        // Codes 1 to 100 fall into two groups: 59 rows with counter 0 and 41 with counter 1.
        db.execute(
            "create table sales as with recursive n(code) as (select 1 union all select code+1 from n where "
            "code<100) select code/60 counter, code, '<b>A&B' name, code*1.25 amount from n");
        PrintDocument document =
            makeReport(listing({{"code", 14}, {"name", 34}, {"amount", 12}}, "counter"), db, "sales");
        // The capture copies the former paintPage before the assignment replaces it, so the
        // wrapper calls that one and not itself.
        document.paintPage = [this, paint = document.paintPage](QPainter& painter, int page) {
            painted = page;
            paint(painter, page);
        };
        window.setDocument(document);
        window.show();
    }

    ~Preview() override { window.unload(); }

    int pageOnShow() {
        // Grabbing forces a repaint, so painted is up to date before it is compared. Pages count
        // from 0 inside and from 1 on show.
        window.grab();
        EXPECT_EQ(window.text("Page").text(), QString::number(painted + 1));
        return painted + 1;
    }

    int painted = -1;
    PreviewWindow& window = form<PreviewWindow>();
    QScrollArea& desk = window.get<QScrollArea>("Desk");
};

TEST_F(Preview, TurnsPagesZoomsAndClosesOnEscape) {
    expectFitsInAllLanguages(window, "Preview");
    EXPECT_EQ(pageOnShow(), 1);
    click(window.button("Turn", 3));
    EXPECT_EQ(pageOnShow(), 3);
    EXPECT_FALSE(window.button("Turn", 2).isEnabled());
    click(window.button("Turn", 1));
    EXPECT_EQ(pageOnShow(), 2);
    // A number past the end goes to the last page.
    type(window.text("Page"), "99");
    press(window.text("Page"), Qt::Key_Return);
    EXPECT_EQ(pageOnShow(), 3);

    press(desk, Qt::Key_Home);
    press(desk, Qt::Key_PageDown);
    EXPECT_EQ(pageOnShow(), 1) << "the rest of the page comes first";
    // At this zoom nothing is left to scroll, so the next PageDown turns the page at once.
    window.combo("Zoom").setCurrentIndex(0);
    EXPECT_TRUE(QTest::qWaitFor([&] { return desk.verticalScrollBar()->maximum() == 0; }));
    press(desk, Qt::Key_PageDown);
    EXPECT_EQ(pageOnShow(), 2);

    press(desk, Qt::Key_Escape);
    EXPECT_FALSE(isLoaded<PreviewWindow>());
}

TEST_F(Preview, PrintsAndSavesAndTellsAFailure) {
    // The names are used up in order: the second Print gets the one in a missing folder, and that
    // failure is the single message.
    ScriptedDoors user({},
                       {path("printed.pdf"), path("saved.pdf"), path("saved.html"), path("missing/a.pdf")});
    for (const char* name : {"Print", "Pdf", "Html", "Print"}) click(window.button(name));
    EXPECT_EQ(pdfPages(path("printed.pdf")).size(), 3);
    EXPECT_EQ(pdfPages(path("saved.pdf")), pdfPages(path("printed.pdf")));
    EXPECT_TRUE(isPlainFile(path("saved.html")));
    EXPECT_EQ(user.messages.size(), 1);
    EXPECT_TRUE(window.isEnabled());
}

}  // namespace
