#pragma once

// What is erased on a scale.

// Erases the tickets on the scale that this shop file has stored just so. Any other ticket stays, is named in
// the log and sets Monitor.QuedanTiques. If the shop file is damaged, nothing is erased. Where the settings
// ask for it, the scale's data are copied first. With `numeracion` 0 the ticket numbers begin again,
// otherwise each seller's last number is kept. `completo` brings the scale back to its first day: everything
// is erased, collected or not. False: stopped or failed, and Estado.ErrorComunicacion is 1.
bool Capa1A_GA_Erase_totals(int numeracion, bool completo);

// Commands of the user. The articles go only after a question and a collection without errors.
void BorrarArticulosBalanza();
void BorrarTeclasBalanza();

// The master data of the scale that is connected; its tickets, totals and own accounts stay. False: some of
// it is still there, and Estado.ErrorComunicacion is 1.
bool BorrarDatosServidor();

// Erases the master data of each of `SistemasSorbel`. Nothing fills that list, so it only sets the monitor.
void KILLSRV();
