#include "admin/settings/servidora.h"

#include <algorithm>

#include "core/shop/tienda.h"
#include "core/texts/textos.h"
#include "database/master/mostradores.h"
#include "database/upgrade/formato.h"
#include "langqn/txt/settings.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/failure.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

// A file, so that the counter outlives a run that ends before its database is made.
QString SeccionServidoraPendiente() { return folderOf(Rutas.RutaParametros) + "/seccion.pendiente"; }

const char* const scaleRow = "select * from gen_sam where tipo='scale'";
constexpr const char* textColumns[] = {"txt01", "txt02", "txt03", "txt04", "txt05",
                                       "txt06", "txt07", "txt08", "txt09", "txt10"};

bool hasShop() { return isPlainFile(Rutas.RutaBaseDatos); }

int lowestSection(const Database& shop) {
    const Value lowest = shop.value("select min(secc_maqui) from seccion");
    return lowest.isNull() ? 1 : int(lowest.whole());
}

bool isUnchanged(const Database& shop, int section, const QString& shown) {
    // Whoever could not be shown the number and types the right one has changed nothing either.
    const int before = shown.isEmpty() ? lowestSection(shop) : leadingWhole(shown);
    return section == before &&
           !shop.value("select 1 from seccion where borrado=0 and secc_maqui=?", {section}).isNull();
}

// Of a stored counter only the section is given here. The name of a new one is nobody's, so it waits for no
// send: the scale may have a better one.
void storeCounter(RegSeccion& counter) {
    const auto stored = LeerMostrador(counter.codi_ident);
    const int before = lowestSection(Tienda());
    if (stored) {
        counter = *stored;
        counter.secc_maqui = counter.codi_ident;
    }
    const ResultadoMostrador result = GuardarMostrador(counter);
    if (result != ResultadoMostrador::Nuevo && result != ResultadoMostrador::Cambiado)
        throw Failure(LeerTextoIdioma(Txt::MostradorNoGuardado));
    if (stored) return;
    Tienda().execute("update seccion set tran_sec=? where codi_ident=?", {Enviado, counter.codi_ident});
    // What lay on the counter that had the other number moves along. One that sells already is a second one,
    // and only its articles belong to it.
    const bool sells =
        !Tienda().value("select 1 from articulo where secc_maqui=?", {counter.codi_ident}).isNull();
    for (const auto& [table, flag] :
         {std::pair{"articulo", "tran_plu"}, {"teclas", "tran_tec"}, {"equipos", "tran_eqp"}})
        Tienda().execute(u"update %1 set codi_ident=?1,secc_maqui=?1,%2=?2 where secc_maqui=?3"_qs.arg(
                             QLatin1String(table), QLatin1String(flag)),
                         {counter.codi_ident, PorEnviar, sells ? counter.codi_ident : before});
}

void storeTexts(const Database& shop, const Servidora& server, int section) {
    Columns columns{
        {"tipo", "scale"}, {"destino", section}, {"numero", section}, {"redlocal", false}, {"baja", false}};
    for (int i = 0; const QString& text : server.textos)
        columns.push_back({textColumns[i++], trimBlanks(text)});
    Recordset found = shop.query(scaleRow);
    storeRow(found, columns);
}

}  // namespace

Servidora LeerServidora() {
    if (!hasShop()) return {"1"};
    if (!Tienda().hasTable("gen_sam")) CambiarFormatoBase();
    const Database shop = Tienda();
    Servidora server{QString::number(lowestSection(shop))};
    Recordset row = shop.query(scaleRow);
    if (row.eof()) return server;
    for (int i = 0; QString & text : server.textos) text = trimBlanks(row[textColumns[i++]].text());
    return server;
}

bool AdmiteServidora(const Servidora& servidora, const QString& seccionLeida) {
    const int section = leadingWhole(servidora.seccion);
    return !hasShop() || isUnchanged(Tienda(), section, seccionLeida) || AdmiteMostrador(section);
}

void GuardarServidora(const Servidora& servidora, const QString& seccionLeida,
                      const std::function<void()>& junto) {
    RegSeccion counter = MostradorSinNombrar(servidora.seccion);
    if (!hasShop()) {
        replaceTextLines(SeccionServidoraPendiente(), {servidora.seccion});
        return junto();
    }
    const Database shop = Tienda();
    const bool sameCounter = isUnchanged(shop, counter.secc_maqui, seccionLeida);
    const bool hasTexts =
        std::ranges::any_of(servidora.textos, [](const QString& text) { return !isBlank(text); });
    if (sameCounter && !hasTexts) return junto();
    storeTogether(shop, [&](const Database&) {
        if (!sameCounter) storeCounter(counter);
        if (hasTexts) storeTexts(shop, servidora, counter.secc_maqui);
        junto();
    });
}

void GuardarPrimerMostrador() {
    if (!hasShop()) return;
    const QString pending = SeccionServidoraPendiente();
    if (NumerosMostradores().isEmpty()) {
        RegSeccion counter = MostradorSinNombrar("1");
        if (isPlainFile(pending)) {
            counter = MostradorSinNombrar(readTextLines(pending).value(0));
            storeCounter(counter);
        } else {
            counter.codi_ident = 0;  // what the shop has stays where it is, and nothing waits for a send
            GuardarMostrador(counter);
            Tienda().execute("update seccion set tran_sec=? where borrado=0", {Enviado});
        }
    }
    removeFile(pending);
}

bool VariasSeccionesKD40() {
    const char* const sql =
        "select count(distinct secc_maqui) from seccion where enviardatos='KD40' and borrado=0";
    return hasShop() && Tienda().value(sql).whole() > 1;
}
