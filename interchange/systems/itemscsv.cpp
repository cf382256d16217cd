/*
 * Turns a line of the item list into an article record and, where there is text for it, a second
 * record with the long text. ConvertirItemsCsv hands registrosDe as the converter to
 * ConvertirAGlobalDat, together with the lines after the first. A line with too few columns throws
 * LineaErronea.
 */
#include "interchange/systems/itemscsv.h"

#include "core/shop/escritor.h"
#include "core/shop/lotes.h"
#include "core/state/estado.h"
#include "interchange/exchange/articulo.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

namespace {

const QString nombre = "items_to_import.csv";

enum Columna { Code, Plu, Counter, Family, Saleform, Price100g, Price, Name, ShortName, Text };
constexpr int Vat = 14, Expiring = 21;
constexpr int columnasEnTotal = 36, anchoDescripcion = 25;

QStringList registrosDe(QString linea) {
    QStringList columnas = linea.remove(u'"').replace(u'\'', u'´').split(u';');
    // Expiring is the last column that is read, so 22 columns are enough.
    if (columnas.size() <= Expiring) throw LineaErronea("faltan columnas");
    // Nothing is quoted: a ";" in the text has made columns of its own.
    while (columnas.size() > columnasEnTotal) {
        // The surplus is taken to sit right after Text, so joining it there brings Vat and
        // Expiring back to their places. A line of 38 columns takes two rounds.
        const QString resto = columnas.takeAt(Text + 1);
        columnas[Text] += u',' + resto;
    }
    const QString descripcion = columnas[isBlank(columnas[ShortName]) ? Name : ShortName];
    RegArticulo articulo;
    articulo.codigo = EnteroDe(columnas[Code]);
    articulo.codi_ident = EnteroDe(columnas[Counter]);
    articulo.plu = EnteroDe(columnas[Plu]);
    articulo.codi_fam = EnteroDe(columnas[Family]);
    articulo.prc100g = EnteroDe(columnas[Price100g]) != 0;
    articulo.precio = PrecioDe(columnas[Price].replace(u',', u'.'));
    articulo.tipo_iva = EnteroDe(columnas[Vat]);
    articulo.por_unidades = columnas[Saleform] == u"1";
    PonerCaducidad(articulo, columnas[Expiring]);
    articulo.des_plu[0] = descripcion;

    QStringList registros{LineaDeArticulo(articulo)};
    // A description of more than 25 characters goes whole into the long text, unless the line has
    // a text of its own.
    if (!isBlank(columnas[Text]))
        registros.append(LineaDeTextoLargo(articulo.codigo, columnas[Text]));
    else if (trimBlanks(descripcion).size() > anchoDescripcion)
        registros.append(LineaDeTextoLargo(articulo.codigo, trimBlanks(descripcion)));
    return registros;
}

}  // namespace

QString FicheroItemsCsv() { return besideProgram("imports/" + nombre); }

Convertido ConvertirItemsCsv() {
    const QString entrada = FicheroItemsCsv();
    if (!isPlainFile(entrada)) return Convertido::SinFichero;
    const SistemaOcupado ocupado;
    EsperarEscritor(entrada);
    const Convertido resultado = ConvertirAGlobalDat(nombre, readTextLines(entrada).mid(1), registrosDe);
    // Comes after the conversion, since it overwrites the list that was just read.
    if (hasMarker(nombre)) copyFile(besideProgram(nombre), entrada);
    return resultado;
}
