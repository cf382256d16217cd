#pragma once
#include <functional>

// Marks a group of tables to be sent again or, with `borrar`, empties it. `modo` is the place of the command
// in the main window's menu: 0 everything, 1 all master data, 2 articles, 3 sellers, 4 scales, 5 headers and
// publicity, 7 tickets, 9 bar-code formats, 24 keys. To empty everything, a new shop database is made. False
// when the shop database could not be replaced; the user has been told.
bool MarcarOBorrarGeneral(int modo, bool borrar, const std::function<void()>& IniciarMonitor);
