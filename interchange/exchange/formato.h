#pragma once
#include <QString>
#include <optional>

#include "core/shop/lotes.h"
#include "interchange/exchange/globaldat.h"

// What is done with a line. That depends on its kind, which is its first character.
enum class DestinoLinea {
    Lista,
    Familia,
    FamiliaAntigua,
    Nada,         // left out without a trace
    SinAccion,    // refused: the second character is no action
    Desconocida,  // refused: no such kind, or not with this length
};
struct ClaseLinea {
    DestinoLinea destino;
    int lista = -1;
};
ClaseLinea ClasificarLinea(const QString& linea);

// Refused lines go to `globalvektano.dat`, and to the log with the reason.
void VaciarRechazos();
QStringList LeerRechazos();
void AnotarRechazo(const QString& texto);  // without the log
void RechazarLinea(const QString& texto, const QString& motivo = {});

constexpr int ErrorFichero = 75;  // in the log's lines, beside the database's numbers

// Adds a line to the log window.
void MostrarLinea(const QString& texto);

// The log window, closed on every way out.
class VentanaGlobalDat {
  public:
    explicit VentanaGlobalDat(const QString& titulo);
    ~VentanaGlobalDat();
    VentanaGlobalDat(const VentanaGlobalDat&) = delete;
};
