/*
 * Sends the free texts of departments and of scales from the shop's gen_sam table to the scale's
 * own tables. Both kinds take the same path through enviarTextos, steered by a TextosLibres that
 * names the table, its key and the column for each text. Rows marked as deleted are cleared on the
 * scale and then leave the shop; the others are returned by rowid, so that MUE_EnviaDesDPT can
 * note them as sent. A row that fails stays in the shop for a later send.
 */
#include <span>

#include "core/state/estado.h"
#include "platform/pump/pump.h"
#include "platform/text/records.h"
#include "scale/link/monitor.h"
#include "scale/link/texto.h"
#include "scale/send/filasencamino.h"
#include "scale/send/marco.h"
#include "scale/send/pasos.h"
#include "scale/send/tablabalanza.h"

namespace {

// Where a line of the shop's free texts stands on the scale.
struct Linea {
    const char* columna;
    // Number of the gen_sam column that holds the text: 11 is read from txt11.
    int texto;
    bool queda = false;  // not for a new row, and not cleared with the others
};
// The name comes after the ten texts in gen_sam, so it is read from txt11 and text1 from txt01.
constexpr Linea lineasDepartamento[] = {
    {"name", 11},
    {"text1", 1},
    {"text2", 2},
    {"text3", 3},
    {"text4", 4},
    {"text5", 5},
    {"text6", 6},
    {"text7", 7},
    {"text8", 8},
    {"text9", 9},
    {"text10", 10},
    {"labeltext1", 12, true},
    {"labeltext2", 13, true},
    {"labeltext3", 14, true},
    {"labeltext4", 15, true},
    {"labeltext5", 16, true},
};
constexpr Linea lineasEquipo[] = {
    {"header1", 1},        {"header2", 2},        {"header3", 3},         {"header4", 4},
    {"header5", 5},        {"footer1", 6},        {"footer2", 7},         {"footer3", 8},
    {"footer4", 9},        {"footer5", 10},       {"footer6", 11, true},  {"footer7", 12, true},
    {"footer8", 13, true}, {"footer9", 14, true}, {"footer10", 15, true},
};

struct TextosLibres {
    const char* tipo;
    const char* tabla;
    const char* clave;   // beside the counter
    const char* nombre;  // column that the monitor shows
    const char* rotulo;
    // Only a view: the table of lines must outlive it, as the constants above do.
    std::span<const Linea> lineas;
};
// The functions below tell the two kinds apart by the address of these constants. Pass the
// constants themselves, since a copy would be treated as a scale.
constexpr TextosLibres departamentos{"free", "mbd.departments", "code",
                                     "name", "Datos Dpto.: ",   lineasDepartamento};
constexpr TextosLibres equipos{"eqpfree", "mbd.scales", "number", "ip", "Datos Balanza.: ", lineasEquipo};

// The counters that have a department, or the one of a scale.
QList<int> mostradoresCon(const TextosLibres& textos, const Value& numero) {
    QList<int> mostradores;
    // A department can stand on several counters and gets its texts on all of them. For a scale
    // only the first counter found counts. Rows whose counter is not in mbd.counters are left out.
    for (const auto fila : ConexionBalanza.query(
             u"select counter from %1 where %2=? and counter in (select code from mbd.counters) order by"
             " counter"_qs.arg(QLatin1String(textos.tabla), QLatin1String(textos.clave)),
             {numero}))
        if (mostradores.isEmpty() || &textos == &departamentos) mostradores += int(fila[0].whole());
    return mostradores;
}

// The rows that the scale has taken.
Values enviarTextos(const Database& tienda, const TextosLibres& textos) {
    TablaBalanza balanza(textos.tabla, {textos.clave, "counter"});
    Values llegadas;
    PumpClock reloj;
    // First the deleted ones, which leave the shop once the scale has cleared them.
    for (Recordset& fila : tienda.query(
             "select rowid as fila,* from gen_sam where tipo=? order by baja,numero", {textos.tipo})) {
        const Value numero = fila["numero"];
        const bool baja = fila["baja"].isTrue();
        QList<int> mostradores = mostradoresCon(textos, numero);
        const bool existe = !mostradores.isEmpty();
        // The name shown is the one that the scale has at this moment, taken from the first
        // counter before anything is overwritten.
        if (existe)
            MostrarInfo((baja ? "Baja " : "") + QString(textos.rotulo) + numero.text() + " " +
                        balanza.valor({numero, mostradores[0]}, textos.nombre).text());
        Columns columnas;
        bool vacia = true;  // it waits for no scale
        for (const Linea& linea : textos.lineas) {
            const Value texto = fila["txt" + digits(linea.texto, 2)];
            // Judged before the next line skips anything, so a row whose only text is in txt12 is
            // not empty, even if that text is not sent.
            vacia = vacia && isBlank(texto.text());
            if (linea.queda && (baja || !existe)) continue;
            // A null clears the column. For a deleted row this empties the texts and leaves the
            // row itself on the scale.
            columnas.append(
                {linea.columna, baja || texto.isNull() ? Value() : ConvertirTextoBalanza(texto.text())});
        }
        // Only in this mode does a department that the scale lacks get a new row, on the first
        // counter.
        if (!existe && !baja && Marcas.ModoUpper && &textos == &departamentos)
            mostradores += PrimerMostrador().value_or(0);
        const auto escribir = [&] {
            for (const int mostrador : mostradores) balanza.escribir({numero, mostrador}, columnas);
        };
        // A failed row is neither deleted from the shop nor returned as taken. Without any counter
        // there is nothing to write, and the row goes on to the steps below.
        if (!mostradores.isEmpty() && !enviarFila(textos.rotulo + numero.text(), escribir)) continue;
        if (baja) {
            tienda.execute("delete from gen_sam where rowid=?", {fila["fila"]});
        } else {
            // An empty row with no place on the scale counts as taken, or it would wait for ever.
            // One with text, say for department 12 that no counter has, is not returned and is
            // reported, unless it is already noted as sent.
            if (vacia || !mostradores.isEmpty()) {
                llegadas += fila["fila"].value();
            } else if (fila["tran_txt"].text() != Enviado) {
                MostrarYAnotar(textos.rotulo + numero.text() + ": la balanza no lo tiene");
            }
            AvanzarBarraMonitor();
        }
        reloj.step();
    }
    return llegadas;
}

}  // namespace

// The parameter is not used: each run goes through all rows of both kinds.
void MUE_EnviaDesDPT(bool) {
    pasoEnvio("MUE_EnviaDesDPT", [](const Database& tienda) {
        if (!PrimerMostrador()) return;
        const FilasEnCamino cambios(tienda, Dato::Textos, true);
        cambios.enviadas(enviarTextos(tienda, departamentos) + enviarTextos(tienda, equipos));
    });
}
