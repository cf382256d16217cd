#pragma once
#include <QDateTime>

// Runs the plug-in with the request of `etc/autoplugin.prog`, once a day from the time named there on.
void EjecutarPluginDiario(const QDateTime& ahora = QDateTime::currentDateTime());
