#pragma once

// Collects the finished tickets of the scale: into the shop with lines and totals, then marked on the scale.
// Afterwards Estado.ErrorComunicacion is 1 when a ticket wasn't stored, the link failed or the user stopped.
void LeeTickets();
