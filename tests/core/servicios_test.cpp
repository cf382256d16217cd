/*
 * Exercises the smaller services in a folder of their own: key filtering, preferences, the list of
 * pending work, article numbers, companion programs and the log. Most checks go through the files
 * that the services leave behind, so they also fix names, layouts and line counts. Companion
 * programs are played by short shell scripts that save what they were given.
 */
#include <QProcess>
#include <thread>

#include "core/convert/teclas.h"
#include "core/handoff/auxiliar.h"
#include "core/handoff/peticion.h"
#include "core/log/log.h"
#include "core/settings/preferencias.h"
#include "core/shop/pendientes.h"
#include "core/shop/plu.h"
#include "platform/data/database.h"
#include "platform/files/textfile.h"
#include "tests/support/programfolder.h"

class Servicios : public InProgramFolder {
  protected:
    void placeProgram(const QString& name, const QByteArray& script) {
        // The file closes when this function returns, which has to happen before the program
        // starts, because the system refuses to run a file that is still open for writing.
        QFile file(path(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        // The script first changes to its own folder, so it finds the order file by its bare name
        // wherever it was started from.
        file.write("#!/bin/sh\ncd \"$(dirname \"$0\")\"\n" + script);
        file.setPermissions(QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    }
};

TEST_F(Servicios, KeysThatABoxTakes) {
    struct {
        int key, longest;
        const char* text;
        bool numbers, decimals, refused;
    } const cases[] = {
        {'5', 5, "12", true, false, false},    {'a', 5, "12", true, false, true},
        {',', 5, "12", true, false, true},     {'.', 5, "12", true, false, false},
        {8, 2, "12", true, false, false},      {',', 9, "12,5", true, true, true},
        {'.', 9, "12,5", true, true, false},   {',', 9, "12", true, true, false},
        {'7', 5, "12345", false, false, true},
    };
    for (const auto& c : cases)
        EXPECT_EQ(BloquearTecla(c.key, c.longest, c.text, c.numbers, c.decimals), c.refused)
            << c.key << c.text;
}

TEST_F(Servicios, Preferences) {
    EXPECT_EQ(LeerPreferencia("TECLAS", 1), "");  // no folder yet
    QDir(folder.path()).mkdir("etc");
    // Names match without regard to case or to blanks at the end.
    EXPECT_EQ(LeerPreferencia("TECLAS    ", 1), "00056");
    EXPECT_EQ(LeerPreferencia("chgprecio1", 1), "0");
    GuardarPreferencia("CHGPRECIO2", 1, "1");
    GuardarPreferencia("TECLAS", 1, "10003");
    // A line is the name filled up to ten characters, the number in two digits and the value:
    // CHGPRECIO2, 01 and 1. CHGPRECIO1 was never saved here, yet its default has its line.
    EXPECT_EQ(readTextLines(path("etc/preferencias.ini")),
              QStringList({"TECLAS    0110003", "CHGPRECIO1010", "CHGPRECIO2011"}));
}

TEST_F(Servicios, WhatIsLeftToDoStandsThereUntilItIsDone) {
    const QDate monday(2026, 12, 21), tuesday = monday.addDays(1);
    const Pendiente late{.que = "ventas.txt", .motivo = "write: ", .texto = "21/12/26", .dia = monday};
    AnotarPendiente({.que = "/01SZ", .motivo = "refused: ", .texto = "/01SZ (21:30)"});
    // A second note on the same thing does not add to the text; the first one, of 21:30, stays.
    AnotarPendiente({.que = "/01SZ", .motivo = "refused: ", .texto = "/01SZ (21:40)"});
    AnotarPendiente({.que = "/01EZ",
                     .motivo = "refused: ",
                     .texto = "/01EZ",
                     .repara = Repara::Ninguno,
                     .desde = QDateTime::currentDateTime().addSecs(60)});
    EXPECT_EQ(TextoPendientes(), "refused: /01SZ (21:30)") << "the import may still come";

    Pendiente other = late;
    other.que = "lineas.txt";
    const Pendiente failed{.que = "cab.txt", .motivo = "failed: ", .texto = "cab.txt (FTP)", .dia = tuesday};
    // The new list replaces what a former end of day had left, so the refused /01SZ disappears.
    // The two files of Monday share reason and text and are therefore told once.
    RenovarPendientes(Repara::FinDeDia, {failed, late, other});
    EXPECT_EQ(TextoPendientes(), "failed: cab.txt (FTP). write: 21/12/26");
    // The name matches in any case and the day must lie within the two dates. Monday's file goes,
    // but cab.txt is of Tuesday and outlives the next call. Without dates, as for lineas.txt
    // below, the day does not matter.
    QuitarPendiente("VENTAS.TXT", monday, tuesday);
    QuitarPendiente("cab.txt", monday, monday);
    EXPECT_EQ(TextoPendientes(), "failed: cab.txt (FTP). write: 21/12/26") << "one of two files, another day";
    QuitarPendiente("lineas.txt");
    EXPECT_EQ(TextoPendientes(), "failed: cab.txt (FTP)");
    RenovarPendientes(Repara::Ficheros, {});
    EXPECT_EQ(TextoPendientes(), "failed: cab.txt (FTP)") << "a whole end of day has left it";

    // Each shop has its own.
    makeFolder(path("t05"));
    // From here the notes belong to shop 5 in its folder t05, so renewing them must leave those of
    // the main folder alone.
    Estado.ModoMultitienda = true;
    Estado.NumeroTienda = 5;
    EXPECT_EQ(TextoPendientes(), "");
    RenovarPendientes(Repara::FinDeDia, {});
    Estado.ModoMultitienda = false;
    EXPECT_EQ(TextoPendientes(), "failed: cab.txt (FTP)");
    RenovarPendientes(Repara::FinDeDia, {});
    EXPECT_EQ(TextoPendientes(), "");
    // The line left is /01EZ: with Repara::Ninguno no renewal removes it, and its time to be shown
    // has not come.
    EXPECT_EQ(readTextLines(path("pendientes.txt")).size(), 1)
        << "nothing but the thing itself makes up for it";

    std::thread others[2];  // another program's notes are kept
    for (int which = 0; std::thread & thread : others)
        thread = std::thread([number = ++which] {
            for (int i = 0; i < 50; ++i) AnotarPendiente({.que = QString::number(i * 2 + number)});
        });
    for (std::thread& other : others) other.join();
    EXPECT_EQ(readTextLines(path("pendientes.txt")).size(), 101);
}

TEST_F(Servicios, PluOfACodeAndNewNumbers) {
    const Database db = Database::create(Rutas.RutaBaseDatos);
    db.createTable("articulo", {{"codigo", ColumnType::Long},
                                {"plu", ColumnType::Long},
                                {"posicion", ColumnType::Long},
                                {"borrado", ColumnType::Boolean},
                                {"tran_plu", ColumnType::Text}});
    for (int code : {30, 10, 20})
        db.execute("insert into articulo values(?,?,7,?,'*')", {code, code + 1, code == 20});
    EXPECT_EQ(PluDeCodigo(30), 31);
    // Zero stands both for a deleted article, such as 20, and for a code that does not exist.
    EXPECT_EQ(PluDeCodigo(20), 0);
    EXPECT_EQ(PluDeCodigo(99), 0);

    // Without the special password nothing is renumbered, so article 30 keeps PLU 31.
    RenumerarPluPosicion();
    EXPECT_EQ(PluDeCodigo(30), 31);
    Areas.PedirClaveEspecial = [](const QString& account) { return account == "FABRICA"; };
    RenumerarPluPosicion();
    EXPECT_EQ(
        db.value("select group_concat(codigo||'-'||plu||'-'||posicion) from (select * from articulo order "
                 "by codigo)")
            .text(),
        "10-1-1,20-2-2,30-3-3");
}

TEST_F(Servicios, ACompanionGetsItsOrder) {
    // The order file is deleted after the run, so the script copies it and notes its permissions
    // while it is there. Exit code 3 is reported as Incompleto, 0 as Hecho.
    placeProgram("dupliva", "cp fifo copia; ls -l fifo | cut -c1-10 > modo; exit 3");
    Parametros.DiasTotales = 5;
    UsuarioActual.Nombre = "luis";
    bool enabled = true;
    // Returns the former state, as the caller needs it to put back; the main window must be
    // enabled again after success and failure alike.
    Areas.HabilitarPrincipal = [&](bool now) { return std::exchange(enabled, now); };
    EXPECT_EQ(EjecutarHistorico("procTotalHistorico", ""), Historico::Incompleto);
    // Seven lines in a fixed order: database, settings, order, an empty argument, N for no active
    // users, the user and the section with a blank on both sides.
    EXPECT_EQ(readText(path("copia")), QStringList({Rutas.RutaBaseDatos, Rutas.RutaParametros,
                                                    "procTotalHistorico", "", "N", "luis", " 0 "})
                                               .join("\r\n") +
                                           "\r\n");
    EXPECT_EQ(readText(path("modo")), "-rw-------\n");
    EXPECT_FALSE(isPlainFile(path("fifo")));
    EXPECT_TRUE(enabled);

    placeProgram("dupliva", "exit 0");
    EXPECT_EQ(EjecutarHistorico("procTotalHistorico", ""), Historico::Hecho);
    QFile::remove(path("dupliva"));
    EXPECT_EQ(EjecutarHistorico("procTotalHistorico", ""), Historico::NoInstalado);
    // EjecutarHistorico reports a missing program by its result alone, whereas EjecutarAuxiliar
    // below tells the person.
    EXPECT_TRUE(person.messages.isEmpty());

    EjecutarAuxiliar("rpart", "");
    EXPECT_EQ(person.messages.value(0).text, "ortalin.exe not found. Can't execute order");
    // The file exists but cannot be run, so the start itself fails; that too gives a message, and
    // the order file must not stay behind.
    placeMarker(path("ortalin"));  // no program
    EjecutarAuxiliar("rpart", "");
    EXPECT_EQ(person.messages.size(), 2);
    EXPECT_FALSE(isPlainFile(path("ortalin.tmp")));
    EXPECT_TRUE(enabled);
}

TEST_F(Servicios, ARequestKeepsTheLettersOfAnyFolder) {
    // The first path fits a Western 8-bit character set, the second mixes Polish and Greek letters
    // that do not. Both must come back unchanged, while the order returns in lower case.
    for (const QString base : {"/señor/€/dbasevekta.mdb", "/señor/Žička Łąka/Πωλήσεις/dbasevekta.mdb"}) {
        EscribirPeticion(PeticionDupliva, {base, "ini", "ProcSiOSi", "", true, "Íñigo", 12});
        const PeticionAuxiliar read = LeerPeticion(PeticionDupliva);
        EXPECT_EQ(QStringList({read.baseDatos, read.orden, read.usuario}),
                  QStringList({base, "procsiosi", "Íñigo"}));
        EXPECT_TRUE(read.usuariosActivos && read.seccionUsuario == 12);
    }
}

TEST_F(Servicios, TheLogGoesOnWhenItsFileIsGoneOrTooLarge) {
    const auto lines = [this] { return readTextLines(path("logtessel.txt")).size(); };
    EscribirLog("one");
    EscribirLog("two");
    EXPECT_EQ(lines(), 2);
    // The log must not depend on a file that stays open: after the removal the next line starts a
    // new one.
    removeFile(path("logtessel.txt"));
    EscribirLog("three");
    EXPECT_EQ(lines(), 1);
    replaceFile(path("logtessel.txt"), QByteArray(2'000'000, 'x') + "\r\nlast\r\n");
    // The long first line moves to the archive and "last" remains, so "four" makes two lines.
    RecortarLog();
    EscribirLog("four");
    EXPECT_EQ(lines(), 2);
    // Growing the file fills it with zero bytes. At this size writing "five" first moves the whole
    // file to the archive and then starts anew.
    EXPECT_TRUE(QFile::resize(path("logtessel.txt"), 16'000'001));
    EscribirLog("five");
    EXPECT_EQ(lines(), 1);

    QProcess unpack;
    unpack.start("zcat", {path("logtessel.old.gz")});
    ASSERT_TRUE(unpack.waitForFinished(-1));
    const QByteArray former = unpack.readAll();
    // The archive holds both parts, since zcat reads joined gzip parts as one: 2'000'000 letters
    // with their line end, then the whole enlarged file. That is why "last" follows directly on
    // the long line.
    EXPECT_EQ(former.size(), 2'000'002 + 16'000'001);
    EXPECT_TRUE(former.contains("x\r\nlast\r\n") && former.contains("four"));
}
