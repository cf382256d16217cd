#pragma once
#include "ui/masterdata/articletexts/articletexts.h"

// Puts the formatted text as a web page in place of the mark-up.
void ConvertirTextoAHtml(FrmArtText& window);
