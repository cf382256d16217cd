#pragma once
#include <QString>

// The ticket query and its export of a range read the shop or, while `ht.txt` lies beside the program, the
// file that its first line names. Nothing else follows it.

QString BaseConsultada();  // the path; throws when `ht.txt` names none
bool HayDesvioConsulta();
void DesviarConsulta(const QString& fichero);
void ConsultarTienda();
