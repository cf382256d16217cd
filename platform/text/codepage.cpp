/*
 * Converts between Unicode and two single-byte pages, mostly by arithmetic, with one small table
 * for the bytes 0x80 to 0x9F. ansiByte() is both the way back and composed()'s test of whether the
 * page has a character. Greek is described in one direction only, by greekLetter(); toGreek()
 * searches through that, so the two can't drift apart.
 */
#include "platform/text/codepage.h"

#include <array>

namespace {

// Bytes 0x80 to 0x9F; the five bytes without a character stand for themselves.
constexpr std::array<char16_t, 32> upperControls = {
    0x20AC, 0x0081, 0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021, 0x02C6, 0x2030, 0x0160,
    0x2039, 0x0152, 0x008D, 0x017D, 0x008F, 0x0090, 0x2018, 0x2019, 0x201C, 0x201D, 0x2022,
    0x2013, 0x2014, 0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x009D, 0x017E, 0x0178};

char ansiByte(char16_t c) {
    if (c < 0x100) return char(c);
    for (size_t i = 0; i < upperControls.size(); ++i)
        if (upperControls[i] == c) return char(0x80 + i);
    return '?';
}

// Windows-1253 differs from 1252 by the letters of one block, which lie in its order, and by three signs.
constexpr char16_t greekOffset = 0x0370 - 0xA0;

char16_t greekLetter(char byte) {
    switch (const auto c = char16_t(static_cast<unsigned char>(byte))) {
        case 0xA1:
            return 0x0385;
        case 0xA2:
            return 0x0386;
        case 0xAF:
            return 0x2015;
        case 0xB5:
        case 0xB6:
        case 0xB7:
        case 0xBB:
        case 0xBD:
        case 0xD2:
        case 0xFF:
            return c;
        default:
            // 0xC1 + 0x2D0 = 0x391, the capital alpha. Bytes below 0xB4 that have no case of their
            // own read as in 1252.
            return c >= 0xB4 ? char16_t(c + greekOffset) : fromAnsi(QByteArrayView(&byte, 1))[0].unicode();
    }
}

}  // namespace

// One byte gives one QChar, so places counted in the text are those of the bytes.
QString fromAnsi(QByteArrayView bytes) {
    QString text(bytes.size(), Qt::Uninitialized);
    QChar* out = text.data();
    for (char c : bytes) {
        const auto byte = static_cast<unsigned char>(c);
        *out++ = byte >= 0x80 && byte < 0xA0 ? QChar(upperControls[byte - 0x80]) : QChar(char16_t(byte));
    }
    return text;
}

QByteArray toAnsi(QStringView text) {
    QByteArray bytes(text.size(), Qt::Uninitialized);
    char* out = bytes.data();
    for (qsizetype i = 0; i < text.size(); ++i) {
        // Two halves of one character make one '?'.
        if (text[i].isHighSurrogate() && i + 1 < text.size()) ++i;
        *out++ = ansiByte(text[i].unicode());
    }
    // The buffer had a byte for each UTF-16 unit, but a surrogate pair wrote only one: a lone
    // emoji leaves 1 of 2.
    bytes.truncate(out - bytes.constData());
    return bytes;
}

QString composed(const QString& text) {
    QString result;
    // Composing comes first: "e" and U+0301 become "é", which has a byte, while the accent alone
    // has none.
    for (const QChar c : text.normalized(QString::NormalizationForm_C)) {
        // This stands before the test of the page, since the soft hyphen has a byte and would
        // pass.
        if (c.category() == QChar::Other_Format) continue;  // nobody sees it
        if (ansiByte(c.unicode()) != '?') {
            result += c;
        } else if (c.category() == QChar::Punctuation_Dash || c == QChar(0x2212)) {  // the minus sign
            result += u'-';
        } else {
            // A real '?' comes here too and stays itself. What has no simpler form also stays, and
            // toAnsi() will replace it.
            result += QString(c).normalized(QString::NormalizationForm_KC);
        }
    }
    return result;
}

QString fromGreek(QByteArrayView bytes) {
    QString text;
    text.reserve(bytes.size());
    for (const char byte : bytes) text += QChar(greekLetter(byte));
    return text;
}

QByteArray toGreek(QStringView text) {
    QByteArray bytes;
    bytes.reserve(text.size());
    for (const QChar c : text) {
        int byte = 0;
        while (byte < 256 && greekLetter(char(byte)) != c.unicode()) ++byte;
        // Each half of a surrogate pair gives its own '?' here, so one emoji makes two, unlike in
        // toAnsi().
        bytes += byte < 256 ? char(byte) : '?';
    }
    return bytes;
}
