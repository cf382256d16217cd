#pragma once
#include <QString>
#include <functional>

// Also the apostrophes of keyboards, phones and texts: many people write 6'50.
bool isDecimalSign(QChar c);

// What the user may enter into a box, typed, pasted or dropped. Deleting is always allowed, and the program
// may show any text.
struct EntryRules {
    int limit = 0;  // characters, 0: any
    // True refuses the character, given the text as it stands.
    std::function<bool(QChar key, const QString& text)> refuse = {};
    std::function<QChar(QChar key)> turn = {};           // into the character meant, before it is judged
    std::function<bool(const QString& text)> fits = {};  // judges the text as it would be
    int pasteLimit = 0;                                  // where more may be pasted than typed
    // The box holds a number. A click selects the old one, and blanks and a currency sign around a pasted one
    // are dropped. A typed letter or blank is ignored, but not in place of a comma. A digit or sign
    // that doesn't fit is taken, as is all that is pasted, and makes the entry wrong: without it, this would
    // be another number.
    bool number = false;

    static EntryRules digits(int most);
    // A number without a sign. ".", "," and the apostrophe give the regional decimal sign, which counts as a
    // character.
    static EntryRules decimal(int characters, int decimals, int wholeDigits = 0);
    static EntryRules percentage(int characters);  // up to 100, with two decimals

    // Whether `entered` may come between the two; turns it. Free text that is too long is cut; a number or
    // code is refused whole, because a part of it would be another one.
    bool admit(const QString& head, QString& entered, const QString& tail) const;
    bool isWrong(const QString& number) const;

  private:
    bool allow(const QString& head, QString& entered, const QString& tail) const;
};
