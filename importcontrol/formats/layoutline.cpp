#include "importcontrol/formats/layoutline.h"

#include "core/convert/conversiones.h"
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

}  // namespace

LineReader::LineReader(const ImportRun& run, const Layout& layout, const Rules& rules)
    : run(run), rules(rules) {
    for (const LayoutField& place : layout.fields) {
        const FieldCode* code = findFieldCode(place.code);
        fields.push_back({place, code});
        if (!code) continue;
        const CampoImport field = code->field();
        width = std::max(width, place.end);
        if (isPrice(field)) pricesEnd = std::max(pricesEnd, place.end);
        if (!isText(field)) beforeLastValue = std::max(beforeLastValue, place.start - 1);
    }
}

// Some systems leave out the blanks at a line's end, and whoever writes by hand also the last line's end.
int LineReader::wholeLength(const QStringList& lines) const {
    qsizetype shortest = width;
    for (qsizetype i = 0; i + 1 < lines.size(); ++i)
        if (!lines[i].isEmpty()) shortest = std::min(shortest, lines[i].size());
    if (lines.size() < 2) return pricesEnd;
    if (shortest == width) return width;
    // A name, sale type or VAT type that all others have isn't left out.
    int least = pricesEnd;
    for (const auto& [place, code] : fields)
        if (code && isNeeded(code->field(), place.extra) && place.start <= shortest)
            least = std::max(least, place.start);
    return least;
}

RegArticuloImport LineReader::read(const QString& line) const {
    RegArticuloImport record;
    for (const Field& field : fields) {
        const LayoutField& place = field.place;
        // Of the long lines, a system leaves out the empty ones: they take away what is stored.
        const bool longLine = place.code == u"TXT" && place.extra >= articleTexts && !rules.loadsStored;
        const bool mayLack =
            (run.markers.tiendamt && !longLine) || (run.markers.tareMayLack && place.code == u"TAR");
        if (rules.shortLines && mayLack && place.start >= line.size()) continue;
        if (!field.code) checkCodes();
        const CampoImport kind = field.code->field();
        if (rules.loadsStored && place.start > line.size() && !isText(kind)) continue;
        const qsizetype width = qsizetype(place.end) - place.start + 1;
        const QString text = cut(line, place.start, width);
        if (kind == PRC && text.isEmpty())
            EscribirTraza(run.where() + ": la línea termina antes de su precio, que vale 0");
        QString fault = kind == PRC || kind == TARIF ? priceFault(text) : QString();
        if (isPrice(kind) && text.size() < width && isFilledUp(text))
            fault = u"la línea termina dentro: \"%1\""_qs.arg(text);
        try {
            const Value value = TrataDato(record, *field.code, text, place.extra);
            // In a currency with three decimals a tenth of a cent is an honest price.
            if (isPrice(kind) && fault.isEmpty() && DecimalesPrecio() <= 2)
                fault = centsFault(text, value.number());
        } catch (const BadValue& error) {
            EscribirTraza("(TrataDato)Err:" + QString::fromUtf8(error.what()));
            refuse(field, QString::fromUtf8(error.what()));
        }
        if (!fault.isEmpty()) record.fault = "campo " + place.code + ": " + fault;
    }
    // Each of its accents has moved what follows by a column.
    if (isUtf8(QStringView(line).left(beforeLastValue))) record.fault = utf8Refusal;
    return record;
}

void LineReader::checkCodes() const {
    for (const Field& field : fields)
        if (!field.code) refuse(field, "código desconocido en el fichero de configuración");
}

Value LineReader::TrataDato(RegArticuloImport& record, const FieldCode& code, const QString& text,
                            int extra) const {
    const CampoImport field = code.field();
    const int element = code.elements > 1 ? extra : 0;
    if (element < 0 || element >= code.elements) throw BadValue(u"no hay elemento %1"_qs.arg(element));

    Value value = code.read(text);
    if (field == PLU && value == 0 && run.markers.pluFromCode && record.whole(COD) < 1000)
        value = record.value(COD);
    if (field == TAR && run.markers.tareInThousandths) value = roundHalfEven(value.number() / 1000);
    if (field == TAR && run.markers.noTare) value = 0;
    if (field == COD && rules.loadsStored && !DB_consulta_Art(run, int(value.whole()), record)) value = 0;
    record.give(field, value, element);
    return value;
}

void LineReader::refuse(const Field& field, const QString& why) const {
    Message message{field.code ? rules.badDataMessage : "Datos incorrectos en fichero de configuración"};
    if (run.settings.Idioma != 0) message = {TextoImport(TxtImport::ErrorFormato), Icon::Critical};
    throw RunEnd{ImportDatosErroneos, run.where() + ", campo " + field.place.code + ": " + why,
                 run.background ? Message() : message};
}

QString layoutFault(const Layout& layout, const QString& path) {
    if (!layout.fault.isEmpty()) return fileName(path) + ", " + layout.fault;
    return layout.fields.isEmpty() ? fileName(path) + ": no tiene campos" : QString();
}
