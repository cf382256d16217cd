#include "core/texts/textos.h"

#include "platform/data/database.h"
#include "tests/support/programfolder.h"

class Textos : public InProgramFolder {};

TEST_F(Textos, InTheLanguageOfTheSettings) {
    CargarTextosIdioma();
    EXPECT_EQ(LeerTextoIdioma(3), "Base de Datos");
    Parametros.IdiomaActual = 1000;
    CargarTextosIdioma();
    EXPECT_EQ(LeerTextoIdioma(3), "Database");
    EXPECT_EQ(LeerTextoIdioma(30000), "Cad : 30000");
    Parametros.IdiomaActual = 9000;
    EXPECT_THROW(CargarTextosIdioma(), DatabaseError);
    EXPECT_EQ(LeerTextoIdioma(3), "Database");
}
