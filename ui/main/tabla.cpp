// All commands of the main window, in the order of its buttons and menus. A new window or service becomes
// reachable by naming what runs it in its line.
#include "core/start/fin.h"
#include "core/state/ventana.h"
#include "core/window/principal.h"
#include "platform/files/paths.h"
#include "scale/collect/borrado.h"
#include "scale/files/imagenes.h"
#include "scale/link/verificar.h"
#include "scale/send/enviar.h"
#include "ui/admin/copias.h"
#include "ui/admin/mantenimiento.h"
#include "ui/admin/seguridad.h"
#include "ui/main/acercade.h"
#include "ui/main/comandos.h"
#include "ui/main/orden.h"
#include "ui/masterdata/iva/iva.h"

namespace {

template <class W>
void abrir() {
    MostrarSobrePrincipal(form<W>());
}

template <class W>
void abrirYEsperar() {
    form<W>().showAndWait(VentanaPrincipal);
}

template <TipoEnvio tipo>
void enviar() {
    EnviarDatosBalanza(false, 0, tipo);
}

template <TipoEnvio tipo>
void enviarCambios() {
    EnviarDatosBalanza(true, 0, tipo);
}

bool nunca() { return false; }
bool conUsuarios() { return Parametros.UsuariosActivos; }
bool unaTienda() { return !Estado.ModoMultitienda; }
bool variasTiendas() { return Estado.ModoMultitienda; }
bool enFabrica() { return isPlainFile(programFolder() + "/solofabrica"); }
bool sinExportacionPropia() { return !Marcas.EnlaceCorvane && !Marcas.ExportaVuna; }
bool recibeTiquets() { return Parametros.UsarWeylo || !Parametros.UsarKD40 || !Parametros.UsarJ4J5; }
bool hayInformes() { return !findProgram(programFolder() + "/ortalin.exe").isEmpty(); }

template <int i>
bool hayComando() {
    return !Parametros.ComandoLibreNombre[i].isEmpty();
}
bool hayComandos() {
    return hayComando<0>() || hayComando<1>() || hayComando<2>() || hayComando<3>() || hayComando<4>();
}

constexpr Trato oculta{.visible = nunca};
constexpr Trato sola{.ocupa = true, .cierra = true};  // nothing else can be started meanwhile
constexpr Trato conCiclo{.bloquea = true};            // locked while the automatic cycle has the scales
constexpr Trato total{.ocupa = true, .posible = hayInformes};
constexpr Trato listado{.posible = hayInformes};  // the listings are the work of the auxiliary program

const Orden raya;

}  // namespace

const std::vector<Orden>& BotonesPrincipal() {
    static const std::vector<Orden> botones{
        {"CmdTienda(0)", "{580}", DerechoFamilias, nullptr, oculta},
        {"CmdTienda(1)", "{678}", DerechoFamilias},
        {"CmdTienda(2)", "{13}", DerechoVendedores},
        {"CmdTienda(3)", "{12}", DerechoVerArticulos},
        {"CmdTienda(4)", "{81}", DerechoTextosArticulos, nullptr, conCiclo},
        {"CmdTienda(5)", "{214}", DerechoIva, abrir<FrmIVA>},
        {"CmdTienda(6)", "{1056}", DerechoClientes},
        {"CmdTienda(7)", "{23}", DerechoCodigosBarras},
        {"CmdTienda(8)", "{1397}", DerechoTeclas, nullptr, oculta},
        {"CmdTienda(9)", "{1398}", DerechoTeclas, nullptr, oculta},

        {"CmdComunicaciones(0)", "{151}", DerechoEnviarModificaciones, enviarCambios<EnvioTodo>, conCiclo},
        {"CmdComunicaciones(1)",
         "{1030}",
         DerechoRecibirTotales,
         RecibirTiquets,
         {.bloquea = true, .visible = recibeTiquets}},
        {"CmdComunicaciones(2)", "{204}", DerechoEnviarArticulos, [] { EjecutarOrden("mnubasemaestra"); },
         conCiclo},
        {"CmdComunicaciones(3)", "{704}", Cualquiera, PararOReanudarCiclo, {.visible = CicloEnSegundos}},
        {"CmdComunicaciones(4)", "{913}", Cualquiera, CancelarImportacion, oculta},

        {"CmdTotales(0)", "{153}", DerechoTotales, [] { Listado("gtsecs"); }, total},
        {"CmdTotales(1)", "{156}", DerechoTotales, [] { Listado("gtarti"); }, total},
        {"CmdTotales(2)", "{157}", DerechoTotales, [] { Listado("gtvend"); }, total},
        {"CmdSalir", "{7} >>", Cualquiera, [] { FinalizarPrograma(false); }, {.visible = variasTiendas}},
    };
    return botones;
}

namespace {

const std::vector<Orden> tienda{
    {"mnuMostradoryEquipo", "{580}", DerechoFamilias, nullptr, oculta},
    {"mnuFamilias", "{678}", FamiliasDeTodos},
    {"mnuVacunoGama",
     "{676}",
     Cualquiera,
     nullptr,
     {},
     {
         {"mnuPaises", "{212}", DerechoVacuno},
         {"mnuFichaVacuno", "{619}", DerechoVacuno, nullptr, oculta},
     }},
    {"mnu_iva", "{8}", DerechoIva, abrir<FrmIVA>},
    {"mnuArticulos", "{12}", DerechoVerArticulos},
    {"mnuTe", "{1398}", DerechoTeclas, nullptr, oculta},
    {"mnuTeclas", "{1397}", DerechoTeclas, nullptr, oculta},
    {"mnuCambioPrecio", "{24}/Label", DerechoTextosArticulos},
    {"mnuVendedores", "{25}", DerechoVendedores},
    {"mnuTextLibre", "Cab. / Ley. Dpts."},
    raya,
    {"mnuCbarras", "{23}", DerechoCodigosBarras},
    {"mnuClientes", "{1056}", DerechoClientes},
    raya,
    {"mnuCerrarSesion", "{26}", Cualquiera, CerrarSesion, {.visible = conUsuarios}},
    {"mnuSalir", "{7}", Cualquiera, SalirDelPrograma},
};

const std::vector<Orden> baseDatos{
    {"mnutotalsec", "{153}", DerechoTotales, [] { Listado("gtsecs"); }, listado},
    {"mnutotalarticulos", "{156}", DerechoTotales, [] { Listado("gtarti"); }, listado},
    {"mnutotalvendedores", "{157}", DerechoTotales, [] { Listado("gtvend"); }, listado},
    {"mnuInformeVen", "{1239}", DerechoTotales, [] { Listado("gtInfVen"); }, listado},
    {"mnuInformeDes", "{1281}", DerechoTotales, [] { Listado("gtInfDes"); }, listado},
    {"MnuBaseVacuno", "{642}", DerechoTotales, nullptr, oculta},
    {"mnuConsultaTiquets", "{112}", SoloAdministrador},
    {"mnuInformeHorario", "{1401}", DerechoTotales, [] { Listado("gtInfHora", false); }, listado},
    {"mnuInforHistorico", "{1402}", DerechoTotales},
    raya,
    {"mnumantener", "{282}", DerechoMantenimiento, abrirYEsperar<frmMantenimiento>, {.ocupa = true}},
    raya,
    {"mnuCopiasSeguridad",
     "{32}",
     DerechoCopias,
     abrirYEsperar<FrmResturarBackup>,
     {.ocupa = true, .bloquea = true, .visible = unaTienda}},
};

const std::vector<Orden> comunicaciones{
    {"mnuRecibeTiquet", "{1030}", DerechoRecibirTotales, RecibirTiquets, {.visible = recibeTiquets}},
    raya,
    {"mnuGrandes_totales", "{161}", DerechoRecibirTotales, FinDeDia},
    raya,
    {"mnuEnvio_modificaciones", "{203}", DerechoEnviarModificaciones, enviarCambios<EnvioTodo>},
    {"mnubasemaestra", "{204}", DerechoEnviarBaseMaestra, enviar<EnvioTodo>},
    {"mnu_envio_separado",
     "{229}",
     Cualquiera,
     nullptr,
     {},
     {
         {"mnuEnviarPaises", "{225}{212}", DerechoEnviarBaseMaestra, enviar<EnvioFichas>, oculta},
         {"mnuEnviarFichasVacuno", "{225}{619}", DerechoEnviarBaseMaestra, enviar<EnvioFichas>, oculta},
         {"mnu_Envio_IVA", "{225}{8}", DerechoEnviarBaseMaestra, enviar<EnvioIva>, oculta},
         {"mnu_envio_articulos", "{230}", DerechoEnviarArticulos, enviar<EnvioArticulos>},
         {"mnuEnvioCLientes", "{225}{1056}", Cualquiera, enviar<EnvioClientes>},
         {"mnu_envio_codigobar", "{233}", DerechoEnviarBaseMaestra, enviar<EnvioCodigosBarras>},
         {"mnu_envio_vendedor", "{225}{13}", DerechoEnviarBaseMaestra, enviar<EnvioVendedores>},
         {"KillTec", "{1454}", Cualquiera, BorrarTeclasBalanza, oculta},
         {"KILLART", "{1455}", Cualquiera, BorrarArticulosBalanza, sola},
     }},
    {"mnusendimages", "Images", Cualquiera, [] { EnviarImagenes(); }, sola},
    {"SendImagesART", "Images-ART.", Cualquiera, EnviarImagenesArticulos, sola},
    {"Init_Sequence", "Init. Fact", Cualquiera, ReiniciarBalanza, {.ocupa = true, .visible = enFabrica}},
    {"mnuModSeparado",
     "{809}",
     Cualquiera,
     nullptr,
     {},
     {
         {"mnuModPais", "{679}{212}", DerechoEnviarModificaciones, enviarCambios<EnvioFichas>, oculta},
         {"mnuModFichas", "{679}{619}", DerechoEnviarModificaciones, enviarCambios<EnvioFichas>, oculta},
         {"mnuModIVA", "{679}{8}", DerechoEnviarModificaciones, enviarCambios<EnvioIva>, oculta},
         {"mnuModArt", "{679}{12}", DerechoEnviarModificaciones, enviarCambios<EnvioArticulos>},
         {"MnuModCli", "Mod. Cli.", Cualquiera, enviarCambios<EnvioClientes>},
         {"mnuModCodBar", "{679}{23}", DerechoEnviarModificaciones, enviarCambios<EnvioCodigosBarras>},
         {"mnuModVend", "{679}{13}", DerechoEnviarModificaciones, enviarCambios<EnvioVendedores>},
     }},
    {"mnuEstadoGA", "Vekta Com. Veri.", Cualquiera, VerificarConexionBalanza},
};

const std::vector<Orden> utilidades{
    {"Importfichero", "{685}", DerechoImportar, nullptr, conCiclo},
    {"mnuExportarFcihero",
     "{686}",
     DerechoExportar,
     nullptr,
     {.ocupa = true, .visible = sinExportacionPropia}},
    raya,
    {"mnuGlobalDat", "{1175}", Cualquiera, ImportarFicheroGlobal, sola},
    {"mnuExportaGlobal", "{692} Global.dat", Cualquiera, ExportarFicheroGlobal, sola},
    {"Exportartglobal", "Export.ART(Global.dat)(CHG.)", Cualquiera, ExportarArticulosCambiados, sola},
    {"exportarttodos", "Export.ART(Global.dat)", Cualquiera, ExportarArticulos, sola},
    {"expzlt100", "{706} TOTALES.DAT", DerechoExportar},
    {"mnuExport",
     "Export...",
     Cualquiera,
     nullptr,
     {},
     {
         {"mnuhistorico(0)", "{690}", Cualquiera, nullptr, {.ocupa = true}},
         {"mnuhistorico(1)", "{691}", Cualquiera, nullptr, {.ocupa = true}},
     }},
    raya,
    {"mnuSQL", "SQL", SoloAdministrador, ConsolaSQL},
    raya,
    {"rechazos", "{688} {689}", DerechoTotales, [] { Listado("rrechazos", false); }, listado},
    {"mnuListadoCambiosPrecio", "{688} {24}", DerechoTotales, [] { Listado("rpcprecios", false); }, listado},
    {"mnutemporales", "{1176}", DerechoTotales, [] { Listado("rpcptemporal", false); }, listado},
    raya,
    {"mnuBorrado_totales",
     "{237}",
     DerechoBorradoGeneral,
     nullptr,
     oculta,
     {
         {"BorradoGeneral(0)", "{238}", DerechoBorradoGeneral, [] { BorradoGeneral(0); }},
         {"BorradoGeneral(1)", "{38} {9}", DerechoBorradoGeneral, [] { BorradoGeneral(1); }},
         {"BorradoGeneral(2)", "{38} {12}", DerechoBorradoGeneral, [] { BorradoGeneral(2); }},
         {"BorradoGeneral(3)", "{38} {13}", DerechoBorradoGeneral, [] { BorradoGeneral(3); }},
         {"BorradoGeneral(4)", "{38} {11}", DerechoBorradoGeneral, [] { BorradoGeneral(4); }},
         {"BorradoGeneral(5)", "{242}", DerechoBorradoGeneral, [] { BorradoGeneral(5); }},
         {"BorradoGeneral(7)", "{243}", DerechoBorradoGeneral, [] { BorradoGeneral(7); }},
         {"BorradoGeneral(9)", "{245}", DerechoBorradoGeneral, [] { BorradoGeneral(9); }},
         {"BorradoGeneral(24)", "{246}", DerechoBorradoGeneral, [] { BorradoGeneral(24); }},
     }},
    {"mnugenerabasevacia", "{249}", DerechoBaseVacia, GenerarBaseVacia},
    {"mnuAbsorver", "{1400}", SoloAdministrador, AbsorberEstructura},
};

const std::vector<Orden> opciones{
    {"mnuficherosexportacion", "{680}", DerechoConfigurarExportacion, nullptr, {.visible = unaTienda}},
    {"configurator", "{681}", DerechoConfigurarImportacion, nullptr, {.visible = unaTienda}},
    {"mnuParamInic", "{682}", SoloAdministrador, nullptr, {.visible = unaTienda}},
    {"mnuConfiguracion2", "{683}", DerechoConfiguracion, nullptr, {.ocupa = true, .bloquea = true}},
    {"mnuseuridad", "{684}", SoloAdministrador, abrir<FrmSeguridad>, {.visible = unaTienda}},
};

// Named in the settings.
const std::vector<Orden> comandosLibres{
    {"cmdlibre(0)", "", DerechoComandoLibre, [] { ComandoLibre(0); }, {.visible = hayComando<0>}},
    {"cmdlibre(1)", "", DerechoComandoLibre + 1, [] { ComandoLibre(1); }, {.visible = hayComando<1>}},
    {"cmdlibre(2)", "", DerechoComandoLibre + 2, [] { ComandoLibre(2); }, {.visible = hayComando<2>}},
    {"cmdlibre(3)", "", DerechoComandoLibre + 3, [] { ComandoLibre(3); }, {.visible = hayComando<3>}},
    {"cmdlibre(4)", "", DerechoComandoLibre + 4, [] { ComandoLibre(4); }, {.visible = hayComando<4>}},
};

}  // namespace

const std::vector<Orden>& MenusPrincipal() {
    static const std::vector<Orden> menus{
        {"mnuficheros", "{46}", Cualquiera, nullptr, {}, tienda},
        {"mnuBase_de_datos", "{3}", Cualquiera, nullptr, {}, baseDatos},
        {"mnuComunicaciones", "{4}", Cualquiera, nullptr, conCiclo, comunicaciones},
        {"mnuUtil", "{5}", Cualquiera, nullptr, {}, utilidades},
        {"mnuopciones", "{334}", Cualquiera, nullptr, {}, opciones},
        {"mnucdmlibres", "{605}", Cualquiera, nullptr, {.visible = hayComandos}, comandosLibres},
        {"mnuHelpAbout", "{296}", Cualquiera, abrir<AcercaDe>},
    };
    return menus;
}
