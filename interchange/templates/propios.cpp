#include "interchange/templates/propios.h"

#include <QDir>
#include <QRegularExpression>
#include <algorithm>

#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "database/archive/historico.h"
#include "langqn/txt/export.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

// clang-format off
// Beside the program, in small letters. A program's name stands for "name.exe" too.
constexpr const char* delPrograma[] = {
    "tesselqn", "ortalin", "dupliva", "rondvela", "zip", "unzip", "tessel", "tesselmulti", "tesselserver",
    "tesplugin", "service", "vendrapix", "corbix", "pellor", "bnvqrt", "xzlt100", "xzlt200", "dovrak1", "dovrak2",
    "libcore.so", "libfeedvane.so", "libforms.so", "libground.so",
    "end_day.bat", "machaca.bat", "memoria.vbe",
    "tiendas.mdb", "fich.mdb", "langqn/langvekta.mdb", "dirtmpvekta/tmp.mdb", "dirtmpvekta/transfer.mdb",
    "tesselmulti.ini", "servidoraqn.ini", "cmdlinevekta.cfg", "end_day.ini", "exp_hist.ini", "inftot.ini",
    "pb300.ini", "fiscal.cfg", "paymethods.cfg", "etc/preferencias.ini", "etc/autoplugin.prog",
    "pass.sec", "etc/cuentas.ini", "getputfileftp.dat", "etc/clavebalanza.txt", "etc/clavesssh.txt",
    "multistart.ord", "multiimp.ord", "ortalin.tmp", "master.cfg", "slave.cfg", "ht.txt",
    "logtessel.txt", "logtessel.old.gz", "tesselqn.lock",
};
// clang-format on

// In the folder of each shop, which is the program's own where there is but one.
constexpr const char* deTienda[] = {
    "dbasevekta.mdb", "new.dbasevekta.mdb", "tesselqn.ini", "tienda.cfg", "ser.cfg",
    "dns.txt",        "pendientes.txt"};

// Both as they really are.
bool esCarpeta(const QString& carpeta, const QString& otra) {
    return carpeta == QDir(resolvePath(otra)).canonicalPath();
}

// Whether it is a shop's own folder or the one of that name in it. Each may lie on another disk.
bool esDeTienda(const QString& carpeta, const QString& nombre = {}) {
    QStringList tiendas{programFolder(), folderOf(Rutas.RutaBaseDatos)};
    for (const QString& numerada : QDir(programFolder()).entryList({"t[0-9][0-9]*"}, QDir::Dirs))
        tiendas += besideProgram(numerada);
    return std::ranges::any_of(
        tiendas, [&](const QString& tienda) { return esCarpeta(carpeta, tienda + u'/' + nombre); });
}

// A database's journal and its lock count as the database, and so does a shop that a restored backup has
// replaced: "dbasevekta-1.mdb".
QString sinAcompanante(QString nombre) {
    static const QRegularExpression numero("(?<=^dbasevekta)-[0-9]+");
    if (nombre.endsWith(u"-journal")) nombre.chop(8);
    if (nombre.endsWith(u".ldb")) nombre.replace(nombre.size() - 4, 4, ".mdb");
    if (nombre.endsWith(u".exe")) nombre.chop(4);
    return nombre.remove(numero);
}

}  // namespace

bool EsDelPrograma(const QString& ruta) {
    const QString encontrada = resolvePath(ruta), nombre = sinAcompanante(fileName(encontrada).toLower());
    const QString carpeta = QDir(folderOf(encontrada)).canonicalPath();
    if (carpeta.isEmpty()) return false;
    for (const QString propio : delPrograma)
        if (nombre == fileName(propio) && esCarpeta(carpeta, programFolder() + u'/' + folderOf(propio)))
            return true;
    for (const QString& abierto : {Rutas.RutaBaseDatos, Rutas.RutaParametros})
        if (nombre == fileName(abierto).toLower() && esCarpeta(carpeta, folderOf(abierto))) return true;
    if (std::ranges::find(deTienda, nombre) != std::end(deTienda)) return esDeTienda(carpeta);
    return MesDelFichero(nombre).isValid() && esDeTienda(carpeta, "S");
}

void ExigirAjeno(const QString& ruta) {
    if (EsDelPrograma(ruta)) throw FileError(ruta, LeerTextoIdioma(Txt::FicheroDelPrograma));
}
