#include "ui/list/windows.h"

#include "core/window/form2.h"
#include "core/window/selectfolder.h"
#include "core/window/wait.h"
#include "importcontrol/windows/configurator.h"
#include "importcontrol/windows/importar.h"
#include "ui/admin/copias.h"
#include "ui/admin/especial.h"
#include "ui/admin/login.h"
#include "ui/admin/mantenimiento.h"
#include "ui/admin/seguridad.h"
#include "ui/admin/sql.h"
#include "ui/automation/lineacomandos.h"
#include "ui/automation/proceso.h"
#include "ui/exchange/balglodat.h"
#include "ui/export/exportar.h"
#include "ui/export/exportconf.h"
#include "ui/export/historico.h"
#include "ui/main/acercade.h"
#include "ui/main/corvane.h"
#include "ui/masterdata/articles/articles.h"
#include "ui/masterdata/articles/lines.h"
#include "ui/masterdata/articletexts/articletexts.h"
#include "ui/masterdata/barcodes/activetype.h"
#include "ui/masterdata/barcodes/masks.h"
#include "ui/masterdata/beef/fichas.h"
#include "ui/masterdata/beef/paises.h"
#include "ui/masterdata/beef/textos.h"
#include "ui/masterdata/customers/clientes.h"
#include "ui/masterdata/families/familias.h"
#include "ui/masterdata/families/fammos.h"
#include "ui/masterdata/freetexts/freetexts.h"
#include "ui/masterdata/iva/iva.h"
#include "ui/masterdata/keyboards/keyboards.h"
#include "ui/masterdata/labels/labels.h"
#include "ui/masterdata/prices/precios.h"
#include "ui/masterdata/sellers/vendedores.h"
#include "ui/masterdata/shop/arbol.h"
#include "ui/masterdata/shop/balanza.h"
#include "ui/masterdata/shop/mostrador.h"
#include "ui/monitor/frmmonitor.h"
#include "ui/settings/configuracion.h"
#include "ui/tickets/consulta.h"
#include "ui/tickets/fiscal.h"
#include "ui/tickets/historico.h"
#include "ui/tickets/periodo.h"

// One line for each, by the alphabet.
WindowList allWindows() {
    // clang-format off
    return {
        listed<fechaHistorico>("fechaHistorico"),
        listed<Form1>("Form1"),
        listed<Form2>("Form2"),
        listed<Form4>("Form4"),
        listed<FrmArticulo2>("FrmArticulo2"),
        listed<FrmArtText>("FrmArtText"),
        listed<FrmBalanza>("FrmBalanza"),
        listed<FrmBalGloDat>("FrmBalGloDat"),
        listed<FrmCambiosPrecio>("FrmCambiosPrecio"),
        listed<FrmClientes>("FrmClientes"),
        listed<FrmCodBar128>("FrmCodBar128"),
        listed<FrmCodBar14>("FrmCodBar14"),
        listed<FrmCodBar2>("FrmCodBar2"),
        listed<FrmCodBar8>("FrmCodBar8"),
        listed<frmconfigurator>("frmconfigurator"),
        listed<FrmConfiguracion2>("FrmConfiguracion2"),
        listed<FrmConsultaTiquets>("FrmConsultaTiquets"),
        listed<frmCorvane>("frmCorvane"),
        listed<FrmExportar>("FrmExportar"),
        listed<FrmExportConf>("FrmExportConf"),
        listed<FrmFamilias>("FrmFamilias"),
        listed<FrmFamMos>("FrmFamMos"),
        listed<frmFichasVacuno>("frmFichasVacuno"),
        listed<FrmFiscal>("FrmFiscal"),
        listed<frmimportar>("frmimportar"),
        listed<frmhistorico>("frmhistorico"),
        listed<FrmIVA>("FrmIVA"),
        listed<FrmLineaComandos>("FrmLineaComandos"),
        listed<FrmLinTxt2040>("FrmLinTxt2040"),
        listed<frmMantenimiento>("frmMantenimiento"),
        listed<frmMonitor>("frmMonitor"),
        listed<FrmMostrador2>("FrmMostrador2"),
        listed<FrmNewLogin>("FrmNewLogin"),
        listed<FrmOrdTec>("FrmOrdTec"),
        listed<FrmPaises>("FrmPaises"),
        listed<FrmPrintLabel>("FrmPrintLabel"),
        listed<FrmPeriodo>("FrmPeriodo"),
        listed<FrmResturarBackup>("FrmResturarBackup"),
        listed<FrmSeccionyMaquina>("FrmSeccionyMaquina"),
        listed<FrmSeguridad>("FrmSeguridad"),
        listed<FrmSelBarras>("FrmSelBarras"),
        listed<FrmSelectFolder>("FrmSelectFolder"),
        listed<AcercaDe>("frmSplash"),
        listed<FrmSQL>("FrmSQL"),
        listed<FrmTeclas2T>("FrmTeclas2T"),
        listed<FrmTeclas2TE>("FrmTeclas2TE"),
        listed<FrmTextoLibre>("FrmTextoLibre"),
        listed<frmusuario>("frmusuario"),
        listed<FrmVendedor2>("FrmVendedor2"),
        listed<frmWAIT>("frmWAIT"),
    };
    // clang-format on
}
