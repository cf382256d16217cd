#include "scale/send/puestos.h"

#include "core/shop/tienda.h"
#include "scale/link/conexion.h"
#include "scale/send/departamentos.h"
#include "scale/send/tablabalanza.h"

Puestos::Puestos(const Database& tienda, const Teclas& teclas, bool soloCambios)
    : venden(MostradoresQueVenden(tienda)), mostradores(MostradoresBalanza()) {
    for (Recordset& vendedor : tienda.query("select * from vendedor where borrado=0")) {
        const QList<int> suyos = dados(vendedor);
        if (vendedor["visible"].isTrue())
            atendidos += suyos.isEmpty() ? venden.value(int(vendedor["dpto"].whole())) : suyos;
        if (soloCambios && vendedor["tran_vend"].text() == Enviado)
            for (const Values& tecla : teclas.value(vendedor["ident_vend"].whole()))
                ocupadas.insert(textoDeClave(tecla), vendedor["ident_vend"].whole());
    }
}

QList<int> Puestos::dados(Recordset& vendedor) const {
    const int mostrador = int(vendedor["secc_maqui"].whole());
    return mostradores.contains(mostrador) ? QList{mostrador} : QList<int>();
}

QList<int> Puestos::demas(Recordset& vendedor) const {
    const Value codigo = vendedor["ident_vend"], dpto = vendedor["dpto"], numero = vendedor["tec_vend"];
    const bool tieneSuyo = !dados(vendedor).isEmpty();
    QList<int> puestos = venden.value(int(dpto.whole()));
    puestos.removeIf([&](int uno) {
        return (tieneSuyo && atendidos.contains(uno)) ||
               ocupadas.value(textoDeClave({uno, dpto, numero}), codigo.whole()) != codigo.whole();
    });
    return puestos;
}
