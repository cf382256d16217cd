#pragma once
#include <QString>

// The version of a scale's software tells which columns an article has there. It is read with every new
// connection; where that fails, the one last read from the same scale holds, also in the next run.
void AveriguarVersion(const QString& balanza);

// The version that the articles on the scale in use were last sent for; "0.0": for none that was known.
QString VersionDeArticulos();
void AnotarVersionDeArticulos(const QString& version);
