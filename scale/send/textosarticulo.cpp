#include "core/state/estado.h"
#include "platform/text/records.h"
#include "scale/link/texto.h"
#include "scale/send/articulobalanza.h"
#include "scale/send/marco.h"

namespace {

// Shop's signs on the left; a "^" breaks the line.
struct Cambio {
    QStringView de, a;
};
constexpr Cambio cambiosLargo[] = {{u"&", u" "},        {u"\r\n", u"\n"},  {u"^", u"\n"}, {u"[", u"<b><u>"},
                                   {u"]", u"</u></b>"}, {u"\u2013", u"-"}, {u";", u","}};
constexpr Cambio cambiosLineas[] = {{u"'", u"."}, {u";", u","}, {u"\r\n", u"\n"}, {u"^", u"\n"}};

template <size_t N>
QString cambiado(QString texto, const Cambio (&cambios)[N]) {
    for (const Cambio& cambio : cambios)
        texto.replace(cambio.de.data(), cambio.de.size(), cambio.a.data(), cambio.a.size());
    return texto;
}

// Cut before and after, because the conversion may make it longer.
QString convertido(const QString& texto, int largo) {
    return ConvertirTextoBalanza(texto.left(largo)).left(largo);
}

QString linea(const Value& valor, bool sinAmpersand) {
    QString texto = valor.text();
    if (sinAmpersand) texto.replace(u'&', u' ');
    return trimBlanks(texto).replace(u'\'', u'.');
}

// Without a long text the article's further lines make one.
QString textoDeLineas(Recordset& articulo) {
    static const QStringList descripciones = {
        "des_plu2",  "des_plu3",  "des_plu4",  "des_plu5",  "des_plu6",  "des_plu7",  "des_plu8",
        "des_plu9",  "des_plu0",  "des_plux",  "des_plu11", "des_plu12", "des_plu13", "des_plu14",
        "des_plu15", "des_plu16", "des_plu17", "des_plu18", "des_plu19", "des_plu20"};
    QString texto;
    for (const QString& columna : descripciones) {
        const QString valor = articulo[columna].text();
        texto += Marcas.ModoQuenfor ? trimBlanks(valor) : valor;
    }
    for (int i = 21; i <= 40; ++i) texto += trimBlanks(articulo[u"txt_%1"_qs.arg(i)].text());
    return cambiado(trimBlanks(texto), cambiosLineas);
}

QString textoLargo(const Value& valor) {
    return ConvertirTextoBalanza(trimBlanks(cambiado(valor.text(), cambiosLargo)));
}

}  // namespace

TextosArticulo textosArticulo(Recordset& articulo, bool nombreCorto) {
    TextosArticulo textos;
    const Value primera = articulo["des_plu1"], segunda = articulo["des_plu2"];
    textos.corto = convertido(linea(primera, versionBalanzaDesde(7)), 24);
    if (Marcas.ModoQuenfor) {
        textos.nombre = textos.corto;
    } else if (nombreCorto || trimBlanks(segunda.text()).isEmpty()) {
        textos.nombre = convertido(linea(primera, true), 25);
    } else {
        textos.nombre = convertido(linea(segunda, true), 40);
    }

    const Value largo = articulo["text1"], largo2 = articulo["text2"];
    textos.texto = trimBlanks(largo.text()).isEmpty() ? ConvertirTextoBalanza(textoDeLineas(articulo))
                                                      : textoLargo(largo);
    if (!trimBlanks(largo2.text()).isEmpty()) {
        textos.texto2 = textoLargo(largo2);
    } else if (Marcas.ModoQuenfor || versionBalanzaDesde(5)) {
        textos.texto2 = "";
    }
    return textos;
}
