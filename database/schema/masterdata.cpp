/*
 * Declares, as data, the layout of the tables for the shop's standing records, such as counters,
 * scales, sellers, families, customers and beef records. The list is built at the first call and
 * shopTables() places it behind the article tables. From there CrearTablas makes the tables in a
 * new file, and CompletarTabla compares them with an older file and adds what is absent. That
 * comparison goes by column name and by whether empty values are allowed, so a new type or size
 * written here does not reach columns that an older file already has.
 */
#include "database/schema/columnwords.h"

// Some names steer the upgrade. A file without IVA is refused as no shop database, and a fam_code
// without tran_fam marks a former version, for which takeAsSent runs before the column is added.
// An older fam_code without etiqueta gets "etiqueta=imagen, imagen=''" in one update; SQL reads
// the old values on the right, so the text moves instead of being lost. A FichaVacuno without Sexo
// is rebuilt in this column order with its rows kept; the {} before {"Sexo"} is its empty index
// list. TEXTO{00..39} yields forty columns.
const QList<ShopTable>& masterDataTables() {
    // clang-format off
    static const QList<ShopTable> tables = {
        // Counters.
        table("Seccion", {
            {"COM", Double},
            {"SEC_IP", Text(15)},
            {"CODI_IDENT", Double},
            {"SECC_MAQUI", Double},
            {"DESCRIPCIO", Text(50)},
            {"NOMBRE", Text(50)},
            {"TRAN_SEC", Text(1)},
            {"TRAN_SECKD40", Text(1)},
            {"BORRADO", Boolean},
            {"ENVIARDATOS", Text(5)},  // GA, KD40, ZEMON, ZEMOL, ZEMOP or TODOS
            {"MULTIPLE", Double},
        }),

        // Scales.
        table("equipos", {
            {"CODI_IDENT", Double},
            {"SECC_MAQUI", Double},
            {"NUMERO_EQP", Double},
            {"PROG_EQP", Text(20)},  // address
            {"MODELO", Double},
            {"DESCRIPCIO", Text(21)},
            {"TRAN_EQP", Text(1)},
            {"BORRADO", Boolean},
            {"wr482", Boolean, "0"},
        }),

        // Sellers.
        table("vendedor", {
            {"TIENDA", Double},
            {"CODI_IDENT", Double},
            {"SECC_MAQUI", Double},
            {"IDENT_VEND", Double},
            {"CODI_VEND", Double},
            {"TEC_VEND", Double},
            {"NOMBRE", Text(30)},
            {"PROG_VEND", Text(45)},
            {"TRAN_VEND", Text(1)},
            {"TRAN_VENDKD40", Text(1)},
            {"TRAN_ASIGN", Text(1)},
            {"TRAN_ASIGNKD40", Text(1)},
            {"FECHA", DateTime},
            {"BORRADO", Boolean},
            {"imagen", Text(250)},
            {"dpto", Integer},
            {"visible", Boolean},
        }),

        // Articles on the keys of the scales.
        table("teclas", {
            {"TIENDA", Double},
            {"CODI_IDENT", Double},
            {"SECC_MAQUI", Double},
            {"CODIGO", Double},
            {"PLU", Double},
            {"DESC_PLU", Text(25)},
            {"NUMERO_EQP", Double},
            {"SECC_EQP", Boolean},
            {"TABLA", Double},
            {"CODI_TEC", Double},
            {"PROG_TEC", Text(5)},  // "VEKTA": a key of a Weylo scale
            {"TRAN_TEC", Text(1)},
            {"TRAN_TECKD40", Text(2)},  // the counter number, as text
            {"BORRADO", Boolean},
        }, {"CODIGO", "CODI_TEC", "TRAN_TEC"}),

        // Bar-code formats of counters and scales: masks of twelve characters.
        table("codbar", {
            {"CODI_IDENT", Double},
            {"SECC_MAQUI", Double},
            {"NUMERO_EQP", Double},
            {"SECC_EQP", Double},
            {"CB_VNT", Text(12)},
            {"CB_SUP", Text(12)},
            {"CB_MIX", Text(12)},
            {"CB_EV1", Text(12)},
            {"CB_EV2", Text(12)},
            {"TRAN_BAR", Text(1)},
            {"TRAN_BARKD40", Text(1)},
            {"TRAN_EN", Text(1)},
            {"TRAN_EL", Text(1)},
            {"TRAN_EP", Text(1)},
            {"BORRADO", Boolean},
        }),

        // Families shown on a counter; the families themselves stand in fam_code.
        table("familias", {
            {"CODI_IDENT", Integer},
            {"SECC_MAQUI", Integer},
            {"codi_fam", Integer},
            {"TRAN_FAM", Text(1)},
            {"INDEX", Integer},
            {"BORRADO", Boolean},
            {"dpto", Integer},
        }),

        // Families.
        table("fam_code", {
            {"codi_fam", Long},
            {"secc_maqui", Long},
            {"codi_ident", Long},
            {"posicion", Long},  // 1525: deleted
            {"txt_fam", Text(35)},
            {"imagen", Text(250)},
            {"etiqueta", Text(250), "imagen", ShopColumn::EmptySource},
            {"Index", Integer, "0"},
            {"dpto", Integer},
            {"visible", Boolean},
            {"visible{0..2}", Boolean},
            {"dpt{1..10}", Boolean},
            {"istraza", Boolean},
            {"tran_fam", Text(1), "'*'"},
        }),

        // Sub-sections.
        table("sub_code", {
            {"codi_sub", Long},
            {"codi_ident", Long},
            {"txt_sub", Text(35)},
        }),

        // The six VAT types.
        table("IVA", {
            {"Tipo", Double},
            {"Valor", Double},
            {"Tran_IVA", Text(1)},
            {"Tran_en", Text(1)},
            {"Tran_el", Text(1)},
            {"interno", Long},  // the scale's own code
            {"descripcion", Text(50)},
        }),

        // Customers.
        table("Cliente", {
            {"Cod_Cli", Double},
            {"Nom_Cli", Text(255)},
            {"Data{1..4}", Text(255)},
            {"tran_cli", Text(1)},
            {"borrado", Boolean},
            {"factura", Boolean},
            {"discount", Double},
            {"imagen", Text(250)},
            {"adc{1..5}", Text(250)},
        }, {"Cod_Cli", "tran_cli"}),

        // Countries of origin.
        table("Paises", {
            {"CODIGO", Double},
            {"valor", Text(100)},
            {"NOMBRE", Text(100)},
            {"TRAN_PAIS", Text(1)},
            {"BORRADO", Boolean},
            {"MODIFICADO", Boolean},
            {"Abrv_3", Text(3)},
            {"Abrv_2", Text(2)},
            {"tipo", Integer},
        }),

        // Beef traceability records.
        table("FichaVacuno", {
            {"Codigo", Text(6)},
            {"Identificador", Text(255)},
            {"CodNacimiento", Double},
            {"CodCrianza", Double},
            {"CodSacrificio", Double},
            {"CodDespiece", Double},
            {"CodProduccion", Double},
            {"RSISacrificio", Text(255)},
            {"RSIdespiece", Text(255)},
            {"Categoria", Double},
            {"Raza", Double},
            {"Fecha_Sac", DateTime},
            {"Edad", Double},
            {"Sexo", Double},
            {"Peso", Double},
            {"Texto", Text(255)},
            {"Fecha_Nac", DateTime},
            {"Fecha_Des", DateTime},
            {"Lote", Text(255)},
            {"TranFicha", Text(1)},
            {"Modificado", Boolean},
            {"Borrado", Boolean},
            {"valorpproduccion", Text(100)},
            {"valorpnacimiento", Text(100)},
            {"valorpcrianza", Text(100)},
            {"valorpsacrificio", Text(100)},
            {"valorpdespiece", Text(100)},
            {"valorsexo", Text(100)},
            {"valorraza", Text(100)},
            {"valorcategoria", Text(100)},
            {"TEXTO{00..39}", Text(40)},
        }, {}, {"Sexo"}),

        // Free texts and bar-code masks, told apart by their kind.
        table("gen_sam", {
            {"tipo", Text(10)},  // kind of row
            {"destino", Integer},  // 1 counter, 2 scale
            {"numero", Integer},
            {"redlocal", Boolean},
            {"baja", Boolean},
            {"txt{01..40}", Text(40)},
            {"tran_txt", Text(1)},
        }),

        // Texts of the shop on its tickets.
        table("Trade", {
            {"company", Text(50)},
            {"name", Text(50)},
            {"address", Text(50)},
            {"quarter", Text(50)},
            {"web", Text(50)},
            {"shopweb", Text(50)},
            {"description", Text(50)},
            {"slogan", Text(50)},
        }),

        // Label types.
        table("tipoetiqueta", {
            {"CODIGO", Double},
            {"tipo", Integer},
            {"descripcion", Text(25)},
        }),

        // Changes of articles.
        table("log", {
            {"codi_ident", Integer},
            {"codi_sub", Integer},
            {"codigo", Double},
            {"plu", Long},
            {"precio", Double},
            {"tipo_ven", Text()},
            {"codi_fam", Integer},
            {"caducidad", Integer},
            {"tara", Double},
            {"des_plu1", Text(40)},
            {"comentario", Text()},
            {"fecha", DateTime},
            {"texto", Text(255)},
        }),

        // Refused articles.
        table("rechazos", {
            {"codi_ident", Integer},
            {"codi_sub", Integer},
            {"codigo", Double},
            {"plu", Long},
            {"precio", Double},
            {"tipo_ven", Text()},
            {"codi_fam", Integer},
            {"caducidad", Integer},
            {"tara", Double},
            {"des_plu1", Text(40)},
            {"comentario", Text()},
        }, {"codigo"}),
    };
    // clang-format on
    return tables;
}
