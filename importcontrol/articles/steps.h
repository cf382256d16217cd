#pragma once
#include "importcontrol/articles/articles.h"

// The steps of GrabarArticuloImportado().

// A row in edit that notices when a value that the scales get becomes another.
class WatchedRow {
  public:
    explicit WatchedRow(Recordset& row) : row(row) {}
    void putSent(const QString& column, const Value& value);

    Recordset& row;
    bool differsForScales = false;
};

// Between them they fill and save the row.
void addArticle(ArticleLine& line, Recordset& row);
void changeArticle(ArticleLine& line, Recordset& row);
void markForAllTargets(Recordset& row);

void putNewTexts(const ArticleLine& line, Recordset& row);
bool textsDiffer(const ArticleLine& line, Recordset& row);
void putStoredTexts(const ArticleLine& line, WatchedRow& article);
void storeLongText(ArticleLine& line);

void putNewBands(const ArticleLine& line, Recordset& row);
void putStoredBands(ArticleLine& line, Recordset& row);
