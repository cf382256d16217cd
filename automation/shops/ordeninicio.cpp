#include "automation/shops/ordeninicio.h"

#include <QThread>

#include "automation/commands/definiciones.h"
#include "core/log/intentar.h"
#include "core/log/log.h"
#include "platform/files/filestamp.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"

namespace {

constexpr const char* fichero = "multistart.ord";
constexpr int plazo = 1000;  // milliseconds in which a launcher, or a start just before this one, may read it

std::optional<int> numeroDeTienda(const QString& linea) {
    const double numero = roundHalfEven(leadingNumber(linea));
    if (numero < 0 || numero > std::numeric_limits<qint16>::max()) return {};
    return int(numero);
}

}  // namespace

std::optional<OrdenInicio> LeerOrdenInicio() {
    if (!LineaDelPrograma().isEmpty() || !hasMarker(fichero)) return {};
    QStringList lineas;
    IntentarConFicheros([&] { lineas = readTextLines(besideProgram(fichero)); });
    return OrdenInicio{.idioma = lineas.value(0),
                       .parametros = lineas.value(1),
                       .baseDatos = lineas.value(2),
                       .nombre = lineas.value(3),
                       .accion = lineas.value(4),
                       .tienda = lineas.size() > 5 ? numeroDeTienda(lineas[5]) : std::nullopt,
                       .usuario = lineas.value(6),
                       .completa = lineas.size() >= 7};
}

std::optional<OrdenInicio> TomarOrdenInicio() {
    const auto orden = LeerOrdenInicio();
    if (!orden) return {};
    EscribirLog("Check_multi() --> Detectado multistart.ord");
    IntentarConFicheros(
        [&] { replaceFile(besideProgram("multistart.cop"), readFile(besideProgram(fichero))); });
    QThread::msleep(plazo);
    removeFile(besideProgram(fichero));
    return orden;
}

void DescartarOrdenInicio() {
    if (!LeerOrdenInicio()) return;
    const FileStamp sello(besideProgram(fichero));
    QThread::msleep(plazo);
    if (!hasMarker(fichero) || FileStamp(besideProgram(fichero)) != sello) return;
    removeFile(besideProgram(fichero));
    EscribirLog("multistart.ord descartada");
}
