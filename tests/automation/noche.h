#pragma once
#include "core/settings/ficheroparametros.h"
#include "platform/files/textfile.h"
#include "tests/automation/marcas.h"
#include "tests/support/content.h"
#include "tests/support/program.h"
#include "tests/support/scale.h"

// The shipped program, set to erase at the end of the day, beside a scale with two days of sales.
class Noche : public WithPrograms {
  protected:
    Noche() {
        atScale({"bench", "reload"});
        enBalanza("delete from htickets where status='S'");  // the parked one never goes
        Parametros.IpVektaQN = "127.0.0.1";
        Parametros.WeyloBorrarTotales = Parametros.ReiniciarNumeracion = true;
        GuardarParametros();
    }

    int trabajo(const QString& linea) {
        removeFile(path("logtessel.txt"));
        return run("TesselQN", {linea});
    }
    QString registro() const { return readText(path("logtessel.txt")); }
};
