#pragma once

// The update files of the Farnow chain, in the folder that `pathmaj.txt` names.

struct ResultadoFarnow {
    enum { Convertido = 0, SinFicheros = 1, Bloqueado = 2 } Estado = Convertido;
    int Rechazadas = 0;  // lines; `farnow.log` quotes them
};

// Adds the articles of today's files to `bal.dat`; without the link it does nothing. A file is deleted only
// when its lines are safe in the next one, so after a FileError or a kill the next run goes on.
ResultadoFarnow ConvertirFicherosFarnow();
