/*
 * Decides at the start which shop the program works for, and sets the paths, the shop's number and
 * the user accordingly. Check_Multi chooses the way: a start order when there is no command line,
 * otherwise the shop that the command names. Each way checks folders or files first and fills
 * Rutas last, and a shop that can't be served ends the start with a FatalError. Between the two,
 * `entrarEnTienda` must run before `GrupoTienda`, which reads the number from Estado.
 */
#include "automation/shops/eleccion.h"

#include "admin/users/derechos.h"
#include "admin/users/usuarios.h"
#include "automation/commands/definiciones.h"
#include "automation/shops/ordeninicio.h"
#include "core/log/log.h"
#include "core/settings/lineas.h"
#include "core/shop/ficheros.h"
#include "core/shop/grupos.h"
#include "core/state/fatalerror.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "langqn/txt/shops.h"
#include "platform/data/error.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

[[noreturn]] void rechazar(const QString& mensaje, const QString& detalle) {
    // The detail goes to the log alone; the exception carries just the message.
    EscribirLog(mensaje + " (" + detalle + u')');
    throw FatalError(mensaje);
}

void exigirCarpeta(int tienda, const QString& carpeta) {
    if (isFolder(carpeta)) return;
    rechazar(tienda < 100 ? LeerTextoIdioma(Txt::TiendaNoExiste)
                          : "Selected Store Does Not Exists. You have to Create It",
             u"Tienda %1: %2"_qs.arg(tienda).arg(carpeta));
}

void servir(const TiendaGrupo& tienda) {
    Rutas.RutaBaseDatos = tienda.baseDatos();
    Rutas.RutaParametros = tienda.parametros();
}

// From here on a failed start leaves its marker in the shop's folder.
void entrarEnTienda(int numero) {
    Estado.ModoMultitienda = true;
    Estado.NumeroTienda = numero;
    // Empty until the new shop's paths are known. For shop 0 they can stay so, and RealizarTrabajo
    // then refuses the jobs that need a shop.
    Rutas.RutaBaseDatos.clear();
    Rutas.RutaParametros.clear();
}

// The row of the shop in use. Its number and group are left for the import control.
TiendaGrupo GrupoTienda() {
    const int numero = Estado.NumeroTienda;
    // Holds the number alone, and stays that way if the table has no row for the shop or a row
    // without path.
    TiendaGrupo tienda{numero};
    try {
        const QList<TiendaGrupo> todas = LeerGrupos();
        const auto fila = std::ranges::find(todas, numero, &TiendaGrupo::tienda);
        if (fila != todas.end() && !fila->path.isEmpty()) tienda = *fila;
    } catch (const DatabaseError& error) {
        // A table that can't be read ends the start, while a missing row is only logged.
        rechazar(LeerTextoIdioma(Txt::TiendasIlegible), error.description);
    }
    if (tienda.path.isEmpty())
        EscribirLog(u"tiendas.mdb no da carpeta a la tienda %1: carpeta por defecto, grupo 0"_qs.arg(numero));
    Estado.GrupoActual = tienda.grp;
    // The width follows the shop and holds for the group as well: shop 7 in group 3 gives "07" and
    // "03", shop 123 in group 3 gives "123" and "003".
    const int cifras = numero < 100 ? 2 : 3;
    replaceTextLines(besideProgram("olmerashop.txt"), {digits(numero, cifras), digits(tienda.grp, cifras)});
    return tienda;
}

// --- By a start order ---

void hablar(const QString& idioma) {
    // An unknown language becomes 0. One without texts goes back to 0 below, and the start goes
    // on.
    Parametros.IdiomaActual = CodigoIdioma(idioma).value_or(0);
    try {
        CargarTextosIdioma();
    } catch (const DatabaseError&) {
        EscribirLog("multistart.ord: no hay textos del idioma " + idioma);
        Parametros.IdiomaActual = 0;
    }
}

// The launcher has asked for the password.
void entrarComo(const QString& nombre) {
    Parametros.UsuariosActivos = !nombre.isEmpty();
    UsuarioActual = {.Nombre = nombre.isEmpty() ? Administrador : nombre};
    if (nombre.isEmpty() || CargarUsuario(UsuarioActual, true)) return;
    EscribirLog(LeerTextoIdioma(Txt::AccesoDenegado) + " : LOGIN = " + nombre);
    // A user who can't be loaded doesn't stop the start, but leaves nobody logged in.
    UsuarioActual = {};
}

void elegirPorOrden(const OrdenInicio& orden) {
    // Comes first, so that the refusals below are in the language of the order.
    hablar(orden.idioma);
    EscribirLog("Leido de multistart.ord, Tessel_INI=" + orden.parametros);
    EscribirLog("Leido de multistart.ord, Base_General=" + orden.baseDatos);
    const QString erronea = LeerTextoIdioma(Txt::OrdenInicioErronea);
    if (!orden.completa) rechazar(erronea, "menos de siete líneas");
    if (!orden.tienda) rechazar(erronea, "número de tienda fuera de rango");
    const QString base = RutaDesdePrograma(orden.baseDatos), parametros = RutaDesdePrograma(orden.parametros);
    // Shop 0 is for what all shops share, such as the users; no database is made for it.
    const bool sinTienda = orden.tienda == 0 && !isPlainFile(base);
    // Checked before the shop is entered, because a failure after that leaves its marker in the
    // shop's folder.
    if (!sinTienda)
        for (const QString& fichero : {base, parametros}) exigirCarpeta(*orden.tienda, folderOf(fichero));

    entrarEnTienda(*orden.tienda);
    Estado.NombreTienda = orden.nombre;
    Estado.CodigoAccion = orden.accion;
    // Called for the group and `olmerashop.txt`. The row it returns isn't used, as the order
    // brings its own paths.
    GrupoTienda();
    entrarComo(orden.usuario);
    if (sinTienda) return;
    Rutas.RutaBaseDatos = base;
    Rutas.RutaParametros = parametros;
}

// --- By the command line ---

// For the switches that work on sales: in a new database they would find none, and call that done.
void servirVentasDe(int numero) {
    const TiendaGrupo tienda{numero};
    exigirCarpeta(numero, CarpetaTienda(numero));
    // The folder alone isn't enough: without its database the shop is refused before the paths
    // change.
    if (!isPlainFile(tienda.baseDatos())) rechazar(LeerTextoIdioma(Txt::TiendaNoExiste), tienda.baseDatos());
    servir(tienda);
}

void elegirParaExportar(const QString& linea) {
    const int numero = leadingWhole(linea.mid(1, 2));
    // "01" is also how the commands name a single shop, whose files go where those of shop 0 do.
    const bool laUnica = numero == 1 && !HayLanzadorTiendas() && !isFolder(CarpetaTienda(numero));
    // Here the paths stay as they were before the call.
    if (numero == 0 || laUnica) return;
    Estado.NumeroTienda = numero;
    servirVentasDe(numero);
}

void elegirParaBorrar(const QString& linea) {
    // Three digits follow the slash: "/012" is shop 12.
    const auto numero = regionalNumber(linea.mid(1, 3));
    if (!numero) rechazar(LeerTextoIdioma(Txt::TiendaNoExiste), linea);
    servirVentasDe(int(*numero));
}

// The log sends the operator to this command, which has no definition.
void elegirParaRecaptura(const QString& linea) {
    // Must come before GrupoTienda, which looks up the shop by the number set here.
    entrarEnTienda(int(leadingNumber(linea.mid(1, 3))));
    const TiendaGrupo tienda = GrupoTienda();
    if (!isPlainFile(tienda.baseDatos())) rechazar(LeerTextoIdioma(Txt::TiendaNoExiste), tienda.baseDatos());
    servir(tienda);
}

void anotarBusqueda(const QString& linea, const QList<DefinicionComando>& comandos) {
    const QString adaptada = AdaptarTienda(linea);
    AnotarAdaptacion(linea);
    EscribirLog("MIRUTA: " + Rutas.RutaTrabajo);
    EscribirLog("APP PATH:" + programFolder());
    EscribirLog("BUFFER:" + adaptada);
    EscribirLog("Mid(Buffer, 1, 5)=" + adaptada.left(5));
    EscribirLog("");
    EscribirLog("LECTURA DE DEFINICIONES EXISTENTES EN CMDLINEVEKTA.CFG... check_tiendacommand");
    for (int lugar = 0; const DefinicionComando& comando : comandos)
        EscribirLog(u"Definición:%1 --> %2"_qs.arg(++lugar).arg(comando.Opcion));
    EscribirLog("Conversión a mayúsculas parámetro:" + PalabraComando(linea));
}

void check_tiendacommand(const QString& linea) {
    constexpr int sinCarpeta = 40;
    if (!hasMarker("cmdlinevekta.cfg")) rechazar(LeerTextoIdioma(Txt::FaltaFicheroComandos), linea);
    // These two commands are settled before the definitions are read, so they work without an
    // entry there.
    if (EsBorrarDescartados(linea)) return elegirParaBorrar(linea);
    if (EsRecaptura(linea)) return elegirParaRecaptura(linea);
    const QList<DefinicionComando> comandos = LeerComandos();
    anotarBusqueda(linea, comandos);
    const auto definicion = BuscarComando(linea, comandos, true);
    // This loop only writes the log, as the search is already done. It stops at the definition
    // found, or lists them all before the refusal below.
    for (const DefinicionComando& comando : comandos) {
        EscribirLog("Comparación Buffer y definición: " + PalabraComando(linea) + " --- " +
                    comando.patron(linea));
        if (definicion && comando.Opcion == definicion->Opcion) break;
    }
    if (!definicion) rechazar("Command Line : Unknown Parameter", linea);
    const int numero = definicion->tienda(linea);
    // The command with action 40 may name a shop that has no folder yet. The others need one
    // before the shop is entered.
    if (definicion->accion() != sinCarpeta) exigirCarpeta(numero, CarpetaTienda(numero));
    EscribirLog("Tienda a arrancar:" + QString::number(numero));

    entrarEnTienda(numero);
    const TiendaGrupo tienda = GrupoTienda();
    if (numero == 0) return;
    EscribirLog("Captura de path en Tiendas.mdb: " + tienda.path);
    // The table may give a folder other than the default one checked above, so this one has to
    // exist too.
    if (!tienda.path.isEmpty()) exigirCarpeta(numero, tienda.path);
    servir(tienda);
    EscribirLog("Base_General:" + Rutas.RutaBaseDatos);
    EscribirLog("Tessel_ini:" + Rutas.RutaParametros);
}

}  // namespace

void Check_Multi() {
    EscribirLog("Check_Multi()");
    const QString linea = LineaDelPrograma();
    if (linea.isEmpty()) {
        EscribirLog("Check_Multi() --> Sin parámetro de arranque...");
        // Without an order either, no shop is chosen and the paths stay as they are.
        if (const auto orden = TomarOrdenInicio()) elegirPorOrden(*orden);
    } else if (EsExportarDias(linea)) {
        elegirParaExportar(linea);
    } else if (!EsTransferencia(linea)) {
        EscribirLog("Command <> TRANS o command<>BL ");
        if (HayLanzadorTiendas()) check_tiendacommand(linea);
    }
}

std::optional<int> TiendaPedida() {
    // An order comes before the command line, and its number may be empty when it was out of
    // range. An unknown command gives no shop here, where `check_tiendacommand` would end the
    // start.
    if (const auto orden = LeerOrdenInicio()) return orden->tienda;
    const QString linea = LineaDelPrograma();
    if (linea.isEmpty() || !HayLanzadorTiendas()) return {};
    const auto definicion = BuscarComando(linea, ComandosLegibles(), true);
    return definicion ? std::optional(definicion->tienda(linea)) : std::nullopt;
}

void ComprobarUsuarioDeOrden() {
    // The administrator of an order without a name has come by no right.
    const bool supuesto = UsuarioActual.Nombre == Administrador &&
                          std::ranges::all_of(UsuarioActual.Derechos, [](auto bits) { return bits == 0; });
    // `entrarComo` turns the users off for an order without a name, so finding them on means that
    // they were set since. The absence of rights tells this administrator from one loaded with
    // some.
    if (Parametros.UsuariosActivos && supuesto) UsuarioActual = {};
}
