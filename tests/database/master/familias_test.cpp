/*
 * Stores, deletes, renames and imports families and reads back the tables they touch. A deleted
 * family keeps its row with position 1525, and the functions tested here take such a row as gone.
 * Some members left unset keep the stored value, while others fall to a default. Work that fails
 * midway is undone and reported as Interrumpido, but an import keeps the lines before the bad one.
 */
#include "database/master/familias.h"

#include "platform/files/textfile.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"

class Families : public InShop {};

TEST_F(Families, WhatIsLeftOutStays) {
    RegFamilia family;
    // No code is given: the call reports Hecho and stores nothing, as the one row below shows.
    EXPECT_EQ(GuardarFamilia(family), ResultadoFamilia::Hecho);
    family = {.codi_fam = 5,
              .txt_fam = " " + QString(40, u'P'),
              .dpto = 2,
              .etiqueta = " E1 ",
              .posicion = 3,
              .imagen = " p.jpg "};
    family.dpt[1] = true;
    family.visible0 = true;
    EXPECT_EQ(GuardarFamilia(family), ResultadoFamilia::Hecho);
    const QString all =
        "select codi_fam, codi_ident, secc_maqui, dpto, txt_fam, etiqueta, posicion, [index], imagen, dpt2, "
        "dpt7,"
        " visible0, visible2 from fam_code";
    // The name is cut to 35 characters, its leading blank included; label and picture are trimmed,
    // and the position goes into [index] as well.
    EXPECT_EQ(content(shop, all), "5|2|2|2| " + QString(34, u'P') + "|E1|3|3|p.jpg|-1|0|-1|0");

    shop.execute("update fam_code set dpt7=-1, visible2=-1");
    family = {.codi_fam = 5, .txt_fam = "  ", .etiqueta = " ", .posicion = 4};
    family.dpt[1] = false;
    EXPECT_EQ(GuardarFamilia(family), ResultadoFamilia::Hecho);
    // A blank label keeps E1 and a blank name becomes Familia 5, but a picture not given is
    // emptied. dpt[1] was set to false and is written; the flags not mentioned keep their -1.
    EXPECT_EQ(content(shop, all), "5|0|0|0|Familia 5|E1|4|4||0|-1|-1|-1");

    // The next one with that code gets nothing of it.
    shop.execute("update fam_code set imagen='p.jpg'");
    BorrarFamilia(5);
    EXPECT_FALSE(LeerFamilia(5));
    family = {.codi_fam = 5, .txt_fam = "QUESOS", .posicion = 1};
    for (int i = 0; i < 2; ++i) GuardarFamilia(family);
    // Saved twice, the family has one live row, and the label and flags of the deleted one are
    // gone.
    EXPECT_EQ(content(shop, all + " where posicion<>1525"), "5|0|0|0|QUESOS|?|1|1||0|0|0|0");
    EXPECT_EQ(LeerFamilia(5)->txt_fam + NombresDeFamilias()[5], "QUESOSQUESOS");
    BorrarFamilia(5);
    EXPECT_EQ(content(shop, "select txt_fam,posicion from fam_code"), "QUESOS|1525");
    EXPECT_TRUE(NombresDeFamilias().isEmpty());
}

TEST_F(Families, RenamedAndTakenOffACounter) {
    shop.execute("insert into fam_code(codi_fam, posicion, txt_fam) values(5,1,'PAN'),(6,1525,'VIEJA')");
    shop.execute("insert into familias(codi_fam, secc_maqui) values(5,7),(5,8),(6,7)");
    const QString all =
        "select txt_fam, (select group_concat(secc_maqui) from familias f where f.codi_fam=c.codi_fam"
        " and f.borrado<>0) from fam_code c";
    struct Case {
        int family;
        QString name;
        bool off;
        ResultadoFamilia result;
        const char* after;
    };
    const Case cases[] = {
        {0, "X", true, ResultadoFamilia::Hecho, "PAN|? / VIEJA|?"},
        {5, "", false, ResultadoFamilia::Hecho, "PAN|? / VIEJA|?"},
        {6, "X", true, ResultadoFamilia::NoExiste, "PAN|? / VIEJA|?"},
        {5, QString(36, u'x'), true, ResultadoFamilia::Interrumpido, "PAN|? / VIEJA|?"},
        {5, "BOLLOS", true, ResultadoFamilia::Hecho, "BOLLOS|7 / VIEJA|?"},
    };
    // Code 0 does nothing, and family 6 counts as deleted. A name of 36 characters breaks off the
    // work, and the counter isn't marked either. The last case marks counter 7 of family 5 and
    // leaves its counter 8 and family 6 alone.
    for (const Case& c : cases) {
        EXPECT_EQ(ActualizarFamiliaMostrador(c.family, c.name, 7, c.off), c.result) << c.name.toStdString();
        EXPECT_EQ(content(shop, all), c.after) << c.name.toStdString();
    }
}

TEST_F(Families, DeletedWithTheirArticles) {
    shop.execute("insert into articulo(codigo, codi_fam, borrado) values(1,5,0),(2,6,0),(3,5,0),(4,5,-1)");
    // Without a row in fam_code no article is deleted; 1 and 3 are still there for the second
    // call.
    EXPECT_EQ(BorrarFamilia(5), ResultadoFamilia::NoExiste);
    shop.execute("insert into fam_code(codi_fam, posicion) values(5,1),(6,null)");
    QList<int> told;
    ClsEvento progress;
    progress.Evento1.push_back([&](int code) { told.append(code); });
    EXPECT_EQ(BorrarFamilia(5, &progress), ResultadoFamilia::Hecho);
    EXPECT_EQ(told, (QList<int>{1, 3}));
    EXPECT_EQ(content(shop, "select codigo from articulo where borrado=0"), "2");
    EXPECT_EQ(content(shop, "select codi_fam, posicion from fam_code"), "5|1525 / 6|?");
    // Family 6 has a null position and is live all the same. In SQL null <> 1525 isn't true, so a
    // plain comparison would lose it.
    EXPECT_EQ(CodigosFamilias(), QList<int>{6});
}

TEST_F(Families, AssignmentFile) {
    // Counter 05, family 012 and index 003, then name and label of 25 characters each, position 2
    // and the picture.
    const QString line =
        "05012003" + QString("Fruta").leftJustified(25) + QString("ET").leftJustified(25) + "2fruta.jpg";
    // The file isn't there yet, which is no failure.
    EXPECT_EQ(ImportarAsignacionFamilias("asigfam.cfg"), ResultadoFamilia::Hecho);
    replaceTextLines(path("asigfam.cfg"), {line, "", "   "});
    const auto stored = [&]() -> QString {
        return content(shop, "select codi_ident, secc_maqui, enviardatos from seccion") + "; " +
               content(shop,
                       "select codi_fam, codi_ident, posicion, [index], txt_fam, etiqueta, imagen from "
                       "fam_code") +
               "; " +
               content(shop, "select codi_fam, codi_ident, secc_maqui, [index], borrado from familias");
    };
    EXPECT_EQ(ImportarAsignacionFamilias("asigfam.cfg"), ResultadoFamilia::Hecho);
    EXPECT_EQ(stored(), "5|5|GA; 12|0|2|3|Fruta|ET|fruta.jpg; 12|5|5|0|0");
    // An assignment marked as deleted stays so when the file is read again.
    shop.execute("update familias set borrado=-1");
    EXPECT_EQ(ImportarAsignacionFamilias("asigfam.cfg"), ResultadoFamilia::Hecho);
    EXPECT_EQ(stored(), "5|5|GA; 12|0|2|3|Fruta|ET|fruta.jpg; 12|5|5|0|-1");

    // A line that can't be stored leaves nothing of itself, and those before it stay.
    replaceTextLines(path("asigfam.cfg"),
                     {"05013", "06014" + QString(54, u' ') + "1" + QString(251, u'p'), "05015"});
    // Family 13 is stored, 14 is undone together with its section 6, and 15 isn't stored any more.
    EXPECT_EQ(ImportarAsignacionFamilias("asigfam.cfg"), ResultadoFamilia::Interrumpido);
    EXPECT_EQ(content(shop, "select secc_maqui from seccion"), "5");
    EXPECT_EQ(content(shop, "select codi_fam from fam_code"), "12 / 13");
}
