#pragma once
#include <QStringList>

// An export template, `etc/NAME.fet`: which value stands in which columns of the file NAME.

enum class TipoPlantilla { Articulos = 1, Secciones, Vendedores, Cabeceras, Lineas, CabLin, Horario };

struct ElementoPlantilla {
    int inicio = 0, fin = 0;  // columns from 1, both included
    QString rotulo;           // the code, and the name in the language of whoever inserted it
    QString extra = {};       // a free text, or two positions: "0113"

    int codigo() const;
    int ancho() const { return fin - inicio + 1; }
    bool operator==(const ElementoPlantilla&) const = default;
};

// The families of scales that a ticket template is for. With both, a code precedes the ticket's number.
struct SistemasPlantilla {
    enum { Ninguno, Sorbele, KD40, Todos };
    int valor = Ninguno;
    QString codigoSorbele = {}, codigoKD40 = {};
    bool operator==(const SistemasPlantilla&) const = default;
};

struct Plantilla {
    QString nombre;  // without folder and ".fet"
    TipoPlantilla tipo = TipoPlantilla::Articulos;
    bool conTienda = false;  // with several shops, the file's name begins with the shop's number
    SistemasPlantilla sistemas = {};
    QList<ElementoPlantilla> elementos = {};
    QString cabecera = {}, lineas = {};  // CabLin: the two templates that it joins

    bool llevaSistemas() const { return tipo == TipoPlantilla::Cabeceras || tipo == TipoPlantilla::Lineas; }
    bool operator==(const Plantilla&) const = default;
};

// For a run: the whole template, its elements by their start, or FalloExportacion. Names come from other
// programs' files, so a folder before the name is dropped.
Plantilla LeerPlantillaFet(const QString& nombre);

// For the editor: the elements in the file's order, as far as they can be read. FalloExportacion when not
// even the type can.
struct PlantillaAbierta {
    Plantilla plantilla;
    bool entera = false;
};
PlantillaAbierta AbrirPlantilla(const QString& nombre);

void GuardarPlantilla(const Plantilla& plantilla);  // FileError

bool ExistePlantilla(const QString& nombre);
bool EsNombreDePlantilla(const QString& nombre);  // a new one may be called so
QStringList NombresDePlantillas();                // in alphabetical order

void OrdenarElementos(QList<ElementoPlantilla>& elementos);
