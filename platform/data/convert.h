#pragma once
#include "platform/data/schema.h"
#include "platform/data/value.h"

// A value as the column takes it: digits into a number column give the number, a number into a text column
// its plain text, fractions into whole numbers round half to even. What doesn't fit is a DatabaseError, never
// a silent change.
Value convertFor(const Column& column, const Value& value);
