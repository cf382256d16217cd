#include "platform/print/lettering.h"

#include <QFontMetricsF>
#include <QPainter>
#include <cmath>
#include <map>
#include <vector>

#include "platform/text/numbers.h"

namespace {

constexpr int twipsPerPoint = 20;
constexpr int inset = 20;                // keeps the texts of neighbouring boxes apart
constexpr double smallestForWord = 0.6;  // a word that would have to be smaller is broken instead

int twips(const PrintFont& font) { return std::max(1, int(std::lround(font.size * twipsPerPoint))); }

// A size in pixels is the same number of units on every device; without hinting, kerning and ligatures a
// text is as wide as its characters together.
QFont qtFont(const PrintFont& font, int pixels) {
    static const QString families[] = {"Liberation Sans", "Liberation Sans Narrow", "Liberation Mono"};
    QFont made(families[int(font.face)]);
    made.setPixelSize(pixels);
    made.setBold(font.bold);
    made.setItalic(font.italic);
    made.setKerning(false);
    made.setHintingPreference(QFont::PreferNoHinting);
    made.setStyleStrategy(QFont::PreferNoShaping);
    return made;
}

// Widths of the characters as parts of the font's size, each asked once: a long report measures millions.
class Widths {
  public:
    static Widths& of(const PrintFont& font) {
        static std::map<std::tuple<Typeface, bool, bool>, Widths> known;
        return known[{font.face, font.bold, font.italic}];
    }

    double sum(QStringView text, const PrintFont& font) {
        constexpr int measuredAt = 2048;
        double total = 0;
        for (const QChar character : text) {
            const size_t code = character.unicode();
            if (code >= widths.size()) widths.resize(code + 1, -1);
            if (widths[code] < 0)
                widths[code] =
                    QFontMetricsF(qtFont(font, measuredAt)).horizontalAdvance(character) / measuredAt;
            total += widths[code];
        }
        return total;
    }

  private:
    std::vector<double> widths;
};

qsizetype charactersThatFit(QStringView text, const PrintFont& font, double width) {
    qsizetype count = 0;
    while (count < text.size() && (width -= textWidth(text.sliced(count, 1), font)) >= 0) ++count;
    return count;
}

// Nothing when a word is too wide and may not be broken.
std::optional<QStringList> wrapped(const QString& text, const PrintFont& font, int width, bool breakWords) {
    QStringList lines;
    for (QStringView rest : QStringView(text).split(u'\n')) {
        while (textWidth(rest, font) > width) {
            const qsizetype fitting = charactersThatFit(rest, font, width);
            qsizetype end = rest.left(fitting + 1).lastIndexOf(u' ');
            if (end <= 0 && !breakWords) return {};
            if (end <= 0) end = std::max<qsizetype>(1, fitting);
            lines.append(rest.first(end).trimmed().toString());
            rest = rest.sliced(end).trimmed();
        }
        lines.append(rest.toString());
    }
    return lines;
}

struct Fitted {
    PrintFont font;
    QStringList lines;
    int height() const { return int(lines.size()) * lineHeight(font); }
};

Fitted fitted(const QString& given, const TextStyle& style, QSize room) {
    const QString text = given.trimmed().remove(u'\r').replace(u'\t', u' ');
    const int width = std::max(1, room.width() - 2 * inset), height = room.height() - 2 * inset;
    Fitted fit{style.font, {text}};
    if (textWidth(text, fit.font) <= width && fit.height() <= height && !text.contains(u'\n')) return fit;

    const bool oneLine = style.oneLine || regionalNumber(text);
    for (int size = twips(style.font);; size -= std::max(1, size / 25)) {
        fit.font.size = double(size) / twipsPerPoint;
        const auto lines = oneLine
                               ? std::optional(QStringList{text})
                               : wrapped(text, fit.font, width, size < twips(style.font) * smallestForWord);
        if (!lines) continue;
        fit.lines = *lines;
        if (size == 1 || (fit.height() <= height && (!oneLine || textWidth(text, fit.font) <= width)))
            return fit;
    }
}

}  // namespace

double textWidth(QStringView text, const PrintFont& font) {
    return Widths::of(font).sum(text, font) * twips(font);
}

int lineHeight(const PrintFont& font) { return (twips(font) * 11 + 5) / 10; }

QString cutToWidth(const QString& text, const PrintFont& font, int width) {
    return text.first(charactersThatFit(text, font, width - 2 * inset));
}

void paintLine(QPainter& painter, QPointF corner, const QString& text, const PrintFont& font, int width) {
    const int size = twips(font);
    const double natural = textWidth(text, font);
    const QPointF base = corner + QPointF(0, size * 0.88);
    // Looking a font up costs more than drawing a short text with it.
    const QFont& present = painter.font();
    if (const QFont wanted = qtFont(font, size); present != wanted) painter.setFont(wanted);
    if (natural <= width) {
        painter.drawText(base, text);
    } else {
        painter.save();
        painter.translate(base);
        painter.scale(width / natural, 1);
        painter.drawText(QPointF(), text);
        painter.restore();
    }
    if (font.underline)
        painter.fillRect(
            QRectF(base.x(), base.y() + size * 0.12, std::min<double>(natural, width), size * 0.05),
            painter.pen().color());
}

void paintText(QPainter& painter, const QRect& box, const QString& text, const TextStyle& style) {
    if (text.isEmpty()) return;
    const Fitted fit = fitted(text, style, box.size());
    const QRect room = box.adjusted(inset, inset, -inset, -inset);
    const auto share = [&](Qt::Alignment middle, Qt::Alignment end) {
        return style.align & middle ? 0.5 : style.align & end ? 1 : 0;
    };
    double top = room.top() + (room.height() - fit.height()) * share(Qt::AlignVCenter, Qt::AlignBottom);
    painter.setPen(style.colour);
    for (const QString& line : fit.lines) {
        const double spare = room.width() - textWidth(line, fit.font);
        paintLine(painter, {room.left() + spare * share(Qt::AlignHCenter, Qt::AlignRight), top}, line,
                  fit.font, box.width());
        top += lineHeight(fit.font);
    }
}

int textHeight(const QString& text, const TextStyle& style, int width) {
    return fitted(text, style, {width, std::numeric_limits<int>::max()}).height() + 2 * inset;
}
