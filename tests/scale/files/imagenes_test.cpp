/*
 * Sends the shop's pictures to a bench scale and checks which folder each one reaches and what the
 * user is told. The fixture puts files into the program's pictures folder and fills a shop
 * database that names only some of them. The tests then send and list the scale's folders, and
 * since listing also empties them, each later listing shows only what was sent in between. Several
 * tests also break an address or a service first, to see that the error is told and that a later
 * send works.
 */
#include "scale/files/imagenes.h"

#include <QDir>

#include "platform/files/textfile.h"
#include "platform/link/ssh.h"
#include "tests/support/besidescale.h"
#include "tests/support/shop.h"

namespace {

class Pictures : public BesideScale {
  protected:
    // Each file holds its own name as content. The rows are chosen for the edge cases: Oferta.png
    // is OFERTA.png in the shop, missing.png has no file, unused.png has no row, and article 201
    // has only blanks.
    Pictures() {
        for (const char* file : {"items/pan.png", "items/Oferta.png", "items/unused.png", "vendors/ana.png",
                                 "families/cerdo.png", "logos/logo.png", "publi.png", "notes.txt"}) {
            makeFolder(folderOf(path(QString("pictures/") + file)));
            replaceText(path(QString("pictures/") + file), file);
        }
        shop.execute(
            "insert into articulo(codigo,imagen,imagen2) values (101,'C:\\fotos\\pan.png','OFERTA.png'),"
            "(106,'missing.png',null),(201,' ',' ')");
        shop.execute("insert into fam_code(codi_fam,imagen) values (2,'cerdo.png')");
        shop.execute("insert into vendedor(codi_vend,imagen) values (1,'ana.png')");
    }

    // The empty folder name stands for Pictures itself, which gives the entry ":publi.png".
    static QString onScale() {
        QStringList found;
        for (const QString folder : {"Items", "Families", "Vendors", "", "Logos"}) {
            QDir dir(scaleFile("home/dezazez/Pictures/" + folder));
            found.append(folder + ':' + dir.entryList(QDir::Files, QDir::Name).join(','));
            for (const QString& file : dir.entryList(QDir::Files)) dir.remove(file);
        }
        return found.join(' ');
    }

    const Database shop = makeShop();
};

TEST_F(Pictures, GoToTheFoldersOfTheirKind) {
    EnviarImagenes();
    EXPECT_EQ(onScale(), "Items:pan.png Families:cerdo.png Vendors:ana.png :publi.png Logos:logo.png");
    EnviarImagenes(true);
    // With true the whole items folder goes, even unused.png, and nothing from the other folders.
    EXPECT_EQ(onScale(), "Items:Oferta.png,pan.png,unused.png Families: Vendors: : Logos:");
    EXPECT_EQ(person.waits.first(), "Starting Transfer...");
    EXPECT_EQ(person.waits.last(), "") << "the notice is gone";
}

TEST_F(Pictures, WhoGetsNoneIsToldAtTheEnd) {
    Switch_mode();
    ConexionBalanza.execute("update scales set ip='10.0.0.8' where number=1");
    EnviarImagenes();
    EXPECT_TRUE(onScale().startsWith("Items:pan.png"));
    ASSERT_EQ(person.messages.size(), 1);
    EXPECT_TRUE(person.messages[0].text.startsWith("La balanza 10.0.0.8 no contesta"));
    atScale({"bench", "reload"});
}

TEST_F(Pictures, OfArticlesWithTheirNamesOnTheScale) {
    Switch_mode();
    ConexionBalanza.execute("update items set icon='own.png' where code=201");
    EnviarImagenesArticulos();
    // The file arrives under the shop's spelling, OFERTA.png, while the send of the whole folder
    // kept the spelling on disk.
    EXPECT_EQ(onScale(), "Items:OFERTA.png,pan.png Families: Vendors: : Logos:");
    const ServerRows items =
        ConexionBalanza.query("select icon,adimg from items where code in (101,106,201) order by code");
    EXPECT_EQ(items[0]["icon"].text() + items[0]["adimg"].text(), "pan.pngOFERTA.png");
    // The name is written to the scale even though there is no such file to send.
    EXPECT_EQ(items[1]["icon"].text() + items[1]["adimg"].text(), "missing.png");
    EXPECT_EQ(items[2]["icon"].text(), "own.png") << "a blank is no picture";
}

TEST_F(Pictures, GoToNoNewHostThatOnlyAFalseServerScaleNames) {
    Switch_mode();
    ConexionBalanza.execute("update scales set ip='127.0.0.2'");
    atScale({"bench", "stop", "ssh"});
    QFile::remove(scaleFile("etc/ssh/host_key"));
    atScale({"bench", "start", "ssh"});
    EXPECT_THROW(EnviarImagenes(), SshError);
    // The refused host must not be recorded as known. The same send goes through only once the
    // file of known keys is gone.
    EXPECT_FALSE(readText(path("etc/clavesssh.txt")).contains("127.0.0.2"));

    removeFile(path("etc/clavesssh.txt"));  // the scale was replaced
    EnviarImagenes();
    EXPECT_TRUE(onScale().startsWith("Items:pan.png"));
    atScale({"bench", "reload"});
}

TEST_F(Pictures, AnErrorReachesTheCallerAndLeavesNothingOpen) {
    Switch_mode();
    atScale({"bench", "kill", "ssh"});
    EXPECT_THROW(EnviarImagenes(), SshError);
    EXPECT_EQ(person.waits.last(), "");
    atScale({"bench", "start", "ssh"});
    EnviarImagenes();
    EXPECT_TRUE(onScale().startsWith("Items:pan.png"));

    ConexionBalanza.execute("update scales set ip=''");
    // Drops the notices of the sends above, so that an empty list proves that this one gave none.
    person.waits.clear();
    EnviarImagenes();
    EXPECT_TRUE(person.waits.isEmpty()) << "no scale, no notice";
}

}  // namespace
