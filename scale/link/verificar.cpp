#include "scale/link/verificar.h"

#include "core/log/log.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "scale/link/conexion.h"
#include "scale/link/monitor.h"

namespace {

constexpr char columnas[] =
    "Code,PLU,Counter,Family,Saleform,Price100g,Price,Name,ShortName,Text,Text2,OnKey,NoLabel,"
    "PricePartsRules,"
    "VAT,bcActive,EAN8,EAN13,EAN14,CODE39,CODE128,Expiring,PrefConsumption,OrderKey,Stock,Inventory,"
    "PriceChange,Tare,PackingTare,XMLlabel,XMLlabel2,Discount,NutInfo,Traceability,AdImg,Icon";

// One article a line, without quotes, so a separator inside a text would shift the columns behind it.
void exportarArticulos() {
    const ServerRows articulos = ConexionBalanza.query(
        u"select %1 from items where code>0 order by code"_qs.arg(QLatin1String(columnas)));
    QStringList lineas = {QString(columnas).replace(u',', u';')};
    for (const auto articulo : articulos) {
        QStringList campos;
        for (int i = 0; i < articulos.columnNames().size(); ++i)
            campos += articulo[i].text().replace(u';', u',').replace(u'\r', "").replace(u'\n', u' ');
        lineas += campos.join(u';');
    }
    replaceTextLines(besideProgram("items_to_import.csv"), lineas);
}

}  // namespace

void VerificarConexionBalanza() {
    const SistemaOcupado ocupado;
    IniciarMonitor();
    Monitor.PuedeDetener = false;
    if (ConexionBalanza.isOpen())
        EscribirLog("Se detecta error en conexión establecida previamente... Se cierra conexión previa");
    CerrarConexionBalanza();
    HacerEventos();
    Monitor.Texto.clear();
    Switch_mode();
    QString resultado = Estado.EstadoEnlace == 0 ? "OK" : "ERROR";
    MostrarDato(resultado);
    if (Estado.EstadoEnlace == 0 && hasMarker("getitems")) {
        try {
            exportarArticulos();
        } catch (const std::exception& error) {
            resultado = "ERROR";
            MostrarDato("items_to_import.csv: " + QString::fromUtf8(error.what()));
        }
    }
    Monitor.Texto = resultado;
    Monitor.PuedeSalir = true;
}
