#include <QElapsedTimer>
#include <QProcess>
#include <QRandomGenerator>
#include <QThread>
#include <iostream>

#include "scale/collect/leetickets.h"
#include "tests/scale/collect/tienda.h"

// Long collections: their speed, and what is left of them when everything breaks. The program that collects
// is one of its own (recoger.cpp).

namespace {

class Larga : public ConTienda {
  protected:
    Larga() {
        for (const auto articulo :
             escala.query("select code,plu,shortname,family,price from items where code>0"))
            shop.execute(
                "insert into articulo(codigo,plu,des_plu1,codi_fam,euros,codi_ident,codi_sub) "
                "values(?,?,?,?,?,1,0)",
                {articulo[0], articulo[1], articulo[2], articulo[3], articulo[4]});
    }

    // Tickets of three lines on three days, in cents, some lines cancelled.
    void venderMuchos(int cuantos) {
        enEscala(
            u"set @base=(select ifnull(max(id),0) from htickets);"
            "insert into ltickets(idhticket,linenumber,itemcode,shortname,familycode,saleform,price,weight,"
            "units,vatcode,percentage,cancelled) select "
            "@base+t.seq,l.seq,code,shortname,family,saleform,price,"
            "if(saleform=0,(100+mod(t.seq*37+l.seq*91,2400))/1000,0),if(saleform=1,1+mod(t.seq,3),0),vat,10,"
            "mod(t.seq+l.seq,17)=0 from seq_1_to_%1 t join seq_1_to_3 l join items on "
            "code=elt(1+mod(t.seq*7+l.seq*5,12),101,102,103,104,105,106,201,202,203,204,205,206);"
            "update ltickets set grossamount=round(price*(weight+units),2),netamount=grossamount "
            "where idhticket>@base;"
            "insert into htickets(id,number,countercode,scalecode,vendorcode,dattim,grossamount,netamount) "
            "select idhticket,idhticket,1,2,1+mod(idhticket,3),concat(curdate()-interval mod(idhticket,3) "
            "day,' ',sec_to_time(32400+mod(idhticket,36000))),sold,sold from (select idhticket,"
            "round(sum(if(cancelled,0,netamount)),2) as sold from ltickets where idhticket>@base group by "
            "idhticket) sums;"
            "insert into paytickets(idhticket,amount,handedover) select id,netamount,netamount from htickets "
            "where id>@base"_qs.arg(cuantos));
    }

    int sinRecoger() const {
        return enEscala("select count(*) from htickets where captured is null").toInt();
    }

    // What the scale has sold against what the shop knows, to the cent.
    void compararSumas() const {
        const struct {
            const char *vendido, *tienda;
        } cuentas[] = {
            {"select count(*),round(100*sum(netamount)) from htickets",
             "select count(*),round(100*sum(importe)) from cabecera"},
            {"select count(*),round(100*sum(netamount)),sum(cancelled) from ltickets",
             "select count(*),round(100*sum(amount)),sum(val(lincan)) from tickets"},
            {"select familycode,count(*),round(100*sum(netamount)) from ltickets where not cancelled "
             "group by 1",
             "select codi_fam,sum(operacion),round(100*sum(pesetas)) from gtsecs group by 1"},
            {"select itemcode,count(*),round(100*sum(netamount)),round(1000*sum(weight)) from ltickets where "
             "not cancelled group by 1",
             "select codigo,sum(operacion),round(100*sum(pesetas)),round(1000*sum(peso)) from gtarti "
             "group by 1"},
            {"select vendorcode,count(*),round(100*sum(netamount)) from htickets group by 1",
             "select ident_vend,sum(tiquets),round(100*sum(pesetas)) from gtvend group by 1"},
            {"select left(dattim,13),count(*),round(100*sum(netamount)) from htickets group by 1",
             "select fecha||substr(hora,11,3),sum(tiquet),round(100*sum(importe)) from gthora group by 1"},
            {"select round(100*sum(if(cancelled,0,netamount))),round(100*sum(if(cancelled,netamount,0))) "
             "from ltickets",
             "select round(100*sum(imporCod)),round(100*sum(imporCan)) from gtInfVen"},
        };
        for (const auto& [vendido, tienda] : cuentas)
            EXPECT_EQ(content(shop, tienda), enEscala(vendido)) << tienda;
    }

    std::unique_ptr<QProcess> programa() const {
        auto proceso = std::make_unique<QProcess>();
        proceso->start(QFileInfo("/proc/self/exe").canonicalPath() + "/recoger", {folder.path()});
        return proceso;
    }
};

TEST_F(Larga, IsFastAndKeepsItsMemory) {
    int megas[2] = {};
    for (int vez = 0; vez < 2; ++vez) {
        const int tiques = vez == 0 ? 1000 : 10000;
        venderMuchos(tiques);
        QElapsedTimer reloj;
        reloj.start();
        const auto proceso = programa();
        ASSERT_TRUE(proceso->waitForFinished(120'000));
        EXPECT_EQ(proceso->exitCode(), 0);
        megas[vez] = proceso->readAllStandardOutput().toInt();
        std::cout << tiques << " tickets: " << tiques * 1000 / reloj.elapsed() << " a second, " << megas[vez]
                  << " MB\n";
    }
    EXPECT_LT(megas[1], megas[0] + 40);
    compararSumas();
}

TEST_F(Larga, GoesOnAfterAFullDisk) {
    venderMuchos(1000);
    const qint64 paginas = shop.value("PRAGMA page_count").whole();
    shop.execute(u"PRAGMA max_page_count=%1"_qs.arg(paginas + 60));
    LeeTickets();
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    EXPECT_GT(sinRecoger(), 0);
    EXPECT_LT(sinRecoger(), 1000);
    shop.execute("PRAGMA max_page_count=1000000");
    Estado.ErrorComunicacion = 0;
    LeeTickets();
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    compararSumas();
}

TEST_F(Larga, LosesNothingAndCountsNothingTwiceWhateverBreaks) {
    for (int golpe = 0; golpe < 20;) {
        if (sinRecoger() < 6000) venderMuchos(6000);
        const auto proceso = programa();
        QThread::msleep(QRandomGenerator::global()->bounded(100, 700));
        if (golpe % 3 == 0) {
            proceso->kill();
        } else if (golpe % 3 == 1) {
            escala.close();
            atScale({"bench", "kill", "db"});
            atScale({"bench", "start", "db"});
        } else {
            const QString sesiones = enEscala(
                "select id from information_schema.processlist where id<>connection_id() and "
                "user='corvMaster'");
            for (const QString& sesion : sesiones.split(" / ", Qt::SkipEmptyParts))
                enEscala("kill " + sesion);
        }
        ASSERT_TRUE(proceso->waitForFinished(60'000));
        if (sinRecoger() > 0) ++golpe;  // otherwise it came too late
    }
    // Two programs finish it side by side.
    const auto uno = programa(), otro = programa();
    for (QProcess* proceso : {uno.get(), otro.get()}) {
        ASSERT_TRUE(proceso->waitForFinished(120'000));
        EXPECT_EQ(proceso->exitCode(), 0);
    }
    EXPECT_EQ(sinRecoger(), 0);
    compararSumas();
}

}  // namespace
