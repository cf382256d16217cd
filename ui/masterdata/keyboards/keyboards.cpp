/*
 * Shows one page of a keyboard and stores each box as it is left. The owner and table lists select
 * the keyboard; turnTo() sets the page and showKeys() reads its keys into stored, which the boxes
 * are filled from and compared with. store() writes a changed box and then reads the page again.
 * Everything hangs on keyboard: while it is empty, the boxes are disabled and nothing is written.
 */
#include "ui/masterdata/keyboards/keyboards.h"

#include "core/settings/preferencias.h"
#include "core/shop/numeros.h"
#include "core/texts/textos.h"
#include "database/master/familias.h"
#include "database/master/mostradores.h"
#include "langqn/txt/keys.h"
#include "platform/text/records.h"
#include "ui/masterdata/keyboards/layout.h"
#include "ui/masterdata/record/listing.h"
#include "ui/masterdata/record/targets.h"

namespace {

constexpr char preference[] = "TECLAS";  // by PLU, of a scale, keys on a page: "10056"
constexpr QRgb placedGround = 0xBDEBC0, refusedGround = 0xFFB4AB;

// Reads the counter under the number each entry begins with and takes the first one that lies in
// the section. Without a match the result is empty, and showKeys() then leaves the boxes disabled.
std::optional<Destino> firstCounterOf(int section) {
    for (const QString& entry : NumerosSecciones()) {
        const auto counter = LeerMostrador(firstNumber(entry));
        if (counter && counter->secc_maqui == section) return Destino{.mostrador = counter->codi_ident};
    }
    return {};
}

QStringList familyEntries() {
    const QMap<int, QString> names = NombresDeFamilias();
    QStringList entries;
    // showKeys() takes the code back from the part before the first dash, so an entry such as
    // "12-Name" must keep this form.
    for (const int code : CodigosFamilias()) entries.append(QString::number(code) + u'-' + names[code]);
    return entries;
}

}  // namespace

KeyEditor::KeyEditor(const char* name, TextId title, bool order)
    : Editor(keyboardTable(name, title, order), Band::Low), order(order) {
    // With "10056" the first character chooses PLU, the second the counter, and "056" gives 56
    // keys. Whatever isn't 28, even a missing preference, gives 56. This happens before the
    // handlers are connected, so none of them runs yet.
    const QString left = LeerPreferencia(preference, 1);
    (order || left.startsWith(u'1') ? byPlu : byCode).setChecked(true);
    (!order && left.mid(1, 1) == u"1" ? ofScale : ofCounter).setChecked(true);
    pageSizes.setText(QString::number(left.mid(2).toInt() == FewKeys ? FewKeys : MostKeys));

    for (OptionButton* choice : {&byCode, &byPlu}) on(*choice, [this] { turnTo(firstKey); });
    for (OptionButton* choice : {&ofCounter, &ofScale}) on(*choice, [this] { listOwners(); });
    on(owners, [this] { bySection ? listTables() : turnTo(1); });
    on(tables, [this] { turnTo(1); });
    on(pageSizes, [this] { turnTo(firstKey); });
    for (auto [turner, pages] : {std::pair{&back, -1}, {&forward, 1}})
        on(*turner, [this, pages = pages] {
            turnTo(firstKey + pages * keysOnPage());
            goTo(boxes[0]);
        });
    on(listing, [this] { printKeys(); });
    for (auto [index, box] : boxes) connectBox(index, box);
}

// Enter and leaving the box both end in store(). Enter moves on only after a success. When the box
// is left, a text that was already turned down isn't tried a second time, and the box returns to
// what is stored.
void KeyEditor::connectBox(int index, TextBox& box) {
    box.enter = [this, index] {
        store(index) == Outcome::Stored ? void(focusNextChild()) : boxes[index].selectAll();
    };
    // What the shop could not take stays in its box, to be tried again.
    box.check = [this, index] { return store(index) != Outcome::Failed; };
    on(box, &TextBox::left, [this, index] {
        // The exit button passes the check by.
        if (boxes[index].text() != rejected) store(index);
        rejected.reset();
        boxes[index].setText(storedText(index));
    });
}

void KeyEditor::load() {
    // Numbers the keys and disables the boxes first, so the page is in order even if reading the
    // lists fails.
    turnTo(1);
    attempt([this] {
        bySection = order && !NumerosSeccionesFamilias().isEmpty();
        // The tables depend on the owner only when the lists go by section; then a change of owner
        // fills them. Otherwise filling them once is enough.
        if (!bySection) listTables();
        listOwners();
    });
}

void KeyEditor::closeRequested(CloseReason reason) {
    // Closing needn't move the focus, so the signal is sent by hand to have the current box
    // stored.
    if (auto* box = qobject_cast<TextBox*>(focusWidget())) emit box->left();
    unload(reason);
}

void KeyEditor::unloading(CloseReason) {
    // Writes the form the constructor reads: two single digits and the page size padded to three.
    GuardarPreferencia(
        preference, 1,
        digits(byPlu.isChecked(), 1) + digits(ofScale.isChecked(), 1) + digits(keysOnPage(), 3));
}

void KeyEditor::listOwners() {
    const bool scales = ofScale.isChecked();
    setCaption(ownerLabel, bySection ? Txt::Seccion : scales ? Txt::RotuloBalanza : Txt::RotuloMostrador);
    owners.clear();
    bySection ? LlenarComboSeccionesFamilias(owners) : listTargets(owners, scales);
    owners.setCurrentIndex(0);
}

void KeyEditor::listTables() {
    tables.clear();
    bySection ? LlenarComboFamilias(tables, owners.text()) : tables.fill(familyEntries());
    tables.setCurrentIndex(0);
}

std::optional<Destino> KeyEditor::target() const {
    if (bySection && owners.currentIndex() >= 0) return firstCounterOf(firstNumber(owners.text()));
    return chosenTarget(owners, ofScale.isChecked());
}

// To the page that holds this key.
void KeyEditor::turnTo(int key) {
    const int count = keysOnPage();
    // Integer division finds the start of the page: with 28 keys, key 30 gives 29 / 28 * 28 + 1 =
    // 29. When the page grows to 56 keys, first key 29 goes back to 1, so the old key stays on
    // show.
    firstKey = (key - 1) / count * count + 1;
    back.setEnabled(firstKey > 1);
    forward.setEnabled(firstKey + count <= UltimaTecla);
    result.clear();
    for (auto [index, box] : boxes) {
        cells[index].setVisible(index < count && firstKey + index <= UltimaTecla);
        numbers[index].setNum(firstKey + index);
        box.rules = EntryRules::digits(byPlu.isChecked() ? 4 : 6);
        box.tint({});
    }
    showKeys();
}

void KeyEditor::showKeys() {
    // Emptied before the read, so a failure can't leave the keys of the previous keyboard behind.
    keyboard.reset();
    stored.clear();
    // Keys that couldn't be read must not be stored over.
    attempt([this] {
        const std::optional<Destino> owner = target();
        listing.setEnabled(owner.has_value());
        if (!owner || tables.currentIndex() < 0) return;
        const Teclado chosen{*owner, tables.text().section(u'-', 0, 0).toInt(), order};
        stored = LeerTeclas(chosen, firstKey, firstKey + keysOnPage() - 1);
        // Set only once the keys have been read. If the read fails, it stays empty and store()
        // writes nothing.
        keyboard = chosen;
    });
    for (auto [index, box] : boxes) {
        if (box.text() != storedText(index)) box.setText(storedText(index));
        names[index].setText(stored.value(firstKey + index).nombre);
        box.setEnabled(keyboard.has_value());
    }
}

QString KeyEditor::storedText(int index) const {
    const auto article = stored.constFind(firstKey + index);
    if (article == stored.cend()) return {};
    return QString::number(byPlu.isChecked() ? article->plu : article->codigo);
}

// An unchanged box counts as stored without a write. Failed means that the database call didn't
// run through, and it is the one outcome that holds the focus in the box; Refused means that the
// number itself was turned down.
KeyEditor::Outcome KeyEditor::store(int index) {
    TextBox& box = boxes[index];
    if (!keyboard || box.text() == storedText(index)) return Outcome::Stored;
    // The exit button lets a wrong number go. It is no empty key.
    if (!box.hasAcceptableInput()) return Outcome::Refused;
    const int key = firstKey + index, number = box.text().toInt();
    const bool plu = byPlu.isChecked();
    result.clear();
    auto answer = ResultadoTecla::Hecho;
    const bool ran = attempt([&] {
        // 0 empties the key, and toInt() gives 0 for an empty text as well.
        if (number == 0) return VaciarTecla(*keyboard, key);
        answer = PonerEnTecla(*keyboard, key, number, plu);
    });
    if (ran && answer == ResultadoTecla::Hecho) {
        box.tint(number == 0 ? QColor() : QColor(placedGround));
        rejected.reset();
        showKeys();
        return Outcome::Stored;
    }
    box.tint(refusedGround);
    // Remembered for the handler of left, which would otherwise send the same number again.
    rejected = box.text();
    if (!ran) return Outcome::Failed;
    result.refused(answer == ResultadoTecla::OtraFamilia ? Txt::ArticuloDeOtraFamilia
                   : plu                                 ? Txt::NoExistePluArticulo
                                                         : Txt::NoExisteCodigoArticulo);
    return Outcome::Refused;
}

void KeyEditor::printKeys() {
    // There is a target here because showKeys() enables the listing button only with one. The
    // listing gets a kind digit before the number: scale 5 becomes "05", counter 3 becomes "13".
    const Destino owner = target().value();
    printListing(
        *this, "rteclas",
        owner.equipo ? u'0' + QString::number(owner.equipo) : u'1' + QString::number(owner.mostrador));
}

FrmTeclas2T::FrmTeclas2T() : KeyEditor("FrmTeclas2T", Txt::Teclados, false) {}
FrmTeclas2TE::FrmTeclas2TE() : KeyEditor("FrmTeclas2TE", Txt::TeclasDirectas, false) {}
FrmOrdTec::FrmOrdTec() : KeyEditor("FrmOrdTec", Txt::AsignarPosicionEnFamilias, true) {}
