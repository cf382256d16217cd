/*
 * Warns before a database conversion in a frameless window and lets the user read the notice in
 * Spanish or English. table() lays it out in Spanish; a click on a flag passes its index to
 * speak(), which takes the new captions from the same row of languages. Of the two buttons, one
 * just unloads the window and the other ends the process.
 */
#include "unreferenced/windows/frmmensajecambio.h"

#include "core/ending/fin.h"
#include "platform/files/paths.h"
#include "platform/forms/notation.h"
#include "unreferenced/windows/colours.h"

namespace {

using namespace notation;

// QString::arg() replaces each %1 with the same name, twice here and three times in the English
// text, so a translation may use it as often as it needs.
constexpr const char* spanish =
    "Se ha detectado una base de datos con formato antiguo,anterior a la versión %1. En el cambio de "
    "formato a realizar, se eliminarán algunos campos obsoletos de la base para mejorar la eficiencia de "
    "ésta. Estos campos no tienen importancia para %1, no obstante, si su sistema de gestión ataca "
    "directamente a la base y utiliza estos campos para algún fin, habrá de crearlos de nuevo (la "
    "aplicación no los volverá a eliminar). Tras el cambio, quedará en la carpeta de programa una copia "
    "de la base antigua con el nombre dbase5.mdb. Antes de continuar asegurese de que ninguna otra "
    "aplicación está haciendo uso de la base, en otro caso fallará el proceso.";

constexpr const char* english =
    "An old database has been detected (format older than this version of %1). An automatic format "
    "adaptation will be performed, erasing some older fields in order to improve performance. These "
    "fields are not used by %1, however, if your backoffice uses them directly by any reason, you will "
    "need to create it again after this proccess (%1 will not erase them again). After this proccess, a "
    "backup of the old database will be placed into program folder named dbase5.mdb. Before continue, "
    "please be sure that no any other application is using the database now, or the proccess will fail.";

// By the index of their flags.
constexpr struct {
    // Row 0 belongs to Image1 with index 0, row 1 to index 1. Another language needs a row here
    // and a flag() with its index in table().
    const char *flag, *notice, *cancel, *goOn;
} languages[] = {
    {"langqn/2.ico", english, "Cancel", "Continue"},
    {"langqn/1.ico", spanish, "Cancelar", "Continuar"},
};

Control flag(int index) {
    return widget({"Image1", index}, [index](QWidget* parent) {
        // The parent widget owns the label and deletes it.
        auto* picture = new Label(parent);
        // The icon is taken at up to 64 pixels and then scaled by the label to its fixed 40 by 40.
        picture->setPixmap(QIcon(besideProgram(languages[index].flag)).pixmap(64));
        picture->setScaledContents(true);
        picture->setFixedSize(40, 40);
        picture->setCursor(Qt::PointingHandCursor);
        return picture;
    });
}

WindowTable table() {
    return {
        .name = "FrmMensajeCambio",
        .body = column({
            note("Label1", QString(spanish).arg("Tessel+"),
                 {.characters = 70, .lines = 10, .wrap = true, .centred = true}),
            row({space(), flag(0), flag(1), space()}),
        }),
        .buttons = {button("Command2", "Cancelar").bold(), space(), button("Command1", "Continuar").bold()},
        .tabOrder = {"Command1"}};
}

}  // namespace

FrmMensajeCambio::FrmMensajeCambio() : Window(table()) {
    setWindowFlags(Qt::Tool | Qt::FramelessWindowHint);
    colour(*this, palette().color(QPalette::Highlight), Qt::white);
    on(array<Label>("Image1"), [this](int index) { speak(index); });
    on(goOn, [this] { unload(); });
    on(cancel, [] { TerminarProceso(1); });
}

// The flag must be a row of languages, 0 or 1. The notices are templates: arg() fills a fresh copy
// at each click, and the constants keep their %1.
void FrmMensajeCambio::speak(int flag) {
    setCaption(notice, QString(languages[flag].notice).arg("RarozuVidad"));
    setCaption(cancel, languages[flag].cancel);
    setCaption(goOn, languages[flag].goOn);
}
