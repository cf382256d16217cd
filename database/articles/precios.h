#pragma once
#include <QList>
#include <QString>
#include <optional>

// The live articles as a price list. A user bound to a counter sees and changes only its articles.

struct LineaPrecio {
    int codigo = 0, plu = 0, codi_ident = 0, codi_fam = 0;
    QString des_plu1, label1, label2;
    double precio = 0;  // in the shop's currency
    bool prc100g = false;
};

enum class OrdenPrecios { Codigo, Plu, Descriptivo, Precio };

QList<int> MostradoresConArticulos();

// Those of a counter whose description holds `filtro`, in any letter case.
QList<LineaPrecio> ListaPrecios(int mostrador, OrdenPrecios orden, const QString& filtro = {});

std::optional<LineaPrecio> PrecioPorCodigo(int codigo);
std::optional<LineaPrecio> PrecioPorPlu(int plu, int mostrador);

// Before the other currency comes into force: prices that don't exist in it keep their figures there.
void PasarPreciosALaOtraMoneda();

// Gives all articles of a family, in every counter that the user may change, these two labels and marks them
// for sending.
void EtiquetarFamilia(int familia, const QString& label1, const QString& label2);
