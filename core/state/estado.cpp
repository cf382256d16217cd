// The state lives in this library and nowhere else, so that a program and what it loads see the same.
#include "core/state/estado.h"

#include "core/state/areas.h"
#include "core/state/parametros.h"
#include "core/state/temporizadores.h"
#include "core/state/ventana.h"
#include "platform/pump/backgroundtask.h"
#include "platform/pump/pump.h"

EstadoPrograma Estado;
RutasPrograma Rutas;
MarcasPrograma Marcas;
Usuario UsuarioActual;
ParametrosTienda Parametros;
EstadoVentana Ventana;
TemporizadoresPrograma Temporizadores;
AreasPrograma Areas;

namespace {
int ocupados[2];  // by motive
}

SistemaOcupado::SistemaOcupado(Motivo motivo) : motivo(motivo) {
    EsperarAlCiclo();
    ++ocupados[motivo];
    Estado.SistemaLibre = false;
}

SistemaOcupado::~SistemaOcupado() {
    --ocupados[motivo];
    Estado.SistemaLibre = ocupados[Trabajo] + ocupados[VentanaAbierta] == 0;
}

bool SistemaOcupado::Trabajando() { return ocupados[Trabajo] > 0; }

EsperaAlUsuario::EsperaAlUsuario() {
    EsperarAlCiclo();  // else its own work would be counted as the caller's
    trabajos = std::exchange(ocupados[SistemaOcupado::Trabajo], 0);
    ocupados[SistemaOcupado::VentanaAbierta] += trabajos;
}

EsperaAlUsuario::~EsperaAlUsuario() {
    EsperarAlCiclo();
    ocupados[SistemaOcupado::VentanaAbierta] -= trabajos;
    ocupados[SistemaOcupado::Trabajo] += trabajos;
}

void EsperarAlCiclo() {
    while (Estado.CicloEnCurso && canWaitForBackgroundTask()) HacerEventos();
}
