#pragma once

// Collects the finished tickets of the scale: stores them in the shop with their lines and totals, and then
// marks them on the scale. Afterwards Estado.ErrorComunicacion is 1 when the shop or the connection has
// failed or the user has stopped it. A ticket that can't be stored stays on the scale and sets
// Monitor.QuedanTiques.
void LeeTickets();
