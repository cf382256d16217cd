#pragma once

// Collects the finished tickets of the scale: stores them in the shop with their lines and totals, and then
// marks them on the scale. Afterwards Estado.ErrorComunicacion is 1 when the shop or the connection has
// failed or the user has stopped it. A ticket that can't be stored stays on the scale and sets
// Monitor.QuedanTiques.
// A ticket whose lines or payments don't add up may still be being written. It is left for a later call, and
// stored as it stands once it has not changed for `EsperaTique`. Gives how many are left so.
int LeeTickets();
constexpr int EsperaTique = 10'000;  // milliseconds of this computer's own time
