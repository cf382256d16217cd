// How the article editor's three keys find an article.
#include <QApplication>

#include "core/shop/tienda.h"
#include "core/state/mostradorusuario.h"
#include "core/texts/textos.h"
#include "database/articles/articulos.h"
#include "database/articles/listas.h"
#include "database/articles/textos.h"
#include "langqn/txt/articles.h"
#include "platform/doors/doors.h"
#include "platform/text/records.h"
#include "ui/masterdata/articles/articles.h"
#include "ui/masterdata/articles/layout.h"

namespace {

constexpr int lastPluWithTexts = 800;  // on Orbel scales with the new protocol

void refill(ComboBox& box, const QStringList& entries) {
    const QSignalBlocker quiet(box);
    const QString text = box.text();
    box.fill(entries);
    box.setEditText(text);
}

// yymmddhhmm as dd/mm/yy-hh:mm
QString timeOfChange(double stamp) {
    const QString all = digits(qint64(stamp), 10);
    return u"%1/%2/%3-%4:%5"_qs.arg(all.mid(4, 2), all.mid(2, 2), all.left(2), all.mid(6, 2), all.mid(8));
}

}  // namespace

void FrmArticulo2::connectKeys() {
    on(code, [this] {
        if (!state.isStored() || typedKeys().codigo != data.shown().codigo) result.clear();
        codeChanged();
    });
    on(code, &ComboBox::picked, [this] {
        goOn();
        begun.reset();
    });
    on(code, &ComboBox::left, [this] { begun.reset(); });
    code.enter = [this] { attempt([this] { codeEntered(); }); };
    on(counter, [this] { counterChosen(); });
    on(counter, &ComboBox::left, [this] {
        if (typedKeys().codi_ident <= 0) setQuietly(plu, "0");
    });
    on(plu, &ComboBox::picked, [this] { state.isStored() ? void(goOn()) : pluChosen(); });
    on(plu, &ComboBox::left, [this] {
        if (!state.isStored()) pluLeft();
    });
    plu.enterLeadsTo(family);
    // The digits of a code lead through several counters: only the last one is listed.
    typingPause.setSingleShot(true);
    typingPause.setInterval(200);
    on(typingPause, [this] { listCounter(); });

    goesOnFromKey(storeButton);
    on(*qApp, &QApplication::focusChanged,
       [this, lines = array<TextBox>("Text8", 1)](QWidget*, QWidget* now) {
           const bool inLine =
               std::ranges::any_of(lines, [now](const auto& line) { return &line.control == now; });
           if (inLine && Parametros.OrbelNuevoProtocolo && typedKeys().plu > lastPluWithTexts)
               QTimer::singleShot(0, this, [this] { moveFocus(code.isEnabled() ? code : plu); });
       });
}

RegArticulo FrmArticulo2::typedKeys() const {
    RegArticulo keys;
    keys.codigo = code.text().toInt();
    keys.codi_ident = counter.text().toInt();
    keys.plu = plu.text().toInt();
    return keys;
}

void FrmArticulo2::codeChanged() {
    RegArticulo article;
    article.codigo = typedKeys().codigo;
    if (hasUnstored() || (state.isStored() && article.codigo == data.shown().codigo)) return;
    if (!begun) begun = state.isStored() ? following() : entered();
    // After a failure too, no other article may stay on show under this code.
    bool found = false;
    Database keptOpen;  // for all reads of this keystroke: opening costs more than they do
    attempt([&] {
        keptOpen = Tienda();
        found = LeerArticulo(article);
    });
    if (found) return MostrarArticulo(article, true);
    if (state.isStored()) showNew(*begun);
}

// From an empty box Enter leads nowhere: the next code would be taken for something else.
void FrmArticulo2::codeEntered() {
    RegArticulo article;
    article.codigo = typedKeys().codigo;
    if (article.codigo == 0 || !goOn()) return;
    if (!state.isStored() && !hasUnstored() && LeerArticulo(article)) MostrarArticulo(article, true);
    if (typedKeys().codi_ident == 0) plu.setEnabled(false);
    moveFocus(!plu.isEnabled() ? family : counter.isEnabled() ? counter : plu);
}

bool FrmArticulo2::givenIsStored() {
    RegArticulo given;
    given.codigo = typedKeys().codigo;
    return given.codigo != 0 && LeerArticulo(given);
}

void FrmArticulo2::showGiven(ComboBox& key) {
    &key == &plu ? pluLeft() : codeChanged();
    begun.reset();
}

// As it is stored, or as it stands in the boxes of a new one.
QString FrmArticulo2::recordName() const {
    if (!storeButton.isEnabled()) return {};
    return code.text() + ' ' + (state.isStored() ? data.shown().des_plu[0] : text("Text8", 0).text());
}

// What nobody wants to store neither stays on show nor goes on to the next article.
void FrmArticulo2::dropEntries() {
    heldLines.reset();
    enableKeys();
    data.show(data.shown());
    showLongTexts();
    entriesShown();
}

void FrmArticulo2::counterChosen() {
    setQuietly(plu, {});
    data.listFamilies();
    listCounter();
}

void FrmArticulo2::pluChosen() {
    RegArticulo article = typedKeys();
    const std::array keys{article.codigo, article.codi_ident, article.plu};
    if (keys == keysOnShow) return;
    const bool isNew = !state.isStored() && (article.codigo != 0 || hasUnstored());
    article.codigo = 0;
    const bool found = article.plu != 0 && LeerArticulo(article);
    keysOnShow = keys;
    result.clear();
    if (found && isNew) {
        // The user is giving a new article its PLU, not looking for another.
        result.refused(Txt::PluYaUtilizado);
    } else if (found) {
        MostrarArticulo(article, false);
    } else if (state.isStored()) {
        RegArticulo next = following();
        next.plu = article.plu;
        setQuietly(code, {});
        showNew(next);
    }
}

void FrmArticulo2::pluLeft() {
    const RegArticulo keys = typedKeys();
    if (keys.codi_ident <= 0) return setQuietly(plu, "0");
    if (!PluValidoConcentrador(keys.codi_ident, keys.plu))
        return showMessage(LeerTextoIdioma(Txt::PluNoValidoEnConcentrador), Icon::Warning);
    pluChosen();
}

void FrmArticulo2::MostrarArticulo(const RegArticulo& article, bool byCode) {
    PorCodigo = byCode;
    showKeys(article);
    if (!byCode) setQuietly(code, QString::number(article.codigo));
    lastChange.setText(timeOfChange(article.prc3));
    setStored(true);
    data.show(article);
    entriesShown();
    textTabs.setCurrentIndex(firstLongTextTab);
    showLongTexts();
}

void FrmArticulo2::showNew(const RegArticulo& article) {
    showKeys(article);
    setStored(false);
    data.show(article);
    showLongTexts();
    entriesShown();
    lastChange.clear();
}

RegArticulo FrmArticulo2::entered() {
    RegArticulo all = data.typed();
    const RegArticulo keys = typedKeys();
    all.codi_ident = keys.codi_ident;
    all.plu = keys.plu;
    return all;
}

RegArticulo FrmArticulo2::following() {
    RegArticulo next = data.next();
    next.codi_ident = typedKeys().codi_ident;
    return next;
}

// Counter and PLU.
void FrmArticulo2::showKeys(const RegArticulo& article) {
    const QString itsCounter = QString::number(article.codi_ident);
    if (itsCounter != counter.text()) typingPause.start();
    if (counter.findText(itsCounter) < 0) counter.addItem(itsCounter);
    setQuietly(counter, itsCounter);
    setQuietly(plu, article.codigo == 0 && article.plu == 0 ? QString() : QString::number(article.plu));
}

void FrmArticulo2::showLongTexts() {
    for (auto [index, box] : longTexts)
        box.setText(state.isStored() ? LeerTextoArticulo(data.shown().codigo, TextoArticulo(index + 1))
                                     : QString());
}

void FrmArticulo2::setStored(bool stored) {
    state.setStored(stored);
    setCaption(storeButton, stored ? Txt::Modificar : Txt::Anadir);
    const RegArticulo keys = typedKeys();
    keysOnShow = {keys.codigo, keys.codi_ident, keys.plu};
    heldLines.reset();
    enableKeys();
}

// A stored article keeps its keys: only the one that found it can lead on to another.
void FrmArticulo2::enableKeys() {
    const bool stored = state.isStored();
    code.setEnabled(!stored || PorCodigo);
    plu.setEnabled(!stored || !PorCodigo);
    counter.setEnabled(!stored && MostradorUsuario() == 0);
}

void FrmArticulo2::LlenarCodigos() { refill(code, CodigosArticulos()); }

// Its PLUs, and how many articles it has.
void FrmArticulo2::listCounter() {
    const int number = typedKeys().codi_ident;
    refill(plu, PlusDeMostrador(number));
    const std::optional<int> articles = ContarArticulos(number);
    setCaption(count, articles ? Txt::ArticulosDosPuntos + u" %1"_qs.arg(*articles) : Caption());
}
