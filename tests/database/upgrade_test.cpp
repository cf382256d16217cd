
/*
 * Makes a current shop look old or damaged by dropping tables and columns or planting nulls, and
 * then lets CambiarFormatoBase or CorregirNulos repair it. The same fixture serves for creating an
 * empty shop and for transferring tables to another file. The functions find the database through
 * Rutas.RutaBaseDatos, so tests change that path or close and reopen the shop around a call. Some
 * run the repair twice, because it must be repeatable and must leave a finished shop alone.
 */
#include "database/create/basevacia.h"
#include "database/upgrade/formato.h"
#include "database/upgrade/nulos.h"
#include "database/upgrade/transferencia.h"
#include "platform/files/textfile.h"
#include "tests/support/content.h"
#include "tests/support/otherprogram.h"
#include "tests/support/shop.h"

class Upgrade : public InShop {
  protected:
    // SQLite refuses to drop a column that an index uses, so all indexes of the table go first.
    // Names are matched without case, as SQLite itself does.
    void drop(const QString& table, const QStringList& columns) const {
        const QString indexes =
            "select distinct name from sqlite_schema where type='index' and tbl_name=? collate nocase";
        for (Recordset rows = shop.query(indexes, {table}); !rows.eof(); rows.moveNext())
            shop.execute(u"drop index " + quotedName(rows[0].text()));
        for (const QString& column : columns) dropColumn(shop, table, column);
    }
    QString log() const {
        return isPlainFile(path("logtessel.txt")) ? readText(path("logtessel.txt")) : QString();
    }
};

TEST_F(Upgrade, WhateverIsMissingComesBack) {
    // The definitions are sorted because a column that comes back may stand in another place; only
    // its presence and definition count here.
    const auto layout = [&](const QString& table) {
        QStringList columns;
        for (const Column& column : shop.columns(table))
            if (column.name != u"id")
                columns.append(columnDefinition(column));  // only a replaced gtpend has it
        columns.sort();
        return columns;
    };
    for (const ShopTable& table : shopTables()) {
        if (table.name == u"IVA") continue;  // without it the file is no shop's
        const QStringList before = layout(table.name);
        // First the whole table is missing, then, with one row in it, its second and third
        // columns. The row has to survive the second repair.
        shop.dropTable(table.name);
        CambiarFormatoBase();
        EXPECT_EQ(layout(table.name), before) << table.name.toStdString();

        shop.execute(u"insert into [%1] default values"_qs.arg(table.name));
        drop(table.name, {table.columns[1].column.name, table.columns[2].column.name});
        CambiarFormatoBase();
        EXPECT_EQ(layout(table.name), before) << table.name.toStdString();
        EXPECT_EQ(content(shop, u"select count(*) from [%1]"_qs.arg(table.name)), "1");
    }
    EXPECT_TRUE(person.messages.isEmpty());
}

TEST_F(Upgrade, NewColumnsGetTheirFirstValues) {
    shop.execute("insert into articulo(codigo,borrado) values(1,0),(2,-1)");
    shop.execute("insert into cabecera(nume,importe) values('00001',12.5)");
    shop.execute("insert into tickets(nume,amount,importe_bruto) values('00001',3,4)");
    shop.execute("insert into fam_code(codi_fam,imagen) values(7,'a.png')");
    drop("articulo", {"onkey", "lMix"});
    drop("cabecera", {"importe_bruto", "imp4"});
    drop("tickets", {"factura", "DPT"});
    drop("fam_code", {"Index", "etiqueta"});
    CambiarFormatoBase();
    EXPECT_EQ(content(shop, "select onkey,lmix from articulo"), "-1|0 / -1|0");
    // The gross amount is new here and starts as a copy of importe, 12.5. In tickets, below,
    // importe_bruto was never dropped and keeps its 4, although amount is 3.
    EXPECT_EQ(content(shop, "select importe_bruto,imp4 from cabecera"), "12.5|0");
    EXPECT_EQ(content(shop, "select factura,dpt,importe_bruto from tickets"), "                |0|4");
    // The picture moves: a.png goes from imagen to the new column etiqueta, and imagen is left
    // empty.
    EXPECT_EQ(content(shop, "select [index],etiqueta,imagen from fam_code"), "0|a.png|");
    // In articulo, returning columns are added at the end of the table.
    EXPECT_EQ(shop.columns("articulo").last().name, "onkey");
}

TEST_F(Upgrade, OnlyWhatSomebodyHasChangedWaitsForTheFirstSend) {
    shop.execute("insert into articulo(codigo,tran_plu) values(1,null),(2,' '),(3,''),(4,'-'),(5,'*')");
    shop.execute("insert into articulo(codigo,tran_plu,tran_en) values(6,' ','')");  // new from global.dat
    shop.execute("insert into iva(tipo,tran_iva) values(1,'-')");
    const QString flags = "select tran_plu,(select tran_iva from iva) from articulo order by codigo";
    // The missing column is what makes the file count as old. Without it the marks would be left
    // alone, as the last part of this test shows.
    drop("fam_code", {"tran_fam"});
    const auto wait = doors().wait;
    // Breaks the first run off in the middle. doors() is shared, so the old function has to be put
    // back before the second run, which would otherwise stop at the same stage.
    doors().wait = [](const QString&, const QString& stage) {
        if (stage == u"Tiques ...") throw std::runtime_error("the power is gone");
    };
    EXPECT_ANY_THROW(CambiarFormatoBase());
    doors().wait = wait;
    CambiarFormatoBase();
    // Null and ' ' become '*', while '', '-' and '*' stay. Article 6 keeps its ' ' because its
    // tran_en is ''. The '-' of iva becomes '*' too. All this must come out right although the
    // first run was interrupted.
    EXPECT_EQ(content(shop, flags), "*|* / *|* / |* / -|* / *|* /  |*");
    shop.execute("update articulo set tran_plu=' '");
    CambiarFormatoBase();
    // The format is complete by now, so the blanks are no longer turned into '*'.
    EXPECT_EQ(content(shop, flags), " |* /  |* /  |* /  |* /  |* /  |*");
}

TEST_F(Upgrade, OfASellerOrAFamilyTheLastRowStays) {
    shop.execute(
        "insert into vendedor(ident_vend,dpto,borrado) values(7,1,0),(8,1,0),(7,2,0),(7,3,-1),(9,1,-1)");
    shop.execute(
        "insert into fam_code(codi_fam,codi_ident,posicion) values(5,1,3),(5,2,3),(5,3,1525),(6,1,1)");
    // The second start must find nothing more to remove.
    for (int start = 0; start < 2; ++start) CambiarFormatoBase();
    // Seller 7 has two live rows, and the later one, department 2, stays. Deleted rows neither
    // count as duplicates nor disappear.
    EXPECT_EQ(content(shop, "select ident_vend,dpto from vendedor"), "8|1 / 7|2 / 7|3 / 9|1");
    // Of family 5 the row of counter 2 replaces that of counter 1. The row at position 1525 is
    // left out of the comparison and stays, much like a deleted one.
    EXPECT_EQ(content(shop, "select codi_fam,codi_ident from fam_code"), "5|2 / 5|3 / 6|1");
}

TEST_F(Upgrade, TablesMadeAnewKeepTheirRows) {
    shop.execute("insert into fichavacuno(codigo,lote) values('000001','L1')");
    shop.execute("insert into gthora(hora,importe) values('1899-12-30 09:00:00',3.5)");
    // A column that the standard layout does not know; it and its value must survive when the
    // table is rebuilt.
    shop.execute("alter table fichavacuno add column propia text");
    shop.execute("update fichavacuno set propia='x'");
    const QString order = content(shop, "select group_concat(name) from pragma_table_info('gthora')");
    drop("fichavacuno", {"Sexo", "TEXTO39"});
    drop("gthora", {"FECHA"});
    CambiarFormatoBase();
    EXPECT_EQ(content(shop, "select codigo,lote,sexo,texto39,propia from fichavacuno"), "000001|L1|0| |x");
    // Sexo is back in its old place and not at the end, which SQLite can only do by making the
    // table anew. The same is checked for the first column of gthora below.
    EXPECT_EQ(shop.columns("fichavacuno")[13].name, "Sexo");
    EXPECT_EQ(content(shop, "select hora,importe from gthora"), "1899-12-30 09:00:00|3.5");
    EXPECT_EQ(content(shop, "select group_concat(name) from pragma_table_info('gthora')"), order);
}

TEST_F(Upgrade, NullsBecomeNeutralValues) {
    shop.execute("insert into articulo(plu,borrado,tipo_ning,precio) values(null,null,null,null)");
    shop.execute("insert into text15(codigo) values(1)");
    shop.execute("insert into cabecera(base2,imp2,base3,imp3) values(0,0.5,1,0.2)");
    shop.execute("insert into teclas(codigo) values(1)");
    shop.execute("insert into log(codigo) values(1)");
    CorregirNulos();
    // Numbers become 0 and des_plu1 one blank, but tipo_ning stays null. Not every column is
    // corrected, as text1 and d_fecha show below.
    EXPECT_EQ(content(shop, "select plu,borrado,tipo_ning,precio,des_plu1 from articulo"), "0|0|?|0| ");
    EXPECT_EQ(content(shop, "select plu,text1,tran_txt15 from text15"), "0|?| ");
    // A tax without a base is cleared: base2 is 0, so imp2 drops from 0.5 to 0, while imp3 keeps
    // 0.2 because base3 is 1.
    EXPECT_EQ(content(shop, "select imp2,imp3,d_fecha from cabecera"), "0|0.2|?");
    // Nulls in teclas and log are left as they are.
    EXPECT_EQ(content(shop, "select plu,desc_plu from teclas"), "?|?");
    EXPECT_EQ(content(shop, "select precio,texto from log"), "?|?");

    // A file in which the key columns are 16 bits wide.
    dropColumn(shop, "articulo", "precio");
    shop.addColumn("articulo", {"precio", ColumnType::Currency});
    // The index has to go before its column can be dropped.
    shop.execute("drop index articulo_PLU");
    dropColumn(shop, "articulo", "plu");
    shop.addColumn("articulo", {"plu", ColumnType::Integer});
    shop.execute("insert into articulo(plu) values(5)");
    CorregirNulos();
    // Two articles were in the table. The older one has a null plu after the change of columns and
    // is gone; the one with plu 5 stays, and its null price becomes 1 here, not 0.
    EXPECT_EQ(content(shop, "select plu,precio from articulo"), "5|1");
}

TEST_F(Upgrade, OfALargeTableOnlyTheRowsWithNullsAreRead) {
    shop.execute(
        "with recursive n(i) as (select 1 union all select i+1 from n where i<2000)"
        " insert into cabecera(nume,imp1) select i,3 from n");
    CorregirNulos();
    // Counts the rows that still need work. The 2000 rows start with imp1 at 3 and no base, so
    // that has to become 0.
    const char* const wrong = "select count(*) from cabecera where importe is null or imp1<>0";
    EXPECT_EQ(content(shop, wrong), "0");
    shop.execute("analyze");
    // The first number in stat is the count of index entries, and SQLite may write no line for an
    // empty index, hence ifnull. Zero means that the index holds only rows still to be corrected,
    // so a later run has nothing to read.
    EXPECT_EQ(content(shop, "select ifnull(max(val(stat)),0) from sqlite_stat1 where idx like '%corregir'"),
              "0");
    EXPECT_EQ(content(shop, "select count(*) from sqlite_schema where name like '%corregir'"), "1");

    // Old rows that somebody has changed, and a new column.
    shop.execute("update cabecera set importe=null where nume='7'");
    shop.execute("update cabecera set imp1=2 where nume='8'");
    CorregirNulos();
    EXPECT_EQ(content(shop, wrong), "0");
    // This column did not exist when the index was made, and its nulls have to be found all the
    // same.
    shop.addColumn("cabecera", {"propia", ColumnType::Long});
    CorregirNulos();
    EXPECT_EQ(content(shop, "select distinct propia from cabecera"), "0");
    // The index would keep SQLite from dropping the column, so it is removed first.
    QuitarIndicesNulos(shop);
    dropColumn(shop, "cabecera", "propia");
}

TEST_F(Upgrade, WhatIsNoShopIsFatal) {
    shop.dropTable("iva");
    EXPECT_THROW(CambiarFormatoBase(), FatalError);
    shop.close();
    {
        const OtherProgram holder([](auto ready) {
            Database::open(Rutas.RutaBaseDatos).execute("BEGIN EXCLUSIVE");
            ready();
            pause();
        });
        EXPECT_THROW(CambiarFormatoBase(), FatalError);
    }
    Rutas.RutaBaseDatos = path("none.mdb");
    // With no file at the path the call returns without an error and does not go on to the nulls.
    CambiarFormatoBase();
    EXPECT_FALSE(log().contains("corregir nulos"));
}

TEST_F(Upgrade, ANewShopIsCompleteOrNotThere) {
    EXPECT_THROW(CrearBaseVacia(), FatalError);  // there is one
    // The refused call must not have touched the shop that was there.
    EXPECT_EQ(shop.tables().size(), 34);
    Rutas.RutaBaseDatos = path("t02/dbasevekta.mdb");
    EXPECT_THROW(CrearBaseVacia(), FatalError);  // no such folder
    QDir(folder.path()).mkdir("t02");
    CrearBaseVacia();
    EXPECT_EQ(Database::open(Rutas.RutaBaseDatos).tables(), shop.tables());
}

TEST_F(Upgrade, ATransferIsWholeOrNothing) {
    makeShop(path("other.mdb"));
    // The test's own connection is closed during the transfer and opened again afterwards, so that
    // the checks can go on using shop.
    const auto transfer = [&](const QString& target) {
        shop.close();
        const bool done = TransferirTabla(OrigenTransferencia(Rutas.RutaBaseDatos), target);
        shop = Database::open(Rutas.RutaBaseDatos);
        return done;
    };
    const auto other = [&] { return Database::open(path("other.mdb")); };
    for (int i = 1; i <= 3; ++i)
        shop.execute("insert into articulo(codigo,borrado,des_plu1,tran_plu) values(?,?,'Uña','*')",
                     {i, i == 2});
    shop.execute("insert into iva(tipo,valor) values(1,21)");
    other().execute("insert into articulo(codigo) values(99)");
    other().execute("insert into tramos(codigo) values(99)");
    // The target lacks a column of the standard layout. The transfer has to add it, or the
    // comparison that reads imagen2 below would fail.
    dropColumn(other(), "articulo", "imagen2");
    const QString articles = "select codigo,borrado,des_plu1,des_plu2,imagen2 from articulo";

    ASSERT_TRUE(transfer(path("other.mdb")));
    EXPECT_EQ(content(other(), articles + " where codigo<>99"), content(shop, articles));
    // An article that only the target has is not erased but marked as deleted. Its tran_plu
    // becomes '-' like that of the copied ones.
    EXPECT_EQ(content(other(), "select borrado from articulo where codigo=99"), "-1");
    EXPECT_EQ(content(other(), "select distinct tran_plu from articulo"), "-");
    EXPECT_EQ(content(other(), "select codigo from tramos"), "99");  // the source has none
    EXPECT_EQ(log().count("transferencia:"), 8);

    // The third table fails: the first two are as before.
    shop.execute("update iva set valor=10");
    shop.execute("insert into teclas(codigo) values(1)");
    // The other file has no such column, and it is not part of the standard layout, so copying
    // teclas fails.
    shop.addColumn("teclas", {"nueva", ColumnType::Long});
    EXPECT_FALSE(transfer(path("other.mdb")));
    // The source already says 10. The old 21 shows that the tables copied before the failure were
    // taken back as well.
    EXPECT_EQ(content(other(), "select valor from iva"), "21");
    EXPECT_TRUE(log().contains("error en TransferirTabla:"));
    other().dropTable("iva");
    EXPECT_FALSE(transfer(path("other.mdb")));
    // Source and target are the same file here, which has to be refused before a row is touched.
    EXPECT_FALSE(transfer(Rutas.RutaBaseDatos));
    EXPECT_EQ(content(shop, "select count(*) from articulo"), "3");
}
