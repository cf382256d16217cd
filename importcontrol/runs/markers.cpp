/*
 * Fills a set of constant flags in a single initialiser list, so a file that comes or goes while a
 * run is at work changes nothing for it.
 */
#include "importcontrol/runs/markers.h"

#include <QFileInfo>

#include "platform/files/paths.h"

// merlida and tareMayLack both ask for merlida.cfg, the first in PathKRW, the second through
// hasMarker(). keepsKeys needs pathmaj.txt alone: with clkeymaj.txt beside it, it is false.
ImportMarkers::ImportMarkers(const QString& PathKRW)
    : vendrapix(!findProgram(besideProgram("vendrapix.exe")).isEmpty()),
      pluRanges(hasMarker("BRANDEL.BRD")),
      keepsTexts(hasMarker("NOTEXT.TXT")),
      tareInThousandths(hasMarker("bdp.txt")),
      noTare(hasMarker("bdpnot.txt")),
      positionIsPlu(hasMarker("famplu.pos")),
      ulmora(hasMarker("ulmora.imp")),
      pluFromCode(hasMarker("etc/modifica.bal.fia") && hasMarker("etc/articulo.bal.fia")),
      makesFamilies(hasMarker("numtiqueunico")),
      noFamiliesForNew(hasMarker("lunabe.cfg") || hasMarker("asigfam.cfg")),
      keepsFamily(hasMarker("etc/ruvan.dat.fia")),
      weighedIsOne(hasMarker("plrm.txt")),
      hiper(isFolder(besideProgram("hiper"))),
      tiendamt(hasMarker("tiendamt.txt")),
      merlida(isPlainFile(resolvePath(PathKRW, "merlida.cfg"))),
      tareMayLack(hasMarker("merlida.cfg")),
      keepsKeys(hasMarker("pathmaj.txt") && !hasMarker("clkeymaj.txt")) {}
