#pragma once
#include "tests/interchange/templates/exportshop.h"
#include "tests/support/languages.h"

// A test of one of the export windows, which must have read every message that it shows.
template <class W>
class ExportWindow : public ExportShop {
  protected:
    ExportWindow() { speak(0); }
    ~ExportWindow() override { close(); }

    W& open() {
        close();
        form<W>().show();
        return form<W>();
    }
    void close() {
        if (isLoaded<W>()) form<W>().unload();
        QTest::qWait(1);
    }

    QString told() {
        QStringList texts;
        for (const Message& message : std::exchange(person.messages, {})) texts << message.text;
        return texts.join(u'|');
    }
};
