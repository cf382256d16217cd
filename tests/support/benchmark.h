#pragma once
#include <QStringList>
#include <functional>

// A benchmark is a test (add_benchmark) that measures its work, checks that it was done, and reports a row of
// the table:
//
//   const Cost cost = measure([] { Exportar(); });
//   const Cost bare = measureSqlite(Rutas.RutaBaseDatos, "select * from tickets;", path("bare.txt"));
//   report("export of a year", cost, "sqlite3", bare, {.times = 5, .megabytes = 150});

struct Cost {
    double seconds = 0;
    double megabytes = 0;  // the most that the whole process held meanwhile
};

// What is 0 is not asked for. A goal that is missed shows in the table and fails nothing.
struct Goal {
    double seconds = 0;
    double times = 0;        // as long as the reference
    double secondsMore = 0;  // than the reference
    double megabytes = 0;
    double megabytesMore = 0;  // than the reference
};

struct ProgramRun {
    QString input, output;  // files; none: nothing to read, and what it prints is dropped
    int status = 0;         // any other throws
};

Cost measure(const std::function<void()>& work);
// A shipped program, path("TesselQN"), or a tool such as "curl" or "zip".
Cost measureProgram(const QString& program, const QStringList& arguments = {}, const ProgramRun& run = {});
// The plain tools with a script: on a shop's file, and on the database of the bench's scale.
Cost measureSqlite(const QString& database, const QString& script, const QString& output = {});
Cost measureMariadb(const QString& script, const QString& output = {});

// For short work on a busy machine.
Cost fastestOf(int tries, const std::function<Cost()>& measured);

// Work and reference in turns, so that whatever else the machine does meets both. Their medians.
struct Medians {
    Cost work, reference;
};
Medians mediansInTurns(int turns, const std::function<Cost()>& work, const std::function<Cost()>& reference);

void report(const QString& work, const Cost& cost, const Goal& goal = {});
void report(const QString& work, const Cost& cost, const QString& referenceName, const Cost& reference,
            const Goal& goal = {});
