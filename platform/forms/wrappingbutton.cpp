/*
 * Draws a push button whose caption wraps within its width and shrinks pixel by pixel until it
 * fits. Measuring and painting both use fittingFont(), so they agree on the letters.
 */
#include "platform/forms/wrappingbutton.h"

#include <QFontInfo>
#include <QStyleOptionButton>
#include <QStylePainter>

#include "platform/forms/notation.h"

namespace {

constexpr QMargins border(4, 2, 4, 2);
constexpr int smallestLetters = 9;  // pixels
constexpr int wrapped = Qt::AlignCenter | int(Qt::TextWordWrap) | Qt::TextShowMnemonic;

}  // namespace

QSize WrappingButton::needs(const QFont& letters, int width) const {
    const QRect room(0, 0, width - border.left() - border.right(), 0);
    return QFontMetrics(letters).boundingRect(room, wrapped, text()).size().grownBy(border);
}

QFont WrappingButton::fittingFont(int width) const {
    QFont letters = font();
    // From 12 pixels, the sizes 12, 11 and 10 are measured in turn. If none fits, 9 is returned
    // without measuring.
    for (int size = QFontInfo(letters).pixelSize(); size > smallestLetters; letters.setPixelSize(--size)) {
        const QSize words = needs(letters, width);
        if (words.width() <= width && words.height() <= height()) break;
    }
    return letters;
}

int WrappingButton::heightForWidth(int width) const {
    const QSize words = needs(fittingFont(width), width);
    // A word that can't be broken may stay too wide; the largest height then marks this width as
    // unfit.
    return words.width() <= width ? words.height() : QWIDGETSIZE_MAX;
}

void WrappingButton::paintEvent(QPaintEvent*) {
    QStylePainter painter(this);
    QStyleOptionButton face;
    initStyleOption(&face);
    face.text.clear();
    painter.drawControl(QStyle::CE_PushButton, face);
    painter.setFont(fittingFont(width()));
    painter.drawItemText(rect() - border, wrapped, face.palette, isEnabled(), text(), QPalette::ButtonText);
}

Control notation::wrappingButton(Name name, Caption caption) {
    // Everything but the maker is that of a plain button.
    Control control = button(name, caption);
    control.make = widget<WrappingButton>(name).make;
    return control;
}
