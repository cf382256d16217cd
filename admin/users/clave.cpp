#include "admin/users/clave.h"

#include <crypt.h>

#include <QRandomGenerator>

#include "platform/text/failure.h"

namespace {

QString hash(const QString& clave, const QByteArray& setting) {
    const auto data = std::make_unique<crypt_data>();
    const char* result =
        crypt_r(clave.trimmed().toLower().toUtf8().constData(), setting.constData(), data.get());
    return result && *result == '$' ? QString::fromLatin1(result) : QString();
}

}  // namespace

QString CifrarClave(const QString& clave) {
    char setting[CRYPT_GENSALT_OUTPUT_SIZE];
    if (!crypt_gensalt_rn("$y$", 0, nullptr, 0, setting, sizeof setting))
        throw Failure("no salt for a password");
    return hash(clave, setting);
}

bool ClaveCorrecta(const QString& clave, const QString& cifrada) {
    if (clave.trimmed().isEmpty() || !cifrada.startsWith('$')) return false;
    return hash(clave, cifrada.toLatin1()) == cifrada;
}

QString ClaveAleatoria() {
    constexpr QLatin1String characters("abcdefghijklmnopqrstuvwxyz0123456789");
    QString clave;
    for (int i = 0; i < 12; ++i)
        clave += characters[QRandomGenerator::system()->bounded(int(characters.size()))];
    return clave;
}
