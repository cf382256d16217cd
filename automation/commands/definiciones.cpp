/*
 * Turns a command line such as "/05U" into a definition that says what to run. The line is cut to
 * its option word, a two-digit shop number is widened to three, and the word is compared in list
 * order with options widened the same way. The definition found then reads the shop and the import
 * files out of its own texts. Definitions come from a text file of three lines each, or from the
 * built-in table when that gives none. The four tests at the end look at fixed places in the raw
 * line and use neither.
 */
#include "automation/commands/definiciones.h"

#include "core/log/log.h"
#include "core/shop/grupos.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"

namespace {

// "%" stands for the shop.
constexpr struct {
    const char *opcion, *descripcion, *parametro;
} comandosDefecto[] = {
    {"/%U", "1   Envío de Base Maestra", "N"},
    {"/%UZ", "1   Envío de Base Maestra", "Y"},
    {"/%T", "2   Envío de Modificaciones", "N"},
    {"/%TZ", "2   Envío de Modificaciones", "Y"},
    {"/%ARTZ", "3   Envío de Artículos ", "Y"},
    {"/%CODBARZ", "4  Envío de Códigos de Barras ", "Y"},
    {"/%VENDZ", "5  Envío de Vendedores ", "Y"},
    {"/%S", "6  Recepción de Grandes Totales ", "N"},
    {"/%SZ", "6  Recepción de Grandes Totales ", "Y"},
    {"/%FZ", "7  Importar Artículos",
     "Yfampos.dat\\artcon.dat\\venpos.dat\\clientes.dat\\bal.dat\\clientesx.dat"},
    {"/MOS%", "8  Mostrar Pantalla de Mostradores y Equipos", "Y"},
    {"/AR%", "9  Mostrar Pantalla de Configuración de Artículos", "Y"},
    {"/VN%", "10  Mostrar Pantalla de Configuración de Vendedores", "Y"},
    {"/CB%", "11  Mostrar Pantalla de Configuración de Códigos de Barras", "Y"},
    {"/CP%", "12  Mostrar Pantalla de Cambios de Precio", "Y"},
    {"/TI%", "13  Mostrar Pantalla de Tipos de IVA", "Y"},
    {"/%IVAZ", "14  Enviar Tipos de IVA", "Y"},
    {"/%EZ", "15  Importar Fichero + Envío Modificaciones",
     "Yfampos.dat\\artcon.dat\\venpos.dat\\clientes.dat\\bal.dat\\clientesx.dat"},
    {"/CREA%", "16  Importa datos de balanza y genera fichero", "Yartcon.dat"},
    {"/BACKUP", "17  Backup Multitienda", "Y"},
    {"/%UPDATE", "18  Recoger totales + envío de modificaciones", "Y"},
    {"/%PEEKTOT", "19  Recoger totales sin borrado", "Y"},
    {"/%ERASETOT", "20  ERASE TOTALS TABLES", "Y"},
    {"/CLIENTES", "21  Importar CLIENTES.DAT", "Y"},
    {"/FAMPOS", "22  Importar FAMPOS.DAT", "Y"},
    {"/VENPOS", "23  Importar VENPOS.DAT", "Y"},
    {"/%TOTDAT1", "24  Exportar Totales.dat (no exportados)", "Y"},
    {"/%TOTDAT2", "25  Exportar Totales.dat (todos)", "Y"},
    {"/%END_DAY", "26  Exportar End_Day.ini (todos)", "Y"},
    {"/%KILLSRV", "27  Borrar Datos Balanza", "Y"},
    {"/%END_DAY1", "28  Exportar End_Day.ini (No Exportados)", "Y"},
    {"/%GLOBAL", "29  Importar GLOBAL.DAT", "Y"},
    {"/%GLOBAL2", "30  Importar GLOBAL.DAT + envío modificaciones", "Y"},
    {"/%PED", "31  Solicitar Pedido", "Y"},
    {"/%INV", "32  Solicitar Inventario", "Y"},
    {"/TE%", "33  Mostrar Pantalla de Configuración de Teclas", "Y"},
};

QString ficheroComandos() { return besideProgram("cmdlinevekta.cfg"); }

// A place past the end counts as no digit, so short texts can be asked about without a check
// first.
bool esCifra(const QString& texto, int lugar) { return lugar < texto.size() && isDigit(texto[lugar]); }

// Looks at two digits only, so "/005T" passes as well; who needs exactly two must test the third
// place.
bool empiezaConTienda(const QString& comando) {
    return comando.startsWith(u'/') && esCifra(comando, 1) && esCifra(comando, 2);
}

// "/##U" is adapted as the commands are that it stands for.
QString opcionAdaptada(const QString& opcion) {
    // "/##U" has "U" in place 3 and becomes "/0##U", while "/###U" stays as it is. An option with
    // real digits, such as "/01U", goes through AdaptarTienda() and becomes "/001U".
    const bool dosCifras = opcion.startsWith(u"/##") && opcion.mid(3, 1) != u"#" && !esCifra(opcion, 3);
    return dosCifras ? "/0" + opcion.mid(1) : AdaptarTienda(opcion);
}

// The command may end early only where the rest of the option is "?": "/AB?" takes "/AB" and
// "/ABC", but not "/ABCD".
bool coincide(const QString& opcion, const QString& comando, bool variasTiendas) {
    if (comando.size() > opcion.size()) return false;
    for (int i = 0; i < opcion.size(); ++i) {
        if (opcion[i] == u'?') continue;
        if (i >= comando.size()) return false;
        // Without several shops a "#" matches only itself. Letters are compared exactly and the
        // command comes in capitals, so an option must be written in capitals too.
        if (variasTiendas && opcion[i] == u'#' ? !esCifra(comando, i) : opcion[i] != comando[i]) return false;
    }
    return true;
}

}  // namespace

// Three characters hold a number of two digits and a blank: "15  Importar..." is cut to "15 ".
int DefinicionComando::accion() const { return leadingWhole(Descripcion.left(3)); }

QStringList DefinicionComando::ficheros() const {
    // The first character is the "Y" or "N" that terminaPrograma() reads; the names begin right
    // after it.
    return ImportaFicheros(accion()) ? Parametro.mid(1).split(u'\\') : QStringList();
}

// Picks the digits place by place: option "/###U" and line "/05U", widened to "/005U", give "005"
// and so 5. Anything that isn't a number gives 0.
int DefinicionComando::tienda(const QString& linea) const {
    const QString opcion = opcionAdaptada(Opcion), comando = PalabraComando(linea);
    QString cifras;
    for (int i = 0; i < opcion.size(); ++i)
        if (opcion[i] == u'#') cifras += comando.mid(i, 1);
    return cifras.toInt();
}

QString DefinicionComando::patron(const QString& linea) const {
    QString opcion = opcionAdaptada(Opcion);
    if (!opcion.contains(u'?') && !opcion.contains(u'#')) return opcion;
    const QString comando = PalabraComando(linea);
    // A command may lack the last "?"; cutting the option to its length keeps comando[i] in range
    // below.
    opcion.truncate(comando.size());
    for (int i = 0; i < opcion.size(); ++i)
        if (opcion[i] == u'?' || opcion[i] == u'#') opcion[i] = comando[i];
    return opcion;
}

bool ImportaFicheros(int accion) { return accion == 7 || accion == 15; }

QList<DefinicionComando> ComandosDefecto() {
    // With several shops "/%U" becomes "/###U" and fits each shop number; otherwise it is "/01U",
    // which is compared as "/001U" and fits shop 1 alone. Options without "%", such as "/BACKUP",
    // stay as they are.
    const bool variasTiendas = Estado.ModoMultitienda || HayLanzadorTiendas();
    const QString tienda = variasTiendas ? "###" : "01";
    QList<DefinicionComando> comandos;
    for (const auto& comando : comandosDefecto)
        comandos.append(
            {QString(comando.opcion).replace(u'%', tienda), comando.descripcion, comando.parametro});
    return comandos;
}

void EscribirComandosDefecto() { GuardarComandos(ComandosDefecto()); }

// LeerComandos() tells the fields apart by their position alone, so the order here must match it
// and no field may hold a line break.
void GuardarComandos(const QList<DefinicionComando>& comandos) {
    QStringList lineas;
    for (const DefinicionComando& comando : comandos)
        lineas << comando.Opcion << comando.Descripcion << comando.Parametro;
    replaceTextLines(ficheroComandos(), lineas);
}

QList<DefinicionComando> LeerComandos() {
    if (!isPlainFile(ficheroComandos())) return {};
    const QStringList lineas = readTextLines(ficheroComandos());
    QList<DefinicionComando> comandos;
    // value() gives empty text past the end, so a file cut off within a definition still yields
    // that last one with empty fields.
    for (qsizetype i = 0; i < lineas.size(); i += 3)
        comandos.append({lineas[i], lineas.value(i + 1), lineas.value(i + 2)});
    return comandos;
}

// A first start on a full disk could not write them.
QList<DefinicionComando> ComandosLegibles() {
    // An unreadable file is logged rather than passed on, and an empty one is treated alike, so
    // the caller gets the built-in commands in both cases.
    try {
        if (const auto comandos = LeerComandos(); !comandos.isEmpty()) return comandos;
    } catch (const FileError& error) {
        EscribirLog(error.what());
    }
    return ComandosDefecto();
}

QString LineaDelPrograma() { return Estado.LineaComandos.join(u' ').trimmed(); }

// A number that already has three digits is left alone, so adapting a text twice does no harm.
QString AdaptarTienda(const QString& comando) {
    return empiezaConTienda(comando) && !esCifra(comando, 3) ? "/0" + comando.mid(1) : comando;
}

void AnotarAdaptacion(const QString& lineaComandos) {
    if (!empiezaConTienda(lineaComandos)) return;
    EscribirLog("Adaptación parámetro:" + lineaComandos);
    // The 15 blanks and "Queda:" are as long as "Adaptación parámetro:", 21 characters, so both
    // commands start in the same column of the message.
    EscribirLog(QString(15, u' ') + "Queda:" + AdaptarTienda(lineaComandos));
}

QString PalabraComando(const QString& lineaComandos) {
    const QString linea = AdaptarTienda(lineaComandos);
    if (!linea.startsWith(u'/')) return {};
    // Starts behind the first "/", which would otherwise end the word at once. "/05u /x" gives
    // "/005U".
    qsizetype fin = 1;
    while (fin < linea.size() && linea[fin] != u' ' && linea[fin] != u'/') ++fin;
    return linea.left(fin).toUpper();
}

// The first match wins, so an option with "?" hides a more exact one that stands after it in the
// list.
std::optional<DefinicionComando> BuscarComando(const QString& lineaComandos,
                                               const QList<DefinicionComando>& comandos, bool variasTiendas) {
    const QString comando = PalabraComando(lineaComandos);
    if (comando.isEmpty()) return {};
    for (const DefinicionComando& definicion : comandos)
        if (coincide(opcionAdaptada(definicion.Opcion), comando, variasTiendas)) return definicion;
    return {};
}

bool EsExportarDias(const QString& linea) { return linea.mid(3, 2).toUpper() == u"BL"; }

// Compares the whole rest of the line, after "/" or after "/" and three digits, so even a blank
// behind the word rules it out.
bool EsBorrarDescartados(const QString& linea) {
    return linea.mid(1).toUpper() == u"KILLTRA" || linea.mid(4).toUpper() == u"KILLTRA";
}

bool EsTransferencia(const QString& linea) { return linea.startsWith(u"TRANS", Qt::CaseInsensitive); }

bool EsRecaptura(const QString& linea) {
    // The length is that of the full form: 4 for "/01 ", 6 for the word and 10 for each of the two
    // dates.
    return linea.size() == 30 && linea.mid(4, 6).toUpper() == u"NULCAP";
}
