#pragma once
#include <QString>

enum class Recaptura { Marcada, FechasErroneas, SinConexion, Fallida };
QString TextoRecaptura(Recaptura resultado);

// Offers the scale's tickets of these days, in either order, for collection again. Tickets that the shop has
// already aren't added twice. The outcome also stands in the log.
Recaptura MarcarRecapturaBalanza(const QString& unDia, const QString& otroDia);
