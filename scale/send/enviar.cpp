/*
 * Runs one send to the scale, from choosing its steps to telling the user about refusals. The
 * steps for the requested type run in table order, then the sellers go. Steps return nothing: they
 * report through Estado, where an error, a stop or a nonzero link state makes the loop skip all
 * later steps.
 */
#include "scale/send/enviar.h"

#include "core/shop/basedatos.h"
#include "core/shop/tienda.h"
#include "core/texts/textos.h"
#include "langqn/txt/night.h"
#include "platform/data/database.h"
#include "scale/link/comunicacion.h"
#include "scale/link/conexion.h"
#include "scale/link/enlace.h"
#include "scale/send/marco.h"
#include "scale/send/pasos.h"

namespace {

struct Paso {
    TipoEnvio tipo;
    void (*enviar)(bool soloCambios);
    bool enTodo = true;  // false: there the articles bring it along
};
// EnvioVendedores stands twice, so type 1 runs both of its steps. EnvioTodo runs five of the
// seven, while type 3 or 5 still runs its own step despite the false.
constexpr Paso pasos[] = {
    {EnvioVendedores, MUE_EnviaDesSec},    {EnvioClientes, MUE_EnviaClientes},
    {EnvioArticulos, MUE_EnviaArticuloNW}, {EnvioIva, MUE_EnviaIva, false},
    {EnvioFichas, MUE_EnviaFichas, false}, {EnvioVendedores, MUE_EnviaDesDPT},
    {EnvioCodigosBarras, MUE_Env_Gen},
};

// A step that failed leaves a connection that nobody should go on with.
void revisarConexion() {
    if (!ConexionBalanza.isOpen() || !ConexionBalanza.errors.empty()) CerrarConexionBalanza();
}

void EjecutarEnvioBalanza(bool soloCambios, int tipo) {
    Switch_mode();
    if (Estado.DetenerComunicacion) return;
    const Database retenida = RetenerBaseDatos();
    for (const Paso& paso : pasos) {
        const bool pedido = tipo == EnvioTodo ? paso.enTodo : tipo == paso.tipo;
        if (!pedido || Estado.ErrorComunicacion || Estado.DetenerComunicacion || Estado.EstadoEnlace != 0)
            continue;
        paso.enviar(soloCambios);
        revisarConexion();
    }
    // The sellers connect anew after a failure, which must not hide it.
    const bool fallo = Estado.ErrorComunicacion || Estado.EstadoEnlace != 0;
    if (!Estado.DetenerComunicacion) MUE_EnviaVendedor(soloCambios);
    if (fallo || Estado.EstadoEnlace != 0) Estado.ErrorComunicacion = 1;
}

}  // namespace

void EnviarDatosBalanza(bool soloCambios, int, int tipo) {
    const ComunicacionBalanza comunicacion;
    // Discards refusals left from before, so that the count taken at the end covers this send
    // alone.
    tomarRechazos();
    EjecutarEnvioBalanza(soloCambios, tipo);
    if (tipo == EnvioTodo && Estado.ErrorComunicacion == 0 && !Estado.DetenerComunicacion && todosDelDato())
        pasoEnvio("AnotarRechazados", anotarRechazados);
    const int rechazos = tomarRechazos();
    QString fallo = tomarFallo();
    // Refusals replace the text of another failure, and either is shown only while
    // ErrorComunicacion is still 0.
    if (rechazos > 0) fallo = LeerTextoIdioma(Txt::RegistrosRechazados).arg(rechazos);
    if (!fallo.isEmpty() && Estado.ErrorComunicacion == 0) AvisarFallo(fallo);
}
