#pragma once
#include "core/texts/textos.h"
#include "tests/support/programfolder.h"
#include "tests/support/windows.h"

// Captions from the text catalogue, in the language of the settings (0, 1000, 2000, 3000).
inline void speak(int language) {
    Parametros.IdiomaActual = language;
    CargarTextosIdioma();
    captionSource() = LeerTextoIdioma;
}

// A picture of the window in each language. No word may be cut off.
template <class W>
void picturesInAllLanguages(const QString& name) {
    for (int language : {0, 1000, 2000, 3000}) {
        speak(language);
        form<W>().show();
        form<W>().refreshCaptions();
        QTest::qWait(10);
        EXPECT_EQ(cutOff(form<W>()), QStringList()) << "language " << language;
        picture(form<W>(), u"%1-%2"_qs.arg(name).arg(language / 1000));
    }
    speak(0);
    form<W>().refreshCaptions();
}
