/*
 * Takes the settings as they were typed, checks and corrects them, stores them and puts them in
 * force. AceptarConfiguracion runs the checks in order; the first Refusal ends it and names the
 * field. Corrections go into its own copy of the request, and takeNumbers turns the typed text
 * into numbers once the checks have passed. Until LeerParametros() at the end, Parametros still
 * holds the old settings, with which the new ones are compared.
 */
#include "admin/settings/aceptar.h"

#include <QRegularExpression>
#include <QTime>
#include <cerrno>

#include "admin/settings/serie.h"
#include "core/settings/ficheroparametros.h"
#include "core/shop/ficheros.h"
#include "core/state/estado.h"
#include "core/state/fatalerror.h"
#include "core/texts/textos.h"
#include "database/articles/precios.h"
#include "database/master/equipos.h"
#include "langqn/txt/settings.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

using Refusal = std::optional<Rechazo>;
using Time = ConfiguracionPedida::Hora;

constexpr int highestSection = 60, highestPort = 65535;
constexpr const char* linkFiles[] = {"master.cfg", "slave.cfg"};  // by EnlaceMaestro::Papel

// For Maestro (0) and Esclavo (1) only: Ninguno is -1 and has no entry.
QString linkFile(int role) { return FicheroTrabajo(linkFiles[role]); }

// The boxes let a point through, whatever the region writes.
std::optional<double> number(const QString& text) {
    // Takes "12", " -3 ", "12." and ".5"; an empty text, "1,5" and "12a" are no numbers.
    static const QRegularExpression decimal(R"(\A *[-+]?(\d+\.?\d*|\.\d+) *\z)");
    return decimal.match(text).hasMatch() ? std::optional(leadingNumber(text)) : std::nullopt;
}

bool isWithin(const QString& text, int lowest, int highest) {
    const std::optional<double> value = number(text);
    return value && *value >= lowest && *value <= highest;
}

// Stricter than number(): "3.5" and "-1" get the first message, since only digits are taken. "61"
// gets the second, and 0 passes.
Refusal checkSection(const QString& section) {
    static const QRegularExpression whole(R"(\A *\d+ *\z)");
    if (!whole.match(section).hasMatch())
        return Rechazo{Rechazo::Seccion, LeerTextoIdioma(Txt::IndiqueMostrador), Icon::Warning};
    if (!isWithin(section, 0, highestSection))
        return Rechazo{Rechazo::Seccion, LeerTextoIdioma(Txt::SeccionDemasiadoAlta), Icon::Warning};
    return {};
}

// Corrects without refusing. It has to run before makeFolders, which takes an empty RutaBackup to
// mean that no folder is wanted.
void tidy(ParametrosTienda& s) {
    // With a pasted blank, none of them would be found.
    for (QString* text : {&s.IpVektaQN, &s.FicheroZerbal, &s.RutaBackup, &s.RutaRedKD40, &s.ExportRuta})
        *text = text->trimmed();
    if (isBlank(s.PatronFicheroTiquets)) s.PatronFicheroTiquets = "BBTTTT";
    s.DiasTotales = qMax(0, s.DiasTotales);
    s.DiasBackup = qMax(0, s.DiasBackup);
    s.ExportRuta = SinBarraFinal(s.ExportRuta.isEmpty() ? Rutas.RutaTrabajo : s.ExportRuta);
    for (QString& name : s.ComandoLibreNombre) name = trimBlanks(name);
    for (QString& line : s.ComandoLibreLinea) line = trimBlanks(line);
}

Refusal checkScreensPort(QString& port) {
    // A port that is blank or no number becomes the default one, here in the request itself, where
    // takeNumbers finds it. A number out of range, such as 80, is refused instead.
    if (!number(port)) port = QString::number(ParametrosTienda().PuertoPantallas);
    if (isWithin(port, 1024, highestPort)) return {};
    return Rechazo{Rechazo::PuertoPantallas, LeerTextoIdioma(Txt::PuertoPantallasNoValido), Icon::Critical};
}

void writeMasterLink(const EnlaceMaestro& link) {
    // With Ninguno neither role fits and both files go. Otherwise the other role's file must go,
    // because LeerEnlaceMaestro takes the first that it finds.
    for (const int role : {EnlaceMaestro::Maestro, EnlaceMaestro::Esclavo}) {
        if (role == link.papel) {
            replaceTextLines(linkFile(role), {link.puertoLocal, link.hostRemoto, link.rutaRemota});
        } else {
            removeFile(linkFile(role));
        }
    }
}

// Of two links on one port, the one that doesn't use it gives way.
Refusal separateSerialPorts(ParametrosTienda& s, bool scalesAreSerial) {
    const int port = DescomponerParametrosSerie(s.SerieWeylo).Puerto;
    if (port < 1 || port > 5 || port != DescomponerParametrosSerie(s.SerieKD40).Puerto) return {};
    const bool concentratorIsSerial = s.KD40EnlaceDirecto && !s.KD40PorTcp;
    // With both on port 2 and only the scales serial, the concentrator's line gets port 3. From 4
    // or 5 the idle one goes to 1. If neither is serial, nothing changes.
    if (scalesAreSerial != concentratorIsSerial) {
        QString& idle = scalesAreSerial ? s.SerieKD40 : s.SerieWeylo;
        idle = CambiarParametrosSerie(idle, {.Puerto = port <= 3 ? port + 1 : 1});
    } else if (scalesAreSerial && s.UsarKD40 && s.UsarWeylo) {
        // Both are serial and in use, so neither can give way.
        return Rechazo{Rechazo::PuertoSerie, LeerTextoIdioma(Txt::PuertoSerieRepetido), Icon::Critical};
    }
    return {};
}

Rechazo ofSocketLink(Rechazo::Campo field, const char* fault) {
    return {field, "Enlace Crandex / " + QString(fault), Icon::Warning};
}

// Without an hour there is none, and without a minute it is the full hour. The socket link takes only both.
Refusal checkTime(const Time& time, bool both, Rechazo::Campo hour, Rechazo::Campo minute) {
    const auto refusal = [both](Rechazo::Campo field, const char* fault) {
        return both ? ofSocketLink(field, fault) : Rechazo{field, fault, Icon::Warning};
    };
    const bool noMinute = isBlank(time.minuto);
    // A blank hour with minute 30 counts as no time without the socket link. With it the hour is
    // refused below, since a blank is no number for isWithin.
    if (isBlank(time.hora) && (noMinute || !both)) return {};
    if (!isWithin(time.hora, 0, 23)) return refusal(hour, "Hora no válida");
    // Hour 8 with a blank minute passes without the socket link and is refused with it.
    if (!isWithin(time.minuto, 0, 59) && (both || !noMinute)) return refusal(minute, "Minuto no válido");
    return {};
}

Refusal checkTimes(const ConfiguracionPedida& asked) {
    const bool both = asked.enlaceSocket;
    if (Refusal refusal = checkTime(asked.cierre, both, Rechazo::HoraCierre, Rechazo::MinutoCierre))
        return refusal;
    return checkTime(asked.recogida, both, Rechazo::HoraRecogida, Rechazo::MinutoRecogida);
}

Refusal checkInterval(ParametrosTienda& s) {
    if (!s.RecepcionContinua) return {};
    // What was understood replaces what was typed, and an empty result is refused. Without
    // continuous reception the interval stays unchecked.
    s.IntervaloRecepcion = IntervaloEntendido(s.IntervaloRecepcion);
    if (!s.IntervaloRecepcion.isEmpty()) return {};
    return Rechazo{Rechazo::Intervalo, (Txt::FaltaAlgunDato + Txt::Intervalo).text(), Icon::Warning};
}

Refusal checkSocketLink(const ConfiguracionPedida& asked) {
    if (!asked.enlaceSocket) return {};
    if (!ValidarMascaraIp(asked.valores.HostSocket))
        return ofSocketLink(Rechazo::Host, "Número IP de Host no válido");
    if (!isWithin(asked.puertoTcp, 0, highestPort))
        return ofSocketLink(Rechazo::PuertoTcp, "Puerto no válido");
    if (!isWithin(asked.puertoUdp, 0, highestPort))
        return ofSocketLink(Rechazo::PuertoUdp, "Puerto no válido");
    return {};
}

Refusal checkSpecialFamily(const ParametrosTienda& s) {
    // Both or neither: the refusal points at the one that is blank.
    if (isBlank(s.FamiliaEspecial) == isBlank(s.EtiquetaEspecial)) return {};
    return Rechazo{isBlank(s.FamiliaEspecial) ? Rechazo::FamiliaEspecial : Rechazo::EtiquetaEspecial,
                   LeerTextoIdioma(Txt::FaltaEtiquetaEspecial)};
}

// They are made here and not when they are needed: the folder of a disk that is missing at night must not be
// made on this one. Only the person knows whether one that has gone since lies there.
Refusal makeFolders(const ParametrosTienda& s) {
    if (s.EnlaceZerbal) makeFolder(besideProgram("exporta"));
    if (s.RutaBackup.isEmpty() || isFolder(s.RutaBackup)) return {};
    // A folder newly entered is made without a question. After a no to the question, the settings
    // are accepted without the folder.
    const bool isNew = s.RutaBackup != Parametros.RutaBackup;
    if (!isNew && !askYesNo(LeerTextoIdioma(Txt::CrearCarpetaCopias).arg(s.RutaBackup), Icon::Warning, false))
        return {};
    if (makeLastFolder(s.RutaBackup)) return {};
    return Rechazo{Rechazo::CarpetaCopias, LeerTextoIdioma(Txt::CarpetaCopiasNoUtilizable), Icon::Critical};
}

std::pair<int, int> hourAndMinute(const Time& time) {
    // No clock shows this time, so QTime finds it invalid, and by that AvisoSinFinDeDia knows that
    // no hour was given.
    constexpr std::pair never(25, 61);
    return isBlank(time.hora) ? never : std::pair(leadingWhole(time.hora), leadingWhole(time.minuto));
}

void takeNumbers(ConfiguracionPedida& asked) {
    ParametrosTienda& s = asked.valores;
    s.PuertoPantallas = leadingWhole(asked.puertoPantallas);
    s.PuertoTcpSocket = leadingWhole(asked.puertoTcp);
    s.PuertoUdpSocket = leadingWhole(asked.puertoUdp);
    std::tie(s.HoraCierre, s.MinutoCierre) = hourAndMinute(asked.cierre);
    std::tie(s.HoraRecogida, s.MinutoRecogida) = hourAndMinute(asked.recogida);
}

// A write-protected file doesn't end the program here: the person can mend that and accept again.
void store(const ParametrosTienda& values) {
    try {
        GuardarParametros(values);
    } catch (const FatalError&) {
        // Any FatalError from the write goes on as a denied access to the settings file.
        throw FileError(Rutas.RutaParametros, qt_error_string(EACCES));
    }
}

}  // namespace

EnlaceMaestro LeerEnlaceMaestro() {
    for (const int role : {EnlaceMaestro::Maestro, EnlaceMaestro::Esclavo}) {
        if (!isPlainFile(linkFile(role))) continue;
        const QStringList lines = readTextLines(linkFile(role));
        // The order is the one in which writeMasterLink writes. For a line that the file lacks,
        // value() gives an empty text.
        return {role, lines.value(0), lines.value(1), lines.value(2)};
    }
    return {};
}

std::optional<Rechazo> AceptarConfiguracion(ConfiguracionPedida pedida) {
    ParametrosTienda& valores = pedida.valores;
    if (Refusal refusal = checkSection(pedida.servidora.seccion)) return refusal;
    tidy(valores);
    if (Refusal refusal = checkScreensPort(pedida.puertoPantallas)) return refusal;
    writeMasterLink(pedida.maestro);
    if (Refusal refusal = separateSerialPorts(valores, pedida.weyloPorSerie)) return refusal;
    if (Refusal refusal = checkSocketLink(pedida)) return refusal;
    if (Refusal refusal = checkTimes(pedida)) return refusal;
    if (Refusal refusal = checkInterval(valores)) return refusal;
    if (Refusal refusal = checkSpecialFamily(valores)) return refusal;
    if (Refusal refusal = makeFolders(valores)) return refusal;
    // Last of the checks, because it may ask the person, who needn't be asked about settings that
    // are refused anyway. The refusal has no text, as the answer was theirs.
    if (!AdmiteServidora(pedida.servidora, pedida.seccionLeida)) return Rechazo{Rechazo::Seccion};
    takeNumbers(pedida);

    // First of all: the settings must not come into force without them.
    if (valores.MonedaEuro != Parametros.MonedaEuro && isPlainFile(Rutas.RutaBaseDatos))
        PasarPreciosALaOtraMoneda();
    // When the counter or the texts go into the database, the function runs inside that
    // transaction, so an exception from writing either file undoes them as well.
    GuardarServidora(pedida.servidora, pedida.seccionLeida, [&] {
        store(valores);
        replaceTextLines(besideProgram("servidoraqn.ini"), {valores.IpVektaQN});
    });
    LeerParametros();
    return {};
}

std::optional<QString> AvisoSinFinDeDia() {
    const ParametrosTienda& s = Parametros;
    const QTime end(s.HoraRecogida, s.MinutoRecogida), closing(s.HoraCierre, s.MinutoCierre);
    if (Estado.ModoServidor || !end.isValid()) return {};
    const QString at = end.toString(u"HH:mm");
    if (!s.RecepcionContinua)
        return LeerTextoIdioma(Txt::FinDeDiaSinRecepcion)
            .arg(at, LeerTextoIdioma(Txt::RecepcionContinuaTiquets));
    // A program that closes after midnight has been there in the evening.
    constexpr int day = 24 * 60 * 60;
    // Seconds from closing to the end of day, across midnight too. Closing 23:30 and end 00:15
    // give -83700 + 86400 = 2700, which brings the warning. Closing 21:00 and end 20:00 give
    // 82800, more than half a day, which counts as an end before closing. No closing time, or the
    // same time, gives 0.
    const int since = closing.isValid() ? (closing.secsTo(end) + day) % day : 0;
    if (since == 0 || since >= day / 2) return {};
    return LeerTextoIdioma(Txt::FinDeDiaTrasCierre).arg(at, closing.toString(u"HH:mm"));
}

QString SinBarraFinal(const QString& carpeta) {
    // Takes one character at most: "datos//" becomes "datos/". The size check keeps "/" itself.
    const bool ends = carpeta.endsWith(u'\\') || (carpeta.endsWith(u'/') && carpeta.size() > 1);
    return ends ? carpeta.chopped(1) : carpeta;
}
