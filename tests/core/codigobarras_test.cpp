#include "core/convert/codigobarras.h"

#include "platform/data/database.h"
#include "tests/support/programfolder.h"

class CodigoBarras : public InProgramFolder {};

TEST_F(CodigoBarras, ByTheFormatOfTheShop) {
    const Database db = Database::create(Rutas.RutaBaseDatos);
    db.createTable(
        "articulo",
        {{"codigo", ColumnType::Long}, {"plu", ColumnType::Long}, {"borrado", ColumnType::Boolean}});
    db.execute("insert into articulo values(900,40123,0)");
    db.createTable("codbar", {{"cb_vnt"}, {"cb_ev1"}, {"cb_ev2"}, {"borrado", ColumnType::Boolean}});
    db.execute("insert into codbar values('999999999999','','',-1)");
    db.execute("insert into codbar values('','21NNYYVVCCCC','22PPPPPPIIII',0)");

    const DatosCodigoBarras sale = {
        .typtic = 1, .balanza = 3, .seccion = 12, .nume = 57, .vended = 8, .importe = 12.34};
    const auto withFormat = [&](const char* format, double amount) {
        db.execute("update codbar set cb_vnt=? where borrado=0", {format});
        DatosCodigoBarras ticket = sale;
        ticket.importe = amount;
        return GenerarCodigoBarras(ticket, 900);
    };
    EXPECT_EQ(withFormat("20TTTTIIIIII", 12.34), "2000570012340");
    const std::pair<double, const char*> amounts[] = {{14.5, "001450"}, {12, "001200"},
                                                      {0, "000000"},    {1.005, "000101"},
                                                      {0.57, "000057"}, {12345.67, "234567"}};
    for (const auto& [amount, text] : amounts)
        EXPECT_EQ(withFormat("200000IIIIII", amount).mid(6, 6), text) << amount;
    for (const char* unusable : {"20TTTTIIIII", "20TTTTIIIIIII", "20TTTTIIIIIi", ""})
        EXPECT_EQ(withFormat(unusable, 1), "");
    EXPECT_EQ(withFormat("20TTTTIIIIII", -1), "");

    DatosCodigoBarras other = sale;
    other.typtic = 5;
    EXPECT_EQ(GenerarCodigoBarras(other, 900).left(12), "210312080900");
    other.typtic = 3;
    EXPECT_EQ(GenerarCodigoBarras(other, 900).left(12), "220401231234");
    EXPECT_EQ(GenerarCodigoBarras(other, 901).left(12), "220000001234");
    other.typtic = 9;
    EXPECT_EQ(GenerarCodigoBarras(other, 900), "");
}
