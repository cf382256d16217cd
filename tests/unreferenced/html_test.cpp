/*
 * Converts rich text to HTML, first from strings and from a built document, then through the text
 * window, where the page must land in the box RTB.
 */
#include "tests/support/shop.h"
#include "unreferenced/html/rtfahtml.h"
#include "unreferenced/html/textoahtml.h"

TEST(Html, RichTextBecomesAPage) {
    EXPECT_EQ(rtfToHtml("{\\rtf1 \\view text\\par}"), "");
    // \fs17 counts half points and gives 8,5pt; \cf1 takes the colour 5, 10, 255, written #050AFF;
    // \f1 takes Times.
    EXPECT_EQ(
        rtfToHtml("{\\rtf1{\\fonttbl{\\f0\\fnil Arial;}{\\f1 Times;}}{\\colortbl ;\\red5\\green10\\blue255;}"
                  "\r\n\\viewkind4\\pard\\qc\\cf1\\b\\f1\\fs17 Hola\r\n\\par }"),
        "<html><head><title>Rtf Document Converted</title></head><body><div align='center'><font "
        "style='font-style:normal;text-decoration:none;font-weight:bold;font-size:8,5pt;color:#050AFF;"
        "font-family:Times;'>\r\nHola\r\n</font>\r\n\r\n</body></html>");
    const QString page = rtfToHtml(DocumentoRtf({{"uno "}, {"dos", true}, {"\ntres"}}));
    EXPECT_TRUE(page.contains(QRegularExpression("(?s)uno.*<b> dos.*</b>.*tres"))) << qPrintable(page);
    // Unknown fonts and colours or an unclosed picture must still give some page.
    for (const char* broken :
         {"\\colortbl\\red;}\r\n\\view\\f9\\cf77 x\r\n\\par", "\r\n\\view{\\pict\r\n\\par"})
        EXPECT_NE(rtfToHtml(broken), "");
}

class HtmlOfTexts : public InShop {};

TEST_F(HtmlOfTexts, ThePageReplacesTheMarkUp) {
    FrmArtText& window = form<FrmArtText>();
    window.get<QTextEdit>("RTB1").setPlainText("uno");
    ConvertirTextoAHtml(window);
    const QString page = window.get<MemoBox>("RTB").text();
    EXPECT_TRUE(page.startsWith(u"<html>") && page.contains(u"uno")) << qPrintable(page);
    window.unload();
}
