#include <span>

#include "core/state/estado.h"
#include "platform/pump/pump.h"
#include "scale/link/monitor.h"
#include "scale/link/texto.h"
#include "scale/send/marco.h"
#include "scale/send/pasos.h"
#include "scale/send/pendientes.h"
#include "scale/send/tablabalanza.h"

namespace {

// Where a line of the shop's free texts stands on the scale.
struct Linea {
    const char* columna;
    int texto;
    bool queda = false;  // not for a new row, and not cleared with the others
};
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
    std::span<const Linea> lineas;
};
constexpr TextosLibres departamentos{"free", "mbd.departments", "code",
                                     "name", "Datos Dpto.: ",   lineasDepartamento};
constexpr TextosLibres equipos{"eqpfree", "mbd.scales", "number", "ip", "Datos Balanza.: ", lineasEquipo};

void enviarTextos(const Database& tienda, const TextosLibres& textos, int mostrador) {
    TablaBalanza balanza(textos.tabla, {textos.clave, "counter"});
    PumpClock reloj;
    // First the deleted ones, which leave the shop once the scale has cleared them.
    for (Recordset& fila :
         tienda.query("select * from gen_sam where tipo=? order by baja,numero", {textos.tipo})) {
        const Value numero = fila["numero"];
        const bool baja = fila["baja"].isTrue();
        const bool existe = balanza.contiene({numero, mostrador});
        if (existe)
            MostrarInfo((baja ? "Baja " : "") + QString(textos.rotulo) + numero.text() + " " +
                        balanza.valor({numero, mostrador}, textos.nombre).text());
        Columns columnas;
        for (const Linea& linea : textos.lineas) {
            if (linea.queda && (baja || !existe)) continue;
            const Value texto = fila[u"txt%1"_qs.arg(linea.texto, 2, 10, QChar(u'0'))];
            columnas.append(
                {linea.columna, baja || texto.isNull() ? Value() : ConvertirTextoBalanza(texto.text())});
        }
        const bool anadir = !baja && Marcas.ModoUpper && &textos == &departamentos;
        const auto escribir = [&] { balanza.escribir({numero, mostrador}, columnas); };
        if ((existe || anadir) && !enviarFila(textos.rotulo + numero.text(), escribir)) continue;
        if (baja) {
            fila.remove();
        } else {
            AvanzarBarraMonitor();
        }
        reloj.step();
    }
}

}  // namespace

// The scale's own department and scale rows belong to its first counter.
void MUE_EnviaDesDPT(bool) {
    pasoEnvio("MUE_EnviaDesDPT", [](const Database& tienda) {
        const auto mostrador = PrimerMostrador();
        if (!mostrador) return;
        const Pendientes cambios(tienda, {"gen_sam", "tran_txt", "tipo in ('free','eqpfree')"}, true);
        enviarTextos(tienda, departamentos, *mostrador);
        enviarTextos(tienda, equipos, *mostrador);
        cambios.enviadas();
    });
}
