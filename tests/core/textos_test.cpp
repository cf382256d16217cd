/*
 * Loads the texts in one language after another and checks single texts, captions built from them
 * and the whole catalogue. The language comes from Parametros.IdiomaActual, but it takes effect
 * with the next CargarTextosIdioma.
 */
#include "core/texts/textos.h"

#include "platform/data/database.h"
#include "tests/support/programfolder.h"

class Textos : public InProgramFolder {};

TEST_F(Textos, InTheLanguageOfTheSettings) {
    CargarTextosIdioma();
    EXPECT_EQ(LeerTextoIdioma(Txt::BaseDatos), "Base de Datos");
    Parametros.IdiomaActual = 1000;
    CargarTextosIdioma();
    EXPECT_EQ(LeerTextoIdioma(Txt::BaseDatos), "Database");
    // An unknown number gives a visible substitute, not an error.
    EXPECT_EQ(LeerTextoIdioma(TextId{30000}), "Cad : 30000");
    Parametros.IdiomaActual = 9000;
    // A failed load throws and leaves the texts loaded before in use, so the English word is still
    // there.
    EXPECT_THROW(CargarTextosIdioma(), DatabaseError);
    EXPECT_EQ(LeerTextoIdioma(Txt::BaseDatos), "Database");
}

TEST_F(Textos, ACaptionFollowsTheLanguage) {
    const QString unit = "kg";
    // A caption keeps the text numbers and looks them up in text(), which is why it can be built
    // before any language is loaded and changes with the next one. withoutAccessKey drops the
    // ampersand of its own part alone.
    const Caption caption = "1 " + unit + Txt::BaseDatos + ", " + withoutAccessKey(Txt::Salir) + Txt::Salir;
    CargarTextosIdioma();
    EXPECT_EQ(caption.text(), "1 kgBase de Datos, Salir&Salir");
    Parametros.IdiomaActual = 1000;
    CargarTextosIdioma();
    EXPECT_EQ(caption.text(), "1 kgDatabase, Exit&Exit");
    EXPECT_TRUE((TextId{} + "").isEmpty());
}

// Texts are joined to names and numbers, so their outer blanks are part of them.
TEST_F(Textos, EveryLanguageFollowsTheSpanish) {
    const Database catalogue = Database::open(programFolder() + "/langqn/langvekta.mdb", true);
    // Counts the blanks before and after a text: " de " gives 1 and 1. A text of blanks alone
    // counts them all as trailing.
    const auto outerBlanks = [](const QString& text) {
        const QString inner = text.trimmed();
        return std::pair(text.indexOf(inner), text.size() - text.indexOf(inner) - inner.size());
    };
    for (Recordset rows = catalogue.query("select * from texts"); !rows.eof(); rows.moveNext()) {
        const QString spanish = rows["text1"].text();
        for (const char* language : {"text2", "text3", "text4"}) {
            const QString text = rows[language].text();
            SCOPED_TRACE(text.toStdString());
            EXPECT_EQ(text.isEmpty(), spanish.isEmpty());
            // Each ampersand marks an access key, so a translation must have as many as the
            // Spanish text.
            EXPECT_EQ(text.count('&'), spanish.count('&'));
            EXPECT_EQ(outerBlanks(text), outerBlanks(spanish));
        }
    }
}
