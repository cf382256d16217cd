#pragma once
#include <QStringList>

#include "interchange/templates/formas.h"
#include "interchange/templates/plantilla.h"
#include "platform/text/caption.h"

// The elements that a type of template can hold: the editor lists them, the runs write them.

struct ElementoCatalogo {
    int codigo;
    Caption nombre;
    QStringList columnas;  // up to three, as SQL
    Forma forma;
    int ultimaPosicion = 0;  // not 0: it takes a piece of a text, and the editor proposes 1 to this
};

struct Catalogo {
    QString tabla;
    QString columnaDia;
    QString columnaTextoDia;     // "dd/mm/yy", for the rows without a day; empty: there is none
    int (*blancos)(int codigo);  // between code and name
    QList<ElementoCatalogo> elementos;

    const ElementoCatalogo* buscar(int codigo) const;        // null: the type doesn't know it
    QString rotulo(const ElementoCatalogo& elemento) const;  // as the editor lists and stores it
};

constexpr int CodigoTextoLibre = 0;

// The collection adds a seller's sales to `pesetas` and leaves `total` at 0.
constexpr char ImporteVendedor[] = "coalesce(nullif(total,0),pesetas)";

const Catalogo& CatalogoArticulos();
const Catalogo& CatalogoSecciones();
const Catalogo& CatalogoVendedores();
const Catalogo& CatalogoHorario();
const Catalogo& CatalogoCabeceras();
const Catalogo& CatalogoLineas();

const Catalogo& CatalogoDe(TipoPlantilla tipo);  // CabLin has none
