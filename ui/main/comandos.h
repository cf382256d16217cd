#pragma once
#include <QString>

// What the main window's commands do besides opening a window. Rights are tested before, see orden.h.

// With the scales.
void RecibirTiquets();
void FinDeDia();
void ReiniciarBalanza();  // as it left the factory
void PararOReanudarCiclo();
void CancelarImportacion();

// Printed by the auxiliary program; True hands it the shop's number.
void Listado(const QString& orden, bool conTienda = true);

// The exchange file.
void ImportarFicheroGlobal();
void ExportarFicheroGlobal();
void ExportarArticulosCambiados();
void ExportarArticulos();

void GenerarTotalesDat();  // of today

// The files of the shop's system.
void ImportarFicheroDeTienda();
void ImportarFicheroSoltado(
    const QString& ruta);  // empty: what was dropped is no file. Tests the right itself
void ConvertirItems();
void ImportarMuestra();

// The shop and the program.
void BorradoGeneral(int modo);
void GenerarBaseVacia();
void AbsorberEstructura();
void Configurar();
void ComandoLibre(int indice);
void ConsolaSQL();
void CerrarSesion();
void EntrarYMostrar();  // ends the program when nobody logs in
void SalirDelPrograma();
