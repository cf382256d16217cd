#pragma once
#include "core/texts/textos.h"
#include "tests/support/programfolder.h"
#include "tests/support/windows.h"

// Captions from the text catalogue, in the language of the settings (0, 1000, 2000, 3000).
inline void speak(int language) {
    Parametros.IdiomaActual = language;
    CargarTextosIdioma();
}

// A picture of the window in each language. No word may be cut off.
template <class W>
void picturesInAllLanguages(const QString& name) {
    for (int language : {0, 1000, 2000, 3000}) {
        speak(language);
        form<W>().show();
        form<W>().refreshCaptions();
        // New words take effect layout by layout, from event to event.
        if (!QTest::qWaitFor([] { return cutOff(form<W>()).isEmpty(); }, 1000))
            ADD_FAILURE() << "language " << language << ": " << cutOff(form<W>()).join(' ').toStdString();
        picture(form<W>(), u"%1-%2"_qs.arg(name).arg(language / 1000));
    }
    speak(0);
    form<W>().refreshCaptions();
}
