#pragma once
#include "core/window/editor.h"

// Offers the systems of older scales, each as the numbers of its scales.
class FrmSelectSorbel : public Editor {
  public:
    // The place of the chosen entry, from 0; -1: none. It outlives the window.
    static inline int SelectedSys = 0;

    FrmSelectSorbel();
    void LoadData();

  private:
    ComboBox& systems = combo("Combo1");
    Button& accept = button("Command1", 1);
};

// The chooser for its callers: make one, Show(), read SysNumber().
class ClsSelectSorbel {
  public:
    ClsSelectSorbel();
    ~ClsSelectSorbel();
    ClsSelectSorbel(const ClsSelectSorbel&) = delete;

    void Show();  // returns when the window is closed; blocks no other
    QString SysNumber() const;
};
