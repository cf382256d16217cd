/*
 * Drops a table from the shop database, cancels a window built by hand, then expects form() to
 * bring the table back without leaving its window loaded.
 */
#include "tests/support/windows.h"

#include "core/texts/textos.h"
#include "database/window/frmcambiaformato.h"
#include "tests/support/shop.h"

class DatabaseWindows : public InShop {
  protected:
    DatabaseWindows() { CargarTextosIdioma(); }
};

TEST_F(DatabaseWindows, LoadingTheFormatWindowUpgradesTheShop) {
    shop.dropTable("nutrition");
    FrmCambiaFormato window;
    picture(window, "FrmCambiaFormato");
    click(window.button("CmdCancelar"));
    EXPECT_TRUE(window.Cancelado && !window.Aceptado);
    form<FrmCambiaFormato>();
    EXPECT_TRUE(shop.hasTable("nutrition"));
    EXPECT_FALSE(isLoaded<FrmCambiaFormato>());
}
