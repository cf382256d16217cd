#pragma once

// Tells the start of the program what users, backups and the purge do for it.
void ConectarAdministracion();
