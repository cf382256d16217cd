#include "admin/users/derechos.h"

#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"

namespace {

constexpr LineaDerecho lines[] = {
    {DerechoFamilias, {678}},
    {DerechoVerArticulos, {1501}},
    {DerechoTextosArticulos, {81, 24}},
    {DerechoVacuno, {676}},
    {DerechoIva, {8}},
    {DerechoClientes, {1056}},
    {DerechoCodigosBarras, {23}},
    {DerechoVendedores, {25}},
    {DerechoTeclas, {1397}},
    {DerechoEnviarBaseMaestra, {204}},
    {DerechoEnviarArticulos, {230}},
    {DerechoEnviarModificaciones, {203}},
    {DerechoRecibirTotales, {1030, 161}},
    {DerechoConfigurarImportacion, {681}},
    {DerechoConfigurarExportacion, {680}},
    {DerechoConfiguracion, {683}},
    {DerechoBaseVacia, {249}},
    {DerechoBorradoGeneral, {237}},
    {DerechoImportar, {685}},
    {DerechoExportar, {686}},
    {DerechoMantenimiento, {282}},
    {DerechoArticulos, {1502}},
    {DerechoTotales, {602}},
    {DerechoComandoLibre, {605}},
    {DerechoComandoLibre + 1, {605}},
    {DerechoComandoLibre + 2, {605}},
    {DerechoComandoLibre + 3, {605}},
    {DerechoComandoLibre + 4, {605}},
    {DerechoCopias, {32}},
    {DerechoPlugin, {1503}},
    {DerechoPlugin + 1, {1503}},
    {DerechoPlugin + 2, {1503}},
    {DerechoPlugin + 3, {1503}},
    {DerechoPlugin + 4, {1503}},
    {DerechoPlugin + 5, {1503}},
};

}  // namespace

std::span<const LineaDerecho> DerechosUsuario() { return lines; }

QString LineaDerecho::nombre() const {
    QString name = LeerTextoIdioma(textos[0]);
    if (textos[1] != 0) name += " / " + LeerTextoIdioma(textos[1]);
    if (derecho >= DerechoPlugin) return name + u" %1"_qs.arg(derecho - DerechoPlugin + 1);
    if (derecho >= DerechoComandoLibre && derecho < DerechoCopias) {
        const int command = derecho - DerechoComandoLibre;
        const QString own = Parametros.ComandoLibreNombre[command].trimmed();
        return name + ": " + (own.isEmpty() ? QString::number(command + 1) : own);
    }
    return name.remove('&');
}

bool TienePermiso(int derecho) {
    if (derecho < 0 || derecho >= 8 * int(sizeof UsuarioActual.Derechos)) return false;
    return UsuarioActual.Derechos[derecho / 8] >> (derecho % 8) & 1;
}

bool ComprobarPermiso(int derecho) {
    if (!Parametros.UsuariosActivos || TienePermiso(derecho)) return true;
    showMessage(LeerTextoIdioma(693), Icon::Critical);
    return false;
}

bool ComprobarAdministrador() {
    if (!Parametros.UsuariosActivos || UsuarioActual.Nombre == Administrador) return true;
    showMessage(LeerTextoIdioma(703), Icon::Critical);
    return false;
}
