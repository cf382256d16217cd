#pragma once
#include "core/window/editor.h"
#include "database/articles/textos.h"

// The text lines 21 to 40 of an article. It stores nothing: the article editor does, with the article.
class FrmLinTxt2040 : public Editor {
    Q_OBJECT
  public:
    FrmLinTxt2040();

    // Over the article editor, until it is closed. Nothing when the user didn't take the lines.
    static std::optional<QStringList> ask(const RegArticulo& article, const Lineas2040& lines);

  protected:
    void takePlace() override;

  private:
    QStringList entries() const override { return boxes.texts(); }
    QString recordName() const override { return values[0].text(); }
    void storeEntries() override { take(); }
    void take();

    Controls<TextBox> boxes = array<TextBox>("txt");
    Controls<Label> values = array<Label>("lblMO");
    std::optional<QStringList>* taken = nullptr;
};
