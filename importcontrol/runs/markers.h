#pragma once
#include <QString>

// The files whose presence changes what a run does, read once at its start. Each belongs to one shop system.
struct ImportMarkers {
    explicit ImportMarkers(const QString& PathKRW);

    const bool vendrapix;   // its converter: no result log, own rules for texts, stored bands stay
    const bool pluRanges;   // only PLU 1000 to 1999 and 3000 to 9999
    const bool keepsTexts;  // an empty text erases nothing
    const bool tareInThousandths, noTare;
    const bool positionIsPlu;
    const bool ulmora;       // new articles go to the first counter; of stored ones only the name is written
    const bool pluFromCode;  // where the line has none
    const bool makesFamilies, noFamiliesForNew;
    const bool keepsFamily;
    const bool weighedIsOne;
    const bool hiper;     // a PLU in use gives way; stored texts stay
    const bool tiendamt;  // short lines; every article counts as changed; deletion by PLU
    const bool merlida;   // price 0 is taken, labels are cleared
    const bool tareMayLack;
    const bool keepsKeys;  // key 0 of set 0 takes nothing away
};
