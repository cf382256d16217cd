/*
 * Puts tickets straight into the shop's tables, exports them and checks both the files and the
 * marks left in reserv3. A pending ticket holds NO and turns to SI once exported, which is why a
 * second export adds nothing. Two links are covered: one writes a totals file and rx.txt, the
 * other a single file with longer lines that needs its folder beforehand.
 */
#include "interchange/systems/tiquetsrx.h"

#include "tests/interchange/systems/sistemas.h"

namespace {

class TiquetsRx : public ImportShop {
  protected:
    TiquetsRx() { Marcas.EnlaceCorvane = true; }

    // Each line: code, amount, units, weight, price.
    void vender(int nume, double importe, const QStringList& lineas, int seccion = 1, int typtic = 0) {
        shop.execute(
            "insert into "
            "cabecera(nume,seccion,balanza,vended,codcli,fecha,hora,typtic,importe,descuento,tipopago,"
            "factura,d_fecha,reserv3) "
            "values(?,?,1,'12','0','15/10/24','09:07:33',?,?,0.125,2,?,'2024-10-15','NO')",
            {nume, seccion, typtic, importe, u"F-%1"_qs.arg(901000 - nume)});
        // Starting at 9 shows that the totals file numbers the lines anew, from 001.
        for (int numlin = 9; const QString& linea : lineas)
            shop.execute(
                u"insert into "
                u"tickets(nume,secc,typtic,numlin,numbal,vendor,date,hour,lincan,reserv3,descuento,code,"
                "amount,units,weight,price) values(?,?,?,?,1,'12','15/10/24','09:07:33','0','NO',0.5,%1)"_qs
                    .arg(linea),
                {nume, seccion, typtic, numlin++});
    }
    QStringList leer(const QString& nombre) const {
        return readTextLines(path("drive_c/vostren/corvane/" + nombre));
    }
    QString marcas() const {
        // Without an index SQLite reads the table in rowid order, so the marks are listed in the
        // order of insertion.
        return rows(
            "select (select group_concat(reserv3) from cabecera not indexed), group_concat(reserv3) from "
            "tickets not indexed");
    }
};

TEST_F(TiquetsRx, ATicketStandsOnceInBothFiles) {
    vender(345, 7.25, {"77,3.07,0,0.512,6", "78,4.18,2,0,2.09"});
    for (int vez = 0; vez < 2; ++vez) EXPECT_TRUE(ExportarTiquetsRx(false));
    EXPECT_EQ(leer("BL00115A.TOT"), QStringList({"01003450010000770005120000003071220241015090700000",
                                                 "01003450020000780020000000004181220241015090700000"}));
    EXPECT_EQ(leer("rx.txt").join(u'|'),
              "01LA01B00345000000000000000072500012"
              "000077005120000000307"
              "000078000020000000418" +
                  QString(42, u'0') + "0907151024");
    EXPECT_EQ(marcas(), "SI|SI,SI");
    // A repeat for a given day ignores the marks: the 16th adds nothing here and the 15th adds its
    // two lines again, making four.
    ExportarTiquetsRx(true, QDate(2024, 10, 16));
    ExportarTiquetsRx(true, QDate(2024, 10, 15));
    EXPECT_EQ(leer("BL00115A.TOT").size(), 4);
}

TEST_F(TiquetsRx, ATicketWithoutLinesLeavesAnEmptyFile) {
    vender(1, 0, {"6,0,1,0,0"});
    EXPECT_TRUE(ExportarTiquetsRx(false));
    EXPECT_EQ(leer("rx.txt"), QStringList());
    // The line with amount 0 is not written and keeps NO, though its ticket is marked.
    EXPECT_EQ(marcas(), "SI|NO");
}

TEST_F(TiquetsRx, QuantitiesAndSigns) {
    // With neither weight nor units, the quantity comes from amount and price: 3.75 / 12.5 =
    // 0.300. A price of 0 gives quantity 0 instead of a division.
    vender(
        2, -1,
        {"1,3.75,0,0,12.5", "2,-1.5,0,-0.25,6", "3,-3.75,0,0,12.5", "4,2,0,0,0", "5,-2,-2,0,1", "6,0,1,0,0"});
    vender(10, 0, {"7,3,1,0,3"});
    vender(10, 5, {"8,5,1,0,5"}, 2);
    vender(11, 5, {"9,5,1,0,5"}, 1, 14);
    ExportarTiquetsRx(false);
    QStringList totales, rx;
    // Characters 17 to 31 are the quantity in thousandths (6) and the amount in cents (9).
    for (const QString& linea : leer("BL00115A.TOT")) totales << cut(linea, 17, 15);
    EXPECT_EQ(
        totales.join(u' '),
        "000300000000375 -00250000000150 -00300000000375 000000000000200 -02000000000200 000000000000000");
    // A record has room for four lines of 21 characters, of which the first two are compared. The
    // fifth line of ticket 2 therefore opens a second record, numbered 01. The digit after that
    // number is 1 when the total is not above zero.
    for (const QString& linea : leer("rx.txt")) rx << cut(linea, 20, 3) + u'/' + cut(linea, 37, 42);
    EXPECT_EQ(rx, QStringList({"001/000001003000000000375000002002501000000150",
                               "011/000005000021000000200000000000000000000000",
                               "001/000007000000000000000000000000000000000000",
                               "000/000008000010000000500000000000000000000000"}));
    EXPECT_EQ(marcas(), "SI,SI,SI,NO|SI,SI,SI,SI,SI,NO,SI,SI,NO");
}

TEST_F(TiquetsRx, DervalineGoesByInvoicesAndNeedsItsFolder) {
    Marcas = {.EnlaceDervaline = true};
    vender(1, 5, {"8,5,1,0,5"});
    vender(2, 5, {"9,5,1,0,5"}, 1, 14);
    vender(0, 0, {"7,5,1,0,5"});  // given away: no discount either
    EXPECT_THROW(ExportarTiquetsRx(false), FileError);
    makeFolder(path("t00"));
    Estado.CierrePendiente = true;
    EXPECT_FALSE(ExportarTiquetsRx(false));
    // Neither the missing folder nor the pending close may mark anything, or those tickets would
    // be lost to the next export.
    EXPECT_EQ(marcas(), "NO,NO,NO|NO,NO,NO");
    Estado.CierrePendiente = false;
    EXPECT_TRUE(ExportarTiquetsRx(false));
    EXPECT_EQ(contenidoDe(path("t00")).size(), 1);
    EXPECT_EQ(readTextLines(path("t00/BL00115A.TOT")),
              QStringList({"019009980010000090010000000005001220241015090700000"
                           "12000120000500",
                           "019009990010000080010000000005001220241015090700000"
                           "02000120000500",
                           "019010000010000070000000000000001220241015090700000"
                           "02000000000000"}));
}

}  // namespace
