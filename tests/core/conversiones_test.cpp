#include "core/convert/conversiones.h"

#include <gtest/gtest.h>

#include "core/state/parametros.h"
#include "tests/support/text.h"

TEST(Conversiones, DireccionIp) {
    struct Case {
        QString text;
        bool valid;
        QString rewritten;
        int port;
    };
    const Case cases[] = {
        {"10.0.0.1", true, "010.000.000.001", -1}, {"192.168.1.5:3306", true, "192.168.001.005", 3306},
        {"10..0.1", false, "10..0.1", -1},         {"10.0.0", false, "10.0.0", -1},
        {"10.0.0.256", false, "10.0.0.256", -1},   {"10.0.0.1.5.6", false, "10.0.0.1.5.6", -1},
        {"10.0.0.x", false, "10.0.0.x", -1},       {"", false, "", -1}};
    for (const Case& c : cases) {
        QString text = c.text;
        int port = -1;
        EXPECT_EQ(ValidarDireccionIp(text, port), c.valid) << c.text.toStdString();
        EXPECT_EQ(text, c.rewritten);
        EXPECT_EQ(port, c.port);
    }
}

TEST(Conversiones, NumerosYPrecios) {
    Parametros = {};
    EXPECT_EQ(TextoANumero("-1.234,5"), 1.2345);
    EXPECT_EQ(TextoANumero("0,05"), 0.05);
    EXPECT_EQ(NumeroATexto(2.5), "2,5");
    EXPECT_EQ(CalcularImporteSinIva(10, 21), 8.26);
    EXPECT_EQ(CalcularPrecioSinIva(10, 21), 8.264);
    EXPECT_EQ(FormatearNumeroAncho("12,5", 8), "00012.50");
    EXPECT_EQ(FormatearNumeroAncho("7", 6), "007.00");
    EXPECT_EQ(FormatearNumeroAncho("123456789", 6), "      ");
    EXPECT_EQ(DigitoControlEan("400638133393"), 1);
    EXPECT_EQ(DigitoControlEan("9638507"), 4);
}
