/*
 * Takes in the article file that a shop's system leaves as `Bal_Corvane.txt`. tomar() renames it,
 * ConvertirBalCorvane() turns its lines into the records of `global.dat`, and ImportarGlobalDat()
 * imports these. The renamed file is removed only after a completed import, so an interrupted one
 * starts again from it. ImportarBalCorvane() goes through this at most twice per call.
 */
#include "interchange/systems/balcorvane.h"

#include <QRegularExpression>
#include <cerrno>
#include <cstdio>

#include "core/convert/conversiones.h"
#include "core/shop/escritor.h"
#include "core/shop/lotes.h"
#include "core/state/estado.h"
#include "interchange/exchange/articulo.h"
#include "platform/doors/doors.h"
#include "platform/files/filestamp.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/records.h"

namespace {

const QString nombre = "Bal_Corvane.txt";

// The values are the places of the fields between the "#" of a line, so the order matters. Only
// Texto may be missing.
enum CampoBal {
    Codigo,
    Tecla,
    Operacion,
    Plu,
    Nombre,
    Precio,
    Venta,
    Cifras,
    Dias,
    Mostrador,
    Familia,
    Texto
};

QStringList registrosDe(QString linea) {
    static const QRegularExpression entreComillas("^ *\"(.*)\" *$");
    QStringList campos = linea.remove(u'\t').split(u'#');
    // Takes off the quotes and the blanks around them; a field without quotes stays as it is.
    campos.replaceInStrings(entreComillas, "\\1");
    // Familia is place 10, so a line needs at least 11 fields.
    if (campos.size() <= Familia) throw LineaErronea("faltan campos");
    const bool baja = campos[Operacion] == u"B";
    RegArticulo articulo;
    articulo.codigo = EnteroDe(campos[Codigo]);
    articulo.codi_ident = EnteroDe(campos[Mostrador]);
    articulo.plu = EnteroDe(campos[Plu]);
    articulo.codi_fam = EnteroDe(campos[Familia]);
    articulo.precio = (baja ? EnteroDe(campos[Precio]) : CentimosDe(campos[Precio])) / UnidadesPorMoneda();
    articulo.por_unidades = campos[Venta] != u"1";
    PonerCaducidad(articulo, campos[Dias]);
    articulo.des_plu[0] = campos[Nombre];

    // "B" gives 1 whatever the key is; any other operation gives 2 with the key "0", and 0
    // otherwise.
    const QChar accion = baja ? u'1' : campos[Tecla] == u"0" ? u'2' : u'0';
    QStringList registros{LineaCortaDeArticulo(articulo, accion)};
    // The second record is made only for exactly 12 fields.
    if (campos.size() == Texto + 1)
        registros.append(LineaDeTextoLargo(articulo.codigo, trimBlanks(campos[Texto])));
    return registros;
}

// In the folder of the incoming file, because a rename can't cross file systems.
QString ficheroTomado() { return resolvePath(folderOf(FicheroBalCorvane()), "Bal_Corvane.tomado"); }

// One that was taken before goes first.
bool hayFichero() {
    const QString entrada = FicheroBalCorvane();
    return isPlainFile(ficheroTomado()) || (isPlainFile(entrada) && TerminadoDeEscribir(entrada));
}

// False: there is nothing to take.
bool tomar() {
    const QString entrada = FicheroBalCorvane(), tomado = ficheroTomado();
    if (!hayFichero()) return false;
    // The new file waits: renaming it now would replace the taken one before its import is
    // completed.
    if (isPlainFile(tomado)) return true;
    if (std::rename(QFile::encodeName(entrada).constData(), QFile::encodeName(tomado).constData()) != 0)
        throw FileError(entrada, qt_error_string(errno));
    // The shop's system may be writing its last lines.
    pumpFor(200);
    return true;
}

bool importado(ResultadoGlobalDat resultado) {
    return resultado == ResultadoGlobalDat::Hecho || resultado == ResultadoGlobalDat::ConRechazos;
}

ResultadoGlobalDat importarUno() {
    std::optional<WaitNotice> espera(std::in_place, "Tratar fichero: " + nombre, "Espere unos instantes ...");
    if (!tomar()) return ResultadoGlobalDat::SinFichero;
    const QString tomado = ficheroTomado();
    // Stamped before the conversion copies it, so that lines added from here on show in the
    // comparison below.
    const FileStamp leido(tomado);
    const Convertido conversion = ConvertirBalCorvane();
    espera.reset();
    const ResultadoGlobalDat resultado = ImportarGlobalDat();
    // Whatever went wrong, the taken file stays, and the next call begins with it.
    if (!importado(resultado)) return ResultadoGlobalDat::Interrumpido;
    if (isUntouched(tomado, leido)) removeFile(tomado);  // else it has grown, and is read again
    // Lines refused in the conversion would otherwise be hidden by an import that went well.
    return conversion == Convertido::ConRechazos ? ResultadoGlobalDat::ConRechazos : resultado;
}

}  // namespace

QString FicheroBalCorvane() {
    const QString indice = besideProgram("pluasc.dir");
    // A missing `pluasc.dir` is made with the program's folder. An empty first line means that
    // folder too.
    if (!isPlainFile(indice)) replaceTextLines(indice, {programFolder() + u'\\'});
    const QString carpeta = trimBlanks(readTextLines(indice).value(0));
    return carpeta.isEmpty() ? besideProgram(nombre) : resolvePath(carpeta, nombre);
}

Convertido ConvertirBalCorvane() {
    if (!tomar()) return Convertido::SinFichero;
    const QString copia = besideProgram("galvix.TXT");
    // The conversion reads a copy, so lines that arrive meanwhile can't get into it halfway.
    copyFile(ficheroTomado(), copia);
    return ConvertirAGlobalDat(nombre, readTextLines(copia), registrosDe);
}

ResultadoGlobalDat ImportarBalCorvane(ImportaBalCorvane quien) {
    const SistemaOcupado ocupado;
    ResultadoGlobalDat resultado = ResultadoGlobalDat::SinFichero;
    if (!TerminadoDeEscribir(besideProgram("global.dat"))) return resultado;  // a conversion would replace it
    // Before a conversion replaces it. Beside a file that was taken, it was made of that one.
    if (quien == ImportaBalCorvane::Ciclo && hasMarker("global.dat") && !isPlainFile(ficheroTomado()))
        resultado = ImportarGlobalDat();
    // The first may be the one of an earlier run.
    for (int vez = 0; vez < 2 && resultado != ResultadoGlobalDat::Interrumpido; ++vez) {
        if (!hayFichero()) break;
        // Only the result of a completed import is compared with the next; the SinFichero of the
        // start is simply replaced.
        resultado = importado(resultado) ? std::max(resultado, importarUno()) : importarUno();
    }
    // After an interruption `global.dat` stays. The next cycle imports it first, unless a taken
    // file lies there, from which it is made anew.
    if (quien == ImportaBalCorvane::Ciclo && importado(resultado)) removeFile(besideProgram("global.dat"));
    return resultado;
}
