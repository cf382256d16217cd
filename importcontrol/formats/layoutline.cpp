#include "importcontrol/formats/layoutline.h"

#include "core/convert/conversiones.h"
#include "database/articles/filaarticulo.h"
#include "importcontrol/articles/articles.h"
#include "importcontrol/layout/values.h"
#include "platform/files/paths.h"
#include "platform/text/records.h"
#include "platform/text/utf8.h"

using enum CampoImport;

namespace {

bool isPrice(CampoImport field) { return field == PRC || field == PRC1 || field == PRC2 || field == TARIF; }
bool isText(CampoImport field) { return field == TXT || field == TLarge; }

bool isNeeded(CampoImport field, int element) {
    return field == WGH || field == IVA || (field == TXT && element == 0);
}

// With zeros or blanks on its left a number ends where its field does. A lone 0 may be a whole one.
bool isFilledUp(const QString& number) {
    return number.startsWith(u' ') || (number.startsWith(u'0') && number.size() > 1 && number[1].isDigit());
}

[[noreturn]] void refuse(const ImportRun& run, const LayoutField& field, const QString& why) {
    Message message{"Datos incorrectos en fichero de configuración"};
    if (run.settings.Idioma != 0) message = {TextoImport(TxtImport::ErrorFormato), Icon::Critical};
    throw RunEnd{ImportDatosErroneos, run.where() + ", campo " + field.code + ": " + why,
                 run.background ? Message() : message};
}

}  // namespace

LineReader::LineReader(const ImportRun& run, const Layout& layout, const Rules& rules)
    : run(run), rules(rules) {
    int name = std::numeric_limits<int>::max();
    for (const LayoutField& place : layout.fields)
        if (place.code == u"TXT" && place.extra == 0) name = place.start;
    for (const LayoutField& place : layout.fields) {
        const FieldCode* code = findFieldCode(place.code);
        if (!code) refuse(run, place, "código desconocido en el fichero de configuración");
        if (code->elements > 1 && (place.extra < 0 || place.extra >= code->elements))
            refuse(run, place, u"no hay elemento %1"_qs.arg(place.extra));
        fields.push_back({place, *code});
        const CampoImport field = code->field();
        width = std::max(width, place.end);
        if (isPrice(field)) pricesEnd = std::max(pricesEnd, place.end);
        if (!isText(field)) valuesEnd = std::max(valuesEnd, place.end);
        if (place.start < name || field == COD || field == PLU || field == MOS || field == PRC)
            deletionEnd = std::max(deletionEnd, place.end);
    }
}

// Some systems leave out the blanks at a line's end, and whoever writes by hand also the last line's end.
int LineReader::wholeLength(const QStringList& lines) const {
    qsizetype shortest = width;
    for (qsizetype i = 0; i + 1 < lines.size(); ++i)
        if (!lines[i].isEmpty()) shortest = std::min(shortest, lines[i].size());
    // Where all others are full, only a text may be shorter, and not even that in a file that is padded.
    const auto isPadded = [&](const QString& line) { return line.size() > width || line.endsWith(u' '); };
    int least = pricesEnd;
    if (lines.size() > 1 && shortest == width)
        least = std::ranges::any_of(lines, isPadded) ? width : valuesEnd;
    // A name, sale type or VAT type that all others have isn't left out.
    for (const auto& [place, code] : fields)
        if (isNeeded(code.field(), place.extra) && place.start <= shortest)
            least = std::max(least, place.start);
    return least;
}

bool LineReader::isComplete(const FileLines& file) const {
    if (file.ended) return !file.lines.isEmpty();
    const qsizetype last = file.lines.size() < 2 ? 0 : file.lines.last().size();
    const auto isAsWide = [&](const QString& line) { return line.isEmpty() || line.size() == last; };
    return last >= width && std::ranges::all_of(file.lines, isAsWide);
}

RegArticuloImport LineReader::read(const QString& asWritten) const {
    // In UTF-8 each accent before a value has moved that by a column.
    const bool valuesMoved = isUtf8(QStringView(asWritten).left(valuesEnd));
    const QString line = !valuesMoved && isUtf8(asWritten) ? QString::fromUtf8(toAnsi(asWritten)) : asWritten;
    RegArticuloImport record;
    bool lacksPrice = false;
    for (const auto& [place, code] : fields) {
        // Of the long lines, a system leaves out the empty ones: they take away what is stored.
        const bool longLine = place.code == u"TXT" && place.extra >= articleTexts && !rules.loadsStored;
        const bool mayLack =
            (run.markers.tiendamt && !longLine) || (run.markers.tareMayLack && place.code == u"TAR");
        if (rules.shortLines && mayLack && place.start >= line.size()) continue;
        const CampoImport kind = code.field();
        if (rules.loadsStored && place.start > line.size() && !isText(kind)) continue;
        const qsizetype width = qsizetype(place.end) - place.start + 1;
        QString text = cut(line, place.start, width);
        const bool blank = isBlank(text);
        if (kind == TXT && place.extra == 0 && blank) continue;  // no article loses its name
        if (kind == PRC) lacksPrice = blank;
        if (kind == PRC && text.isEmpty())
            EscribirTraza(run.where() + ": la línea termina antes de su precio");
        QString fault = (kind == PRC || kind == TARIF) && !blank ? priceFault(text) : QString();
        if (isPrice(kind) && text.size() < width && isFilledUp(text))
            fault = u"la línea termina dentro: \"%1\""_qs.arg(text);
        // Its blanks tell the width of a column in which a longer text goes on.
        if (kind == TXT && place.extra > 0) text = leftField(text, width);
        try {
            TrataDato(record, code, text, place.extra);
            // In a currency with three decimals a tenth of a cent is an honest price.
            if (isPrice(kind) && fault.isEmpty())
                fault = centsFault(text, std::max(0, DecimalesPrecio() - 2));
        } catch (const BadValue& error) {
            fault = QString::fromUtf8(error.what());
            EscribirTraza("(TrataDato)Err:" + fault);
            if (kind == COD || kind == MOS) record.named = false;
        }
        if (!fault.isEmpty() && record.fault.isEmpty()) record.fault = "campo " + place.code + ": " + fault;
    }
    // Without a name, too, the line deletes the article.
    if (lacksPrice && (rules.loadsStored || record.given(TXT)) && record.fault.isEmpty() &&
        TienePrecio(run.shop, record.whole(COD)))
        record.fault = "falta el precio";
    if (valuesMoved) record.fault = utf8Refusal;
    return record;
}

void LineReader::TrataDato(RegArticuloImport& record, const FieldCode& code, const QString& text,
                           int extra) const {
    const CampoImport field = code.field();
    Value value = code.read(text);
    if (field == PLU && value == 0 && run.markers.pluFromCode && record.whole(COD) < 1000)
        value = record.value(COD);
    if (field == TAR && run.markers.tareInThousandths) value = roundHalfEven(value.number() / 1000);
    if (field == TAR && run.markers.noTare) value = 0;
    if (field == COD && rules.loadsStored && !DB_consulta_Art(run, int(value.whole()), record)) value = 0;
    record.give(field, value, code.elements > 1 ? extra : 0);
}

QString layoutFault(const Layout& layout, const QString& path) {
    if (!layout.fault.isEmpty()) return fileName(path) + ", " + layout.fault;
    return layout.fields.isEmpty() ? fileName(path) + ": no tiene campos" : QString();
}
