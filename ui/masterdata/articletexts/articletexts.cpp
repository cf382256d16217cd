/*
 * Edits the texts of one article in two linked boxes: `marked` holds the mark-up that is stored,
 * `formatted` shows the same text with its bold, italic and underlined parts. A change in either
 * box rewrites the other with that box's signals blocked, so the change doesn't echo back. Another
 * article or another text goes through `CargarTextosArticulo()`, which remembers the text as read;
 * `changes()` compares with it and adds what `written` keeps of the text left behind. `store()`
 * checks the lengths and then writes to the database, or to the box given to `keepTo()`.
 */
#include "ui/masterdata/articletexts/articletexts.h"

#include <QApplication>
#include <QMimeData>
#include <QTextBlock>
#include <QTimer>

#include "core/log/log.h"
#include "core/texts/textos.h"
#include "langqn/txt/editors.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/forms/application.h"
#include "platform/forms/notation.h"
#include "platform/text/codepage.h"

namespace {

using namespace notation;

// The last one inserts a real line break, not a tag.
constexpr struct {
    const char *button, *caption, *tag;
} tags[] = {{"CmdB", "B", "<b>"}, {"CmdNB", "/B", "</b>"}, {"CmdK", "K", "<i>"}, {"cmdNK", "/K", "</i>"},
            {"CmdU", "U", "<u>"}, {"CmdNU", "/U", "</u>"}, {"CmdCR", "CR", "\n"}};

// Qt would crash when the program from which something was copied has ended: the clipboard is empty then.
class FormattedBox : public QTextEdit {
  public:
    using QTextEdit::QTextEdit;

  protected:
    // Passes on a new object that holds plain text only, so that no foreign fonts or pictures come
    // in. Without text the base isn't called, and a selection in the box stays as it is.
    void insertFromMimeData(const QMimeData* source) override {
        QMimeData copied;
        copied.setText(composed(source->text()));
        if (!copied.text().isEmpty()) QTextEdit::insertFromMimeData(&copied);
    }
};

Control tagButton(int i) { return button(tags[i].button, tags[i].caption); }

Control nameLabel() {
    return note("LblInfo", {}, {.lines = 2}).bold().with([](QWidget& label) {
        QFont letters = label.font();
        letters.setItalic(true);
        label.setFont(letters);
        label.setBackgroundRole(QPalette::ToolTipBase);
        label.setAutoFillBackground(true);
    });
}

// `choices` takes in ChkT 1 and 2 only, and their index is the number of the `TextoArticulo` they
// stand for.
Control texts() {
    return column({
        row({check({"ChkT", 1}, "Text1"), check({"ChkT", 2}, "Text2")}),
        row({check({"ChkT", 0}), check({"ChkT", 3}), check({"ChkT", 4}), check({"ChkT", 5})})
            .hidden()
            .disabled(),
        row({memo("RTB", {.characters = 26}).grows(),
             widget<FormattedBox>("RTB1", {.characters = 26, .lines = 10}).grows()}),
        row(each(0, int(std::size(tags)) - 1, tagButton)).hidden(),
        row({button("CmdConvert", "Convert.").tip("Text to Scale format conversion."), space(),
             button("CmdBold", "SEL_Bold"), button("CmdCursiva", "SEL_Italic"),
             button("cmdUnder", "SEL_Under-Line"), button("CmdNS", "NO_Sel")}),
    });
}

WindowTable table() {
    return {
        .name = "FrmArtText",
        .title = "Textos Artículos.",
        .resizable = true,
        .body = row({column({ArticleList::controls(), nameLabel()}), texts().grows()}),
        .buttons = {button("CmdGuardar", Txt::Aceptar), button("CmdBorrar", Txt::Borrar),
                    closeButton({"Command1", 1}, Txt::Salir)},
    };
}

// The description lines take the place of the long texts.
bool editsLines() { return hasMarker("5l.txt"); }

}  // namespace

FrmArtText::FrmArtText() : Editor(table(), Band::Low) {
    formatted.setAcceptRichText(false);
    formatted.setTabChangesFocus(true);
    // Both handlers block the signals of the box they write to; without that each change would set
    // off the other handler.
    on(marked, [this] { showFormatted(); });
    on(formatted, &QTextEdit::textChanged, [this] { showMarked(); });
    // `clicked` comes from the user only, so `setChecked()` in `chooseText()` doesn't lead back
    // here.
    for (auto [index, box] : choices)
        on(box, &CheckBox::clicked, [this, index = index] { chooseText(index); });
    on(saveButton, [this] { GuardarTextosArticulo(); });
    // Empties the boxes only: `textChanged` carries it over to `marked`, and the stored text stays
    // until it is saved.
    on(button("CmdBorrar"), [this] { formatted.clear(); });
    on(button("CmdConvert"), [this] { showMarked(); });
    on(button("CmdBold"), [this] { format([](QTextCharFormat& f) { f.setFontWeight(QFont::Bold); }); });
    on(button("CmdCursiva"), [this] { format([](QTextCharFormat& f) { f.setFontItalic(true); }); });
    on(button("cmdUnder"), [this] { format([](QTextCharFormat& f) { f.setFontUnderline(true); }); });
    // Sets the format instead of merging it: a selection loses bold, italic and underline at once,
    // and without a selection the next typing is plain.
    on(button("CmdNS"), [this] {
        formatted.setCurrentCharFormat({});
        formatted.setFocus();
    });
    for (const auto& one : tags) on(button(one.button), [this, tag = one.tag] { insertTag(tag); });
}

void FrmArtText::load() {
    // Has to come before the list is loaded, since an article that the list reports is read with
    // `TextoElegido`.
    if (editsLines()) TextoElegido = TextoArticulo::Lineas;
    choices[1].setChecked(true);
    articles.load();
    if (!articles.chosen()) setCaption(name, Txt::NoHayArticulos);
    goTo(text("tXTcODIGO"));
}

// The text and the holder are set before the list is touched, because a choice reported from there
// ends in `CargarTextosArticulo()`, which uses both. An article that isn't stored yet isn't looked
// up in the list; its first description serves as the caption.
void FrmArtText::keepTo(const RegArticulo& article, TextoArticulo text, MemoBox* holder) {
    TextoElegido = text;
    unstored = holder;
    if (unstored || !articles.choose(article.codigo)) {
        articles.chooseNone();
        setCaption(name, unstored ? Caption(article.des_plu[0]) : Txt::NoExisteCodigoArticulo);
    }
    // Only after `chooseNone()`: `articleChanged()` takes no choice as code 0 and would overwrite
    // it.
    if (unstored) CodigoActual = article.codigo;
    CargarTextosArticulo();
    formatted.setFocus();
    articles.setEnabled(false);
    // The boxes only show which text it is. A text other than 1 or 2 leaves both unchecked.
    for (auto [index, box] : choices) {
        box.setChecked(index == int(text));
        box.setEnabled(false);
    }
}

void FrmArtText::showEvent(QShowEvent* event) {
    Window::showEvent(event);
    // Spontaneous events come from the window system, such as when a minimized window is restored;
    // maximizing then would undo a size the user has chosen.
    if (!event->spontaneous() && Application::someoneIsThere()) setWindowState(Qt::WindowMaximized);
}

// An error while clearing up goes to the log only, so that `closed()` is still emitted.
void FrmArtText::unloading(CloseReason) {
    try {
        LimpiarTextosVacios();
    } catch (const std::exception& error) {
        EscribirLog("FrmArtText: " + errorText(error));
    }
    emit closed();
}

void FrmArtText::articleChanged() {
    const ArticuloEnLista* article = articles.chosen();
    const int code = article ? article->codigo : 0;
    // Also ends the round that the timer below starts, which chooses the current article again.
    if (code == CodigoActual) return;
    // A text before its number may be meant for either article.
    refusesStore =
        hasUnstored() && (Button::beingPressed == &saveButton || QApplication::focusWidget() == &saveButton);
    // The list goes back to the article whose texts are still in the boxes. `CodigoActual` hasn't
    // moved yet, so whatever is stored on the way out goes to the old article.
    if (refusesStore || !letsGo())  // a click still has to mark its row
        return QTimer::singleShot(0, this, [this] { articles.choose(CodigoActual); });
    // Edits are kept by kind of text, not by article: left here, they would be stored under the
    // next code.
    written.clear();
    CodigoActual = code;
    setCaption(name, article ? article->nombre : QString());
    CargarTextosArticulo();
}

void FrmArtText::chooseText(int index) {
    if (editsLines()) return;
    // Before `TextoElegido` moves, as `changes()` files the box's text under it. If text 1 was
    // read as "A" and changed to "B", `written` now holds "B" for it; on return "A" is read again
    // and "B" is put over it.
    written = changes();
    for (auto [other, box] : choices) box.setChecked(other == index);
    TextoElegido = TextoArticulo(index);
    CargarTextosArticulo();
}

QString FrmArtText::recordName() const {
    return CodigoActual == 0 ? QString() : QString::number(CodigoActual) + ' ' + name.text();
}

// What is in the box outranks what `written` has for the same text, so an edit that was typed back
// to its old state drops out. If the text couldn't be read, the box says nothing and `written` is
// returned as it is.
QMap<TextoArticulo, QString> FrmArtText::changes() const {
    QMap<TextoArticulo, QString> all = written;
    if (!loaded) return all;
    all.remove(TextoElegido);
    if (marked.text() != textAsRead) all[TextoElegido] = marked.text();
    return all;
}

void FrmArtText::CargarTextosArticulo() {
    QString text;
    loaded =
        attempt([&] { text = unstored ? unstored->text() : LeerTextoArticulo(CodigoActual, TextoElegido); });
    marked.setText(text);
    // Taken back from the box, so that `changes()` compares like with like. It stays the stored
    // text even if an earlier edit is put over it next.
    textAsRead = marked.text();
    if (written.contains(TextoElegido)) marked.setText(written[TextoElegido]);
}

void FrmArtText::GuardarTextosArticulo() {
    // Holds for one press only. It is set when a new article number was given after the text and
    // the save button took the focus: saving at once could put the text under the wrong article.
    if (std::exchange(refusesStore, false)) {
        showMessage(LeerTextoIdioma(Txt::PrimeroLaClave), Icon::Warning);
        return goTo(text("tXTcODIGO"));
    }
    if (!store()) return;
    if (unstored) return unload();
    showMessage(LeerTextoIdioma(Txt::DatoModificado), Icon::Information);
}

// All lengths are checked before anything is written, so one text that is too long holds back the
// others too. With a holder the database isn't touched.
bool FrmArtText::store() {
    const QMap<TextoArticulo, QString> texts = changes();
    for (auto one = texts.begin(); one != texts.end(); ++one) {
        const int most = LargoTexto(one.key());
        if (one->size() <= most) continue;
        showMessage(LeerTextoIdioma(Txt::TextoDemasiadoLargo).arg(one->size()).arg(most), Icon::Warning);
        return false;
    }
    QString failure;
    try {
        if (unstored) unstored->setText(marked.text());
        if (unstored || (loaded && ::GuardarTextosArticulo(CodigoActual, texts))) {
            // Reached on success only. After a failure the edits still count as unstored.
            textAsRead = marked.text();
            written.clear();
            return true;
        }
    } catch (const std::exception& error) {
        EscribirLog("FrmArtText: " + errorText(error));
        failure = '\n' + errorText(error);
    }
    showMessage(LeerTextoIdioma(Txt::TextoNoGuardado) + failure, Icon::Critical);
    return false;
}

// Each paragraph after the first is preceded by a plain "\n" run, and line breaks within a
// paragraph become "\n" as well. A bold "Hi" with "you" in the next paragraph gives three runs:
// "Hi" in bold, "\n", "you".
TextoConFormato FrmArtText::formattedText() const {
    TextoConFormato runs;
    for (QTextBlock line = formatted.document()->begin(); line.isValid(); line = line.next()) {
        if (line.blockNumber() > 0) runs.append(TrozoTexto{"\n"});
        for (auto run = line.begin(); !run.atEnd(); ++run) {
            const QFont font = run.fragment().charFormat().font();
            runs.append({run.fragment().text().replace(QChar::LineSeparator, u'\n'), font.bold(),
                         font.italic(), font.underline()});
        }
    }
    return runs;
}

void FrmArtText::showMarked() {
    // Otherwise `showFormatted()` would rebuild the box being typed in and move its cursor.
    const QSignalBlocker quiet(marked);
    marked.setText(MarcadoBalanza(formattedText()));
}

void FrmArtText::showFormatted() {
    const QSignalBlocker quiet(formatted);
    formatted.clear();
    QTextCursor end = formatted.textCursor();
    for (const TrozoTexto& run : TextoDeMarcado(marked.text())) {
        QTextCharFormat format;
        if (run.negrita) format.setFontWeight(QFont::Bold);
        format.setFontItalic(run.cursiva);
        format.setFontUnderline(run.subrayado);
        end.insertText(run.texto, format);
    }
    // Otherwise what is typed next could take on the format of the last run. The undo steps go as
    // well, or undo could bring back the text shown before.
    formatted.setCurrentCharFormat({});
    formatted.document()->clearUndoRedoStacks();
}

// Merging changes only what `change` has set, so bold text made italic stays bold. Without a
// selection only the focus moves.
void FrmArtText::format(const std::function<void(QTextCharFormat&)>& change) {
    QTextCharFormat added;
    change(added);
    if (formatted.textCursor().hasSelection()) formatted.mergeCurrentCharFormat(added);
    formatted.setFocus();
}

void FrmArtText::insertTag(const QString& tag) {
    QTextCursor place = marked.textCursor();
    // Drops the selection, which `insertText()` would replace: with "abc" selected, "<b>" gives
    // "<b>abc" and the cursor stands after the tag.
    place.setPosition(place.selectionStart());
    place.insertText(tag);
    marked.setFocus();
    marked.setTextCursor(place);
}
