/*
 * Turns the texts that the shop keeps for an article into those that go to a scale. columnasTextos
 * names the columns for the article query and packs the further lines into one of them;
 * textosArticulo later reads such a row by the same names. Names are trimmed, converted and cut to
 * a length, while long texts have their signs replaced and are not cut. Estado and Marcas decide
 * on lengths, ampersands and which line gives the name.
 */
#include "core/log/log.h"
#include "core/state/estado.h"
#include "database/articles/textos.h"
#include "platform/text/records.h"
#include "scale/link/texto.h"
#include "scale/send/articulobalanza.h"

namespace {

// Shop's signs on the left; a "^" breaks the line.
struct Cambio {
    QStringView de, a;
};
// The rows are applied from left to right, each to the result of the one before. "[A];B^C" becomes
// "<b><u>A</u></b>,B", a line break and "C".
constexpr Cambio cambiosLargo[] = {{u"&", u" "},        {u"\r\n", u"\n"},  {u"^", u"\n"}, {u"[", u"<b><u>"},
                                   {u"]", u"</u></b>"}, {u"\u2013", u"-"}, {u";", u","}};
// For texts made of single lines: ampersands and brackets stay as they are here.
constexpr Cambio cambiosLineas[] = {{u";", u","}, {u"\r\n", u"\n"}, {u"^", u"\n"}};

template <size_t N>
QString cambiado(QString texto, const Cambio (&cambios)[N]) {
    for (const Cambio& cambio : cambios)
        texto.replace(cambio.de.data(), cambio.de.size(), cambio.a.data(), cambio.a.size());
    return texto;
}

// Nobody knows whether a scale's own software bears an apostrophe here.
QString sinApostrofo(const QString& texto) { return ConvertirTextoBalanza(texto).replace(u'\'', u'´'); }

// Cut before and after, because the conversion may make it longer.
QString convertido(const QString& texto, int largo) { return sinApostrofo(texto.left(largo)).left(largo); }

QString linea(const Value& valor, bool sinAmpersand) {
    QString texto = valor.text();
    if (sinAmpersand) texto.replace(u'&', u' ');
    return trimBlanks(texto);
}

void anotarCorto(const Value& primera) {
    const bool reciente = Estado.BalanzaDesde(3, 7);
    // Here the ampersands still count, so LEN is the length of the name before they are turned
    // into spaces.
    const QString entero = convertido(linea(primera, false), reciente ? 24 : 25);
    EscribirLog("Short:" + (reciente ? convertido(linea(primera, true), 24) : entero) +
                " LEN:" + QString::number(entero.size()));
}

}  // namespace

// Without a long text the article's further lines make one. They come in one column.
QString columnasTextos() {
    // Forty lines: twenty from the article "a", then txt_21 to txt_40 from "l"; the query must use
    // these aliases and "t" for the long texts. Each line gets its own coalesce, because one null
    // would make the whole joined text null. The order here is the order on the scale.
    QStringList lineas;
    for (const char* linea : {"2",  "3",  "4",  "5",  "6",  "7",  "8",  "9",  "0",  "x",
                              "11", "12", "13", "14", "15", "16", "17", "18", "19", "20"})
        lineas +=
            QString(Marcas.ModoQuenfor ? "rtrim(a.des_plu%1)" : "a.des_plu%1").arg(QLatin1String(linea));
    for (int i = 21; i <= 40; ++i) lineas += u"l.txt_%1"_qs.arg(i);
    return "a.des_plu1,a.des_plu2,t.text1,t.text2,case when trim(coalesce(t.text1,''))='' then coalesce(" +
           lineas.join(",'')||char(31)||coalesce(") + ",'') end as lineas";
}

QString nombreCortoArticulo(const Value& primera) {
    return convertido(linea(primera, Estado.BalanzaDesde(3, 7)), 24);
}

// The second line gives the name, up to 40 characters, unless the caller wants the short one or
// that line is blank; then the first gives it, up to 25.
QString nombreArticulo(const Value& primera, const Value& segunda, bool nombreCorto) {
    if (Marcas.ModoQuenfor) return nombreCortoArticulo(primera);
    return nombreCorto || isBlank(segunda.text()) ? convertido(linea(primera, true), 25)
                                                  : convertido(linea(segunda, true), 40);
}

// Character 31 must match the separator in columnasTextos. The lines are joined before the signs
// are replaced, so the replacements see the whole text.
QString textoDeLineas(const Value& lineas) {
    return sinApostrofo(cambiado(UnirLineas(lineas.text().split(QChar(31))), cambiosLineas));
}

QString textoLargo(const Value& texto) {
    return ConvertirTextoBalanza(trimBlanks(cambiado(texto.text(), cambiosLargo)));
}

// Besides the columns of columnasTextos the row must bring "codigo" and "largo".
TextosArticulo textosArticulo(Recordset& articulo, bool nombreCorto) {
    TextosArticulo textos;
    const Value primera = articulo["des_plu1"], segunda = articulo["des_plu2"];
    textos.corto = nombreCortoArticulo(primera);
    textos.nombre = nombreArticulo(primera, segunda, nombreCorto);
    anotarCorto(primera);
    if (!Marcas.ModoQuenfor) EscribirLog(nombreCorto || isBlank(segunda.text()) ? "desplu2" : "desplu2-1");

    const Value largo = articulo["text1"], largo2 = articulo["text2"];
    textos.texto = isBlank(largo.text()) ? textoDeLineas(articulo["lineas"]) : textoLargo(largo);
    if (!isBlank(largo2.text())) {
        textos.texto2 = textoLargo(largo2);
    } else if (Marcas.ModoQuenfor || Estado.BalanzaDesde(3, 5)) {
        // An empty text differs from one never set: without this branch texto2 stays as it was
        // constructed.
        textos.texto2 = "";
    }
    if (!articulo["largo"].isNull())
        for (const Value& texto : {textos.texto, textos.texto2})
            EscribirLog("ver:" + articulo["codigo"].text() + texto.text());
    return textos;
}
