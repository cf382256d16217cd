#include "core/convert/marcado.h"

#include <ranges>

namespace {

struct Formato {
    bool TrozoTexto::*activo;
    const char *abre, *cierra;
};

// In the order of opening.
constexpr Formato formatos[] = {
    {&TrozoTexto::subrayado, "<u>", "</u>"},
    {&TrozoTexto::negrita, "<b>", "</b>"},
    {&TrozoTexto::cursiva, "<i>", "</i>"},
};

// What has ended is closed before anything begins.
QString cambio(const TrozoTexto& antes, const TrozoTexto& ahora) {
    QString marcas;
    for (const Formato& formato : formatos | std::views::reverse)
        if (antes.*formato.activo && !(ahora.*formato.activo)) marcas += formato.cierra;
    for (const Formato& formato : formatos)
        if (!(antes.*formato.activo) && ahora.*formato.activo) marcas += formato.abre;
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

}  // namespace

TextoConFormato TextoDeMarcado(const QString& marcado) {
    TextoConFormato texto;
    TrozoTexto ahora;
    const auto esMarca = [&](qsizetype desde) {
        for (const Formato& formato : formatos)
            for (const char* marca : {formato.abre, formato.cierra}) {
                if (!QStringView(marcado).sliced(desde).startsWith(QLatin1String(marca))) continue;
                if (!ahora.texto.isEmpty()) texto.append(ahora);
                ahora.texto.clear();
                ahora.*formato.activo = marca == formato.abre;
                return qsizetype(strlen(marca));
            }
        return qsizetype(0);
    };
    for (qsizetype i = 0; i < marcado.size();) {
        const qsizetype marca = esMarca(i);
        if (marca == 0) ahora.texto += marcado[i];
        i += std::max<qsizetype>(marca, 1);
    }
    if (!ahora.texto.isEmpty()) texto.append(ahora);
    return texto;
}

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

QString EnUnaLinea(QString texto) { return texto.replace("\r\n", "\n").replace(u'\n', u'^'); }
