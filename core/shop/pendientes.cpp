#include "core/shop/pendientes.h"

#include <algorithm>

#include "core/log/intentar.h"
#include "core/shop/ficheros.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

QString fichero() { return FicheroTienda("pendientes.txt"); }

QString aLinea(const Pendiente& nota) {
    return QStringList{nota.que,
                       nota.motivo,
                       nota.texto,
                       QString::number(int(nota.repara)),
                       nota.dia.toString(Qt::ISODate),
                       nota.desde.toString(Qt::ISODate)}
        .join(u'\t');
}

Pendiente deLinea(const QString& linea) {
    const QStringList campos = linea.split(u'\t');
    return {.que = campos.value(0),
            .motivo = campos.value(1),
            .texto = campos.value(2),
            .repara = Repara(campos.value(3).toInt()),
            .dia = QDate::fromString(campos.value(4), Qt::ISODate),
            .desde = QDateTime::fromString(campos.value(5), Qt::ISODate)};
}

bool esDe(const Pendiente& nota, const QString& que) {
    return nota.que.compare(que, Qt::CaseInsensitive) == 0;
}

// Takes away what is done, and puts what is new before the others.
void cambiar(const std::function<bool(const Pendiente&)>& hecho, const QList<Pendiente>& nuevas = {}) {
    if (nuevas.isEmpty() && !isPlainFile(fichero())) return;
    IntentarConFicheros([&] {
        changeTextLines(fichero(), [&](QStringList& lineas) {
            lineas.removeIf([&](const QString& linea) { return hecho(deLinea(linea)); });
            for (qsizetype lugar = 0; const Pendiente& nueva : nuevas)
                if (std::ranges::none_of(lineas, [&](const QString& linea) {
                        const Pendiente otra = deLinea(linea);
                        return esDe(otra, nueva.que) && otra.dia == nueva.dia;
                    }))
                    lineas.insert(lugar++, aLinea(nueva));
        });
    });
}

}  // namespace

void AnotarPendiente(const Pendiente& nota) {
    cambiar([](const Pendiente&) { return false; }, {nota});
}

void QuitarPendiente(const QString& que, QDate desde, QDate hasta) {
    cambiar([&](const Pendiente& nota) {
        return esDe(nota, que) && (desde.isNull() || (nota.dia >= desde && nota.dia <= hasta));
    });
}

void RenovarPendientes(Repara finDeDia, const QList<Pendiente>& quedan) {
    cambiar([&](const Pendiente& nota) { return nota.repara <= finDeDia; }, quedan);
}

QString TextoPendientes() {
    if (!isPlainFile(fichero())) return {};
    QStringList motivos, frases;
    QList<QStringList> textos;
    try {
        for (const QString& linea : readTextLines(fichero())) {
            const Pendiente nota = deLinea(linea);
            if (nota.desde > QDateTime::currentDateTime()) continue;
            if (!motivos.contains(nota.motivo)) {
                motivos << nota.motivo;
                textos << QStringList();
            }
            textos[motivos.indexOf(nota.motivo)] << nota.texto;
        }
    } catch (const FileError&) {
        // Another look follows in two seconds.
    }
    for (qsizetype i = 0; i < motivos.size(); ++i) {
        textos[i].removeDuplicates();
        frases << motivos[i] + textos[i].join(", ");
    }
    return frases.join(". ");
}
