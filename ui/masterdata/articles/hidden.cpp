/*
 * Builds the article editor's controls that are kept hidden but still take part in showing,
 * checking and storing an article, and ties some of them together. The layout puts the controls
 * and pages returned here into its window table. Once the window exists,
 * connectHiddenArticleControls() finds them by name and attaches handlers, so a name must be the
 * same in both halves. The handlers hold no state of their own: they read the boxes and Parametros
 * whenever they run.
 */
#include "ui/masterdata/articles/hidden.h"

#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/forms/notation.h"
#include "ui/masterdata/articles/boxes.h"
#include "ui/masterdata/articles/layout.h"

namespace {

using namespace notation;

constexpr int highestFamily = 255, highestFamilyOfSmallScales = 15;

// It adds nothing to the size of its tabs.
Control hiddenPage(int tab, const Caption& caption, const Control& content) {
    // Tabs grow to the largest size that one of their pages asks for. The Ignored policy makes the
    // layout disregard what this page asks for.
    return page({"PagOculta", tab}, caption, content).hidden().with([](QWidget& page) {
        page.setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    });
}

Control fontList(int line) {
    const Control list = combo({"CmbTipoLetra", line}, {.entries = {"0", "1", "2", "3"}})
                             .with([](QWidget& box) { static_cast<ComboBox&>(box).setCurrentIndex(0); })
                             .hidden();
    return line < std::ssize(RegArticulo().tip_let) ? list : list.disabled();
}

Control reservedBox(int index) { return text({"TxtGrupo", index}, {.text = "(Reservado)"}).hidden(); }

Control descriptionLines() {
    return column({
        row({note("Label4", Txt::Lineas), note({"Label6", 0}, Txt::Texto),
             note({"Label7", 0}, Txt::TipoLetra).hidden(), note({"Label7", 1}, Txt::TipoLetra).hidden()}),
        grid(each(1, lastDescription,
                  [](int line) {
                      return articleField({"Text8", line});
                  })),
        row(each(0, lastDescription, fontList)),
        row(each(0, 4, reservedBox)),
        row({label("LabelICEAN", "Posición:"), text("TextICEAN", {.rules = EntryRules::digits(4)})}).hidden(),
    });
}

// Text3(0) to Text3(8) must each have an entry in articleBoxes(), or articleField() throws. Index
// 9, the tenth price, is written out by hand and its row stays hidden even if the page is shown.
Control furtherPrices() {
    return column({
        grid(each(0, 8,
                  [](int price) {
                      return articleField({"Text3", price});
                  })),
        row({label({"Label22", 5}, "Prc.10:"), text({"Text3", 9}, {.rules = euroRules()})}).hidden(),
    });
}

// Three digits alone would allow 999, so fits narrows them: 255 passes, 256 doesn't. An empty box
// passes as well, since toInt() makes it 0.
EntryRules familyRules() {
    EntryRules rules = EntryRules::digits(3);
    rules.fits = [](const QString& text) { return text.toInt() <= highestFamily; };
    return rules;
}

bool familyIsValid(int family) {
    const QString tooHigh = LeerTextoIdioma(Txt::FamiliaDemasiadoAlta);
    const bool smallScales = Parametros.UsarOrbelBX || Parametros.UsarLQ7;
    if (family > highestFamily) showMessage(tooHigh);
    // Family 16 is refused here when UsarOrbelBX or UsarLQ7 is set, and accepted without a message
    // when neither is. The text must keep at least four characters after trimming, because
    // chopped() may not remove more than there are.
    if (smallScales && family > highestFamilyOfSmallScales)
        showMessage(tooHigh.trimmed().chopped(4) + " : 15");
    return family <= (smallScales ? highestFamilyOfSmallScales : highestFamily);
}

// The special family dictates the label type.
void connectFamilyNumber(Window& editor) {
    TextBox &family = editor.text("TxtFamilia"), &labelType = editor.text("TxtEtiqueta");
    // An empty box would read as family 0, so it is ruled out before isSpecialFamily() is asked.
    // The handlers below outlive this function: they copy this lambda and refer to controls that
    // belong to the window.
    const auto special = [&family] {
        return !family.text().isEmpty() && isSpecialFamily(family.text().toInt());
    };
    editor.on(family, [special, &labelType] { labelType.setEnabled(!special()); });
    family.check = [special, &family, &labelType] {
        // The label type is written before the number is judged. The program can still set its
        // text while the box is disabled for the user.
        if (special()) labelType.setText(Parametros.EtiquetaEspecial);
        return familyIsValid(family.text().toInt());
    };
}

void connectPrices(Window& editor) {
    TextBox &price = editor.text(priceBoxName()), &other = editor.text(qPrintable(otherPriceBox().name.key));
    // The other price is derived, not typed: "2,50" in the price box puts "1" here, and clearing
    // the price clears it.
    editor.on(price, [&price, &other] { other.setText(price.text().isEmpty() ? "" : "1"); });
    for (auto [index, box] : editor.array<TextBox>("Text3")) completeWhileTyped(editor, box);
}

// Each box stands for its marker; the 40 lines are what is left when no other is ticked.
void connectTextModes(Window& editor) {
    CheckBox *five = &editor.check("Check1"), *forty = &editor.check("Check2"),
             *fromSecond = &editor.check("Check3");
    // The first pair spells out the type for the two in braces. Each handler captures its pair by
    // value, because this list is gone when a box is clicked.
    for (const auto& mode : {std::pair(five, "5l.txt"), {forty, "40l.txt"}, {fromSecond, "39l.txt"}}) {
        editor.on(*mode.first, [=] {
            const auto [box, marker] = mode;
            if (box->isChecked()) {
                placeMarker(besideProgram(marker));
                for (CheckBox* other : {five, forty, fromSecond})
                    if (other != box) other->setChecked(false);
                return;
            }
            removeFile(besideProgram(marker));
            if (box != five && !fromSecond->isChecked()) forty->setChecked(true);
        });
    }
}

}  // namespace

// The grid is hidden as a whole, yet its controls exist and can be found by name: ArticleForm
// holds TxtFamilia and CmbTara, for instance. Removing a row therefore breaks code elsewhere, even
// though nothing changes on the screen.
Control hiddenArticleControls() {
    const ArticleBox price = otherPriceBox();
    return grid({
                    articleField("TxtSubSeccion"),
                    articleField("TxtConservacion"),
                    articleField("Text1"),
                    {label(price.label, price.caption),
                     text(price.name, {.rules = price.rules, .enter = price.enter})},
                    {text("TxtFamilia", {.rules = familyRules(), .enter = priceBoxName()})},
                    {combo("CmbSub"), combo("CmbTara", {.enter = "TxtIVA"})},
                    {label("Label8", "Envío a ambos Sistemas").disabled(),
                     combo("CmbBalenv", {.entries = {"No", "Sí"}}).disabled()},
                    {check("Check1", "Text1-Text5 (Lin1-Lin5)").disabled()},
                    {check("Check2", "Trans. LongText= (lin1-lin40)").disabled()},
                    {check("Check3", "Trans. LongText= (lin2-lin40)").disabled()},
                    {note("Label1"), note({"Label17", 1}, "Prc.1:")},
                    {list("Lista")},
                })
        .hidden();
}

// These three pages take tabs 0 to 2, which is why firstLongTextTab is 3; adding or removing one
// here means changing that constant. RTB1(4) on the last page is the box that ArticleForm keeps as
// allLines.
std::vector<Control> pagesBeforeLongTexts() {
    const bool concentratorOnly = Parametros.UsarKD40 && Parametros.UsarJ4J5 && !Parametros.UsarWeylo;
    return {hiddenPage(0, Txt::Textos + (concentratorOnly ? "" : " 1-20"), descriptionLines()),
            hiddenPage(1, "Prcs.", furtherPrices()), hiddenPage(2, "V. Text (Lin1-Lin20)", textView(4))};
}

std::vector<Control> pagesBehindLongTexts() {
    return {hiddenPage(5, "V. Text3", textView(2)), hiddenPage(6, "V. Text4", textView(3))};
}

void connectHiddenArticleControls(Window& editor) {
    connectFamilyNumber(editor);
    connectPrices(editor);
    connectTextModes(editor);
    ListBox& list = editor.get<ListBox>("Lista");
    editor.on(list, &ListBox::itemClicked, [&list](QListWidgetItem* item) {
        // The tick is flipped from its present state, so a second click on the same row takes it
        // back.
        list.setTicked(list.row(item), !list.isTicked(list.row(item)));
    });
}
