// What the article editor's buttons and menu do.
#include "admin/users/derechos.h"
#include "core/handoff/auxiliar.h"
#include "core/shop/plu.h"
#include "core/texts/textos.h"
#include "core/window/cajaimagen.h"
#include "core/window/principal.h"
#include "database/articles/edicion.h"
#include "langqn/txt/editors.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/text/records.h"
#include "ui/masterdata/articles/articles.h"
#include "ui/masterdata/articles/lines.h"
#include "ui/masterdata/articletexts/articletexts.h"
#include "ui/masterdata/labels/labels.h"
#include "ui/masterdata/record/listing.h"

void FrmArticulo2::connectCommands() {
    on(storeButton, [this] { store(); });
    on(button("CmdBorrar"), [this] { remove(); });
    on(button("CmdLimpiar"), [this] { clear(); });
    button("CmdLimpiar").cancels = true;
    on(button("cmdLin2040"), [this] { editLines(); });
    on(button("CmdPL"), [this] { printLabels(); });
    on(button("CmdOrder"), [this] { renumber(); });
    on(item("mnuTodos"), [this] { printListing(*this, "rpart"); });
    on(item("mnuseccion"), [this] { printListing(*this, "rpartsec", counter.text()); });
    on(item("mnuCambios"), [] { EjecutarAuxiliar("rpcprecios", {}); });
    using enum TextoArticulo;
    for (const auto& [index, text] : {std::pair(0, Largo1), {1, Largo2}, {4, Lineas}}) {
        MemoBox& view = get<MemoBox>("RTB1", index);
        view.enter = [this, &view, text = text] { attempt([&] { editText(text, view); }); };
    }

    get<CajaImagen>("picture2").tipo = TipoImagen::PublicidadArticulo;
    // Choosing copies the file, whether or not the article is stored.
    for (const char* name : {"picture1", "picture2"})
        get<CajaImagen>(name).mayChoose = [this] {
            return typedKeys().codigo != 0 && ComprobarPermiso(DerechoArticulos);
        };
}

void FrmArticulo2::store() {
    enableKeys();
    result.clear();
    if (!takesKey()) {
        result.refused(Txt::PrimeroLaClave);
        return (void)moveFocus(*keyBox());
    }
    if (!data.checkPriceAndFamily()) return;
    for (const auto& [key, missing] :
         {std::pair(&code, Txt::IndiqueCodigo), {&counter, Txt::IndiqueMostrador}}) {
        if (!key->text().isEmpty()) continue;
        result.refused(missing);
        return goTo(*key);
    }
    const std::optional<RegArticulo> article = data.read();
    if (!article) return;
    ArticuloEditado edited{*article, {}, heldLines};
    if (state.isStored()) {
        edited.leido = data.shown();
    } else {
        const RegArticulo keys = typedKeys();
        edited.articulo.codigo = keys.codigo;
        edited.articulo.codi_ident = keys.codi_ident;
        edited.articulo.plu = keys.plu;
        for (auto [index, box] : longTexts)
            if (!isBlank(box.text())) edited.textos[TextoArticulo(index + 1)] = box.text();
    }
    const ResultadoArticulo outcome = GuardarArticuloEditado(edited);
    if (Aceptado(outcome))
        return beginNext(outcome == ResultadoArticulo::Nuevo ? Txt::DatoGuardado : Txt::DatoModificado);
    if (outcome == ResultadoArticulo::Bloqueado)
        return showMessage(LeerTextoIdioma(Txt::ArticuloEnUso), Icon::Critical);
    if (outcome == ResultadoArticulo::TramosLlenos)
        return showMessage(LeerTextoIdioma(Txt::AvisoTablaTramosLlena), Icon::Information);
    // Not only in the result line: the next article would be typed into this one.
    showMessage(LeerTextoIdioma(MotivoRechazo(outcome)), Icon::Warning);
    moveFocus(outcome == ResultadoArticulo::PluOcupado || !code.isEnabled() ? plu : code);
}

void FrmArticulo2::remove() {
    result.clear();
    if (!state.isStored()) return (void)moveFocus(code);
    const ResultadoBorrado outcome = BorrarArticuloEditado(data.shown().codigo);
    if (outcome != ResultadoBorrado::Borrado)
        return result.refused(outcome == ResultadoBorrado::Bloqueado ? Txt::BaseEnUso
                                                                     : Txt::NoExisteCodigoArticulo);
    beginNext(Txt::DatoBorrado);
    if (hasMarker("hiper")) plu.setEnabled(false);
}

void FrmArticulo2::clear() {
    beginNext({});
    data.listFamilies();
    data.chooseFirstFamily();
    entriesShown();
}

void FrmArticulo2::beginNext(const Caption& told) {
    for (ComboBox* key : {&code, &plu}) {
        const QSignalBlocker quiet(key);
        key->setCurrentIndex(-1);
    }
    showNew(following());
    result.done(told);
    pages.setCurrentIndex(0);
    code.setFocus();
    LlenarCodigos();
    listCounter();
}

bool FrmArticulo2::hasKeys() {
    for (const auto& [key, name] : {std::pair(&code, Txt::Codigo), {&counter, Txt::RotuloMostrador}}) {
        if (!key->text().isEmpty()) continue;
        showMessage((Txt::FaltaAlgunDato + name).text(), Icon::Information);
        return false;
    }
    return true;
}

void FrmArticulo2::editLines() {
    if (!hasKeys()) return;
    const RegArticulo keys = typedKeys();
    const Lineas2040 lines = heldLines          ? Lineas2040{*heldLines}
                             : state.isStored() ? LeerLineas2040(keys.codigo)
                                                : Lineas2040();
    const std::optional<QStringList> taken = FrmLinTxt2040::ask(keys, lines);
    if (!taken || *taken == lines.lineas) return;
    heldLines = taken;
    // They must be stored with this article and no other.
    for (ComboBox* key : {&code, &counter, &plu}) key->setEnabled(false);
}

void FrmArticulo2::editText(TextoArticulo text, MemoBox& view) {
    if (!TienePermiso(DerechoArticulos) && !ComprobarPermiso(DerechoTextosArticulos)) return;
    if (!hasKeys()) return;
    const bool holds = !state.isStored() && storeButton.isEnabled();
    RegArticulo article = data.typed();
    if (!state.isStored()) article.codigo = typedKeys().codigo;
    FrmArtText& editor = form<FrmArtText>();
    editor.keepTo(article, text, holds ? &view : nullptr);
    on(editor, &FrmArtText::closed, [this] {
        if (state.isStored()) showLongTexts();
    });
    MostrarSobreArticulo(editor);
}

void FrmArticulo2::printLabels() {
    const int shown = typedKeys().codigo;
    if (!letsGo()) return;  // a label gets the price that is stored
    FrmPrintLabel& labels = form<FrmPrintLabel>();
    labels.choose(shown);
    MostrarSobreArticulo(labels);
}

void FrmArticulo2::renumber() {
    if (!letsGo()) return;
    RenumerarPluPosicion();
    LlenarCodigos();
    listCounter();
    RegArticulo article;
    article.codigo = data.shown().codigo;
    if (state.isStored() && LeerArticulo(article)) MostrarArticulo(article, PorCodigo);
}
