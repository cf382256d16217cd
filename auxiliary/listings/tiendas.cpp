/*
 * Lists the shops that have a folder beside the program. ListarTiendas() gathers the first seven
 * lines of each tienda.cfg in memory, replaces the rows of the work table Tiendas with them and
 * returns a listing that reads this table. All files are read before the table is emptied, so an
 * unreadable one, or no shop at all, leaves the earlier rows in place.
 */
#include <QDir>
#include <QRegularExpression>

#include "auxiliary/listings/listados.h"
#include "core/state/fatalerror.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

// Name, number, province, town, postcode, address, telephone.
Values descripcion(const QString& fichero) {
    try {
        const QStringList lineas = readTextLines(fichero);
        Values valores;
        // value(i) gives an empty text past the end, so a short file still fills all seven
        // placeholders of the insert.
        for (int i = 0; i < 7; ++i) valores.append(lineas.value(i));
        return valores;
    } catch (const FileError&) {
        throw FatalError("ERROR ACCEDIENDO A " + fichero);
    }
}

Informe InformeTiendas() {
    return {.titulo = Txt::ListadoTiendas,
            .consulta = {"select * from Tiendas order by val(Numero),rowid", {}, Consulta::DeTrabajo},
            .columnas = {{Txt::RotuloTienda, "Numero", 5},
                         {Txt::Nombre, "Nombre", 12},
                         {Txt::Provincia, "Provincia", 7},
                         {Txt::Poblacion, "Poblacion", 7},
                         {Txt::CodigoPostal, "CP", 6},
                         {Txt::Direccion, "Direccion", 14},
                         {Txt::Telefono, "Telefono", 8}}};
}

}  // namespace

Informe ListarTiendas() {
    const Database trabajo = AbrirBaseTrabajo();
    AsegurarTablaTrabajo(trabajo, "Tiendas");

    // T01 and t123 are shops; T1 and T1234 are not.
    const QRegularExpression deTienda("^[tT][0-9]{2,3}$");
    QList<Values> tiendas;
    for (const QString& carpeta : QDir(programFolder()).entryList(QDir::Dirs).filter(deTienda))
        if (const QString fichero = besideProgram(carpeta + "/tienda.cfg"); isPlainFile(fichero))
            tiendas.append(descripcion(fichero));
    if (tiendas.isEmpty()) throw FatalError("No hay Tiendas Disponibles");

    Transaction juntas(trabajo);
    trabajo.execute("delete from Tiendas");
    // The insert names its columns in the order of the file's lines, which descripcion() keeps.
    for (const Values& tienda : tiendas)
        trabajo.execute(
            "insert into Tiendas(Nombre,Numero,Provincia,Poblacion,CP,Direccion,Telefono) "
            "values(?,?,?,?,?,?,?)",
            tienda);
    juntas.commit();
    return InformeTiendas();
}
