#pragma once
#include <optional>

#include "core/shop/tienda.h"
#include "database/articles/columns.h"
#include "platform/data/database.h"

// What the article services share on the rows of `articulo`.

// A price stands in the column of the shop's currency; the other currency's column holds the conversion
// factor. `band` is "1" or "2" in the rows of `tramos`.
QString ColumnaPrecio(const QString& band = {});
QString otherPriceColumn(const QString& band = {});
void putPrice(Recordset& row, double price, const QString& band = {});

// Before the article's tare itself is written: a new one is that for packing, too. A scale may have given the
// article another one for packing, which stays as long as the tare does.
void putPackingTare(Recordset& row, double tare);

// codi_pes: "U" by unit, "W" by weight.
QString saleForm(const RegArticulo& articulo);
bool saleFormDiffers(const Value& stored, const RegArticulo& articulo);

// markToSend() empties send flags, which means "to be sent"; SellarCambio() notes the time of the change.
void markToSend(Recordset& row, std::initializer_list<const char*> flags);
void SellarCambio(Recordset& row);

// An EAN 13 from a file: where the article had no bar code it is the one in use.
Columns columnasEan13(Recordset& row, const QString& codigo);

// The section on the scales of a counter; null when there is no such counter.
Value SeccionDeMostrador(const Database& shop, const Value& mostrador);

Recordset ArticuloVivo(const Database& shop, int codigo);
Recordset ArticuloVivoOBorrado(const Database& shop, int codigo);  // the live one comes first
// A blank price in a file is 0, but takes the place of no other: such a line is refused.
bool TienePrecio(const Database& shop, int codigo);
std::optional<int> BuscarCodigoPorPlu(const Database& shop, int mostrador, int plu);  // of a live article
// Deletes the texts that an article with that code had outside its row. A new article must not begin with
// them: the code may have belonged to other food.
void BorrarTextos(const Database& shop, int codigo);
// For an article that has lost a key on which the scales still show it, or that takes a deleted one's place:
// marks the article to be sent again, with the keys that it has.
void ReenviarConTeclas(const Database& shop, const Value& codigo, const char* marca = PorEnviar);
// For an article that may have got another family: a key on the page of the one before would bring it back
// there with the next full send.
void leaveFamilyKeys(const Database& shop, Recordset& row, const Value& familyBefore);
RegArticulo ArticuloDeFila(Recordset& row);  // without its price bands

// Fills in the code of an article that is named by counter and PLU, or tells why that can't be.
template <class Result>
std::optional<Result> completeKey(const Database& shop, RegArticulo& articulo) {
    if (articulo.codigo != 0) return {};
    if (articulo.plu == 0) return Result::NoHallado;
    if (articulo.codi_ident == 0) return Result::SinMostrador;
    const auto code = BuscarCodigoPorPlu(shop, articulo.codi_ident, articulo.plu);
    if (!code) return Result::NoHallado;
    articulo.codigo = *code;
    return {};
}
