#pragma once
#include <QList>
#include <QString>
#include <optional>

enum class ResultadoEquipo {
    Nuevo = 0,
    Borrado = 0,
    Cambiado = 1,
    DeOtroMostrador = 2,  // a scale with this number
    SinMostrador = 3,
    NoExiste = 4,
    NumeroMalo = 12,
    DireccionMala = 13,
    Bloqueado = 60,
};

struct RegEquipo {
    int numero_eqp = 0;  // 1 to 60
    int codi_ident = 0;  // its counter
    QString descripcio;  // at most 21 characters
    QString prog_eqp;    // address; empty: none
    int modelo = 0;      // 0 Weylo, 1 Weylo server scale, from 100 on the older lines
    bool wr482 = false;
};

// What stands for a missing address.
inline const QString SinDireccion = "___.___.___.___";

struct EquipoLeido : RegEquipo {
    int secc_maqui = 0;
};

// Of the live scales.
QList<EquipoLeido> EquiposDeMostrador(int mostrador);  // in the order of entry
std::optional<EquipoLeido> LeerEquipo(int numero);
std::optional<int> NumeroBalanzaServidora();

// With the scales on Ethernet the address must be valid; only the older lines, which are stored without one,
// may lack it. An empty address becomes the empty mask, in the caller's record too.
ResultadoEquipo GuardarEquipo(RegEquipo& equipo);

// Tells, after an address was changed, that another scale may stand there, with old prices. Nothing is marked
// for sending by itself: a scale that was never taken over into the shop would lose its sellers.
void AvisarDireccionCambiada(const QString& antes, const QString& ahora);

ResultadoEquipo BorrarEquipo(int numero);

// A looser test than ValidarDireccionIp: the beginning of an address will do, and so will no text at all.
bool ValidarMascaraIp(const QString& texto);
