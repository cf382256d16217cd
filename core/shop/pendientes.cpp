/*
 * Keeps the shop's open notes in a text file, one tab-separated line for each note, with new ones
 * put on top. Reading parses the whole file afresh and gives an empty list when it is absent or
 * can't be read. Writing goes through one helper that takes a change to the list of lines. The
 * text for the window gathers the notes that are due under their reasons.
 */
#include "core/shop/pendientes.h"

#include <algorithm>

#include "core/log/intentar.h"
#include "core/shop/ficheros.h"
#include "core/texts/textos.h"
#include "platform/files/changelines.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

QString fichero() { return FicheroTienda("pendientes.txt"); }

// The order of the fields must match the indexes in deLinea().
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
    // value() gives an empty string for a missing column, so a short line still becomes a note,
    // with Repara 0 (Ficheros) and null dates.
    const QStringList campos = linea.split(u'\t');
    return {.que = campos.value(0),
            .motivo = campos.value(1),
            .texto = campos.value(2),
            .repara = Repara(campos.value(3).toInt()),
            .dia = QDate::fromString(campos.value(4), Qt::ISODate),
            .desde = QDateTime::fromString(campos.value(5), Qt::ISODate)};
}

// Every two seconds for the main window, mostly without a file. What can't be read now is read then.
QList<Pendiente> leidas() {
    QList<Pendiente> notas;
    if (!isPlainFile(fichero())) return notas;
    try {
        for (const QString& linea : readTextLines(fichero())) notas << deLinea(linea);
    } catch (const FileError&) {
    }
    return notas;
}

bool esDe(const Pendiente& nota, const QString& que) {
    return nota.que.compare(que, Qt::CaseInsensitive) == 0;
}

void cambiar(const std::function<void(QStringList& lineas)>& cambio) {
    IntentarConFicheros([&] { changeTextLines(fichero(), cambio); });
}

}  // namespace

void AnotarPendiente(const Pendiente& nueva) {
    cambiar([&](QStringList& lineas) {
        // Checked inside the change, on the same list that takes the new line. The name ignores
        // case.
        const bool esta = std::ranges::any_of(lineas, [&](const QString& linea) {
            const Pendiente nota = deLinea(linea);
            return esDe(nota, nueva.que) && nota.dia == nueva.dia;
        });
        if (!esta) lineas.prepend(aLinea(nueva));
    });
}

std::optional<Pendiente> BuscarPendiente(const QString& que) {
    for (const Pendiente& nota : leidas())
        if (esDe(nota, que)) return nota;
    return {};
}

void QuitarPendiente(const QString& que, QDate desde, QDate hasta) {
    // Without a note of that name no change of the file is begun.
    if (!BuscarPendiente(que)) return;
    cambiar([&](QStringList& lineas) {
        lineas.removeIf([&](const QString& linea) {
            const Pendiente nota = deLinea(linea);
            return esDe(nota, que) && (desde.isNull() || (nota.dia >= desde && nota.dia <= hasta));
        });
    });
}

void RenovarPendientes(Repara finDeDia, const QList<Pendiente>& quedan) {
    cambiar([&](QStringList& lineas) {
        // This relies on the order of Repara: FinDeDia (1) removes itself and Ficheros (0),
        // Ficheros only itself, and Ninguno (2) outlasts both.
        lineas.removeIf([&](const QString& linea) { return deLinea(linea).repara <= finDeDia; });
        // The rising index keeps the order of the list: A and B before an old C give A, B, C.
        for (qsizetype lugar = 0; const Pendiente& nota : quedan) lineas.insert(lugar++, aLinea(nota));
    });
}

QString TextoPendientes() {
    // The two lists run in parallel: textos[i] holds the texts for motivos[i].
    QStringList motivos, frases;
    QList<QStringList> textos;
    for (const Pendiente& nota : leidas()) {
        if (nota.desde > QDateTime::currentDateTime()) continue;
        // toInt() gives 0 for words, which are then used as they stand.
        const int texto = nota.motivo.toInt();
        const QString motivo = texto > 0 ? LeerTextoIdioma(TextId{texto}) : nota.motivo;
        if (!motivos.contains(motivo)) {
            motivos << motivo;
            textos << QStringList();
        }
        textos[motivos.indexOf(motivo)] << nota.texto;
    }
    for (qsizetype i = 0; i < motivos.size(); ++i) {
        textos[i].removeDuplicates();
        // Reasons "A: ", "B: ", "A: " with texts x, y, z become "A: x, z. B: y".
        frases << motivos[i] + textos[i].join(", ");
    }
    return frases.join(". ");
}

QString AhoraConMotivo(const QString& motivo) {
    return QDateTime::currentDateTime().toString(u"dd/MM HH:mm ") + motivo;
}
