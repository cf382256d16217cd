/*
 * Describes the whole article editor window as a table of nested controls: the row of keys, the
 * tabs with the article's data, the menus, the buttons and the tab order. Functions for single
 * rows and groups are put together into pages, and articleEditorTable() joins the pages into one
 * window. Most data boxes come through articleField(), which takes label, rules and Enter target
 * from articleBoxes(), so that the window and the record share one list. Control names are what
 * the rest of the editor finds its controls by. Two widget classes add keyboard and mouse
 * behaviour that the plain controls lack.
 */
#include "ui/masterdata/articles/layout.h"

#include <QKeyEvent>

#include "core/texts/textos.h"
#include "core/window/cajaimagen.h"
#include "core/window/status.h"
#include "langqn/txt/articles.h"
#include "ui/masterdata/articles/boxes.h"
#include "ui/masterdata/articles/hidden.h"

namespace {

using namespace notation;

// A letter chooses the entry that begins with it, if one does, and leads on as Enter does.
class SaleFormList : public ComboBox {
  public:
    explicit SaleFormList(QWidget* parent) : ComboBox(parent) {}

  protected:
    void keyPressEvent(QKeyEvent* event) override {
        // Asked before the base class handles the key, which may change the answer. A letter that
        // follows something already typed doesn't lead on.
        const bool afterNumber = holdsTyped();
        ComboBox::keyPressEvent(event);
        const QString letter = event->text();
        // Arrows and Shift carry no text, so the empty check must come before letter[0]. The base
        // class has already made its choice by now, and the focus moves on afterwards. Enter is
        // called without a test, so a list of this class needs a target, as dailyFields() gives
        // it.
        if (!afterNumber && !letter.isEmpty() && letter[0].isLetter()) enter();
    }
};

// Shows a text that is changed elsewhere: a click and Enter both lead there.
class LongTextView : public MemoBox {
  public:
    explicit LongTextView(QWidget* parent) : MemoBox(parent) {
        // This must come before the interaction flags: setReadOnly() sets flags of its own, which
        // would bring selecting by mouse back.
        setReadOnly(true);
        setTextInteractionFlags(Qt::TextSelectableByKeyboard);  // its caret shows the focus
        // The mouse is over the viewport, which has its own cursor, so the hand is set there and
        // not on the box.
        viewport()->setCursor(Qt::PointingHandCursor);
    }

  protected:
    void mouseReleaseEvent(QMouseEvent* event) override {
        MemoBox::mouseReleaseEvent(event);
        // textView() gives its boxes no Enter target, so a click does nothing until other code has
        // set one.
        if (event->button() == Qt::LeftButton && enter) enter();
    }
};

Control large(Control box) { return box.points(16).bold(); }
Control wide(Control box) { return box.grows(); }

// The three keys of an article: codes go up to 999999 and PLUs up to 9999 by their digits. The
// counter's Enter target is given here; those of code and PLU are set in
// FrmArticulo2::connectKeys(), because a code has to be looked up first.
Control keyRow() {
    return row({
        label({"Label2", 0}, Txt::Codigo).bold(),
        editCombo("CmbCodigo", {.characters = 7, .rules = EntryRules::digits(6)}),
        label({"Label2", 1}, Txt::RotuloMostrador),
        combo("CmbSeccion", {.characters = 3, .enter = "CmbPlu"}),
        label({"Label2", 2}, "PLU"),
        editCombo("CmbPlu", {.characters = 5, .rules = EntryRules::digits(4)}),
        widget<StateLabel>("LblInfo"),
        note("Label14", {}, {.characters = 16, .centred = true}).bold().grows(),
        label("LabelUM", Txt::UltimaModificacion),
        text("TextUM", {.characters = 13, .readOnly = true}).bold(),
    });
}

Control dailyFields() {
    Control saleForm = combo(
        "CmbPesado", {.characters = 12, .enter = {"Text8", 0}, .entries = {Txt::Pesado, Txt::NoPesado}});
    // Replaces the widget that combo() would make. It has to remain a ComboBox, because
    // ArticleForm finds CmbPesado as one.
    saleForm.make = [](QWidget* parent) { return new SaleFormList(parent); };
    return grid({
        {label({"Label2", 4}, Txt::Familia), combo("CmbFam", {.characters = 24}).grows()},
        articleField(priceBoxName(), 9, large),
        articleField("TxtCaducidad", 6),
        articleField("TxtTara", 6),
        articleField("TxtIVA", 6),
        {label({"Label2", 9}, Txt::FormaVenta), saleForm},
        articleField({"Text8", 0}, 32, wide),
        articleField({"Text8", 21}, 32, wide),
    });
}

// ArticleForm keeps the choices of cmbOnKey and CmbPesado as entry numbers, so the order of their
// entries carries meaning: SI is 0 and NO is 1.
Control otherFields() {
    return grid({
        {check("Chk100g", Txt::PrecioPorCienGramos)},
        articleField("TxtPreferente", 5),
        articleField("TxtPresel", 5),
        {label("LblVisFam", "On Key:"), combo("cmbOnKey", {.characters = 3, .entries = {"SI", "NO"}})},
        articleField("TxtOrden", 5),
        articleField("TxtNutri", 5),
        {check("ChkLabel", "No mix. Label")},
    });
}

// A fixed size keeps a large picture from stretching the page.
Control picture(Name name) {
    return widget<CajaImagen>(name).with([](QWidget& box) { box.setFixedSize(104, 78); });
}

Control barCodesAndPictures() {
    return column({
        grid({articleField({"TxtEAN13", 0}, 14), articleField({"TxtEAN13", 1}, 14),
              articleField({"TxtEAN13", 2}, 24)}),
        frame("Frame3", "Bar code Type",
              row({option("Option1", "EAN 8"), option("Option2", "EAN 13"), option("Option3", "Code 128")})),
        grid({{note("Label25", "Img. Art."), note("Label26", "Img. Publi.")},
              {picture("picture1"), picture("picture2")}}),
    });
}

// Index 0 gives the caption ending in "L1." and holds RTB1(0).
Control longText(int index) {
    return page({"PagTexto", index}, Txt::Textos + u" L%1."_qs.arg(index + 1), textView(index));
}

Control textTabs() {
    Row pages = pagesBeforeLongTexts();
    // The order decides the tab numbers: three pages before, the long texts as tabs 3 and 4, then
    // the two behind as 5 and 6. MostrarArticulo() selects a tab by such a number.
    for (const Row& more : {each(0, 1, longText), pagesBehindLongTexts()})
        pages.insert(pages.end(), more.begin(), more.end());
    return tabs("SSTab2", pages);
}

// The hidden controls go into the page so that they belong to the window; being hidden, they take
// no room in the column. A Control is a description, so the same gap can be used twice.
Control generalPage() {
    const Control gap = note("", {}, {.characters = 1});
    return page("PagGeneral", Txt::DatosGenerales,
                column({row({dailyFields().grows(), gap, otherFields(), gap, barCodesAndPictures()}),
                        textTabs(), hiddenArticleControls()}));
}

// Band is 0 or 1. Enter runs from TxtTramo(0) to TxtPrc(0), on to TxtTramo(1) and TxtPrc(1), and
// ends at CmdAceptar. The boxes start disabled.
Row bandRow(int band) {
    const Name next = band == 0 ? Name("TxtTramo", 1) : Name("CmdAceptar");
    return {label(band == 0 ? "LblTramo1" : "LblTramo2"),
            text({"TxtTramo", band}, {.characters = 8, .enter = {"TxtPrc", band}, .right = true}).disabled(),
            label({"Label10", band}, Txt::PrecioTramo),
            text({"TxtPrc", band}, {.characters = 9, .rules = bandPriceRules(), .enter = next, .right = true})
                .disabled()};
}

// Comes to light only when something in it is refused.
Control additionalPage() {
    // TxtEtiqueta is the label type that connectFamilyNumber() fills and disables, so it must
    // exist although this page is hidden.
    const Control data = grid({articleField("TxtEtiqueta", 16),
                               articleField("Text2", 16),
                               articleField("TextPoid", 6),
                               {label("LabelMix", "Mix.:"), check("CheckMix")},
                               articleField("TxtMerma", 6)});
    const Control bands = grid({{check("ChkTramo", Txt::UtilizarTramos)},
                                {note("lblPrecioBase", Txt::PrecioBase)},
                                bandRow(0),
                                bandRow(1)});
    return page(
               "PagAdicional", Txt::TramosYOtrosDatos,
               row({frame("Frame1", Txt::DatosAdicionales, data), frame("Frame2", Txt::TramosPrecio, bands)}))
        .hidden();
}

}  // namespace

// Each index may stand in the window once: 0 and 1 are the long texts, 2 and 3 the pages behind
// them, 4 the page before.
Control textView(int index) { return widget<LongTextView>({"RTB1", index}, {.characters = 40, .lines = 2}); }

Row articleField(Name name, int characters, const std::function<Control(Control)>& dress) {
    // articleBoxes() ties its entries to the members of a record. This one dies on return, so the
    // entries' member pointers must not leave this function; label, rules and Enter target are
    // copied out.
    RegArticulo unused;
    const std::vector<ArticleBox> boxes = articleBoxes(unused);
    const auto found = std::ranges::find(boxes, name.key, [](const auto& one) { return one.name.key; });
    // A misspelt name stops the building of the window instead of leaving out a field.
    if (found == boxes.end()) throw std::logic_error("no such article box: " + name.key.toStdString());
    const ArticleBox& box = *found;
    // Members that aren't strings are aligned to the right.
    const bool number = !std::holds_alternative<QString*>(box.member);
    return {label(box.label, box.caption),
            dress(text(name,
                       {.characters = characters, .rules = box.rules, .enter = box.enter, .right = number}))};
}

// CmdAceptar starts with the caption for adding; setStored() changes it with the article on show.
// The names in tabOrder must match controls of the body, and the price goes through priceBoxName()
// so that both places agree.
WindowTable articleEditorTable() {
    return {
        .name = "FrmArticulo2",
        .title = Txt::ConfiguracionArticulos,
        .resizable = true,
        .menus = {{"mnuListados",
                   Txt::Listado,
                   {{"mnuTodos", Txt::Todos},
                    {"mnuseccion", Txt::PorMostrador},
                    {"mnuCambios", Txt::CambiosPrecio}}}},
        .body = column({keyRow(), tabs("SSTab1", {generalPage(), additionalPage()}),
                        widget<ResultLine>("LblInfo2", {.lines = 1})}),
        .buttons = {button("cmdLin2040", Txt::TextosAdicionales), button("CmdPL", "Label's"),
                    button("CmdOrder", "Asign.PLU/Order"), space(), button("CmdAceptar", Txt::Anadir),
                    button("CmdLimpiar", Txt::LimpiarArticulo), button("CmdBorrar", Txt::Borrar),
                    closeButton("CmdSalir", Txt::Salir)},
        .tabOrder = {"CmbCodigo",
                     "CmbSeccion",
                     "CmbPlu",
                     "CmbFam",
                     priceBoxName(),
                     "TxtCaducidad",
                     "TxtTara",
                     "TxtIVA",
                     "CmbPesado",
                     {"Text8", 0},
                     {"Text8", 21},
                     "CmdAceptar"},
    };
}
