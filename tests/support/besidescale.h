#pragma once
#include "core/texts/textos.h"
#include "scale/link/conexion.h"
#include "scale/link/monitor.h"
#include "tests/support/programfolder.h"
#include "tests/support/scale.h"

// A test on a fresh program beside a real scale at 127.0.0.1; its target needs SERVERS.
class BesideScale : public InProgramFolder {
  protected:
    BesideScale() {
        Monitor = {};
        Parametros.IpVektaQN = "127.0.0.1";
        CargarTextosIdioma();
    }
    ~BesideScale() override { CerrarConexionBalanza(); }
};
