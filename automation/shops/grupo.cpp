#include "automation/shops/grupo.h"

#include <QFileInfo>
#include <QScopedValueRollback>

#include "core/log/log.h"
#include "core/settings/ficheroparametros.h"
#include "core/shop/basedatos.h"
#include "core/shop/grupos.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "database/upgrade/formato.h"
#include "database/upgrade/transferencia.h"
#include "interchange/exchange/globaldat.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/process/program.h"
#include "platform/pump/pump.h"
#include "platform/text/failure.h"
#include "platform/text/records.h"

namespace {

using enum ResultadoTrabajo;

QList<TiendaGrupo> destinosDe(const TiendaGrupo& origen, QList<TiendaGrupo> tiendas) {
    tiendas.removeIf([&](const TiendaGrupo& tienda) {
        const bool delGrupo =
            origen.tienda == TodasLasTiendas || (tienda.grp != 0 && tienda.grp == origen.grp);
        return !delGrupo || tienda.tienda == origen.tienda ||
               (isPlainFile(tienda.baseDatos()) &&
                QFileInfo(tienda.baseDatos()) == QFileInfo(origen.baseDatos()));
    });
    return tiendas;
}

// Empty: this program.
QString otroPrograma(const TiendaGrupo& tienda) {
    const QString nombre = NombreEjecutable(tienda.fichero("tienda.cfg"));
    return nombre.toLower() == u"rarozuvidad.exe" ? QString() : nombre;
}

void usar(const TiendaGrupo& tienda) {
    if (!isPlainFile(tienda.baseDatos())) throw Failure("no existe " + tienda.baseDatos());
    Rutas.RutaBaseDatos = tienda.baseDatos();
    Rutas.RutaParametros = tienda.parametros();
    LeerParametros();
}

ResultadoTrabajo importar(const ArticulosFueraDeLinea& fueraDeLinea) {
    ActualizarFormato(Rutas.RutaBaseDatos);
    EscribirLog("Se capturan datos en:" + Rutas.RutaBaseDatos);
    switch (ImportarGlobalDat(fueraDeLinea)) {
        case ResultadoGlobalDat::Hecho:
            return Hecho;
        case ResultadoGlobalDat::ConRechazos:
            return SoloRechazosDeBajas() ? Hecho : ConReparos;
        default:
            return Fallido;
    }
}

// Without `tablas` it goes by global.dat.
ResultadoTrabajo entregar(const TiendaGrupo& destino, const std::optional<OrigenTransferencia>& tablas,
                          const ArticulosFueraDeLinea& fueraDeLinea) {
    if (const QString programa = otroPrograma(destino); !programa.isEmpty()) {
        // Its exit status tells nothing.
        const ProgramResult fin = runProgram(
            {besideProgram(programa), {u'/' + digits(destino.tienda, 2) + "GLOBAL"}, programFolder()});
        if (!fin.started() || fin.end == ProgramResult::Crashed) throw Failure(fin.failure);
        return Hecho;
    }
    // No shop's settings may reach the next.
    const QScopedValueRollback rutas(Rutas);
    const QScopedValueRollback parametros(Parametros);
    usar(destino);
    if (!tablas) return importar(fueraDeLinea);
    const WaitNotice aviso("Trans.:" + destino.baseDatos());
    HacerEventos();
    return TransferirTabla(*tablas, destino.baseDatos()) ? Hecho : Fallido;
}

// One target that fails keeps no other from its data.
ResultadoTrabajo intentar(const TiendaGrupo& destino, const std::optional<OrigenTransferencia>& tablas,
                          const ArticulosFueraDeLinea& fueraDeLinea) {
    const QString quien = "TransferShop: tienda " + digits(destino.tienda, 2);
    try {
        const ResultadoTrabajo resultado = entregar(destino, tablas, fueraDeLinea);
        if (resultado == Fallido) EscribirLog(quien + " sin transferir");
        if (resultado == ConReparos) EscribirLog(quien + " ha rechazado líneas de global.dat");
        return resultado;
    } catch (const std::exception& error) {
        EscribirLog(quien + " sin transferir: " + errorText(error));
        return Fallido;
    }
}

ResultadoTrabajo transferir(int numero, ResultadoTrabajo sinGrupo) {
    const QList<TiendaGrupo> tiendas = LeerGrupos();
    const auto origen = std::ranges::find(tiendas, numero, &TiendaGrupo::tienda);
    if (origen == tiendas.end()) {
        EscribirLog(u"TransferShop: la tienda %1 no está en tiendas.mdb"_qs.arg(numero));
        return sinGrupo;
    }
    EscribirLog("TransferShop llamada con parámetro...Localizada tienda Origen.:" + QString::number(numero));
    usar(*origen);
    CambiarFormatoBase();

    const QList<TiendaGrupo> destinos = destinosDe(*origen, tiendas);
    const bool porTablas = hasMarker("transfertable.cfg");
    TransferenciaGlobalDat fichero;
    fichero.soloEstePrograma = std::ranges::all_of(
        destinos, [](const TiendaGrupo& destino) { return otroPrograma(destino).isEmpty(); });
    const bool conFichero = !porTablas || !fichero.soloEstePrograma;
    std::optional<int> omitidos = 0;
    if (conFichero) {
        EscribirLog("Se Genera Global.Dat con:" + Rutas.RutaBaseDatos);
        omitidos = Exporta_globaldat_art(AbrirBaseDatos(), &fichero);
        if (!omitidos) throw Failure("no se ha generado global.dat");
    }
    if (destinos.isEmpty()) return Hecho;

    std::optional<OrigenTransferencia> tablas;
    if (porTablas) tablas.emplace(origen->baseDatos());
    QList<ResultadoTrabajo> resultados;
    for (const TiendaGrupo& destino : destinos)
        resultados.append(intentar(destino, tablas, fichero.fueraDeLinea));
    if (resultados.count(Fallido) == destinos.size()) return Fallido;
    if (resultados.count(Hecho) < destinos.size()) return ConReparos;
    if (conFichero && numero == TodasLasTiendas) DarPorTransferidos(AbrirBaseDatos());
    return omitidos == 0 ? Hecho : ConReparos;
}

}  // namespace

ResultadoTrabajo TransferShop(int origen, ResultadoTrabajo sinGrupo) {
    const SistemaOcupado ocupado;
    Estado.NumeroTienda = origen;
    EscribirLog("función TransferShop:" + QString::number(origen));
    try {
        return transferir(origen, sinGrupo);
    } catch (const std::exception& error) {
        EscribirLog("TransferShop: " + QString::fromUtf8(error.what()));
    }
    return Fallido;
}
