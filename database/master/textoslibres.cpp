#include "database/master/textoslibres.h"

#include "core/shop/tienda.h"
#include "platform/text/records.h"

namespace {

// tipo, destino, numero
Values keyOf(DestinoTextos target) {
    return target.equipo != 0 ? Values{"eqpfree", 2, target.equipo} : Values{"free", 1, target.departamento};
}

Recordset rowOf(const Database& shop, DestinoTextos target) {
    return shop.query("select * from gen_sam where tipo=? and destino=? and numero=? and baja=0",
                      keyOf(target));
}

QString column(int text) { return "txt" + digits(text + 1, 2); }

}  // namespace

std::optional<QStringList> LeerTextoLibre(DestinoTextos destino) {
    Recordset row = rowOf(Tienda(), destino);
    if (row.eof()) return {};
    QStringList texts;
    for (int i = 0; i < NumeroTextosLibres; ++i) texts.append(trimBlanks(row[column(i)].text()));
    return texts;
}

bool GuardarTextoLibre(DestinoTextos destino, const QStringList& textos) {
    return storeTogether([&](const Database& shop) {
        Recordset row = rowOf(shop, destino);
        const bool added = row.eof();
        added ? row.addNew() : row.edit();
        const Values key = keyOf(destino);
        row["tipo"] = key[0];
        row["destino"] = key[1];
        row["numero"] = key[2];
        row["redlocal"] = false;
        row["baja"] = false;
        for (int i = 0; i < NumeroTextosLibres; ++i) row[column(i)] = trimBlanks(textos.value(i));
        row["tran_txt"] = " ";
        row.update();
        return added;
    });
}
