/*
 * Turns the events of an exchange into changes of Monitor and Estado, and sends nothing itself.
 */
#include "scale/link/enlace.h"

#include <QTime>

#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "scale/link/conexion.h"
#include "scale/link/monitor.h"
#include "scale/link/motivo.h"

void Balanza_ComOK() {
    // Whatever is not blue becomes blue. After a stop both lights are black: sending goes to blue
    // and on to red, receiving straight to blue, so the two differ again and alternate from then
    // on.
    const auto cambiar = [](Luz& luz) { luz = luz == Luz::Azul ? Luz::Roja : Luz::Azul; };
    if (Monitor.LuzEnvio == Luz::Negra) Monitor.LuzEnvio = Luz::Azul;
    cambiar(Monitor.LuzEnvio);
    cambiar(Monitor.LuzRecibe);
    if (Estado.EstadoEnlace == 0)
        Monitor.UltimoContacto = "Weylo -> " + QTime::currentTime().toString("HH:mm:ss");
}

void Balanza_ComError(int) {
    QString mensaje = Estado.DetenerComunicacion ? QString() : LeerTextoIdioma(Txt::ErrorComunicaciones);
    // Has to be asked before EstadoEnlace becomes 1000 below: the suffix marks a link that was up
    // until now.
    if (Estado.EstadoEnlace == 0) mensaje += " - Weylo";
    MostrarDato(mensaje);
    Monitor.Texto = mensaje;
    Estado.EstadoEnlace = 1000;
    if (!Estado.DetenerComunicacion) Monitor.Error = true;
    if (!ConexionBalanza.errors.empty()) Monitor.Motivo = Motivo(ConexionBalanza.errors.back());
    Estado.ErrorComunicacion = 1;
}

void AvisarFallo(const QString& motivo) {
    if (!Estado.DetenerComunicacion) Monitor.Error = true;
    Monitor.Motivo = motivo;
    Estado.ErrorComunicacion = 1;
}

void AvisarTiquesRetenidos(const QString& motivo) {
    Monitor.Error = Monitor.QuedanTiques = true;
    Monitor.Motivo = motivo;
}
