#pragma once
#include <QString>
#include <stdexcept>

// Services that jobs call and that no area brings yet: a job that comes to one of them fails, and the log
// says so. Whoever builds one deletes it here and includes its own header where it is called.

inline void faltaServicio(const char* nombre) {
    throw std::runtime_error(std::string(nombre) + ": no disponible todavía en esta versión");
}

// Import control. The first takes a parameter line of the command definitions, the second one file.
inline void RealizarImportacion(const QString&) { faltaServicio("RealizarImportacion"); }
inline void Importar_Background(const QString&) { faltaServicio("Importar_Background"); }

// Files of the shops' systems.
inline void ZB_ImportaFicheros() { faltaServicio("ZB_ImportaFicheros"); }
inline void ConvertirItemsCsv() { faltaServicio("ConvertirItemsCsv"); }
inline void Zerbal_EnviaTiquetsPendientes(bool) { faltaServicio("Zerbal_EnviaTiquetsPendientes"); }
inline void ExportarTiquetsRx(bool, const QString&) { faltaServicio("ExportarTiquetsRx"); }
inline void ExportarTiquetsSdf() { faltaServicio("ExportarTiquetsSdf"); }
inline void ExportarVunaPendientes() { faltaServicio("ExportarVunaPendientes"); }

// Export templates.
inline void ExportarFinDeDiaPendientes() { faltaServicio("ExportarFinDeDiaPendientes"); }
