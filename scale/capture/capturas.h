#pragma once

// The whole capture, on the monitor: connects, runs the steps below until one fails or the user stops it, and
// ends the connection.
void AbsorberDatosBalanza();

// Takes over into the shop what a scale knows. Each step reads its tables of the scale at once, adds and
// overwrites shop rows, never deletes one, and can be stopped between records. A failure is told on the
// monitor and in the log and sets Estado.ErrorComunicacion to 1.
void ComprobarArticulos();  // changes nothing, and fails where the articles can't be read
void CapturaMostradores();  // but for the one that a new shop has supposed
void CapturaFamilias();
void CapturaVendedores();
void CapturaIva();
void CapturaArticulos();
void CapturaTextosArticulos();
void CapturaClientes();
