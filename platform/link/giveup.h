#pragma once

// For a stop button. While it is set, a ping, a scale's database or an FTP server that keeps its caller
// waiting counts as not answering; what is answered promptly still ends as it should. From any thread.
void giveUpWaits(bool giveUp);

// Whether a wait that has lasted so long is to end now.
bool waitIsGivenUp(long long milliseconds);
