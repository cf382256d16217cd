/*
 * Prepares the work database that companion programs share, and opens it for them. One table list
 * serves both ways of making tables: CrearBaseTrabajo() builds them all in a new file,
 * AsegurarTablaTrabajo() adds a single one to an open database. The second is needed because
 * AbrirBaseTrabajo() makes an absent file without tables.
 */
#include "core/shop/basetrabajo.h"

#include <QDir>
#include <QThread>

#include "core/log/intentar.h"
#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/state/fatalerror.h"
#include "core/texts/textos.h"
#include "platform/data/filecare.h"
#include "platform/data/series.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

// name, name ...: one type. "T{1..15}" stands for T1, T2 ... T15.
struct WorkColumns {
    const char* names;
    ColumnType type;
    int size = 0;
};

struct WorkTable {
    const char* name;
    QList<WorkColumns> columns;
};

const QList<WorkTable>& workTables() {
    using enum ColumnType;
    static const QList<WorkTable> tables = {
        {"consart",
         {{"Sorbel KD40", Boolean},
          {"Cod Plu Sec Sub Fam Prc Cad Tara Pref Iva", Double},
          {"wgh", Text, 1},
          {"etq", Double},
          {"ean", Text, 13},
          {"desc{0..21}", Text, 25},
          {"tlt{0..9}", Double}}},
        {"Totales", {{"D{1..4}", DateTime}, {"N{1..20}", Double}, {"T{1..15}", Text}}},
        {"Pedido", {{"Codigo", Double}, {"Descriptivo Tipo", Text}, {"Pedido", Double}}},
        {"PedInv", {{"Mostrador Codigo Plu Inventario Pedido", Double}, {"Tipo", Text}}},
        {"Inventario", {{"Codigo", Double}, {"Descriptivo Tipo", Text}, {"Inventario", Double}}},
        {"Tiendas", {{"Numero Nombre Provincia Poblacion CP Direccion Telefono", Text}}},
    };
    return tables;
}

// A group is split at its blanks and each word is expanded, so `N{1..20}` becomes 20 columns of
// one type and size, in the order of the list.
void buildTable(const Database& database, const WorkTable& table) {
    QList<Column> columns;
    for (const WorkColumns& group : table.columns)
        for (const QString& word : QString(group.names).split(u' '))
            for (const QString& name : columnSeries(word)) columns.append({name, group.type, group.size});
    database.createTable(table.name, columns);
}

// One transaction for all tables: an error in the fourth undoes the three before it.
void buildTables(Database& database) {
    Transaction transaction(database);
    for (const WorkTable& table : workTables()) buildTable(database, table);
    transaction.commit();
}

QString workFile() { return besideProgram("dirtmpvekta/tmp.mdb"); }

// Tries up to 201 times with 100 ms after each failure, about 20 s of pauses, then gives up with a
// FatalError. A file in use ends the attempts at once and stays as it is.
void buildWorkDatabase() {
    constexpr int attempts = 201, pause = 100;
    for (int i = 0; i < attempts; ++i) {
        try {
            buildDatabase(workFile(), buildTables);
            return;
        } catch (const DatabaseError& error) {
            // A companion of an earlier run still works with the old one.
            if (error.number == DatabaseError::InUse) return;
            // Logged for the first failure only, or a long wait would repeat the line up to 201
            // times.
            if (i == 0) EscribirLog("tmp.mdb: " + error.description);
        }
        QThread::msleep(pause);
    }
    throw FatalError(LeerTextoIdioma(Txt::BaseTrabajoNoCreada));
}

void moveTemplates(const QString& pattern) {
    const QDir folder(programFolder());
    for (const QString& name : folder.entryList({pattern}, QDir::Files)) {
        IntentarConFicheros([&] {
            // The copy is written before the original goes, so an error in writing leaves the
            // template beside the program.
            replaceFile(folder.filePath("etc/" + name), readFile(folder.filePath(name)));
            removeFile(folder.filePath(name));
        });
    }
}

}  // namespace

void CrearBaseTrabajo() {
    // The folders come first: the database goes into `dirtmpvekta` and the templates into `etc`.
    for (const char* name : {"dirtmpvekta", "images", "etc"}) {
        IntentarConFicheros([&] { makeFolder(besideProgram(name)); });
    }
    buildWorkDatabase();
    moveTemplates("*.fia");
    moveTemplates("*.fet");
}

Database AbrirBaseTrabajo() {
    makeFolder(folderOf(workFile()));
    if (!isPlainFile(workFile())) buildDatabase(workFile(), [](Database&) {});
    const Database trabajo = AbrirEsperando(workFile(), EstaEnUso);
    // Else every page of a table that is dropped is journalled and wiped.
    trabajo.value("PRAGMA secure_delete=OFF");
    return trabajo;
}

// Names are compared exactly, and one that isn't in the list makes nothing.
void AsegurarTablaTrabajo(const Database& trabajo, const QString& nombre) {
    for (const WorkTable& table : workTables())
        if (nombre == table.name && !trabajo.hasTable(nombre)) buildTable(trabajo, table);
}
