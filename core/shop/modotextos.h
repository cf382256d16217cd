#pragma once
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

// One of three markers beside the program says how an article's texts go to the scales.
inline void AsegurarModoTextos() {
    if (!hasMarker("40l.txt") && !hasMarker("39l.txt") && !hasMarker("5l.txt"))
        placeMarker(besideProgram("40l.txt"));
}
