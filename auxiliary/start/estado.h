#pragma once
#include <QString>

// The exit status.
enum class Salida { Hecho = 0, Fallo = 1, SinDescripcion = 2 /* a backup lacks only a tienda.cfg */ };

// What this program knows besides `Rutas`, `Parametros` and `UsuarioActual`.
struct EstadoAuxiliar {
    QString CarpetaNgt;  // with its final separator
    int NumeroNgt = 1;   // of the first row of an N.G.T. list
    QString CarpetaBackup;
    int TiendaTotales = 0;
    Salida salida = Salida::Hecho;

    // The worst stays.
    void anotar(Salida nueva) {
        if (nueva != Salida::Hecho && salida != Salida::Fallo) salida = nueva;
    }
};
inline EstadoAuxiliar Auxiliar;
