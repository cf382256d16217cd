#pragma once
#include <QStringList>

// The keys of the shop tree's nodes: this one, "S" and a counter's number, "M" and a scale's.
inline const QString ClaveSistema = "sistema";

// What the tree's panel says of a node. Nothing for one that isn't there.
QStringList LineasInformacion(const QString& clave);

// "LQ7 LCD", by the settings; empty for an unknown kind.
QString NombreLQ7();
