#include "scale/send/teclasvendedores.h"

#include "core/shop/tienda.h"
#include "scale/link/conexion.h"
#include "scale/send/tablabalanza.h"

namespace {

// Who has more of it gets the key. A file that comes each night makes all wait: then whoever has it keeps it.
struct Derecho {
    bool visible = false, noPuestaEnOtro = false, espera = false, laTiene = false, tieneOtraIgual = false;
    auto operator<=>(const Derecho&) const = default;
};

struct Duena {
    qint64 codigo;
    Values tecla;
    Derecho derecho;
};

}  // namespace

Teclas RepartirTeclas(const Database& tienda, const Teclas& hay, const DeDepartamentos& deDepartamentos,
                      bool soloCambios) {
    const QList<int> deBalanza = MostradoresBalanza();
    // From here on nothing waits for the scale, so nobody can change a seller before the send notes her down.
    QMap<QString, Duena> duenas;
    const auto pedir = [&](const Duena& una) {
        const auto otra = duenas.constFind(textoDeClave(una.tecla));
        if (otra == duenas.cend() || una.derecho > otra->derecho) duenas[textoDeClave(una.tecla)] = una;
    };
    for (Recordset& fila : tienda.query("select * from vendedor where borrado=0 and dpto<>0")) {
        const qint64 codigo = fila["ident_vend"].whole();
        const Value dpto = fila["dpto"].whole(), numero = fila["tec_vend"].whole();
        const int puesta = int(fila["secc_maqui"].whole());
        QList<int> mostradores = deDepartamentos.value(int(dpto.whole()), {deBalanza.value(0, 1)});
        QList<Values> deOtros;
        bool esNueva = true, igual = false;
        for (const Values& suya : hay.values(codigo)) {
            if (suya[1] != dpto) {
                deOtros += suya;
                continue;
            }
            esNueva = false;
            igual = igual || suya[2] == numero;
            const int mostrador = int(suya[0].whole());
            if (deBalanza.contains(mostrador) && !mostradores.contains(mostrador)) mostradores += mostrador;
        }
        for (const int mostrador : mostradores) {
            const Values tecla{mostrador, dpto, numero};
            pedir({codigo,
                   tecla,
                   {.visible = fila["visible"].isTrue(),
                    .noPuestaEnOtro = puesta == 0 || puesta == mostrador,
                    .espera = fila["tran_vend"].text() != Enviado,
                    .laTiene = hay.contains(codigo, tecla),
                    .tieneOtraIgual = igual}});
        }
        // A scale may know her in other departments, too. That lasts until a full send, or until she moves.
        if (soloCambios && !esNueva)
            for (const Values& suya : deOtros) pedir({codigo, suya, {}});
    }
    Teclas teclas;
    for (const Duena& una : duenas) teclas.insert(una.codigo, una.tecla);
    return teclas;
}
