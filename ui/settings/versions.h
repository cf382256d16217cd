#pragma once
#include "ui/settings/draft.h"

namespace settings {

// What the scales' software can do. A later version brings the abilities of the earlier ones with it.
class Versions {
  public:
    explicit Versions(Window& window);
    void show(Draft& draft);

  private:
    void followBeef();

    Window& window;
    CheckBox& versionL = window.check("ChkL000");
    OptionButton& beforeD = window.option("Option1", 0);
    OptionButton& versionD = window.option("Option1", 1);
    CheckBox& beef = window.check("ChkFichaVacuno");
    CheckBox& twentyLines = window.check("Chk20Lineas");
    CheckBox& customers = window.check("ChkClientes");
    const Widgets ofBeef =
        widgets(window, {"ChkBorrarVacuno", "ChkTotalesVacuno", "Option1(0)", "Option1(1)"});
};

}  // namespace settings
