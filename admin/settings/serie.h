#pragma once
#include <QString>

// A serial line as the settings hold it: speed, parity, data bits, stop bits and port, "19200,E,8,1,2".
// 0 or empty: not known.
struct ParametrosSerie {
    int Puerto = 0;  // 1: COM1
    int Velocidad = 0;
    QString Paridad = {};
    int Bits = 0;
};

ParametrosSerie DescomponerParametrosSerie(const QString& texto);

// The text with what is known of `nuevos`. Where that changes nothing, it stays as it was written.
QString CambiarParametrosSerie(const QString& texto, const ParametrosSerie& nuevos);
