#include "auxiliary/backup/copias.h"

#include <QDir>
#include <QRegularExpression>
#include <list>

#include "auxiliary/backup/archivador.h"
#include "auxiliary/backup/taller.h"
#include "core/texts/textos.h"
#include "langqn/txt/listings.h"
#include "platform/data/database.h"
#include "platform/data/filecare.h"
#include "platform/doors/doors.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/link/archive.h"
#include "platform/text/records.h"
#include "scale/send/enviar.h"

namespace {

constexpr char base[] = "/dbasevekta.mdb", parametros[] = "/tesselqn.ini", descripcion[] = "/tienda.cfg";
constexpr int ultimaTienda = 255;

QDir carpetaBackup() { return QDir(resolvePath(Auxiliar.CarpetaBackup)); }

void exigirSana(const QString& fichero) {
    QString defecto = databaseFault(fichero);
    if (defecto.isEmpty() && Database::open(fichero, true).tables().isEmpty())
        defecto = "the database is empty";
    if (!defecto.isEmpty()) throw DatabaseError(DatabaseError::Damaged, defecto);
}

ResultadoTienda intentar(const std::function<ResultadoTienda(const Turno&)>& trabajo) {
    try {
        return trabajo(Turno());
    } catch (const Failure& error) {
        return {Salida::Fallo, errorText(error)};
    }
}

ResultadoTienda copiar(const Turno& turno, const QString& carpeta, QDate dia) {
    const Taller ficheros(turno, besideProgram("dirtmpvekta"));
    makeFolder(ficheros.ruta(carpeta));
    const bool descrita = isPlainFile(besideProgram(carpeta + descripcion));
    QStringList entradas = {carpeta + parametros, carpeta + base};
    if (descrita) entradas.append(carpeta + descripcion);
    for (const QString& entrada : entradas)
        (entrada.endsWith(base) ? copyDatabase : CopiarFichero)(besideProgram(entrada),
                                                                ficheros.ruta(entrada));
    // A ruined shop must not take the place of the day's good copy.
    exigirSana(ficheros.ruta(carpeta + base));

    const Taller archivo(turno, carpetaBackup().absolutePath());
    const QString nombre = u"backup_%1.zip"_qs.arg(dia.toString("yyMMdd"));
    const QString delDia = resolvePath(carpetaBackup().absolutePath(), nombre), nuevo = archivo.ruta(nombre);
    if (isPlainFile(delDia)) CopiarFichero(delDia, nuevo);
    Archivar(nuevo, ficheros.ruta(), entradas);
    Colocar(nuevo, delDia);
    if (!descrita) return {Salida::SinDescripcion, LeerTextoIdioma(Txt::TiendaSinDescripcion)};
    return {};
}

void olvidarLoEnviado(const QString& fichero) {
    try {
        OlvidarEnviado(fichero);
    } catch (const DatabaseError& error) {
        if (error.number != DatabaseError::NoTable && error.number != DatabaseError::UnknownColumn) throw;
        writeLog("An older copy keeps its marks of what was sent: " + error.description);
    }
}

ResultadoTienda restaurar(const Turno& turno, const QString& zip, const QString& carpeta) {
    const Taller taller(turno, besideProgram(carpeta));
    const QString nuevaBase = Extraer(zip, taller.ruta(), carpeta + base);
    exigirSana(nuevaBase);
    olvidarLoEnviado(nuevaBase);
    QMap<QString, QString> textos = {{parametros, Extraer(zip, taller.ruta(), carpeta + parametros)}};
    ResultadoTienda resultado;
    try {
        textos[descripcion] = Extraer(zip, taller.ruta(), carpeta + descripcion);
    } catch (const ArchiveError& error) {
        writeLog(error.what());
        resultado = {Salida::SinDescripcion, LeerTextoIdioma(Txt::TiendaSinDescripcion)};
    }
    // After the database only renames are left, which need no room.
    std::list<FileWriter> nuevos;
    for (const auto& [nombre, fichero] : textos.asKeyValueRange()) {
        FileWriter& nuevo = nuevos.emplace_back(besideProgram(carpeta + nombre));
        nuevo.write(readFile(fichero));
        nuevo.flush();
    }
    replaceDatabase(nuevaBase, besideProgram(carpeta + base), Former::Stays);
    for (FileWriter& nuevo : nuevos) nuevo.commit();
    return resultado;
}

}  // namespace

bool PrepararCarpetaBackup() { return makeLastFolder(Auxiliar.CarpetaBackup); }

QStringList CopiasDeTiendas() {
    const QRegularExpression copia(R"(^backup.[0-9]{6}\.zip$)", QRegularExpression::CaseInsensitiveOption);
    return carpetaBackup().entryList(QDir::Files, QDir::Name | QDir::IgnoreCase).filter(copia);
}

QList<int> TiendasDeCopia(const QString& copia) {
    const QStringList lineas = ListarArchivo(carpetaBackup().absoluteFilePath(copia));
    QList<int> tiendas;
    for (int tienda = 1; tienda <= ultimaTienda; ++tienda) {
        const auto tiene = [&](const char* fichero) {
            return !lineas.filter(u"t%1%2"_qs.arg(digits(tienda, 2), fichero), Qt::CaseInsensitive).isEmpty();
        };
        if (tiene(base) && tiene(parametros)) tiendas.append(tienda);
    }
    return tiendas;
}

QStringList CarpetasDeTiendas() {
    QStringList carpetas = QDir(programFolder())
                               .entryList(QDir::Dirs, QDir::Name | QDir::IgnoreCase)
                               .filter(QRegularExpression("[0-9]{2}$"));
    carpetas.removeIf([](const QString& carpeta) {
        return !isPlainFile(besideProgram(carpeta + base)) ||
               !isPlainFile(besideProgram(carpeta + parametros));
    });
    return carpetas;
}

ResultadoTienda CopiarTienda(const QString& carpeta, QDate dia) {
    return intentar([&](const Turno& turno) { return copiar(turno, carpeta, dia); });
}

ResultadoTienda RestaurarTienda(const QString& copia, int tienda) {
    return intentar([&](const Turno& turno) {
        return restaurar(turno, carpetaBackup().absoluteFilePath(copia), u't' + digits(tienda, 2));
    });
}
