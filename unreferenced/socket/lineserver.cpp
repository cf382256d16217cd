#include "unreferenced/socket/lineserver.h"

#include <sys/socket.h>

#include <QScopedValueRollback>
#include <QTcpSocket>
#include <climits>

#include "core/log/log.h"
#include "platform/doors/doors.h"
#include "platform/text/codepage.h"
#include "platform/text/failure.h"

namespace {

constexpr qsizetype mostBytes = 64 * 1024;  // of a message, and of replies that the client doesn't fetch
constexpr std::chrono::seconds retryInterval{1};

}  // namespace

LineServer::LineServer(int port, Service service) : port(port), service(std::move(service)) {
    QObject::connect(&listener, &QTcpServer::newConnection, &listener, [this] { accept(); });
    QObject::connect(&listener, &QTcpServer::acceptError, &listener, [this] {
        logRefusedPort();
        listener.close();
        retry.start(retryInterval);
    });
    silence.callOnTimeout([this] { hangUp(); });
    retry.callOnTimeout([this] {
        if (listen()) retry.stop();
    });
    if (listen()) return;
    logRefusedPort();
    throw Failure(u"TCP %1: %2"_qs.arg(port).arg(listener.errorString()));
}

LineServer::~LineServer() {
    if (client) client->disconnect(&listener);
}

bool LineServer::listen() {
    return port > 0 && port <= USHRT_MAX && listener.listen(QHostAddress::Any, quint16(port));
}

void LineServer::logRefusedPort() const {
    EscribirLog(u"%1: no se puede escuchar en el puerto %2. %3"_qs.arg(service.name, QString::number(port),
                                                                       listener.errorString()));
}

void LineServer::accept() {
    client = listener.nextPendingConnection();
    listener.close();
    client->setReadBufferSize(mostBytes);
    QObject::connect(client, &QTcpSocket::readyRead, &listener, [this] { receive(); });
    QObject::connect(client, &QTcpSocket::disconnected, &listener, [this] { hangUp(); });
    QObject::connect(client, &QTcpSocket::errorOccurred, &listener, [this] { hangUp(); });
    service.connectionChanged(true);
    waitForMessage();
}

void LineServer::receive() {
    if (answering) return;
    received += client->readAll();
    const qsizetype end = received.indexOf('\r');
    if ((end < 0 ? received.size() : end) > mostBytes) {
        EscribirLog(service.name + ": mensaje demasiado largo, conexión cerrada");
        return hangUp();
    }
    if (end < 0) return;

    silence.stop();
    const std::optional<QString> reply = runService();
    const bool listening =
        client->state() == QTcpSocket::ConnectedState && client->bytesToWrite() <= mostBytes;
    if (!reply || !listening) return hangUp();
    // Before the reply, because the next message may follow that at once.
    dropInput();
    client->write(toAnsi(*reply));
    waitForMessage();
    client->flush();
}

std::optional<QString> LineServer::runService() {
    const QScopedValueRollback running(answering, true);
    try {
        return service.answer(fromAnsi(received));
    } catch (const std::exception& error) {
        showFailure(service.name, error);
        return {};
    }
}

void LineServer::dropInput() {
    received.clear();
    client->skip(client->bytesAvailable());
    // And what Qt has not fetched yet.
    recv(int(client->socketDescriptor()), nullptr, INT_MAX, MSG_DONTWAIT | MSG_TRUNC);
}

void LineServer::waitForMessage() {
    if (service.patience) silence.start(*service.patience);
}

void LineServer::hangUp() {
    if (answering) return;  // receive() sees it afterwards: one order at a time
    silence.stop();
    received.clear();
    // First, so that a client that sees the end can come back at once.
    if (!listen()) {
        logRefusedPort();
        retry.start(retryInterval);
    }
    QTcpSocket* const gone = std::exchange(client, nullptr);
    gone->disconnect(&listener);
    gone->abort();
    gone->deleteLater();
    service.connectionChanged(false);
}
