#include "database/master/equipos.h"

#include <QRegularExpression>

#include "core/shop/tienda.h"
#include "core/state/parametros.h"

namespace {

const char* const liveScale = "select * from equipos where numero_eqp=? and borrado=0";

// What stands for a missing address: none was given; the older lines have none of their own.
const QString emptyMask = "___.___.___.___";
const QString olderLineAddress = "999.999.999.999";
constexpr int firstOlderModel = 100;

}  // namespace

bool ValidarMascaraIp(const QString& texto) {
    static const QRegularExpression groups("\\A([0-9]{1,3}\\.){0,3}[0-9]{0,3}\\z");
    if (!groups.match(texto).hasMatch()) return false;
    for (const QString& group : texto.split(u'.'))
        if (group.toInt() > 255) return false;
    return true;
}

ResultadoEquipo GuardarEquipo(RegEquipo& equipo) {
    if (equipo.prog_eqp.isEmpty()) equipo.prog_eqp = emptyMask;
    if (equipo.numero_eqp < 1 || equipo.numero_eqp > 60) return ResultadoEquipo::NumeroMalo;
    const bool olderLine = equipo.modelo >= firstOlderModel;
    if (Parametros.WeyloPorEthernet && !(olderLine && equipo.prog_eqp == emptyMask) &&
        !ValidarMascaraIp(equipo.prog_eqp))
        return ResultadoEquipo::DireccionMala;

    return storeTogetherOr(ResultadoEquipo::Bloqueado, [&](const Database& shop) {
        Recordset counter =
            shop.query("select * from seccion where codi_ident=? and borrado=0", {equipo.codi_ident});
        if (counter.eof()) return ResultadoEquipo::SinMostrador;
        Recordset found = shop.query(liveScale, {equipo.numero_eqp});
        if (!found.eof() && found["codi_ident"].whole() != equipo.codi_ident)
            return ResultadoEquipo::DeOtroMostrador;

        Columns columns{
            {"numero_eqp", equipo.numero_eqp},
            {"descripcio", equipo.descripcio},
            {"codi_ident", equipo.codi_ident},
            {"secc_maqui", counter["secc_maqui"]},
            {"modelo", olderLine || equipo.modelo == 1 ? equipo.modelo : 0},
            {"prog_eqp", olderLine ? olderLineAddress : equipo.prog_eqp},
            {"wr482", equipo.wr482},
        };
        if (!found.eof()) columns.append(ColumnValue{"tran_eqp", ""});
        return storeRow(found, columns) ? ResultadoEquipo::Nuevo : ResultadoEquipo::Cambiado;
    });
}

ResultadoEquipo BorrarEquipo(int numero) {
    return storeTogetherOr(ResultadoEquipo::Bloqueado, [&](const Database& shop) {
        Recordset found = shop.query(liveScale, {numero});
        if (found.eof()) return ResultadoEquipo::NoExiste;
        found.remove();
        return ResultadoEquipo::Borrado;
    });
}
