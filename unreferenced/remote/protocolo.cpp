#include "unreferenced/remote/protocolo.h"

#include "admin/users/derechos.h"
#include "admin/users/usuarios.h"
#include "core/log/log.h"
#include "core/state/fatalerror.h"
#include "core/state/parametros.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "unreferenced/remote/orden.h"

namespace {

constexpr int headLength = 26;
constexpr int toTheEnd = -1;

struct SubOrder {
    const char* kind;
    const char* code;
    int width;     // of the argument
    int shortest;  // of all that was received
    bool numeric;
    QList<Derecho> rights;  // one of them is needed
    QString (*run)(const OrdenRemota&);
};

// clang-format off
const SubOrder subOrders[] = {
    {"CST", "CL", 7,        33, false, {DerechoVerArticulos, DerechoArticulos}, ListarPlusRemoto},
    {"CST", "CA", 6,        33, false, {DerechoVerArticulos, DerechoArticulos}, ConsultarArticuloRemoto},
    {"CST", "CP", 8,        34, true,  {DerechoVerArticulos, DerechoArticulos}, ListarPreciosRemoto},
    {"CST", "CM", 3,        29, true,  {},                                      ListarMostradoresRemoto},
    {"PRG", "PA", toTheEnd, 26, false, {DerechoArticulos},                      GuardarArticuloRemoto},
    {"PRG", "BA", 6,        32, false, {DerechoArticulos},                      BorrarArticuloRemoto},
    {"PRG", "PP", 15,       41, true,  {DerechoTextosArticulos},                CambiarPrecioRemoto},
};
// clang-format on

QString codeOf(const QString& message) { return cut(message, 25, 2); }

bool isControl(QChar character) { return character < u' '; }

// A CR would be trimmed like a blank, and let a price through that lacks its last digit.
bool isNumber(const QString& argument) {
    return std::ranges::none_of(argument, isControl) && regionalNumber(argument);
}

const SubOrder& subOrderOf(const QString& message) {
    for (const SubOrder& order : subOrders)
        if (cut(message, 4, 3) == order.kind && codeOf(message) == order.code) return order;
    throw OrdenMalFormada("orden desconocida");
}

bool logIn(const QString& message, Usuario& user) {
    user = {.Nombre = cutTrimmed(message, 7, 8).toLower(), .Clave = cutTrimmed(message, 15, 8).toLower()};
    return CargarUsuario(user, false);
}

bool mayRun(const SubOrder& order, const Usuario& user) {
    return order.rights.isEmpty() ||
           std::ranges::any_of(order.rights, [&](Derecho right) { return TienePermiso(right, user); });
}

QString dispatch(const QString& message) {
    if (message.size() < headLength || !message.startsWith(u"KRW"))
        throw OrdenMalFormada("cabecera no válida");
    Usuario user;
    if (Parametros.UsuariosActivos && !logIn(message, user)) return RespuestaNoLogin;

    const SubOrder& order = subOrderOf(message);
    const QString argument = message.mid(headLength, order.width);
    if (message.size() < order.shortest || (order.numeric && !isNumber(argument)))
        throw OrdenMalFormada("argumento no válido");
    if (Parametros.UsuariosActivos && !mayRun(order, user)) return RespuestaNoLogin;
    return order.run({argument, user});
}

// Nothing else of a message goes into the log: it carries a password.
void logRefusal(const QString& message, const QString& reason) {
    QString code = codeOf(message);
    std::ranges::replace_if(code, isControl, QChar(u'?'));
    EscribirLog(u"Orden remota \"%1\" rechazada: %2"_qs.arg(code, reason));
}

}  // namespace

QString ProcesarOrdenRemota(const QString& recibido) {
    try {
        const QString reply = dispatch(recibido);
        if (reply == RespuestaNoLogin) logRefusal(recibido, "acceso denegado");
        return reply + u'\r';
    } catch (const FatalError&) {
        throw;
    } catch (const std::exception& error) {
        logRefusal(recibido, QString::fromUtf8(error.what()));
        return RespuestaNack + u'\r';
    }
}
