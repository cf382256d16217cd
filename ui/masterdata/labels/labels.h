#pragma once
#include "core/window/editor.h"
#include "database/articles/regarticulo.h"
#include "platform/print/pageview.h"
#include "ui/masterdata/articlelist/articlelist.h"

// Fills a sheet with shelf labels and prints it. It writes nothing into the shop.
class FrmPrintLabel : public Editor {
    Q_OBJECT
  public:
    FrmPrintLabel();
    void load() override;
    void choose(int code) { articles.choose(code); }

  private:
    void add();
    void refresh();

    ArticleList articles{*this, [this] { refresh(); }};
    LabelSheetView& preview = get<LabelSheetView>("Hoja");
    Button& addButton = button("CmdAnadir");
    Button& printButton = button("CmdImprimir");
    QList<RegArticulo> sheet;
};
