#pragma once
#include "platform/print/reportpages.h"

// The report as one table without page breaks. Its columns are the boxes of the detail band; every other box
// spans the columns that it stands over or under.
void writeReportHtml(ReportPages& pages, const PrintDocument::Write& write);
