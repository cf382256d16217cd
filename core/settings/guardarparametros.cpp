#include <QFileInfo>

#include "core/settings/ficheroparametros.h"
#include "core/settings/integridad.h"
#include "core/settings/lineas.h"
#include "core/state/estado.h"
#include "core/state/fatalerror.h"
#include "platform/files/pathlines.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

namespace {

void ComprobarSoloLectura(const QString& path) {
    const QFileInfo file(resolvePath(path));
    const bool writable = file.isWritable() && (file.permissions() & QFile::WriteOwner);
    if (!file.exists() || writable) return;
    throw FatalError("File called : " + path + " has read-only permissions.Incorrect configuration.STOP",
                     {.exit = FatalError::Exit::InOrder});
}

QString printed(int number) { return ' ' + QString::number(number) + ' '; }

// What the file holds where it differs from the settings in use.
void prepare(ParametrosTienda& s) {
    s.NombreEmpresa.replace("\r\n", "||").replace(u'\n', "||");
    if (!s.RecepcionContinua) s.IntervaloRecepcion.clear();
    if (s.KD40PorTcp) s.KD40EnlaceDirecto = false;
    s.TiquetsFicheroUnico = false;
    // Blank means the work folder too, whatever letters its name has.
    if (s.ExportRuta == Rutas.RutaTrabajo && !fitsCodePage(s.ExportRuta)) s.ExportRuta.clear();
    const auto never = [](int& hour, int& minute) {
        if (hour < 24 && minute < 60) return;
        hour = 25;
        minute = 61;
    };
    never(s.HoraCierre, s.MinutoCierre);
    never(s.HoraRecogida, s.MinutoRecogida);
}

}  // namespace

void GuardarParametros(ParametrosTienda valores) {
    ComprobarSoloLectura(Rutas.RutaParametros);
    prepare(valores);
    QStringList lines = {writtenText(LineaIntegridad(valores.UsuariosActivos)) +
                         ",\"NEVER EDIT NOR REMOVE THIS LINE\""};
    for (const LineaParametros& line : LineasParametros())
        lines.append(EscribirValor(line, valores) + u',' + writtenText(line.etiqueta));
    replaceTextLines(Rutas.RutaParametros, lines);

    // For programs of others.
    replaceTextLines(besideProgram("inftot.ini"),
                     {printed(valores.KD40BorrarTotales), printed(valores.KD40BorrarEtiDat)});
    replaceTextLines(folderOf(Rutas.RutaParametros) + "/ser.cfg",
                     {valores.IpVektaQN, printed(valores.SubseccionesFijas)});
    Parametros.IpBalanzaActual = valores.IpVektaQN;
    Parametros.PuertoTcpIp = QString::number(valores.PuertoVektaQN);
}
