#pragma once

// The work folders beside the program, the work database `dirtmpvekta\tmp.mdb`, new and empty for the
// companion programs, and import and export templates that were dropped beside the program moved to `etc`.
void CrearBaseTrabajo();
