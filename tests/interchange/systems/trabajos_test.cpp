/*
 * Starts the built program as a separate process with one order, against a scale on a test bench,
 * and judges it by its exit code, its files and the two databases. Settings and marker files must
 * be on disk before the start, because the process shares no memory with the test. The cases
 * follow articles and master data to the scale and sold tickets back into the ticket files, also
 * when the process is killed or the disk is full.
 */
#include "core/settings/ficheroparametros.h"
#include "platform/data/filecare.h"
#include "platform/files/filestamp.h"
#include "platform/files/filewriter.h"
#include "platform/link/archive.h"
#include "scale/link/conexion.h"
#include "scale/link/verificar.h"
#include "tests/interchange/systems/sistemas.h"
#include "tests/support/bigshop.h"
#include "tests/support/program.h"
#include "tests/support/scale.h"
#include "tests/support/smalldisk.h"

namespace {

// The shipped program, as the shops' systems start it.
class Sistemas : public OnSmallDisk, public WithPrograms {
  protected:
    Sistemas() {
        atScale({"bench", "reload"});
        Parametros.IpVektaQN = "127.0.0.1";
        // Saving is what hands the address to the started process; the value in memory reaches
        // only the test itself.
        GuardarParametros();
        makeShop().execute(
            "insert into seccion(codi_ident,secc_maqui,nombre,enviardatos) values(1,1,'CARNE','GA')");
        for (const char* carpeta : {"etc", "cadena", "imports"}) makeFolder(path(carpeta));
    }
    int trabajo(const QString& orden) { return run("TesselQN", {orden}); }
    // The scale's query separates columns with tabs; with bars its results read like those of the
    // shop.
    static QString filasBalanza(const QString& sql) { return enBalanza(sql).replace(u'\t', u'|'); }
    void enlazarFacturacion() {
        placeMarker(path("etc/Bal_Corvane.txt.fia"));
        placeMarker(path("dervaline.txt"));
    }
    const QString salida = path("drive_c/vostren/corvane");
};

TEST_F(Sistemas, TheScalesOwnListChangesNoPriceSaleFormOrVatType) {
    EXPECT_EQ(trabajo("/QVX-SAMPLE"), 1);
    copyFile(SAMPLES "/shop/global.dat", path("global.dat"));
    ASSERT_EQ(trabajo("/01GLOBAL2"), 0);
    const QString articulos = "select codigo,euros,codi_pes,tipo_iva from articulo order by codigo";
    const QString antes = enTienda(articulos);
    // Empty texts on the scale must not reach the import file as the word NULL, which is checked
    // below.
    filasBalanza("update items set text=null,shortname=null where code=101");
    placeMarker(path("getitems"));
    VerificarConexionBalanza();
    CerrarConexionBalanza();
    copyFile(path("items_to_import.csv"), path("imports/items_to_import.csv"));
    EXPECT_EQ(trabajo("/QVX-SAMPLE"), 0);
    // The added line break lets a record on the very first line count too.
    EXPECT_EQ(QString("\n" + readText(path("global.dat"))).count("\n50"), 42);
    EXPECT_FALSE(readText(path("global.dat")).contains("NULL"));
    EXPECT_EQ(trabajo("/01GLOBAL"), 0);
    EXPECT_EQ(enTienda(articulos), antes);
}

TEST_F(Sistemas, TheChainsArticlesWaitForTheirLayout) {
    replaceText(path("pathmaj.txt"), path("cadena"));
    replaceTextLines(ficheroMaj(), lineasFarnow(2));
    // Without the layout the order fails, but the articles must not be lost: 1 and 3 both arrive
    // once it is there.
    EXPECT_EQ(trabajo("/01FZ"), 1);
    // The second file adds article 3, deletes 2 and brings one faulty line. Code 2 reports the
    // refusal while the good lines still go in.
    replaceTextLines(ficheroMaj("1"),
                     lineasFarnow(1, 3) + QStringList{"S 1#2#A2#102##1#", "A 1#4#MAL#1##3#"});
    copyFile(SAMPLES "/bal.dat.fia", path("etc/bal.dat.fia"));
    EXPECT_EQ(trabajo("/01FZ"), 2);
    EXPECT_EQ(enTienda("select codigo,plu,euros,codi_pes,trim(des_plu1) from articulo where borrado=0"),
              "1|1|1.01|W|A1 / 3|3|1.03|W|A3");
    EXPECT_EQ(readTextLines(path("bal.bck")).size(), 4);
    EXPECT_FALSE(hasMarker("bal.dat"));
}

TEST_F(Sistemas, ZerbalsFilesAreImportedSentAndAnswered) {
    Parametros.EnlaceZerbal = Parametros.EnvioDirectoAscii = true;
    Parametros.ZerbalDejarTiquets = false;
    Parametros.FicheroZerbal = "propio.dat";
    GuardarParametros();
    replaceTextLines(path("getputfileftp.dat"), {"127.0.0.1", "dezazez", "vorpid"});
    // Lists the import files still waiting in the program's folder; an empty text means that all
    // of these were taken.
    const auto quedan = [&] {
        return QDir(folder.path())
            .entryList({"???pos.dat", "artcon.dat", "clientes.dat", "propio.dat", "bal3.dat"})
            .join(u' ');
    };
    replaceText(path("fampos.dat"), "01012PANES");
    replaceText(path("venpos.dat"), "010077" + leftField(u"ANA", 30) + "03");
    replaceText(path("clientes.dat"), "00123" + leftField(u"JUAN", 275) + "0750");
    // Articles 901, 902 and 903 come by three different file names, each at 275 cents, so the
    // count of 3 on the scale shows that each name was read.
    for (int n = 901; const char* nombre : {"artcon.dat", "propio.dat", "bal3.dat"})
        writeImportFile(nombre, basicFields, {u"%1|%1|1|275|PAN"_qs.arg(n++)});
    EXPECT_EQ(trabajo("/01PEEKTOT"), 0);
    EXPECT_EQ(quedan(), "");
    EXPECT_EQ(enTienda("select nom_cli from cliente where cod_cli=123").trimmed(), "JUAN");
    EXPECT_EQ(filasBalanza("select count(*), (select name from vendors where code=77), (select name from "
                           "families where code=12) "
                           "from items where code>900 and price=2.75"),
              "3|ANA|PANES");
    const QString subido = scaleFile("srv/ftp/" + QDate::currentDate().toString("ddMMyy") + "artcon.zip");
    EXPECT_TRUE(zipHolds(subido, "artcon.log", path("artcon.log")));

    removeFile(subido);
    // Without its layout the file can't be read, so it must stay and no log may be uploaded.
    removeFile(path("etc/artcon.dat.fia"));
    replaceText(path("artcon.dat"), "1");
    EXPECT_EQ(trabajo("/01PEEKTOT"), 2);
    EXPECT_EQ(quedan(), "artcon.dat");
    EXPECT_FALSE(isPlainFile(subido));
    // Here the layout is good and the price 'x' is not: the file has been dealt with and goes, and
    // the log with the refusal is uploaded.
    writeImportFile("artcon.dat", basicFields, {"1|1|x|1|MALO"});
    EXPECT_EQ(trabajo("/01PEEKTOT"), 2);
    EXPECT_EQ(quedan(), "");
    EXPECT_TRUE(zipHolds(subido, "artcon.log", path("artcon.log")));

    // A failed upload is only logged. The import and the send to the scale still count as a
    // success.
    atScale({"bench", "stop", "ftp"});
    writeImportFile("artcon.dat", basicFields, {"904|904|1|275|PAN"});
    EXPECT_EQ(trabajo("/01PEEKTOT"), 0);
    EXPECT_EQ(quedan() + filasBalanza("select name from items where code=904"), "PAN");
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("No se puede subir"));

    filasBalanza("drop table htickets");
    EXPECT_EQ(trabajo("/01PEEKTOT"), 1) << "a send makes no collection good";
}

TEST_F(Sistemas, WhatIsSoldStandsOnceInTheTicketFiles) {
    enlazarFacturacion();
    // The second round sells and collects again, so tickets of the first that were written twice
    // would upset both totals below.
    for (int vez = 0; vez < 2; ++vez) {
        atScale({"sell", "20"});
        EXPECT_EQ(trabajo("/01PEEKTOT"), 0);
    }
    qint64 centimos = 0, lineas = 0;
    for (const QString& registro : readTextLines(salida + "/rx.txt")) {
        // 36 characters of heading, four lines of 21 and 10 for time and date make 130.
        EXPECT_EQ(registro.size(), 130);
        // A long ticket takes several records, so only its first, numbered 00, is added. The
        // character at index 21 gives the sign and the nine after it the cents.
        if (cut(registro, 20, 2) == u"00")
            centimos += cut(registro, 23, 9).toInt() * (registro[21] == u'1' ? -1 : 1);
    }
    for (const QFileInfo& totales : QDir(salida).entryInfoList({"*.TOT"}))
        lineas += readTextLines(totales.filePath()).size();
    EXPECT_EQ(QString::number(centimos), enTienda("select sum(round(importe*100)) from cabecera"));
    EXPECT_EQ(QString::number(lineas),
              enTienda("select count(*) from tickets where lincan='0' and amount<>0"));
    // The repeat goes by date, in the six-digit form that also ends each record.
    EXPECT_EQ(trabajo("/01BL020326020326"), 0);
    EXPECT_GT(readText(salida + "/rx.txt").count("020326\r\n"), 0);
}

TEST_F(Sistemas, NeitherKillsNorAFullDiskChangeAByteOfTheTicketFiles) {
    enlazarFacturacion();
    // With no tickets left on the scale, each run exports exactly those of the prepared shop.
    filasBalanza("delete from htickets");
    deleteDatabase(Rutas.RutaBaseDatos);
    makeBigShop({.articles = 50, .tickets = 7000, .days = 30});
    copyDatabase(Rutas.RutaBaseDatos, path("antes.mdb"));
    // Files and database must go back together: old marks with new files would give doubled lines,
    // and the reverse would lose them.
    const auto deNuevo = [&] {
        QDir(salida).removeRecursively();
        copyDatabase(path("antes.mdb"), Rutas.RutaBaseDatos);
    };
    ASSERT_EQ(trabajo("/01PEEKTOT"), 0);
    // The files of one undisturbed run are the measure for all that follow.
    const auto entera = contenidoDe(salida);

    // Each kill comes when one of the files changes: while a group is appended, or the last kill's is cut
    // off.
    const QStringList ficheros = entera.keys();
    constexpr int momentos = 20;
    deNuevo();
    int muertes = 0;
    for (int intento = 0; muertes < momentos && intento < 2 * momentos; ++intento) {
        // Steps of 10 spread the kills over the files; with 31 files the indices would be 10, 20,
        // 30, 9 and so on.
        const QString nombre = ficheros[(intento + 1) * 10 % ficheros.size()];
        const QString fichero = salida + u'/' + nombre;
        const FileStamp antes(fichero);
        muertes += killWhen("TesselQN", {"/01PEEKTOT"}, [&] { return FileStamp(fichero) != antes; });
        // While tickets are still pending nothing is restored, so that the next run has to go on
        // from what the kill left. Once none are, the files must match and a new round starts.
        if (enTienda("select count(*) from cabecera where reserv3='NO'") != u"0") continue;
        EXPECT_TRUE(contenidoDe(salida) == entera);
        deNuevo();
    }
    // If no kill had come in time, the comparisons would prove nothing.
    EXPECT_GT(muertes, 0);
    RecordProperty("kills", muertes);
    EXPECT_EQ(trabajo("/01PEEKTOT"), 0);
    EXPECT_TRUE(contenidoDe(salida) == entera);

    deNuevo();
    disk.fill(3'500'000);
    // The run must report the failure and leave a state from which the next one reaches the same
    // bytes.
    EXPECT_EQ(trabajo("/01PEEKTOT"), 1);
    disk.makeRoom();
    EXPECT_EQ(trabajo("/01PEEKTOT"), 0);
    EXPECT_TRUE(contenidoDe(salida) == entera);
}

}  // namespace
