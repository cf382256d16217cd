/*
 * Declares the layout of the totals tables, which sum up sales by counter and family, seller,
 * article, hour, kind of line and beef record, together with the table of pending totals.
 * shopTables() puts them last, so CrearTablas creates them after the other tables, and the upgrade
 * also handles them in its last group. No column here has a first value, so when one is added to
 * an older file, the rows already there are not filled. Most of the work is done by the shared
 * code that reads the list; only gthora and gtpend carry special rules.
 */
#include "database/schema/columnwords.h"

// The second list of gthora decides between adding and rebuilding. If an older file lacks EQUIPO,
// the table is made anew as gthora_new in this column order, its rows are copied by column name,
// and it then takes the old name; if only PESO is absent, that column is simply added. In gtpend,
// id appears only when the upgrade has to create the whole table: a new file omits it, and an
// existing gtpend without it is left so. gtarti has one index over fecha and codigo together.
// GTVacuno keeps Fecha as text of ten characters, unlike the DateTime dates of the other tables.
const QList<ShopTable>& totalsTables() {
    // clang-format off
    static const QList<ShopTable> tables = {
        // By counter, family and sub-family.
        table("gtsecs", {
            {"Modo", Integer},
            {"fecha", DateTime},
            {"codi_ident", Integer},
            {"codi_sub", Integer},
            {"codi_fam", Integer},
            {"tiquets", Integer},
            {"operacion", Double},
            {"peso", Double},
            {"unidades", Double},
            {"pesetas", Double},
            {"secc_maqui", Integer},
            {"txt_fam", Text(30)},
            {"txt_sub", Text(30)},
        }, {"fecha"}),

        // By seller.
        table("gtvend", {
            {"Modo", Integer},
            {"fecha", DateTime},
            {"codi_ident", Integer},
            {"ident_vend", Integer},
            {"nombre", Text()},
            {"supertot", Double},
            {"totcance", Double},
            {"total", Double},
            {"tiquets", Double},
            {"operacion", Double},
            {"peso", Double},
            {"cancela", Double},
            {"tiempo", Double},
            {"unidad", Double},
            {"pesetas", Double},
            {"desembolso", Double},
            {"reembolso", Double},
            {"impor_neg", Double},
            {"credito", Double},
            {"secc_maqui", Integer},
        }, {"fecha"}),

        // By article.
        table("gtarti", {
            {"Modo", Integer},
            {"fecha", DateTime},
            {"plu", Long},
            {"des_plu1", Text(40)},
            {"codi_ident", Integer},
            {"codi_sub", Integer},
            {"codi_fam", Integer},
            {"codigo", Double},
            {"precio", Double},
            {"unidades", Double},
            {"peso", Double},
            {"pesetas", Double},
            {"tara", Integer},
            {"caducidad", Integer},
            {"operacion", Double},
            {"tipo_iva", Double},
            {"modificado", Boolean},
            {"secc_maqui", Integer},
            {"txt_fam", Text(30)},
            {"txt_sub", Text(30)},
        }, {"fecha,codigo"}),

        // By hour.
        table("gthora", {
            {"FECHA", DateTime},
            {"HORA", DateTime},
            {"SECCION", Long},
            {"EQUIPO", Long},
            {"VENDEDOR", Long},
            {"TIQUET", Long},
            {"OPERACIONES", Long},
            {"OPERACIONES_CAN", Long},
            {"OPERACIONES_NEG", Long},
            {"IMPORTE", Double},
            {"IMPORTE_CAN", Double},
            {"IMPORTE_NEG", Double},
            {"PESO", Double},
            {"PESO_CAN", Double},
            {"PESO_NEG", Double},
            {"UNIDADES", Long},
            {"UNIDADES_CAN", Long},
            {"UNIDADES_NEG", Long},
        }, {"FECHA"}, {"FECHA", "HORA", "SECCION", "EQUIPO"}),

        // By seller and kind of line.
        table("gtInfVen", {
            {"ident_vend", Long},
            {"codi_ident", Long},
            {"secc_maqui", Long},
            {"imporCod", Double},
            {"operCod", Double},
            {"imporDir", Double},
            {"operDir", Double},
            {"imporCan", Double},
            {"operCan", Double},
            {"imporNeg", Double},
            {"operNeg", Double},
            {"modo", Long},
            {"fecha", DateTime},
            {"operuni", Long},
            {"operpeso", Long},
            {"imporuni", Double},
            {"imporpeso", Double},
            {"ntotal", Long},
            {"exported", Boolean},
        }, {"fecha"}),

        // By beef record.
        table("GTVacuno", {
            {"Ficha", Double},
            {"LNumOperaciones", Double},
            {"LNumUnidades", Double},
            {"LImporte", Double},
            {"LPeso", Double},
            {"VNumOperaciones", Double},
            {"VNumUnidades", Double},
            {"VImporte", Double},
            {"VPeso", Double},
            {"Bloqueo", Boolean},
            {"Total", Boolean},
            {"Fecha", Text(10)},
        }),

        // Pending totals.
        table("gtpend", {
            {"id", Long, {}, ShopColumn::OnlyReplaced},
            {"fecha", DateTime},
            {"ntotal", Long},
            {"exported", Boolean},
        }),
    };
    // clang-format on
    return tables;
}
