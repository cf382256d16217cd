#pragma once
#include "ui/settings/draft.h"

namespace settings {

// The options that are files beside the program, and count for all shops.
class Markers {
  public:
    explicit Markers(Window& window);
    void show();
    void store() const;  // makes and deletes the files as the boxes stand

  private:
    struct Marker {
        QAbstractButton* box;
        QString file;
        const char* line;
    };

    void skipLabels(bool on);
    void assignPositions(bool on);

    Window& window;
    QList<Marker> markers;  // in the order of showing
    CheckBox& assign = window.check("ChkAsignTec");
    CheckBox& noSelfService = window.check("ChkNoPack");
    CheckBox& noPacking = window.check("ChkNoPre");
    CheckBox& sumSelfService = window.check("ChkAcuSS");
    CheckBox& sumPacking = window.check("ChkAcuET");
    const QList<OptionButton*> orders{&window.option("Option5"), &window.option("Option6"),
                                      &window.option("Option7"), &window.option("Option8"),
                                      &window.option("Option9")};
};

}  // namespace settings
