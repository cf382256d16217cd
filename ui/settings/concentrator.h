#pragma once
#include "admin/settings/serie.h"
#include "ui/settings/draft.h"

namespace settings {

// The four lists of a serial line.
struct SerialLists {
    ComboBox &speed, &parity, &bits, &port;

    void choose(const ParametrosSerie& line) const;  // what isn't in a list leaves that list as it is
    ParametrosSerie chosen() const;
    void show(Draft& draft, QString& setting) const;
};

// The concentrator's model and link, and the two serial lines.
class Concentrator {
  public:
    explicit Concentrator(Window& window);

    // In this order: the model sets a line and a link of its own, which the stored ones replace.
    void showModel(Draft& draft);
    void showSerialLines(Draft& draft);
    void showLink(Draft& draft);

  private:
    enum Link { NetworkFolder, Serial, Tcp };

    void followModel(bool isJ4);
    void followLink(int link);
    void followCode();
    void useProtocol(int protocol);

    Window& window;
    Controls<OptionButton> models = window.array<OptionButton>("OptKD40");
    Controls<OptionButton> links = window.array<OptionButton>("OptKD40Comu");
    CheckBox& code = window.check("chkJ4Cod");
    ComboBox& sizes = window.combo("CmbTipoJ4");
    ComboBox& protocols = window.combo("CmbProtocolo");
    const SerialLists ownLine{window.combo("CMBKD40Baudios"), window.combo("CmbKD40Paridad"),
                              window.combo("CmbKD40bits"), window.combo("CmbKD40Port")};
    const SerialLists scalesLine{window.combo("CmbVelocidad"), window.combo("CmbParidad"),
                                 window.combo("CmbBits"), window.combo("CmbCOM")};
    CheckBox& highRange = window.check("ChkGamaAlta");
    CheckBox& orbel = window.check("ChkZemoLabel");
    CheckBox& preservation = window.check("ChkGruposConservacion");

    const Widgets ofProtocol{&ownLine.speed, &ownLine.parity, &ownLine.bits};
    const Widgets ofSerial =
        ofProtocol + widgets(window, {"CmbKD40Port", "Label14", "Label15", "Label16", "Label17"});
    const Widgets ofFolder = widgets(window, {"Label6", "TxtPathKD40", "CmdElegirPAthKD40"});
    const Widgets ofTcp = widgets(window, {"LblKD40TCP", "TxtTCPKD40"});
    const Widgets ofKD40 =
        ofFolder +
        widgets(window, {"OptKD40Comu(0)", "OptKD40Comu(1)", "ChkTotalesKD40(1)", "ChkTotalesKD40(2)",
                         "ChkTotalesKD40(3)", "ChkBorrarTiquet", "ChkBorrarEti", "Chk4Lineas"});
    const Widgets ofJ4 = widgets(window, {"lblProtocolo", "CmbProtocolo", "LblTipoJ4", "CmbTipoJ4"});
};

}  // namespace settings
