#include "core/window/editor.h"

Editor::Editor(const WindowTable& table, Band band) : Window(table) {
    setWindowIcon(programIcon());
    setBand(new HeaderBand(this, band));
}
