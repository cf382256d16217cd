/*
 * Checks the listings of the auxiliary program, by two ways. The order helpers write a request,
 * let ProcesarOrdenAuxiliar carry it out and look at its status, the messages, the log and the
 * report; other tests call the listing functions directly and pass the result to paper or
 * PrepararInforme. Both ways end in the table informe, which work queries, so a query sees the
 * listing made last. Auxiliar, Parametros and Rutas are globals shared with the code under test,
 * which is why their state matters between calls.
 */
#include "auxiliary/listings/listados.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <QApplication>
#include <QScopedValueRollback>

#include "auxiliary/start/peticion.h"
#include "auxiliary/totals/ngt.h"
#include "auxiliary/windows/frmbackup.h"
#include "auxiliary/windows/ordenes.h"
#include "core/shop/basedatos.h"
#include "tests/auxiliary/auxiliar.h"

namespace {

class Listados : public ConAuxiliar {
  protected:
    // The current directory belongs to the whole process, so it is moved out of the test's folder
    // before the next test starts.
    ~Listados() override { QDir::setCurrent(QDir::rootPath()); }

    int order(const QString& word, const QString& argument = {}, const QString& counter = {}) {
        request(word, argument, counter);
        return again();
    }
    // Runs whatever request lies on disk, or none at all. Auxiliar is reset first, as a freshly
    // started program would find it, so that nothing from the previous order carries over.
    int again() {
        Auxiliar = {};
        return int(ProcesarOrdenAuxiliar());
    }
    // Writes a complete settings file of 160 lines, in which the key is the line's index from zero
    // and has to stay below 160. Values bring their own quotes: {1, "\"English\""} gives
    // "English","label", while {132, "1"} gives 1,"label". Items not named become empty again,
    // whatever an earlier call had set.
    void settings(const QMap<int, QString>& items) {
        QStringList lines(160, R"("","label")");
        for (const auto& [item, value] : items.asKeyValueRange()) lines[item] = value + R"(,"label")";
        replaceTextLines(Rutas.RutaParametros, lines);
    }
    // Takes the last message away, so the next call cannot find it again. An empty text means that
    // nothing was said.
    QString told() { return person.messages.isEmpty() ? QString() : person.messages.takeLast().text; }
};

TEST_F(Listados, EveryOrderRunsAndLeavesShopAndSettingsAlone) {
    settings({});
    putShop("t01", "x");
    replaceTextLines(path("order"), {"000012W00000500Jamón dulce"});
    // Both files are kept byte for byte, to show at the end that no order wrote to the shop's
    // database or the settings.
    const QByteArray shop = readFile(Rutas.RutaBaseDatos), ini = readFile(Rutas.RutaParametros);
    for (const QString& word :
         QString("rpart rpartsec rpvendor rpmostrador rpequipos rpcprecios rpcptemporal rartbal rteclas "
                 "rrechazos GTARTI gtvend gtsecs pedido inventario pedinv backupmulti hazbackupmulti "
                 "listado_tiendas rclientes gtInfVen gtinfdes gtinfhora")
             .split(u' ')) {
        EXPECT_EQ(order(word, word.contains("backup") ? "my copies" : path("order")), 0) << qPrintable(word);
        EXPECT_EQ(told(), "") << qPrintable(word);
        // Orders may leave their window open; it is unloaded so that the next order starts without
        // it.
        for (QWidget* window : QApplication::topLevelWidgets())
            if (auto* own = qobject_cast<Window*>(window)) own->unload();
    }
    EXPECT_EQ(readText(path("ngtord")), "0001\r\n");
    EXPECT_TRUE(readFile(Rutas.RutaBaseDatos) == shop && readFile(Rutas.RutaParametros) == ini);
}

TEST_F(Listados, WhatCannotBeDoneIsToldLoggedAndEndsWithOne) {
    // Emptying the log with std::exchange makes each refusal write its own entry instead of
    // profiting from an earlier one.
    const auto refused = [&](int status, const QString& words) {
        EXPECT_EQ(status, 1) << qPrintable(words);
        EXPECT_TRUE(told().contains(words)) << qPrintable(words);
        EXPECT_FALSE(std::exchange(person.logged, {}).isEmpty());
    };
    refused(again(), "This program must be executed by TesselQN");
    // A request put together by hand, not by the request helper, is not accepted as one of the
    // main program's.
    replaceTextLines(path("ortalin.tmp"), {Rutas.RutaBaseDatos, "b", "rpart", "", "N", "ana"});
    refused(again(), PeticionAjena);
    // Upper case is accepted, as GTARTI shows in the test before, but a leading blank makes the
    // word unknown.
    refused(order(" gtarti"), PeticionAjena);
    // No settings file exists yet, and the refusals up to the call of settings below depend on
    // that.
    refused(order("rpart"), "Error accediendo a tesselqn.ini");
    refused(order("listado_tiendas"), "No hay Tiendas Disponibles");
    refused(order("hazbackupmulti", "no/such/folder"), "No se puede utilizar la carpeta");
    form<FrmBackup>().unload();
    settings({});
    refused(order("inventario", "none"),
            "No hay ficheros de pedido generados. Solicite pedido a las balanzas");
    refused(order("pedinv", "none"), "No hay ficheros de pedido/inventario generados");

    // Without waiting time a locked database is reported at once. The old value comes back at the
    // end of the test.
    const QScopedValueRollback brief(EsperaBaseDatos, 0);
    // open is called without O_CREAT, so the lock file must already be there. flock ties the lock
    // to this opening of the file, which is why it also shuts out another opening within the same
    // process; close gives it back.
    const int lock = open(qPrintable(path("dbasevekta.ldb")), O_RDWR);
    flock(lock, LOCK_EX);
    refused(order("rpart"), LeerTextoIdioma(Txt::BaseEnUso));
    close(lock);
    Rutas.RutaBaseDatos = path("gone/dbasevekta.mdb");
    refused(order("rclientes"), "not found");
}

TEST_F(Listados, TheRequestAndTheSettingsShapeAListing) {
    // For counter 12 there are two live articles, 2 and 3. Article 1 is marked as deleted with -1,
    // and article 9 belongs to counter 4.
    sql("insert into articulo(codigo,plu,des_plu1,euros,precio,codi_ident,borrado) values"
        "(3,1,'b',1.5,250,12,0),(2,2,'A',2.5,416,12,0),(1,3,'gone',1,1,12,-1),(9,9,'other',1,1,4,0)");
    makeFolder(path("etc"));
    placeMarker(path("etc/l_web.txt"));
    settings({{1, "\"English\""}, {2, "\"Pan||& Co\""}, {35, "\"Nacional\""}});
    EXPECT_EQ(order("rpartsec", "12"), 0);
    EXPECT_EQ(work("select codigo,precio from informe"), (QStringList{"2|416", "3|250"}));
    // In the shop's name a double bar becomes a line break on the page, and the ampersand is
    // escaped.
    const QString page = QString::fromUtf8(readFile(path("dirtmpvekta/report.htm")));
    for (const char* words : {"Article Listings", "Pan<br>&amp; Co", ">416<"})
        EXPECT_TRUE(page.contains(words)) << words;

    placeMarker(path("tesselmulti.exe"));
    replaceTextLines(path("tesselmulti.ini"), {"0,\"a\"", "2,\"b\""});
    settings({{132, "1"}});
    EXPECT_EQ(order("rpart", "12"), 0);
    EXPECT_EQ(work("select euros from informe"), (QStringList{"1", "2.5", "1.5"}));
    EXPECT_TRUE(Parametros.IdiomaActual == 2000 && Parametros.FamiliasFijas);

    // By plu, article 3 with plu 1 precedes article 2 with plu 2; by description, "A" of article 2
    // precedes "b" of article 3.
    for (const auto& [orden, codes] :
         {std::pair{PorPlu, QStringList{"3", "2"}}, {PorDescriptivo, {"2", "3"}}}) {
        PrepararInforme(InformeArticulos(12, orden));
        EXPECT_EQ(work("select codigo from informe"), codes);
    }
}

TEST_F(Listados, FolderOfTheNgtNumberAndLenientNumbers) {
    // A last folder s or S is dropped from the path of the database, and a database directly in
    // the root gives the root itself. A bare file name has no folder and is refused.
    for (const auto& [base, folder] :
         {std::pair{R"(C:\T01\s\x.mdb)", R"(C:\T01\)"}, {"/a/S/x.mdb", "/a/"}, {R"(C:\x.mdb)", R"(C:\)"}}) {
        EXPECT_TRUE(FijarCarpetaNgt(base));
        EXPECT_EQ(Auxiliar.CarpetaNgt, folder);
    }
    EXPECT_FALSE(FijarCarpetaNgt("x.mdb"));
    // A minus sign may follow the number. The point is taken as the decimal sign and the comma
    // passed over, so 1.234,56 is read as 1.23456 and not as 1234.56.
    EXPECT_EQ(TextoADecimal("3.5-"), -3.5);
    EXPECT_EQ(TextoADecimal("1.234,56"), 1.23456);
}

TEST_F(Listados, MasterData) {
    sql("insert into equipos(numero_eqp,descripcio,codi_ident,secc_maqui,prog_eqp,modelo) values"
        "(2,'Dos',3,1,'x',400),(1,'Uno',3,1,'10.0.0.1',50),(5,'Never',3,1,'x',300),(7,'Siete',4,2,'x',100),("
        "12,'N',5,2,'x',300);"
        "insert into seccion(codi_ident,secc_maqui,descripcio,enviardatos) "
        "values(3,1,'Carne','TODOS'),(4,2,'Pan','GA'),(5,2,'None',null);"
        "insert into vendedor(ident_vend,nombre,tec_vend,codi_ident) values(8,'Ana',2,4);"
        "insert into teclas(tabla,codi_tec,codigo,plu,desc_plu,numero_eqp,codi_ident) "
        "values(0,1,10,11,'Own',12,5),(0,2,20,21,'Shared',null,5),(0,1,30,31,'Hidden',null,5);"
        "insert into cliente(cod_cli,nom_cli,data1,data4,borrado) "
        "values(1,'Bar','a','d',0),(2,'Gone','a','d',-1)");
    // The rows come sorted by counter and number, not as inserted. Model 300 is left out, which
    // removes 5 and 12 and leaves three rows. The address is shown for the Weylo and N/A for the
    // other two, although their prog_eqp is filled.
    EXPECT_TRUE(
        holds(paper(ListadoEquipos()), {"Mostrador 3", "1 Uno Weylo 1 10.0.0.1", "2 Dos LQ7 LCD / LQ7 1 N/A",
                                        "Mostrador 4", "7 Siete N-30 2 N/A"}));
    EXPECT_EQ(work("select count(*) from informe"), QStringList{"3"});
    EXPECT_TRUE(
        holds(paper(ListadoMostradores()), {"Tipo Sorbel+KD40", "3 1 Carne", "Tipo Weylo", "4 2 Pan"}));
    // A leading 0 asks for a scale, here 12, which belongs to counter 5. It gets its own keys and
    // those shared by the counter, but its own key 0 1 hides the shared key of the same place, so
    // two rows remain.
    EXPECT_TRUE(
        holds(paper(ListadoTeclas("012")), {"Teclas-Balanza 12", "0 1 10 11 Own", "0 2 20 21 Shared"}));
    EXPECT_EQ(work("select count(*) from informe"), QStringList{"2"});
    // A leading 1 asks for a counter, here 005. Only shared keys are listed, among them the one
    // that scale 12 hides.
    EXPECT_TRUE(holds(paper(ListadoTeclas("1005")),
                      {"Teclas-Mostrador 005", "0 2 20 21 Shared", "0 1 30 31 Hidden"}));
    EXPECT_TRUE(
        holds(paper(ListadoClientes()), {"Código Nombre Texto 1 Texto 2 Texto 3 Texto 4", "1 Bar a d"}));

    settings({});
    // The counter arrives with blanks around it and is still read as 3. It limits the first two
    // orders, the second of which groups by kind of scale, whereas rpvendor lists Ana of counter 4
    // all the same.
    for (const auto& [word, counters] :
         {std::pair{"rpequipos", "3"}, {"rpmostrador", "Sorbel+KD40"}, {"rpvendor", "4"}}) {
        EXPECT_EQ(order(word, {}, " 3 "), 0);
        EXPECT_EQ(work("select distinct agrupador from informe"), QStringList{counters});
    }
}

TEST_F(Listados, ChangesAndRefusalsAreCounted) {
    // The changes are inserted in reverse to show the sorting. Two of the three refusals are
    // identical and count as one, hence a total of 2.
    sql("insert into log(fecha,codi_ident,plu,codigo,precio,tipo_ven,des_plu1) "
        "values('2023-02-09',2,5,6,12.5,'W','<b>A&B'),('2023-02-09',2,1,2,3,'U','Pan');"
        "insert into rechazos(codi_ident,codigo,tipo_ven,comentario) "
        "values(1,7,'-1','x'),(1,7,'-1','x'),(1,8,'0','y')");
    EXPECT_TRUE(holds(paper(InformeCambiosPrecio()),
                      {"09/02/23 2 1 3 U Pan", "09/02/23 6 5 12,5 W <b>A&B", "Total Cambios 2"}));
    EXPECT_TRUE(holds(paper(InformeRechazos()), {"7 Sí x", "8 No y", "Total Rechazos 2"}));
}

TEST_F(Listados, Sales) {
    sql("insert into descuentos(seccion,fecha,vended,nume,importeBruto,importeNeto) values"
        "(3,'2023-02-09',7,2,0.2,0.1),(3,'2023-02-09',7,1,0.1,0.1),(1,'2023-02-10',7,3,1234567.59,5);"
        "insert into descuentos(typTic,seccion,importeBruto,importeNeto) values(14,1,95,90);"
        "insert into gthora(fecha,hora,importe) values('2023-02-10','1899-12-30 "
        "08:00:00',1),('2023-02-09','1899-12-30 09:00:00',2);"
        "insert into gtInfVen(fecha,modo,ident_vend,codi_ident,secc_maqui,imporCod,imporNeg,operNeg) "
        "values('2023-02-09',1,7,2,9,1.25,0,4);"
        "insert into gtvend(fecha,modo,ident_vend,codi_ident,impor_neg) values('2023-02-09',1,7,2,3.5);"
        "insert into tickets(nume,amount,codi_pes,lincan,stpetic) values"
        "('41',2.5,'0','0','16'),('42',3,'1','0','16'),('43',4,'0','1','16'),('44',5,'0','0','64')");
    // The total is 0.2 + 0.1 + 1234567.59 = 1234567.89 gross and 0.1 + 0.1 + 5 = 5.2 net; the row
    // with typTic 14 enters neither. Groups follow the date before the counter, so counter 3 on
    // the 9th comes ahead of counter 1 on the 10th.
    EXPECT_TRUE(holds(paper(ListadoDescuentos()),
                      {"Mos.-Fecha-Vend. 03-09/02/23-0007", "09/02/23 1 7 0,1 0,1", "09/02/23 2 7 0,2 0,1",
                       "Mos.-Fecha-Vend. 01-10/02/23-0007", "Total General 1234567,89 5,2"}));
    EXPECT_TRUE(
        holds(paper(ListadoTotalesHora()), {"Fecha 09/02/23", "09:00:00 2", "Fecha 10/02/23", "08:00:00 1"}));
    // One row is put together from two tables: 1.25 and 4 come from gtInfVen, 3.5 from gtvend.
    EXPECT_TRUE(holds(paper(ListadoTotalesVendedor()), {"Mostrador 2", "7 1,25 3,5 4"}));
    // Tickets 42, 43 and 44 each differ from 41 in one of codi_pes, lincan and stpetic, and that
    // one difference is enough to leave them out.
    EXPECT_TRUE(holds(paper(InformeLineasPeso()), {"41 2,5"}));
    EXPECT_EQ(work("select count(*) from informe"), QStringList{"1"});
}

TEST_F(Listados, OrdersAddUpAndTheCombinedFileDoesNot) {
    // W marks a weight, so 500 becomes 0.5, while U leaves 500 units. The second line has no
    // description and is logged instead of listed.
    replaceTextLines(path("a"), {"000012W00000500Jamón dulce", "000013U00000500", "000014U00000500x"});
    // The first call's result is dropped on purpose: its rows stay, and the second call adds the
    // same ones again.
    ListadoPedido(path("a"));
    PrepararInforme(ListadoPedido(path("a")));
    EXPECT_EQ(work("select * from informe"), (QStringList{"12|Jamón dulce|Peso|0.5", "14|x|Unidades|500",
                                                          "12|Jamón dulce|Peso|0.5", "14|x|Unidades|500"}));
    EXPECT_TRUE(person.logged.join(u' ').contains("no se lista: 000013U00000500"));

    // The last character decides how the amounts are read: 1 means weighed, giving 0.5 and 0.25; 0
    // and blank keep 500 and 250. The listing shows the two amounts in the opposite order to the
    // file.
    replaceTextLines(path("b"), {"009000200000300000250000005001", "001000200000300000250000005000",
                                 "00100020000030000025000000500 "});
    ListadoPedidoInventario(path("b"));
    EXPECT_TRUE(holds(paper(ListadoPedidoInventario(path("b"))),
                      {"9 2 3 0,5 0,25 Pesado", "1 2 3 500 250 No Pesado", "1 2 3 500 250 Sin Datos"}));
    EXPECT_EQ(work("select count(*) from informe"), QStringList{"3"});
}

TEST_F(Listados, ShopsByTheirNumbers) {
    // T5 and TAB1 are not taken as shop folders although they hold a tienda.cfg. The others are
    // sorted by the number in that file, 2 before 10, which sorting as text would reverse.
    for (const auto& [name, number] : {std::pair{"T01", "10"}, {"t123", "2"}, {"T5", "5"}, {"TAB1", "6"}}) {
        makeFolder(path(name));
        replaceTextLines(path(name) + "/tienda.cfg", {name, number, "León"});
    }
    // The second call must not double the rows, unlike ListadoPedido.
    ListarTiendas();
    PrepararInforme(ListarTiendas());
    EXPECT_EQ(work("select * from informe"), (QStringList{"2|t123|León||||", "10|T01|León||||"}));
}

}  // namespace
