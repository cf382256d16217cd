#include "ui/exchange/balglodat.h"

#include <QApplication>

#include "platform/forms/notation.h"

namespace {

constexpr int mostLines = 8000;
constexpr int readableMilliseconds = 2000;

using namespace notation;

WindowTable table() {
    return {
        .name = "FrmBalGloDat",
        .title = "GLOBAL.DAT",
        .width = 6570,
        .height = 3105,
        .body = places({list("List1").at(0, 0, 6570, 3105)}),
        .margins = false,
    };
}

}  // namespace

FrmBalGloDat::FrmBalGloDat() : Window(table()) {
    QFont font("Courier New");
    font.setStyleHint(QFont::Monospace);
    font.setPointSizeF(9.75);
    list.setFont(font);
    list.setStyleSheet("QListWidget { background: black; color: #80ff80 }");
    list.setUniformItemSizes(true);
    setEnabled(false);
    closing.setSingleShot(true);
    on(closing, [this] { unload(); });
    scrolling.setSingleShot(true);
    on(scrolling, [this] { list.scrollToBottom(); });
}

void FrmBalGloDat::begin(const QString& title) {
    closing.stop();
    list.clear();
    setCaption(*this, title);
    QWidget* owner = QApplication::activeWindow();
    if (!isVisible() && owner && owner != this)
        setParent(owner, Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint);
    show();
}

void FrmBalGloDat::dato(const QString& line) {
    list.addItem(line);
    if (list.count() > mostLines) list.clear();
    if (!scrolling.isActive()) scrolling.start(0);
}

void FrmBalGloDat::end() { closing.start(readableMilliseconds); }
