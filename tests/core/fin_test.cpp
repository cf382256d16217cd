#include "core/ending/fin.h"

#include "core/shop/compactar.h"
#include "core/texts/textos.h"
#include "platform/data/database.h"
#include "platform/files/textfile.h"
#include "tests/support/programfolder.h"

class Fin : public InProgramFolder {
  protected:
    // A database of empty pages; its size.
    qint64 makeLooseDatabase() {
        const Database db = Database::open(Rutas.RutaBaseDatos);
        db.execute(
            "insert into t with n(i) as (select 1 union all select i+1 from n where i<5000) "
            "select 'some text to fill the page' from n");
        db.execute("delete from t");
        return size();
    }
    qint64 size() const { return QFileInfo(Rutas.RutaBaseDatos).size(); }
};

TEST_F(Fin, LeavesNoMarkersAndASmallDatabase) {
    Database::create(Rutas.RutaBaseDatos).createTable("t", {{"x"}});
    const qint64 loose = makeLooseDatabase();
    for (const char* marker : {"laststart", "tesselrun.txt", "killtessel", "vendrapix"})
        placeMarker(path(marker));
    Areas.STOPALL = [] { throw std::runtime_error("no mailbox"); };
    EXPECT_THROW(FinalizarPrograma(false), ProgramEnded);
    EXPECT_EQ(size(), loose);
    for (const char* marker : {"laststart", "tesselrun.txt", "killtessel"})
        EXPECT_FALSE(isPlainFile(path(marker)));

    removeFile(path("vendrapix"));
    EXPECT_THROW(FinalizarPrograma(true), ProgramEnded);
    EXPECT_EQ(size(), loose);
    EXPECT_THROW(FinalizarPrograma(false), ProgramEnded);
    EXPECT_LT(size(), loose / 2);
    EXPECT_TRUE(readTextLines(path("logtessel.txt"))
                    .last()
                    .endsWith(" Program Finished ************************************"));
}

TEST_F(Fin, AFatalErrorEndsInTheWayItNames) {
    placeMarker(path("tesselrun.txt"));
    EXPECT_THROW(TerminarPorError(FatalError("quiet", {.shown = false})), ProgramEnded);
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("quiet"));
    EXPECT_TRUE(isPlainFile(path("tesselrun.txt")));
    EXPECT_THROW(TerminarPorError(FatalError("told", {.exit = FatalError::Exit::Quick, .announced = true})),
                 ProgramEnded);
    EXPECT_FALSE(isPlainFile(path("tesselrun.txt")));
    ASSERT_EQ(person.messages.size(), 1);
    EXPECT_EQ(person.messages[0].text, "told\r\n" + LeerTextoIdioma(Txt::ProgramaSeCerrara));
}

TEST_F(Fin, AShopsDatabaseIsCompactedEveryEleventhTime) {
    Database::create(Rutas.RutaBaseDatos).createTable("t", {{"x"}});
    const qint64 loose = makeLooseDatabase();
    Estado.ModoMultitienda = true;
    Estado.NumeroTienda = 7;
    CompactarBaseDatos();  // no folder to count in
    QDir(folder.path()).mkdir("t07");
    const std::pair<const char*, const char*> counts[] = {{"", "1"}, {"4", "5"}, {"9", "10"}};
    for (const auto& [before, after] : counts) {
        replaceText(path("t07/compact.txt"), before);
        CompactarBaseDatos();
        EXPECT_EQ(readText(path("t07/compact.txt")), after + QString("\r\n"));
    }
    EXPECT_EQ(size(), loose);
    CompactarBaseDatos();
    EXPECT_EQ(readText(path("t07/compact.txt")), "0\r\n");
    EXPECT_LT(size(), loose / 2);
}
