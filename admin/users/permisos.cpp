#include "admin/users/permisos.h"

#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"

bool Permitido(int permiso) {
    if (!Parametros.UsuariosActivos) return true;
    switch (permiso) {
        case Cualquiera:
            return true;
        case SoloAdministrador:
            return ComprobarAdministrador();
        case SoloAdministradorSinIcono:
            if (UsuarioActual.Nombre == Administrador) return true;
            showMessage(LeerTextoIdioma(Txt::SoloAdministrador));
            return false;
        case FamiliasDeTodos:
            if (UsuarioActual.SeccionUsuario == 0) return ComprobarPermiso(DerechoFamilias);
            showMessage(LeerTextoIdioma(Txt::SinPermiso), Icon::Critical);
            return false;
        case DerechoVerArticulos:
            return TienePermiso(DerechoArticulos) || ComprobarPermiso(permiso);
        default:
            return ComprobarPermiso(permiso);
    }
}
