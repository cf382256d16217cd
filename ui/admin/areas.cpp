/*
 * Fills the hooks in Areas through which the rest of the program asks for a password: with windows
 * when there is a display, otherwise with a login that is logged and refused.
 */
#include "ui/admin/areas.h"

#include "core/log/log.h"
#include "core/state/areas.h"
#include "core/texts/textos.h"
#include "platform/forms/application.h"
#include "ui/admin/especial.h"
#include "ui/admin/login.h"

void ConectarAdministracion() {
    if (Application::someoneIsThere()) {
        Areas.PedirLogin = PedirLogin;
        Areas.PedirClaveEspecial = PedirClaveEspecial;
    } else {
        // A window that nobody sees would wait for ever.
        Areas.PedirLogin = [] {
            EscribirLog(LeerTextoIdioma(Txt::AccesoDenegado) + " : no display");
            return false;
        };
    }
}
