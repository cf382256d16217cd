#pragma once
#include <QDate>
#include <QStringList>

// The work of the automatic cycle. Each step runs whatever happens to the others; none asks anybody or
// throws, and the log has each failure.

// The shop's files in, tickets in, changes out, ticket files out; the stop button ends it between two steps.
// Gives what failed, in the user's words.
QStringList HacerPasada();

// Gives the names of the steps that failed.
QStringList HacerFinDeDia(QDate dia);

// Between passes: the articles that the editor has saved. They wait on unless they arrive.
void EnviarArticulosGuardados();
