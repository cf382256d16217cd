/*
 * Saves shops into a dated zip archive and restores them, with real files on a small disk that can
 * be filled up. The fixture prepares the backup folder and a shop t05 holding "old"; tests then
 * overwrite it with "new" and restore, so the words that shopHolds returns tell where the content
 * came from. Those words stand for the database, tesselqn.ini and tienda.cfg, in this order.
 * Trouble comes from an open transaction, altered archives, a missing or lying zip.exe, a full
 * disk and kills during the work, and the reported outcome is compared with what the files hold.
 */
#include <QDirIterator>

#include "auxiliary/windows/frmbackup.h"
#include "core/shop/tienda.h"
#include "platform/data/filecare.h"
#include "platform/process/program.h"
#include "tests/auxiliary/auxiliar.h"
#include "tests/support/otherprogram.h"
#include "tests/support/script.h"
#include "tests/support/smalldisk.h"
#include "tests/support/windows.h"

namespace {

class Copias : public OnSmallDisk, public ConAuxiliar {
  protected:
    Copias() {
        EXPECT_TRUE(PrepararCarpetaBackup());
        putShop("t05", "old");
    }

    // The fixed date leads to backup_230209.zip, the file that name and archive stand for, so the
    // date and that name have to change together.
    Salida copy(const QString& shop = "t05") { return CopiarTienda(shop, QDate(2023, 2, 9)).salida; }
    Salida restore() { return RestaurarTienda(name, 5).salida; }
    // Looks through the whole test folder for working folders left behind. QDir::Hidden is needed
    // because names with a leading dot are passed over without it.
    bool leftovers() const {
        return QDirIterator(folder.path(), {".ortalin-*"}, QDir::Dirs | QDir::Hidden,
                            QDirIterator::Subdirectories)
            .hasNext();
    }
    // Runs the real zip inside the test folder, so that entries get relative names such as
    // t05/tienda.cfg. A failing ASSERT_TRUE ends this helper but not the test that called it.
    void zip(const QStringList& arguments) {
        ASSERT_TRUE(runProgram({"zip", QStringList{"-q", archive} + arguments, folder.path()}).ok());
    }

    // Kills a process that does the work, at ten moments of it.
    void killAtTenMoments(const std::function<void()>& prepare, const std::function<void()>& work,
                          const std::function<void()>& check) {
        // The first run is left undisturbed to learn how long the work takes, in microseconds. If
        // it took 50000, the kills come about 5000, 10000 and so on up to 50000 after the start.
        // Each round prepares anew, because a killed one may have left the files in another state.
        prepare();
        QElapsedTimer whole;
        whole.start();
        work();
        const qint64 lasted = whole.nsecsElapsed() / 1000;
        for (int moment = 1; moment <= 10; ++moment) {
            prepare();
            OtherProgram other([&](auto ready) {
                ready();
                work();
            });
            QThread::usleep(ulong(lasted * moment / 10));
            other.stop();
            check();
        }
    }

    // name has to be declared before archive, whose initialiser reads it.
    const QString name = "backup_230209.zip", archive = path("my copies/" + name);
};

QStringList lines(const ListBox& list) {
    QStringList all;
    for (int i = 0; i < list.count(); ++i) all.append(list.item(i)->text());
    return all;
}

TEST_F(Copias, ShopsAreSavedAndComeBackThroughTheWindow) {
    putShop("T123", "big");
    putShop("t07", "bare");
    putShop("t08", "skipped");
    // The article is marked as sent before the copy. The check after the restore expects
    // PorEnviar, so restoring has to reset the mark.
    sql(u"update articulo set tran_plu='%1'"_qs.arg(Value(Enviado).text()), path("t05/dbasevekta.mdb"));
    // t08 enters the archive of 9 February while it is still complete. The window then makes a
    // second archive without it, so the two entries in the list offer different shops.
    ASSERT_EQ(copy("t08"), Salida::Hecho);
    // A shop without tienda.cfg is still saved, though logged as ERROR; one without tesselqn.ini
    // is skipped.
    for (const char* gone : {"t07/tienda.cfg", "t08/tesselqn.ini"}) removeFile(path(gone));
    placeMarker(path("my copies/backup_old.zip"));

    FrmBackup window;
    window.load();
    window.show();
    ListBox &copies = window.get<ListBox>("List1"), &shops = window.get<ListBox>("List2"),
            &log = window.get<ListBox>("List3");
    click(window.button("Command1", 0));  // "No" is preset
    EXPECT_EQ(log.count(), 0);
    person.answers = {Answer::Yes};
    click(window.button("Command1", 0));
    EXPECT_EQ(lines(log).join('/'),
              "Copiando Tienda 05/OK/Copiando Tienda 07/ERROR/Copiando Tienda 23/Copiando Tienda 123/OK");
    EXPECT_EQ(Auxiliar.salida, Salida::SinDescripcion);
    ASSERT_EQ(copies.count(), 2);
    EXPECT_EQ(lines(copies)[0], "Fecha : 09/02/23Nombre : backup_230209.zip");

    click(window.button("Command1", 2));
    EXPECT_EQ(person.messages.last().text, "Seleccione una copia.");
    copies.setTicked(0, true);
    EXPECT_EQ(lines(shops), QStringList{"Tienda 8"});
    copies.setTicked(1, true);
    EXPECT_FALSE(copies.isTicked(0));
    EXPECT_EQ(lines(shops), (QStringList{"Tienda 5", "Tienda 7", "Tienda 123"}));

    QDir(path("t05")).removeRecursively();
    putShop("t07", "new");
    replaceText(path("T123/dbasevekta.mdb"), "ruined, and longer than a header of a database could ever be");
    log.clear();
    click(window.button("Command1", 1));
    click(window.button("Command1", 2));  // "No" is preset
    EXPECT_EQ(log.count(), 0);
    // This archive appears after the list was read. The first round must therefore restore
    // nothing, which the empty log at the start of the second round proves; the second round does
    // the work.
    placeMarker(path("my copies/backup_991231.zip"));
    for (int again = 0; again < 2; ++again) {
        EXPECT_EQ(log.count(), 0);
        copies.setTicked(1, true);
        click(window.button("Command1", 1));
        person.answers = {Answer::Yes};
        click(window.button("Command1", 2));
    }
    EXPECT_EQ(lines(log).join('/'),
              "Restaurando Tienda 5/OK/Restaurando Tienda 7/ERROR/Restaurando Tienda 123/OK");
    // t07 keeps the "new" tienda.cfg because its copy contains none.
    EXPECT_EQ((QStringList{shopHolds("t05"), shopHolds("t07"), shopHolds("T123")}),
              (QStringList{"old|old|old", "bare|bare|new", "big|big|big"}));
    EXPECT_EQ(Database::open(path("t05/dbasevekta.mdb")).value("select tran_plu from articulo"),
              Value(PorEnviar));
    EXPECT_FALSE(leftovers());
    picture(window, "FrmBackup-used");
}

TEST_F(Copias, AShopInUseIsSavedAsLastStoredAndNotRestored) {
    // The other process holds a change that is not committed. The copy must contain the last
    // committed "old" and not "half", while a restore has to be refused without touching any of
    // the three files.
    OtherProgram collecting([&](auto ready) {
        const Database shop = Database::open(path("t05/dbasevekta.mdb"));
        const Transaction open(shop);
        shop.execute("update articulo set des_plu1='half'");
        ready();
        pause();
    });
    EXPECT_EQ(copy(), Salida::Hecho);
    replaceText(path("t05/tesselqn.ini"), "new");
    const QFile::Permissions own = QFile::ReadOwner | QFile::WriteOwner;
    QFile::setPermissions(path("t05/tesselqn.ini"), own);
    EXPECT_EQ(RestaurarTienda(name, 5).motivo, LeerTextoIdioma(Txt::BaseEnUso));
    collecting.stop();
    EXPECT_EQ(shopHolds("t05"), "old|new|old");
    sql("update articulo set des_plu1='later'", path("t05/dbasevekta.mdb"));
    // The replaced database is kept as dbasevekta-1.mdb. Restoring twice shows that the second run
    // does not overwrite the "later" in it.
    for (int time = 0; time < 2; ++time) EXPECT_EQ(restore(), Salida::Hecho);
    EXPECT_EQ(shopHolds("t05"), "old|old|old");
    EXPECT_EQ(Database::open(path("t05/dbasevekta-1.mdb")).value("select des_plu1 from articulo"), "later");
    // The mask 0x0700 removes the User flags, which Qt reports for the current user next to the
    // Owner flags set above.
    EXPECT_EQ(QFile::permissions(path("t05/tesselqn.ini")) & ~QFile::Permissions(0x0700), own);
}

TEST_F(Copias, ABadEntryLeavesTheShopUntouched) {
    // With -0 the entries are stored uncompressed, so the word can be found in the bytes of the
    // archive. The database comes first, hence the first match lies in it, and after the change
    // its checksum no longer fits.
    zip({"-0", "t05/dbasevekta.mdb", "t05/tesselqn.ini", "t05/tienda.cfg"});
    const QByteArray good = readFile(archive);
    putShop("t05", "new");
    QByteArray changed = good;
    changed[changed.indexOf("old")] = 'O';  // in the database, which stays a sound one
    replaceFile(archive, changed);
    EXPECT_EQ(restore(), Salida::Fallo);

    replaceFile(archive, good);
    QFile::rename(path("t05/tesselqn.ini"), path("aside"));
    QFile::link(path("aside"), path("t05/tesselqn.ini"));
    // --symlinks stores the link itself instead of the content it leads to, and such an entry must
    // make the restore fail.
    zip({"--symlinks", "t05/tesselqn.ini"});
    EXPECT_EQ(restore(), Salida::Fallo);
    EXPECT_EQ(shopHolds("t05"), "new|new|new");

    // A zip archive has its directory at the end, so the shortened file cannot be listed.
    replaceFile(archive, good.left(1000));
    EXPECT_THROW(TiendasDeCopia(name), std::runtime_error);
}

TEST_F(Copias, AnOlderDatabaseIsRestoredAllTheSame) {
    sql("drop table fichavacuno", path("t05/dbasevekta.mdb"));
    copy();
    EXPECT_EQ(restore(), Salida::Hecho);
}

TEST_F(Copias, NeitherARuinedShopNorAFailingArchiverSpoilsTheDaysArchive) {
    ASSERT_EQ(copy(), Salida::Hecho);
    const QByteArray before = readFile(archive);
    replaceFile(path("t05/dbasevekta.mdb"), {});
    EXPECT_EQ(copy(), Salida::Fallo);
    putShop("t05", "new");
    removeFile(path("zip.exe"));
    EXPECT_TRUE(CopiarTienda("t05", QDate(2023, 2, 9)).motivo.contains("zip.exe"));
    makeScript(path("zip.exe"), "echo 'adding (deflated 90%)'\n");
    EXPECT_EQ(copy(), Salida::Fallo);
    EXPECT_TRUE(readFile(archive) == before);
}

TEST_F(Copias, OnAFullDiskNoOkIsFalse) {
    ASSERT_EQ(copy(), Salida::Hecho);
    const QByteArray before = readFile(archive);
    const qint64 size = QFileInfo(path("t05/dbasevekta.mdb")).size();
    QSet<bool> outcomes;
    // Big steps lead up to the size of the database and small ones past it, where success begins.
    // With a size of 400000 the rooms are 0, 100000, 200000, 300000, 400000, 412288 and so on
    // below 600000.
    for (qint64 room = 0; room < size + 200'000; room += room < size - 40'000 ? size / 4 : 12'288) {
        disk.makeRoom();
        replaceFile(archive, before);
        putShop("t05", "new");
        disk.fill(room);
        const bool restored = restore() == Salida::Hecho;
        EXPECT_EQ(shopHolds("t05"), restored ? "old|old|old" : "new|new|new") << room;

        disk.makeRoom();
        putShop("t05", "new");
        disk.fill(room);
        const bool copied = copy() == Salida::Hecho;
        // Space is freed first, so that this restore cannot fail for lack of it and shows what the
        // copy left in the archive.
        disk.makeRoom();
        EXPECT_EQ(restore(), Salida::Hecho);
        EXPECT_EQ(shopHolds("t05"), copied ? "new|new|new" : "old|old|old") << room;
        outcomes << restored << copied;
    }
    // Both success and failure must have occurred; otherwise the rooms tried never crossed the
    // limit and the loop proved little.
    EXPECT_EQ(outcomes.size(), 2);
    EXPECT_FALSE(leftovers());
}

TEST_F(Copias, KilledAnywhereEachFileIsTheOldOrTheNewOne) {
    ASSERT_EQ(copy(), Salida::Hecho);
    const QByteArray before = readFile(archive);
    const auto prepare = [&] {
        replaceFile(archive, before);
        putShop("t05", "new");
    };
    killAtTenMoments(
        prepare, [&] { copy(); },
        [&] {
            EXPECT_EQ(restore(), Salida::Hecho);
            EXPECT_TRUE(shopHolds("t05") == "old|old|old" || shopHolds("t05") == "new|new|new");
        });
    killAtTenMoments(
        prepare, [&] { restore(); },
        [&] {
            // A killed restore may leave old and new files side by side, but none half written,
            // and the database has to be sound.
            EXPECT_EQ(databaseFault(path("t05/dbasevekta.mdb")), "");
            for (const QString& file : shopHolds("t05").split(u'|'))
                EXPECT_TRUE(file == "old" || file == "new");
        });
}

}  // namespace
