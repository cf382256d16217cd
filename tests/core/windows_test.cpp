#include "tests/support/windows.h"

#include "core/texts/textos.h"
#include "core/window/selectfolder.h"
#include "core/window/wait.h"
#include "tests/support/programfolder.h"

class CoreWindows : public InProgramFolder {
  protected:
    CoreWindows() { CargarTextosIdioma(); }
};

TEST_F(CoreWindows, FolderPicker) {
    QDir(folder.path()).mkpath("copias/viejas");
    QWidget owner;
    owner.show();
    ClassPath picker;
    soon([&] {
        FrmSelectFolder& window = form<FrmSelectFolder>();
        ListBox& list = window.get<ListBox>("Dir1");
        picture(window, "FrmSelectFolder");
        for (const char* name : {"copias", "viejas"}) {
            QListWidgetItem* line = list.findItems(name, Qt::MatchContains)[0];
            emit list.itemActivated(line);
        }
        click(window.button("Command1", 0));
    });
    picker.Show(&owner);
    EXPECT_EQ(picker.Path(), path("copias/viejas"));
    soon([] { form<FrmSelectFolder>().close(); });
    picker.Show(&owner);
    EXPECT_EQ(picker.Path(), "");
}

TEST_F(CoreWindows, WaitWindowShowsAtOnce) {
    form<frmWAIT>().tell("Eliminando totales antiguos...", "gtarti");
    EXPECT_TRUE(form<frmWAIT>().isVisible());
    picture(form<frmWAIT>(), "frmWAIT");
    form<frmWAIT>().unload();
}
