// The Olmera chain delivers `fart.sec`, with "@" between its fields. It becomes the fixed-width `fart.dat`.
#include "importcontrol/formats/articlefile.h"
#include "importcontrol/formats/dispatch.h"
#include "importcontrol/layout/values.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

constexpr int descriptionWidth = 25, lineWidth = 47;

// Capitals without accents, one character for one. The chain writes "Ñ" as "@" or "¥".
QString LimpiarTexto(QString text) {
    constexpr QStringView from = u"@¥ÁÀÄÉÈËÍÌÏÓÒÖÚÙÜ", to = u"ÑÑAAAEEEIIIOOOUUU";
    constexpr QStringView kept = u"ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789.,<>_-/";
    for (QChar& character : text) {
        const QChar capital = character.toUpper();
        const qsizetype at = from.indexOf(capital);
        character = at >= 0 ? to[at] : kept.contains(capital) ? capital : u' ';
    }
    return text;
}

QString field(double number, int width) { return masked(number, QLatin1String("0000000", width)); }

// A field has at least one character, even if that is the separator.
QStringList fieldsOf(const QString& line) {
    QStringList fields;
    for (qsizetype at = 0, end; (end = line.indexOf(u'@', at + 1)) >= 0; at = end + 1)
        fields.append(line.mid(at, end - at));
    return fields;
}

// Nothing for a line that is no article of the scales. BadValue.
std::optional<QString> convert(const QString& line) {
    if (!line.startsWith(u"\"2")) return {};
    const QStringList fields = fieldsOf(line);
    if (fields.size() < 7) throw BadValue("faltan campos");
    const auto number = [&](int index, int start, int width) {
        return leadingNumber(cut(trimBlanks(fields[index]), start, width));
    };
    const double section = number(0, 2, 2), plu = number(0, 4, 4), otherCode = leadingNumber(fields[3]);
    if (section == 0 || plu == 0) return {};
    const bool blank = isBlank(fields[6]);
    if (const QString fault = priceFault(fields[6]); !blank && !fault.isEmpty()) throw BadValue(fault);
    const double code = otherCode != plu && otherCode >= 1 && otherCode <= 9999 ? otherCode : number(0, 2, 6);
    const QString price = blank ? QString(7, u' ') : field(leadingNumber(fields[6]) * 100, 7);
    const QString article = field(section, 2) + field(plu, 4) + field(code, 6) + field(number(1, 3, 2), 2) +
                            LimpiarTexto(leftField(trimBlanks(fields[4]), descriptionWidth)) + price +
                            (fields[5].startsWith(u'N') ? u'U' : u'W');
    if (article.size() != lineWidth) throw BadValue("un número no cabe en su campo");
    return article;
}

// Where the file replaces all articles and is complete: the codes of the lines that it leaves out, by either
// of their numbers.
std::optional<QSet<int>> adaptaOlmera(ImportRun& run, bool replacesAll) {
    run.needFile();
    run.watch(run.path());
    FileLines file;
    QStringList converted;
    QSet<int> refused;
    try {
        file = run.readLines();
    } catch (const FileError& error) {
        throw RunEnd{ImportSinFichero, QString::fromUtf8(error.what())};
    }
    for (const QString& line : file.lines) {
        try {
            if (const auto article = convert(line)) converted.append(*article);
        } catch (const BadValue& error) {
            run.refuse(QString::fromUtf8(error.what()) + ": " + line);
            refused += {leadingWhole(cut(line, 2, 6)), leadingWhole(line.section(u'@', 3, 3))};
        }
    }
    EscribirTraza(run.where() +
                  u": %1 artículos en %2 líneas"_qs.arg(converted.size()).arg(file.lines.size()));
    // A transfer that failed must not empty the shop.
    if (replacesAll && converted.isEmpty())
        throw badFile(ImportDatosErroneos, run.where() + ": no trae ningún artículo; no se borra ninguno");
    replaceTextLines(besideProgram("fart.dat"), converted);
    if (!replacesAll) return {};
    const QString last = file.lines.last();
    const auto isLikeTheLast = [count = fieldsOf(last).size()](const QString& line) {
        return !line.startsWith(u"\"2") || fieldsOf(line).size() == count;
    };
    if (file.ended ||
        (file.lines.size() > 1 && last.endsWith(u'@') && std::ranges::all_of(file.lines, isLikeTheLast)))
        return refused;
    run.objectTo(mayLackLines);
    return {};
}

// Shops of group 2 and above have a file of their own, `02fart.sec`.
QString groupPrefix() {
    if (!hasMarker("olmerashop.txt")) return {};
    const double group = leadingNumber(readTextLines(besideProgram("olmerashop.txt")).value(1));
    return group >= 2 ? field(group, 2) : QString();
}

// `olmera.txt`: the chain's folder, and "ESP" where its file replaces all articles.
void readChainFile(ImportRun& run) {
    const QStringList lines = readTextLines(besideProgram("olmera.txt"));
    const bool told = lines.size() >= 2;
    run.readInstead(resolvePath(told ? trimBlanks(lines[0]) : programFolder(), groupPrefix() + "fart.sec"));
    const auto replacesAllBut = adaptaOlmera(run, told && trimBlanks(lines[1]) == u"ESP");
    run.readInstead(besideProgram("fart.dat"));
    ImportarFicheroArticulos(run, replacesAllBut);
}

}  // namespace

const ImportFormat chainFormat{.read = readChainFile};
