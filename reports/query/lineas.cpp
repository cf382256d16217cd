/*
 * Fetches the lines of tickets already listed by joining a small table of their keys to the table
 * of lines. Both entry points use `leer`, which answers with one list per ticket in the order
 * asked, empty where nothing matches. A long list goes in groups, and each is handed to the
 * visitor before the next is read.
 */
#include "reports/query/lineas.h"

#include "database/archive/consultada.h"
#include "platform/data/scan.h"
#include "platform/pump/pump.h"
#include "platform/text/numbers.h"
#include "reports/query/filtro.h"

namespace {

// Eight values are bound for each ticket, so a full group binds 2000 in one statement.
constexpr size_t tiquetsPorLectura = 250;

std::vector<LineasTiquet> leer(const Database& base, const std::vector<const Tiquet*>& tiquets) {
    QStringList huecos;
    Values claves;
    for (int puesto = 0; const Tiquet* t : tiquets) {
        huecos += u"(?,?,?,?,?,?,?,?)"_qs;
        claves += {puesto++, t->nume, t->fecha, t->hora, t->seccion, t->balanza, t->vended, t->typtic};
    }
    // `cross join` makes SQLite start from the keys. `ifnull` gives a line's missing fields the ""
    // or 0 that a `Tiquet` has for them; a plain null would equal no key.
    const QString sql =
        u"with c(puesto,nume,fecha,hora,seccion,balanza,vended,typtic) as (values %1) "
        "select puesto,stpetic,numlin,code,plu,item,price,weight,units,amount,porcentaje,iva,lincan "
        "from c cross join tickets%2 l on l.nume=c.nume and l.date=c.fecha and ifnull(hour,'')=hora "
        "and ifnull(secc,'')=seccion and ifnull(numbal,0)=balanza and ifnull(vendor,'')=vended "
        "and ifnull(l.typtic,'')=c.typtic"_qs.arg(huecos.join(u','), SufijoTabla(base));

    std::vector<LineasTiquet> lineas(tiquets.size());
    for (const Values& f : Scan(base, sql, claves)) {
        const auto puesto = size_t(f[0].whole());
        if (EstaMarcado(f[1].whole()) != tiquets[puesto]->marcado) continue;
        lineas[puesto].push_back({f[2].text(), f[3].text(), f[4].text(), f[5].text(), f[6].number(),
                                  f[7].number(), f[8].number(), f[9].number(), f[10].number(),
                                  int(f[11].whole()), f[12].isTrue()});
    }
    for (LineasTiquet& propias : lineas)
        std::ranges::stable_sort(propias, {}, [](const LineaTiquet& l) { return leadingNumber(l.numlin); });
    return lineas;
}

}  // namespace

LineasTiquet LeerLineas(const Tiquet& tiquet) {
    return leer(Database::open(BaseConsultada()), {&tiquet}).front();
}

// The list must not change until this returns: events run between groups while iterators into it
// are held.
void RecorrerConLineas(const Tiquets& tiquets,
                       const std::function<void(const Tiquet&, const LineasTiquet&)>& visitar) {
    if (tiquets.empty()) return;
    const Database base = Database::open(BaseConsultada());
    PumpClock reloj;
    for (auto siguiente = tiquets.begin(); siguiente != tiquets.end(); reloj.step()) {
        std::vector<const Tiquet*> grupo;
        while (siguiente != tiquets.end() && grupo.size() < tiquetsPorLectura)
            grupo.push_back(siguiente++->get());
        const std::vector<LineasTiquet> lineas = leer(base, grupo);
        for (size_t i = 0; i < grupo.size(); ++i) visitar(*grupo[i], lineas[i]);
    }
}
