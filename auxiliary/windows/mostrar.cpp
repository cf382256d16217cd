/*
 * Prepares a document and hands it on: to the preview outside web mode, and in web mode to
 * FrmListOptions or, with nobody there, straight to the page on disk.
 */
#include "auxiliary/windows/mostrar.h"

#include <QScopeGuard>

#include "auxiliary/windows/frmlistoptions.h"
#include "auxiliary/windows/frmsplash.h"
#include "platform/doors/unattended.h"
#include "platform/forms/application.h"
#include "platform/print/preview.h"

namespace {

PrintDocument conAviso(const std::function<PrintDocument()>& preparar) {
    if (!HayUsuario()) return preparar();
    form<AvisoInforme>().mostrar();
    // Runs on an exception as well, so the notice does not stay on screen when preparing fails.
    const QScopeGuard quitar([] { form<AvisoInforme>().unload(); });
    return preparar();
}

}  // namespace

bool HayUsuario() { return !isUnattended() && Application::someoneIsThere(); }

void MostrarDocumento(const std::function<PrintDocument()>& preparar, QWidget* sobre) {
    const PrintDocument documento = conAviso(preparar);
    if (!ModoWeb()) return showPreview(documento, sobre);
    if (!HayUsuario()) {
        GuardarPaginaWeb(documento);
        return;
    }
    FrmListOptions& opciones = form<FrmListOptions>();
    opciones.documento = documento;
    opciones.showAndWait(sobre);
}

void MostrarInforme(const Informe& informe, QWidget* sobre) {
    // Capturing by reference is enough: preparar is called before MostrarDocumento returns and is
    // not kept.
    MostrarDocumento([&] { return PrepararInforme(informe); }, sobre);
}
