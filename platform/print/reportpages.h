#pragma once
#include <span>

#include "platform/print/reportrows.h"

// One band where it is printed.
struct PlacedBand {
    const ReportBand* band;
    int group = ReportRows::none, row = ReportRows::none;
    int top = 0;     // on the paper
    int growth = 0;  // beyond the band's own height

    int height() const { return band->height + growth; }
};

// A report broken into pages: which band stands where, and what its boxes say. Paper and web page both read
// it, so they can't differ.
class ReportPages {
  public:
    ReportPages(ReportLayout layout, const Database& database, const QString& table);
    ReportPages(const ReportPages&) = delete;

    const ReportLayout layout;

    int count() const { return int(pages.size()); }
    std::span<const PlacedBand> bandsOf(int page) const { return pages.at(size_t(page)); }

    struct Content {
        QString text;
        TextStyle style;
    };
    Content content(const ReportBox& box, const PlacedBand& placed, int page);

  private:
    PlacedBand measured(const ReportBand& band, int group = ReportRows::none, int row = ReportRows::none);
    void place(std::initializer_list<PlacedBand> together);
    void put(PlacedBand placed);
    void endPage();
    int bottom() const { return paperSize.height() - layout.margin - layout.pageFooter.height; }

    ReportRows rows;
    const QString today;
    std::vector<std::vector<PlacedBand>> pages;
    int next = 0;  // top of the next band
};
