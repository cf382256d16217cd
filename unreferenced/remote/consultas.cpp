#include "core/shop/tienda.h"
#include "database/articles/filaarticulo.h"
#include "database/articles/tramos.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "unreferenced/remote/campos.h"
#include "unreferenced/remote/orden.h"

namespace {

struct Selection {
    const char* condition;
    Values values;
    const char* order;
};

struct List {
    const char* code;
    const char* table;
    int most, countWidth;
    QString (*record)(Recordset& row);
};

QString answer(const List& list, const Selection& selection, const Usuario& user) {
    QString condition = selection.condition;
    Values values = selection.values;
    if (user.SeccionUsuario != 0) {
        condition += " and codi_ident=?";
        values.append(user.SeccionUsuario);
    }
    const QString sql = u"select * from %1 where borrado=0 and %2 order by %3 limit %4"_qs.arg(
        list.table, condition, selection.order, QString::number(list.most));
    QStringList records;
    for (Recordset& row : Tienda().query(sql, values)) records.append(list.record(row));
    // A CR in a stored text would end the answer there.
    return u"CST12345678PA"_qs + list.code + digits(records.size(), list.countWidth) +
           records.join(QString()).replace(u'\r', u' ');
}

QString numbers(Recordset& row, std::initializer_list<std::pair<const char*, int>> columns) {
    QString text;
    for (const auto& [column, width] : columns) text += NumeroRemoto(row[column].number(), width);
    return text;
}

QString price(Recordset& row) { return PrecioRemoto(row[ColumnaPrecio()].number()); }

QString bands(Recordset& article) {
    Recordset row;
    if (article["usatramos"].isTrue()) row = TramosVivos(article.database(), int(article["codigo"].whole()));
    if (row.eof()) return QString(1 + 2 * AnchoTramoRemoto, u'0');
    QString text = "1";
    for (const QString band : {"1", "2"})
        text += TextoTramoRemoto({row[QString("tramo" + band)].number(), row[ColumnaPrecio(band)].number()});
    return text;
}

QString texts(Recordset& row) {
    QString text;
    for (size_t slot = 0; slot < TextosRemotos; ++slot) {
        const double font =
            slot < TextosRemotosConLetra ? row[QString("tip_let" + slotName(slot))].number() : 0;
        text += leftField(trimBlanks(row[QString("des_plu" + slotName(slot))].text()), AnchoTextoRemoto) +
                NumeroRemoto(font, 1);
    }
    return text;
}

QString articleRecord(Recordset& row) {
    const QString barCode = row["art_cb"].text();
    return numbers(row, {{"codigo", 4}, {"plu", 4}, {"codi_ident", 3}, {"codi_sub", 4}, {"codi_fam", 3}}) +
           price(row) + numbers(row, {{"caducidad", 3}, {"tara", 5}, {"tipo_iva", 1}}) +
           leftField(row["codi_pes"].text(), 1) + (row["balenv"].isTrue() ? u'1' : u'0') +
           numbers(row, {{"grupo_conserv", 2}, {"pref", 3}, {"etq", 3}}) +
           (isBlank(barCode) ? QString(12, u' ') : barCode) + bands(row) + texts(row);
}

QString priceRecord(Recordset& row) {
    const QString name = row["des_plu1"].text();
    return numbers(row, {{"codigo", 6}, {"codi_ident", 3}, {"plu", 4}}) +
           leftField(name.size() < AnchoTextoRemoto ? trimBlanks(name) : name, AnchoTextoRemoto) + price(row);
}

QString pluRecord(Recordset& row) { return numbers(row, {{"plu", 4}, {"codigo", 6}}); }
QString counterRecord(Recordset& row) { return numbers(row, {{"codi_ident", 3}, {"secc_maqui", 2}}); }

// Of a counter (3 places), behind a PLU (4).
Selection behindPlu(const QString& argument, int place) {
    return {"codi_ident=? and plu>?",
            {LeerNumeroRemoto(argument, place, 3), LeerNumeroRemoto(argument, place + 3, 4)},
            "plu"};
}

}  // namespace

QString ListarPlusRemoto(const OrdenRemota& orden) {
    return answer({"CL", "articulo", 60, 2, pluRecord}, behindPlu(orden.argumento, 1), orden.usuario);
}

QString ConsultarArticuloRemoto(const OrdenRemota& orden) {
    const QString& text = orden.argumento;
    const Selection byCode{"codigo=?", {LeerNumeroRemoto(text, 3, 4)}, "rowid"};
    const Selection byPlu{
        "plu=? and codi_ident=?", {LeerNumeroRemoto(text, 2, 3), LeerNumeroRemoto(text, 5, 2)}, "rowid"};
    return answer({"CA", "articulo", 1, 1, articleRecord}, text.startsWith(u'0') ? byCode : byPlu,
                  orden.usuario);
}

QString ListarPreciosRemoto(const OrdenRemota& orden) {
    const QString& text = orden.argumento;
    const Selection byCode{"codigo>?", {LeerNumeroRemoto(text, 3, 6)}, "codigo"};
    return answer({"CP", "articulo", 40, 2, priceRecord}, text.startsWith(u'0') ? byCode : behindPlu(text, 2),
                  orden.usuario);
}

QString ListarMostradoresRemoto(const OrdenRemota& orden) {
    const double behind = roundHalfEven(regionalNumber(orden.argumento).value_or(0));
    return answer({"CM", "seccion", 40, 2, counterRecord}, {"codi_ident>?", {behind}, "codi_ident"},
                  orden.usuario);
}
