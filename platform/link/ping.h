#pragma once
#include <QString>

// Does the host answer? Asked before every talk with another machine; up to 5 s, events run meanwhile. A host
// name, and every host while `noping.txt` lies beside the program, counts as reachable without a test.
bool ComprobarPing(const QString& host);

// The shop keeps addresses with three digits a number, and resolvers read 010 as 8: 192.168.001.010 becomes
// 192.168.1.10. Anything but digits and points comes back as it is.
QString plainAddress(const QString& address);
