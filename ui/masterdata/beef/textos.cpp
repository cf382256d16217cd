/*
 * Edits the identifier and text lines of a beef record, with two buttons that put marks into the
 * line the user has just left. The numbers on screen are one higher than the stored ones, so
 * methods that reach the database subtract one. A click on a mark button takes the focus away
 * first: eventFilter notes the line and its selection, then markUp uses them and returns the
 * focus.
 */
#include "ui/masterdata/beef/textos.h"

#include "langqn/txt/editors.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

constexpr int longestLine = 34, longestToMark = 32, linesInColumn = 10;

// A box of one line can't show a line feed.
constexpr QChar lineFeedSign = u'↵';
QString withSigns(QString line) { return line.replace(u'\n', lineFeedSign); }
QString withLineFeeds(QString line) { return line.replace(lineFeedSign, u'\n'); }

Control lineBox(int index) {
    return text({"TxtTraza", index}, {.characters = 30, .rules = {.limit = longestLine}});
}

Control lineColumn(int index) {
    return column(each(index * linesInColumn, (index + 1) * linesInColumn - 1, lineBox));
}

void underline(QWidget& control) {
    QFont letters = control.font();
    letters.setUnderline(true);
    control.setFont(letters);
}

WindowTable table() {
    return {
        .name = "Form4",
        .title = "Nutri.",
        .body = column({
            row({label("Label3", Txt::NumeroFicha), keyBox("CmbIdentificacion", 6),
                 label("Label2", Txt::IdentificacionAnimal),
                 text("TxtAnimal", {.characters = 24, .rules = {.limit = 20}}), space(),
                 widget<StateLabel>("LblInfo")}),
            row(each(0, 3, lineColumn)),
        }),
        .buttons = {button("CmdU", "U").bold().with(underline), button("CmdCR", "CR").bold(), space(),
                    button("CmdAceptar", Txt::Anadir), button("CmdBorrar", Txt::Borrar),
                    closeButton("CmdSalir", Txt::Salir)},
    };
}

}  // namespace

Form4::Form4()
    : RecordEditor(
          table(),
          {.key = "CmbIdentificacion", .remove = "CmdBorrar", .keyMissing = Txt::IndiqueNumeroFicha}) {
    fields.bindText(text("TxtAnimal"), texts.identificador);
    for (auto [index, line] : array<TextBox>("TxtTraza")) {
        fields.bind(line, texts.lineas[index], withSigns, withLineFeeds);
        line.installEventFilter(this);
        // Moving the caret makes the line markable again, and changing the text drops the
        // remembered selection, whose positions would no longer fit.
        on(line, &QLineEdit::cursorPositionChanged, [this] { justMarked = nullptr; });
        on(line, &QLineEdit::textChanged, [this] { selectionLength = 0; });
    }
    on(button("CmdU"), [this] { markUp("<b>", "</b>"); });
    on(button("CmdCR"), [this] { markUp(lineFeedSign, {}); });
}

// Once a line has been left, it no longer knows what was selected in it.
bool Form4::eventFilter(QObject* watched, QEvent* event) {
    if (auto* line = qobject_cast<TextBox*>(watched); line && event->type() == QEvent::FocusOut) {
        // A line that was marked and not touched since is not remembered, so a second click in a
        // row adds no second mark.
        lastLine = line == justMarked ? nullptr : line;
        selectionStart = line->selectionStart();
        selectionLength = line->selectionLength();
    }
    return RecordEditor::eventFilter(watched, event);
}

// Two marks stand around what was selected. Where nothing was, the second one ends the line.
void Form4::markUp(const QString& mark, const QString& closing) {
    // Taking lastLine out uses it up: another mark needs another line to be left first.
    TextBox* const line = std::exchange(lastLine, nullptr);
    if (!line) return;
    QString text = line->text();
    const bool around = selectionLength > 0 && !closing.isEmpty();
    int caret = around ? selectionStart : line->cursorPosition();
    if (text.size() <= longestToMark) {
        const int end = around ? caret + selectionLength : int(text.size());
        // The closing mark goes in first, so that the opening one can't shift its place. With BC
        // selected in ABCDE, caret is 1 and end is 3, which gives A<b>BC</b>DE and puts the caret
        // at 3 + 4 + 3 = 10, behind the closing mark.
        line->setText(text.insert(end, closing).insert(caret, mark));
        caret = int((around ? end + closing.size() : caret) + mark.size());
    }
    line->setFocus();
    line->setCursorPosition(caret);
    // Set last, because moving the caret above clears justMarked through its signal.
    justMarked = line;
}

QList<int> Form4::storedKeys() const {
    QList<int> numbers = NumerosFichasVacuno();
    for (int& number : numbers) ++number;
    return numbers;
}

bool Form4::showRecord(int number) {
    const auto found = LeerTextosVacuno(number - 1);
    // The boxes are read first so that an identifier already typed survives when the number has no
    // record; the lines are then emptied.
    fields.read();
    texts = found.value_or(RegTextosVacuno{.identificador = texts.identificador, .lineas = {}});
    fields.show();
    return found.has_value();
}

RecordEditor::Outcome Form4::storeRecord(int number) {
    if (number < 1 || number > MayorEntradaNutricion)
        return refuse(Txt::NumeroEntradaNoValido, Icon::Critical, &keyList);
    return GuardarTextosVacuno(number - 1, texts) ? Outcome::Added : Outcome::Changed;
}

RecordEditor::Outcome Form4::deleteRecord(int number) {
    if (isStored() && FichaVacunoEnUso(number - 1)) {
        showMessage("Artículo con trazabilidad asignada a la ficha indicada.\nBaja no permitida",
                    Icon::Warning);
        return Outcome::Refused;
    }
    return BorrarFichaVacuno(number - 1) ? Outcome::Deleted : Outcome::Refused;
}
