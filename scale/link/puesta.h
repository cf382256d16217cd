#pragma once

// What is done first with every new connection: it sets the scale's options as the shop has them, and reads
// the version of its software. Throws when a statement fails.
void PonerBalanzaAPunto();
