/*
 * Fills a shop with a chosen number of articles and works out, from the article codes alone, what
 * the scale must hold after a send. Tests change prices through the shop, send, and compare the
 * scale's rows with the computed ones, then the smaller tables with those of the shop. The
 * expected rows don't come from the sending code, so a mistake there can't hide itself.
 */
#pragma once
#include "tests/scale/send/sendtest.h"
#include "tests/support/bigshop.h"

// The big shop with keys and a bar code format, and what the scale should hold of it.
class FullShop : public SendTest {
  protected:
    explicit FullShop(int articles) : articles(articles) {
        watcher.execute("delete from items where code>0");
        makeBigShop({.articles = articles, .tickets = 0});
        // Each tenth article gets a key. Article 20 goes to table 20 % 9 + 1 = 3 with key 20,
        // which the expected rows work out in the same way.
        shop.execute(
            "insert into teclas(prog_tec,codigo,tabla,codi_tec,tran_tec) select "
            "'VEKTA',codigo,codigo%9+1,codigo,'-'"
            " from articulo where codigo%10=0");
        shop.execute(
            "insert into gen_sam(tipo,destino,numero,tran_txt,txt01,txt02,txt04,txt06,txt07,txt09)"
            " values('cbCod',1,1,' ','20TTTTIIIIII','123','','20TTTTIIIIII','123','')");
    }

    static double price(int code) { return bigShopArticle(code).precio; }
    static void store(int code, double price) {
        // Built anew from its code, so the price is the only thing that differs from the filled
        // shop.
        RegArticulo articulo = bigShopArticle(code);
        articulo.precio = price;
        GuardarArticulo(articulo);
    }

    // Code and the columns that come from different places, of each item that the shop asks for.
    QStringList expected(const std::function<double(int)>& price) const {
        QStringList rows;
        for (int code = 1; code <= articles; ++code) {
            // A key decides family, onkey and familyorder: article 20 has 3, 1 and 20, article 7
            // its own family, 0 and 0. Texts belong to even codes. An expiring of 0 is expected as
            // null, shown as "?": so for 20, while 7 has 3.
            const bool onKey = code % 10 == 0, longText = code % 2 == 0;
            rows += u"%1|%1|ARTÍCULO %1|ARTÍCULO %1|%2|%3|%4|%5|%6|%7|%8|%1|%9"_qs.arg(code).arg(
                longText ? u"Texto <b><u>%1</u></b> , con señas"_qs.arg(code) : QString(),
                longText ? u"Otro %1"_qs.arg(code) : QString(),
                QString::number(onKey ? code % 9 + 1 : bigShopArticle(code).codi_fam), onKey ? "1" : "0",
                onKey ? QString::number(code) : "0", Value(price(code)).text(), QString::number(code % 3 + 1),
                code % 4 ? QString::number(code % 4) : "?");
        }
        return rows;
    }
    QStringList items() {
        // Ordered by code, because the expected rows count up from 1 and are compared by position.
        // The split undoes the joining in scale(), so no cell may contain " / ".
        return scale(
                   "select "
                   "code,plu,name,shortname,text,text2,family,onkey,familyorder,price,vat,orderkey,expiring"
                   " from items where code>0 order by code")
            .split(" / ");
    }

    // The shop's other tables, each as "what the scale should hold" and "what it holds".
    void expectMasterData() {
        // The pairs must give the same columns in the same order. Comparing with <>0 turns the
        // shop's -1 for true into 1. Customer 0 and sellers from 8000 up are left out on the
        // scale's side.
        const std::pair<const char*, const char*> same[] = {
            {"select codi_fam,txt_fam,dpt1<>0,dpt2<>0 from fam_code order by codi_fam",
             "select code,name,dpt1,dpt2 from families order by code"},
            {"select [index],codi_fam from fam_code order by codi_fam",
             "select familyindex,familycode from counterfamilies where countercode=1 order by familycode"},
            {"select cod_cli,nom_cli,discount from cliente order by cod_cli",
             "select code,name,discount from customers where code>0 order by code"},
            {"select ident_vend,nombre from vendedor order by ident_vend",
             "select code,name from vendors where code<8000 order by code"},
            {"select ident_vend,tec_vend from vendedor order by ident_vend",
             "select vendor,vendorkey from vendorkeys where vendor<8000 order by vendor"},
        };
        for (const auto& [ofShop, ofScale] : same)
            EXPECT_EQ(scale(ofScale), content(shop, ofShop)) << ofScale;
        EXPECT_EQ(scale("select count(*),count(distinct scalecode) from barcode"), "36|2");
    }

    // Lists that differ are told by their first difference, not by thousands of lines.
    static void expectSame(const QStringList& found, const QStringList& wanted) {
        // The sizes come first, or the loop could read past the end of wanted. A failed ASSERT
        // leaves just this function; a caller that must stop asks HasFatalFailure().
        ASSERT_EQ(found.size(), wanted.size());
        for (qsizetype i = 0; i < found.size(); ++i) ASSERT_EQ(found[i], wanted[i]);
    }

    const int articles;
};
