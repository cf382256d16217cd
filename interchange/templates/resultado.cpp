/*
 * Runs an export's work and turns whatever it throws into a logged line and a message for the
 * user. The work fills the result that it is handed, so files noted before a failure stay there
 * beside it.
 */
#include "interchange/templates/resultado.h"

#include "core/log/log.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "platform/files/textfile.h"

FalloExportacion::FalloExportacion(const Message& aviso, const QString& causa)
    : Failure(aviso.text + " (" + causa + u')'), aviso(aviso), causa(causa) {}

FalloExportacion FalloExportacion::deTipo(const QString& causa) {
    return {{.text = LeerTextoIdioma(Txt::TipoExportacionNoValido), .icon = Icon::Critical, .title = "0"},
            causa};
}

void Exportacion::anotar(const QString& reparo) {
    // Compared as a whole text: the same words are logged once, other figures in them make a new
    // entry.
    if (reparos.contains(reparo)) return;
    EscribirLog(reparo);
    reparos << reparo;
}

Exportacion IntentarExportacion(const QString& nombre, const std::function<void(Exportacion&)>& trabajo) {
    const SistemaOcupado ocupado;
    Exportacion hecha;
    const auto fallar = [&](const Message& aviso, const std::exception& error) {
        EscribirLog("Error al exportar " + nombre + ": " + QString::fromUtf8(error.what()));
        hecha.fallo = aviso;
    };
    try {
        trabajo(hecha);
    } catch (const FalloExportacion& fallo) {
        // This type is a std::exception too, so its handler has to come before the general one, or
        // its own message would be lost.
        fallar(fallo.aviso, fallo);
    } catch (const FileError& error) {
        const Message aviso{LeerTextoIdioma(Txt::FicheroNoCreado) + error.path, Icon::Critical};
        // Built only for its what(), which joins the user's text and the reason in the log.
        fallar(aviso, FalloExportacion(aviso, error.reason));
    } catch (const std::exception& error) {
        fallar({errorText(error), Icon::Critical}, error);
    }
    return hecha;
}

QString PrimeraLineaDe(const QString& ruta) {
    try {
        return readTextLines(ruta).value(0);
    } catch (const FileError& error) {
        throw Failure(error.what());  // no file that was to be written
    }
}
