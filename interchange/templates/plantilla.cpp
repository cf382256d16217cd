#include "interchange/templates/plantilla.h"

#include <QDir>
#include <optional>

#include "core/texts/textos.h"
#include "interchange/templates/resultado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

constexpr int ultimaColumna = 99'999;
constexpr QLatin1String extension(".fet");

QString rutaDe(const QString& nombre) { return besideProgram("etc/" + fileName(nombre) + extension); }

bool esNombreDeFichero(const QString& nombre) { return !nombre.isEmpty() && nombre != "." && nombre != ".."; }

int entero(QStringView texto) {
    constexpr double tope = ultimaColumna + 1;
    return int(roundHalfEven(qBound(-tope, leadingNumber(texto), tope)));
}

FalloExportacion noValida(TextId texto, const QString& nombre, const QString& causa) {
    return FalloExportacion({LeerTextoIdioma(texto), Icon::Critical}, rutaDe(nombre) + ": " + causa);
}

// Takes one record off the lines. It may run over several, but ends with one.
std::optional<QStringList> tomarRegistro(QStringList& lineas, int campos) {
    QStringList registro;
    while (registro.size() < campos && !lineas.isEmpty()) {
        const QString linea = lineas.takeFirst().trimmed();
        if (linea.count(u'"') % 2 != 0 || linea.endsWith(u',')) return {};
        registro += readWritten(linea);
    }
    if (registro.size() != campos) return {};
    return registro;
}

// False: it stopped at a record that is none.
bool leerRegistros(QStringList lineas, Plantilla& plantilla) {
    lineas.removeIf([](const QString& linea) { return linea.trimmed().isEmpty(); });
    if (plantilla.llevaSistemas()) {
        const auto sistemas = tomarRegistro(lineas, 3);
        if (!sistemas) return false;
        plantilla.sistemas = {entero(sistemas->at(0)), sistemas->at(1), sistemas->at(2)};
    }
    while (!lineas.isEmpty()) {
        const auto campos = tomarRegistro(lineas, 4);
        if (!campos) return false;
        const ElementoPlantilla elemento{entero(campos->at(0)), entero(campos->at(1)), campos->at(2),
                                         campos->at(3)};
        if (qAbs(elemento.inicio) > ultimaColumna || qAbs(elemento.fin) > ultimaColumna) return false;
        plantilla.elementos.append(elemento);
    }
    return true;
}

}  // namespace

int ElementoPlantilla::codigo() const { return entero(QStringView(rotulo).left(3)); }

PlantillaAbierta AbrirPlantilla(const QString& nombre) {
    Plantilla plantilla{.nombre = fileName(nombre)};
    if (!esNombreDeFichero(plantilla.nombre))
        throw noValida(Txt::FicheroExportacionNoValido, nombre, "no es un nombre de fichero");
    QStringList lineas;
    try {
        lineas = readTextLines(rutaDe(nombre));
    } catch (const FileError& error) {
        throw noValida(Txt::FicheroExportacionNoValido, nombre, error.reason);
    }

    const QString primera = lineas.isEmpty() ? QString() : lineas.takeFirst();
    const int tipo = primera.section(u'+', 0, 0).toInt();
    if (tipo < int(TipoPlantilla::Articulos) || tipo > int(TipoPlantilla::Horario))
        throw FalloExportacion::deTipo(rutaDe(nombre) + ": tipo \"" + primera.left(20) + u'"');
    plantilla.tipo = TipoPlantilla(tipo);
    plantilla.conTienda = primera.contains(u'+');

    if (plantilla.tipo == TipoPlantilla::CabLin) {
        plantilla.cabecera = lineas.value(0);
        plantilla.lineas = lineas.value(1);
        return {plantilla, lineas.size() >= 2};
    }
    const bool entera = leerRegistros(lineas, plantilla);
    return {plantilla, entera};
}

Plantilla LeerPlantillaFet(const QString& nombre) {
    auto [plantilla, entera] = AbrirPlantilla(nombre);
    if (!entera)
        throw noValida(plantilla.tipo == TipoPlantilla::CabLin ? Txt::FicheroCombinadoNoValido
                                                               : Txt::FicheroExportacionNoValido,
                       nombre, "registro incompleto o erróneo");
    // The editor stores none like it; its tickets would count as exported for a blank line.
    if (plantilla.tipo != TipoPlantilla::CabLin && plantilla.elementos.isEmpty())
        throw noValida(Txt::FicheroExportacionNoValido, nombre, "no tiene elementos");
    OrdenarElementos(plantilla.elementos);
    return plantilla;
}

void GuardarPlantilla(const Plantilla& plantilla) {
    QStringList lineas{QString::number(int(plantilla.tipo)) + (plantilla.conTienda ? "+" : "")};
    if (plantilla.tipo == TipoPlantilla::CabLin) lineas << plantilla.cabecera << plantilla.lineas;
    if (const SistemasPlantilla& sistemas = plantilla.sistemas; plantilla.llevaSistemas())
        lineas << QStringList{QString::number(sistemas.valor), writtenText(sistemas.codigoSorbele),
                              writtenText(sistemas.codigoKD40)}
                      .join(u',');
    for (const ElementoPlantilla& elemento : plantilla.elementos)
        lineas << QStringList{writtenText(QString::number(elemento.inicio)),
                              writtenText(QString::number(elemento.fin)), writtenText(elemento.rotulo),
                              writtenText(elemento.extra)}
                      .join(u',');
    makeFolder(besideProgram("etc"));
    replaceTextLines(rutaDe(plantilla.nombre), lineas);
}

bool ExistePlantilla(const QString& nombre) { return isPlainFile(rutaDe(nombre)); }

bool EsNombreDePlantilla(const QString& nombre) {
    return esNombreDeFichero(nombre) && fileName(nombre) == nombre && !nombre.contains(u':');
}

QStringList NombresDePlantillas() {
    QStringList nombres =
        QDir(besideProgram("etc")).entryList({u'*' + extension}, QDir::Files, QDir::Name | QDir::IgnoreCase);
    for (QString& nombre : nombres) nombre.chop(extension.size());
    return nombres;
}

// By exchange: where two elements start alike, this decides their order in files that others already read.
void OrdenarElementos(QList<ElementoPlantilla>& elementos) {
    for (qsizetype j = 0; j < elementos.size(); ++j)
        for (qsizetype k = j + 1; k < elementos.size(); ++k)
            if (elementos[k].inicio < elementos[j].inicio) elementos.swapItemsAt(j, k);
}
