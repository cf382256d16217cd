/*
 * Finds the numbers that several live articles or sellers share, and tells which of them have
 * gained a sharer since a first look. `leer` turns both queries into one map from message to
 * codes; the constructor keeps such a map, and `nuevos` compares a fresh one with it.
 */
#include "database/master/repetidos.h"

namespace {

// The first two columns of a query fill %1 and %2, the third lists the codes. Sellers on counters
// 1 and 2 may share a key; two on counter 1, or one on 0 and one on 2, are told.
constexpr struct {
    const char *que, *consulta;
} clases[] = {
    {"el PLU %1 de la sección %2 es de varios artículos: ",
     "select plu,secc_maqui,group_concat(codigo,', ') from"
     " (select secc_maqui,plu,codigo from articulo where borrado=0 and plu<>0 order by codigo)"
     " group by secc_maqui,plu having count(*)>1"},
    {"la tecla %1 del departamento %2 es de varios vendedores: ",
     // Each may stand on a counter of his own. Tells it anew for one who has just been stored again.
     "select tec_vend,dpto,group_concat(numero,', ') from"
     " (select tec_vend,dpto,cast(ident_vend as integer) as numero,ifnull(secc_maqui,0) as mostrador,"
     "tran_vend from vendedor where borrado=0 and tec_vend<>0 order by numero) group by 1,2"
     " having count(*)>1 and max(tran_vend is not '*')"
     " and (min(mostrador)=0 or count(distinct mostrador)<count(*))"},
};

}  // namespace

Repetidos::Compartidos Repetidos::leer(const Database& tienda) {
    Compartidos compartidos;
    for (const auto& [que, consulta] : clases)
        for (Recordset& fila : tienda.query(consulta))
            compartidos[QString(que).arg(fila[0].text(), fila[1].text())] = fila[2].text().split(", ");
    return compartidos;
}

// If 10 and 12 shared a PLU before and 15 has joined them, all three are listed; a code that has
// left tells nothing. A message that `antes` lacks gives an empty list there, so its codes all
// count as new.
QStringList Repetidos::nuevos(const Database& tienda) const {
    QStringList dichos;
    for (const auto& [que, codigos] : leer(tienda).asKeyValueRange())
        if (std::ranges::any_of(codigos, [&](const QString& uno) { return !antes[que].contains(uno); }))
            dichos.append(que + codigos.join(", "));
    return dichos;
}
