#pragma once
#include <QList>

#include "database/articles/regarticulo.h"
#include "platform/print/document.h"

// One sheet with a label for each article: name, price, PLU, code and bar-code number.
PrintDocument shelfLabels(const QList<RegArticulo>& articles);
