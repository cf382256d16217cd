#pragma once
#include <QString>

// Offers the scale's tickets of these days, in either order, for collection again. Tickets that the shop has
// already aren't added twice. The outcome stands in the log; False: nothing was marked.
bool MarcarRecapturaBalanza(const QString& unDia, const QString& otroDia);
