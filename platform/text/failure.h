#pragma once
#include <QString>
#include <stdexcept>

// What fails while the program runs, in words for the user. Throw it as it is where nobody who catches it
// needs more. All our other errors derive from it, so `catch (const Failure&)` takes each of them, and leaves
// the program's own mistakes (std::logic_error) alone.
struct Failure : std::runtime_error {
    explicit Failure(const QString& words) : std::runtime_error(words.toStdString()) {}
};
