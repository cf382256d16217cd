/*
 * Groups the live articles by section and PLU and tells, in one sentence each, the groups of
 * several articles in which at least one of the given codes occurs.
 */
#include "database/articles/plusrepetidos.h"

QStringList PlusRepetidos(const Database& tienda, const QSet<int>& codigos) {
    if (codigos.isEmpty()) return {};
    QStringList told;
    for (Recordset& shared : tienda.query(
             "select secc_maqui,plu,group_concat(codigo,', ') as codigos from"
             " (select secc_maqui,plu,codigo from articulo where borrado=0 and plu<>0 order by codigo)"
             " group by secc_maqui,plu having count(*)>1")) {
        // Holds for instance "12, 40", sorted by the inner query; the split below must use the
        // same separator as group_concat.
        const QString codes = shared["codigos"].text();
        if (std::ranges::any_of(codes.split(", "),
                                [&](const QString& code) { return codigos.contains(code.toInt()); }))
            told.append(u"el PLU %1 de la sección %2 es de varios artículos: %3"_qs.arg(
                shared["plu"].text(), shared["secc_maqui"].text(), codes));
    }
    return told;
}
