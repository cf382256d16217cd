#include "ui/masterdata/articlelist/articlelist.h"

#include "core/state/mostradorusuario.h"
#include "core/texts/textos.h"
#include "database/articles/precios.h"
#include "platform/doors/doors.h"
#include "platform/forms/notation.h"
#include "ui/masterdata/articlelist/habits.h"

namespace {

// Each column's place is its order.
QList<RowsBox::Column> columns(int marked = -1) {
    QList<RowsBox::Column> all{
        {Txt::Codigo, 1050, Qt::AlignRight}, {Txt::Plu, 800, Qt::AlignRight}, {Txt::Descriptivo}};
    if (marked >= 0) all[marked].caption = sortedHeading(all[marked].caption);
    return all;
}

}  // namespace

Control ArticleList::controls() {
    using namespace notation;
    return column({
        row({label("Label1", Txt::RotuloMostrador), combo("Combo1", {.characters = 4})}),
        option({"Option1", 0}, Txt::OrdenarPorCodigo),
        option({"Option1", 1}, Txt::OrdenarPorPlu),
        rows("Lista", {}, {.characters = 48, .lines = 14}),
        row({label("LblcoDIGO", Txt::Codigo, {.characters = 7}),
             text("tXTcODIGO", {.characters = 8, .rules = EntryRules::digits(0)})}),
    });
}

ArticleList::ArticleList(Window& window, Window::Handler changed)
    : window(window), changed(std::move(changed)) {
    list.setColumns(columns());
    // A PLU may be typed before its counter is chosen.
    window.on(counters, &ComboBox::picked,
              [this] { fill(order(), order() == OrdenLista::Plu ? codeTyped() : 0); });
    window.on(counters, &ComboBox::left, [this] {
        if (!find()) rowChanged();
    });
    window.on(orders, [this] { orderChosen(); });
    window.on(list, [this] { rowChanged(); });
    window.on(list, &RowsBox::headerClicked, [this](int column) { sortBy(column); });
    const auto numberExists = [this] {
        bool found = false;
        this->window.attempt([&] { found = find(); });
        return found;
    };
    key.check = numberExists;
    key.enter = [this, numberExists] {
        numberExists();
        key.selectAll();
    };
    new RowKeys(key, list);
    new CodeKeys(key, list);
}

void ArticleList::load() {
    for (const int number : MostradoresConArticulos()) counters.addItem(QString::number(number));
    counters.setCurrentIndex(0);
    counters.setEnabled(counters.count() > 0 && MostradorUsuario() == 0);
    orders.choose(prefersPluOrder());
}

void ArticleList::setEnabled(bool enabled) {
    for (QWidget* control : std::initializer_list<QWidget*>{&counters, &orders[0], &orders[1], &list, &key})
        control->setEnabled(enabled);
}

const ArticuloEnLista* ArticleList::chosen() const {
    return list.row() < 0 ? nullptr : &articles[list.row()];
}

bool ArticleList::choose(int code) {
    const auto found = std::ranges::find(articles, code, &ArticuloEnLista::codigo);
    if (found != articles.end()) list.chooseRow(int(found - articles.begin()));
    return found != articles.end();
}

void ArticleList::chooseNone() {
    list.chooseRow(-1);
    key.clear();
}

void ArticleList::fill(OrdenLista order, int code) {
    QList<ArticuloEnLista> read = ListaArticulos(order);
    const auto first = std::ranges::find(read, counters.text().toInt(), &ArticuloEnLista::mostrador);
    if (code == 0 && first != read.end()) code = first->codigo;
    {
        const QSignalBlocker quiet(list);
        articles = std::move(read);
        list.setRows(int(articles.size()), [this](int row, int column) {
            const ArticuloEnLista& article = articles.at(row);
            return column == 2 ? article.nombre : QString::number(column == 0 ? article.codigo : article.plu);
        });
        if (!choose(code)) list.chooseRow(0);
    }
    rowChanged();
}

void ArticleList::orderChosen() {
    const bool byCode = order() == OrdenLista::Codigo;
    window.setCaption(keyLabel, byCode ? Txt::Codigo : Txt::Plu);
    fill();
}

// The order by name lasts until the list is filled again.
void ArticleList::sortBy(int column) {
    {
        const QSignalBlocker quiet(list);
        list.setColumns(columns(column));
    }
    if (OrdenLista(column) != OrdenLista::Nombre && column != orders.chosen()) return orders.choose(column);
    fill(OrdenLista(column));
}

// Each counter has its own PLU 5. Nobody: 0.
int ArticleList::codeTyped() const {
    const int number = key.text().toInt(), counter = counters.text().toInt();
    for (const ArticuloEnLista& article : ListaArticulos(order()))
        if (order() == OrdenLista::Codigo ? article.codigo == number
                                          : article.plu == number && article.mostrador == counter)
            return article.codigo;
    return 0;
}

bool ArticleList::find() {
    if (key.text().isEmpty() || choosesRow(list)) rowChanged();
    if (key.text() == chosenNumber()) return true;
    const bool byCode = order() == OrdenLista::Codigo;
    const int code = codeTyped();
    if (code != 0) {
        fill(order(), code);
    } else if (!byCode && counters.hasFocus()) {
        return true;
    } else {
        const bool inList = list.hasFocus();
        showMessage(LeerTextoIdioma(byCode ? Txt::NoExisteCodigoArticulo : Txt::NoExistePluArticulo),
                    Icon::Information);
        if (inList) rowChanged();  // to look for it there
    }
    return code != 0;
}

QString ArticleList::chosenNumber() const {
    const ArticuloEnLista* article = chosen();
    if (!article) return {};
    return QString::number(order() == OrdenLista::Codigo ? article->codigo : article->plu);
}

void ArticleList::rowChanged() {
    if (chosen()) counters.setText(QString::number(chosen()->mostrador));
    key.setText(chosenNumber());
    if (key.hasFocus()) key.selectAll();
    const int code = chosen() ? chosen()->codigo : 0;
    if (std::exchange(chosenCode, code) != code) changed();
}
