#include "scale/link/sistemassorbel.h"

// This program talks to no scale of the older kind, so there is nothing to read: the list stays as it is.
void LeerSistemas() {}
