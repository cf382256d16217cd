#include "scale/send/puestos.h"

#include "core/shop/tienda.h"
#include "scale/link/conexion.h"
#include "scale/send/departamentos.h"
#include "scale/send/tablabalanza.h"

namespace {

// To a key, the best first: who has it and belongs there, who was given the counter, who only has it.
enum Derecho { EnCasa, Dada, DeVisita };

Values suya(Recordset& vendedor, const Value& mostrador) {
    return {mostrador, vendedor["dpto"], vendedor["tec_vend"]};
}

}  // namespace

Puestos::Puestos(const Database& tienda, const Teclas& teclas, bool soloCambios)
    : venden(MostradoresQueVenden(tienda)), mostradores(MostradoresBalanza()) {
    // Of a seller's rows the last one counts.
    for (Recordset& vendedor :
         tienda.query("select *,max(rowid) from vendedor where borrado=0 group by ident_vend")) {
        const qint64 codigo = vendedor["ident_vend"].whole();
        const auto ocupar = [&](const Values& tecla, Derecho derecho) {
            const std::pair<int, qint64> suyo{derecho, codigo};
            const QString clave = textoDeClave(tecla);
            ocupadas[clave] = std::min(ocupadas.value(clave, suyo), suyo);
        };
        const int dado = int(vendedor["secc_maqui"].whole());
        const bool tieneSuyo = mostradores.contains(dado);
        if (tieneSuyo && vendedor["visible"].isTrue()) atendidos += dado;
        if (tieneSuyo) ocupar(suya(vendedor, dado), Dada);
        // A send of changes leaves him his other keys.
        const bool queda = soloCambios && vendedor["tran_vend"].text() == Enviado;
        for (const Values& tecla : teclas.value(codigo))
            if (queda || tecla == suya(vendedor, tecla[0]))
                ocupar(tecla, tieneSuyo && tecla[0] != dado ? DeVisita : EnCasa);
    }
}

QList<int> Puestos::de(Recordset& vendedor) const {
    const int dado = int(vendedor["secc_maqui"].whole());
    QList<int> puestos = venden.value(int(vendedor["dpto"].whole()));
    if (!mostradores.contains(dado)) return puestos;
    if (libre(vendedor, dado)) puestos.removeIf([&](int uno) { return atendidos.contains(uno); });
    puestos.prepend(dado);
    return puestos;
}

bool Puestos::libre(Recordset& vendedor, int mostrador) const {
    const auto ocupada = ocupadas.constFind(textoDeClave(suya(vendedor, mostrador)));
    return ocupada == ocupadas.cend() || ocupada->second == vendedor["ident_vend"].whole();
}

void Puestos::ocupar(const Values& tecla, qint64 vendedor) {
    ocupadas[textoDeClave(tecla)] = {EnCasa, vendedor};
}
