/*
 * Loads the captions of one language into a list indexed by text id and looks them up there.
 * CargarTextosIdioma turns the language setting into a column number, which picks both the
 * catalogue's text column and Qt's own translation. It then points captionSource at the look-up
 * and posts a language change to the application. errorText takes its wording for a busy file and
 * a full disk from the same list.
 */
#include "core/texts/textos.h"

#include <QCoreApplication>
#include <QLibraryInfo>
#include <QStringList>
#include <QTranslator>

#include "core/state/parametros.h"
#include "langqn/txt/core.h"
#include "platform/data/database.h"
#include "platform/files/paths.h"
#include "platform/text/numbers.h"

namespace {

QStringList TextosIdioma;
qsizetype MaxIdTexto = 0;

// What Qt says by itself: the buttons of message boxes, file dialogs, the menu of a text box.
void translateQt(int column) {
    constexpr const char* languages[] = {"", "es", "en", "fr", "de"};
    if (column < 1 || column >= int(std::size(languages))) return;
    // Static because Qt keeps a pointer to an installed translator, which must outlive this call.
    // It is taken out before it is loaded anew.
    static QTranslator translator;
    QCoreApplication::removeTranslator(&translator);
    if (translator.load(u"qtbase_%1"_qs.arg(languages[column]),
                        QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QCoreApplication::installTranslator(&translator);
}

}  // namespace

void CargarTextosIdioma() {
    // 1000 gives column 2, that is text2 and "en"; 2000 gives column 3, text3 and "fr".
    const int column = int(roundHalfEven(Parametros.IdiomaActual / 1000.0)) + 1;
    const Database catalogue = Database::open(besideProgram("langqn/langvekta.mdb"), true);
    const Value highest = catalogue.value("select max(id) from texts");
    if (highest.isNull()) throw DatabaseError(DatabaseError::NoCurrentRow, "the text database is empty");
    // "distinct": nobody changes rows here, so they come all at once.
    Recordset rows = catalogue.query(u"select distinct id,text%1 from texts order by id"_qs.arg(column));
    // Set after the catalogue has answered both queries, so a failure there leaves the loaded
    // texts and their limit as they were.
    MaxIdTexto = highest.whole();
    TextosIdioma.resize(MaxIdTexto + 1);
    // A text that this language lacks stays in the one loaded before.
    for (Recordset& row : rows)
        if (!row[1].isNull()) TextosIdioma[row[0].whole()] = row[1].text();
    captionSource() = [](TextId texto) { return LeerTextoIdioma(texto); };
    translateQt(column);
    // Open windows follow.
    if (qApp) QCoreApplication::postEvent(qApp, new QEvent(QEvent::LanguageChange));
}

QString LeerTextoIdioma(TextId texto) {
    // Before the first load the limit is 0, so text 5 reads "Cad : 5".
    if (texto.number > MaxIdTexto) return u"Cad : %1"_qs.arg(texto.number);
    return TextosIdioma.value(texto.number);
}

QString errorText(const std::exception& error) {
    const auto* fault = dynamic_cast<const DatabaseError*>(&error);
    if (!fault) return QString::fromUtf8(error.what());
    if (fault->number == DatabaseError::InUse || fault->number == DatabaseError::RowLocked)
        return LeerTextoIdioma(Txt::BaseEnUso);
    const QString text = QString::number(fault->number) + ": " + fault->description;
    if (fault->number != DatabaseError::DiskFull) return text;
    return u"%1 (%2)"_qs.arg(LeerTextoIdioma(Txt::DiscoLleno), text);
}
