/*
 * Reads, checks, stores and deletes the scales of the shop. A scale belongs to one counter and
 * takes its section from there, so storing one needs a live counter. Lookups go by scale number
 * among the live rows. Models from 100 on belong to the older lines, for which other rules on
 * model and address hold.
 */
#include "database/master/equipos.h"

#include <QRegularExpression>

#include "core/shop/tienda.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "database/master/numeros.h"
#include "langqn/txt/settings.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/link/ping.h"

namespace {

const char* const liveScale = "select * from equipos where numero_eqp=? and borrado=0";

// The older lines have no address of their own.
const QString olderLineAddress = "999.999.999.999";
constexpr int firstOlderModel = 100;

// The values are listed by position, so their order must follow the fields of EquipoLeido and of
// the RegEquipo within it.
EquipoLeido scaleIn(Recordset& row) {
    return {{int(row["numero_eqp"].whole()), int(row["codi_ident"].whole()), row["descripcio"].text(),
             row["prog_eqp"].text(), int(row["modelo"].whole()), row["wr482"].isTrue()},
            int(row["secc_maqui"].whole())};
}

}  // namespace

QList<EquipoLeido> EquiposDeMostrador(int mostrador) {
    QList<EquipoLeido> scales;
    for (Recordset& row :
         Tienda().query("select * from equipos where codi_ident=? and borrado=0 order by rowid", {mostrador}))
        scales.append(scaleIn(row));
    return scales;
}

std::optional<EquipoLeido> LeerEquipo(int numero) {
    Recordset row = Tienda().query(liveScale, {numero});
    return row.eof() ? std::nullopt : std::optional(scaleIn(row));
}

std::optional<int> NumeroBalanzaServidora() {
    // Model 1 is the serving scale. If there are several, the first one that the query gives is
    // taken.
    const QList<int> servers = numbersOf("select numero_eqp from equipos where modelo=1 and borrado=0");
    return servers.isEmpty() ? std::nullopt : std::optional(servers.first());
}

bool ValidarMascaraIp(const QString& texto) {
    static const QRegularExpression groups("\\A([0-9]{1,3}\\.){0,3}[0-9]{0,3}\\z");
    if (!groups.match(texto).hasMatch()) return false;
    for (const QString& group : texto.split(u'.'))
        if (group.toInt() > 255) return false;
    return true;
}

ResultadoEquipo GuardarEquipo(RegEquipo& equipo) {
    // This changes the caller's struct, so the caller sees the address that was filled in.
    if (equipo.prog_eqp.isEmpty()) equipo.prog_eqp = SinDireccion;
    if (equipo.numero_eqp < 1 || equipo.numero_eqp > 60) return ResultadoEquipo::NumeroMalo;
    const bool olderLine = equipo.modelo >= firstOlderModel;
    // The address matters just when the scales are reached by Ethernet. An older scale may then go
    // without one, but an address that was entered for it is checked all the same.
    if (Parametros.WeyloPorEthernet && !(olderLine && equipo.prog_eqp == SinDireccion) &&
        !ValidarMascaraIp(equipo.prog_eqp))
        return ResultadoEquipo::DireccionMala;

    return storeTogetherOr(ResultadoEquipo::Bloqueado, [&](const Database& shop) {
        Recordset counter =
            shop.query("select * from seccion where codi_ident=? and borrado=0", {equipo.codi_ident});
        if (counter.eof()) return ResultadoEquipo::SinMostrador;
        Recordset found = shop.query(liveScale, {equipo.numero_eqp});
        // A number belongs to one live scale in the whole shop, so storing can't move a scale to
        // another counter.
        if (!found.eof() && found["codi_ident"].whole() != equipo.codi_ident)
            return ResultadoEquipo::DeOtroMostrador;

        // A model other than 1 and below 100 is stored as 0: 7 becomes 0, while 1 and 120 stay. An
        // older scale gets the fixed address in its row whatever was entered; the struct keeps the
        // entered one.
        Columns columns{
            {"numero_eqp", equipo.numero_eqp},
            {"descripcio", equipo.descripcio},
            {"codi_ident", equipo.codi_ident},
            {"secc_maqui", counter["secc_maqui"]},
            {"modelo", olderLine || equipo.modelo == 1 ? equipo.modelo : 0},
            {"prog_eqp", olderLine ? olderLineAddress : equipo.prog_eqp},
            {"wr482", equipo.wr482},
        };
        // Just a row that was there already is marked here; a new one is added without setting
        // tran_eqp.
        if (!found.eof()) columns.append(ColumnValue{"tran_eqp", NoEnviado});
        return storeRow(found, columns) ? ResultadoEquipo::Nuevo : ResultadoEquipo::Cambiado;
    });
}

void AvisarDireccionCambiada(const QString& antes, const QString& ahora) {
    if (plainAddress(ahora) == plainAddress(antes) || !isPlainFile(Rutas.RutaBaseDatos)) return;
    // A new shop first takes over what its scale has: without sellers of its own it would delete them there.
    if (Tienda()
            .value("select 1 from articulo,vendedor where articulo.borrado=0 and vendedor.borrado=0")
            .isNull())
        return;
    showMessage(LeerTextoIdioma(Txt::DireccionCambiada).arg(LeerTextoIdioma(Txt::TituloEnvioBaseMaestra)),
                Icon::Warning);
}

ResultadoEquipo BorrarEquipo(int numero) {
    return storeTogetherOr(ResultadoEquipo::Bloqueado, [&](const Database& shop) {
        Recordset found = shop.query(liveScale, {numero});
        if (found.eof()) return ResultadoEquipo::NoExiste;
        // The row itself is removed; it is not marked with borrado.
        found.remove();
        return ResultadoEquipo::Borrado;
    });
}
