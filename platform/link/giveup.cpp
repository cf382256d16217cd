/*
 * Keeps one atomic flag; while it is set, waits of 400 ms or more end.
 */
#include "platform/link/giveup.h"

#include <atomic>

namespace {

constexpr int promptAnswer = 400;  // milliseconds
std::atomic<bool> givenUp = false;

}  // namespace

void giveUpWaits(bool giveUp) { givenUp = giveUp; }

bool waitIsGivenUp(long long milliseconds) { return givenUp && milliseconds >= promptAnswer; }
