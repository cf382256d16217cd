/*
 * Keeps a caption as a list of parts, text numbers or fixed words, and looks the numbers up only
 * in text(), so a stored caption follows a change of language. Until captionSource() is filled in,
 * its texts read as empty.
 */
#include "platform/text/caption.h"

Hook<QString(TextId)>& captionSource() {
    static Hook<QString(TextId)> source = [](TextId) { return QString(); };
    return source;
}

Caption::Caption(TextId text) {
    if (text) parts.append({.id = text});
}

Caption::Caption(const QString& fixed) {
    if (!fixed.isEmpty()) parts.append({.fixed = fixed});
}

QString Caption::text() const {
    QString all;
    for (const Part& part : parts) {
        QString words = part.id ? captionSource()(part.id) : part.fixed;
        all += part.accessKey ? words : words.remove('&');
    }
    return all;
}

Caption& Caption::operator+=(const Caption& other) {
    parts += other.parts;
    return *this;
}

Caption withoutAccessKey(Caption caption) {
    // Only the parts present now lose their "&"; what is joined on later keeps its own.
    for (Caption::Part& part : caption.parts) part.accessKey = false;
    return caption;
}
