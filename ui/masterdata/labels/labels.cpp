/*
 * Collects articles into a sheet of shelf labels, with a live preview, and prints it. The same
 * shelfLabels() document serves preview and printer, so both show the same labels. Whatever
 * changes the sheet ends in refresh(), which also sets the buttons.
 */
#include "ui/masterdata/labels/labels.h"

#include "core/texts/textos.h"
#include "database/articles/articulos.h"
#include "langqn/txt/articles.h"
#include "platform/files/paths.h"
#include "platform/forms/notation.h"
#include "platform/print/labelsheet.h"
#include "platform/print/output.h"
#include "ui/masterdata/labels/shelflabels.h"

namespace {

using namespace notation;

WindowTable table() {
    return {
        .name = hasMarker("teclasp.exe") ? "FrmPrintLabel" : "FrmPrintLabelGeneric",
        .title = Txt::TituloEtiquetas,
        .body = row({ArticleList::controls(), widget<LabelSheetView>("Hoja").with(
                                                  [](QWidget& view) { view.setFixedSize(350, 490); })}),
        .buttons = {button("CmdAnadir", Txt::Anadir), button("CmdBorrar", Txt::Borrar),
                    button("CmdImprimir", Txt::Imprimir), closeButton("CmdSalir", Txt::Salir)},
    };
}

}  // namespace

FrmPrintLabel::FrmPrintLabel() : Editor(table(), Band::Low) {
    TextBox& key = text("tXTcODIGO");
    on(addButton, [this, &key] {
        goTo(key);
        add();
    });
    on(button("CmdBorrar"), [this] {
        sheet.clear();
        refresh();
    });
    on(printButton, [this] { printDocument(shelfLabels(sheet)); });
}

void FrmPrintLabel::load() {
    articles.load();
    refresh();
    goTo(text("tXTcODIGO"));
}

void FrmPrintLabel::add() {
    // chosen() can be dereferenced because refresh() enables the button only with an article
    // chosen. An article may be added repeatedly, once for each label wanted; one that can't be
    // read leaves the sheet as it was.
    RegArticulo article;
    article.codigo = articles.chosen()->codigo;
    if (!LeerArticulo(article))
        return showMessage(LeerTextoIdioma(Txt::NoExisteCodigoArticulo), Icon::Information);
    sheet.append(article);
    refresh();
}

void FrmPrintLabel::refresh() {
    preview.showPage(shelfLabels(sheet));
    // Stops adding at a full sheet.
    addButton.setEnabled(articles.chosen() && sheet.size() < labelsPerSheet);
    printButton.setEnabled(!sheet.isEmpty());
}
