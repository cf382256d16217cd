#include "tests/interchange/exchange/exchangeshop.h"

class ExportFile : public ExchangeShop {
  protected:
    QStringList file() const { return readTextLines(path("global.dat")); }
};

TEST_F(ExportFile, AnEmptyShopBecomesTheSame) {
    QStringList lines{"F001005002PAN"};
    for (int code = 1; code <= 3; ++code) lines.append(article(code, "PAN Nº " + QString::number(code)));
    lines.append("Z000002" + filled(" DOS", 25) + filled("TRES", 25));
    lines.append("Y000002" + filled("DOCE", 25));
    import(lines);
    const auto everything = [this] {
        return rows(
            "select "
            "codigo,codi_ident,plu,codi_sub,codi_fam,euros,codi_pes,caducidad,trim(des_plu1),trim(des_plu2),"
            "des_plu3,des_plu11,tara,tipo_iva,grupo_conserv,pref,etq,fcb,art_cb,ning,onkey from articulo");
    };
    const QString before = everything();
    EXPECT_TRUE(Exporta_globaldat_art(shop));
    EXPECT_EQ(file().size(), 9);
    shop.execute("delete from articulo");
    EXPECT_EQ(ImportarGlobalDat(), ResultadoGlobalDat::Hecho);
    EXPECT_EQ(everything(), before);

    EXPECT_TRUE(ExportarGlobalDatArticulos(shop));
    EXPECT_EQ(file(), lines.mid(1, 3));
    shown.clear();
    EXPECT_EQ(ImportarGlobalDat(), ResultadoGlobalDat::Hecho);
    for (const QString& line : shown.mid(1)) EXPECT_TRUE(line.startsWith("OK -->")) << line.toStdString();
}
