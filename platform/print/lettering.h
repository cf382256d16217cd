#pragma once
#include <QColor>
#include <QRect>
#include <QStringList>

class QPainter;

// Text on paper. It is measured in twips from the fonts' outlines, so a page breaks the same on every device.

enum class Typeface { Arial, ArialNarrow, CourierNew };

struct PrintFont {
    Typeface face = Typeface::Arial;
    double size = 7.5;  // points
    bool bold = false, italic = false, underline = false;
};

struct TextStyle {
    PrintFont font;
    Qt::Alignment align = Qt::AlignLeft;  // at the top unless told otherwise
    QColor colour = Qt::black;
    bool oneLine = false;  // never broken at its blanks
};

double textWidth(QStringView text, const PrintFont& font);
int lineHeight(const PrintFont& font);  // 1.1 times its size
QString cutToWidth(const QString& text, const PrintFont& font, int width);

// One line from its top left corner, in the painter's pen; narrowed when it is wider than `width`.
void paintLine(QPainter& painter, QPointF corner, const QString& text, const PrintFont& font, int width);

// A text in a box, broken at blanks and drawn smaller until all of it fits. A number is never broken.
void paintText(QPainter& painter, const QRect& box, const QString& text, const TextStyle& style);
// How high that box must be if only its width is to make the text smaller.
int textHeight(const QString& text, const TextStyle& style, int width);
