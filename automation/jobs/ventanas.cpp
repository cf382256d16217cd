/*
 * Opens editors for a job and waits until the user closes them. The work goes through `editarEn`,
 * which the templates of the header also call, and which turns an unknown window into a Failure.
 * While a window or a question is open, a ConUsuario object marks that a person is there.
 */
#include "automation/jobs/ventanas.h"

#include <QScopedValueRollback>

#include "automation/jobs/puertas.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "interchange/host/anfitrion.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/failure.h"

namespace {

struct ConUsuario {
    const EsperaAlUsuario espera;
    const AttendanceScope persona{Attendance::Person};
    // The former value comes back when the object goes, even after an exception. Nested use is
    // harmless, as the inner object just restores false.
    const QScopedValueRollback<bool> nadieEspera{Estado.TrabajoSinTerminar, false};
};

}  // namespace

void quitarMarcaDeMarcha(const Encargo& encargo) {
    if (encargo.deComando) removeFile(besideProgram("tesselrun.txt"));
}

void editarEn(const char* ventana) {
    const ConUsuario usuario;
    if (!PuertasTrabajo.EditarEn(ventana)) throw Failure(ventana + QString(": no hay tal ventana"));
}

void editarTeclas(Encargo&) { editarEn(hasMarker("test.tst") ? "FrmOrdTec" : "FrmTeclas2T"); }

void elegirEditorDeBarras(Encargo&) {
    constexpr const char* editores[] = {"FrmCodBar14", "FrmCodBar8", "FrmCodBar128", "FrmSelBarras"};
    const ConUsuario usuario;
    const QString respuesta = askText(
        {"Tipo Código de Barras",
         "Selecionar:\r\n (1) Ean13\r\n (2) Ean8\r\n (3) Code128\r\n (4) Seleccionar Tipo Activo.", "1"});
    // An empty answer counts as Ean13. "3" gives place 2, FrmCodBar128; an answer outside the list
    // gives -1 and opens nothing.
    const qsizetype lugar = respuesta.isEmpty() ? 0 : QStringList{"1", "2", "3", "4"}.indexOf(respuesta);
    if (lugar >= 0) editarEn(editores[lugar]);
}

void editarFormatosImport(Encargo&) {
    if (!Areas.HayPrincipal) throw Failure("configurator: no hay pantalla");
    const ConUsuario usuario;
    ConfigurarImportacion();
}
