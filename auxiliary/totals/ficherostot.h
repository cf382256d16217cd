#pragma once
#include "auxiliary/totals/clases.h"

// Totals that are not in the shop's database yet: other software leaves them in `gtmaq.tot`, `gtart.tot` and
// `gtvend.tot`. The files stay as they are.

QString RutaFicheroTot(TipoTotales tipo);

struct ImportacionTot {
    int sumadas = 0;  // lines
    QString fallo;    // for the user, with file and line. The lines before that one stay added
};

// Adds the kind's file, if there is one, to the work table `totales`.
ImportacionTot ImportarFicheroTot(TipoTotales tipo);
