/*
 * Runs sends inside the test process against a real scale database and checks their course: which
 * steps run, and what a failure or a stop leaves behind. The monitor's lines tell the steps, the
 * shared state tells success, and the marks in the shop are compared with the rows in the scale. A
 * row marked '*' counts as delivered, so a mark without its row would be a lost change.
 */
#include "tests/scale/send/sendtest.h"

namespace {

class Send : public SendTest {
  protected:
    // One row or more for the steps, so that they have something to tell the monitor.
    Send() {
        shop.execute("insert into cliente(cod_cli,nom_cli,borrado) values(7,'BAR',0)");
        shop.execute("insert into gen_sam(tipo,numero,txt01) values('free',1,'x'),('cbCod',1,'123')");
        shop.execute("insert into iva(tipo,valor) values(1,21)");
        shop.execute("insert into fam_code(codi_fam,txt_fam,dpt1) values(2,'CERDO',-1)");
        shop.execute("insert into vendedor(ident_vend,nombre,dpto,tec_vend) values(5,'EVA',1,1)");
        GuardarArticulo(article(50, "LOMO"));
    }

    // The steps that the monitor told of, by their first words.
    static QString steps() {
        QStringList found;
        for (const QString& line : Monitor.Lineas) {
            // The first two words name a step: "IVA: 1" stays whole whatever follows it. A step
            // that tells of many rows is listed once, where it first appeared.
            const QString step = line.section(u' ', 0, 1);
            if (!line.startsWith(u'#') && line != u" " && !found.contains(step)) found += step;
        }
        return found.mid(1).join(u',');  // after the connecting
    }
};

TEST_F(Send, RunsTheStepsOfItsKindInOrder) {
    const std::pair<int, const char*> kinds[] = {
        {EnvioTodo,
         "Enviando Mostrador,Enviando Cliente,IVA: 1,Alta Familia:,Envío de,Datos Dpto.:,Códigos de,Enviando "
         "Vendedor"},
        {EnvioVendedores, "Enviando Mostrador,Datos Dpto.:,Enviando Vendedor"},
        {EnvioClientes, "Enviando Cliente,Enviando Vendedor"},
        {EnvioIva, "IVA: 1,Enviando Vendedor"},
        {EnvioCodigosBarras, "Códigos de,Enviando Vendedor"},
        {EnvioFichas, "Enviando Vendedor"},
        {EnvioArticulos, "IVA: 1,Alta Familia:,Envío de,Enviando Vendedor"},
    };
    for (const auto& [kind, expected] : kinds) {
        // The lines of the kind before would otherwise be taken for steps of this one.
        Monitor = {};
        send(kind);
        EXPECT_EQ(steps(), expected) << kind;
        EXPECT_EQ(Estado.ErrorComunicacion, 0);
        EXPECT_EQ(Monitor.Texto, "Fin de Comunicaciones");
        EXPECT_TRUE(Estado.SistemaLibre && Monitor.PuedeSalir && !Monitor.PuedeDetener);
        EXPECT_FALSE(ConexionBalanza.isOpen());
    }
}

TEST_F(Send, AnUnreachableScaleIsAFailureAndLosesNothing) {
    atScale({"bench", "stop", "db"});
    sendChanges();
    // Started again before the checks, so that a failing one can't leave the database down.
    atScale({"bench", "start", "db"});
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    EXPECT_EQ(content(shop, "select count(*) from articulo where tran_plu='*'"), "0");
}

TEST_F(Send, AFailedStepIsNotHiddenByTheSellers) {
    watcher.execute("drop table customers");
    send();
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    // The sellers are sent even after the customers failed, while the articles are not. Their
    // success must not reset the error.
    EXPECT_EQ(scale("select name from vendors where code=5"), "EVA");
    EXPECT_EQ(scale("select count(*) from items where code=50"), "0");
    atScale({"bench", "reload"});
}

TEST_F(Send, StopsAfterTheCurrentRow) {
    for (int code = 51; code < 90; ++code) GuardarArticulo(article(code, "ARTÍCULO"));
    // At 30 ms a row the 40 articles (50 from the constructor, 51 to 89 here) take at least 1.2 s,
    // long enough for the clock's look every 5 ms to find the first mark.
    watcher.execute("create trigger slow before insert on items for each row do sleep(0.03)");
    when("select 1 from articulo where tran_plu='*'", [] { DetenerMonitor(); });
    send();
    EXPECT_EQ(Monitor.Texto, "Comunicación suspendida por Usuario");
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    const int sent = scale("select count(*) from items where code between 50 and 89").toInt();
    EXPECT_GT(sent, 0);
    EXPECT_LT(sent, 40);
    // As many marks as rows: stopping neither marks an article that didn't arrive nor forgets one
    // that did.
    EXPECT_EQ(content(shop, "select count(*) from articulo where tran_plu='*'").toInt(), sent);
    // Unlike a failed step, a stop by the user leaves out the sellers too.
    EXPECT_EQ(scale("select count(*) from vendors where code=5"), "0");
    watcher.execute("drop trigger slow");
    sendChanges();
    EXPECT_EQ(scale("select count(*) from items where code between 50 and 89"), "40");
}

}  // namespace
