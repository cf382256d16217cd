// Counters, scales, sellers, customers, bar-code formats and the articles' places on the keys.
#include "core/state/estado.h"
#include "database/master/codbar.h"
#include "database/master/equipos.h"
#include "database/master/mostradores.h"
#include "database/master/teclas.h"
#include "database/master/vendedores.h"
#include "importcontrol/formats/dispatch.h"
#include "interchange/exchange/procesador.h"
#include "platform/text/records.h"

namespace {

// Counter and scale lines come in two lengths, 35 or 10 and 23 or 6. A line up to these sizes is
// the short form and lacks the later fields, which must not be read from it.
constexpr int shortCounterLine = 10, shortScaleLine = 6;

// A long line may carry a number of its own at 32, which wins over the section: section 05 with
// 012 there is stored as counter 12, section 5; with 000 it is counter 5. The stored counter is
// loaded first, so what the line doesn't say stays. A short line therefore keeps the description,
// but sets the type to WeyloN30.
bool saveCounter(LineaEntrada& linea) {
    const bool isShort = linea.texto.size() <= shortCounterLine;
    const int section = numero(linea.texto, {3, 2}), other = isShort ? 0 : numero(linea.texto, {32, 3});
    const int code = other ? other : section;
    // For number 0 counter 1 serves as the pattern; the number itself is put in afterwards.
    RegSeccion counter = LeerMostrador(code ? code : 1).value_or(MostradorLeido());
    counter.codi_ident = code;
    counter.secc_maqui = section;
    if (!isShort) counter.descripcio = texto(linea.texto, {11, 21});
    counter.tipo = isShort ? RegSeccion::WeyloN30 : numero(linea.texto, {35, 1});
    const bool stored = guardado(GuardarMostrador(counter));
    linea.dato = QString::number(counter.codi_ident);
    return stored;
}

bool deleteCounter(LineaEntrada& linea) {
    RegSeccion counter;
    counter.codi_ident = counter.secc_maqui = numero(linea.texto, {3, 2});
    linea.dato = QString::number(counter.codi_ident);
    return guardado(BorrarMostrador(counter));
}

// Built from a fresh record, not from the stored scale, so fields the line doesn't give have
// RegEquipo's initial values. The loopback address stays when the line is short or its address is
// blank.
bool saveScale(LineaEntrada& linea) {
    RegEquipo scale;
    scale.codi_ident = numero(linea.texto, {3, 2});
    scale.numero_eqp = numero(linea.texto, {5, 2});
    scale.prog_eqp = "127.000.000.001";
    if (linea.texto.size() > shortScaleLine) {
        scale.modelo = numero(linea.texto, {7, 2}) == 1 ? 1 : 0;
        const QString address = texto(linea.texto, {9, 15});
        if (!isBlank(address)) scale.prog_eqp = address;
    }
    linea.dato = QString::number(scale.numero_eqp);
    return guardado(GuardarEquipo(scale));
}

bool deleteScale(LineaEntrada& linea) {
    const int scale = numero(linea.texto, {5, 2});
    const bool stored = guardado(BorrarEquipo(scale));
    // Set only after the outcome is known: a failed deletion shows no number.
    linea.dato = stored ? QString::number(scale) : QString();
    return stored;
}

// Shared by saveSeller and giveKey, which must read the same columns of the same line.
constexpr Campo sellersCode{5, 4}, sellersKey{9, 4};

// The department field has two digits but the first must be 0, so 0 to 9 pass. A key in the line
// wins; 0000 leaves the one stored for that number.
bool saveSeller(LineaEntrada& linea) {
    constexpr int longestWithoutPicture = 45;
    if (texto(linea.texto, {3, 1}) != u'0') throw LineaErronea("departamento");
    const int code = entero(linea.texto, sellersCode), key = entero(linea.texto, sellersKey);
    const QString name = texto(linea.texto, {13, 30});
    VendedorLeido seller = LeerVendedor(code).value_or(VendedorLeido());
    // Must be taken before the record may be emptied below: the key belongs to the number and
    // stays with it even when the name changes. A seller without a department has none to keep.
    const int ownKey = seller.dpto == 0 ? 0 : seller.tec_vend;
    if (trimBlanks(seller.nombre) != trimBlanks(name)) seller = {};  // the number is somebody else's now
    if (seller.dpto == 0) seller.visible = true;                     // nobody has placed her yet
    seller.ident_vend = code;
    seller.dpto = entero(linea.texto, {3, 2});
    seller.tec_vend = key != 0 ? key : ownKey;
    seller.nombre = name;
    if (linea.texto.size() > longestWithoutPicture) seller.imagen = recortado(linea.texto, {43});
    return guardado(GuardarVendedor(seller, seller.imagen));
}

// Not before all others have theirs.
bool giveKey(LineaEntrada& linea) {
    linea.dato = QString();
    // Asks for a key only if the line itself gave 0000.
    if (numero(linea.texto, sellersKey) == 0) DarTeclaLibre(linea.tienda, numero(linea.texto, sellersCode));
    return true;
}

bool deleteSeller(LineaEntrada& linea) {
    constexpr int lineWithLongNumber = 44;
    // The line's length tells the width of the number: with 44 characters it takes six digits from
    // position 5, otherwise four.
    const int width = linea.texto.size() == lineWithLongNumber ? 6 : 4;
    RegVendedor seller;
    seller.ident_vend = entero(linea.texto, {5, width}, 999999);
    return guardado(BorrarVendedor(seller));
}

bool saveCustomer(LineaEntrada& linea) {
    linea.dato = {};
    // Called for its check alone; the value isn't used, and a field that fails it throws before
    // anything is stored.
    entero(linea.texto, {3, 5}, 99999);  // any text with a digit would be a customer
    storeCustomer(linea.tienda, linea.texto.mid(2));
    return true;
}

// The third character decides whose formats these are: 0 means a counter, anything else a scale.
// The reference picks the member that receives the number, and the other keeps its initial value.
RegCodBar formatsOwner(const QString& linea) {
    RegCodBar formats;
    int& owner = texto(linea, {3, 1}) == u'0' ? formats.codi_ident : formats.numero_eqp;
    owner = entero(linea, {4, 2});
    return formats;
}

// Ten formats are always filled. A line of 125 characters, 5 and ten times 12, has them all; any
// other has five, which serve for both sets. For i = 7 the long line is read at 90, a shorter one
// at 30, where its third format starts.
bool saveFormats(LineaEntrada& linea) {
    constexpr int lineWithBothSets = 125, setSize = 5, width = 12;
    RegCodBar formats = formatsOwner(linea.texto);
    const bool bothSets = linea.texto.size() == lineWithBothSets;
    for (int i = 0; i < 2 * setSize; ++i) {
        const int field = bothSets ? i : i % setSize;
        formats.formatos[i] = texto(linea.texto, {6 + field * width, width});
        if (Marcas.ModoSilvor || Marcas.TiqueUnico) formats.formatos[i].replace(u'T', u'B');
    }
    return guardado(GuardarCodigosBarras(formats));
}

// Nothing is removed: a record that has only its owner is saved over the formats, which leaves
// them as RegCodBar starts them.
bool deleteFormats(LineaEntrada& linea) {
    RegCodBar formats = formatsOwner(linea.texto);
    return guardado(GuardarCodigosBarras(formats));
}

// Action 0 puts the article on the key, any other takes it off.
bool placeOnKey(LineaEntrada& linea) {
    RegTecla key;
    // The fields end at position 17, the one length ClasificarLinea accepts for this kind.
    key.mostrador = numero(linea.texto, {4, 2});
    key.codi_tec = numero(linea.texto, {6, 3});
    key.codigo = numero(linea.texto, {9, 6});
    key.tabla = numero(linea.texto, {15, 3});
    return guardado(AsignarPosicionArticulo(key, linea.texto[1] != u'0'));
}

}  // namespace

// clang-format off
const Procesador ImportarGlobalDatSecciones{ListasGlobalDat::Secciones, LetraPropia, {
    {"1", "  - Sec. ", "  - Sec. ", deleteCounter},
    {"0", "  + Sec. ", "  + Sec. ", saveCounter}}};
const Procesador ImportarGlobalDatEquipos{ListasGlobalDat::Equipos, LetraPropia, {
    {"1", "  - Eqp. ", "  - Eqp. ", deleteScale},
    {"0", "  + Eqp. ", "  + Eqp. ", saveScale}}};
// Lines with action 0 go through two steps. Saving must stand before giveKey, since a key is known
// to be free only when the sellers whose lines name one have been stored.
const Procesador ImportarGlobalDatVendedores{ListasGlobalDat::Vendedores, '3', {
    {"1", "  - Vnd. ", "  - Vnd. ", deleteSeller},
    {"0", "  + Vnd. ", "  + Vnd. ", saveSeller},
    {"0", "", "", giveKey}}};
const Procesador ImportarGlobalDatClientes{ListasGlobalDat::Clientes, SinLetra, {{"", "", "", saveCustomer}}};
const Procesador ImportarGlobalDatCodBar{ListasGlobalDat::CodBar, '7', {
    {"1", "  - CB. ", "  - CB. ", deleteFormats},
    {"0", "  + CB. ", "  + CB. ", saveFormats}}};
const Procesador ImportarGlobalDatTeclas{ListasGlobalDat::Posiciones, LetraPropia, {
    {"", "  + Tec. ", "  + Tec. ", placeOnKey}}};
// clang-format on
