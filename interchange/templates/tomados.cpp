/*
 * Settles which ticket may use a file name when several of one day yield the same. tomar looks
 * into the names of that day, which are read at the first need and then kept, and either gives the
 * name or counts the ticket as waiting. Names that change hands gather in memory until anotar
 * writes them in one transaction, so it has to be called after tomar. avisar reports the waiting
 * ones at the end.
 */
#include "interchange/templates/tomados.h"

#include <QFileInfo>
#include <QSet>

#include "core/log/log.h"
#include "database/archive/historico.h"
#include "interchange/marks/exportedrows.h"
#include "interchange/templates/seleccion.h"
#include "platform/data/scan.h"
#include "platform/files/paths.h"

bool NombresTomados::tomar(const Tiquet& tiquet, const std::function<bool()>& sigueAhi) {
    const auto& [ruta, numeros, dia, fila] = tiquet;
    const QString nombre = NombreSegunPatron(numeros), fichero = fileName(ruta);
    Filas& filas = delDia(dia);
    QList<qint64> deOtros = filas.values(nombre);
    // The ticket may be in the list itself, even twice after a repeated call, and must not compete
    // with itself.
    deOtros.removeAll(fila);
    if (!deOtros.isEmpty()) {
        const auto esSuyo = [&] {
            // The header's reserv1 holds the file name that anotar has put down for it.
            return base.value("select reserv1 from cabecera where rowid=?", {fila}).text() == fichero;
        };
        const auto deEstaVez = dados.constFind(fichero);
        // A name given in this run stays with its row. Otherwise the ticket waits if the name
        // isn't noted as its own and the file still lies there. Say rows 7 and 9 share a name and
        // 7 was exported earlier: 9 waits while the file of 7 is there, and takes the name over
        // once it is gone.
        if (deEstaVez != dados.cend() ? *deEstaVez != fila : !esSuyo() && sigueAhi()) {
            if (esperan++ == 0) primeroQueEspera = ruta;
            return false;
        }
        cambios.append({fichero, deOtros, fila});
    }
    dados.insert(fichero, fila);
    filas.insert(nombre, fila);
    return true;
}

void NombresTomados::anotar() {
    if (cambios.isEmpty()) return;
    Transaction transaccion(base);
    // The list is emptied as the loop begins, so a later call writes only what has been added
    // since.
    for (const auto& [fichero, deOtros, suya] : std::exchange(cambios, {})) {
        // Clears the note only where the other ticket still has this very name. The blank doesn't
        // count as a name in leer.
        for (const qint64 otra : deOtros)
            base.execute("update cabecera set reserv1=' ' where rowid=? and reserv1=?", {otra, fichero});
        base.execute("update cabecera set reserv1=? where rowid=?", {fichero, suya});
    }
    transaccion.commit();
}

NombresTomados::Filas& NombresTomados::delDia(QDate dia) {
    if (const auto leido = dias.find(dia); leido != dias.end()) return *leido;
    // The reference holds only until another day is inserted, so don't keep it across a further
    // call.
    Filas& filas = *dias.insert(dia, {});
    leer(base, dia, filas);
    // A late ticket meets those that have moved into their month's file.
    if (const QString mes = FicheroDelMes(dia);
        isPlainFile(mes) && QFileInfo(mes) != QFileInfo(base.path())) {
        Filas archivadas;
        leer(Database::open(mes, true), dia, archivadas);
        // Row ids of the archive mean nothing in the shop's table. With -1 the name counts as
        // another ticket's, and one entry for each name is enough.
        for (const QString& nombre : archivadas.uniqueKeys()) filas.insert(nombre, -1);
    }
    return filas;
}

void NombresTomados::leer(const Database& tiquets, QDate dia, Filas& filas) const {
    // The note goes first because its placeholder stands before those of the condition in the
    // statement.
    Values valores{exportNote(plantilla)};
    const QString condicion = Seleccion::deDias(dia, dia).condicion(CatalogoCabeceras(), valores);
    const QString sql =
        "select rowid,balanza,seccion,nume,typtic,codcli,vended from cabecera"
        " where (+reserv3='SI' or instr(reserv3,?) or reserv1>' ') and ";
    for (const Values& fila : Scan(tiquets, sql + condicion, valores)) {
        const qint64 tipo = plantilla.isEmpty() ? TipoEnNombre(fila[4]) : 0;  // theirs have none
        filas.insert(NombreSegunPatron({fila[1].whole(), fila[2].whole(), fila[3].whole(), tipo,
                                        fila[5].whole(), fila[6].whole()}),
                     fila[0].whole());
    }
}

// The cycle tries them again in each pass, which is no news.
void NombresTomados::avisar() const {
    // Shared by all objects and kept while the program runs. The text has the first path and the
    // count, so a change in either is logged again.
    static QSet<QString> avisados;
    if (esperan == 0) return;
    const QString texto =
        u"%1: otro tique del día tiene ese nombre y está sin recoger. Tiques que esperan: %2. Con \"VV\" en "
        u"\"Nombre Fichero Tiquets\" cada vendedor tiene sus nombres"_qs.arg(primeroQueEspera,
                                                                             QString::number(esperan));
    if (avisados.contains(texto)) return;
    avisados.insert(texto);
    EscribirLog(texto);
}
