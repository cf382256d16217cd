/*
 * Runs queries on the shop's database and copies their rows into the work database, with the shop
 * attached to it only for the time of the copy.
 */
#include "auxiliary/start/trabajo.h"

#include "core/convert/conversiones.h"
#include "core/shop/basedatos.h"
#include "core/state/estado.h"
#include "database/archive/moverows.h"

Recordset AbrirConsulta(const QString& sql, const Values& valores) {
    return AbrirEsperando(Rutas.RutaBaseDatos, EstaEnUso).query(sql, valores);
}

void CopiarATablaTemporal(const QString& tabla, const Consulta& consulta) {
    const Database trabajo = AbrirBaseTrabajo();
    // Declared outside the if so that the shop stays attached until copyQuery has run; for
    // DeTrabajo it stays empty.
    std::optional<AttachedFile> tienda;
    if (consulta.origen == Consulta::DeTienda) {
        // Also rolls back what a crash has left, which a reader can't.
        AbrirEsperando(Rutas.RutaBaseDatos, EstaEnUso);
        tienda.emplace(trabajo, Rutas.RutaBaseDatos, true);
    }
    copyQuery(consulta.sql, consulta.valores, {trabajo, "main"}, tabla);
}

double TextoADecimal(const QString& texto) {
    return texto.contains(u'-') ? -TextoANumero(texto) : TextoANumero(texto);
}
