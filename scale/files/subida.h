#pragma once
#include <QDate>
#include <QMap>
#include <QString>

// Uploads to the shop system's FTP account. They use its connection, open it when needed and leave it open.
// After a failure they connect anew and try again; then the log names the file and the cause.

enum class Subida {
    Hecha,        // the server has all of the file
    SinCuenta,    // this shop has no server: no failure
    Rechazada,    // this file did not go; another may
    SinConexion,  // no file will go now
};

inline bool HaFallado(Subida subida) { return subida != Subida::Hecha && subida != Subida::SinCuenta; }

constexpr int IntentosSubida = 2;

// A text file as it is.
Subida SubirAlServidor(const QString& fichero, const QString& nombreRemoto, int intentos = IntentosSubida);

// Several files in a row. Once there is no connection the others aren't tried, since a server that hangs
// would cost its time-outs for each; the log names them without the cause. It also tells when one replaces
// another that has the same name on the server.
struct TandaFtp {
    bool sinConexion = false;
    QMap<QString, QString> subidos = {};  // the files by their names there, in small letters
};

// Packed in the work folder and named after the day: ventas.txt becomes 150324ventas.zip on the server.
Subida ComprimirYSubirFtp(const QString& fichero, QDate dia, TandaFtp* tanda = nullptr);

// A template's output: packed, or with the marker `nozip.txt` as it is and under its own name.
Subida SubirExportacion(const QString& fichero, QDate dia, TandaFtp* tanda = nullptr);
