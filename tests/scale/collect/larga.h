/*
 * Fills the scale with thousands of generated tickets and compares its sums with those of the shop
 * after a collection. ventas() builds the SQL, venderMuchos() runs it over the connection
 * inherited from ConTienda, and programa() starts the collecting program on the same shop folder.
 * Scale and shop are the shared state: a test sells, collects in its own process or in another,
 * and calls compararSumas() once sinRecoger() would give 0, since tickets still waiting would make
 * the sums differ.
 */
#pragma once
#include <QProcess>

#include "tests/scale/collect/tienda.h"

// SQL for the scale: tickets of three of its articles, on the last days, in cents, some lines cancelled.
inline QString ventas(int cuantos, int dias = 3) {
    return u"set @base=(select ifnull(max(id),0) from htickets);"
           "set @articulos=(select count(*) from items where code>0);"
           "insert into "
           "ltickets(idhticket,linenumber,itemcode,plu,shortname,familycode,saleform,price,weight,"
           "units,vatcode,percentage,cancelled) select "
           "@base+t.seq,l.seq,code,plu,shortname,family,saleform,price,"
           "if(saleform=0,(100+mod(t.seq*37+l.seq*91,2400))/1000,0),if(saleform=1,1+mod(t.seq,3),0),vat,10,"
           "mod(t.seq+l.seq,17)=0 from seq_1_to_%1 t join seq_1_to_3 l join "
           "(select items.*,row_number() over (order by code)-1 as place from items where code>0) i on "
           "place=mod(t.seq*7+l.seq*5,@articulos);"
           "update ltickets set grossamount=round(price*(weight+units),2),netamount=grossamount "
           "where idhticket>@base;"
           "insert into htickets(id,number,countercode,scalecode,vendorcode,dattim,grossamount,netamount) "
           "select idhticket,idhticket,1,2,1+mod(idhticket,3),concat(curdate()-interval mod(idhticket,%2) "
           "day,' ',sec_to_time(32400+mod(idhticket,36000))),sold,sold from (select idhticket,"
           "round(sum(if(cancelled,0,netamount)),2) as sold from ltickets where idhticket>@base group by "
           "idhticket) sums;"
           "insert into paytickets(idhticket,amount,handedover) select id,netamount,netamount from htickets "
           "where id>@base"_qs.arg(cuantos)
               .arg(dias);
}

// Long collections. The program that collects is one of its own (recoger.cpp).
class Larga : public ConTienda {
  protected:
    // The base constructor has already run statements on the scale, so escala is open here. The
    // shop gets the scale's own articles, because ventas() sells whatever items the scale holds
    // and not just the two of ConTienda.
    Larga() {
        for (const auto articulo :
             escala.query("select code,plu,shortname,family,price from items where code>0"))
            shop.execute(
                "insert into articulo(codigo,plu,des_plu1,codi_fam,euros,codi_ident,codi_sub) "
                "values(?,?,?,?,?,1,0)",
                {articulo[0], articulo[1], articulo[2], articulo[3], articulo[4]});
    }

    // Needs items with a code above 0 on the scale; with none the join finds nothing and no ticket
    // is sold.
    void venderMuchos(int cuantos) { enEscala(ventas(cuantos)); }

    int sinRecoger() const {
        return enEscala("select count(*) from htickets where captured is null").toInt();
    }

    // What the scale has sold against what the shop knows, to the cent.
    void compararSumas() const {
        // Each pair must give the same columns in the same row order, as the results are compared
        // as text. Amounts are summed, multiplied by 100 and rounded, so that fractions of a cent
        // from floating point do not show. Cancelled lines count among the stored lines but not in
        // the totals by family and article; gtInfVen holds them in a sum of its own. For the
        // hours, 2024-10-15 and the characters " 09" cut from the stored time make "2024-10-15
        // 09", like the first 13 characters of dattim.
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

    // The link to the running test is resolved to its real folder, where the collecting program is
    // expected beside it.
    static QString recoger() { return QFileInfo("/proc/self/exe").canonicalPath() + "/recoger"; }

    // Returns at once, while the program is still starting. The caller owns the process and should
    // wait for it, because destroying a QProcess kills what still runs.
    std::unique_ptr<QProcess> programa() const {
        auto proceso = std::make_unique<QProcess>();
        proceso->start(recoger(), {folder.path()});
        return proceso;
    }
};
