/*
 * Writes runs of formatted text as an RTF document, with the line breaks before \par and \viewkind
 * by which rtfToHtml finds its paragraphs. Each run opens and closes its own styles, so none
 * carries over to the next.
 */
#include "unreferenced/html/rtfahtml.h"

namespace {

constexpr struct {
    bool TrozoTexto::*activo;
    const char *abre, *cierra;
} formatos[] = {
    {&TrozoTexto::subrayado, "\\ul", "\\ulnone"},
    {&TrozoTexto::negrita, "\\b", "\\b0"},
    {&TrozoTexto::cursiva, "\\i", "\\i0"},
};

QString letraRtf(QChar letra) {
    if (letra == u'\n') return "\r\n\\par ";
    if (letra == u'\\' || letra == u'{' || letra == u'}') return u"\\%1"_qs.arg(letra);
    if (letra.unicode() > 255) return u"\\u%1?"_qs.arg(qint16(letra.unicode()));
    if (letra.unicode() > 127) return u"\\'%1"_qs.arg(letra.unicode(), 2, 16);
    return letra;
}

}  // namespace

QString DocumentoRtf(const TextoConFormato& texto) {
    QString cuerpo = "\\viewkind4\\uc1\\pard\\f0\\fs20 ";
    for (const TrozoTexto& trozo : texto) {
        QString abre, cierra;
        for (const auto& formato : formatos) {
            if (!(trozo.*formato.activo)) continue;
            abre += formato.abre;
            cierra.prepend(formato.cierra);
        }
        // The space ends the control word; without it the text's first letters would become part
        // of it.
        if (!abre.isEmpty()) cuerpo += abre + ' ';
        for (const QChar letra : trozo.texto) cuerpo += letraRtf(letra);
        if (!cierra.isEmpty()) cuerpo += cierra + ' ';
    }
    return "{\\rtf1\\ansi\\deff0{\\fonttbl{\\f0\\fnil Arial;}}\r\n" + cuerpo + "\r\n\\par }\r\n";
}
