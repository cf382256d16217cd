#pragma once
#include "core/state/parametros.h"
#include "importcontrol/control.h"

// How this program uses the import control. Data files and the folder `etc` lie in the work folder. After
// every import CorregirNulos() runs, and the log tells each one that has failed. None may begin while another
// runs.

// All that differs between the callers.
struct OpcionesImport {
    bool ActivarLog = Parametros.LogArticulos;
    int activarJ4COD = 0;
    bool MuestraMensajes = false;
};

// Gives the control the shop's settings.
void ini_import(ControlImportQN& control, const OpcionesImport& opciones = {});

// One file, without a window, and also beside an open one. ControlImportQN::CancelarImportacion() stops it.
ResultadoImport Importar_Background(const QString& fichero, const OpcionesImport& opciones = {},
                                    const OrdenImport& orden = {});

// The dialog; returns when the user has run an import in it or closed it. `alTerminar` runs while the dialog
// still shows the run's list: the place for the closing message.
ResultadoImport ImportarConDialogo(const std::function<void(const ResultadoImport&)>& alTerminar = [](auto&) {
});

void ConfigurarImportacion();  // the layout editor
