/*
 * Pairs the number of a command or the code of a request with the function that does the work, and
 * with the rights, marker, class and shop condition that go with it. BuscarAccion and BuscarCodigo
 * search the same table by different columns and hand back a Trabajo, whose function the caller
 * runs on an Encargo. The functions report by lowering encargo.resultado, while trouble with the
 * scales shows in the shared Estado.ErrorComunicacion. Several of them read that flag between two
 * steps, so the order of the steps matters. Where encargo.deComando tells a command from a
 * request, the same row can do more for the one than for the other.
 */
#include <QScopedValueRollback>

#include "admin/purge/purga.h"
#include "admin/users/permisos.h"
#include "automation/endofday/findedia.h"
#include "automation/endofday/plantillas.h"
#include "automation/jobs/importaciones.h"
#include "automation/jobs/peticiones.h"
#include "automation/jobs/servicios.h"
#include "automation/jobs/trabajo.h"
#include "automation/jobs/ventanas.h"
#include "core/log/log.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/state/ventana.h"
#include "core/texts/textos.h"
#include "interchange/systems/tiquetsrx.h"
#include "interchange/systems/zerbal.h"
#include "interchange/tickets/zerbal.h"
#include "interchange/totals/totales.h"
#include "platform/doors/unattended.h"
#include "platform/files/paths.h"
#include "platform/text/records.h"
#include "scale/collect/borrado.h"
#include "scale/collect/pedidos.h"
#include "scale/link/monitor.h"
#include "scale/send/enviar.h"

namespace {

// The type of send is a template argument because the table holds plain function pointers, which
// can't carry a value of their own. Each type used gives a separate function with the signature
// that Trabajo::hacer needs.
template <int tipo>
void enviar(Encargo&) {
    EnviarDatosBalanza(false, 0, tipo);
}

// A command with the marker machaca.bat empties the scales first. If that fails the master base is
// sent all the same, and the job ends with reservations instead of as done. A request never gets
// as far as vaciarBalanza, because the conditions are tried from left to right.
void enviarTodo(Encargo& encargo) {
    if (encargo.deComando && hasMarker("machaca.bat") && !vaciarBalanza())
        encargo.resultado = ResultadoTrabajo::ConReparos;
    enviarBaseMaestra();
}

// The same row serves both callers: a command goes to enviarCambios, a request to
// enviarCambiosPedidos.
void enviarModificaciones(Encargo& encargo) { encargo.deComando ? enviarCambios() : enviarCambiosPedidos(); }

// The one send that the monitor's button may stop.
void enviarArticulos(Encargo&) {
    // The flag is false just for this send. The guard puts the earlier value back on leaving the
    // function, also when the send throws.
    const QScopedValueRollback sePuedeParar(Estado.ComandoEnCurso, false);
    EnviarDatosBalanza(false, 0, EnvioArticulos);
}

// Lowers the result from done to reservations and no further, so a Fallido set earlier stays. With
// nothing to announce, neither the log nor the result changes.
void anotarFallidos(Encargo& encargo, const QStringList& fallidos) {
    const auto aviso = AvisoDeFallidos(fallidos);
    if (!aviso) return;
    EscribirLog(aviso->text);
    if (encargo.resultado == ResultadoTrabajo::Hecho) encargo.resultado = ResultadoTrabajo::ConReparos;
}

// --- Collections ---

// The shop's invoicing takes the tickets from their files at once; it waits for no result.
[[noreturn]] void entregarAFacturacion(Encargo& encargo) {
    // Read before the export, so that it tells how the collection went. After a failed collection
    // the tickets are still exported, but the job ends as Fallido whatever the export returns.
    const bool correcto = Estado.ErrorComunicacion != 1;
    if (!ExportarTiquetsRx(false)) encargo.resultado = ResultadoTrabajo::ConReparos;
    TerminarTrabajo(correcto ? encargo.resultado : ResultadoTrabajo::Fallido);
}

// With EnlaceDervaline the last call doesn't return: the program ends inside it, with the result
// that anotarFallidos may already have lowered.
void finDeDia(Encargo& encargo) {
    IniciarMonitor();
    anotarFallidos(encargo, QB_FinDeDia(true).fallidos);
    if (Marcas.EnlaceDervaline) entregarAFacturacion(encargo);
}

void subirTiquets(Encargo& encargo) {
    // The parameters count as a link only when EnlaceZerbal and ZerbalDejarTiquets are both set,
    // together with UsarKD40 or UsarWeylo. The marker merlida.cfg replaces all of these, but
    // ModoPirvel rules the upload out in either case.
    const bool enlazada = Parametros.EnlaceZerbal && Parametros.ZerbalDejarTiquets &&
                          (Parametros.UsarKD40 || Parametros.UsarWeylo);
    if (Marcas.ModoPirvel || !(enlazada || hasMarker("merlida.cfg"))) return;
    // The value returned here is given back at the end, so a main window that was already disabled
    // isn't enabled by the upload.
    const bool habilitada = Areas.HabilitarPrincipal(false);
    Ventana.LblGA = QTime::currentTime().toString(u"HH:mm:ss ") + LeerTextoIdioma(Txt::EnviandoTiquets);
    if (Zerbal_EnviaTiquetsPendientes()) {
        Ventana.LblGA = LeerTextoIdioma(Txt::EnvioTiquetsFinalizado);
    } else {
        Ventana.LblGA = AvisoDeFallidos({LeerTextoIdioma(Txt::EnviandoTiquets)})->text;
        encargo.resultado = ResultadoTrabajo::ConReparos;
    }
    Areas.HabilitarPrincipal(habilitada);
}

// A request is finished once the totals are in. A command goes on, and there EnlaceDervaline comes
// first: it ends the program, so the Zerbal import and the upload of tickets are not reached.
void recogerSinBorrar(Encargo& encargo) {
    IniciarMonitor();
    QB_RecogerTotales(false);
    if (!encargo.deComando) return;
    if (Marcas.EnlaceDervaline) entregarAFacturacion(encargo);
    // The import runs only with EnlaceZerbal set. Values of BalanceImport above Hecho count as
    // reservations, and the upload follows even then.
    if (Parametros.EnlaceZerbal && ZB_ImportaFicheros() > BalanceImport::Hecho)
        encargo.resultado = ResultadoTrabajo::ConReparos;
    subirTiquets(encargo);
}

void recogerYBorrar(Encargo&) {
    IniciarMonitor();
    QB_RecogerTotales(true);
}

// After a collection that left the flag at 1 nothing is sent. Only the value 1 stops the send
// here, whereas the dispatcher of requests takes any value but 0 as an error.
void recogerYEnviar(Encargo& encargo) {
    recogerYBorrar(encargo);
    if (Estado.ErrorComunicacion != 1) EnviarDatosBalanza(true, 0, EnvioTodo);
}

// The second collection is skipped when the first has left the communication flag at 1.
void recogerPedidos(Encargo&) {
    RecogerPedidosSolicitud();
    if (Estado.ErrorComunicacion != 1) RecogerPedidosRecogida();
}

// --- Exports and totals ---

template <bool soloPendientes>
void exportarPlantillas(Encargo& encargo) {
    // The failures of the export are passed to AnotarFinDeDia, and what that fails to do joins the
    // same list, so that one notice covers both steps.
    QStringList fallidas = ExportarFinDeDia(soloPendientes);
    fallidas << AnotarFinDeDia(fallidas, QDate::currentDate(), Repara::Ficheros);
    anotarFallidos(encargo, fallidas);
}

// One bad day doesn't stop the others. An entry without a valid date makes the job Fallido, and
// the loop goes on; if a later day has failures too, anotarFallidos leaves that Fallido as it is.
void exportarDiasPendientes(Encargo& encargo) {
    for (const auto& [fecha, dia] : DiasSinTotales()) {
        EscribirLog(fecha);
        if (dia.isValid()) {
            anotarFallidos(encargo, EscribirTotalesDat(false, dia, "-").fallidos);
        } else {
            EscribirLog("No es una fecha: " + fecha);
            encargo.resultado = ResultadoTrabajo::Fallido;
        }
    }
}

void exportarDia(Encargo& encargo) {
    anotarFallidos(encargo, EscribirTotalesDat(false, encargo.fecha, "*").fallidos);
}

void borrarServidoras(Encargo&) {
    EscribirLog("parametro KILLSRV");
    KILLSRV();
}

void borrarTotalesDeHoy(Encargo& encargo) {
    // Taken once, so that both ends of the range are the same day even if midnight passes in
    // between.
    const QDate hoy = QDate::currentDate();
    anotarFallidos(encargo, PurgarTotales({.desde = hoy, .hasta = hoy, .acumulado = true}));
}

// --- Imports ---

template <const char* fichero>
void importar(Encargo& encargo) {
    importarFichero(encargo, fichero);
}
// Named arrays, because a string literal can't itself be the argument of a const char* template
// parameter; it needs an object with static storage.
constexpr char fampos[] = "FAMPOS.dat", venpos[] = "VENPOS.dat";

// --- The table ---

constexpr MarcaTrabajo envio = MarcaTrabajo::Envio, recepcion = MarcaTrabajo::Recepcion;

// The lowest int, so that a row without a number or code isn't found by an ordinary one. Two
// characters of a request can't spell it.
constexpr int no = std::numeric_limits<int>::min();  // it has none
constexpr MarcaTrabajo sinMarca = MarcaTrabajo::Ninguna;
constexpr ClaseTrabajo otra = ClaseTrabajo::Otra, cierre = ClaseTrabajo::Cierre,
                       importacion = ClaseTrabajo::Importacion;
// Stands in the last place of a row, for conTienda, and lets the job run where no shop is chosen.
constexpr bool sinTienda = false;

// What scales of the older system got: only its result is left.
constexpr Trabajo soloMarca(MarcaTrabajo marca) {
    return {[](Encargo&) {}, Cualquiera, marca};
}

// The two columns are separate numberings: command 3 sends the articles, which a request asks for
// with 9, while code 3 merely leaves a marker. A number may appear once per column, since the
// search stops at the first match. What a row leaves out at its end takes the defaults of Trabajo:
// no marker, class Otra, shop needed. A single right stands for both places of PermisosTrabajo.
constexpr struct {
    int numero;  // in the definition of a command
    int codigo;  // in a request
    Trabajo trabajo;
} acciones[] = {
    {1, 1, {enviarTodo, DerechoEnviarBaseMaestra, envio}},
    {2, 2, {enviarModificaciones, DerechoEnviarModificaciones, envio}},
    {3, 9, {enviarArticulos, DerechoEnviarArticulos, envio}},
    {4, 12, {enviar<EnvioCodigosBarras>, DerechoEnviarBaseMaestra, envio}},
    {5, 13, {enviar<EnvioVendedores>, DerechoEnviarBaseMaestra, envio}},
    {6, no, {finDeDia, DerechoRecibirTotales, recepcion, cierre}},
    {7, 17, {importarLista, DerechoImportar, sinMarca, importacion}},
    {8, 20, {editarSinMarca<"FrmSeccionyMaquina">, DerechoFamilias}},
    {9, 21, {editarSinMarca<"FrmArticulo2">, DerechoVerArticulos}},
    {10, 22, {editar<"FrmVendedor2">, DerechoVendedores}},
    {11, no, {editar<"FrmCodBar2">, DerechoCodigosBarras}},
    {12, 31, {editarSinMarca<"FrmCambiosPrecio">, DerechoTextosArticulos}},
    {13, 32, {editarSinMarca<"FrmIVA">, DerechoIva}},
    {14, 33, {enviar<EnvioIva>, DerechoEnviarBaseMaestra, envio}},
    {15, 34, {importarListaYEnviar, {DerechoImportar, DerechoEnviarModificaciones}, envio, importacion}},
    {18, 68, {recogerYEnviar, {DerechoRecibirTotales, DerechoEnviarModificaciones}, envio}},
    {19, 19, {recogerSinBorrar, DerechoRecibirTotales, recepcion}},
    {20, no, {borrarTotalesDeHoy, DerechoMantenimiento, envio}},
    {21, no, {importarClientes, DerechoImportar, sinMarca, importacion}},
    {22, no, {importar<fampos>, DerechoImportar, sinMarca, importacion}},
    {23, no, {importar<venpos>, DerechoImportar, sinMarca, importacion}},
    {24, no, {exportarDiasPendientes, DerechoExportar, sinMarca, cierre}},
    {25, no, {exportarDia, DerechoExportar, sinMarca, cierre}},
    {26, no, {exportarPlantillas<false>, DerechoExportar, sinMarca, cierre}},
    {27, no, {borrarServidoras, DerechoBorradoGeneral}},
    {28, no, {exportarPlantillas<true>, DerechoExportar, sinMarca, cierre}},
    {29, no, {importarGlobal, DerechoImportar, sinMarca, importacion}},
    {30, no, {importarGlobalYEnviar, {DerechoImportar, DerechoEnviarModificaciones}, envio, importacion}},
    {31, no, {recogerPedidos, DerechoRecibirTotales, recepcion}},
    {32, no, {[](Encargo&) { RecogerInventarioStock(); }, DerechoRecibirTotales, recepcion}},
    {33, no, {editarTeclas, DerechoTeclas}},
    {34, 18, {importarFichas, DerechoImportar, sinMarca, importacion}},

    {no, 3, soloMarca(envio)},
    {no, 4, soloMarca(envio)},
    {no, 5, soloMarca(envio)},
    {no, 6, soloMarca(envio)},
    {no, 7, {enviar<EnvioFichas>, DerechoEnviarBaseMaestra, envio}},
    {no, 8, {enviar<EnvioFichas>, DerechoEnviarBaseMaestra, envio}},
    {no, 10, soloMarca(envio)},
    {no, 11, soloMarca(envio)},
    {no, 14, soloMarca(envio)},
    {no, 15, {recogerYBorrar, DerechoRecibirTotales, recepcion}},
    {no, 16, {[](Encargo&) { VaciarMonitor(); }, Cualquiera, recepcion}},
    {no, 24, {editar<"FrmTextoLibre">, Cualquiera}},
    {no, 25, {elegirEditorDeBarras, DerechoCodigosBarras}},
    {no, 29, {editar<"FrmPaises">, DerechoVacuno}},
    {no, 30, {editar<"frmFichasVacuno">, DerechoVacuno}},
    {no, 35, {[](Encargo&) { MostrarMonitor(false); }, Cualquiera, sinMarca, otra, sinTienda}},
    {no, 36, soloMarca(recepcion)},
    {no, 37, {borrarSeccion, DerechoBorradoGeneral, envio}},
    {no, 50, {decirCarpetaCopias, Cualquiera}},
    {no, 51, soloMarca(sinMarca)},  // asked for a folder that there is no longer
    {no, 52, {hacerCopia, DerechoCopias}},
    {no, 54, {escribirTotales, DerechoExportar}},
    {no, 56, {editar<"FrmTextoLibre">, Cualquiera}},
    {no, 57, {editar<"FrmClientes">, DerechoClientes}},
    {no, 58, soloMarca(envio)},
    {no, 59, {enviar<EnvioClientes>, Cualquiera, envio}},
    {no, 60, {listar, Cualquiera}},
    {no, 61, {editar<"FrmConfiguracion2">, DerechoConfiguracion}},
    {no, 62, {editarFormatosImport, DerechoConfigurarImportacion, sinMarca, otra, sinTienda}},
    {no, 63, {editar<"FrmExportConf">, DerechoConfigurarExportacion, sinMarca, otra, sinTienda}},
    {no, 64, {editar<"FrmLineaComandos">, SoloAdministrador, sinMarca, otra, sinTienda}},
    {no, 65, {editar<"FrmSeguridad">, SoloAdministrador, sinMarca, otra, sinTienda}},
    {no, 67, {editar<"FrmConsultaTiquets">, SoloAdministrador}},
    {no, 69, soloMarca(recepcion)},
    {no, 72, {editar<"FrmFamilias">, FamiliasDeTodos}},
    {no, 80, {exportarCabeceras, DerechoExportar}},
};

}  // namespace

// The pointer leads into the constant table, so it stays valid while the program runs and nobody
// has to free it. Null means that no row has the number.
const Trabajo* BuscarAccion(int numero) {
    for (const auto& accion : acciones)
        if (accion.numero == numero) return &accion.trabajo;
    return nullptr;
}

// Finds a row by its code even when it has no command number, and the other way round never finds
// the rows marked `no` in this column, such as the end of the day.
const Trabajo* BuscarCodigo(int codigo) {
    for (const auto& accion : acciones)
        if (accion.codigo == codigo) return &accion.trabajo;
    return nullptr;
}
