#include "scale/send/marco.h"

#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "scale/link/conexion.h"
#include "scale/link/enlace.h"

void pasoEnvio(const char* nombre, const std::function<void(const Database&)>& trabajo) {
    const auto contar = [&](int numero, const QString& descripcion) {
        EscribirLog(u"Error en %1:%2 Descr.:%3"_qs.arg(QLatin1String(nombre)).arg(numero).arg(descripcion));
        Balanza_ComError();
    };
    try {
        trabajo(Tienda());
    } catch (const ServerError& error) {
        contar(error.number, error.description);
    } catch (const DatabaseError& error) {
        contar(error.number, error.description);
        AvisarFallo(errorText(error));
    }
}

// By autocommit, because older servers can't prepare a "start transaction".
GrupoBalanza::GrupoBalanza() { ConexionBalanza.execute("set autocommit=0"); }

void GrupoBalanza::confirmar() {
    abierto = false;
    ConexionBalanza.execute("commit");
    ConexionBalanza.execute("set autocommit=1");
}

GrupoBalanza::~GrupoBalanza() {
    if (!abierto) return;
    try {
        ConexionBalanza.execute("rollback");
        ConexionBalanza.execute("set autocommit=1");
    } catch (const ServerError&) {
        // The connection is gone, and the group with it.
    }
}
