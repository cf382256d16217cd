/*
 * Checks the file of command line options: how its default is written, how a typed option finds
 * its definition and which files tell the result of a job. Options are looked up with one shop and
 * with several, since the mode decides which forms of a shop number are accepted. Results end as
 * marker files and, with several shops, in a summary as well.
 */
#include "automation/commands/definiciones.h"
#include "automation/commands/resultado.h"
#include "platform/files/textfile.h"
#include "tests/support/programfolder.h"

class Comandos : public InProgramFolder {
  protected:
    // Place of the definition in the file, from 1; 0: none.
    int lugar(const QString& linea) const {
        const auto definicion = BuscarComando(linea);
        if (!definicion) return 0;
        const auto todas = LeerComandos();
        // The definition found may have its shop number adapted, so that form is compared too. A
        // result of -1 means a definition that isn't in the file.
        for (qsizetype i = 0; i < todas.size(); ++i)
            if (todas[i].Opcion == definicion->Opcion || AdaptarTienda(todas[i].Opcion) == definicion->Opcion)
                return int(i) + 1;
        return -1;
    }
    QStringList marcas() const {
        return QDir(folder.path()).entryList({"env*.dat", "rec*.dat"}, QDir::Files, QDir::Name);
    }
};

TEST_F(Comandos, DefaultFile) {
    EscribirComandosDefecto();
    QFile file(path("cmdlinevekta.cfg"));
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    const QByteArray bytes = file.readAll();
    // The í is a single byte, as in Latin-1, and lines end in CR LF. The 108 lines are 36 commands
    // of three lines each.
    EXPECT_TRUE(bytes.startsWith("/01U\r\n1   Env\xEDo de Base Maestra\r\nN\r\n/01UZ\r\n"));
    EXPECT_EQ(bytes.count("\r\n"), 108);
    EXPECT_EQ(LeerComandos().last().accion(), 33);
    placeMarker(path("tesselmulti.exe"));
    EscribirComandosDefecto();
    EXPECT_EQ(readTextLines(path("cmdlinevekta.cfg")).first(), "/###U");
}

TEST_F(Comandos, AreFound) {
    // Neither case nor what follows a space matters, but the length does: /01UZZ finds nothing.
    // One shop answers to /MOS01, several to /mos001.
    struct {
        const char* linea;
        int sola, varias;  // with one shop, with several
    } const casos[] = {
        {"/01UZ", 2, 2},        {"/001UZ", 2, 2},  {"/01uz", 2, 2},    {"/01UZ /otra", 2, 2},
        {"/01U", 1, 1},         {"/005TZ", 0, 4},  {"/05TZ", 0, 4},    {"/005", 0, 0},
        {"/01", 0, 0},          {"/", 0, 0},       {"/01UZZ", 0, 0},   {"01UZ", 0, 0},
        {"/MOS", 0, 0},         {"/MOS01", 11, 0}, {"/mos001", 0, 11}, {"/BACKUP", 20, 20},
        {"/01GLOBAL2", 33, 33},
    };
    for (const bool varias : {false, true}) {
        Estado.ModoMultitienda = varias;
        EscribirComandosDefecto();
        for (const auto& caso : casos)
            EXPECT_EQ(lugar(caso.linea), varias ? caso.varias : caso.sola) << caso.linea << varias;
    }
    // What a command may lack, and a record that is cut short.
    Estado.ModoMultitienda = false;
    replaceTextLines(path("cmdlinevekta.cfg"), {"/A?B", "1", "Y", "/C??", "2", "Y", "/D", "15 x"});
    EXPECT_EQ(lugar("/AXB"), 1);
    EXPECT_EQ(lugar("/A"), 0);
    EXPECT_EQ(lugar("/C"), 2);
    EXPECT_EQ(lugar("/D"), 3);
    EXPECT_EQ(BuscarComando("/D")->accion(), 15);
    EXPECT_FALSE(BuscarComando("/D")->terminaPrograma());
    removeFile(path("cmdlinevekta.cfg"));
    EXPECT_EQ(lugar("/D"), 0);
}

TEST_F(Comandos, LeaveTheirResult) {
    // 10001 and 10002 are a good and a failed send, 1 and 2 a good and a failed reception.
    EscribirResultado(10002);
    EscribirResultado(1);
    EXPECT_EQ(marcas(), (QStringList{"enverr.dat", "recok.dat"}));
    EXPECT_FALSE(isPlainFile(path("resumen.txt")));
    BorrarMarcasTrabajo();
    EXPECT_EQ(marcas(), QStringList());

    Estado.ModoMultitienda = true;
    Estado.NumeroTienda = 7;
    makeFolder(path("t07"));
    EscribirResultado(10001);
    EXPECT_TRUE(isPlainFile(path("t07/envok.dat")));
    // Even without a folder to take a marker, the result still adds its three lines to the
    // summary.
    Estado.NumeroTienda = 123;  // without a folder
    EscribirResultado(2);
    QStringList resumen = readTextLines(path("resumen.txt"));
    ASSERT_EQ(resumen.size(), 6);
    EXPECT_EQ(resumen[1], QString(27, u'-'));
    EXPECT_EQ(resumen[2], "Tienda 07 : Envio Correcto");
    EXPECT_EQ(resumen[4], QString(55, u'-'));
    EXPECT_EQ(resumen[5], "Tienda 123 : Recepción Erronea.");

    // At exactly this size the file still grows. The next result finds it larger and starts it
    // anew, leaving three lines.
    replaceFile(path("resumen.txt"), QByteArray(1'000'000, 'x'));
    EscribirResultado(10001);
    EXPECT_GT(QFileInfo(path("resumen.txt")).size(), 1'000'000);
    EscribirResultado(10001);
    EXPECT_EQ(readTextLines(path("resumen.txt")).size(), 3);
}
