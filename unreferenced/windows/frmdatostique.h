#pragma once
#include "core/window/editor.h"
#include "platform/forms/fields.h"
#include "unreferenced/dialogs/datostique.h"

// Edits the header and legend lines of the shop's tickets.
class FrmDatosTique : public Editor {
  public:
    FrmDatosTique();
    void load() override;

  private:
    void unloading(CloseReason) override;
    void store();

    DatosTique lines;
    Fields fields;
};
