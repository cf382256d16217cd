#pragma once
#include "platform/data/schema.h"
#include "platform/data/value.h"

// Converts a value to the type of a column. Digits become a number in a number column, a number becomes a
// plain text in a text column, and a fraction is rounded half to even for whole numbers. A value that doesn't
// fit is a DatabaseError; it is never changed silently.
Value convertFor(const Column& column, const Value& value);

// What takes the place of a null in this column; null: the null stays.
Value neutralValue(const Column& column);
