/*
 * Sets up a shop with two articles beside an emptied scale and writes tickets to that scale by
 * SQL. vender() puts header, payment and lines into one text, which enEscala() cuts into
 * statements and runs in order; the ready-made tickets 57 and 58 go the same way. Tests then
 * collect and compare the shop with the scale. The connection is opened at the first use and again
 * after it was closed, so a test may restart the server in between.
 */
#pragma once
#include "scale/link/clave.h"
#include "tests/support/besidescale.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"

// A small shop beside a scale that has sold nothing yet.
class ConTienda : public BesideScale {
  protected:
    // The members are ready before this body runs, so the shop already exists when the scale is
    // emptied.
    ConTienda() {
        enEscala(
            "truncate htickets; truncate ltickets; truncate paytickets; truncate taxeshtickets;"
            "truncate orders; truncate orderlines; update items set inventory=0, stock=0");
        shop.execute("insert into seccion(codi_ident,secc_maqui,nombre) values(1,1,'UNO')");
        shop.execute("insert into iva(tipo,valor) values(1,10),(2,21)");
        // JAMON goes by weight at tax type 1 and QUESO by the piece at type 2, which lets one
        // ticket cover both ways of selling and both rates.
        shop.execute(
            "insert into articulo(codigo,plu,des_plu1,codi_ident,secc_maqui,codi_fam,codi_sub,codi_pes,euros,"
            "precio,tipo_iva,art_cb) values(77,7,'JAMON',1,1,3,0,'W',6,1,1,'2000077'),"
            "(78,8,'QUESO',1,1,4,0,'U',2.1,1,2,'2000078')");
        shop.execute("insert into vendedor(ident_vend,nombre) values(4,'ANA')");
        // Family 3 has two names on purpose, so that a test can see which position wins.
        shop.execute(
            "insert into fam_code(codi_fam,codi_ident,posicion,txt_fam)"
            " values(3,1,1525,'AVES'),(3,1,1,'CERDO'),(4,1,1,'LACTEOS')");
        shop.execute("insert into codbar(cb_vnt,cb_ev1,cb_ev2) values('20TTTTIIIIII','','')");
    }

    // Runs statements on the scale, beside the program's own connection. Gives what the last one finds, in
    // the form of content().
    QString enEscala(const QString& sentencias) const {
        if (!escala.isOpen())
            escala.open({.host = "127.0.0.1",
                         .user = "corvMaster",
                         .password = LeerClaveBalanza(),
                         .database = "mbd"});
        QStringList filas;
        // The text is cut at each semicolon, even inside quotes, so no value or function body may
        // contain one.
        for (const QString& sentencia : sentencias.split(u';', Qt::SkipEmptyParts)) {
            const ServerRows halladas = escala.query(sentencia);
            // Emptied for each statement, which leaves the rows of the last one only. Null becomes
            // "?", cells are joined by "|" and rows by " / ".
            filas.clear();
            for (const auto hallada : halladas) {
                QStringList celdas;
                for (int i = 0; i < halladas.columnNames().size(); ++i)
                    celdas += hallada[i].isNull() ? "?" : hallada[i].text();
                filas += celdas.join(u'|');
            }
        }
        return filas.join(" / ");
    }

    // One more ticket of seller 4 on scale 2, paid in cash; `otras`: further columns of its header.
    struct Linea {
        int articulo;
        double peso, unidades, precio, importe;
        bool cancelada = false;
    };
    // The total is not checked against the lines, which allows tickets that do not add up. Both
    // momento and otras go into the SQL as they are, so an unreadable time such as "xx" gets
    // through.
    void vender(int numero, const QString& momento, double importe, const QList<Linea>& lineas,
                const QString& otras = {}) {
        QString sql =
            u"insert into htickets set id=%1,number=%1,countercode=1,scalecode=2,vendorcode=4,dattim='%2',"
            "netstat='L',grossamount=%3,netamount=%3;"
            "insert into paytickets set idhticket=%1,amount=%3;"_qs.arg(numero)
                .arg(momento)
                .arg(importe);
        if (!otras.isEmpty())
            sql += u"update htickets set dattim=dattim,%1 where id=%2;"_qs.arg(otras).arg(numero);
        int orden = 0;
        for (const Linea& linea : lineas) {
            const bool queso = linea.articulo == 78;
            sql +=
                u"insert into ltickets set idhticket=%1,linenumber=%2,itemcode=%3,plu=%4,shortname='%5',"
                "familycode=%6,"_qs.arg(numero)
                    .arg(++orden)
                    .arg(linea.articulo)
                    .arg(linea.articulo % 70)
                    .arg(queso ? "QUESO" : "JAMON")
                    .arg(queso ? 4 : 3);
            sql +=
                u"saleform=%1,weight=%2,units=%3,price=%4,grossamount=%5,netamount=%5,vatcode=%6,"
                "percentage=%7,cancelled=%8;"_qs.arg(linea.unidades != 0)
                    .arg(linea.peso)
                    .arg(linea.unidades)
                    .arg(linea.precio)
                    .arg(linea.importe)
                    .arg(linea.articulo == 77 ? 1 : 2)
                    .arg(linea.articulo == 77 ? 10 : 21)
                    .arg(linea.cancelada);
        }
        enEscala(sql);
    }
    void vender57() {
        // 0.512*6 is 3.07 after rounding and 2*2.09 is 4.18, together 7.25; of the 10 handed over
        // 2.75 go back.
        vender(57, "2024-10-15 09:07:33", 7.25, {{77, 0.512, 0, 6, 3.07}, {78, 0, 2, 2.09, 4.18}});
        enEscala("update paytickets set handedover=10,changegiven=2.75 where idhticket=57");
    }
    void vender58() {
        // A cancelled line, a sale and a refund: 3-1.5=1.5, with the cancelled 6 left out of the
        // total.
        vender(58, "2024-10-15 09:50:00", 1.5,
               {{77, 1, 0, 6, 6, true}, {77, 0.5, 0, 6, 3}, {0, 0, -1, 1.5, -1.5}});
    }

    const Database shop = makeShop();
    // Mutable because enEscala() is const for its callers and still has to open the connection.
    mutable ScaleDatabase escala;
};
