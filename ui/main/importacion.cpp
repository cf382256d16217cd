// The commands that take in the files of the shop's system.
#include <QScopeGuard>

#include "admin/users/derechos.h"
#include "core/log/log.h"
#include "core/shop/plu.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "core/window/principal.h"
#include "interchange/host/anfitrion.h"
#include "interchange/host/lista.h"
#include "interchange/systems/balcorvane.h"
#include "interchange/systems/itemscsv.h"
#include "interchange/systems/soltado.h"
#include "langqn/txt/shopfiles.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "ui/main/comandos.h"

namespace {

// Its result is told afterwards, over a window that takes input again.
template <class Trabajo>
auto sinPrincipal(Trabajo trabajo) {
    // The window is disabled before the work and enabled again only if HabilitarPrincipal(false)
    // returned true, so a caller that had already disabled it keeps it so. The guard also runs
    // when trabajo() throws.
    const auto abrir = qScopeGuard([abierta = HabilitarPrincipal(false)] {
        if (abierta) HabilitarPrincipal(true);
    });
    return trabajo();
}

void trazar(const char* castellano, const char* ingles) {
    // Spanish for language 0, English for any other.
    if (Parametros.LogSistema) EscribirLog(Parametros.IdiomaActual == 0 ? castellano : ingles);
}

void avisarFallo() {
    showMessage(LeerTextoIdioma(Txt::ErrorEn) + u' ' + LeerTextoIdioma(Txt::FicheroImportacion),
                Icon::Critical);
}

void avisarRechazos(const QString& informe) {
    showMessage(LeerTextoIdioma(Txt::LineasSinImportar) + informe, Icon::Warning);
}

bool avisarSiRechaza(const ResultadoImport& resultado) {
    // Rejected lines count only after an import that was carried out. The result lets callers
    // leave out their own closing message, so that the user gets one box and not two.
    const bool rechaza = resultado.Exito == ImportHecha && resultado.Rechazadas > 0;
    if (rechaza) avisarRechazos("logtessel.txt");
    return rechaza;
}

// Speaks for two results and is silent for the others, so it can be called with any.
void avisarSiFalta(ExitoImport exito) {
    if (exito == ImportSinFormato) showMessage(LeerTextoIdioma(Txt::FaltaConfiguracionImportacion));
    if (exito == ImportSinFichero) showMessage(LeerTextoIdioma(Txt::FaltaFicheroImportacion));
}

void asignarPosiciones() {
    if (hasMarker("asign.tst")) AsignarPosicionesFamilias();
}

void importarBalCorvane() {
    const ResultadoGlobalDat resultado =
        sinPrincipal([] { return ImportarBalCorvane(ImportaBalCorvane::Menu); });
    if (resultado == ResultadoGlobalDat::SinFichero)
        showMessage("No existe fichero: " + FicheroBalCorvane(), Icon::Information);
    if (resultado == ResultadoGlobalDat::ConRechazos) avisarRechazos("logtessel.txt");
    if (resultado == ResultadoGlobalDat::Interrumpido) avisarFallo();
}

void importarConDialogo() {
    trazar("Acceso a Formulario de Importación...", "Accesing to Import Menu...");
    // Lines rejected in this preparation are told before the dialog, and their report is another
    // file than the import's own.
    if (sinPrincipal([] { return PrepararBalDat("ImportFichero_click"); }) > 0) avisarRechazos("farnow.log");
    ImportarConDialogo([](const ResultadoImport& resultado) {
        // A command given in its pause would keep it from ending, and might add to the file that then goes.
        sinPrincipal([&] { return ApartarBalDat(resultado); });
        // A finished import with rejected lines gets the warning in place of the message that all
        // is done.
        if (!avisarSiRechaza(resultado) && resultado.Exito == ImportHecha)
            showMessage(LeerTextoIdioma(Txt::AvisoImportacionFinalizada));
        if (resultado.Exito == ImportDetenida) showMessage(LeerTextoIdioma(Txt::ImportacionInterrumpida));
        avisarSiFalta(resultado.Exito);
        if (resultado.Exito == ImportSinFichero)
            trazar("Fichero de importación no encontrado...", "Import File not Found...");
    });
    asignarPosiciones();
}

void importarGlobal() {
    const ResultadoGlobalDat resultado = ImportarGlobalDat();
    if (resultado == ResultadoGlobalDat::SinFichero)
        showMessage(LeerTextoIdioma(Txt::FaltaFicheroImportacion), Icon::Critical);
    if (resultado == ResultadoGlobalDat::ConRechazos) avisarRechazos("logtessel.txt");
    if (resultado == ResultadoGlobalDat::Interrumpido)
        showMessage(LeerTextoIdioma(Txt::ErrorEn) + " GLOBAL.DAT", Icon::Critical);
}

// False: the file that the button asks for isn't there, or the item list isn't.
bool convertirItems(const QString& fichero) {
    // Both files are looked for before anything is announced or converted; the first one missing
    // is named and ends it.
    for (const QString& necesario : {fichero, FicheroItemsCsv()}) {
        if (isPlainFile(necesario)) continue;
        showMessage("No existe fichero: " + necesario, Icon::Information);
        return false;
    }
    showMessage(LeerTextoIdioma(Txt::SeImportara) + fichero);
    if (ConvertirItemsCsv() == Convertido::ConRechazos) avisarRechazos("logtessel.txt");
    // True with rejected lines too: ImportarMuestra() then still goes on to the global import.
    return true;
}

}  // namespace

void ImportarFicheroDeTienda() { Marcas.EnlaceCorvane ? importarBalCorvane() : importarConDialogo(); }

void ImportarFicheroSoltado(const QString& ruta) {
    if (!ruta.isEmpty() && !ComprobarPermiso(DerechoImportar)) return;
    if (isPlainFile(ruta)) {
        // The lambda ends before the messages below, and with it both the busy mark and the
        // disabled window.
        const auto resultado = sinPrincipal([&] {
            const SistemaOcupado
                ocupado;  // not over the boxes, which would hold the cycle and its end of day
            return ImportarSoltado(ruta);
        });
        // No result at all means that no configuration matches the file. After that the order is
        // failure, rejected lines, missing format or file; the last two can't meet, as rejections
        // need ImportHecha.
        if (!resultado)
            showMessage(LeerTextoIdioma(Txt::FicheroSinConfiguracion), Icon::Critical);
        else if (resultado->Exito == ImportFallida || resultado->Exito == ImportDatosErroneos)
            avisarFallo();
        else if (!avisarSiRechaza(*resultado))
            avisarSiFalta(resultado->Exito);
    }
    // Reached whatever the import's outcome, but not when the right was refused above.
    asignarPosiciones();
}

void ImportarFicheroGlobal() {
    if (askYesNo(LeerTextoIdioma(Txt::ConfirmarImportarGlobalDat), Icon::Warning, false)) importarGlobal();
}

void ConvertirItems() { convertirItems(FicheroItemsCsv()); }

void ImportarMuestra() {
    // The global import follows only when both files were there and the conversion has run.
    if (convertirItems(besideProgram("qvx-sample.csv"))) importarGlobal();
}
