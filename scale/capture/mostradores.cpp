#include "scale/capture/capturas.h"
#include "scale/capture/paso.h"
#include "scale/link/conexion.h"

namespace {

constexpr Traspaso columnas[] = {
    {"nombre", "name", Traspaso::Nombre, 50},
    {"descripcio", "description", Traspaso::Nombre, 50},
};

}  // namespace

void CapturaMostradores() {
    ejecutarPaso("CapturaMostradores", [](const Database& tienda) {
        const ServerRows mostradores = ConexionBalanza.query("select * from mbd.counters order by code");
        const auto traspasos = presentes(columnas, mostradores);
        recorrer(tienda, mostradores, [&](const FilaBalanza& mostrador) {
            Recordset fila =
                tienda.query("select * from seccion where secc_maqui=? and borrado=0", {mostrador["code"]});
            if (fila.eof()) return;
            fila.edit();
            traspasar(fila, mostrador, traspasos);
            fila.update();
        });
    });
}
