#pragma once
#include "core/state/estado.h"
#include "platform/text/failure.h"

// An order that has passed the checks of the protocol.
struct OrdenRemota {
    QString argumento;
    Usuario usuario;  // empty while users are off
};

// The replies, without their CR.
inline const QString RespuestaNack = "KRWNACK", RespuestaNoLogin = "KRWNOLOGIN";

// For an argument that its order can't take. It names the fault, never the text.
struct OrdenMalFormada : Failure {
    using Failure::Failure;
};

// Queries. A list begins behind the key of its argument, and a user who is bound to a counter sees only that.
QString ListarPlusRemoto(const OrdenRemota& orden);
QString ConsultarArticuloRemoto(const OrdenRemota& orden);
QString ListarPreciosRemoto(const OrdenRemota& orden);
QString ListarMostradoresRemoto(const OrdenRemota& orden);

// Program orders. They answer with the code of the article service.
QString GuardarArticuloRemoto(const OrdenRemota& orden);
QString BorrarArticuloRemoto(const OrdenRemota& orden);
QString CambiarPrecioRemoto(const OrdenRemota& orden);
