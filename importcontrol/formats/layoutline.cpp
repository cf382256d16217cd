#include "importcontrol/formats/layoutline.h"

#include <QRegularExpression>

#include "importcontrol/articles/articles.h"
#include "importcontrol/layout/values.h"
#include "platform/files/paths.h"
#include "platform/text/records.h"
#include "platform/text/utf8.h"

using enum Campo;

namespace {

// A price is read up to the first character that is no part of a number: "2,75" would be 2 cents.
QString priceFault(const QString& text, QStringView before) {
    static const QRegularExpression price(R"(^\s*[-+]?[\s0-9]*(\.[\s0-9]*)?$)");
    if (isUtf8(before)) return utf8Refusal;
    return price.match(text).hasMatch() ? QString() : u"\"%1\" no es un precio"_qs.arg(text);
}

}  // namespace

LineReader::LineReader(const ImportRun& run, const Layout& layout, const Rules& rules)
    : run(run), rules(rules) {
    for (const LayoutField& field : layout.fields) fields.push_back({field, findFieldCode(field.code)});
}

RegArticuloImport LineReader::read(const QString& line) const {
    RegArticuloImport record;
    for (const Field& field : fields) {
        const LayoutField& place = field.place;
        const bool mayLack = run.markers.tiendamt || (run.markers.tareMayLack && place.code == u"TAR");
        if (rules.shortLines && mayLack && place.start >= line.size()) continue;
        if (!field.code) checkCodes();
        const QString text = cut(line, place.start, qsizetype(place.end) - place.start + 1);
        if (field.code->field() == PRC || field.code->field() == TARIF) {
            const QString fault = priceFault(text, QStringView(line).left(place.start - 1));
            if (!fault.isEmpty()) record.priceFault = "campo " + place.code + ": " + fault;
        }
        try {
            TrataDato(record, *field.code, text, place.extra);
        } catch (const BadValue& error) {
            EscribirTraza("(TrataDato)Err:" + QString::fromUtf8(error.what()));
            refuse(field, QString::fromUtf8(error.what()));
        }
    }
    return record;
}

void LineReader::checkCodes() const {
    for (const Field& field : fields)
        if (!field.code) refuse(field, "código desconocido en el fichero de configuración");
}

void LineReader::TrataDato(RegArticuloImport& record, const FieldCode& code, const QString& text,
                           int extra) const {
    const Campo field = code.field();
    const int element = code.elements > 1 ? extra : 0;
    if (element < 0 || element >= code.elements) throw BadValue(u"no hay elemento %1"_qs.arg(element));

    Value value = code.read(text);
    if (field == PLU && value == 0 && run.markers.pluFromCode && record.whole(COD) < 1000)
        value = record.value(COD);
    if (field == TAR && run.markers.tareInThousandths) value = roundHalfEven(value.number() / 1000);
    if (field == TAR && run.markers.noTare) value = 0;
    if (field == COD && rules.loadsStored && !DB_consulta_Art(run, int(value.whole()), record)) value = 0;
    record.give(field, value, element);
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
