/*
 * Starts the program on a folder that holds several shops and checks that a job touches the shop
 * it names and leaves the others as they were. A test opens shops by number and group, changes
 * their databases, runs a command or leaves an order file, and then compares exit status, marker
 * files, log and scale. The scale is shared by the shops, so the price found there tells which of
 * them was sent last. The later tests follow copies between shops, also when one is cut short.
 */
#include "admin/users/derechos.h"
#include "admin/users/usuarios.h"
#include "core/shop/pendientes.h"
#include "interchange/templates/plantilla.h"
#include "scale/link/clave.h"
#include "tests/automation/cadena.h"
#include "tests/support/scale.h"
#include "tests/support/smalldisk.h"

class Tiendas : public Cadena {
  protected:
    Tiendas() { atScale({"bench", "reload"}); }
    // Rounded to two decimals, so that a price set as 555 cents compares as the text "5.55".
    static QString precioEnBalanza() { return enBalanza("select round(price,2) from items where code=1"); }
};

TEST_F(Tiendas, AJobServesItsOwnShopAlone) {
    abrir(5, 3);
    abrir(7, 3);
    ponerPrecio(5, 555);
    ponerPrecio(7, 777);
    // These bytes are compared again after both jobs of shop 7, to show that neither wrote to the
    // database of shop 5.
    const QByteArray otra = readFile(de(5, "dbasevekta.mdb"));
    // Old marks on both sides: the one of shop 7 must give way to envok.dat, the one of shop 5
    // must outlast the jobs of its neighbour.
    placeMarker(de(7, "enverr.dat"));
    placeMarker(de(5, "recok.dat"));

    EXPECT_EQ(comando("/07TZ"), 0);
    EXPECT_EQ(precioEnBalanza(), "7.77");
    EXPECT_EQ(marcas(7), "envok.dat");
    ordenar(7, "19");
    const QByteArray escrita = readFile(path("multistart.ord"));
    // A start without arguments takes its order from multistart.ord. The order must be found
    // afterwards in multistart.cop byte for byte and be gone from its first place, so that the
    // next start doesn't run it again.
    EXPECT_EQ(run("TesselQN"), 0);
    EXPECT_EQ(readFile(path("multistart.cop")), escrita);
    EXPECT_FALSE(hasMarker("multistart.ord"));
    EXPECT_EQ(readText(path("olmerashop.txt")), "07\r\n03\r\n");
    EXPECT_EQ(content(base(7), "select count(*) from cabecera"), "31");
    // The envok.dat of the send before is gone: a job that collects clears the older mark and
    // leaves its own.
    EXPECT_EQ(marcas(7), "recok.dat");
    EXPECT_EQ(readTextLines(path("resumen.txt")).filter("Tienda"),
              (QStringList{"Tienda 07 : Envio Correcto", "Tienda 07 : Recepción Correcta"}));
    EXPECT_EQ(readFile(de(5, "dbasevekta.mdb")), otra);
    EXPECT_EQ(marcas(5), "recok.dat");
    EXPECT_FALSE(hasMarker("dbasevekta.mdb"));

    // The launcher's send of changes leaves its exit status and no marker.
    EXPECT_EQ(orden(5, "02"), 0);
    EXPECT_EQ(precioEnBalanza(), "5.55");
    // Even the recok.dat placed at the start has gone, so this order clears old marks although it
    // writes none.
    EXPECT_EQ(marcas(5), "");
    atScale({"bench", "stop", "db"});
    // Order 33 does leave a mark, unlike 02 above, which is why its failure shows both in the
    // status and in the folder.
    EXPECT_EQ(orden(7, "33"), 1);
    EXPECT_EQ(marcas(7), "enverr.dat");
    atScale({"bench", "start", "db"});
}

TEST_F(Tiendas, TheCommandThatTheLogNamesBringsAShopsTicketsBack) {
    Parametros.WeyloBorrarTotales = true;
    abrir(7, 3);
    EXPECT_EQ(comando("/07PEEKTOT"), 0);
    // The tickets vanish from the shop after the scale has handed them over, so the next job finds
    // them missing and ends with 2.
    for (const char* tabla : {"cabecera", "tickets", "recibos"}) base(7).execute(u"delete from "_qs + tabla);
    EXPECT_EQ(comando("/07SZ"), 2);
    // The command stands between the first pair of double quotes in the log line, which is section
    // 1 when the line is split at them. It is run exactly as the log words it.
    const QString consejo = readTextLines(path("logtessel.txt")).filter("Para recogerlos").value(0);
    EXPECT_EQ(run("TesselQN", {consejo.section(u'"', 1, 1)}), 0);
    EXPECT_EQ(comando("/07SZ"), 0);
    EXPECT_EQ(content(base(7), "select count(*) from cabecera"), "31");
    EXPECT_FALSE(hasMarker("dbasevekta.mdb"));
}

TEST_F(Tiendas, EachShopIsToldOfItsOwnFilesAlone) {
    for (const int tienda : {5, 6}) abrir(tienda, 0);
    const QString servidor = scaleFile("srv/ftp/"), clave = LeerClaveBalanza();
    // The file holds address, user and password, one to a line. The parameter hides the outer
    // `clave`, so the lambda can write a wrong password as well as the real one.
    const auto cuentaFtp = [&](const QString& clave) {
        replaceTextLines(path("getputfileftp.dat"), {"127.0.0.1", "dezazez", clave});
    };
    // TextoPendientes takes the shop from the global Estado, so the number must be set before each
    // question. It stays set after the call.
    const auto falta = [&](int tienda) {
        Estado.ModoMultitienda = true;
        Estado.NumeroTienda = tienda;
        return TextoPendientes();
    };
    // With conTienda the shop's number goes before the file name: shop 5 writes 05ventas.txt, the
    // name read at the end of this test.
    GuardarPlantilla({.nombre = "ventas.txt",
                      .tipo = TipoPlantilla::Cabeceras,
                      .conTienda = true,
                      .sistemas = {1},
                      .elementos = {{1, 5, "1  x"}}});
    replaceTextLines(path("end_day.ini"), {"ventas.txt"});
    placeMarker(path("nozip.txt"));
    atScale({"sell", "3"});
    cuentaFtp("otra-clave");
    EXPECT_EQ(comando("/005SZ"), 2);
    EXPECT_TRUE(falta(5).endsWith("ventas.txt (FTP)")) << qPrintable(falta(5));
    // Shop 6 runs with the same wrong password and still ends with 0, because the file that waits
    // belongs to shop 5 and is not on its list.
    EXPECT_EQ(comando("/006SZ"), 0);
    EXPECT_EQ(falta(6), "");
    EXPECT_TRUE(falta(5).endsWith("ventas.txt (FTP)"));

    cuentaFtp(clave);
    EXPECT_EQ(comando("/005END_DAY"), 0);
    EXPECT_EQ(falta(5), "");
    EXPECT_EQ(readTextLines(servidor + "05ventas.txt"), readTextLines(path("05ventas.txt")));
}

TEST_F(Tiendas, OnlyAUserWithTheRightGetsAJobDone) {
    Parametros.UsuariosActivos = true;
    abrir(7, 0);
    GuardarUsuario({.Nombre = "eva", .Clave = "x"});
    // No name, a name without an account, and an account saved with just a name and a password are
    // refused alike.
    for (const char* usuario : {"", "nadie", "eva"}) {
        EXPECT_EQ(orden(7, "01", usuario), 1) << usuario;
        EXPECT_EQ(marcas(7), "enverr.dat");
    }
    // An article that has been sent carries '*' in tran_plu, so a count of 0 shows that the
    // refused orders sent nothing.
    EXPECT_EQ(content(base(7), "select count(*) from articulo where tran_plu='*'"), "0");
    EXPECT_EQ(orden(7, "01", Administrador), 0);
    EXPECT_EQ(marcas(7), "envok.dat");
}

TEST_F(Tiendas, AStartThatNamesNoShopCreatesNothing) {
    abrir(7, 3);
    makeFolder(de(0, {}));
    // Some lines name a shop that has no folder, others lack a number or the leading slash.
    // /07KILLTRA is refused even though shop 7 exists; with three digits, as /007KILLTRA below, it
    // is accepted.
    for (const char* linea : {"/099TZ", "/123TZ", "/MOS", "/ABCTZ", "01TZ", "/KILLTRA", "/07KILLTRA",
                              "/099KILLTRA", "/05BL010326010326", "/CLIENTES", "TRANS099"})
        EXPECT_EQ(comando(linea), 1) << linea;
    EXPECT_EQ(comando("/007KILLTRA"), 0);
    EXPECT_EQ(orden(99, "01"), 1);
    EXPECT_EQ(orden(70000, "01"), 1);
    placeMarker(de(7, "envok.dat"));
    ordenar(7, "01");
    // Cut to six lines, the order is too short to run. It must still be removed, and shop 7 must
    // lose its old envok.dat, or a caller would take that mark for the answer to this order.
    replaceTextLines(path("multistart.ord"), readTextLines(path("multistart.ord")).first(6));
    EXPECT_EQ(run("TesselQN"), 1);
    EXPECT_TRUE(enRegistro("menos de siete líneas"));
    EXPECT_FALSE(hasMarker("multistart.ord"));
    EXPECT_EQ(marcas(7), "");
    // The patterns match shop folders and any database in the program folder. The test itself made
    // t00 and t07, so a further name would come from one of the refused starts.
    EXPECT_EQ(QDir(folder.path()).entryList({"t[0-9]*", "dbase*.mdb"}), (QStringList{"t00", "t07"}));

    // A shop list that is there but can't be read stops the job, while a missing one, further
    // down, doesn't and is not created either.
    replaceText(path("tiendas.mdb"), QString(2000, u'x'));
    EXPECT_EQ(comando("/007TZ"), 1);
    EXPECT_EQ(marcas(7), "enverr.dat");
    removeFile(path("tiendas.mdb"));
    EXPECT_EQ(comando("/007TZ"), 0);
    EXPECT_FALSE(hasMarker("tiendas.mdb"));
}

TEST_F(Tiendas, AShopThatIsNotListedHasNobodyToCopyTo) {
    abrir(7, 3);
    for (const char* marca : {"shoptras.txt", "olmera.txt"}) placeMarker(path(marca));
    Database::open(path("tiendas.mdb")).execute("delete from grupos");
    // The send itself succeeds and the log notes that there is nobody to copy to. The same copy
    // asked for by name is the whole job, so there it fails.
    EXPECT_EQ(comando("/007TZ"), 0);
    EXPECT_TRUE(enRegistro("la tienda 7 no está en tiendas.mdb"));
    EXPECT_EQ(comando("TRANS007"), 1) << "asked for by name";
}

TEST_F(Tiendas, AShopMayLieElsewhereAndGetsItsDatabase) {
    makeFolder(de(150, {}));
    makeFolder(path("Norte"));
    // The row says norte and the folder is called Norte: it must be found in spite of the case,
    // also where file names depend on it.
    Database::open(path("tiendas.mdb")).execute("insert into grupos(tienda,grp,path) values(150,2,'norte')");
    EXPECT_EQ(comando("/150PEEKTOT"), 0);
    EXPECT_TRUE(hasMarker("Norte/dbasevekta.mdb"));
    EXPECT_EQ(marcas(150), "recok.dat");
    EXPECT_EQ(readText(path("olmerashop.txt")), "150\r\n002\r\n");
}

TEST_F(Tiendas, ACopiedPriceReachesTheScalesOfTheGroup) {
    for (const auto& [tienda, grupo] : {std::pair{5, 2}, {6, 2}, {7, 3}}) abrir(tienda, grupo);
    const QString ajeno = precio(7);
    // After this first send the articles of shop 6 count as sent, so the next one shows what the
    // copy from shop 5 has marked as changed.
    ASSERT_EQ(comando("/006TZ"), 0);
    ponerPrecio(5, 111);
    // Fields other than the price must travel too. The -1 in prc100g reaches the scale as 1, and
    // the line in text15 becomes the text of the item.
    base(5).execute("update articulo set prc100g=-1,tipo_iva=0,tara=0.75 where codigo=1");
    base(5).execute("delete from text15");
    base(5).execute("insert into text15(codigo,text1) values(1,'Gluten')");
    EXPECT_EQ(comando("TRANS005"), 0);
    EXPECT_EQ(comando("/006TZ"), 0);
    EXPECT_EQ(precioEnBalanza(), "1.11");
    EXPECT_EQ(enBalanza("select price100g,vat,tare,text from items where code=1"), "1\t0\t0.75\tGluten");

    placeMarker(path("transfertable.cfg"));
    ponerPrecio(5, 222);
    // Every article of shop 5 is marked as sent, so a copy that looked for changes would find
    // none. With transfertable.cfg the price arrives all the same, and the deleted article 3
    // disappears from the scale.
    base(5).execute("update articulo set tran_plu='*'");
    base(5).execute("delete from articulo where codigo=3");
    EXPECT_EQ(comando("TRANS005"), 0);
    EXPECT_EQ(comando("/006TZ"), 0);
    EXPECT_EQ(precioEnBalanza(), "2.22");
    EXPECT_EQ(enBalanza("select count(*) from items where code=3"), "0");
    EXPECT_EQ(precio(7), ajeno);
}

TEST_F(Tiendas, WhatGoesToAllShopsWaitsUntilEachHasIt) {
    for (const int tienda : {5, 6, TodasLasTiendas}) abrir(tienda, 0);
    const QString esperan = "select count(*) from articulo where tran_plu<>'*'";
    ponerPrecio(TodasLasTiendas, 333);
    base(TodasLasTiendas).execute("update articulo set borrado=-1 where codigo=3");
    const QByteArray parametros = readFile(de(5, "tesselqn.ini"));
    // Unreadable settings make the copy to shop 5 fail while shop 6 gets its price, hence status
    // 2. The three articles keep waiting, because one shop still lacks them.
    replaceText(de(5, "tesselqn.ini"), "roto");
    EXPECT_EQ(comando("TRANS999"), 2);
    EXPECT_TRUE(enRegistro("tienda 05 sin transferir"));
    EXPECT_EQ(precio(6), "3.33");
    EXPECT_EQ(content(base(TodasLasTiendas), esperan), "3");

    replaceFile(de(5, "tesselqn.ini"), parametros);
    EXPECT_EQ(comando("TRANS999"), 0);
    EXPECT_EQ(precio(5), "3.33");
    // The 3 here is the code of the article marked as deleted, not a count: the deletion reaches
    // the shop as a mark on the row.
    EXPECT_EQ(content(base(5), "select codigo from articulo where borrado<>0"), "3");
    EXPECT_EQ(content(base(TodasLasTiendas), esperan), "0");
}

TEST_F(Tiendas, AShopOfTheOlderProgramGetsAFreshFile) {
    abrir(5, 2);
    abrir(7, 2);
    placeMarker(path("transfertable.cfg"));
    replaceText(path("global.dat"), "viejo");
    // The script plays the older program. It copies the global.dat it finds to a name built from
    // its argument without the slash, so /07GLOBAL leaves visto07GLOBAL and shows both the
    // argument and the file's content.
    replaceFile(path("tessel"), "#!/bin/sh\ncp global.dat \"visto${1#/}\"\n");
    EXPECT_EQ(comando("TRANS005"), 1);  // it can't be started
    QFile::setPermissions(path("tessel"), QFile::ReadOwner | QFile::ExeOwner);
    EXPECT_EQ(comando("TRANS005"), 0);
    // Nine lines instead of the single word "viejo" show that the file was written anew before the
    // program was started.
    EXPECT_EQ(readTextLines(path("visto07GLOBAL")).size(), 9);

    removeFile(path("tessel"));
    removeFile(de(7, "dbasevekta.mdb"));
    EXPECT_EQ(comando("TRANS005"), 1);
    EXPECT_FALSE(isPlainFile(de(7, "dbasevekta.mdb")));
}

// Cuts transfers short, by a kill or by a full disk, and runs once for each way of copying: the
// parameter true stands for the copy by tables. The member needs path(), so it can be built only
// after the bases.
class MalDia : public OnSmallDisk, public Cadena, public testing::WithParamInterface<bool> {
    const SmallDisk aparte{path("dirtmpvekta")};  // the start would wait for room there
};

TEST_P(MalDia, ASecondTransferMakesAllRight) {
    const bool porTablas = GetParam();
    if (porTablas) placeMarker(path("transfertable.cfg"));
    for (const int tienda : {1, 2, 3}) abrir(tienda, 1, 200);
    // A shop that holds more than one price gives them parted by '/', so that sign betrays a copy
    // that went halfway.
    const auto precios = [&](int tienda) {
        return content(base(tienda), "select distinct euros from articulo");
    };
    // Only the copy by tables has to be all or nothing. The other way may leave a mixture, which
    // the next transfer must put right.
    const auto enteras = [&] {
        for (const int tienda : {2, 3}) EXPECT_FALSE(porTablas && precios(tienda).contains(u'/'));
    };
    const auto otraVez = [&] {
        EXPECT_EQ(comando("TRANS001"), 0);
        for (const int tienda : {2, 3}) EXPECT_EQ(precios(tienda), precios(1));
    };
    ponerPrecio(1, 100, "1");
    QElapsedTimer reloj;
    reloj.start();
    otraVez();
    const qint64 entera = reloj.elapsed();
    for (int momento = 1; momento <= 10; ++momento) {
        ponerPrecio(1, 100 + momento, "1");
        // The kill moves through the time a whole copy takes, in elevenths: if that was 1100 ms,
        // it comes after 100, 200 and so on up to 1000 ms. The price differs in each round, so old
        // and new rows can be told apart.
        killAfter("TesselQN", {"TRANS001"}, entera * momento / 11);
        enteras();
    }
    otraVez();

    ponerPrecio(1, 999, "1");
    disk.fill(20'000);
    // The copy must report that the disk is full, and once there is room again a plain repetition
    // has to be enough.
    EXPECT_NE(comando("TRANS001"), 0);
    disk.makeRoom();
    enteras();
    otraVez();
}
INSTANTIATE_TEST_SUITE_P(EachWay, MalDia, testing::Bool());
