#pragma once
#include "platform/link/ssh.h"

// Files on a scale, over SSH. Nothing happens, and nothing is told, when the scale does not answer.

// A session for several transfers. SshError when the scale refuses the login or shows another key than at the
// first contact: the keys stand in `etc/clavesssh.txt`, and a scale that was replaced is accepted again once
// its line there is deleted. Before the first contact with any other scale, the server scale must show its
// own.
void AbrirSesionSsh(const QString& balanza);
void CerrarSesionSsh();

// A session of one's own with the same login. It stays closed when the scale does not answer.
void AbrirSsh(SshLink& sesion, const QString& balanza);

enum Transferencia {
    ImagenArticulo = 1,
    ImagenFamilia = 2,
    ImagenVendedor = 3,
    ImagenPublicidad = 4,
    ImagenLogo = 5,
    VolcadoLimpio = 10,
    LeerConfiguracion = 11  // opens and closes the session itself; sets Estado.VersionBalanza
};

// False: not done; the log says why.
bool TransferirBalanza(int modo, const QString& balanza, const QString& fichero = {});

// Takes the publicity pictures off the scale. SshError
void BorrarImagenes(const QString& balanza);
