/*
 * Tells the ordering program how a job ended, by which of four files exists. DejarResultado()
 * keeps the result in the shared state and turns it into a code; EscribirResultado() splits the
 * code into direction and outcome, and DejarMarcaTrabajo() picks the file by these two. Leaving a
 * mark doesn't call for the removal of its opposite, so old ones have to go through
 * BorrarMarcasTrabajo() beforehand.
 */
#include "automation/commands/resultado.h"

#include <QFileInfo>

#include "core/log/intentar.h"
#include "core/shop/ficheros.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"

namespace {

// Indexed by envio, then correcto: a collection and a bad end come first, so marcas[1][1] is
// "envok.dat". The texts below keep the same order.
constexpr const char* marcas[2][2] = {{"recerr.dat", "recok.dat"}, {"enverr.dat", "envok.dat"}};
constexpr const char* textos[2][2] = {{"Recepción Erronea.", "Recepción Correcta"},
                                      {"Envio Erroneo", "Envio Correcto"}};
constexpr int rayas[2] = {55, 27};

QString numeroTienda() { return digits(Estado.NumeroTienda, 2); }

void anotarResumen(bool envio, bool correcto) {
    constexpr qint64 longitudMaxima = 1'000'000;
    const QString fichero = besideProgram("resumen.txt");
    // Looked at before writing, so the file starts anew with the first entry after it has passed
    // the limit.
    if (QFileInfo(fichero).size() > longitudMaxima) removeFile(fichero);
    const QStringList lineas{regional().dateTime(QDateTime::currentDateTime()), QString(rayas[envio], u'-'),
                             "Tienda " + numeroTienda() + " : " + textos[envio][correcto]};
    appendTextLine(fichero, lineas.join("\r\n"));
}

}  // namespace

void BorrarMarcasTrabajo(std::optional<int> tienda, const QDateTime& antesDe) {
    for (const auto& clase : marcas)
        for (const char* nombre : clase)
            IntentarConFicheros([&] {
                const QString marca =
                    tienda ? resolvePath(CarpetaTienda(*tienda), nombre) : FicheroTienda(nombre);
                if (antesDe.isNull() || QFileInfo(marca).lastModified() < antesDe) removeFile(marca);
            });
}

void DejarMarcaTrabajo(bool envio, bool correcto) {
    IntentarConFicheros([&] { placeMarker(FicheroTienda(marcas[envio][correcto])); });
}

void EscribirResultado(int codigo) {
    constexpr int deEnvio = 10000;
    // 10001 is a good send and 10002 a bad one; 1 and 2 are the same for a collection.
    const bool envio = codigo > deEnvio, correcto = (envio ? codigo - deEnvio : codigo) == 1;
    if (Estado.ModoMultitienda) IntentarConFicheros([&] { anotarResumen(envio, correcto); });
    DejarMarcaTrabajo(envio, correcto);
}

void DejarResultado(MarcaTrabajo marca, bool correcto) {
    const int resultado = correcto ? 1 : 2;
    if (marca == MarcaTrabajo::Envio) {
        Estado.ResultadoEnvio = resultado;
        EscribirResultado(10000 + resultado);
    } else if (marca == MarcaTrabajo::Recepcion) {
        Estado.ResultadoRecepcion = resultado;
        EscribirResultado(resultado);
    }
}
