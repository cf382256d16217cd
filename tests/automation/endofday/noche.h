/*
 * Prepares the tests that start TesselQN as a program of its own. Settings reach it through files,
 * so a test that changes Parametros has to save them again before `trabajo`, which gives the exit
 * code.
 */
#pragma once
#include "core/settings/ficheroparametros.h"
#include "scale/link/clave.h"
#include "tests/automation/endofday/ventas.h"
#include "tests/support/bigshop.h"
#include "tests/support/program.h"
#include "tests/support/scale.h"

// The real program beside a scale that has sold yesterday and today, and an empty FTP server.
class Noche : public WithPrograms {
  protected:
    Noche() {
        CargarTextosIdioma();
        Parametros.IpVektaQN = "127.0.0.1";
        Parametros.PatronFicheroTiquets = "SSBBVVVTTTTT";
        GuardarParametros();
        cuentaFtp(LeerClaveBalanza());
        // The server keeps its files from test to test, so what an earlier one sent is removed.
        for (const QString& nombre : enCarpeta(servidor)) removeFile(servidor + nombre);
    }

    void cuentaFtp(const QString& clave) const {
        replaceTextLines(path("getputfileftp.dat"), {"127.0.0.1", "dezazez", clave});
    }
    int trabajo(const QString& orden) { return run("TesselQN", {orden}); }
    QString log() const { return readText(path("logtessel.txt")); }
    static QStringList enCarpeta(const QString& carpeta) { return QDir(carpeta).entryList(QDir::Files); }

    const QString servidor = scaleFile("srv/ftp/");
};
