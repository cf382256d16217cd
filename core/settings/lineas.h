#pragma once
#include <QStringList>
#include <optional>
#include <span>
#include <variant>

#include "core/state/parametros.h"

// The settings file, line by line. A setting is known by the number of its line; the label is for people and
// is never compared.

enum class Escritura {
    Desnuda,          // 1, 0 or the number
    Posicion,         // the number less one
    Marca,            // #TRUE#
    Comillas,         // "text"
    ComillasSinCero,  // a number in quotes, nothing instead of 0
    Hora,             // in quotes; 25 without quotes: never
    Minuto,
    Euro,  // "Euro" or "Nacional"
    Fija,  // always the same
};

enum class Lectura {
    No,
    Texto,
    Logica,     // #TRUE#, True or a number
    Verdadero,  // True only for #TRUE#
    SoloUno,    // True only for 1
    SalvoCero,  // False only for 0
    Euro,
    Entero16,
    Entero32,
    Inicial,  // the number at the beginning of the text; never fails
};

// Where the value lives.
using Celda = std::variant<std::monostate, bool*, int*, QString*>;

struct LineaParametros {
    const char* etiqueta;
    Escritura escritura;
    Lectura lectura;
    Celda (*celda)(ParametrosTienda&);
    const char* enBlanco = "";  // read in place of an empty or missing value; written by Escritura::Fija
};

// Line 1 is the first; line 0 proves that the file is whole.
std::span<const LineaParametros> LineasParametros();

QString EscribirValor(const LineaParametros& linea, ParametrosTienda& valores);

// The value of each line of such a file, as text. FileError.
QStringList LeerValores(const QString& ruta);

// False when the text can't be such a value.
bool LeerValor(const LineaParametros& linea, ParametrosTienda& valores, QString texto);

// Of the language's line: its number or, in older files, its name.
std::optional<int> CodigoIdioma(const QString& valor);
