#pragma once
#include <QString>
#include <stdexcept>

// An error with words for the user and nothing else. Where a caller has to tell errors apart, throw another
// type.
struct Failure : std::runtime_error {
    explicit Failure(const QString& words) : std::runtime_error(words.toStdString()) {}
};
