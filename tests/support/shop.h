#pragma once
#include "database/schema/tables.h"
#include "tests/support/programfolder.h"

// An empty shop with all its tables. Link `schema`.
inline Database makeShop(const QString& path = Rutas.RutaBaseDatos) {
    const Database shop = Database::create(path);
    shop.execute("PRAGMA synchronous=OFF");  // tests don't wait for the disk
    CrearTablas(shop);
    return shop;
}

// A test in a program folder with an empty shop, which `shop` keeps open.
class InShop : public InProgramFolder {
  protected:
    Database shop = makeShop();
};
