/*
 * Exports a shop's sales and changed articles and compares the files written with exact text. The
 * fixture lays out a template table and an empty summary database, then rows inserted into the
 * shop flow through the sales export into a folder named after the day. A false result of that
 * export means success; otherwise it carries a message. The same day is exported again once its
 * rows have moved to the archive, and both sources must give equal bytes.
 */
#include "interchange/systems/olmera.h"

#include "archiver/traspaso.h"
#include "database/archive/historico.h"
#include "tests/interchange/systems/sistemas.h"
#include "tests/support/bigshop.h"

namespace {

const QDate dia(2024, 6, 5);

// A table of two records whose fields are filled with "7".
QByteArray plantillaDbase() {
    const std::tuple<QByteArray, char, char> campos[] = {{"OTRO", 'N', 4},    {"VAR_FEC", 'D', 8},
                                                         {"HOR_COP", 'C', 8}, {"FEC_COP", 'C', 8},
                                                         {"VAR_LOC", 'N', 3}, {"VAR_BAS", 'C', 7}};
    // The header states two records, a header length of 0xE1 = 225 bytes (32 + 6 descriptors of 32
    // + the closing byte) and a record length of 0x27 = 39 (deletion flag + 4+8+8+8+3+7). A
    // changed field width or count must be carried into these bytes.
    QByteArray tabla = QByteArray::fromHex("035f010102000000e1002700").leftJustified(32, 0);
    for (const auto& [nombre, tipo, ancho] : campos)
        tabla += nombre.leftJustified(11, 0).append(tipo).leftJustified(16, 0) +
                 QByteArray(1, ancho).leftJustified(16, 0);
    return tabla + '\r' + QByteArray(" ").leftJustified(39, '7').repeated(2) + '\x1A';
}

class Olmera : public InShop {
  protected:
    Olmera() {
        Parametros.NombreEmpresa = " 42 Centro";
        replaceFile(path("fichero.dbf"), plantillaDbase());
        Database::create(path("fich.mdb"))
            .createTable("Resumen", {{"Tienda", ColumnType::Memo},
                                     {"VAR_FEC", ColumnType::DateTime},
                                     {"VAR_FECHA", ColumnType::Memo},
                                     {"HOR_COP", ColumnType::Memo},
                                     {"VAR_LOC", ColumnType::Memo}});
    }
    const QString carpeta = path("drive_c/2024/06/05/T0/");
};

TEST_F(Olmera, EveryFieldOfADaysSales) {
    EXPECT_FALSE(ExportarVentasOlmera(dia));
    // A day without sales leaves the folder empty, without even a copy of the template.
    EXPECT_TRUE(QDir(carpeta).exists() && contenidoDe(carpeta).isEmpty());

    // In binary, 0.29 and 0.58 times 100 fall just below 29 and 58, so the expected cents need
    // rounding, not truncation. The @ of 'A@B' would split a field and becomes a space.
    for (const char* fila :
         {"seccion(codi_ident,secc_maqui,descripcio) values(1,101,'PAN')",
          "equipos(numero_eqp,descripcio) values(1,'3A')",
          "gtarti(fecha,codigo,codi_ident,plu,codi_fam,des_plu1,peso,precio,unidades,pesetas) "
          "values('2024-06-05',9,1,45,5,'A@B',0,0.29,2,0.58)",
          "tickets(d_fecha,d_hora,secc,numbal,nume,numlote,numlin,vendor,plu,weight,units,amount) values"
          "('2024-06-05','2024-06-05 09:07:33','101',1,'7','LOTE9','1','123','45',0.25,0,3),"
          "('2024-06-05','2024-06-05 09:07:33','2',12,'7',' ','2','5','45',0,0,-1.5)",
          "gtvend(fecha,ident_vend,secc_maqui,codi_ident,pesetas,tiquets) values('2024-06-05',5,101,1,0,4)"})
        shop.execute(QString("insert into ") + fila);
    EXPECT_FALSE(ExportarVentasOlmera(dia));
    const QString pan = QString("PAN").rightJustified(25);
    EXPECT_EQ(readText(carpeta + "fsec.sec"), "\"01@" + pan + "@\"\r\n");
    EXPECT_EQ(readText(carpeta + "fart.sec"),
              "\"010045@0105@05@000045@A B@N@ 29@0105045000@N@ 2@ 58@    @ 0@ 0@0     @ 0@ 0@    @ 0@ 0@ 0@ "
              "0@0     @ 0@ 0@ "
              "0@ 0@    @ 0@ 0@0     @ 0@ 0@ 0@ 0@ 0@ 0@\"\r\n");
    EXPECT_EQ(readText(carpeta + "ftid.sec"),
              "\"001200702@2000@0045@ @ -1.5@ @12@0907@\"\r\n"
              "\"013007LOTE01@10100023@0045@ .25@ 3.@ @03@0907@\"\r\n");
    EXPECT_EQ(readText(carpeta + "fven.sec"), "\"10100005@0110100005@" + pan + "@ .@ 4@ 0@ 0@\"\r\n");

    const Database resumen = Database::open(path("fich.mdb"));
    EXPECT_EQ(content(resumen, "select Tienda,VAR_FEC,VAR_FECHA,VAR_LOC from Resumen"),
              "000|2024-06-05|05/06/24|42");
    const QByteArray tabla = readFile(carpeta + "fichero.dbf");
    const QDate hoy = QDate::currentDate();
    // The time of copying can't be foretold, so it is read back from the summary.
    const QString campos = "20240605" + content(resumen, "select HOR_COP from Resumen") +
                           hoy.toString("dd/MM/yy") + " 42420506 ";
    const char fecha[] = {char(hoy.year() - 1900), char(hoy.month()), char(hoy.day())};
    // The first record starts at 225; after its flag and the 4 bytes of OTRO, the other five
    // fields fill 34 bytes from 230. Bytes 1 to 3 hold the date of the last change. OTRO and the
    // second record keep their filling.
    EXPECT_EQ(tabla, plantillaDbase().replace(1, 3, fecha, 3).replace(230, 34, campos.toLatin1()));
    EXPECT_EQ(readFile(path("fichero.dbf")), tabla);

    // 240 bytes end inside the first record, which runs from 225 to 263.
    replaceFile(path("fichero.dbf"), tabla.left(240));
    EXPECT_TRUE(ExportarVentasOlmera(dia).value_or(Message{}).text.contains("fichero.dbf"));
    placeMarker(path("drive_c/2025"));
    EXPECT_EQ(ExportarVentasOlmera(dia.addYears(1)).value_or(Message{}).text,
              "No se accede a Unidad configurada!!!");
}

TEST_F(Olmera, TheArchiveGivesTheSameFiles) {
    makeBigShop({.articles = 20, .tickets = 120, .days = 3, .lastDay = dia});
    const auto exportar = [&] {
        QDir(carpeta).removeRecursively();
        EXPECT_FALSE(ExportarVentasOlmera(dia));
        // This table holds the time of copying, so it would differ between two runs.
        removeFile(carpeta + "fichero.dbf");
        return contenidoDe(carpeta);
    };
    const auto deLaTienda = exportar();
    EXPECT_EQ(deLaTienda.size(), 4);
    makeFolder(CarpetaHistorico());
    TraspasarHist(true);
    // Without this check the last comparison could pass on live rows and prove nothing about the
    // archive.
    ASSERT_EQ(content(shop,
                      "select count(*) from (select 1 from tickets union select 1 from gtarti union select 1 "
                      "from gtvend)"),
              "0");
    EXPECT_TRUE(exportar() == deLaTienda);
}

TEST_F(Olmera, TheChangedArticles) {
    // Article 3 comes out as A, 123 as M and the deleted 2 as B despite its '*', while 4 and 5
    // stay out. Lines follow the code as a number; as text, 123 would come first.
    shop.execute(
        "insert into articulo(codigo,borrado,tran_plu,prc3,codi_pes) "
        "values(123,0,'-',2406051200,'U'),(2,-1,'*',0,'W'),"
        "(3,0,'',0,'U'),(4,0,'*',0,'U'),(5,0,null,0,'U')");
    shop.execute("update articulo set des_plu1='PAN',codi_ident=1,plu=45,euros=2.75,codi_fam=5");
    Estado.GrupoActual = 3;
    ExportarArticulosOlmera();
    EXPECT_EQ(readTextLines(path("03fart-flp.dat")).join(u' '),
              "01B0045P00275000002PAN050105045000 01A0045N00275000003PAN050105045000 "
              "01M0045N00275000123PAN050105045000");
}

}  // namespace
