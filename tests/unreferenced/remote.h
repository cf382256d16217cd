/*
 * Builds orders and expected answers in the text protocol of the remote-order server, and
 * exchanges them with it over a real socket. A test puts an order together with message(), and
 * Client::ask() sends it and collects the answer up to its carriage return. During that wait
 * pumpUntil() runs this thread's event loop, so a server living in the same thread gets its turn
 * between two looks at the socket.
 */
#pragma once
#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QTcpSocket>
#include <QThread>

#include "core/state/parametros.h"
#include "platform/text/codepage.h"
#include "platform/text/records.h"

inline const QString Nack = "KRWNACK\r", NoLogin = "KRWNOLOGIN\r";

// `order` is the sub-order and its argument.
inline QString message(const QString& order, const QString& user = {}, const QString& password = {}) {
    return (order.startsWith(u'C') ? "KRWCST" : "KRWPRG") + leftField(user, 8) + leftField(password, 8) +
           "xx" + order + u'\r';
}

inline QString programmed(const char* codes) { return u"PRG12345678PA%1\r"_qs.arg(codes); }

// An article as "PA" takes it and "CA" gives it. Its PLU is its code.
struct RemoteArticle {
    static inline const QString noBands = QString(33, u'0');
    static inline const QString oneBand =
        "1"
        "000000500"
        "0000210"
        "000000000"
        "0000000";
    static inline const QString twoBands =
        "1"
        "000000500"
        "0000210"
        "000002000"
        "0000190";

    int code = 7, counter = 1, price = 250;
    QString bands = noBands;

    QString order() const { return "PA" + digits(code, 6) + fields(u'1'); }
    QString answer() const { return "CST12345678PACA1" + digits(code, 4) + fields(u'U') + u'\r'; }

    // From here on order and answer differ only in byUnits: what goes in as '1' comes back as 'U'.
    // Widths are fixed: price 250 is written 0000250, and any value of bands must fill 33
    // characters.
    QString fields(QChar byUnits) const {
        QString text = digits(code, 4) + digits(counter, 3) +
                       "0012"
                       "002" +
                       digits(price, 7) +
                       "030"
                       "00015"
                       "2" +
                       byUnits +
                       "0"
                       "04"
                       "005"
                       "000"
                       "841234567890" +
                       bands;
        // Entries 1 to 9 carry their own number as the digit after the text, the other twelve
        // carry 0.
        for (int entry = 1; entry <= 21; ++entry)
            text += leftField(u"Añojo %1 €"_qs.arg(entry), 25) + digits(entry < 10 ? entry : 0, 1);
        return text;
    }
};

// Handles events until it holds: client and server may share the thread.
template <class Condition>
bool pumpUntil(Condition condition) {
    for (const QDeadlineTimer patience(60'000); !patience.hasExpired(); QThread::usleep(50)) {
        QCoreApplication::processEvents();
        if (condition()) return true;
    }
    return false;
}

struct Client {
    bool connect(int port = Parametros.PuertoPantallas) {
        socket.abort();
        socket.connectToHost(QHostAddress::LocalHost, quint16(port));
        return socket.waitForConnected();
    }
    bool connectWhenFree(int port = Parametros.PuertoPantallas) {
        return pumpUntil([&] { return connect(port); });
    }
    void send(const QString& text) {
        socket.write(toAnsi(text));
        // Hands the bytes to the system now, so they leave even if the caller runs no events
        // afterwards.
        socket.flush();
    }
    // Up to its CR, or what had come when the connection ended.
    QString reply() {
        QByteArray text;
        // Reads before looking at the state, so bytes that came just before the closing are kept.
        pumpUntil([&] { return (text += socket.readAll()).endsWith('\r') || closed(); });
        return fromAnsi(text);
    }
    QString ask(const QString& text) {
        send(text);
        return reply();
    }
    bool closed() const { return socket.state() == QTcpSocket::UnconnectedState; }

    // The codes of all articles, page by page.
    QList<int> codes() {
        constexpr int page = 40, record = 45;
        QList<int> all;
        // Each page goes on after the last code of the one before, and a page of fewer than 40
        // ends the list. With 80 articles that takes three orders, the last one bringing none.
        for (int count = page; count == page;) {
            const QString list = ask(message("CP00" + digits(all.isEmpty() ? 0 : all.last(), 6)));
            count = cut(list, 16, 2).toInt();
            for (int i = 0; i < count; ++i) all.append(cut(list, 18 + i * record, 6).toInt());
        }
        return all;
    }

    QTcpSocket socket;
};
