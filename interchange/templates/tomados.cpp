#include "interchange/templates/tomados.h"

#include <QFileInfo>
#include <QSet>
#include <algorithm>

#include "core/log/log.h"
#include "database/archive/historico.h"
#include "interchange/templates/seleccion.h"
#include "platform/data/scan.h"
#include "platform/files/paths.h"

bool NombresTomados::porOtro(const RegNombreTiquet& tiquet, QDate dia, qint64 fila) {
    const QList<qint64> suyas = delDia(dia).values(NombreSegunPatron(tiquet));
    return std::ranges::any_of(suyas, [&](qint64 otra) { return otra != fila; });
}

void NombresTomados::tomar(const RegNombreTiquet& tiquet, QDate dia, qint64 fila) {
    delDia(dia).insert(NombreSegunPatron(tiquet), fila);
}

NombresTomados::Filas& NombresTomados::delDia(QDate dia) {
    if (const auto leido = dias.find(dia); leido != dias.end()) return *leido;
    Filas& filas = *dias.insert(dia, {});
    leer(base, dia, filas);
    // A late ticket meets those that have moved into their month's file.
    if (const QString mes = FicheroDelMes(dia);
        isPlainFile(mes) && QFileInfo(mes) != QFileInfo(base.path())) {
        Filas archivadas;
        leer(Database::open(mes, true), dia, archivadas);
        for (const QString& nombre : archivadas.uniqueKeys()) filas.insert(nombre, -1);
    }
    return filas;
}

void NombresTomados::leer(const Database& tiquets, QDate dia, Filas& filas) const {
    Values valores;
    const QString condicion = Seleccion::deDias(dia, dia).condicion(CatalogoCabeceras(), valores);
    const QString sql =
        "select rowid,balanza,seccion,nume,typtic,codcli,vended from cabecera where +reserv3='SI' and ";
    for (const Values& fila : Scan(tiquets, sql + condicion, valores)) {
        const qint64 tipo = conTipo ? TipoEnNombre(fila[4]) : 0;
        filas.insert(NombreSegunPatron({fila[1].whole(), fila[2].whole(), fila[3].whole(), tipo,
                                        fila[5].whole(), fila[6].whole()}),
                     fila[0].whole());
    }
}

void AvisarDeEspera(const QString& ruta, const RegNombreTiquet& tiquet) {
    static QSet<QString> avisados;
    const QString texto =
        u"%1: otro tique del día tiene ese nombre y está sin recoger. Espera el tique %2 de la sección %3, "
        u"vendedor %4; con \"VV\" en \"Nombre Fichero Tiquets\" cada vendedor tiene sus nombres"_qs.arg(
            ruta, QString::number(tiquet.numero), QString::number(tiquet.seccion),
            QString::number(tiquet.vendedor));
    if (avisados.contains(texto)) return;
    avisados.insert(texto);
    EscribirLog(texto);
}
