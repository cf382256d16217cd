#include "scale/link/conexion.h"

#include "tests/support/besidescale.h"

namespace {

class Conexion : public BesideScale {};

TEST_F(Conexion, IsMadeOnceAndUsedAgain) {
    Switch_mode();
    ASSERT_EQ(Estado.EstadoEnlace, 0) << Monitor.Lineas.join('\n').toStdString();
    EXPECT_EQ(Monitor.Lineas, QStringList{"Conectando-->127.0.0.1,3306"});
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    Switch_mode();
    EXPECT_EQ(Monitor.Lineas.size(), 1);
    EXPECT_EQ(ConexionBalanza.query("select name from paymethods where code=0")[0][0], Value("EFECTIVO"));

    Parametros.IpVektaQN = "127.0.0.2";
    Switch_mode();
    EXPECT_EQ(Monitor.Lineas.last(), "Conectando-->127.0.0.2,3306");
}

}  // namespace
