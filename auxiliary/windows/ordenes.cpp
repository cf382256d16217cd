/*
 * Carries out one order for each call: it takes the request, finds its word in ordenes and calls
 * the handler there with the argument. The handlers show a listing, open a window or make a
 * backup. ProcesarOrdenAuxiliar puts the failure handling around this and returns the outcome
 * gathered in Auxiliar.salida.
 */
#include "auxiliary/windows/ordenes.h"

#include <QDir>

#include "auxiliary/listings/listados.h"
#include "auxiliary/start/peticion.h"
#include "auxiliary/totals/ngt.h"
#include "auxiliary/windows/frmbackup.h"
#include "auxiliary/windows/frmordenar.h"
#include "auxiliary/windows/frmtotales.h"
#include "auxiliary/windows/mostrar.h"
#include "core/state/fatalerror.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"

namespace {

// Gives each listing function the one signature that OrdenAuxiliar::hacer needs. One that can be
// called without arguments drops the argument, any other receives it; if constexpr compiles just
// the branch that fits.
template <auto listado>
void listar(const QString& argumento) {
    if constexpr (std::is_invocable_v<decltype(listado)>) {
        MostrarInforme(listado());
    } else {
        MostrarInforme(listado(argumento));
    }
}

void articulosDeSeccion(const QString& seccion) {
    MostrarInforme(InformeArticulos(NumeroDe(seccion), PedirOrdenArticulos()));
}

void todosLosArticulos(const QString&) { articulosDeSeccion({}); }

template <TipoTotales tipo>
void totales(const QString& tienda) {
    // Set before elegir, which reads the totals.
    Auxiliar.TiendaTotales = NumeroDe(tienda);
    FrmTotales& ventana = form<FrmTotales>();
    // Shown before the type is chosen, so the user sees the window during the first reading;
    // showAndWait then holds until it is closed. Without a user the totals are still read, but
    // nothing waits.
    if (HayUsuario()) ventana.show();
    ventana.elegir(tipo);
    if (HayUsuario()) ventana.showAndWait(nullptr);
}

void MostrarBackupYEsperar(const QString& carpeta) {
    Auxiliar.CarpetaBackup = carpeta;
    if (HayUsuario()) form<FrmBackup>().showAndWait(nullptr);
}

void hacerBackup(const QString& carpeta) {
    // Has to be set before the form is loaded: load prepares this folder, and Realizar_Backup does
    // nothing if that did not succeed.
    Auxiliar.CarpetaBackup = carpeta;
    form<FrmBackup>().Realizar_Backup();
}

struct OrdenAuxiliar {
    const char* palabra;
    void (*hacer)(const QString& argumento);
    bool deUnaTienda = true;  // whose settings are read
};

// Words are compared whole and the first match wins, so each must be unique. For example, gtvend
// opens the totals window on TipoTotales::Vendedores.
constexpr OrdenAuxiliar ordenes[] = {
    {"rpart", todosLosArticulos},
    {"rpartsec", articulosDeSeccion},
    {"rpvendor", listar<ListadoVendedores>},
    {"rpmostrador", listar<ListadoMostradores>},
    {"rpequipos", listar<ListadoEquipos>},
    {"rpcprecios", listar<InformeCambiosPrecio>},
    {"rpcptemporal", listar<InformeLineasPeso>},
    {"rartbal", listar<InformeArticulosBalanza>},
    {"rteclas", listar<ListadoTeclas>},
    {"rrechazos", listar<InformeRechazos>},
    {"rclientes", listar<ListadoClientes>},
    {"gtarti", totales<TipoTotales::Articulos>},
    {"gtvend", totales<TipoTotales::Vendedores>},
    {"gtsecs", totales<TipoTotales::Secciones>},
    {"gtinfven", listar<ListadoTotalesVendedor>},
    {"gtinfdes", listar<ListadoDescuentos>},
    {"gtinfhora", listar<ListadoTotalesHora>},
    {"pedido", listar<ListadoPedido>},
    {"inventario", listar<ListadoInventario>},
    {"pedinv", listar<ListadoPedidoInventario>},
    {"listado_tiendas", listar<ListarTiendas>, false},
    {"backupmulti", MostrarBackupYEsperar, false},
    {"hazbackupmulti", hacerBackup, false},
};

void procesar() {
    const PeticionAuxiliar peticion = TomarPeticion();
    // Makes relative paths independent of the directory the program was started from.
    QDir::setCurrent(programFolder());
    IniciarNumeroNgt();
    const auto orden =
        std::ranges::find_if(ordenes, [&](const auto& una) { return peticion.orden == una.palabra; });
    // Refused before any settings or texts are loaded; the exception ends in the catch of
    // ProcesarOrdenAuxiliar.
    if (orden == std::end(ordenes)) {
        writeLog(u"unknown order \"%1\""_qs.arg(peticion.orden));
        throw FatalError(PeticionAjena);
    }
    if (orden->deUnaTienda) LeerParametrosAuxiliar();
    CargarTextosAuxiliar();
    orden->hacer(peticion.argumento);
}

}  // namespace

Salida ProcesarOrdenAuxiliar() {
    // Installed before the order runs, so that a failure passed to this door marks the outcome as
    // Fallo besides being shown.
    doors().failure = [](const std::exception& error) {
        Auxiliar.anotar(Salida::Fallo);
        showMessage(errorText(error), Icon::Critical);
    };
    try {
        procesar();
    } catch (const std::exception& error) {
        // Nothing derived from std::exception leaves the function, so the caller still gets an
        // outcome.
        showFailure("Error", error);
    }
    return Auxiliar.salida;
}
