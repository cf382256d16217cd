#pragma once
#include "database/articles/regarticulo.h"

// The articles of the shop database in use. Each service opens it by itself and stores what belongs together
// (article, price bands, log) as a whole or not at all. A long run keeps the shop open and wraps its calls in
// a transaction of its own. Database errors other than a locked row reach the caller.

// The numbers are told to other programs and in the table of refusals.
enum class ResultadoArticulo {
    Nuevo = 0,
    Cambiado = 1,
    OtroPlu = 2,  // the PLU of a stored article can't be changed
    MostradorDesconocido = 3,
    Igual = 4,
    CodigoBarrasCorto = 5,  // this and TramosLlenos have their texts, but no store refuses for them
    SinCodigo = 14,
    SinMostrador = 15,
    TramosIncompletos = 16,
    TramosLlenos = 17,
    PluOcupado = 21,
    CodigoOcupado = 22,  // only the editor, which doesn't take a new article for a stored one
    Bloqueado = 60,      // another program keeps the row
};
constexpr bool Aceptado(ResultadoArticulo resultado) {
    return resultado == ResultadoArticulo::Nuevo || resultado == ResultadoArticulo::Cambiado ||
           resultado == ResultadoArticulo::Igual;
}

enum class ResultadoBorrado { Borrado = 0, NoHallado = 2, SinMostrador = 3, NoExiste = 4, Bloqueado = 60 };
enum class ResultadoPrecio { Cambiado = 1, NoHallado = 2, SinMostrador = 3, Igual = 4, Bloqueado = 60 };

// Whether an article's label is one. "0" is none: it makes the scales forget the one that they have.
inline bool EsEtiqueta(const QString& nombre) { return !nombre.isEmpty() && nombre != u'0'; }

// Which bar code the scales use: the one that art_cbtipo names, unless that is empty and another is given.
// Without any code they may print the shop's own format of that type.
QString BarrasEnUso(const RegArticulo& articulo);

// Fills the record from the live article that has the keys set in it: codigo, codi_ident, plu. Returns False,
// with the record as it was, when there is none or the user may not see it.
bool LeerArticulo(RegArticulo& articulo);

// Adds the article, or writes every member over the stored one. An article that is the same as the stored one
// is not sent again, unless `forzar` asks for it, as the article editor always does.
ResultadoArticulo GuardarArticulo(const RegArticulo& articulo, bool forzar = false);

// The same from an exchange file, whose lines don't give every member: 0 and empty texts leave a stored
// article as it is.
ResultadoArticulo AltaArticuloMod(const RegArticulo& articulo);

// These two also take codi_ident and plu in place of the code, which they fill in then.
ResultadoBorrado BorrarArticulo(RegArticulo& articulo);
// Stores label1 and label2 too. Without `escribirPrecio` the old price stays. An empty user name stands for
// the user logged in.
ResultadoPrecio CambiarPrecioArticulo(RegArticulo& articulo, bool escribirPrecio, const QString& usuario = {},
                                      bool anotar = true);
