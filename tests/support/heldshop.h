#pragma once
#include "core/state/estado.h"
#include "platform/data/database.h"
#include "tests/support/otherprogram.h"

// Another program that writes into the shop until it is stopped; "EXCLUSIVE" keeps readers out too. `shop`
// gives up waiting at once.
inline OtherProgram holdShop(const Database& shop, const QString& lock = "IMMEDIATE") {
    shop.setWait(20);
    return OtherProgram([&](auto ready) {
        const Database other = Database::open(Rutas.RutaBaseDatos);
        other.execute("BEGIN " + lock);
        ready();
        pause();
    });
}
