/*
 * Gives editors two labels: one for whether the record is new or stored, one for the outcome of
 * the last command. A single flag drives the first label's caption and background and the caption
 * of a linked button. The second remembers whether its text is a success, so that clearDone() can
 * leave a refusal standing. Both set their text through the Window they stand in, and so have to
 * be inside one by then.
 */
#include "core/window/status.h"

#include "core/texts/textos.h"

namespace {

// The cast to a reference throws std::bad_cast when the top-level widget is no Window. StateLabel
// comes here from its constructor, so its parent must already belong to one.
Window& windowOf(const QWidget& control) { return dynamic_cast<Window&>(*control.window()); }

void makeBold(QWidget& label) {
    QFont letters = label.font();
    letters.setBold(true);
    label.setFont(letters);
}

}  // namespace

StateLabel::StateLabel(QWidget* parent) : Label(parent) {
    makeBold(*this);
    setAlignment(Qt::AlignCenter);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    setStored(false);
}

void StateLabel::setAcceptButton(Button& button) {
    acceptButton = &button;
    // Sets the same state again, just to give the new button its caption at once.
    setStored(stored);
}

void StateLabel::setStored(bool isStored) {
    stored = isStored;
    Window& window = windowOf(*this);
    window.setCaption(*this, stored ? Txt::DatoExistente : Txt::NuevoDato);
    setStyleSheet(u"StateLabel { background: %1; border: 1px solid #b8c0c7; border-radius: 3px }"_qs.arg(
        stored ? "#ffe873" : "white"));
    if (acceptButton) window.setCaption(*acceptButton, stored ? Txt::Modificar : Txt::Anadir);
}

QSize StateLabel::sizeHint() const {
    // The wider text counts for both states: widths of 90 and 120 give 144 either way, so the
    // layout stays put when the state changes.
    const auto width = [this](TextId text) { return fontMetrics().horizontalAdvance(LeerTextoIdioma(text)); };
    return {qMax(width(Txt::NuevoDato), width(Txt::DatoExistente)) + 24, fontMetrics().height() + 8};
}

ResultLine::ResultLine(QWidget* parent) : Label(parent) {
    makeBold(*this);
    setTextFormat(Qt::PlainText);
    setWordWrap(true);
    // A long text takes another line; it doesn't make the window wider.
    setMinimumWidth(22 * fontMetrics().averageCharWidth());
    QSizePolicy room(QSizePolicy::Ignored, QSizePolicy::Preferred);
    room.setHeightForWidth(true);
    setSizePolicy(room);
}

void ResultLine::done(const Caption& what) {
    tell(what, parentWidget()->palette().color(QPalette::Highlight));
    // clear() arrives here with an empty caption, which is not a success to be cleared later.
    tellsSuccess = !what.isEmpty();
}

void ResultLine::refused(const Caption& why) {
    tell(why, QColor(0xB3261E));
    tellsSuccess = false;
}

void ResultLine::clearDone() {
    if (tellsSuccess) clear();
}

void ResultLine::tell(const Caption& words, QColor ink) {
    QPalette colours = palette();
    colours.setColor(QPalette::WindowText, ink);
    setPalette(colours);
    windowOf(*this).setCaption(*this, words);
}
