#include <QSettings>

#include "tests/support/languages.h"
#include "tests/support/shop.h"
#include "ui/list/windows.h"

using AllWindows = InShop;

TEST_F(AllWindows, OpenInAnEmptyShopAndFitInEveryLanguage) {
    QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope, path("user"));
    expectAllFit(allWindows());
    for (const Message& message : person.messages) ADD_FAILURE() << qPrintable(message.text);
}

TEST_F(AllWindows, AreFoundByName) {
    programWindows() = allWindows();
    EXPECT_EQ(windowNamed("FrmNadie"), nullptr);
    Window* window = windowNamed("FrmIVA");
    ASSERT_TRUE(window);
    EXPECT_EQ(window->objectName(), "FrmIVA");
    window->unload();
}
