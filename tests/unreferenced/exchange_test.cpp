/*
 * Feeds a file of key assignments and the article files of a folder to their importers, and checks
 * the rows written and which files are left.
 */
#include "tests/interchange/exchange/exchangeshop.h"
#include "unreferenced/exchange/brandel.h"
#include "unreferenced/exchange/teclas.h"

namespace {

class UnreferencedExchange : public ExchangeShop {};

TEST_F(UnreferencedExchange, KeysFromAFileOfTheirOwn) {
    import({article(123)});
    const QString keys =
        "select secc_maqui,tabla,codi_tec,codigo,trim(desc_plu),prog_tec,tran_tec,borrado from teclas";
    const QString file = path("teclas.txt");
    // Columns are section 01, table 02, key 003 and code 000123. The unknown code 999 and the
    // short line are passed over.
    replaceTextLines(file, {"0102003000999", "too short", "0102003000123"});
    EXPECT_TRUE(ImportarTeclas(file));
    EXPECT_EQ(rows(keys), "1|2|3|123|PAN|VEKTA||0");
    EXPECT_FALSE(isPlainFile(file));
    EXPECT_EQ(shown.last(), "Sec.:1 Tabla:2 Tecla:3 Cod.:123");

    // Code 000000 marks the key as deleted. The malformed second line stops the import, so key 4
    // is not stored and the file stays.
    replaceTextLines(file, {"0102003000000", "01020x3000123", "0102004000123"});
    EXPECT_FALSE(ImportarTeclas(file));
    EXPECT_EQ(rows(keys), "1|2|3|123|PAN|VEKTA||-1");
    EXPECT_EQ(shown.last(), "Sec.:1 Tabla:2 Tecla:3 Baja.");
    EXPECT_TRUE(isPlainFile(file));
}

TEST_F(UnreferencedExchange, BrandelsFilesAreGathered) {
    makeFolder(path("cadena"));
    for (const QString name : {"artibal", "cadena/artibal1", "cadena/artibal2"})
        replaceText(path(name), name.right(1));
    Trae_Ficheros_Brandel(path("cadena"));
    EXPECT_EQ(readText(path("artibal")), "l\r\n1\r\n2\r\n");
    EXPECT_TRUE(QDir(path("cadena")).isEmpty());
}

}  // namespace
