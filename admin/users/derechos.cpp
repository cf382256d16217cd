#include "admin/users/derechos.h"

#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"

namespace {

const LineaDerecho lines[] = {
    {DerechoFamilias, Txt::Familias},
    {DerechoVerArticulos, Txt::AccesoConsultaArticulos},
    {DerechoTextosArticulos, Txt::TextosArticulos + " / " + Txt::CambiosPrecio},
    {DerechoVacuno, Txt::Vacuno},
    {DerechoIva, Txt::TiposIva},
    {DerechoClientes, Txt::Clientes},
    {DerechoCodigosBarras, Txt::CodigosBarras},
    {DerechoVendedores, Txt::GestionVendedores},
    {DerechoTeclas, Txt::Teclados},
    {DerechoEnviarBaseMaestra, Txt::TituloEnvioBaseMaestra},
    {DerechoEnviarArticulos, Txt::EnvioArticulos},
    {DerechoEnviarModificaciones, Txt::TituloEnvioModificaciones},
    {DerechoRecibirTotales, Txt::RecibirTiquets + " / " + Txt::RecepcionGrandesTotales},
    {DerechoConfigurarImportacion, Txt::ConfiguracionImportacion},
    {DerechoConfigurarExportacion, Txt::ConfiguracionExportacion},
    {DerechoConfiguracion, Txt::ConfiguracionGeneral},
    {DerechoBaseVacia, Txt::GenerarBaseVacia},
    {DerechoBorradoGeneral, Txt::BorradoGeneral},
    {DerechoImportar, Txt::ImportarFichero},
    {DerechoExportar, Txt::ExportarFicheros},
    {DerechoMantenimiento, Txt::MantenimientoTotales},
    {DerechoArticulos, Txt::AccesoProgramacionArticulos},
    {DerechoTotales, Txt::Totales},
    {DerechoComandoLibre, Txt::ComandosLibres},
    {DerechoComandoLibre + 1, Txt::ComandosLibres},
    {DerechoComandoLibre + 2, Txt::ComandosLibres},
    {DerechoComandoLibre + 3, Txt::ComandosLibres},
    {DerechoComandoLibre + 4, Txt::ComandosLibres},
    {DerechoCopias, Txt::CopiasSeguridad},
    {DerechoPlugin, Txt::Plugin},
    {DerechoPlugin + 1, Txt::Plugin},
    {DerechoPlugin + 2, Txt::Plugin},
    {DerechoPlugin + 3, Txt::Plugin},
    {DerechoPlugin + 4, Txt::Plugin},
    {DerechoPlugin + 5, Txt::Plugin},
};

}  // namespace

std::span<const LineaDerecho> DerechosUsuario() { return lines; }

Caption LineaDerecho::nombre() const {
    const Caption name = withoutAccessKey(rotulo);
    if (derecho >= DerechoPlugin) return name + u" %1"_qs.arg(derecho - DerechoPlugin + 1);
    if (derecho >= DerechoComandoLibre && derecho < DerechoCopias) {
        const int command = derecho - DerechoComandoLibre;
        const QString own = Parametros.ComandoLibreNombre[command].trimmed();
        return name + ": " + (own.isEmpty() ? QString::number(command + 1) : own);
    }
    return name;
}

bool TienePermiso(int derecho) { return TienePermiso(derecho, UsuarioActual); }

bool TienePermiso(int derecho, const Usuario& usuario) {
    if (derecho < 0 || derecho >= 8 * int(sizeof usuario.Derechos)) return false;
    return usuario.Derechos[derecho / 8] >> (derecho % 8) & 1;
}

bool ComprobarPermiso(int derecho) {
    if (!Parametros.UsuariosActivos || TienePermiso(derecho)) return true;
    showMessage(LeerTextoIdioma(Txt::SinPermiso), Icon::Critical);
    return false;
}

bool ComprobarAdministrador() {
    if (!Parametros.UsuariosActivos || UsuarioActual.Nombre == Administrador) return true;
    showMessage(LeerTextoIdioma(Txt::SoloAdministrador), Icon::Critical);
    return false;
}
