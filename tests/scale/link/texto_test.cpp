/*
 * Checks how texts are converted for the scale and back: unchanged by default, one byte a letter
 * for Greek, and four bytes a character in Linux mode.
 */
#include "scale/link/texto.h"

#include "tests/support/programfolder.h"

namespace {

class TextosBalanza : public InProgramFolder {};

TEST_F(TextosBalanza, PassUnchangedByDefault) {
    EXPECT_EQ(ConvertirTextoBalanza("Piña €"), "Piña €");
    EXPECT_EQ(AdaptarTextoCapturado(""), Value(""));
}

TEST_F(TextosBalanza, CarryGreekAsOneByteALetter) {
    Parametros.IdiomaActual = 6000;
    const QString greek = "Ά Ωμέγα, Ό 5€";
    // In the Greek code page alpha is the byte E1, which reads as á in Latin-1.
    EXPECT_EQ(ConvertirTextoBalanza("α"), "\u00E1");
    EXPECT_EQ(AdaptarTextoCapturado(ConvertirTextoBalanza(greek)), Value(greek));
    EXPECT_TRUE(AdaptarTextoCapturado("").isNull());
    EXPECT_EQ(DecodificarPaginaCodigos("\u0141"), "A");
}

TEST_F(TextosBalanza, BecomeFourTimesAsLongInLinuxMode) {
    Marcas.ModoLinux = true;
    EXPECT_EQ(ConvertirTextoBalanza("AB"), QString::fromLatin1("A\0\0\0B\0\0\0", 8));
    EXPECT_EQ(ConvertirTextoBalanza(""), "");
    Parametros.IdiomaActual = 6000;
    // Linux mode goes before the Greek code page: alpha is U+03B1, sent lowest byte first.
    EXPECT_EQ(ConvertirTextoBalanza("α"), QString::fromLatin1("\xB1\x03\0\0", 4));
}

}  // namespace
