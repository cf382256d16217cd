#pragma once
#include <algorithm>

#include "automation/jobs/encargo.h"

// Jobs that open a window. The user works in it as usual, and the job is over when it is closed.

void editarEn(const char* ventana);
void quitarMarcaDeMarcha(const Encargo& encargo);

template <size_t largo>
struct NombreVentana {
    constexpr NombreVentana(const char (&nombre)[largo]) { std::copy_n(nombre, largo, letras); }
    char letras[largo];
};

template <NombreVentana ventana>
void editar(Encargo&) {
    editarEn(ventana.letras);
}

// Opened by a command, these don't tell other programs by `tesselrun.txt` that this one runs.
template <NombreVentana ventana>
void editarSinMarca(Encargo& encargo) {
    quitarMarcaDeMarcha(encargo);
    editarEn(ventana.letras);
}

void editarTeclas(Encargo& encargo);
void elegirEditorDeBarras(Encargo& encargo);
void editarFormatosImport(Encargo& encargo);
