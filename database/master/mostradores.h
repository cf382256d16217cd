#pragma once
#include <QList>
#include <QString>
#include <optional>

enum class ResultadoMostrador {
    Nuevo = 0,
    Borrado = 0,
    Cambiado = 1,
    MostradorAlto = 7,
    SeccionAlta = 8,
    TextoLargo = 9,
    Bloqueado = 60,
};

// A counter of the shop, by the system that it sends to.
struct RegSeccion {
    enum Tipo { Weylo = 0, KD40 = 1, WeyloN30 = 2, N20 = 3, ZemoLabel = 4, LQ7 = 5 };
    static bool esWeylo(int tipo) { return tipo == Weylo || tipo == WeyloN30; }
    int tipo = Weylo;
    int codi_ident = 0;          // up to 999; 0: counter 1
    int secc_maqui = 0;          // its number on the scales: up to 60 with Weylo, else 99
    QString nombre, descripcio;  // 50 characters
    int COM = 0;
    QString Sec_IP;  // 15 characters
};

struct MostradorLeido : RegSeccion {
    QString enviardatos;  // "GA", "KD40", "ZEMON", "ZEMOL", "ZEMOP" or "TODOS"; `tipo` isn't read
    int multiple = 0;     // TCP port of a ZemoLabel counter; else 1: it also sends to the other system
};

// The counter of a new shop, with the names that it has until somebody gives others.
RegSeccion MostradorSinNombrar(const QString& seccion);

QList<int> NumerosMostradores();  // of the live ones, ascending
std::optional<MostradorLeido> LeerMostrador(int numero);

// Asks before a new counter takes the place of the others. False: it must not be stored.
bool AdmiteMostrador(int numero);

// Changes a stored counter in place. A new one becomes the only one: the others go, all families and sellers
// move to it. Given as 0 it is counter 1, in the caller's record too, and the others stay. `puertoTcp`
// belongs to ZemoLabel counters.
ResultadoMostrador GuardarMostrador(RegSeccion& mostrador, int puertoTcp = 0);

// Removes what belongs to the counter: articles and their texts, keys, sellers, formats, families, scales
// (not the server scale). The counter itself stays.
ResultadoMostrador BorrarMostrador(const RegSeccion& mostrador);
