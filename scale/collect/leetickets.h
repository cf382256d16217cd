#pragma once

// Collects the finished tickets of the scale: into the shop with lines and totals, then marked on the scale.
// Afterwards Estado.ErrorComunicacion is 1 when the shop or the link failed or the user stopped. A ticket
// that can't be stored stays on the scale and sets Monitor.QuedanTiques.
void LeeTickets();
