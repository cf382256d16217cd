#pragma once
#include <QHash>

#include "core/window/editor.h"

// The six VAT types, and one of them for all articles of a family.
class FrmIVA : public Editor {
    Q_OBJECT
  public:
    FrmIVA();
    void load() override;

  protected:
    void captionsRefreshed() override;

  private:
    void readTypes();
    void readFamilies();
    void showFamily();
    void save();
    void assign();
    int chosenType() const;  // -1: none

    QHash<int, QString> NombreFamilia;
};
