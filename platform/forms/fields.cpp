/*
 * Carries values between the members of a record and their boxes, always as text. Each bind() ends
 * in a Field that can take the member, give it a new text or restore the value kept at the last
 * take(). show() must come before read(), since a field that was never shown counts as changed.
 */
#include "platform/forms/fields.h"

#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

QString wholeText(int number) { return QString::number(number); }
double number(QString text) { return leadingNumber(text.replace(u',', u'.')); }
// Bounded before the cast, because a double outside the range of int has no defined conversion:
// 3000000000 becomes 2147483647.
int whole(const QString& text) { return int(qBound<double>(INT_MIN, number(text), INT_MAX)); }

}  // namespace

void Fields::bindText(TextBox& box, QString& member) { bind(box, member, trimEnd, same); }

void Fields::bind(TextBox& box, int& member) { bind(box, member, wholeText, whole); }

void Fields::bind(ComboBox& list, int& member) {
    if (list.isEditable()) return bind(list, member, wholeText, whole);
    add({&list, [&list] { return wholeText(list.currentIndex()); },
         [&list](const QString& position) { list.setCurrentIndex(whole(position)); }},
        member, wholeText, whole);
}

void Fields::bind(TextBox& box, double& member, int decimals) {
    const auto toText = [=](double x) { return decimals < 0 ? regionalText(x) : withDecimals(x, decimals); };
    bind(box, member, toText, number);
}

void Fields::bind(CheckBox& box, bool& member) {
    add({&box, [&box] { return wholeText(box.isChecked()); },
         [&box](const QString& state) { box.setChecked(whole(state)); }},
        member, wholeText, whole);
}

void Fields::bind(const Controls<OptionButton>& options, int& member) {
    // The group is known by its first button only, so changed() finds it by that one.
    add({&options.begin()->control, [options] { return wholeText(options.chosen()); },
         [options](const QString& index) { options.choose(whole(index)); }},
        member, wholeText, whole);
}

void Fields::show() {
    // What a handler of one box does to a box shown before counts as a change.
    for (Field& field : fields) {
        field.box.set(field.take());
        // Read back from the box, which may hold the text in another form; comparing with the text
        // given would then report a change.
        field.shown = field.box.get();
    }
}

void Fields::read() {
    for (const Field& field : fields) field.changed() ? field.give(field.box.get()) : field.restore();
}

void Fields::renew() {
    // take() is called for what it keeps, not for its text: the next read() restores the new
    // value.
    for (const Field& field : fields)
        if (!field.changed()) field.take();
}

QStringList Fields::texts() const {
    QStringList all;
    for (const Field& field : fields) all.append(field.box.get());
    return all;
}

void Fields::enter(const QStringList& texts) {
    // Needs a text for each field, in the order of binding. `shown` stays, so texts that differ
    // from it count as changes.
    for (int i = 0; const Field& field : fields) field.box.set(texts[i++]);
}

bool Fields::changed(const QWidget& box) const {
    return std::ranges::any_of(
        fields, [&](const Field& field) { return field.box.widget == &box && field.changed(); });
}
