#pragma once

// What is erased on a scale.

// The tickets that this shop file has stored as the scale has them; any other stays, is named in the log and
// sets Monitor.QuedanTiques. A damaged shop file erases nothing. Dumps come before where the settings ask for
// them. With `numeracion` 0 the ticket numbers begin again, otherwise each seller's last number is kept.
// `completo` brings the scale back to its first day: everything is emptied, collected or not. False: stopped
// or failed, and Estado.ErrorComunicacion is 1.
bool Capa1A_GA_Erase_totals(int numeracion, bool completo);

// Commands of the user. The articles go only after a question and a collection without errors.
void BorrarArticulosBalanza();
void BorrarTeclasBalanza();

// The master data of the scale that is connected; its tickets, totals and own accounts stay. False: some of
// it is still there, and Estado.ErrorComunicacion is 1.
bool BorrarDatosServidor();
