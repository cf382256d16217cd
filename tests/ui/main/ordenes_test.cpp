/*
 * Runs the main window's commands by name and checks which window each one opens, first without
 * user rights in play and then with one right missing at a time. opened() does the work for both:
 * it starts the command, closes the window that appears and returns its name. The main window is
 * shown before each test and unloaded after it.
 */
#include <QApplication>
#include <QSettings>

#include "core/state/temporizadores.h"
#include "platform/files/textfile.h"
#include "tests/support/languages.h"
#include "tests/support/shop.h"
#include "ui/main/corvane.h"
#include "ui/main/orden.h"

class Commands : public InShop {
  protected:
    Commands() {
        // The main window's settings go to the test's folder.
        QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope, path("user"));
        speak(0);
        form<frmCorvane>().show();
    }
    ~Commands() override {
        form<frmCorvane>().unload();
        QTest::qWait(1);
    }

    // The window that the command opens, which is closed again; "waits" when the command lasts as long.
    QString opened(const char* command) {
        QString name;
        // Without a modal window it leaves the name alone, so it can be called repeatedly.
        const auto closeIt = [&] {
            auto* window = qobject_cast<Window*>(QApplication::activeModalWidget());
            if (!window) return;
            name = window->objectName();
            window->unload();
        };
        QTimer watch;
        watch.callOnTimeout(closeIt);
        // A command that runs its window modally doesn't return until that is closed. The timer
        // still fires in the window's event loop and closes it from there.
        watch.start(50);
        const std::vector<Orden>& all = BotonesPrincipal();
        const auto button = std::ranges::find(all, std::string_view(command), &Orden::nombre);
        // Names among the main buttons run through their own entry in the table, and the others,
        // such as menu items, go by the text.
        button != all.end() ? Ejecutar(*button) : EjecutarOrden(command);
        // A name at this point was set by the timer, so the command was still running. Otherwise
        // it has returned, and a window it left open is closed now. An empty name means that none
        // opened.
        if (!name.isEmpty()) return name + " waits";
        closeIt();
        return name;
    }
};

TEST_F(Commands, EachOpensItsWindow) {
    // Set running beforehand, as the check after the loop expects the commands to leave it running
    // and the main window enabled.
    Temporizadores.timetqt.Ajustar(true, 600000);
    const std::pair<std::vector<const char*>, const char*> cases[] = {
        {{"CmdTienda(0)", "mnuMostradoryEquipo"}, "FrmSeccionyMaquina"},
        {{"CmdTienda(1)", "mnuFamilias"}, "FrmFamilias"},
        {{"CmdTienda(2)", "mnuVendedores"}, "FrmVendedor2"},
        {{"CmdTienda(3)", "mnuArticulos"}, "FrmArticulo2"},
        {{"CmdTienda(4)"}, "FrmArtText"},
        {{"CmdTienda(5)", "mnu_iva"}, "FrmIVA"},
        {{"CmdTienda(6)", "mnuClientes"}, "FrmClientes"},
        {{"CmdTienda(7)", "mnuCbarras"}, "FrmCodBar128"},
        {{"CmdTienda(8)", "mnuTeclas"}, "FrmTeclas2T"},
        {{"CmdTienda(9)", "mnuTe"}, "FrmTeclas2TE"},
        {{"CmdTienda(12)"}, "FrmFiscal"},
        {{"mnuPaises"}, "Form4"},
        {{"mnuFichaVacuno"}, "frmFichasVacuno"},
        {{"mnuCambioPrecio"}, "FrmCambiosPrecio"},
        {{"mnuTextLibre"}, "FrmTextoLibre waits"},
        {{"mnuConsultaTiquets"}, "FrmConsultaTiquets"},
        {{"mnumantener"}, "frmMantenimiento waits"},
        {{"mnuCopiasSeguridad"}, "FrmResturarBackup waits"},
        {{"mnuExportarFcihero"}, "FrmExportar waits"},
        {{"mnuhistorico(0)", "mnuhistorico(1)"}, "frmhistorico waits"},
        {{"mnuficherosexportacion"}, "FrmExportConf waits"},
        {{"mnuParamInic"}, "FrmLineaComandos"},
        {{"mnuseuridad"}, "FrmSeguridad waits"},
        {{"mnuHelpAbout"}, "frmSplash"},
    };
    for (const auto& [commands, window] : cases)
        for (const char* command : commands) EXPECT_EQ(opened(command), window) << command;
    EXPECT_TRUE(form<frmCorvane>().isEnabled() && Temporizadores.timetqt.Activo());
    Temporizadores.timetqt.Ajustar(false, 0);
    EXPECT_EQ(opened("mnuConfiguracion2"), "FrmConfiguracion2 waits");
    EXPECT_TRUE(form<frmCorvane>().item("mnuficheros").text().contains(u'&'));

    // This marker changes the mode of work: the same command that opened FrmTeclas2T above now
    // opens another window, and mnuTe is refused with a message.
    placeMarker(path("test.tst"));
    EXPECT_EQ(opened("mnuTeclas"), "FrmOrdTec");
    EXPECT_EQ(opened("mnuTe"), "");
    EXPECT_EQ(person.messages.last().text,
              "Se ha seleccionado un modo de trabajo que no permite esta opción...");
    EXPECT_EQ(opened("mnuInforHistorico"), "");
    // The command opens its window once this folder exists.
    makeFolder(path("S"));
    EXPECT_EQ(opened("mnuInforHistorico"), "fechaHistorico waits");
}

TEST_F(Commands, EachIsRefusedWithoutItsRight) {
    // Rights are tested with active users and a named one.
    Parametros.UsuariosActivos = true;
    UsuarioActual.Nombre = "ana";
    // The right is the number of a bit in Derechos. CmdComunicaciones(2) stands under both 11 and
    // 12, so lacking either one is enough to refuse it.
    const struct {
        int right;
        std::vector<const char*> commands;
    } cases[] = {
        {0, {"CmdTienda(0)", "CmdTienda(1)", "mnuFamilias", "mnuMostradoryEquipo"}},
        {2, {"CmdTienda(4)", "mnuCambioPrecio"}},
        {4, {"mnuPaises", "mnuFichaVacuno"}},
        {6, {"CmdTienda(6)", "mnuClientes"}},
        {7, {"CmdTienda(7)", "mnuCbarras"}},
        {9, {"CmdTienda(2)", "mnuVendedores"}},
        {10, {"CmdTienda(8)", "CmdTienda(9)", "mnuTe", "mnuTeclas"}},
        {11,
         {"CmdComunicaciones(2)", "mnubasemaestra", "mnu_envio_codigobar", "mnu_envio_vendedor",
          "mnu_Envio_IVA"}},
        {12, {"CmdComunicaciones(2)", "mnu_envio_articulos"}},
        {13, {"CmdComunicaciones(0)", "mnuEnvio_modificaciones", "mnuModArt", "mnuModCodBar", "mnuModVend"}},
        {14, {"CmdComunicaciones(1)", "mnuRecibeTiquet", "mnuGrandes_totales"}},
        {15, {"configurator"}},
        {16, {"mnuficherosexportacion"}},
        {17, {"mnuConfiguracion2"}},
        {18, {"mnugenerabasevacia"}},
        {19, {"BorradoGeneral(24)"}},
        {20, {"Importfichero"}},
        {21, {"mnuExportarFcihero", "expzlt100"}},
        {23, {"mnumantener"}},
        {25, {"CmdTotales(1)", "mnutotalsec", "mnuInformeHorario", "mnuInforHistorico", "rechazos"}},
        {30, {"cmdlibre(2)"}},
        {33, {"mnuCopiasSeguridad"}},
        {35, {"mnuplg(1)"}},
    };
    for (const auto& [right, commands] : cases) {
        // Starts from all rights in each round, so that just one is missing.
        std::ranges::fill(UsuarioActual.Derechos, 0xFF);
        // Right 11 is bit 3 of byte 1: 0xFF ^ 8 leaves 0xF7. The remainder is taken before the
        // shift.
        UsuarioActual.Derechos[right / 8] ^= 1 << right % 8;
        for (const char* command : commands) {
            // Drops the messages of the previous command, so that the first one belongs to this
            // command.
            person.messages.clear();
            EXPECT_EQ(opened(command), "") << command;
            // value(0) gives an empty message when there is none, so the comparison fails instead
            // of reading past the list.
            EXPECT_EQ(person.messages.value(0).text, LeerTextoIdioma(Txt::SinPermiso)) << command;
        }
    }
}
