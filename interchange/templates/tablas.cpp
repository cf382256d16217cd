/*
 * Exports one table by its template into one file. ExportarTabla builds the layout, sets the path,
 * rows and order, lets ticket templates change these, and hands all of it to EscribirFilas. The
 * file enters the result only if that returns true.
 */
#include "core/state/estado.h"
#include "interchange/templates/escritores.h"
#include "interchange/templates/filas.h"
#include "interchange/templates/nombres.h"
#include "platform/files/paths.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

// The record "32" of these files tells whether the day is closed.
void anadirMarcaFinTbal(Plantilla& plantilla) {
    constexpr int cifras = 4;
    for (ElementoPlantilla& elemento : plantilla.elementos) {
        if (elemento.codigo() != CodigoTextoLibre || elemento.ancho() < 1) continue;
        if (leadingNumber(elemento.extra) != 32) continue;
        // The text is brought to the old width first, so that the mark begins right behind it;
        // only then does fin grow. A field in columns 1 to 2 ends up in 1 to 6.
        elemento.extra = leftField(elemento.extra, elemento.ancho()) + digits(Estado.MarcaFinTbal, cifras);
        elemento.fin += cifras;
    }
}

// By the index where every row has its day: then one day is sorted at a time, and not a year in memory.
QString porDia(const Database& base, const Catalogo& catalogo) {
    const QString sinDia = u"select 1 from %1 where %2 is null"_qs.arg(catalogo.tabla, catalogo.columnaDia);
    // A single row without a day is enough to go over to the computed expression for the whole
    // table.
    return base.value(sinDia).isNull() ? catalogo.columnaDia : DiaDeFila(catalogo);
}

void prepararTiquets(const EncargoExportacion& encargo, Maqueta& maqueta, FicheroDeFilas& fichero) {
    const Plantilla& plantilla = encargo.plantilla;
    const bool deLineas = plantilla.tipo == TipoPlantilla::Lineas;
    const bool csv = plantilla.nombre.contains(".csv");
    maqueta.contexto.decimal = csv;
    maqueta.contexto.sistema = CodigoDeSistema(plantilla.sistemas, SistemasPlantilla::Ninguno);
    // The marker file is also the source: its first line becomes the titles. A template that isn't
    // CSV gets none.
    if (const char* titulos = deLineas ? "cablincsv.cfg" : "cabcabcsv.cfg"; csv && hasMarker(titulos))
        fichero.titulos = PrimeraLineaDe(besideProgram(titulos));
    // Only a continuous run by days widens the choice to every mark but "SI"; without days the
    // caller's choice stands.
    if (encargo.continua && encargo.dias.porDias) fichero.seleccion.pendientes = Seleccion::SinSI;
    fichero.marcar = encargo.continua;
    fichero.nota = encargo.nota();

    if (deLineas) {
        maqueta.contexto.codigoComoTexto = EsParaQuorvel();
        // So lines are marked outside a continuous run too, if the marker file is there.
        fichero.marcar |= EsParaQuorvel();
        fichero.orden += ",val(nume),val(numlin)";
        fichero.repetirCanceladas = true;
    } else if (csv && encargo.base.hasColumn("cabecera", "factura")) {
        // This replaces the day's order: "AB12000345" sorts by "AB" and then by "000345", whatever
        // lies between.
        fichero.orden = "substr(factura,1,2) collate nocase,substr(factura,-6) collate nocase";
    }
}

}  // namespace

bool EsParaQuorvel() { return hasMarker("quorvel.txt"); }

QString CodigoDeSistema(const SistemasPlantilla& sistemas, int pasada) {
    // Only a template for both families has a code before the number. Any pass but Sorbele's gets
    // the KD40 code, and that includes the Ninguno with which prepararTiquets asks.
    if (sistemas.valor != SistemasPlantilla::Todos) return {};
    return pasada == SistemasPlantilla::Sorbele ? sistemas.codigoSorbele : sistemas.codigoKD40;
}

void ExportarTabla(const EncargoExportacion& encargo) {
    // A copy, since the mark for the end of day changes elements and widths, and the caller's
    // template must stay as it was. The layout is built after that change.
    Plantilla plantilla = encargo.plantilla;
    if (plantilla.tipo == TipoPlantilla::Articulos && plantilla.nombre.contains("fin_tbal"))
        anadirMarcaFinTbal(plantilla);
    Maqueta maqueta(plantilla, CatalogoDe(plantilla.tipo));
    // Holds a pointer to the caller's result, which must outlive the layout.
    maqueta.contexto.avisar = std::bind_front(&Exportacion::anotar, &encargo.hecha);
    FicheroDeFilas fichero{.ruta = RutaFicheroSalida(plantilla, encargo.opciones.hoy),
                           .seleccion = encargo.dias,
                           .orden = porDia(encargo.base, maqueta.catalogo)};
    if (plantilla.llevaSistemas()) prepararTiquets(encargo, maqueta, fichero);
    if (plantilla.tipo == TipoPlantilla::Horario && hasMarker("zandiro.txt"))
        fichero.prefijo = digits(Estado.NumeroTienda, 2);
    if (EscribirFilas(encargo.base, maqueta, fichero, encargo.opciones))
        encargo.hecha.ficheros << fichero.ruta;
}
