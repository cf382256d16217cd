#pragma once

// How long a test waits for another program before it gives up, in milliseconds.
#ifdef __SANITIZE_ADDRESS__
inline constexpr int programPatience = 300'000;
#else
inline constexpr int programPatience = 60'000;
#endif
