#pragma once

// A new, empty shop database at Rutas.RutaBaseDatos, where no file may be yet. It appears complete or not at
// all; FatalError when it can't be made.
void CrearBaseVacia();
