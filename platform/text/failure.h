#pragma once
#include <QString>
#include <stdexcept>

// An error that is only told: nobody who catches it needs more than its words.
struct Failure : std::runtime_error {
    explicit Failure(const QString& words) : std::runtime_error(words.toStdString()) {}
};
