/*
 * Tests the connection to the scale from scratch, shows the outcome on the monitor and, if a
 * marker file asks for it, exports the articles as a CSV file. The scale's database writes the
 * export into its own /tmp; from there it is fetched and takes the place of items_to_import.csv.
 * The old connection is closed first, or Switch_mode would use it again and prove nothing.
 */
#include "scale/link/verificar.h"

#include "core/log/log.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "scale/link/conexion.h"
#include "scale/link/monitor.h"
#include "scale/link/volcados.h"

namespace {

// These names serve both as the heading line and as the selected columns, so one order holds for
// both.
constexpr char columnas[] =
    "Code,PLU,Counter,Family,Saleform,Price100g,Price,Name,ShortName,Text,Text2,OnKey,NoLabel,"
    "PricePartsRules,"
    "VAT,bcActive,EAN8,EAN13,EAN14,CODE39,CODE128,Expiring,PrefConsumption,OrderKey,Stock,Inventory,"
    "PriceChange,Tare,PackingTare,XMLlabel,XMLlabel2,Discount,NutInfo,Traceability,AdImg,Icon";

// One article a line, without quotes, so a separator inside a text would shift the columns behind it.
void exportarArticulos() {
    QStringList titulos, campos;
    for (const QString& columna : QString(columnas).split(u',')) {
        titulos += u'\'' + columna + u'\'';
        // Name, ShortName, Text and Text2: semicolons become commas, carriage returns vanish, line
        // feeds become blanks, and null becomes an empty field.
        const bool libre = columna.contains("Name") || columna.startsWith("Text");
        campos +=
            libre ? uR"(replace(replace(replace(ifnull(%1,''),';',','),'\r',''),'\n',' '))"_qs.arg(columna)
                  : columna;
    }
    // MySQL refuses to write into an outfile that exists, hence the time in the name.
    const QString nombre = "items_to_import" + QDateTime::currentDateTime().toString("ddMMyyHHmmss") + ".csv";
    ConexionBalanza.execute(
        uR"(select %1 union all select %2 from items where code>0 into outfile '/tmp/%3' )"
        R"(fields terminated by ';' enclosed by '' escaped by '' lines terminated by '\r\n')"_qs.arg(
            titulos.join(u','), campos.join(u','), nombre));
    EscribirLog(u"ver export=%1"_qs.arg(int(ConexionBalanza.isOpen())));
    if (!DescargarFicheroTmp(nombre)) throw FileError(nombre, "no ha llegado de la balanza");
    // The former CSV stays in place until the new one has arrived.
    replaceFile(besideProgram("items_to_import.csv"), readFile(besideProgram(nombre)));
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
            // The line "OK" already stands on the monitor; the status below the lines changes to
            // "ERROR".
            resultado = "ERROR";
            MostrarYAnotar("items_to_import.csv: " + QString::fromUtf8(error.what()));
        }
    }
    Monitor.Texto = resultado;
    Monitor.PuedeSalir = true;
}
