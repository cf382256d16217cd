#include "interchange/templates/exportar.h"

#include <QDir>

#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/shop/pendientes.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "database/archive/consultada.h"
#include "database/archive/historico.h"
#include "database/archive/porescribir.h"
#include "interchange/templates/escritores.h"
#include "interchange/templates/nombres.h"
#include "platform/doors/unattended.h"
#include "platform/text/regional.h"

namespace {

void escribir(EncargoExportacion encargo) {
    encargo.opciones.entregar = [&, entregar = encargo.opciones.entregar](const QString& fichero) {
        const bool entregado = entregar(fichero);
        encargo.hecha.entregada &= entregado;
        return entregado;
    };
    const bool cabLin = encargo.plantilla.tipo == TipoPlantilla::CabLin;
    cabLin ? ExportaCabLin(encargo) : ExportarTabla(encargo);
    const bool deTodos = cabLin && EsPorTiquet(encargo.plantilla) && !encargo.esRango;
    const Seleccion dias = deTodos ? Seleccion{} : encargo.dias;
    const QString& nombre = encargo.plantilla.nombre;
    // Else the next end of day still names it: that night's own upload doesn't bring this one.
    if (encargo.hecha.entregada) AnotarDiasEscritos(encargo.base, exportNote(nombre), dias.desde, dias.hasta);
    // What an order file asks for lies here, and whoever waits at the server still lacks it.
    const bool entregada = encargo.opciones.compartida || !isUnattended();
    if (entregada && encargo.hecha.entera()) QuitarPendiente(nombre, dias.desde, dias.hasta);
}

void anotarDia(const Plantilla& plantilla, QDate pedido, QDate dia) {
    if (plantilla.tipo != TipoPlantilla::Lineas) return;
    EscribirLog("Fecha Parámetro:" + (pedido.isNull() ? "0" : regional().date(pedido)));
    if (pedido != dia) EscribirLog("Transformada Fecha Parámetro:" + regional().date(dia));
}

Database baseConsultada() {
    const QString ruta = BaseConsultada();
    return ruta == Rutas.RutaBaseDatos ? AbrirBaseDatos() : Database::open(ruta);
}

}  // namespace

Exportacion ExportarFichero(const QString& MiArchivo, QDate MiFecha, bool Continua,
                            const OpcionesExportacion& opciones) {
    return IntentarExportacion(MiArchivo, [&](Exportacion& hecha) {
        const Plantilla plantilla = LeerPlantillaFet(MiArchivo);
        const QDate dia = MiFecha.isNull() ? QDate::currentDate() : MiFecha;
        anotarDia(plantilla, MiFecha, dia);
        Seleccion dias = Parametros.ExportSoloDiario ? Seleccion::deDias(dia, dia) : Seleccion{};
        dias.plantilla = plantilla.nombre;
        if (dias.porDias && dia < opciones.hoy && !EsPorTiquet(plantilla))
            if (const QString causa = VentasArchivadas(dia, plantilla.nombre); !causa.isEmpty())
                throw Failure(causa);
        if (const QString archivo = CarpetaHistorico(); !dias.porDias && !QDir(archivo).isEmpty())
            EscribirLog(hecha.aviso =
                            u"%1 no lleva lo que esté archivado en %2"_qs.arg(plantilla.nombre, archivo));
        escribir({.plantilla = plantilla,
                  .base = AbrirBaseDatos(),
                  .dias = dias,
                  .esRango = false,
                  .continua = Continua,
                  .opciones = opciones,
                  .hecha = hecha});
    });
}

Exportacion ExportarFicheroHIS(const QString& MiArchivo, QDate desde, QDate hasta,
                               const OpcionesExportacion& opciones) {
    return IntentarExportacion(MiArchivo, [&](Exportacion& hecha) {
        const Plantilla plantilla = LeerPlantillaFet(MiArchivo);
        if (plantilla.tipo == TipoPlantilla::Horario)
            throw FalloExportacion::deTipo("el horario no se exporta entre dos fechas");
        const QDate dia = desde.isNull() ? QDate::currentDate() : desde;
        anotarDia(plantilla, desde, dia);
        escribir({.plantilla = plantilla,
                  .base = baseConsultada(),
                  .dias = Seleccion::deDias(dia, hasta),
                  .esRango = true,
                  .continua = false,
                  .opciones = opciones,
                  .hecha = hecha});
    });
}
