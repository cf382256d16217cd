#pragma once

// Gives the program the windows that ask for passwords.
void ConectarAdministracion();
