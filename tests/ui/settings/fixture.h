/*
 * Lets tests work the settings window with keys and compare what is left in the settings file, the
 * marker files, the shop and the messages. The file is seen as values by line number: store writes
 * chosen lines and reads the settings again, and changedSince gives the lines that differ from an
 * earlier stored. open comes before change and accept, which act on the window it has put in the
 * window member.
 */
#pragma once
#include <QSettings>

#include "core/settings/ficheroparametros.h"
#include "langqn/txt/settings.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "tests/support/languages.h"
#include "tests/support/shop.h"
#include "ui/settings/configuracion.h"

// A shop with two counters whose settings have been accepted once.
class Settings : public InShop {
  protected:
    using Lines = QMap<int, QString>;  // values of the settings file by their line

    Settings() {
        QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope, path("user"));
        shop.execute("insert into seccion(codi_ident,secc_maqui,nombre) values(7,3,'Fruta'),(8,4,'Carne')");
        shop.execute("insert into fam_code(codi_fam,codi_ident,secc_maqui) values(1,7,3),(2,8,4)");
        LeerParametros();
        open();
        // Brings the file into the form the window writes, so that later differences come from the
        // test alone.
        EXPECT_TRUE(accept());
    }
    ~Settings() override { close(); }

    FrmConfiguracion2& open() {
        close();
        window = &form<FrmConfiguracion2>();
        window->show();
        window->activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(window));
        return *window;
    }
    void close() {
        if (isLoaded<FrmConfiguracion2>()) form<FrmConfiguracion2>().unload();
        // Gives events left over from the unload a chance to run.
        QTest::qWait(1);
    }
    // Whether the window has closed.
    bool accept() {
        window->button("CmdAceptar").press();
        return !isLoaded<FrmConfiguracion2>();
    }

    // As a user does: a box gets these keys in place of its text, anything else a click or the next entry.
    void change(const char* name, const QString& keys = {}) {
        QWidget& control = window->get<QWidget>(name);
        window->goTo(control);
        // A failure here only leaves this method; the calling test goes on.
        ASSERT_TRUE(control.isVisible() && control.isEnabled()) << name;
        if (control.inherits("QAbstractButton")) return press(control, Qt::Key_Space);
        if (control.inherits("QComboBox")) return press(control, Qt::Key_Down);
        // One Backspace clears the whole text only if it is selected by the time the box is
        // reached.
        press(control, Qt::Key_Backspace);
        QTest::keyClicks(&control, keys);
    }

    Lines stored() const {
        Lines values;
        const QStringList lines = readTextLines(Rutas.RutaParametros);
        // Index 0 is left out, and from there on the index is the line number the tests use.
        for (int i = 1; i < lines.size(); ++i) values[i] = readWritten(lines[i]).first();
        return values;
    }
    void store(const Lines& values) {
        QStringList lines = readTextLines(Rutas.RutaParametros);
        // Replaces by index, so the line must already exist in the file.
        for (const auto& [line, value] : values.asKeyValueRange()) lines[line] = writtenText(value);
        replaceTextLines(Rutas.RutaParametros, lines);
        LeerParametros();
    }
    Lines changedSince(const Lines& before) const {
        Lines now = stored();
        // A line missing from before counts as empty there. Lines that have gone since are not
        // reported, as only present ones are looked at.
        now.removeIf([&](Lines::iterator line) { return before[line.key()] == line.value(); });
        return now;
    }

    QString markers() const {
        // Folders are matched as well as files, and sorting by name gives tests a fixed order to
        // expect.
        return QDir(folder.path())
            .entryList({"*.tst", "no*", "shname.txt", "acumula*", "exporta"}, QDir::NoFilter, QDir::Name)
            .join(' ');
    }
    QString counters() const {
        return shop.value("select group_concat(codi_ident||'/'||secc_maqui||' '||nombre) from seccion")
                   .text() +
               "; " + shop.value("select group_concat(codi_ident) from fam_code").text();
    }
    QStringList told() {
        QStringList texts;
        for (const Message& message : std::exchange(person.messages, {})) texts.append(message.text);
        return texts;
    }

    static QString addressChanged() {
        return LeerTextoIdioma(Txt::DireccionCambiada).arg(LeerTextoIdioma(Txt::TituloEnvioBaseMaestra));
    }

    // Identifier, section and name of both counters, then the identifiers the families belong to.
    static constexpr const char* twoCounters = "7/3 Fruta,8/4 Carne; 7,8";
    // Set by open and not cleared by close or accept, so it is valid only while the window is
    // loaded.
    FrmConfiguracion2* window = nullptr;
};

// GoogleTest finds this by argument lookup and prints differing lines as 10=80.
inline void PrintTo(const QMap<int, QString>& lines, std::ostream* out) {
    for (const auto& [line, value] : lines.asKeyValueRange()) *out << line << '=' << qPrintable(value) << ' ';
}
