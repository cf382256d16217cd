/*
 * Checks the three CSV files of master data: families, vendors and items, written in that order to
 * the imports folder. Rows are put in the tables, the export runs, and the texts are compared
 * field by field.
 */
#include "interchange/templates/maestros.h"

#include "tests/interchange/templates/exportshop.h"

TEST_F(ExportShop, MasterDataAsThreeFiles) {
    add("articulo", {{"codigo", 0}});
    add("articulo", {{"codigo", 9},
                     {"plu", 2},
                     {"codi_pes", "U"},
                     {"euros", 12.5},
                     {"des_plu2", "L'\"A\""},
                     {"onkey", true},
                     {"des_plu1", "\"23456789012345678901234567"},
                     {"art_cbtipo", "x"},
                     {"borrado", true},
                     {"imagen", "a.png"}});
    add("text15", {{"codigo", 9}, {"text1", "uno\nmás"}, {"text2", "dos"}});
    // A second text row for the same article must not give a second item line.
    add("text15", {{"codigo", 9}, {"text1", "otro"}});
    for (int code : {2, 1})
        add("fam_code", {{"codi_fam", code}, {"txt_fam", "F"}, {"dpt10", true}, {"visible2", true}});

    EXPECT_EQ(ExportarCSV().ficheros.size(), 3);
    EXPECT_EQ(readText(path("imports/vendors_to_import.csv")), "Code;name;Icon\r\n");
    EXPECT_EQ(readText(path("imports/families_to_import.csv")).section("\r\n", 1),
              "1;F;0;0;0;0;0;0;0;0;0;1;;0;0;0;1\r\n2;F;0;0;0;0;0;0;0;0;0;1;;0;0;0;1");
    const QStringList items = readText(path("imports/items_to_import.csv")).split("\r\n");
    // That is the titles and article 9: code 0 is left out, while an article marked as borrado
    // stays.
    ASSERT_EQ(items.size(), 2);
    EXPECT_EQ(items[0].count(u';'), 35);
    // The name is cut to 24 characters before its quote is removed, leaving 23. An apostrophe
    // becomes ´ and a line break ^.
    EXPECT_EQ(items[1],
              "9;2;;;1;0;12,5;L´A;23456789012345678901234;uno^más;dos;1;0;0;;0;;;;;;;;;;;;;;;;;;;;a.png");
}

TEST_F(ExportShop, TheFirstCsvFailureEndsIt) {
    // A folder of that name keeps the file from being created.
    makeFolder(path("imports/vendors_to_import.csv"));
    const Exportacion run = ExportarCSV();
    ASSERT_TRUE(run.fallo);
    EXPECT_EQ(run.fallo->text, LeerTextoIdioma(Txt::FicheroNoCreado) + path("imports/vendors_to_import.csv"));
    // Families came before the failure and stay; items would have come after it.
    EXPECT_EQ(QDir(path("imports")).entryList(QDir::Files), QStringList("families_to_import.csv"));
}
