#pragma once
#include "interchange/exchange/formato.h"
#include "interchange/fields/campos.h"
#include "platform/data/database.h"

// Long texts that come in several lines, gathered while upper.txt lies beside the program.
struct TextoLargo {
    int codigo = 0;
    QStringList lineas;
};

// One line on its way into the shop.
struct LineaEntrada {
    const Database& tienda;
    const QString& texto;
    TextoLargo& acumulado;
    QString dato;  // what the log window shows of it; null: nothing
    const ArticulosFueraDeLinea& fueraDeLinea;
};

// Stores a line; False refuses it, and so does LineaErronea.
using GuardarLinea = bool(LineaEntrada& linea);

// One pass over a list of lines. Its words follow "OK -->" and "NOK -->" in the log window.
struct Pasada {
    const char* acciones;  // the lines it takes; "": all
    const char* bien;
    const char* mal;
    GuardarLinea* guardar;
};

// In the refused lines' file a line begins with its kind, with this letter or without any.
constexpr char LetraPropia = '*', SinLetra = '\0';

struct Procesador {
    ListasGlobalDat::Lista lista;
    char letraRechazo;
    Pasada pasadas[3];  // deletions come before additions, whatever their order in the file
};

extern const Procesador ImportarGlobalDatSecciones, ImportarGlobalDatEquipos, ImportarGlobalDatCodBar,
    ImportarGlobalDatVendedores, ImportarGlobalDatArticulos, ImportarGlobalDatEAN, ImportarGlobalDatTextos,
    ImportarGlobalDatTeclas, ImportarGlobalDatImagenes, ImportarGlobalDatEtiquetas, ImportarGlobalDatTexto15,
    ImportarGlobalDatPaises, ImportarGlobalDatClientes, ImportarGlobalDatFichasVacuno,
    ImportarGlobalDatTarifas, ImportarGlobalDatNutricion, ImportarGlobalDatVitaminas,
    ImportarGlobalDatPosiciones;

// The record services tell with these three that all is as the file wants it.
template <class Resultado>
bool guardado(Resultado resultado) {
    const int code = int(resultado);
    return code == 0 || code == 1 || code == 4;
}
