/*
 * Keeps lists of texts in the numbered columns of gen_sam. Reading, storing and deleting all find
 * their row through rowOf(), by type, kind of target and number, among the rows with baja=0. A
 * deleted row stays with baja set, so the next store under the same key begins a new one.
 */
#include "database/master/gensam.h"

#include "core/shop/tienda.h"
#include "platform/text/records.h"

namespace {

// A scale number other than 0 wins over the counter. Scale 5 on counter 2 gives kind 2 and number
// 5, so both functions must test the same field.
int kindOf(Destino target) { return target.equipo != 0 ? 2 : 1; }
int numberOf(Destino target) { return target.equipo != 0 ? target.equipo : target.mostrador; }

Recordset rowOf(const Database& shop, const QString& type, Destino target) {
    return shop.query("select * from gen_sam where tipo=? and destino=? and numero=? and baja=0",
                      {type, kindOf(target), numberOf(target)});
}

// Counts from 0: text 0 is txt01, text 9 is txt10.
QString column(int text) { return "txt" + digits(text + 1, 2); }

}  // namespace

std::optional<QStringList> LeerGenSam(const QString& tipo, Destino destino, int cuantos) {
    Recordset row = rowOf(Tienda(), tipo, destino);
    if (row.eof()) return {};
    QStringList texts;
    for (int i = 0; i < cuantos; ++i) texts.append(trimBlanks(row[column(i)].text()));
    return texts;
}

bool GuardarGenSam(const QString& tipo, Destino destino, const QStringList& textos) {
    return storeTogether([&](const Database& shop) {
        Recordset row = rowOf(shop, tipo, destino);
        const bool added = row.eof();
        added ? row.addNew() : row.edit();
        row["tipo"] = tipo;
        row["destino"] = kindOf(destino);
        row["numero"] = numberOf(destino);
        row["redlocal"] = false;
        row["baja"] = false;
        for (int i = 0; i < textos.size(); ++i) row[column(i)] = trimBlanks(textos[i]);
        row["tran_txt"] = " ";
        row.update();
        return added;
    });
}

bool BorrarGenSam(const QString& tipo, Destino destino) {
    return storeTogether([&](const Database& shop) {
        Recordset row = rowOf(shop, tipo, destino);
        if (row.eof()) return false;
        storeRow(row, {{"baja", true}, {"tran_txt", " "}});
        return true;
    });
}
