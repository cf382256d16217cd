// All commands of the main window, in the order of its buttons and menus. A new window or service becomes
// reachable by naming what runs it in its line.
#include "automation/plugin/plugin.h"
#include "core/ending/fin.h"
#include "core/state/ventana.h"
#include "core/texts/textos.h"
#include "core/window/principal.h"
#include "interchange/host/anfitrion.h"
#include "langqn/txt/keys.h"
#include "platform/files/paths.h"
#include "scale/collect/borrado.h"
#include "scale/files/imagenes.h"
#include "scale/link/verificar.h"
#include "scale/send/enviar.h"
#include "ui/admin/copias.h"
#include "ui/admin/mantenimiento.h"
#include "ui/admin/seguridad.h"
#include "ui/automation/lineacomandos.h"
#include "ui/export/exportar.h"
#include "ui/export/exportconf.h"
#include "ui/export/historico.h"
#include "ui/main/acercade.h"
#include "ui/main/comandos.h"
#include "ui/main/corvane.h"
#include "ui/main/orden.h"
#include "ui/masterdata/articles/articles.h"
#include "ui/masterdata/articletexts/articletexts.h"
#include "ui/masterdata/barcodes/masks.h"
#include "ui/masterdata/beef/fichas.h"
#include "ui/masterdata/beef/textos.h"
#include "ui/masterdata/customers/clientes.h"
#include "ui/masterdata/families/familias.h"
#include "ui/masterdata/freetexts/freetexts.h"
#include "ui/masterdata/iva/iva.h"
#include "ui/masterdata/keyboards/keyboards.h"
#include "ui/masterdata/prices/precios.h"
#include "ui/masterdata/sellers/vendedores.h"
#include "ui/masterdata/shop/arbol.h"
#include "ui/tickets/consulta.h"
#include "ui/tickets/fiscal.h"
#include "ui/tickets/historico.h"

namespace {

template <class W>
void abrir() {
    MostrarSobrePrincipal(form<W>());
}

template <class W>
void abrirYEsperar() {
    form<W>().showAndWait(VentanaPrincipal);
}

void abrirTeclados() { hasMarker("test.tst") ? abrir<FrmOrdTec>() : abrir<FrmTeclas2T>(); }

void abrirTeclasDirectas() {
    if (hasMarker("test.tst")) return showMessage(LeerTextoIdioma(Txt::ModoNoPermiteOpcion), Icon::Warning);
    abrir<FrmTeclas2TE>();
}

void esconderC3() { form<frmCorvane>().button("CmdComunicaciones", 5).hide(); }

template <TipoEnvio tipo>
void enviar() {
    EnviarDatosBalanza(false, 0, tipo);
}

template <TipoEnvio tipo>
void enviarCambios() {
    EnviarDatosBalanza(true, 0, tipo);
}

template <frmhistorico::Modo modo>
void historico() {
    AbrirHistorico(modo, VentanaPrincipal);
}

bool nunca() { return false; }
bool conUsuarios() { return Parametros.UsuariosActivos; }
bool unaTienda() { return !Estado.ModoMultitienda; }
bool variasTiendas() { return Estado.ModoMultitienda; }
bool hayFiscal() { return hasMarker("fiscal.cfg"); }
bool enFabrica() { return hasMarker("solofabrica"); }
bool sinExportacionPropia() { return !Marcas.EnlaceCorvane && !Marcas.ExportaVuna; }
bool sinFinTbal() { return !Marcas.ExportaFinTbal; }
bool recibeTiquets() { return Parametros.UsarWeylo || !Parametros.UsarKD40 || !Parametros.UsarJ4J5; }
bool admiteBorrado() { return Parametros.UsarWeylo || (Parametros.UsarKD40 && !Parametros.UsarJ4J5); }
// A stopped cycle keeps its button, also when its interval has been changed to minutes since.
bool cicloConBoton() { return CicloEnSegundos() || (Parametros.RecepcionContinua && Estado.CicloDetenido); }

template <int i>
bool hayComando() {
    return !Parametros.ComandoLibreNombre[i].isEmpty();
}
bool hayComandos() {
    return hayComando<0>() || hayComando<1>() || hayComando<2>() || hayComando<3>() || hayComando<4>();
}

constexpr Trato oculta{.visible = nunca};
constexpr Trato sola{.cierra = true};       // nothing else can be started meanwhile
constexpr Trato conCiclo{.bloquea = true};  // locked while the automatic cycle has the scales
constexpr Trato deUnaTienda{.visible = unaTienda};

const Orden raya;

Orden menu(const char* nombre, const Caption& rotulo, const std::vector<Orden>& dentro,
           const Trato& trato = {}) {
    return {nombre, rotulo, Cualquiera, nullptr, trato, dentro};
}

template <int modo>
Orden borrado(const char* nombre, const Caption& rotulo) {
    return {nombre, rotulo, DerechoBorradoGeneral, [] { BorradoGeneral(modo); }, {.visible = admiteBorrado}};
}

}  // namespace

const std::vector<Orden>& BotonesPrincipal() {
    static const std::vector<Orden> botones{
        {"CmdTienda(0)", Txt::SeccionesYEquipos, DerechoFamilias, abrir<FrmSeccionyMaquina>, oculta},
        {"CmdTienda(1)", Txt::Familias, DerechoFamilias, abrir<FrmFamilias>},
        {"CmdTienda(2)", Txt::Vendedores, DerechoVendedores, abrir<FrmVendedor2>},
        {"CmdTienda(3)", Txt::Articulos, DerechoVerArticulos, abrir<FrmArticulo2>},
        {"CmdTienda(4)", Txt::TextosArticulos, DerechoTextosArticulos, abrir<FrmArtText>, conCiclo},
        {"CmdTienda(5)", Txt::Iva, DerechoIva, abrir<FrmIVA>},
        {"CmdTienda(6)", Txt::Clientes, DerechoClientes, abrir<FrmClientes>},
        {"CmdTienda(7)", Txt::CodigosBarras, DerechoCodigosBarras, abrir<FrmCodBar128>},
        {"CmdTienda(8)", Txt::Teclados, DerechoTeclas, abrirTeclados, oculta},
        {"CmdTienda(9)", Txt::TeclasDirectas, DerechoTeclas, abrirTeclasDirectas, oculta},
        {"CmdTienda(10)", "qvx-sample.csv --> items_to_import.csv", Cualquiera, ConvertirItems, oculta},
        {"CmdTienda(11)",
         "qvx-sample.csv --> items_to_import.csv  &&  TesselQN import data  ",
         Cualquiera,
         ImportarMuestra,
         {.ocupa = true, .cierra = true, .visible = nunca}},
        {"CmdTienda(12)", "FISCAL  ", Cualquiera, abrir<FrmFiscal>, {.visible = hayFiscal}},

        {"CmdComunicaciones(0)", Txt::EnvioModificaciones, DerechoEnviarModificaciones,
         enviarCambios<EnvioTodo>, conCiclo},
        {"CmdComunicaciones(1)",
         Txt::RecibirTiquets,
         DerechoRecibirTotales,
         RecibirTiquets,
         {.bloquea = true, .visible = recibeTiquets}},
        {"CmdComunicaciones(2)", Txt::TituloEnvioBaseMaestra, DerechoEnviarArticulos,
         [] { EjecutarOrden("mnubasemaestra"); }, conCiclo},
        {"CmdComunicaciones(3)",
         Txt::PararRecepcionAutomatica,
         Cualquiera,
         PararOReanudarCiclo,
         {.visible = cicloConBoton, .inmediata = true}},
        {"CmdComunicaciones(4)",
         Txt::CancelarImportacion,
         Cualquiera,
         CancelarImportacion,
         {.visible = nunca, .inmediata = true}},
        {"CmdComunicaciones(5)", "C3", Cualquiera, esconderC3, {.cierra = true, .visible = nunca}},
        {"CmdComunicaciones(6)", "Entrada Modo Inventario.", Cualquiera, nullptr, oculta},
        {"CommandMarcar", "Marcar Artículos Para Envio.", Cualquiera, nullptr, oculta},

        {"CmdTotales(0)", Txt::GrandesTotalesSeccion, DerechoTotales, [] { Listado("gtsecs"); }},
        {"CmdTotales(1)", Txt::GrandesTotalesArticulo, DerechoTotales, [] { Listado("gtarti"); }},
        {"CmdTotales(2)", Txt::GrandesTotalesVendedor, DerechoTotales, [] { Listado("gtvend"); }},
        {"CmdSalir",
         Txt::Salir + " >>",
         Cualquiera,
         [] { FinalizarPrograma(false); },
         {.visible = variasTiendas}},
    };
    return botones;
}

namespace {

const std::vector<Orden> tienda{
    {"mnuMostradoryEquipo", Txt::SeccionesYEquipos, DerechoFamilias, abrir<FrmSeccionyMaquina>, oculta},
    {"mnuFamilias", Txt::Familias, FamiliasDeTodos, abrir<FrmFamilias>},
    menu("mnuVacunoGama", Txt::Vacuno,
         {
             {"mnuPaises", Txt::Trazabilidad, DerechoVacuno, abrir<Form4>},
             {"mnuFichaVacuno", Txt::OpcionFichasVacuno, DerechoVacuno, abrir<frmFichasVacuno>, oculta},
         }),
    {"mnu_iva", Txt::TiposIva, DerechoIva, abrir<FrmIVA>},
    {"mnuArticulos", Txt::Articulos, DerechoVerArticulos, abrir<FrmArticulo2>},
    {"mnuTe", Txt::TeclasDirectas, DerechoTeclas, abrirTeclasDirectas, oculta},
    {"mnuTeclas", Txt::Teclados, DerechoTeclas, abrirTeclados, oculta},
    {"mnuCambioPrecio", Txt::CambiosPrecio + "/Label", DerechoTextosArticulos, abrir<FrmCambiosPrecio>},
    {"mnuVendedores", Txt::GestionVendedores, DerechoVendedores, abrir<FrmVendedor2>},
    {"mnuTextLibre", "Cab. / Ley. Dpts.", Cualquiera, abrirYEsperar<FrmTextoLibre>},
    raya,
    {"mnuCbarras", Txt::CodigosBarras, DerechoCodigosBarras, abrir<FrmCodBar128>},
    {"mnuClientes", Txt::Clientes, DerechoClientes, abrir<FrmClientes>},
    raya,
    {"mnuCerrarSesion", Txt::CerrarSesion, Cualquiera, CerrarSesion, {.visible = conUsuarios}},
    {"mnuSalir", Txt::Salir, Cualquiera, SalirDelPrograma},
};

const std::vector<Orden> baseDatos{
    {"mnutotalsec", Txt::GrandesTotalesSeccion, DerechoTotales, [] { Listado("gtsecs"); }},
    {"mnutotalarticulos", Txt::GrandesTotalesArticulo, DerechoTotales, [] { Listado("gtarti"); }},
    {"mnutotalvendedores", Txt::GrandesTotalesVendedor, DerechoTotales, [] { Listado("gtvend"); }},
    {"mnuInformeVen", Txt::InformeVendedores, DerechoTotales, [] { Listado("gtInfVen"); }},
    {"mnuInformeDes", Txt::InformeDescuentos, DerechoTotales, [] { Listado("gtInfDes"); }},
    {"MnuBaseVacuno", Txt::TotalesFichasVacuno, DerechoTotales, nullptr, oculta},
    {"mnuConsultaTiquets", Txt::ConsultaTiquets, SoloAdministrador, abrir<FrmConsultaTiquets>},
    {"mnuInformeHorario", Txt::InformeHorario, DerechoTotales, [] { Listado("gtInfHora", false); }},
    {"mnuInforHistorico", Txt::InformeHistorico, DerechoTotales, MostrarHistorico},
    raya,
    {"mnumantener",
     Txt::MantenimientoTotales,
     DerechoMantenimiento,
     abrirYEsperar<frmMantenimiento>,
     {.ocupa = true}},
    raya,
    {"mnuCopiasSeguridad",
     Txt::CopiasSeguridad,
     DerechoCopias,
     abrirYEsperar<FrmResturarBackup>,
     {.ocupa = true, .bloquea = true, .visible = unaTienda}},
};

const std::vector<Orden> comunicaciones{
    {"mnuRecibeTiquet",
     Txt::RecibirTiquets,
     DerechoRecibirTotales,
     RecibirTiquets,
     {.visible = recibeTiquets}},
    raya,
    {"mnuGrandes_totales", Txt::RecepcionGrandesTotales, DerechoRecibirTotales, FinDeDia},
    raya,
    {"mnuEnvio_modificaciones", Txt::TituloEnvioModificaciones, DerechoEnviarModificaciones,
     enviarCambios<EnvioTodo>},
    {"mnubasemaestra", Txt::TituloEnvioBaseMaestra, DerechoEnviarBaseMaestra, enviar<EnvioTodo>},
    menu("mnu_envio_separado", Txt::EnvioPorSeparado,
         {
             {"mnuEnviarPaises", Txt::EnvioDe + Txt::Trazabilidad, DerechoEnviarBaseMaestra,
              enviar<EnvioFichas>, oculta},
             {"mnuEnviarFichasVacuno", Txt::EnvioDe + Txt::OpcionFichasVacuno, DerechoEnviarBaseMaestra,
              enviar<EnvioFichas>, oculta},
             {"mnu_Envio_IVA", Txt::EnvioDe + Txt::TiposIva, DerechoEnviarBaseMaestra, enviar<EnvioIva>,
              oculta},
             {"mnu_envio_articulos", Txt::EnvioArticulos, DerechoEnviarArticulos, enviar<EnvioArticulos>},
             {"mnuEnvioCLientes", Txt::EnvioDe + Txt::Clientes, Cualquiera, enviar<EnvioClientes>},
             {"mnu_envio_codigobar", Txt::EnvioCodigosBarras, DerechoEnviarBaseMaestra,
              enviar<EnvioCodigosBarras>},
             {"mnu_envio_vendedor", Txt::EnvioDe + Txt::Vendedores, DerechoEnviarBaseMaestra,
              enviar<EnvioVendedores>},
             {"KillTec", Txt::BorrarTeclasBalanza, Cualquiera, BorrarTeclasBalanza, oculta},
             {"KILLART", Txt::BorrarArticulosBalanza, Cualquiera, BorrarArticulosBalanza, sola},
         }),
    {"mnusendimages", "Images", Cualquiera, [] { EnviarImagenes(); }, sola},
    {"SendImagesART", "Images-ART.", Cualquiera, EnviarImagenesArticulos, sola},
    {"Init_Sequence", "Init. Fact", Cualquiera, ReiniciarBalanza, {.visible = enFabrica}},
    menu("mnuModSeparado", Txt::ModificacionesPorSeparado,
         {
             {"mnuModPais", Txt::ModificacionesDe + Txt::Trazabilidad, DerechoEnviarModificaciones,
              enviarCambios<EnvioFichas>, oculta},
             {"mnuModFichas", Txt::ModificacionesDe + Txt::OpcionFichasVacuno, DerechoEnviarModificaciones,
              enviarCambios<EnvioFichas>, oculta},
             {"mnuModIVA", Txt::ModificacionesDe + Txt::TiposIva, DerechoEnviarModificaciones,
              enviarCambios<EnvioIva>, oculta},
             {"mnuModArt", Txt::ModificacionesDe + Txt::Articulos, DerechoEnviarModificaciones,
              enviarCambios<EnvioArticulos>},
             {"MnuModCli", "Mod. Cli.", Cualquiera, enviarCambios<EnvioClientes>},
             {"mnuModCodBar", Txt::ModificacionesDe + Txt::CodigosBarras, DerechoEnviarModificaciones,
              enviarCambios<EnvioCodigosBarras>},
             {"mnuModVend", Txt::ModificacionesDe + Txt::Vendedores, DerechoEnviarModificaciones,
              enviarCambios<EnvioVendedores>},
         }),
    {"mnuEstadoGA", "Vekta Com. Veri.", Cualquiera, VerificarConexionBalanza},
};

const std::vector<Orden> utilidades{
    {"Importfichero", Txt::ImportarFichero, DerechoImportar, ImportarFicheroDeTienda, conCiclo},
    {"mnuExportarFcihero",
     Txt::ExportarFicheros,
     DerechoExportar,
     abrirYEsperar<FrmExportar>,
     {.ocupa = true, .visible = sinExportacionPropia, .posible = sinFinTbal}},
    raya,
    {"globaldat1", "GLOBAL.DAT", Cualquiera, nullptr, oculta},
    {"mnuGlobalDat", Txt::ImportarGlobalDat, Cualquiera, ImportarFicheroGlobal, sola},
    {"mnuExportaGlobal", Txt::Exportar + " Global.dat", Cualquiera, ExportarFicheroGlobal, sola},
    {"Exportartglobal", "Export.ART(Global.dat)(CHG.)", Cualquiera, ExportarArticulosCambiados, sola},
    {"exportarttodos", "Export.ART(Global.dat)", Cualquiera, ExportarArticulos, sola},
    {"expzlt100", Txt::Generar + " TOTALES.DAT", DerechoExportar, GenerarTotalesDat, sola},
    menu("mnuExport", "Export...",
         {
             {"mnuhistorico(0)", Txt::RecuperarTotalesFichero, Cualquiera,
              historico<frmhistorico::DesdeFichero>},
             {"mnuhistorico(1)", Txt::RecuperarTotalesBase, Cualquiera, historico<frmhistorico::DesdeBase>},
         }),
    raya,
    {"mnuSQL", "SQL", SoloAdministrador, ConsolaSQL},
    raya,
    {"rechazos", Txt::ListadoDe + " " + Txt::ArticulosRechazados, DerechoTotales,
     [] { Listado("rrechazos", false); }},
    {"mnuListadoCambiosPrecio", Txt::ListadoDe + " " + Txt::CambiosPrecio, DerechoTotales,
     [] { Listado("rpcprecios", false); }},
    {"mnutemporales", Txt::ListadoVentasPorPeso, DerechoTotales, [] { Listado("rpcptemporal", false); }},
    raya,
    menu("mnuBorrado_totales", Txt::BorradoGeneral,
         {
             borrado<0>("BorradoGeneral(0)", Txt::BorrarTodaLaBase),
             borrado<1>("BorradoGeneral(1)", Txt::Borrar + " " + Txt::Secciones),
             borrado<2>("BorradoGeneral(2)", Txt::Borrar + " " + Txt::Articulos),
             borrado<3>("BorradoGeneral(3)", Txt::Borrar + " " + Txt::Vendedores),
             borrado<4>("BorradoGeneral(4)", Txt::Borrar + " " + Txt::Balanzas),
             borrado<5>("BorradoGeneral(5)", Txt::BorrarCabecerasYPublicidad),
             borrado<7>("BorradoGeneral(7)", Txt::BorrarTiquets),
             borrado<9>("BorradoGeneral(9)", Txt::BorrarCodigosBarras),
             borrado<24>("BorradoGeneral(24)", Txt::BorrarTeclas),
         },
         oculta),
    {"mnugenerabasevacia", Txt::GenerarBaseVacia, DerechoBaseVacia, GenerarBaseVacia},
    {"mnuAbsorver", Txt::AbsorberEstructura, SoloAdministrador, AbsorberEstructura},
};

const std::vector<Orden> opciones{
    {"mnuficherosexportacion", Txt::ConfiguracionExportacion, DerechoConfigurarExportacion,
     abrirYEsperar<FrmExportConf>, deUnaTienda},
    {"configurator", Txt::ConfiguracionImportacion, DerechoConfigurarImportacion, ConfigurarImportacion,
     deUnaTienda},
    {"mnuParamInic", Txt::ConfiguracionLineaComandos, SoloAdministradorSinIcono, abrir<FrmLineaComandos>,
     deUnaTienda},
    {"mnuConfiguracion2",
     Txt::ConfiguracionGeneral,
     DerechoConfiguracion,
     Configurar,
     {.ocupa = true, .bloquea = true}},
    {"mnuseuridad", Txt::UsuariosYSeguridad, SoloAdministrador, abrirYEsperar<FrmSeguridad>, deUnaTienda},
};

// Named in the settings.
const std::vector<Orden> comandosLibres{
    {"cmdlibre(0)", "", DerechoComandoLibre, [] { ComandoLibre(0); }, {.visible = hayComando<0>}},
    {"cmdlibre(1)", "", DerechoComandoLibre + 1, [] { ComandoLibre(1); }, {.visible = hayComando<1>}},
    {"cmdlibre(2)", "", DerechoComandoLibre + 2, [] { ComandoLibre(2); }, {.visible = hayComando<2>}},
    {"cmdlibre(3)", "", DerechoComandoLibre + 3, [] { ComandoLibre(3); }, {.visible = hayComando<3>}},
    {"cmdlibre(4)", "", DerechoComandoLibre + 4, [] { ComandoLibre(4); }, {.visible = hayComando<4>}},
};

template <int i>
Orden entradaPlugin(const char* nombre) {
    return {nombre, "plg", DerechoPlugin + i, [] { EjecutarEntradaPlugin(i); }};
}

const std::vector<Orden> plugin{
    entradaPlugin<0>("mnuplg(0)"), entradaPlugin<1>("mnuplg(1)"), entradaPlugin<2>("mnuplg(2)"),
    entradaPlugin<3>("mnuplg(3)"), entradaPlugin<4>("mnuplg(4)"), entradaPlugin<5>("mnuplg(5)"),
    entradaPlugin<6>("mnuplg(6)"), entradaPlugin<7>("mnuplg(7)"), entradaPlugin<8>("mnuplg(8)"),
    entradaPlugin<9>("mnuplg(9)"),
};

}  // namespace

const std::vector<Orden>& MenusPrincipal() {
    static const std::vector<Orden> menus{
        menu("mnuficheros", Txt::Tienda, tienda),
        menu("mnuBase_de_datos", Txt::BaseDatos, baseDatos),
        menu("mnuComunicaciones", Txt::Comunicaciones, comunicaciones, conCiclo),
        menu("mnuUtil", Txt::Utilidades, utilidades),
        menu("mnuopciones", Txt::Opciones, opciones),
        menu("mnucdmlibres", Txt::ComandosLibres, comandosLibres, {.visible = hayComandos}),
        menu("mnuPlugin", Txt::Plugin, plugin, oculta),
        {"mnuHelpAbout", Txt::AcercaDe, Cualquiera, abrir<AcercaDe>},
    };
    return menus;
}
