#pragma once

// What every new connection does first: the scale's options follow the shop's, and its software version is
// read. Throws when a statement fails.
void PonerBalanzaAPunto();
