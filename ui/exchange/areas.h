#pragma once

// Gives the exchange file its log window, where someone can see it.
void ConectarIntercambio();
