#pragma once
#include "importcontrol/layout/fields.h"
#include "importcontrol/runs/run.h"

// What the lines of an article file do to the shop. All of it belongs inside ImportRun::store().
//
// The rules are not those of database/articles: a field counts when the layout gives it, 0 and empty texts
// too, and a changed article goes anew to every target. What the layout lacks stays as it is stored; a new
// article gets defaults.

// The numbers are those of the result log.
enum class Outcome {
    Stored = 1,
    Unchanged = 4,
    BadPlu = 14,
    BadCounter = 15,
    BadData = 22,
    ZeroPrice = 50,
    NotStored = 96,  // an additional line for an article that there isn't
};
QString outcomeText(Outcome outcome);

// One article on its way into the shop.
struct ArticleLine {
    ArticleLine(const ImportRun& run, RegArticuloImport& record, bool additional)
        : run(run), shop(run.shop), markers(run.markers), record(record), additional(additional) {}

    const ImportRun& run;
    const Database& shop;
    const ImportMarkers& markers;
    RegArticuloImport& record;
    const bool additional;  // only for articles that there are
    bool afresh = false;    // the file has wiped a stored one: all that it gives counts, as for a new one

    Outcome outcome = Outcome::Unchanged;
    bool isNew = false, changed = false, priceChanged = false, bandsChanged = false;
    int storedPlu = 0;

    // By a setting or a marker file, stored articles keep some of their data, whatever the file gives.
    bool keeps(bool rule) const { return rule && !afresh; }
    int code() const { return record.whole(CampoImport::COD); }
    double price() const { return record.number(CampoImport::PRC) / 100; }
    bool weighed() const;
    bool refused() const { return outcome != Outcome::Stored && outcome != Outcome::Unchanged; }
    const char* listWord() const;
};

void GrabarArticuloImportado(ArticleLine& line);
void refuseAsBadData(ArticleLine& line);  // after its storing was undone
void GrabarLineasTexto2040(ArticleLine& line);

// "Cód : 000042    Plu : 0007    BAJA"
QString listLine(qint64 code, qint64 plu, const char* word);
bool meansWeighed(const QString& saleType);

// --- The stored article ---

// Both fill in only what the line didn't give, in the units of a data line.
bool DB_consulta_Art(const ImportRun& run, int code, RegArticuloImport& record);  // false: there is none
void completeFrom(Recordset& stored, const ImportRun& run, RegArticuloImport& record);

// Whether the line gives a counter that the shop doesn't have.
bool namesNoCounter(const Database& shop, const RegArticuloImport& record);

// For the column of the national currency: the amount where that is the shop's, else 1.
double ConvertirMoneda(const ImportRun& run, double amount);

struct BandWriting {
    bool second = true;  // false: the second band is 0
    bool takesFreed = true;
};
void storeBands(const ImportRun& run, const RegArticuloImport& record, const BandWriting& how);

// --- Deletions ---

// False: there was none. `byPlu`: it is named by PLU and counter, whatever its code.
bool DarDeBajaArticulo(const ImportRun& run, RegArticuloImport& record, bool byPlu = false);
// Deletes all articles with their keys, except those with these codes. Gives a line for the run's list for
// each.
QStringList DarDeBajaLosDemas(const Database& shop, const QSet<int>& staying);

// --- Keys ---

struct RegTeclaImport {
    int counter = 0;
    int scale = 0;  // 0: a key of the whole counter
    int table = 0, key = 0;
    int code = 0;  // 0: the article is named by PLU and counter
    int plu = 0, articleCounter = 0;
};

enum class KeyResult {
    Done = 0,
    Changed = 1,  // the key was there
    NoSuchArticle = 2,
    BadlyNamed = 3,  // no article for a key; scale and counter both for taking keys away
    NoSuchKey = 4,
    ArticleNamedTwice = 18,
    RemovalByPlu,
};
QString keyRefusal(const RegTeclaImport& key, KeyResult result);  // empty when nothing is wrong with the line

KeyResult AsignarTecla(const RegTeclaImport& key, const Database& shop);
KeyResult QuitarTeclas(const RegTeclaImport& key,
                       const Database& shop);  // all of that article on the counter
void QuitarOtrasTeclas(const RegTeclaImport& key, const Database& shop);  // all of that article but this one
// For an article that may have come to another counter: its key comes along, unless it is taken there.
void moveKeys(const Database& shop, Recordset& row, const Value& counterBefore);
