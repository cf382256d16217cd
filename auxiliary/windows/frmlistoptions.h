#pragma once
#include "core/window/editor.h"
#include "platform/print/document.h"

// Web mode: a listing goes to the browser or to the printer, as often as the user likes.
class FrmListOptions : public Editor {
    Q_OBJECT
  public:
    FrmListOptions();

    PrintDocument documento;
};

// `dirtmpvekta/report.htm`; gives its path.
QString GuardarPaginaWeb(const PrintDocument& documento);
