#pragma once
#include <QString>

// A remote order is one line:
//
//   KRW  CST or PRG  user (8)  password (8)  any (2)  sub-order (2)  argument  CR
//
// Checks the received text, logs its sender in, runs the order and gives the reply with its CR. Whatever
// can't be understood or done is logged and answered "KRWNACK"; only a FatalError is thrown.
QString ProcesarOrdenRemota(const QString& recibido);
