/*
 * Decides from a line's first two characters and its length where it goes, and keeps the record of
 * those refused. ClasificarLinea looks the kind up in a fixed table, and the program's marks may
 * then still change the answer. Refused lines are collected in a file beside the program, which
 * can be emptied, extended and read back. The log window is reached through PuertasIntercambio and
 * left alone when the program runs in the background.
 */
#include "interchange/exchange/formato.h"

#include <algorithm>
#include <vector>

#include "core/log/log.h"
#include "core/state/estado.h"
#include "platform/doors/unattended.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

namespace {

using L = ListasGlobalDat;

struct Kind {
    char16_t letter;
    ClaseLinea where;
    std::vector<int> lengths = {};  // of the whole line; none: any
    // A shorter line is refused as Desconocida, whatever the list of lengths says.
    int least = 0;
    // When false, the second character is already data and may be anything.
    bool hasAction = true;
};

constexpr ClaseLinea list(int number) { return {DestinoLinea::Lista, number}; }

// Built once, at the first call. The search takes the first row with the letter, so a letter must
// not appear twice; several letters may share a list, as G and H do.
const std::vector<Kind>& kinds() {
    // clang-format off
    static const std::vector<Kind> kinds = {
        {u'0', list(L::Secciones), {35, 10}},
        {u'4', list(L::Equipos), {23, 6}},
        {u'G', list(L::Vendedores)},
        {u'H', list(L::Vendedores)},
        {u'5', list(L::Articulos), {61, 62, 87, 88, 92, 93, 147}},
        {u'@', list(L::Posiciones), {17}},
        {u'W', list(L::Ean)},
        {u'Z', list(L::Textos), {}, 0, false},
        {u'=', list(L::Textos), {}, 0, false},
        {u'Y', list(L::Textos), {}, 0, false},
        {u'M', list(L::Textos), {}, 0, false},
        {u'O', list(L::Textos), {}, 0, false},
        {u'U', list(L::Imagenes), {}, 0, false},
        {u'E', list(L::Etiquetas)},
        {u'T', list(L::Texto15), {}, 0, false},
        {u'P', list(L::Paises), {25}},
        {u'V', list(L::FichasVacuno), {160}},
        {u'X', list(L::Tarifas)},
        {u'I', list(L::Nutricion), {}, 8},
        {u'J', list(L::Vitaminas), {}, 8},
        {u'K', list(L::FichasArticulo)},
        {u'F', {DestinoLinea::Familia}, {}, 10},
        {u'2', {DestinoLinea::FamiliaAntigua}, {}, 41},
        {u'C', list(L::Clientes), {}, 0, false},
        {u'*', {DestinoLinea::Nada}, {}, 0, false},  // a comment
        {u';', {DestinoLinea::Nada}, {135, 136}},    // other systems write these two; nothing here uses them
        {u'<', {DestinoLinea::Nada}, {135, 136}},
    };
    // clang-format on
    return kinds;
}

bool isAction(QChar c) { return c == u'0' || c == u'1' || c == u'2'; }

// Marker files leave out what the shop keeps by itself.
ClaseLinea asMarked(const ClaseLinea& where) {
    // Kinds without a list have -1 here and match neither. The two marks differ in effect:
    // counters and scales are refused and leave a trace, families are dropped silently.
    const bool structure = where.lista == L::Secciones || where.lista == L::Equipos;
    if (structure && Marcas.ModoUpper) return {DestinoLinea::Desconocida};
    if (where.destino == DestinoLinea::Familia && Marcas.NoImportarFamilias) return {DestinoLinea::Nada};
    return where;
}

QString refusedPath() { return besideProgram("globalvektano.dat"); }

}  // namespace

// The order of the tests matters. Size comes before the second character is read, and the action
// before the kind: an unknown "Q9" is SinAccion, "Q0" is Desconocida. An article line "510" has a
// valid action but none of the listed lengths, so it is Desconocida too.
ClaseLinea ClasificarLinea(const QString& linea) {
    if (isBlank(linea)) return {DestinoLinea::Nada};
    if (linea.size() < 2) return {DestinoLinea::SinAccion};
    const auto kind = std::find_if(kinds().begin(), kinds().end(),
                                   [&](const Kind& kind) { return kind.letter == linea[0].unicode(); });
    const bool known = kind != kinds().end();
    if (!(known && !kind->hasAction) && !isAction(linea[1])) return {DestinoLinea::SinAccion};
    if (!known || linea.size() < kind->least) return {DestinoLinea::Desconocida};
    const std::vector<int>& lengths = kind->lengths;
    if (!lengths.empty() && std::find(lengths.begin(), lengths.end(), linea.size()) == lengths.end())
        return {DestinoLinea::Desconocida};
    return asMarked(kind->where);
}

void VaciarRechazos() { replaceText(refusedPath(), {}); }
QStringList LeerRechazos() { return readTextLines(refusedPath()); }
void AnotarRechazo(const QString& texto) { appendTextLine(refusedPath(), texto); }

// The file gets the bare line and only the log the reason, since SoloRechazosDeBajas compares the
// file's lines with exported ones.
void RechazarLinea(const QString& texto, const QString& motivo) {
    AnotarRechazo(texto);
    EscribirLog("GLOBAL.DAT NOK --> " + texto + (motivo.isEmpty() ? QString() : QString(" : " + motivo)));
}

void MostrarLinea(const QString& texto) {
    if (attendance() != Attendance::Background) PuertasIntercambio.dato(texto);
}

VentanaGlobalDat::VentanaGlobalDat(const QString& titulo) {
    if (attendance() != Attendance::Background) PuertasIntercambio.MostrarVentana(titulo);
}
// Asks the same question as the constructor, so a window that was never shown isn't closed either.
VentanaGlobalDat::~VentanaGlobalDat() {
    if (attendance() != Attendance::Background) PuertasIntercambio.CerrarVentana();
}
