/*
 * Works the settings window with keys and clicks and checks focus, pages, language, stored values
 * and what the main window does afterwards. The tests set the globals Estado and Parametros to
 * choose a mode, then read back stored values and the messages told to the person.
 */
#include "tests/support/script.h"
#include "tests/ui/settings/fixture.h"
#include "ui/main/corvane.h"
#include "ui/main/orden.h"

TEST_F(Settings, TheServerScaleComesFirstByKeyboard) {
    open();
    for (const char* name : {"TxtIPKD40", "TxtPuerto", "Text1", "TxtEmpresa"}) {
        ASSERT_EQ(window->focusWidget(), &window->text(name)) << name;
        EXPECT_EQ(window->text(name).selectedText(), window->text(name).text());
        press(*window->focusWidget(), Qt::Key_Tab);
    }
}

TEST_F(Settings, EachCategoryShowsItsPageInEveryMode) {
    // Opens the window under the current Estado and walks down the categories, noting the page
    // index of each row before Key_Down moves to the next. The result is therefore in category
    // order. A non-empty mode also checks the layout in all languages.
    const auto pagesShown = [&](const char* mode) {
        QList<int> pages;
        ListBox& categories = open().get<ListBox>("Lista");
        for (int row = 0; row < categories.count(); ++row, press(categories, Qt::Key_Down))
            pages.append(window->get<QStackedWidget>("Tabla").currentIndex());
        if (*mode) expectFitsInAllLanguages(*window, mode);
        return pages;
    };
    EXPECT_EQ(pagesShown(""), (QList{0, 3, 4, 6, 7, 8, 10}));
    Estado.ModoServidor = true;
    EXPECT_EQ(pagesShown("settings-server").size(), 7);
    Estado.ModoServidor = false;
    Estado.ModoMultitienda = true;
    Estado.NumeroTienda = 12;
    // With several shops and shop 12 chosen, the category that leads to page 6 is gone and the
    // others keep their order.
    EXPECT_EQ(pagesShown("settings-shops"), (QList{0, 3, 4, 7, 8, 10}));
}

TEST_F(Settings, TheLanguageChangesAtOnceUnlessItCannotBeLoaded) {
    // The same label is read after each change, so the new language must reach the window that is
    // already open.
    const Label& fixed = open().label("Label34");
    change("Image1(1)");
    EXPECT_EQ(window->windowTitle(), LeerTextoIdioma(Txt::Configuracion));
    EXPECT_EQ(fixed.text(), "Erase backups older than");
    // Image1(7) has no language that can be loaded: one message is told and IdiomaActual stays at
    // 1000, the value set by Image1(1).
    window->button("Image1", 7).click();
    EXPECT_EQ(told().size(), 1);
    EXPECT_EQ(Parametros.IdiomaActual, 1000);
    change("Image1(0)");
    EXPECT_EQ(fixed.text(), "Borrar copias más antíguas de");
}

TEST_F(Settings, AltAAcceptsInEveryLanguage) {
    for (const int icon : {3, 2, 1, 0}) {
        open().button("Image1", icon).click();
        QTest::keyClick(window->focusWidget(), Qt::Key_A, Qt::AltModifier);
        EXPECT_EQ(stored()[1].toInt(), icon * 1000);
    }
}

TEST_F(Settings, TheMainWindowOffersANewCommandAndLeavesAStoppedCycle) {
    makeFolder(path("mis programas"));
    const QString program = path("mis programas/deja huella");
    // The script writes its second argument to a file named after itself. With "uno dos" typed
    // after the path the file holds "dos", which also proves that the spaces in the path did not
    // split it.
    makeScript(program, "echo \"$2\" > \"$0.txt\"\n");
    store({{12, "1"}, {13, "5    min"}});
    Estado.CicloDetenido = true;
    frmCorvane& main = form<frmCorvane>();
    main.show();
    person.texts = {program};
    // Queued before EjecutarOrden, because the checks after that call need the window already
    // filled, accepted and closed.
    soon([&] {
        window = &form<FrmConfiguracion2>();
        change("TxtComando(1)", "Huella");
        change("CmdPath(1)");
        QTest::keyClicks(&window->text("TxtEjecutar", 1), " uno dos");
        EXPECT_TRUE(accept());
        close();
    });
    EjecutarOrden("mnuConfiguracion2");
    EXPECT_FALSE(Temporizadores.timetqt.Activo());
    EXPECT_TRUE(main.button("CmdComunicaciones", 3).isVisible());
    QAction& command = main.item("cmdlibre", 1);
    EXPECT_TRUE(command.isVisible() && command.text() == "Huella");
    command.trigger();
    EXPECT_EQ(readFile(program + ".txt"), "dos\n");

    Parametros.UsuariosActivos = true;
    UsuarioActual.Nombre = "ana";
    EjecutarOrden("mnuConfiguracion2");
    EXPECT_EQ(told(), QStringList{LeerTextoIdioma(Txt::SinPermiso)});
    main.unload();
}

TEST_F(Settings, HiddenBoxesFilterTheirKeysAndAreCheckedOnLeaving) {
    store({{73, "1"}, {103, "1"}});
    open().get<QWidget>("Frame9").show();
    const struct {
        const char *box, *keys, *left;
        TextId refusal = {};
    } cases[] = {
        {"TxtRetries", "10", "3"},
        {"TxtRetries", "x9", "9"},
        {"TxtPuertoPantallas", "32a337", "32337"},
        {"TxtEquipoN20", "x", "1"},
        {"TxtFamiliaVacuno", "1234", "1234"},
        {"TxtEtiquetaVacuno", "17", "17", Txt::TipoEtiquetaNoValido},
        {"TxtEtiquetaVacuno", "16", "16"},
        {"TxtPasarelaPort", "1023", "1023", Txt::PuertoPasarelaNoValido},
        {"TxtPasarelaPort", "1024", "1024"},
        {"TxtPasarelaHost", "192168001256", "192.168.001.256", Txt::HostNoValido},
        {"TxtPasarelaHost", "192168", "192.168..", Txt::HostNoValido},
        {"TxtPasarelaHost", "192168001010", "192.168.001.010"},
    };
    for (const auto& [box, keys, left, refusal] : cases) {
        change(box, keys);
        press(window->text(box), Qt::Key_Tab);
        EXPECT_EQ(window->text(box).text(), left);
        EXPECT_EQ(told(), refusal ? QStringList{LeerTextoIdioma(refusal)} : QStringList()) << keys;
        // A refused value keeps the focus in its box, while an accepted one lets Tab move on.
        EXPECT_EQ(window->text(box).hasFocus(), bool(refusal)) << keys;
    }
}
