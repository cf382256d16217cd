#include <QScopedValueRollback>
#include <QThread>

#include "admin/purge/purga.h"
#include "admin/users/derechos.h"
#include "automation/jobs/puertas.h"
#include "automation/jobs/servicios.h"
#include "automation/jobs/trabajo.h"
#include "core/log/log.h"
#include "core/pendientes.h"
#include "core/shop/ficheros.h"
#include "core/start/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/state/ventana.h"
#include "core/texts/textos.h"
#include "interchange/endofday/findedia.h"
#include "interchange/endofday/plantillas.h"
#include "interchange/systems/tiquetsrx.h"
#include "interchange/systems/zerbal.h"
#include "interchange/tickets/zerbal.h"
#include "interchange/totals/totales.h"
#include "platform/doors/unattended.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "scale/collect/pedidos.h"
#include "scale/link/monitor.h"
#include "scale/send/enviar.h"

namespace {

template <int tipo>
void enviar(Encargo&) {
    EnviarDatosBalanza(false, 0, tipo);
}

void enviarTodo(Encargo& encargo) {
    if (hasMarker("machaca.bat") && !vaciarBalanza()) encargo.resultado = ResultadoTrabajo::ConReparos;
    enviarBaseMaestra();
}

// The one send that the monitor's button may stop.
void enviarArticulos(Encargo&) {
    Estado.ComandoEnCurso = false;
    EnviarDatosBalanza(false, 0, EnvioArticulos);
    Estado.ComandoEnCurso = true;
}

void anotarFallidos(Encargo& encargo, const QStringList& fallidos) {
    const auto aviso = AvisoDeFallidos(fallidos);
    if (!aviso) return;
    EscribirLog(aviso->text);
    if (encargo.resultado == ResultadoTrabajo::Hecho) encargo.resultado = ResultadoTrabajo::ConReparos;
}

// --- Collections ---

// The shop's invoicing takes the tickets from their files at once; it waits for no result.
[[noreturn]] void entregarAFacturacion(Encargo& encargo) {
    const bool correcto = Estado.ErrorComunicacion != 1;
    if (!ExportarTiquetsRx(false)) encargo.resultado = ResultadoTrabajo::ConReparos;
    TerminarTrabajo(correcto ? encargo.resultado : ResultadoTrabajo::Fallido);
}

void finDeDia(Encargo& encargo) {
    IniciarMonitor();
    anotarFallidos(encargo, QB_FinDeDia(true).fallidos);
    if (Marcas.EnlaceDervaline) entregarAFacturacion(encargo);
}

void subirTiquets(Encargo& encargo) {
    const bool enlazada = Parametros.EnlaceZerbal && Parametros.ZerbalDejarTiquets &&
                          (Parametros.UsarKD40 || Parametros.UsarWeylo);
    if (Marcas.ModoPirvel || !(enlazada || hasMarker("merlida.cfg"))) return;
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

void recogerSinBorrar(Encargo& encargo) {
    IniciarMonitor();
    QB_RecogerTotales(false);
    if (Marcas.EnlaceDervaline) entregarAFacturacion(encargo);
    if (Parametros.EnlaceZerbal && ZB_ImportaFicheros() > BalanceImport::Hecho)
        encargo.resultado = ResultadoTrabajo::ConReparos;
    subirTiquets(encargo);
}

void recogerYEnviar(Encargo&) {
    IniciarMonitor();
    QB_RecogerTotales(true);
    if (Estado.ErrorComunicacion != 1) EnviarDatosBalanza(true, 0, EnvioTodo);
}

void recogerPedidos(Encargo&) {
    RecogerPedidosSolicitud();
    if (Estado.ErrorComunicacion != 1) RecogerPedidosRecogida();
}

// --- Imports ---

void importarLista(Encargo& encargo) {
    EscribirLog("Importación:" + encargo.parametro);
    importarFicheros(encargo);
}

void importarClientes(Encargo& encargo) {
    importarFichero(
        encargo, !hasMarker("clientes.dat") && hasMarker("clientesx.dat") ? "clientesx.dat" : "clientes.dat");
}

template <const char* fichero>
void importar(Encargo& encargo) {
    importarFichero(encargo, fichero);
}
constexpr char fampos[] = "FAMPOS.dat", venpos[] = "VENPOS.dat", fichas[] = "fichas.dat";

void enviarLoImportado() {
    EscribirLog("Se procede a enviar modificaciones...");
    enviarCambios();
    EscribirLog("Terminado envio de modificaciones.");
}

// False: the shop has left no such file.
bool traerDeTienda(const QString& nombre) {
    const QString carpeta = CarpetaTienda() + u'/';
    EscribirLog("Parámetro Importar y Enviar... Se realiza importación Fichero:" + carpeta + nombre);
    if (!isPlainFile(carpeta + nombre)) {
        EscribirLog("No existe:" + carpeta + nombre);
        return false;
    }
    const QString destino = besideProgram(nombre);
    replaceFile(destino, readFile(carpeta + nombre));
    EscribirLog("Copiado:" + carpeta + nombre + " a " + destino);
    return true;
}

void importarYEnviar(Encargo& encargo) {
    if (Marcas.EnlaceDervaline) {
        if (traerDeTienda("global.dat")) importarGlobal(encargo);
        if (traerDeTienda("articulo.dat")) {
            importarFichero(encargo, "articulo.dat", TrasImportar::Envio);
            enviarLoImportado();
        }
        TerminarTrabajo(Estado.ErrorComunicacion == 1 ? ResultadoTrabajo::Fallido : encargo.resultado);
    }
    EscribirLog("Parámetro Importar y Enviar... Se realiza importación Fichero:" + encargo.parametro);
    importarFicheros(encargo, TrasImportar::Envio);
    enviarLoImportado();
}

void importarGlobalYEnviar(Encargo& encargo) {
    if (hasMarker("global.dat")) {
        importarGlobal(encargo);
    } else {
        // What else has changed needn't wait for the file.
        EscribirLog("No existe global.dat, sólo se envía");
        encargo.resultado = ResultadoTrabajo::ConReparos;
    }
    enviarCambios();
}

// --- Exports and totals ---

template <bool soloPendientes>
void exportarPlantillas(Encargo& encargo) {
    anotarFallidos(encargo, ExportarFinDeDia(soloPendientes));
}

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

void borrarTotalesDeHoy(Encargo&) {
    const QDate hoy = QDate::currentDate();
    PurgarTotales({.desde = hoy, .hasta = hoy, .acumulado = true});
}

// --- Windows ---

// The user works in the window as usual.
template <const char* ventana>
void editar(Encargo&) {
    const AttendanceScope persona(Attendance::Person);
    const QScopedValueRollback nadieEspera(Estado.TrabajoSinTerminar, false);
    removeFile(besideProgram("tesselrun.txt"));
    if (!PuertasTrabajo.EditarEn(ventana)) faltaServicio(ventana);
}
constexpr char mostradores[] = "FrmSeccionyMaquina", articulos[] = "FrmArticulo2",
               vendedores[] = "FrmVendedor2", barras[] = "FrmCodBar2", precios[] = "FrmCambiosPrecio",
               iva[] = "FrmIVA", teclas[] = "FrmTeclas2T", ordenTeclas[] = "FrmOrdTec";

void editarTeclas(Encargo& encargo) {
    hasMarker("test.tst") ? editar<ordenTeclas>(encargo) : editar<teclas>(encargo);
}

// --- The table ---

constexpr MarcaTrabajo envio = MarcaTrabajo::Envio, recepcion = MarcaTrabajo::Recepcion;

constexpr struct {
    int numero;
    Trabajo trabajo;
} acciones[] = {
    {1, {enviarTodo, DerechoEnviarBaseMaestra, envio}},
    {2, {[](Encargo&) { enviarCambios(); }, DerechoEnviarModificaciones, envio}},
    {3, {enviarArticulos, DerechoEnviarArticulos, envio}},
    {4, {enviar<EnvioCodigosBarras>, DerechoEnviarBaseMaestra, envio}},
    {5, {enviar<EnvioVendedores>, DerechoEnviarBaseMaestra, envio}},
    {6, {finDeDia, DerechoRecibirTotales, recepcion}},
    {7, {importarLista, DerechoImportar}},
    {8, {editar<mostradores>, DerechoFamilias}},
    {9, {editar<articulos>, DerechoVerArticulos}},
    {10, {editar<vendedores>, DerechoVendedores}},
    {11, {editar<barras>, DerechoCodigosBarras}},
    {12, {editar<precios>, DerechoTextosArticulos}},
    {13, {editar<iva>, DerechoIva}},
    {14, {enviar<EnvioIva>, DerechoEnviarBaseMaestra, envio}},
    {15, {importarYEnviar, {DerechoImportar, DerechoEnviarModificaciones}, envio}},
    {18, {recogerYEnviar, {DerechoRecibirTotales, DerechoEnviarModificaciones}, envio}},
    {19, {recogerSinBorrar, DerechoRecibirTotales, recepcion}},
    {20, {borrarTotalesDeHoy, DerechoMantenimiento, envio}},
    {21, {importarClientes, DerechoImportar}},
    {22, {importar<fampos>, DerechoImportar}},
    {23, {importar<venpos>, DerechoImportar}},
    {24, {exportarDiasPendientes, DerechoExportar}},
    {25, {exportarDia, DerechoExportar}},
    {26, {exportarPlantillas<false>, DerechoExportar}},
    {27, {[](Encargo&) { KILLSRV(); }, DerechoBorradoGeneral}},
    {28, {exportarPlantillas<true>, DerechoExportar}},
    {29, {importarGlobal, DerechoImportar}},
    {30, {importarGlobalYEnviar, {DerechoImportar, DerechoEnviarModificaciones}, envio}},
    {31, {recogerPedidos, DerechoRecibirTotales, recepcion}},
    {32, {[](Encargo&) { RecogerInventarioStock(); }, DerechoRecibirTotales, recepcion}},
    {33, {editarTeclas, DerechoTeclas}},
    {34, {importar<fichas>, DerechoImportar}},
};

}  // namespace

const Trabajo* BuscarAccion(int numero) {
    for (const auto& accion : acciones)
        if (accion.numero == numero) return &accion.trabajo;
    return nullptr;
}
