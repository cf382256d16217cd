/*
 * Shows the shop as a tree of counters with their scales, next to a panel of information on the
 * chosen node. The keys stored in the nodes steer the rest: Informar() gets its lines by key, and
 * menu() picks its commands by key. The commands open a record editor through open(), or delete
 * directly, and Refresca_Arbol() reads the shop again after a change. That replaces the nodes, so
 * a node pointer must not be kept across it; keys survive.
 */
#include "ui/masterdata/shop/arbol.h"

#include <QTreeWidget>

#include "core/state/mostradorusuario.h"
#include "platform/files/paths.h"
#include "platform/forms/notation.h"
#include "ui/masterdata/record/listing.h"
#include "ui/masterdata/shop/balanza.h"
#include "ui/masterdata/shop/informacion.h"
#include "ui/masterdata/shop/mostrador.h"

namespace {

using namespace notation;
using Node = QTreeWidgetItem;

WindowTable table() {
    return {
        .name = "FrmSeccionyMaquina",
        .title = Txt::SeccionesYEquipos,
        .width = 7800,
        .height = 6900,
        .resizable = true,
        .body = row({
            widget<QTreeWidget>("Arbol", {.characters = 10, .lines = 4}).grows(),
            column({memo("info", {.characters = 14, .readOnly = true}),
                    button({"Command1", 0}, Txt::ListadoMostradores).grows(),
                    button({"Command1", 1}, Txt::ListadoBalanzas).grows()})
                .grows(),
        }),
        .buttons = {widget<ResultLine>("lblinfo2").grows(), closeButton("CmdSalir", Txt::Salir)},
    };
}

QString keyOf(const Node* node) { return node ? node->data(0, Qt::UserRole).toString() : QString(); }
// Drops the letter before the number: "S7" gives 7. Without a node the key is empty and the result
// 0, which createScales() tests for.
int numberOf(const Node* node) { return keyOf(node).mid(1).toInt(); }

Node* makeNode(const QString& key, const QString& text, const QString& picture) {
    auto* node = new Node({text});
    node->setData(0, Qt::UserRole, key);
    node->setIcon(0, QIcon(besideProgram("langqn/" + picture + ".png")));
    return node;
}

QString pictureOf(int model) {
    static const QHash<int, QString> pictures{{1, "w512M"}, {100, "n30"}, {200, "redorbel"}, {400, "lq7lcd"}};
    // Model 50 gets "w512", but 150 gets an empty name, and readShop() leaves such a scale out.
    return pictures.value(model, model < 100 ? "w512" : "");
}

std::unique_ptr<Node> readShop() {
    std::unique_ptr<Node> root(makeNode(ClaveSistema, LeerTextoIdioma(Txt::Sistema), "pc"));
    QSet<int> scales;
    for (const int number : NumerosMostradores()) {
        // A user bound to a counter sees that one alone; 0 lets all counters through.
        if (MostradorUsuario() != 0 && number != MostradorUsuario()) continue;
        Node* counter = makeNode(u"S%1"_qs.arg(number), QString::number(number), "seccion");
        root->addChild(counter);
        for (const EquipoLeido& scale : EquiposDeMostrador(number)) {
            const QString picture = pictureOf(scale.modelo), text = QString::number(scale.numero_eqp);
            // A scale that belongs to two counters appears under the first of them, so its key
            // stays unique in the tree.
            if (picture.isEmpty() || scales.contains(scale.numero_eqp)) continue;
            scales.insert(scale.numero_eqp);
            counter->addChild(makeNode('M' + text, text, picture));
        }
    }
    return root;
}

}  // namespace

FrmSeccionyMaquina::FrmSeccionyMaquina() : Editor(table()), tree(get<QTreeWidget>("Arbol")) {
    tree.setHeaderHidden(true);
    tree.setIconSize({32, 32});
    // The pictures are as blue as the usual mark.
    QPalette colours = tree.palette();
    colours.setColor(QPalette::Highlight, QColor(0x8FC1FF));
    colours.setColor(QPalette::HighlightedText, colours.color(QPalette::Text));
    tree.setPalette(colours);
    on(tree, &QTreeWidget::itemSelectionChanged, [this] { Informar(keyOf(chosen())); });
    // A click on the node already chosen changes no selection; this handler fills the panel anew
    // in that case.
    on(tree, &QTreeWidget::itemClicked, [this] { Informar(keyOf(chosen())); });
    setPopupMenu(tree, [this] { return menu(); });
    on(array<Button>("Command1"),
       [this](int scales) { printListing(*this, scales ? "rpequipos" : "rpmostrador"); });
}

void FrmSeccionyMaquina::load() {
    attempt([this] { Refresca_Arbol(); });
    Informar(ClaveSistema);
}

Node* FrmSeccionyMaquina::chosen() const { return tree.selectedItems().value(0); }

void FrmSeccionyMaquina::Refresca_Arbol() {
    // Read before the old tree is cleared: if reading throws, the old one stays as it was.
    std::unique_ptr<Node> root = readShop();
    const QString chosenKey = keyOf(chosen());
    // The system's key is in the list from the start, so the root is open at the first filling
    // too.
    QStringList opened{ClaveSistema};
    for (QTreeWidgetItemIterator node(&tree); *node; ++node)
        if ((*node)->isExpanded()) opened.append(keyOf(*node));

    tree.clearSelection();
    tree.clear();
    tree.addTopLevelItem(root.release());
    // The nodes must be in the tree before they can be expanded or made current. The choice is
    // found again by its key; if that node is gone, nothing is chosen.
    for (QTreeWidgetItemIterator node(&tree); *node; ++node) {
        (*node)->setExpanded(opened.contains(keyOf(*node)));
        if (keyOf(*node) == chosenKey) tree.setCurrentItem(*node, 0, QItemSelectionModel::ClearAndSelect);
    }
}

void FrmSeccionyMaquina::Informar(const QString& clave) {
    panel.clear();
    panel.setText(LineasInformacion(clave).join(u'\n'));
}

PopupMenu FrmSeccionyMaquina::menu() {
    using Self = FrmSeccionyMaquina;
    const auto entry = [this](const char* name, TextId caption, void (Self::*command)()) {
        return PopupEntry{name, caption, [this, command] { attempt([&] { (this->*command)(); }); }};
    };
    const QString key = keyOf(chosen());
    // A user bound to one counter gets no menu. The commands rely on the kind of node tested here:
    // modifyScale(), for one, needs a scale, whose parent is a counter.
    if (MostradorUsuario() != 0 || key.isEmpty()) return {};
    if (key == ClaveSistema)
        return {entry("mnuCreaSeccion", Txt::CrearYEliminarMostradores, &Self::createCounters)};
    if (key.startsWith(u'S'))
        return {entry("mnuModificaMostrador", Txt::ModificarMostrador, &Self::modifyCounter),
                entry("mnuEliminaMostrador", Txt::EliminarMostrador, &Self::deleteCounter),
                {},
                entry("mnuCreaBalanza", Txt::CrearYEliminarBalanzas, &Self::createScales)};
    return {entry("mnuModificaBalanza", Txt::ModificarBalanza, &Self::modifyScale),
            entry("mnuEliminaBalanza", Txt::EliminarBalanza, &Self::deleteScale)};
}

void FrmSeccionyMaquina::open(RecordEditor& editor) {
    on(editor, &RecordEditor::stored, [this] { Refresca_Arbol(); });
    result.clear();
    editor.showOver(this);
}

void FrmSeccionyMaquina::createCounters() { open(form<FrmMostrador2>()); }

void FrmSeccionyMaquina::modifyCounter() {
    FrmMostrador2& editor = form<FrmMostrador2>();
    editor.editOnly(numberOf(chosen()));
    open(editor);
}

void FrmSeccionyMaquina::deleteCounter() {
    if (!askYesNo(LeerTextoIdioma(Txt::ConfirmarEliminarMostrador), Icon::Question, false)) return;
    if (const auto counter = LeerMostrador(numberOf(chosen()))) {
        BorrarMostrador(*counter);
        result.done(Txt::DatoBorrado);
    }
    // Done even when the counter was no longer found, so that the tree drops its node.
    Refresca_Arbol();
    panel.clear();
}

void FrmSeccionyMaquina::createScales() {
    if (numberOf(chosen()) == 0) return;
    // Refresca_Arbol() reopens nodes by key, so opening the counter now makes its new scales
    // visible once they are stored.
    chosen()->setExpanded(true);
    FrmBalanza& editor = form<FrmBalanza>();
    editor.SeccionAsignada(numberOf(chosen()));
    open(editor);
}

void FrmSeccionyMaquina::modifyScale() {
    FrmBalanza& editor = form<FrmBalanza>();
    // The parent node is the counter under which the scale is shown, the first one if it has
    // several.
    editor.SeccionAsignada(numberOf(chosen()->parent()));
    editor.modifyOnly(numberOf(chosen()));
    on(editor, &RecordEditor::stored, [this] { result.done(Txt::DatoModificado); });
    open(editor);
}

void FrmSeccionyMaquina::deleteScale() {
    if (!askYesNo(LeerTextoIdioma(Txt::ConfirmarEliminarBalanza), Icon::Question, false)) return;
    const ResultadoEquipo answer = BorrarEquipo(numberOf(chosen()));
    // A blocked base leaves the tree and the result line as they are; after other answers the shop
    // is read again.
    if (answer == ResultadoEquipo::Bloqueado)
        return showMessage(LeerTextoIdioma(Txt::BaseEnUso), Icon::Critical);
    answer == ResultadoEquipo::Borrado ? result.done(Txt::DatoBorrado) : result.clear();
    Refresca_Arbol();
}
