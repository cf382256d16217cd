#pragma once
#include "core/texts/textos.h"
#include "interchange/exchange/globaldat.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"

// A shop with counter 1 that takes an exchange file, and what the import tells about it.
class ExchangeShop : public InShop {
  protected:
    ExchangeShop() {
        shop.execute(
            "insert into seccion(codi_ident,secc_maqui,enviardatos,multiple,borrado) values(1,1,'GA',0,0)");
        CargarTextosIdioma();
        PuertasIntercambio = {};
        PuertasIntercambio.dato = [this](const QString& line) { shown.append(line); };
    }
    ~ExchangeShop() override { PuertasIntercambio = {}; }

    ResultadoGlobalDat import(const QStringList& lines) {
        shown.clear();
        replaceTextLines(path("global.dat"), lines);
        return ImportarGlobalDat();
    }

    QStringList refused() const { return readTextLines(path("globalvektano.dat")); }

    // Without the line that every import begins with.
    QString told() const { return shown.mid(1).join(" / "); }

    QString rows(const QString& sql) const { return content(shop, sql); }

    static QString filled(const QString& text, int size) { return text.leftJustified(size); }

    // An article in the long form.
    static QString article(int code, const QString& name = "PAN", const QString& price = "01250") {
        return "50" + digits(code, 6) + "01" + digits(code % 10000, 4) + "0000005" + price + "W0030" +
               filled(name, 25) + "00000" + "00020" + "1" + "004" + "000" + "006" + "00" + "841234567890" +
               "00";
    }

    QStringList shown;
};
