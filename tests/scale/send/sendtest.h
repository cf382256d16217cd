#pragma once
#include <QTimer>

#include "database/articles/articulos.h"
#include "scale/link/clave.h"
#include "scale/send/enviar.h"
#include "tests/support/besidescale.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"

// A shop beside a scale, and a second look at what the scale holds.
class SendTest : public BesideScale {
  protected:
    SendTest() {
        atScale({"bench", "reload"});
        Estado.VersionBalanza = "3.7";
        shop.execute(
            "insert into seccion(codi_ident,secc_maqui,nombre,descripcio,enviardatos) "
            "values(1,1,'Carne','Fresca','GA')");
        connectWatcher();
    }

    void connectWatcher() {
        watcher.open(
            {.host = "127.0.0.1", .user = "corvMaster", .password = LeerClaveBalanza(), .database = "mbd"});
    }

    // The rows of an answer, as content() shows those of the shop.
    QString scale(const QString& sql) {
        QStringList lines;
        const ServerRows rows = watcher.query(sql);
        for (const auto row : rows) {
            QStringList cells;
            for (int i = 0; i < rows.columnNames().size(); ++i)
                cells.append(row[i].isNull() ? QString("?") : row[i].text());
            lines.append(cells.join(u'|'));
        }
        return lines.join(" / ");
    }

    // Does something in the middle of a send, as soon as a query finds a row in the shop.
    void when(const QString& found, const std::function<void()>& act) {
        QObject::connect(&clock, &QTimer::timeout, &clock, [this, found, act] {
            if (shop.value(found).isNull()) return;
            clock.stop();
            act();
        });
        clock.start(5);
    }

    static void send(int kind = EnvioTodo, bool changes = false) { EnviarDatosBalanza(changes, 0, kind); }
    static void sendChanges(int kind = EnvioTodo) { send(kind, true); }

    static RegArticulo article(int code, const QString& name) {
        RegArticulo articulo;
        articulo.codigo = articulo.plu = code;
        articulo.codi_ident = 1;
        articulo.codi_fam = 2;
        articulo.precio = 1.5;
        articulo.des_plu[0] = name;
        return articulo;
    }

    const Database shop = makeShop();
    QTimer clock;
    ScaleDatabase watcher{ServerNames(TablasBalanza)};
};
