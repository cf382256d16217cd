#pragma once
#include "platform/forms/window.h"

namespace settings {

// The options that are files beside the program. A click makes or deletes its file at once, for all shops,
// and cancelling undoes nothing.
class Markers {
  public:
    explicit Markers(Window& window);
    void show();

  private:
    void watch(CheckBox& box, const char* file, const char* line, void (Markers::*chain)(bool));
    void skipLabels(bool on);
    void skipSelfService(bool on);
    void skipPacking(bool on);
    void usePositions(bool on);
    void assignPositions(bool on);
    void chooseOrder(int order);
    void LimpiarOrdenFamilias();
    int orderInFolder() const;

    Window& window;
    bool showing = false;
    QList<std::pair<QAbstractButton*, QString>> files;  // in the order of showing
    CheckBox& assign = window.check("ChkAsignTec");
    CheckBox& noSelfService = window.check("ChkNoPack");
    CheckBox& noPacking = window.check("ChkNoPre");
    CheckBox& sumSelfService = window.check("ChkAcuSS");
    CheckBox& sumPacking = window.check("ChkAcuET");
    const QList<OptionButton*> orders{&window.option("Option5"), &window.option("Option6"),
                                      &window.option("Option7"), &window.option("Option8"),
                                      &window.option("Option9")};
};

// Without running its handler: what the box stands for has not changed.
void putBack(QAbstractButton& box, bool checked);

}  // namespace settings
