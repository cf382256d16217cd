#include "interchange/templates/maestros.h"

#include "core/convert/marcado.h"
#include "core/shop/basedatos.h"
#include "platform/data/scan.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"

namespace {

QString talCual(const Value& valor) { return valor.isNumber() ? regionalText(valor.number()) : valor.text(); }
QString siONo(const Value& valor) { return valor.isNull() ? "" : valor.isTrue() ? "1" : "0"; }
QString numeroOCero(const Value& valor) { return regionalNumber(talCual(valor)) ? talCual(valor) : "0"; }

QString formaDeVenta(const Value& valor) {
    const QString forma = valor.text();
    return forma == u"W" ? "0" : forma == u"U" ? "1" : forma;
}

struct Campo {
    const char* titulo;
    const char* sql = "null";
    QString (*escribir)(const Value&) = talCual;
};

struct Fichero {
    const char *nombre, *tabla, *codigo;
    std::vector<Campo> campos;
};

// clang-format off
const Fichero ficheros[] = {
    {"families_to_import.csv", "fam_code", "codi_fam", {
        {"Code",            "codi_fam"},
        {"name",            "txt_fam"},
        {"Dpt1",            "dpt1",     siONo},
        {"Dpt2",            "dpt2",     siONo},
        {"Dpt3",            "dpt3",     siONo},
        {"Dpt4",            "dpt4",     siONo},
        {"Dpt5",            "dpt5",     siONo},
        {"Dpt6",            "dpt6",     siONo},
        {"Dpt7",            "dpt7",     siONo},
        {"Dpt8",            "dpt8",     siONo},
        {"Dpt9",            "dpt9",     siONo},
        {"Dpt10",           "dpt10",    siONo},
        {"Icon",            "imagen"},
        {"IsAvailable",     "visible",  siONo},
        {"AvailableInSale", "visible0", siONo},
        {"AvailableInPack", "visible1", siONo},
        {"AvailableInSelf", "visible2", siONo},
    }},
    {"vendors_to_import.csv", "vendedor", "ident_vend", {
        {"Code", "ident_vend"},
        {"name", "nombre"},
        {"Icon", "imagen"},
    }},
    {"items_to_import.csv", "articulo", "codigo", {
        {"Code",            "codigo"},
        {"Plu",             "plu"},
        {"Counter",         "secc_maqui"},
        {"Family",          "codi_fam"},
        {"Saleform",        "codi_pes",   formaDeVenta},
        {"Price100g",       "prc100g",    siONo},
        {"Price",           "euros"},
        {"name",            "des_plu2"},
        {"ShortName",       "substr(des_plu1,1,24)"},
        {"TexT",            "(select text1 from text15 where codigo=articulo.codigo order by rowid)"},
        {"Text2",           "(select text2 from text15 where codigo=articulo.codigo order by rowid)"},
        {"onkey",           "onkey",      siONo},
        {"NoLabel",         "lmixlabel",  siONo},
        {"PricePartsRules", "0"},
        {"VAT",             "tipo_iva"},
        {"bcActive",        "art_cbtipo", numeroOCero},
        {"ean8",            "art_cb8"},
        {"ean13",           "art_cb"},
        {"ean14"},
        {"CODE39"},
        {"CODE128",         "art_cb128"},
        {"Expiring",        "caducidad"},
        {"PrefConsumption", "pref"},
        {"OrderKey",        "posicion"},
        {"Stock"},
        {"Inventory"},
        {"PriceChange"},
        {"Tare",            "tara"},
        {"PackingTare",     "tara_envasado"},
        {"XMLlabel"},
        {"XMLlabel2"},
        {"Discount",        "ning"},
        {"NutInfo",         "nutri"},
        {"Traceability"},
        {"AdImg",           "imagen2"},
        {"Icon",            "imagen"},
    }},
};
// clang-format on

void escribir(const Database& tienda, const Fichero& fichero, const QString& ruta,
              const OpcionesExportacion& opciones) {
    QStringList titulos, columnas;
    for (const Campo& campo : fichero.campos) {
        titulos << campo.titulo;
        columnas << campo.sql;
    }
    FileWriter salida(ruta);
    salida.writeLine(titulos.join(u';'));
    Scan filas(tienda, u"select %1 from %2 where %3<>0 order by %3,rowid"_qs.arg(
                           columnas.join(u','), fichero.tabla, fichero.codigo));
    for (qint64 hechas = 0; const Values& fila : filas) {
        QStringList campos;
        for (const Campo& campo : fichero.campos) campos << campo.escribir(fila[campos.size()]);
        // The last line has no end.
        if (hechas > 0) salida.write("\r\n");
        salida.writeText(EnUnaLinea(campos.join(u';').remove(u'"').replace(u'\'', u'´')));
        opciones.avance(++hechas, filas.count());
    }
    salida.commit();
}

}  // namespace

Exportacion ExportarCSV(const OpcionesExportacion& opciones) {
    const Database tienda = AbrirBaseDatos();
    return IntentarExportacion("CSV", [&](Exportacion& hecha) {
        const QString carpeta = besideProgram("imports");
        makeFolder(carpeta);
        for (const Fichero& fichero : ficheros) {
            const QString ruta = resolvePath(carpeta, fichero.nombre);
            escribir(tienda, fichero, ruta, opciones);
            hecha.ficheros << ruta;
        }
    });
}
