#pragma once
#include <QTcpServer>
#include <QTimer>
#include <chrono>
#include <functional>
#include <optional>

#include "platform/doors/hook.h"

class QTcpSocket;

// A TCP server for one client at a time: while it has one, nobody else finds a listener. It collects
// Windows-1252 text until a CR is in it.
class LineServer {
  public:
    struct Service {
        QString name;  // for the log
        // Gets all that has come, also what follows the CR. Gives the reply, or nothing to end the
        // connection. It may pump events, but the server must outlive it.
        std::function<std::optional<QString>(const QString& received)> answer;
        Hook<void(bool connected)> connectionChanged = doesNothing;
        std::optional<std::chrono::milliseconds> patience = {};  // for each whole message
    };

    // A port that can't be had is logged, and a Failure.
    LineServer(int port, Service service);
    ~LineServer();

  private:
    bool listen();
    void logRefusedPort() const;
    void accept();
    void receive();
    std::optional<QString> runService();
    void dropInput();
    void waitForMessage();
    void hangUp();

    const int port;
    const Service service;
    QTcpServer listener;
    QTimer silence, retry;
    QTcpSocket* client = nullptr;
    QByteArray received;
    bool answering = false;
};
