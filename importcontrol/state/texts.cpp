/*
 * Finds the control's own words by number and language. One table holds the Spanish, English and
 * Portuguese form of each text, and TextoImport() picks from it by the setting Idioma. The setting
 * is read at each call, so a new language counts from the next call on, but a caption that is
 * already set stays as it is. spanishOr() serves words outside the table.
 */
#include "importcontrol/state/texts.h"

#include <algorithm>

#include "importcontrol/state/state.h"

namespace {

using enum TxtImport;

// Searched by id, so the order of the rows is free; if an id stood here twice, the first row would
// win. A new value of TxtImport needs a row, or its text will be empty.
const struct {
    TxtImport id;
    // The index is Idioma / 1000, so the order of the languages is fixed. A row with fewer words
    // would leave a null pointer, which fromUtf8() turns into an empty string.
    const char* words[3];  // Spanish, English, Portuguese
} texts[] = {
    {Subseccion, {"Subsección", "Subsection", "Subsecção"}},
    {CodigoBarras, {"Código de barras", "Bar code", "Código de barras"}},
    {Borrar, {"Borrar", "Delete", "Apagar"}},
    {Descripcion, {"Descripción", "Description", "Descrição"}},
    {Familia, {"Familia", "Family", "Família"}},
    {Precio, {"Precio", "Price", "Preço"}},
    {Caducidad, {"Caducidad", "Shelf life", "Validade"}},
    {ConsumoPreferente, {"Consumo preferente", "Best before", "Consumo preferencial"}},
    {Tara, {"Tara", "Tare", "Tara"}},
    {Pesado, {"Pesado", "Weighed", "Pesado"}},
    {NoPesado, {"No pesado", "Not weighed", "Não pesado"}},
    {Codigo, {"Código", "Code", "Código"}},
    {Espere, {"Espere por favor", "Please wait", "Aguarde, por favor"}},
    {JuegoTeclas, {"Juego de Tecla en la sección", "Key set", "Jogo de teclas"}},
    {Configuracion, {"Configuración", "Configuration", "Configuração"}},
    {Aceptar, {"Aceptar", "OK", "Aceitar"}},
    {Cancelar, {"Cancelar", "Cancel", "Cancelar"}},
    {Mostrador, {"Mostrador", "Counter", "Balcão"}},
    {Tecla, {"Tecla", "Key", "Tecla"}},
    {ErrorFormato, {"Error de formato", "Format error", "Erro de formato"}},
    {Linea, {"Línea", "Line", "Linha"}},
    {Texto, {"Texto", "Text", "Texto"}},
    {Anadir, {"Añadir", "Add", "Adicionar"}},
    {Nombre, {"Nombre", "Name", "Nome"}},
    {TipoIva, {"Tipo de IVA", "VAT type", "Tipo de IVA"}},
    {AmbosSistemas, {"Ambos Sistemas", "Both Systems", "Ambos os Sistemas"}},
    {Etiqueta, {"Etiqueta", "Label", "Etiqueta"}},
    {FicheroImportacion, {"Fichero de Importación", "Import File", "Ficheiro de Importação"}},
    {GruposConservacion, {"Grupos de Conservación", "Conservation Groups", "Grupos de Conservação"}},
    {PrecioTramo, {"Precio del Tramo", "Band Price", "Preço do Escalão"}},
    {Tramo, {"Tramo", "Band", "Escalão"}},
    {Fichero, {"Fichero", "File", "Ficheiro"}},
    {Configurar, {"Configurar", "Configure", "Configurar"}},
    {Inicio, {"Inicio", "Start", "Início"}},
    {Fin, {"Fin", "End", "Fim"}},
    {NoInsertable,
     {"No se puede insertar el elemento en esa posición", "Field Can't be added in that place",
      "Não é possível inserir o elemento nessa posição"}},
    {TipoLetra, {"Tipo de letra", "Font type", "Tipo de letra"}},
    {Campo, {"Campo", "Field", "Campo"}},
    {ElijaFichero,
     {"Elija el fichero de importación y pulse \"Editar\"",
      "Type the name of the import file and press \"Configure\"",
      "Escreva o nome do ficheiro de importação e prima \"Configurar\""}},
    {EditeFichero,
     {"Edite el contenido del fichero, y pulse 'Aceptar' para guardar",
      "Add the fields of the file, and press \"OK\" to save",
      "Adicione os campos do ficheiro e prima \"Aceitar\" para guardar"}},
    {AyudaDescripcion,
     {"Inserte aquí una descripción del contenido del campo", "What the field holds",
      "Descrição do conteúdo do campo"}},
    {AyudaInicio,
     {"Posición inicial, contando desde 1", "First column, counted from 1",
      "Posição inicial, a contar de 1"}},
    {AyudaFin,
     {"Posición final, contando desde 1 ", "Last column, counted from 1", "Posição final, a contar de 1"}},
    {PosicionesNumericas,
     {"Inicio y Fin deben ser numéricos", "Start and End must be numbers",
      "Início e Fim devem ser numéricos"}},
};

}  // namespace

QString TextoImport(TxtImport texto) {
    // A whole division, then held within the array: 1000 gives 1 and 2000 gives 2, while 5000 is
    // brought down to 2 and -1000 up to 0.
    const int language = std::clamp(EstadoImport.Ajustes.Idioma / 1000, 0, 2);
    for (const auto& text : texts)
        if (text.id == texto) return QString::fromUtf8(text.words[language]);
    // Reached only by a value that has no row.
    return {};
}

// Portuguese gets the other form as well, since only 0 chooses Spanish. Both strings are built
// before the choice is made.
QString spanishOr(const QString& spanish, const QString& other) {
    return EstadoImport.Ajustes.Idioma == 0 ? spanish : other;
}
