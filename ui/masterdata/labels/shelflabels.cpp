/*
 * Turns a list of articles into a printable sheet. shelfLabels() passes labelSheet() the number of
 * labels and a painter, which draws the label with a given index through paintLabel().
 */
#include "ui/masterdata/labels/shelflabels.h"

#include "core/convert/conversiones.h"
#include "core/texts/textos.h"
#include "langqn/txt/articles.h"
#include "platform/print/labelsheet.h"
#include "platform/print/lettering.h"
#include "platform/text/records.h"

namespace {

QString priceText(const RegArticulo& article) {
    // The price per 100 g goes first: an article with both flags set gets "/100 g".
    const char* unit = article.prc100g ? "/100 g" : article.por_unidades ? "/Ud." : "/KG";
    return ImporteConMoneda(article.precio) + unit;
}

void paintLabel(QPainter& painter, QSize size, const RegArticulo& article) {
    constexpr int margin = 340, nameHeight = 620, footHeight = 300;
    const QRect room = QRect({}, size).adjusted(margin, margin, -margin, -margin);
    const auto line = [&](int top, int height, const QString& text, PrintFont font, Qt::Alignment side) {
        paintText(painter, {room.left(), top, room.width(), height}, text,
                  {.font = font, .align = side | Qt::AlignVCenter, .oneLine = true});
    };
    const PrintFont name{.size = 15, .bold = true}, price{.size = 44, .bold = true}, foot{.size = 11};
    // Two foot lines stand at the bottom, and the price gets what is left between them and the
    // name. In a height of 4000 the room runs from 340 to 3659, the foot starts at 3059, and the
    // price has 2099 from 960 on.
    const int footTop = room.bottom() - 2 * footHeight;
    line(room.top(), nameHeight, cutToWidth(trimBlanks(article.des_plu[0]), name, room.width()), name,
         Qt::AlignLeft);
    line(room.top() + nameHeight, footTop - room.top() - nameHeight, priceText(article), price,
         Qt::AlignHCenter);
    line(footTop, footHeight, article.art_cb, foot, Qt::AlignRight);
    // PLU and code share the last line, one at each side.
    line(footTop + footHeight, footHeight, (Txt::Plu + u" %1"_qs.arg(article.plu)).text(), foot,
         Qt::AlignLeft);
    line(footTop + footHeight, footHeight, (Txt::Codigo + u" %1"_qs.arg(article.codigo)).text(), foot,
         Qt::AlignRight);
}

}  // namespace

PrintDocument shelfLabels(const QList<RegArticulo>& articles) {
    return labelSheet(
        int(articles.size()),
        [articles](QPainter& painter, QSize size, int label) { paintLabel(painter, size, articles[label]); },
        LeerTextoIdioma(Txt::TituloEtiquetas));
}
