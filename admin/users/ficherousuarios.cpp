#include "admin/users/ficherousuarios.h"

#include <algorithm>

#include "core/settings/codificar.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

namespace {

QString usersFile() { return besideProgram("pass.sec"); }

QChar checkCharacter(const QString& text) {
    int sum = 0;
    for (int i = 0; i < text.size(); ++i) sum += text[i].unicode() * (i % 88 + 1);
    return QChar(35 + sum % 89);
}

RegistroUsuario decode(const QString& line) {
    const QString text = DecodificarTexto(line);
    const QStringList fields = text.split(';');
    RegistroUsuario user;
    user.Linea = line;
    user.Nombre = fields[0];
    const QByteArray rights = QByteArray::fromHex(fields.value(2).toLatin1());
    user.Integro = fields.size() >= 5 && rights.size() == sizeof user.Derechos &&
                   checkCharacter(text.chopped(1)) == text.back();
    if (!user.Integro) return user;
    user.Cifrada = fields[1];
    std::ranges::copy(rights, user.Derechos);
    user.SeccionUsuario = fields[3].toInt();
    return user;
}

QString encode(const RegistroUsuario& user) {
    if (!user.Integro) return user.Linea;
    const QByteArray rights(reinterpret_cast<const char*>(user.Derechos), sizeof user.Derechos);
    const QString text = user.Nombre + ';' + user.Cifrada + ';' + QString::fromLatin1(rights.toHex()) + ';' +
                         digits(user.SeccionUsuario, 3) + ';';
    return CodificarTexto(text + checkCharacter(text));
}

}  // namespace

bool HayFicheroUsuarios() { return isPlainFile(usersFile()); }

QList<RegistroUsuario> LeerFicheroUsuarios() {
    QList<RegistroUsuario> users;
    for (const QString& line : readTextLines(usersFile()))
        if (!line.isEmpty()) users.append(decode(line));
    return users;
}

void GuardarFicheroUsuarios(const QList<RegistroUsuario>& usuarios) {
    QStringList lines;
    for (const RegistroUsuario& user : usuarios) lines.append(encode(user));
    replaceTextLines(usersFile(), lines, true);
}
