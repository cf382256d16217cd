#include <QFile>
#include <QRegularExpression>

#include "core/log/intentar.h"
#include "core/log/log.h"
#include "core/settings/ficheroparametros.h"
#include "core/settings/integridad.h"
#include "core/settings/lineas.h"
#include "core/state/estado.h"
#include "core/state/fatalerror.h"
#include "core/state/temporizadores.h"
#include "core/texts/textos.h"
#include "platform/data/error.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

constexpr int furtherLines = 6;  // the first one, which is no setting, and those of a newer version
constexpr int cycleTick = 60000, watchTick = 10000;

[[noreturn]] void refuse(const QString& reason = {}) {
    if (!reason.isEmpty()) EscribirLog(LeerTextoIdioma(Txt::ConfiguracionDanada) + " (" + reason + ')');
    throw FatalError(LeerTextoIdioma(Txt::ConfiguracionDanada));
}

// The file as it was read, and what is still to be mended in it.
struct Reading {
    QStringList values;
    ParametrosTienda settings = Parametros;
    bool rewrite = false;

    int count() const { return int(values.size()); }
};

void readLanguage(Reading& file) {
    const QString value = file.values.value(1);
    file.settings.IdiomaActual = CodigoIdioma(value).value_or(file.settings.IdiomaActual);
    if (!regionalNumber(value)) file.rewrite = true;
}

void readLines(Reading& file) {
    int place = 0;
    for (const LineaParametros& line : LineasParametros())
        if (++place; !LeerValor(line, file.settings, file.values.value(place)))
            refuse("line " + QString::number(place + 1) + ", " + line.etiqueta);
}

void readDevice(ParametrosTienda& settings) {
    settings.PB300Presente = hasMarker("pb300.ini");
    if (!settings.PB300Presente) return;
    QStringList lines;
    try {
        lines = readTextLines(besideProgram("pb300.ini"));
    } catch (const FileError&) {
        // Unreadable counts as empty.
    }
    const QString first = lines.value(0), second = lines.value(1);
    settings.PB300Valor1 = first.size() < 2 ? 3 : leadingWhole(first);
    settings.PB300Valor2 = second.size() < 2 ? 0 : leadingWhole(second);
}

// A switch that older versions kept as a file of its own.
bool takeMarker(const char* name) {
    if (!hasMarker(name)) return false;
    QFile::remove(resolvePath(besideProgram(name)));
    return true;
}

// What files of older versions hold elsewhere or not at all.
void migrate(Reading& file) {
    ParametrosTienda& s = file.settings;
    if (file.count() == 117 || file.count() == 118) {
        s.KD40CuatroLineas = s.UsarZemoNet;
        s.UsarZemoNet = false;
    }
    if (file.count() <= 140) {
        s.OrbelNuevoProtocolo = hasMarker("orbel.new");
        s.Orbel9600 = takeMarker("zemo9600.txt");
        s.Orbel19200 = takeMarker("zemo19200.txt");
    }
    if (file.values.value(146).isEmpty()) file.rewrite = true;
    if (s.DiasTotales == 0 && hasMarker("upper.txt")) {
        s.DiasTotales = 5;
        file.rewrite = true;
    }
}

// The name of a single file for all tickets, which there is no longer, had taken the pattern's place.
void dropSingleFile(ParametrosTienda& s) {
    static const QRegularExpression pattern("^[BSYTXCV]*$", QRegularExpression::CaseInsensitiveOption);
    const QString name = trimBlanks(s.NombreFicheroUnico).section(u'.', 0, 0);
    if (name.compare(s.PatronFicheroTiquets, Qt::CaseInsensitive) == 0 && !pattern.match(name).hasMatch())
        s.PatronFicheroTiquets = "BBTTTT";
}

void deriveSettings(ParametrosTienda& s) {
    dropSingleFile(s);
    s.NombreEmpresa.replace("||", "\r\n");
    s.UsarEtikor = "0";
    s.TipoZemoNet = true;
    s.FamiliasFijas = true;
    s.FactorConversion = 1;
    s.IntervaloRecepcion = s.RecepcionContinua ? IntervaloEntendido(s.IntervaloRecepcion) : QString();
    if (s.RecepcionContinua && s.IntervaloRecepcion.isEmpty()) s.IntervaloRecepcion = IntervaloUsual;
    if (s.UsarJ4J5 || s.KD40PorTcp) s.KD40EnlaceDirecto = true;
    if (isBlank(s.ExportRuta)) s.ExportRuta = Rutas.RutaTrabajo;
    if (s.ModemPuerto < 0 || s.ModemPuerto > 4) s.ModemPuerto = 1;
    if (s.ModemVelocidad < 0 || s.ModemVelocidad > 4) s.ModemVelocidad = 1;
    if (s.ModemTelefono.size() > 50) s.ModemTelefono.clear();
    s.Reintentos = qMax(3, s.Reintentos);
    s.IpBalanzaActual = s.IpVektaQN;
    s.PuertoTcpIp = QString::number(s.PuertoVektaQN);
    if (Estado.ModoServidor) s.EnlaceZerbal = false;
}

void setTimers() {
    const ParametrosTienda& s = Parametros;
    // The cycle's timer is switched on by the main window.
    const int tick = s.IntervaloRecepcion.endsWith(u"sec") ? 1000 : cycleTick;
    Temporizadores.timetqt.Ajustar(s.RecepcionContinua && Temporizadores.timetqt.Activo(),
                                   s.RecepcionContinua ? tick : 0);
    if (s.RecepcionContinua) Estado.ContadorCiclo = 1;
    const bool closes = s.HoraCierre < 24 && s.MinutoCierre < 60;
    const bool collects = s.HoraRecogida < 24 && s.MinutoRecogida < 60;
    if (!Estado.ModoServidor) {
        Temporizadores.TmrCierre.Ajustar(closes || s.EnlaceZerbal, watchTick);
        Temporizadores.TmrGranTotal.Ajustar(collects || s.EnlaceZerbal, watchTick);
    }
}

// Orders left by the shop's system before this start are void.
void prepareOrderFolder() {
    const QString folder = besideProgram("asorden");
    IntentarConFicheros([&] {
        makeFolder(folder);
        removeFile(folder + "/off.ord");
        removeFile(folder + "/gtotal.ord");
    });
}

// The ticket files go there.
void prepareTicketFolder() {
    IntentarConFicheros([&] { makeFolder(besideProgram("exporta")); });
}

void loadDefaults() {
    ParametrosTienda defaults;
    defaults.ExportRuta = Rutas.RutaTrabajo;
    defaults.IpVektaQN = Parametros.IpVektaQN;
    defaults.PuertoVektaQN = Parametros.PuertoVektaQN;
    defaults.IpBalanzaActual = Parametros.IpBalanzaActual;
    defaults.ClaveBalanza = Parametros.ClaveBalanza;
    if (Estado.ModoMultitienda) defaults.IdiomaActual = Parametros.IdiomaActual;  // the launcher's
    Parametros = defaults;
    Temporizadores.timetqt.Ajustar(false, 0);
}

void loadTexts() {
    try {
        CargarTextosIdioma();
    } catch (const DatabaseError& error) {
        EscribirLog("Textos de idioma " + QString::number(Parametros.IdiomaActual) + ": " +
                    error.description);
    }
}

// The launcher of several shops gives all of them the same form of export.
void LeerParametrosMultitienda() {
    const QString path = besideProgram("tesselmulti.ini");
    if (!isPlainFile(path)) return;
    const QStringList values = LeerValores(path);
    if (values.size() < 9) refuse("tesselmulti.ini");
    int item = 3;
    for (int place : {78, 79, 80, 81, 82, 84}) {
        LineaParametros line = LineasParametros()[place - 1];
        if (item >= 7) line.lectura = Lectura::Logica;
        if (!LeerValor(line, Parametros, values[item])) refuse(u"tesselmulti.ini, line %1"_qs.arg(item + 1));
        ++item;
    }
}

}  // namespace

std::optional<int> CodigoIdioma(const QString& valor) {
    if (const auto number = regionalNumber(valor)) return int(*number);
    const qsizetype place = QStringList{"Spanish", "English", "French", "German"}.indexOf(valor);
    return place < 0 ? std::optional<int>() : int(place) * 1000;
}

void LeerParametros() {
    Estado.ModoServidor = !findProgram(besideProgram("tesselserver.exe")).isEmpty();
    bool rewrite = false;
    if (!isPlainFile(Rutas.RutaParametros)) {
        loadDefaults();
    } else {
        Reading file;
        try {
            file.values = LeerValores(Rutas.RutaParametros);
        } catch (const FileError& error) {
            refuse(error.what());
        }
        if (file.count() > std::ssize(LineasParametros()) + furtherLines) refuse("too many lines");
        const Integridad integrity = ComprobarIntegridad(file.values.value(0));
        if (integrity == Integridad::NoEsNumero) refuse("line 1");
        if (integrity == Integridad::Falsa) refuse();
        file.settings.UsuariosActivos = integrity == Integridad::ConUsuarios;
        if (!Estado.ModoMultitienda) readLanguage(file);
        readLines(file);
        readDevice(file.settings);
        migrate(file);
        deriveSettings(file.settings);
        Parametros = file.settings;
        rewrite = file.rewrite;
        setTimers();
        if (Parametros.EnlaceZerbal) {
            prepareOrderFolder();
            prepareTicketFolder();
        }
    }
    if (!Estado.ModoMultitienda) loadTexts();
    if (rewrite) GuardarParametros();
    LeerParametrosMultitienda();
    Parametros.VacunoVersionD = true;  // whatever the file says, which keeps it until the next accept
}
