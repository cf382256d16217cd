// Where the main window's controls stand: in proportion to the window, on a grid of 10800 x 5940 twips.
#include <QScreen>
#include <QSettings>

#include "core/state/parametros.h"
#include "core/window/principal.h"
#include "platform/files/paths.h"
#include "ui/main/corvane.h"

namespace {

// arrange() turns grid places into twips of the actual window, and put() divides by 15 to get
// pixels.
constexpr double gridWidth = 10800, gridHeight = 5940;
constexpr double heightWithTitle = 6996;  // of a window whose controls stand on their grid places

// Twips, not yet rounded: buttons are stacked on exact heights.
struct Box {
    double left, top, width, height;
    // Rows may be negative: shop.below(-1) puts the heading at 2760 - 372 = 2388, one row above
    // the first button.
    Box below(double rows) const { return {left, top + rows * height, width, height}; }
};

// Rounding here, from exact positions, keeps errors from adding up. With rows of 367 twips the
// fourth starts 1101 below the first, 73 pixels; rows rounded singly to 24 would give 72.
void put(QWidget& control, const Box& box) {
    control.setGeometry(qRound(box.left / 15), qRound(box.top / 15), qRound(box.width / 15),
                        qRound(box.height / 15));
}

QSettings userStore() { return QSettings("tessel", "tessel"); }

}  // namespace

void frmCorvane::arrange() {
    if (isMinimized() || Parametros.EstiloInterfaz == 1) return;
    const double width = twips(this->width());
    // Takes off the share of the title: a window of 6996 twips gives 5940, and then v(y) is y
    // itself. Twice that height doubles the places.
    const double height = qRound(twips(this->height()) * gridHeight / heightWithTitle);
    const auto h = [&](double x) { return width * x / gridWidth; };
    const auto v = [&](double y) { return height * y / gridHeight; };
    const double row = v(372);

    const Box shop{h(240), 2760, h(2892), 372};  // keeps its height
    put(shopHeading, shop.below(-1));
    for (auto [i, one] : shopButtons) put(one, shop.below(i));

    const Box scales{h(4000), v(2400), h(2870), row - 5};
    // isHidden() and not isVisible(), which would be false for every button until the window
    // itself is shown. Without the second button the third moves up into its row.
    const bool receives = !scalesButtons[1].isHidden();
    put(scalesHeading, scales.below(-1));
    put(scalesButtons[0], scales);
    put(scalesButtons[1], scales.below(1));
    put(scalesButtons[2], scales.below(receives ? 2 : 1));
    put(linkLine, {h(4000), v(3480) + 10, h(2892), row - 2});
    put(workLine, {h(4000), v(3840) + 10, h(2892), row - 2});
    put(cycleButton, {h(4000), v(4200), h(2870), row - 5});
    put(cancelImportButton, {h(4000), v(4560), h(2870), row - 5});

    const Box totals{h(7560), v(2400), h(2892), row};
    put(totalsHeading, totals.below(-1));
    for (auto [i, one] : totalsButtons) put(one, totals.below(i));
    // A fixed ninth row, whatever is hidden above, so there is room for eight buttons over it.
    put(exitButton, totals.below(8));

    put(gRafico, {h(7000), v(50), h(3600), v(1800)});
    gRafico.hide();  // until the next refresh
    arrangeWords();
    paintGround();
    // Stores the size at each layout, and so after each resize.
    storeSize();
}

// One size for all buttons, as large as the longest caption allows.
void frmCorvane::arrangeWords() {
    constexpr int smallest = 10, largest = 17, besides = 28;  // the picture at the right
    const auto fits = [this](const QFont& letters) {
        const QFontMetrics metrics(letters);
        for (const auto& [orden, one] : buttons) {
            // A hidden caption must not make the others smaller.
            if (one.isHidden()) continue;
            const QSize words = metrics.size(Qt::TextShowMnemonic, one.text());
            if (words.width() + besides > one.width() || words.height() + 4 > one.height()) return false;
        }
        return true;
    };
    QFont letters = font();
    letters.setBold(true);
    // Goes down a pixel at a time from 17 until the captions fit; 10 is kept even if they don't.
    letters.setPixelSize(largest);
    while (letters.pixelSize() > smallest && !fits(letters)) letters.setPixelSize(letters.pixelSize() - 1);
    for (const auto& [orden, one] : buttons) one.setFont(letters);
    // Before fitStatus(), which takes it as the largest size for the status lines.
    statusSize = letters.pixelSize();
    for (Label* status : {&linkLine, &workLine}) fitStatus(*status);
    // Headings are 3 larger but at most 18: 12 gives 15, 17 gives 18.
    letters.setPixelSize(qMin(letters.pixelSize() + 3, 18));
    for (Label* heading : {&shopHeading, &scalesHeading, &totalsHeading}) heading->setFont(letters);
}

// Tries sizes from statusSize down to 9, with the words wrapped at the line's width and 4 pixels
// to spare in height. If none fits, 9 remains.
void frmCorvane::fitStatus(Label& line) {
    QFont letters = line.font();
    const auto fits = [&] {
        return QFontMetrics(letters)
                       .boundingRect(QRect(0, 0, line.width(), 0), Qt::TextWordWrap, line.text())
                       .height() +
                   4 <=
               line.height();
    };
    for (int size = statusSize; size >= 9; --size) {
        letters.setPixelSize(size);
        if (fits()) break;
    }
    line.setFont(letters);
}

// A shop's own picture covers the ground from the top left corner.
void frmCorvane::paintGround() {
    PintarDegradado(floor);
    const bool bothLayouts = hasMarker("etc/modifica.bal.fia") && hasMarker("etc/articulo.bal.fia");
    QPixmap own(besideProgram(bothLayouts ? "tessel-background-1024x768_1_tovrel.jpg"
                                          : "tessel-background-1024x768_2.jpg"));
    // Second choice, when the picture picked by the markers can't be loaded.
    if (own.isNull()) own.load(besideProgram("backgrounde.jpg"));
    ground.setGeometry(floor.rect());
    // The supplied picture goes to the bottom right corner instead, over the gradient.
    ground.setAlignment(own.isNull() ? Qt::AlignRight | Qt::AlignBottom : Qt::AlignLeft | Qt::AlignTop);
    ground.setPixmap(own.isNull() ? QPixmap(besideProgram("langqn/background.png")) : own);
}

void frmCorvane::loadLogo() {
    // The order counts: the first file that exists is taken.
    for (const char* name : {"logo.bmp", "logo.jpg", "logo.gif"}) {
        const QString file = besideProgram(name);
        if (!isPlainFile(file)) continue;
        logo.setScaledContents(true);
        logo.setPixmap(QPixmap(file));
        return;
    }
}

void frmCorvane::restoreSize() {
    const QSize room = screen()->size();
    setMinimumSize(int(room.width() * 0.74), int(room.height() * 0.7));
    const QSettings store = userStore();
    const int width = store.value("interface/principal_width").toInt();
    const int height = store.value("interface/principal_height").toInt();
    // A missing setting reads as 0, so a first start falls through to a share of the screen.
    if (width > 0 && height > 0) {
        resize(pixels(width), pixels(height));
    } else if (twips(room.width()) > 9600) {
        resize(int(room.width() * 0.85), int(room.height() * 0.8));
    } else {
        resize(room * 0.9);
    }
    // After resize(), so that the restored size is the one the window returns to from maximised.
    if (store.value("interface/principal_max").toInt() == 1) setWindowState(Qt::WindowMaximized);
}

void frmCorvane::storeSize() const {
    // load() also comes through arrange(); a window not yet shown must not overwrite the stored
    // size.
    if (!isVisible()) return;
    QSettings store = userStore();
    // A maximised window leaves the last normal size in the store. A minimised one doesn't get
    // here, as arrange() returns before.
    if (!isMaximized()) {
        store.setValue("interface/principal_width", twips(width()));
        store.setValue("interface/principal_height", twips(height()));
    }
    store.setValue("interface/principal_max", isMaximized() ? 1 : 0);
}

void frmCorvane::resizeEvent(QResizeEvent* event) {
    Window::resizeEvent(event);
    arrange();
}
