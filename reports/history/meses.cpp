#include "reports/history/meses.h"

#include <QDir>

#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "core/texts/textos.h"
#include "database/archive/historico.h"
#include "database/archive/moverventas.h"
#include "database/archive/tablas.h"

namespace {

// The last can only be in a shop's file that someone has laid into the folder.
bool seRestaura(const QString& tabla) {
    return !tabla.startsWith(u"msys") && !tabla.startsWith(u"cliente") && tabla != u"recibos";
}

// The tables of a month, gathered into those that move together. As for the archiver, what the other file
// holds already, after a backup was restored, is not stored twice.
QList<QList<TableRows>> gruposDe(const QString& fichero) {
    const QList<TablaHist> conocidas = TablasHist(true);
    QStringList guias;
    QList<QList<TableRows>> grupos;
    const QStringList tablas = Database::open(fichero).tables();
    // A file that has lost all its bytes opens as a database.
    if (tablas.isEmpty()) throw DatabaseError(DatabaseError::Damaged, fichero + u": the database is empty");
    for (const QString& tabla : tablas) {
        if (!seRestaura(tabla.toLower())) continue;
        TableRows filas{.table = tabla};
        QString guia = tabla.toLower();
        for (const TablaHist& conocida : conocidas) {
            if (conocida.nombre.compare(tabla, Qt::CaseInsensitive) != 0) continue;
            filas.heldBy = conocida.identidad;
            if (!conocida.viajaCon.isEmpty()) guia = conocida.viajaCon;
        }
        if (!guias.contains(guia)) {
            guias += guia;
            grupos.emplace_back();
        }
        grupos[guias.indexOf(guia)] += filas;
    }
    return grupos;
}

}  // namespace

QList<MesHistorico> MesesHistoricos() {
    QList<MesHistorico> meses;
    for (const QFileInfo& fichero :
         QDir(CarpetaHistorico()).entryInfoList({"*.mdb"}, QDir::Files, QDir::Name)) {
        const QDate mes = MesDelFichero(fichero.fileName());
        meses.append({mes.isValid() ? TextId{Txt::Enero.number + mes.month() - 1} + mes.toString(u" - yyyy")
                                    : Caption(fichero.fileName()),
                      fichero.fileName()});
    }
    return meses;
}

std::optional<DatabaseError> RestaurarMes(const QString& fichero, const AvanceRestauracion& avance) {
    std::optional<DatabaseError> fallo;
    const auto intentar = [&](const auto& paso) {
        try {
            paso();
        } catch (const DatabaseError& error) {
            EscribirLog(u"No Restore... %1: %2"_qs.arg(fichero, error.description));
            fallo.emplace(error);
        }
    };
    intentar([&] {
        const QList<QList<TableRows>> grupos = gruposDe(fichero);
        const AttachedFile mes(Tienda(), fichero);
        for (const QList<TableRows>& grupo : grupos) {
            if (fallo && fallo->number == DatabaseError::RowLocked) break;  // each would wait as long again
            const QString& tabla = grupo.first().table;
            avance(tabla, 0);
            intentar([&] { avance(tabla, MoverVentas(mes.file(), mes.host(), grupo).first()); });
        }
    });
    return fallo;
}
