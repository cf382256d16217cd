#pragma once
#include <QString>
#include <array>
#include <functional>

// What the shop database holds of the server scale.
struct Servidora {
    QString seccion;  // its counter's number, in digits
    std::array<QString, 10> textos = {};
};

// Section "1" where there is no database or no counter. A database too old for the texts is upgraded first.
Servidora LeerServidora();

// False: the counter would take the place of the others, and the person doesn't want that.
bool AdmiteServidora(const Servidora& servidora, const QString& seccionLeida);

// Stores its counter, unless `seccionLeida` is unchanged and that counter is there. A number that the shop
// doesn't have yet takes the place of all its counters, and the articles of the lowest one move to it; the
// others stay beside one that it has. Texts that are all blank leave the stored ones. `junto` stores the rest
// of the change. If it fails, nothing is stored; if the database can't be written, it isn't called. Without a
// database the counter is kept for GuardarPrimerMostrador().
void GuardarServidora(const Servidora& servidora, const QString& seccionLeida,
                      const std::function<void()>& junto);

// At every start, and in a shop that was emptied: one without counters, which would take no article, gets the
// one that was kept, or counter 1.
void GuardarPrimerMostrador();

// More than one counter sends to the concentrator.
bool VariasSeccionesKD40();
