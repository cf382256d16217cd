/*
 * Saves ReporE8 as a PDF and counts the price labels on its only page.
 */
#include "platform/print/output.h"
#include "tests/support/pdf.h"
#include "tests/support/programfolder.h"
#include "unreferenced/cards/repore8.h"

class Cards : public InProgramFolder {};

TEST_F(Cards, EightPriceCardsOnOnePage) {
    // The variable, when set, keeps the PDF outside the test's own folder.
    const QString file = qEnvironmentVariable("TESSELQN_PICTURES", folder.path()) + "/cards.pdf";
    savePdf(ReporE8(), file);
    ASSERT_EQ(pdfPages(file).size(), 1);
    EXPECT_EQ(pdfPages(file)[0].join(' ').count("Precio:"), 8);
}
