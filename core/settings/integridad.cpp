#include "core/settings/integridad.h"

#include <QRandomGenerator>

#include "core/settings/codificar.h"
#include "platform/text/records.h"

namespace {

// Two numbers of four digits; their difference is the message.
constexpr int highestNumber = 5000;
constexpr int withoutUsers = 1327;
constexpr int withUsers = 2861;

}  // namespace

QString LineaIntegridad(bool usuariosActivos) {
    const int number = int(QRandomGenerator::global()->bounded(highestNumber));
    const int difference = usuariosActivos ? withUsers : withoutUsers;
    return CodificarTexto(digits(number, 4) + digits(number + difference, 4));
}

Integridad ComprobarIntegridad(const QString& valor) {
    const QString plain = DecodificarTexto(valor).left(8);
    bool number = false;
    plain.toInt(&number);
    if (!number || plain.size() < 8) return Integridad::NoEsNumero;
    const int difference = plain.mid(4).toInt() - plain.left(4).toInt();
    if (difference == withoutUsers) return Integridad::SinUsuarios;
    if (difference == withUsers) return Integridad::ConUsuarios;
    return Integridad::Falsa;
}
