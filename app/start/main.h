#pragma once
#include <span>

// The start of the program, a list of steps in this order. Each works on a folder that an earlier run left in
// the middle of anything.
struct PasoArranque {
    const char* nombre;
    void (*hacer)();
    bool prescindible = false;  // a failure stands in the log and the start goes on
};
std::span<const PasoArranque> PasosArranque();

// Runs them. It returns when the program is to live in its windows; jobs, refusals and the marker
// `soloformato` end it on the way. When a step fails the user is told, and the program ends.
void Main();
