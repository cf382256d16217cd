#include "scale/send/puestos.h"

#include "core/shop/tienda.h"
#include "scale/link/conexion.h"
#include "scale/send/departamentos.h"
#include "scale/send/tablabalanza.h"

Puestos::Puestos(const Database& tienda, const Teclas& teclas, bool soloCambios)
    : venden(MostradoresQueVenden(tienda)), mostradores(MostradoresBalanza()) {
    // Of a seller's rows the last one counts.
    for (Recordset& vendedor :
         tienda.query("select *,max(rowid) from vendedor where borrado=0 group by ident_vend")) {
        const Value codigo = vendedor["ident_vend"], dado = vendedor["secc_maqui"];
        const auto suya = [&](const Value& mostrador) {
            return Values{mostrador, vendedor["dpto"], vendedor["tec_vend"]};
        };
        const auto reclamar = [&](const Values& tecla, int orden) {
            const std::pair<int, qint64> suyo{orden, codigo.whole()};
            const QString clave = textoDeClave(tecla);
            ocupadas[clave] = std::min(ocupadas.value(clave, suyo), suyo);
        };
        reclamar(suya(dado), 1);
        // A send of changes leaves him his other keys.
        const bool queda = soloCambios && vendedor["tran_vend"].text() == Enviado;
        for (const Values& tecla : teclas.value(codigo.whole()))
            if (queda || tecla == suya(tecla[0])) reclamar(tecla, tecla[0] == dado ? 0 : 2);
    }
}

QList<int> Puestos::de(Recordset& vendedor) const {
    QList<int> puestos = venden.value(int(vendedor["dpto"].whole()));
    const int dado = int(vendedor["secc_maqui"].whole());
    if (mostradores.contains(dado)) puestos.prepend(dado);
    return puestos;
}

bool Puestos::libre(Recordset& vendedor, int mostrador) const {
    const auto ocupada =
        ocupadas.constFind(textoDeClave({mostrador, vendedor["dpto"], vendedor["tec_vend"]}));
    return ocupada == ocupadas.cend() || ocupada->second == vendedor["ident_vend"].whole();
}

void Puestos::ocupar(const Values& tecla, qint64 vendedor) { ocupadas[textoDeClave(tecla)] = {0, vendedor}; }
