#include "scale/send/enviar.h"

#include "platform/data/database.h"
#include "scale/link/comunicacion.h"
#include "scale/link/conexion.h"
#include "scale/send/pasos.h"

namespace {

struct Paso {
    TipoEnvio tipo;  // beside EnvioTodo
    void (*enviar)(bool soloCambios);
};
constexpr Paso pasos[] = {
    {EnvioVendedores, MUE_EnviaDesSec},    {EnvioClientes, MUE_EnviaClientes},
    {EnvioArticulos, MUE_EnviaArticuloNW}, {EnvioVendedores, MUE_EnviaDesDPT},
    {EnvioCodigosBarras, MUE_Env_Gen},
};

// A step that failed leaves a connection that nobody should go on with.
void revisarConexion() {
    if (!ConexionBalanza.isOpen() || !ConexionBalanza.errors.empty()) CerrarConexionBalanza();
}

void EjecutarEnvioBalanza(bool soloCambios, int tipo) {
    Switch_mode();
    if (Estado.DetenerComunicacion) return;
    for (const Paso& paso : pasos) {
        const bool pedido = tipo == EnvioTodo || tipo == paso.tipo;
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
    EjecutarEnvioBalanza(soloCambios, tipo);
}

void OlvidarEnviado(const QString& base) {
    const Database tienda = Database::open(base);
    Transaction junta(tienda);
    for (const char* cambio :
         {"articulo set tran_plu='-' where tran_plu='*'", "teclas set tran_tec='-' where tran_tec='*'",
          "cliente set tran_cli='-' where tran_cli='*'", "vendedor set tran_vend='-' where tran_vend='*'",
          "fichavacuno set modificado=-1 where modificado=0"})
        tienda.execute(QString("update ") + cambio);
    junta.commit();
}
