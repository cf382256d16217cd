#include "core/window/listas.h"

#include "tests/support/shop.h"

class Listas : public InShop {
  protected:
    QString entries() const {
        QStringList texts;
        for (int i = 0; i < list.count(); ++i) texts.append(list.itemText(i));
        return texts.join('/');
    }
    ComboBox list;
};

TEST_F(Listas, ShowWhatTheUserMaySee) {
    shop.execute(
        "insert into equipos(codi_ident,numero_eqp,modelo) values(3,9,150),(1,2,399),(1,1,400),(1,4,200)");
    shop.execute(
        "insert into seccion(codi_ident,secc_maqui,enviardatos) "
        "values(1,2,'GA'),(3,7,'GA'),(5,2,'KD40'),(6,2,'ECOP')");
    shop.execute("insert into familias(codi_ident,secc_maqui,codi_fam) values(1,4,20),(3,4,10),(1,2,30)");
    struct {
        bool users;
        const char *scales, *counters, *sections, *families;
    } const cases[] = {{false, "1/9", "1 , 5/3", "2/4", "10/20"}, {true, "9", "3", "4", "10"}};
    UsuarioActual.SeccionUsuario = 3;
    for (const auto& c : cases) {
        Parametros.UsuariosActivos = c.users;
        LlenarComboEquipos(list);
        EXPECT_EQ(entries(), c.scales);
        LlenarComboSecciones(list);
        EXPECT_EQ(entries(), c.counters);
        LlenarComboSeccionesFamilias(list);
        EXPECT_EQ(entries(), c.sections);
        LlenarComboFamilias(list, " 4 ");
        EXPECT_EQ(entries(), c.families);
    }
}
