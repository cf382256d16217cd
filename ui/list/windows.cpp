#include "ui/list/windows.h"

#include "core/window/form2.h"
#include "core/window/selectfolder.h"
#include "core/window/wait.h"
#include "ui/admin/copias.h"
#include "ui/admin/especial.h"
#include "ui/admin/login.h"
#include "ui/admin/mantenimiento.h"
#include "ui/admin/seguridad.h"
#include "ui/admin/sql.h"
#include "ui/automation/proceso.h"
#include "ui/exchange/balglodat.h"
#include "ui/export/exportar.h"
#include "ui/export/exportconf.h"
#include "ui/main/acercade.h"
#include "ui/main/corvane.h"
#include "ui/masterdata/iva/iva.h"
#include "ui/monitor/frmmonitor.h"

// One line for each, by the alphabet.
WindowList allWindows() {
    // clang-format off
    return {
        listed<Form1>("Form1"),
        listed<Form2>("Form2"),
        listed<FrmBalGloDat>("FrmBalGloDat"),
        listed<frmCorvane>("frmCorvane"),
        listed<FrmExportar>("FrmExportar"),
        listed<FrmExportConf>("FrmExportConf"),
        listed<FrmIVA>("FrmIVA"),
        listed<frmMantenimiento>("frmMantenimiento"),
        listed<frmMonitor>("frmMonitor"),
        listed<FrmNewLogin>("FrmNewLogin"),
        listed<FrmResturarBackup>("FrmResturarBackup"),
        listed<FrmSeguridad>("FrmSeguridad"),
        listed<FrmSelectFolder>("FrmSelectFolder"),
        listed<AcercaDe>("frmSplash"),
        listed<FrmSQL>("FrmSQL"),
        listed<frmusuario>("frmusuario"),
        listed<frmWAIT>("frmWAIT"),
    };
    // clang-format on
}
