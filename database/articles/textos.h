#pragma once
#include <QMap>
#include <QStringList>

#include "database/articles/regarticulo.h"

// The texts that an article has beside its row. They are plain characters with the scales' mark-up.

enum class TextoArticulo {
    Lineas = 0,  // the description lines and the lines 21 to 40 as one text, in pieces of 25 characters
    Largo1 = 1,
    Largo2 = 2,
};

constexpr int LargoTexto(TextoArticulo cual) { return cual == TextoArticulo::Lineas ? 1000 : 1500; }

// Lines as one text. One that fills a width, of the pieces or of their column, was cut out of a longer text
// and runs on into the next; elsewhere a blank parts them. If the widest line ends in a blank, the
// column is as wide.
QString UnirLineas(const QStringList& lineas, QList<qsizetype> anchos = {25, 40});

// Empty when there is no such article, or the user may not see it.
QString LeerTextoArticulo(int codigo, TextoArticulo cual);

// Stores them, cut at LargoTexto(), and marks the article to be sent. False, and nothing
// is stored, when there is no such article for this user.
bool GuardarTextosArticulo(int codigo, const QMap<TextoArticulo, QString>& textos);

// Removes the rows of texts that hold nothing, of all articles.
void LimpiarTextosVacios();

constexpr int PrimeraLineaAdicional = 21, LineasAdicionales = 20;

struct Lineas2040 {
    QStringList lineas = QStringList(LineasAdicionales, "");
    bool enviadas = false;
};
Lineas2040 LeerLineas2040(int codigo);
void GuardarLineas2040(const RegArticulo& articulo, const QStringList& lineas);
