#pragma once

// Gives the start the settings window of a first run, and the counter that was named there.
void ConectarConfiguracion();
