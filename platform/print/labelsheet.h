#pragma once
#include <QRect>

#include "platform/print/document.h"

// One page of equal labels, two columns of four, filled row by row.

constexpr int labelsPerSheet = 8;

QRect labelPlace(int label);  // on the paper; from 0

// Paints one label: its corner is (0, 0), and nothing shows outside its size.
using PaintLabel = std::function<void(QPainter& painter, QSize size, int label)>;

// The first `count` labels are painted, the others stay blank.
PrintDocument labelSheet(int count, PaintLabel paintLabel, const QString& title = {});
