#pragma once
#include <QList>
#include <QStringList>
#include <optional>

// What the article windows offer to choose from. A user who is bound to a counter gets only that counter and
// its articles.

struct ArticuloEnLista {
    int codigo, plu;
    QString nombre;
    int mostrador;
};
enum class OrdenLista { Codigo, Plu, Nombre };

// Of the live articles.
QList<ArticuloEnLista> ListaArticulos(OrdenLista orden);
QStringList CodigosArticulos();
QStringList PlusDeMostrador(int mostrador);

// The live counters and those of the articles; there is always one.
struct MostradoresDeArticulos {
    QStringList numeros;
    QString primeroVivo;
};
MostradoresDeArticulos MostradoresParaArticulos();

// In the counter's section on the scales; nothing for an unknown counter.
std::optional<int> ContarArticulos(int mostrador);

// The concentrators J4 and J5 keep the PLUs of each section in a fixed range. True in shops without one.
bool PluValidoConcentrador(int mostrador, int plu);
