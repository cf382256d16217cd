/*
 * Fills the hooks of `VentanasImport` with functions that show, refresh and close the import
 * dialog and the layout editor. The hooks for progress and closing look first whether their form
 * is loaded and do nothing when it isn't.
 */
#include "importcontrol/windows/connect.h"

#include "core/window/principal.h"
#include "importcontrol/state/state.h"
#include "importcontrol/windows/configurator.h"
#include "importcontrol/windows/importar.h"

void ConectarVentanasImport() {
    VentanasImport.AbrirDialogo = [](bool mostrar) {
        frmimportar& dialog = form<frmimportar>();
        if (mostrar) dialog.showOver(VentanaPrincipal);
    };
    VentanasImport.MostrarProgreso = [] {
        if (isLoaded<frmimportar>()) form<frmimportar>().follow();
    };
    VentanasImport.CerrarDialogo = [] {
        if (isLoaded<frmimportar>()) form<frmimportar>().closeAfterRun();
    };
    VentanasImport.EditarFormato = [] { form<frmconfigurator>().showAndWait(VentanaPrincipal); };
    VentanasImport.CerrarEditor = [] {
        if (isLoaded<frmconfigurator>()) form<frmconfigurator>().unload();
    };
}
