#pragma once
#include <QDateTime>
#include <optional>

// What a job leaves for the program that ordered it: empty files whose names are the message, beside the
// program or in the folder of the shop that is served.

// How a job ended; also the exit status of the program.
enum class ResultadoTrabajo {
    Hecho = 0,
    Fallido = 1,
    ConReparos = 2,  // done, but not all that was asked for; the log tells what is missing
};

enum class MarcaTrabajo { Ninguna, Envio, Recepcion };

// Those of an earlier job: of the shop that is served, or of one that isn't chosen yet. With a time, only
// those that were left before it.
void BorrarMarcasTrabajo(std::optional<int> tienda = {}, const QDateTime& antesDe = {});

// `envok.dat` or `enverr.dat` for a send, `recok.dat` or `recerr.dat` for a collection.
void DejarMarcaTrabajo(bool envio, bool correcto);

// The same with a line in `resumen.txt` where there are several shops. The code is 1 for a good end and any
// other number for a bad one, plus 10000 for a send.
void EscribirResultado(int codigo);
void DejarResultado(MarcaTrabajo marca, bool correcto);
