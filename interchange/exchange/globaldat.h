#pragma once
#include <QHash>
#include <QStringList>
#include <array>
#include <optional>

#include "platform/data/database.h"
#include "platform/doors/hook.h"

// The master-data exchange file `global.dat` beside the program: one record in a line, fields at fixed
// places. The shop's own system and the converters write it, and so do the exports here.

enum class ResultadoGlobalDat {
    Hecho,
    ConRechazos,  // also done; the lines refused stand in `globalvektano.dat`
    SinFichero,
    Interrumpido,  // by an error that stands in the log, or the file has changed: keep it and import it again
};

// What the lines of an article don't tell: a price per 100 g, VAT type 0, a tare with decimals, a missing
// key, further texts. In a transfer between shops of this program the other shops get it together with the
// file.
struct FueraDeLinea {
    std::optional<double> precio100g;  // where that is its price; the line gives the one of a kilo
    int tipo_iva;
    double tara;         // 0: the shop keeps its own
    bool onkey;          // false: the shop keeps what it has; a new article gets a key
    QStringList lineas;  // 21 to 40
    QStringList largos;  // the two long texts
};
using ArticulosFueraDeLinea = QHash<int, FueraDeLinea>;  // by code

// Brings the records into the shop database in use. The file stays; whoever deletes it does so only when all
// is done. If the import is interrupted at any moment, a second one leads to the same result.
ResultadoGlobalDat ImportarGlobalDat(const ArticulosFueraDeLinea& fueraDeLinea = {});

// The lines of a file by their kind; formato.h has the table.
struct ListasGlobalDat {
    enum Lista {
        Secciones = 0,
        Equipos = 1,
        Vendedores = 2,
        Articulos = 3,
        Posiciones = 4,  // of articles on the keys of their family
        CodBar = 5,
        Clientes = 6,
        Textos = 11,
        Paises = 12,
        FichasVacuno = 13,
        Ean = 14,
        Imagenes = 15,
        Tarifas = 16,
        Etiquetas = 17,
        Texto15 = 18,
        Nutricion = 19,
        Vitaminas = 20,
        FichasArticulo = 21,  // places of articles
    };
    std::array<QStringList, 22> lineas;
    ArticulosFueraDeLinea fueraDeLinea;
};

// Stores the lists in the order in which one needs the other. How many lines were refused.
int ProcesarGlobalDat(const ListasGlobalDat& listas);

// Write `global.dat` anew: every article with its long texts and the families; every article; the articles
// that wait to be sent, with their text lines. What has a value too wide for its field is left out, with a
// line in the log: its number is returned. Nothing, and the file as it was, after an error, which stands in
// the log.
std::optional<int> ExportarGlobalDatCompleto();
std::optional<int> ExportarGlobalDatArticulos(const Database& tienda);
struct TransferenciaGlobalDat {
    bool soloEstePrograma = true;  // all that get the file are shops of this program, and lose nothing
    ArticulosFueraDeLinea fueraDeLinea;
};
std::optional<int> Exporta_globaldat_art(const Database& tienda,
                                         TransferenciaGlobalDat* transferencia = nullptr);

// After a transfer to all shops, when each has taken that file: marks its articles as sent, except those that
// have changed since.
void DarPorTransferidos(const Database& tienda);

// After an import of that file: all that was refused belongs to deleted articles, and the shop in use doesn't
// have them.
bool SoloRechazosDeBajas();

// The window that shows the lines, as hooks that it fills where someone can see it.
struct PuertasGlobalDat {
    Hook<void(const QString& titulo)> MostrarVentana = doesNothing;
    Hook<void(const QString& linea)> dato = doesNothing;
    Hook<void()> CerrarVentana = doesNothing;
};
inline PuertasGlobalDat PuertasIntercambio;
