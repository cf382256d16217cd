#include "core/convert/marcado.h"

#include <ranges>

namespace {

struct Formato {
    bool TrozoTexto::*activo;
    const char *abre, *cierra;  // on the scales
    const char *abreRtf, *cierraRtf;
};

// In the order of opening.
constexpr Formato formatos[] = {
    {&TrozoTexto::subrayado, "<u>", "</u>", "\\ul", "\\ulnone"},
    {&TrozoTexto::negrita, "<b>", "</b>", "\\b", "\\b0"},
    {&TrozoTexto::cursiva, "<i>", "</i>", "\\i", "\\i0"},
};

// What has ended is closed before anything begins.
QString cambio(const TrozoTexto& antes, const TrozoTexto& ahora, const char* Formato::*abre = &Formato::abre,
               const char* Formato::*cierra = &Formato::cierra) {
    QString marcas;
    for (const Formato& formato : formatos | std::views::reverse)
        if (antes.*formato.activo && !(ahora.*formato.activo)) marcas += formato.*cierra;
    for (const Formato& formato : formatos)
        if (!(antes.*formato.activo) && ahora.*formato.activo) marcas += formato.*abre;
    return marcas;
}

// Tags that the user typed meet those of the formatting.
void ordenar(QString& marcado) {
    for (const auto marca : {&Formato::abre, &Formato::cierra})
        for (const Formato& formato : formatos)
            marcado.replace(QString(formato.*marca).repeated(2), formato.*marca);
    const QString salto = "<br>";
    for (const Formato& formato : formatos)
        if (marcado.endsWith(QString(salto + formato.abre)))
            marcado.remove(marcado.lastIndexOf(salto), salto.size());
}

QString letraRtf(QChar letra) {
    if (letra == u'\n') return "\r\n\\par ";
    if (letra == u'\\' || letra == u'{' || letra == u'}') return u"\\%1"_qs.arg(letra);
    if (letra.unicode() > 255) return u"\\u%1?"_qs.arg(qint16(letra.unicode()));
    if (letra.unicode() > 127) return u"\\'%1"_qs.arg(letra.unicode(), 2, 16);
    return letra;
}

}  // namespace

QString MarcadoBalanza(const TextoConFormato& texto) {
    const TrozoTexto llano;
    const TrozoTexto* abierto = &llano;
    QString marcado;
    for (const TrozoTexto& trozo : texto) {
        for (const QChar letra : trozo.texto) {
            if (letra == u'\r') continue;
            const TrozoTexto* formato = letra == u'\n' ? &llano : &trozo;
            marcado += cambio(*abierto, *formato) + letra;
            abierto = formato;
        }
    }
    marcado += cambio(*abierto, llano);
    ordenar(marcado);
    return marcado;
}

QString DocumentoRtf(const TextoConFormato& texto) {
    QString cuerpo = "\\viewkind4\\uc1\\pard\\f0\\fs20 ";
    TrozoTexto abierto;
    for (const TrozoTexto& trozo : texto) {
        const QString marcas = cambio(abierto, trozo, &Formato::abreRtf, &Formato::cierraRtf);
        if (!marcas.isEmpty()) cuerpo += marcas + ' ';
        for (const QChar letra : trozo.texto) cuerpo += letraRtf(letra);
        abierto = trozo;
    }
    return "{\\rtf1\\ansi\\deff0{\\fonttbl{\\f0\\fnil Arial;}}\r\n" + cuerpo + "\r\n\\par }\r\n";
}
