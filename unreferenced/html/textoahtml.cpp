/*
 * Passes the window's formatted text through RTF to HTML and shows the result.
 */
#include "unreferenced/html/textoahtml.h"

#include "unreferenced/html/rtfahtml.h"

void ConvertirTextoAHtml(FrmArtText& window) {
    window.get<QTextEdit>("RTB1").selectAll();
    window.get<MemoBox>("RTB").setText(rtfToHtml(DocumentoRtf(window.formattedText())));
}
