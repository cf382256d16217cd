#include "scale/send/puestos.h"

#include "core/shop/tienda.h"
#include "scale/link/conexion.h"
#include "scale/send/departamentos.h"
#include "scale/send/tablabalanza.h"

namespace {

struct Vendedor {
    qint64 codigo = 0;
    Puesto puesto;
    int dado = 0;        // the counter that a scale or an import has given him
    bool espera = true;  // for this send
    bool visible = true;
    QList<int> quiere;  // counters, the given one first
    QList<int> tiene;   // where he has this very key
};
using Colegas = std::vector<Vendedor>;

// Where nobody sells the articles of a department, it may lie on a counter of the scale all the same.
QHash<qint64, int> mostradoresDeDepartamentos() {
    QHash<qint64, int> mostradores;
    for (const auto fila :
         ConexionBalanza.query("select code,min(counter) from mbd.departments where counter in"
                               " (select code from mbd.counters) group by code"))
        mostradores[fila[0].whole()] = int(fila[1].whole());
    return mostradores;
}

// Of a seller's rows the last one that waits counts, or else the one that the scale has.
QMap<qint64, Vendedor> leerVendedores(const Database& tienda, const Teclas& teclas) {
    QMap<qint64, Vendedor> vendedores;
    QHash<qint64, int> mejores;
    for (Recordset& fila :
         tienda.query("select rowid as fila,* from vendedor where borrado=0 order by rowid")) {
        Vendedor uno{.codigo = fila["ident_vend"].whole(),
                     .puesto = {fila["fila"].whole(), fila["dpto"].whole(), fila["tec_vend"].whole(), {}},
                     .dado = int(fila["secc_maqui"].whole()),
                     .espera = fila["tran_vend"].text() != Enviado,
                     .visible = fila["visible"].isTrue()};
        for (const Values& tecla : teclas.value(uno.codigo)) {
            if (tecla[1] != uno.puesto.dpto) continue;
            uno.quiere += int(tecla[0].whole());
            if (tecla[2] == uno.puesto.tecla) uno.tiene += int(tecla[0].whole());
        }
        const int orden = uno.espera ? 2 : uno.tiene.isEmpty() ? 0 : 1;
        if (orden < mejores.value(uno.codigo)) continue;
        mejores[uno.codigo] = orden;
        vendedores[uno.codigo] = uno;
    }
    return vendedores;
}

// Shares the counters out among those with the same key.
void repartir(Colegas& colegas) {
    QMap<int, Vendedor*> de;
    const auto puestoAhora = [](const Vendedor& uno, int mostrador) {
        return uno.espera && uno.dado == mostrador;
    };
    const auto derecho = [&](const Vendedor& uno, int mostrador) {
        return std::tuple(uno.visible, puestoAhora(uno, mostrador), uno.tiene.contains(mostrador),
                          uno.dado == mostrador);
    };
    for (Vendedor& uno : colegas)
        for (const int mostrador : uno.quiere)
            if (Vendedor*& otro = de[mostrador]; !otro || derecho(uno, mostrador) > derecho(*otro, mostrador))
                otro = &uno;

    // Who has none gets one from a colleague with several, or takes his only one if he is the last who was
    // changed. Who is hidden can't sell, and keeps what the others leave.
    for (Vendedor& uno : colegas) {
        if (std::ranges::count(de, &uno) > 0) continue;
        const auto sobra = [&](int mostrador) {
            return uno.visible >= de[mostrador]->visible && de[mostrador]->dado != mostrador &&
                   std::ranges::count(de, de[mostrador]) > 1;
        };
        const auto cede = [&](int mostrador) {
            return uno.visible >= de[mostrador]->visible && uno.espera &&
                   !puestoAhora(*de[mostrador], mostrador);
        };
        auto suyo = std::ranges::find_if(uno.quiere, sobra);
        if (suyo == uno.quiere.end()) suyo = std::ranges::find_if(uno.quiere, cede);
        if (suyo != uno.quiere.end()) de[*suyo] = &uno;
    }
    for (const auto& [mostrador, uno] : de.asKeyValueRange()) uno->puesto.mostradores += mostrador;
}

}  // namespace

QHash<qint64, Puesto> RepartirPuestos(const Database& tienda, const Teclas& teclas) {
    const QMap<int, QList<int>> venden = MostradoresQueVenden(tienda);
    const QList<int> deBalanza = MostradoresBalanza();
    const QHash<qint64, int> deDepartamento = mostradoresDeDepartamentos();
    // From here on nothing waits for the scale, so nobody can change a seller before the send notes him down.
    QHash<QString, Colegas> porTecla;
    for (Vendedor uno : leerVendedores(tienda, teclas)) {
        uno.quiere.removeIf([&](int suyo) { return !deBalanza.isEmpty() && !deBalanza.contains(suyo); });
        if (deBalanza.contains(uno.dado)) uno.quiere.prepend(uno.dado);
        uno.quiere += venden.value(int(uno.puesto.dpto.whole()));
        if (uno.quiere.isEmpty())
            uno.quiere += deDepartamento.value(uno.puesto.dpto.whole(), deBalanza.value(0, 1));
        porTecla[textoDeClave({uno.puesto.dpto, uno.puesto.tecla})].push_back(uno);
    }
    QHash<qint64, Puesto> puestos;
    for (Colegas& colegas : porTecla) {
        repartir(colegas);
        for (const Vendedor& uno : colegas) puestos[uno.codigo] = uno.puesto;
    }
    return puestos;
}
