#pragma once
#include <functional>

// Marks a group of tables to be sent again or, with `borrar`, empties it. The modes are the places of the
// main window's menu: 0 everything, 1 all master data, 2 articles, 3 sellers, 4 scales, 5 headers and
// publicity, 7 tickets, 9 bar-code formats, 24 keys. Emptying mode 0 makes a new shop database. False when
// the shop database could not be replaced; the user has been told.
bool MarcarOBorrarGeneral(int modo, bool borrar, const std::function<void()>& IniciarMonitor);
