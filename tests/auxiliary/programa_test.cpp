// The shipped programs, as another program starts them.
#include "core/handoff/auxiliar.h"
#include "core/settings/ficheroparametros.h"
#include "platform/process/program.h"
#include "tests/auxiliary/auxiliar.h"
#include "tests/support/script.h"

namespace {

class Programas : public ConAuxiliar {
  protected:
    // Output and exit status are joined into one text, so the last digit of an expected text is
    // the status.
    QString launch(const QStringList& words) {
        const ProgramResult result = runProgram({path("rondvela"), words, folder.path(), true});
        return result.output + QString::number(result.status);
    }
};

TEST_F(Programas, TheLauncherRunsWhatLiesInItsFolder) {
    makeScript(path("tool"), "echo bare");
    EXPECT_EQ(launch({"tool"}), "bare\nData... 2\n0");
    // tool.exe is preferred to the bare name, and tool.com below to both. The arguments arrive
    // unsplit and unexpanded, the number after Data counts the launcher itself, and the tool's
    // status 3 is not passed on.
    makeScript(path("tool.exe"), R"(echo "$#:$1"; exit 3)");
    EXPECT_EQ(launch({"tool", "a b", "$HOME"}), "2:a b\nData... 4\n0");
    makeScript(path("tool.com"), "echo first");
    EXPECT_EQ(launch({path("tool")}), "first\nData... 2\n0");
    // echo exists on the system but not in the launcher's folder, so it is not found.
    EXPECT_EQ(launch({"echo", "a"}), "rondvela: echo: No such file or directory\nData... 3\n1");
    EXPECT_FALSE(launch({}).endsWith('0'));
}

TEST_F(Programas, TheMainProgramsOrderIsCarriedOutAndACrashIsTold) {
    GuardarParametros();
    sql("insert into gtarti(modo,fecha,pesetas) values(1,'2023-02-09',2.5)");
    EXPECT_TRUE(EjecutarAuxiliar("gtarti", "0"));
    EXPECT_EQ(work("select pesetas from totales"), QStringList{"2.5"});
    EXPECT_TRUE(person.messages.isEmpty());

    // The script kills itself and so leaves no exit status, which must be told as a crash and not
    // as a refusal.
    makeScript(path("ortalin"), "kill -9 $$");
    EXPECT_FALSE(EjecutarAuxiliar("rpart", ""));
    EXPECT_EQ(person.messages.size(), 1);
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("crashed"));
}

TEST_F(Programas, TheExitStatusTellsHowItWent) {
    EXPECT_EQ(run("ortalin"), 1);
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("This program must be executed by TesselQN"));
    putShop("t05", "x");
    removeFile(path("t05/tienda.cfg"));
    request("hazbackupmulti", "my copies");
    // Status 2 tells of a copy that was made although a shop lacked a file; the archive is there
    // all the same.
    EXPECT_EQ(run("ortalin"), 2);
    EXPECT_EQ(QDir(path("my copies")).entryList(QDir::Files).size(), 1);
}

}  // namespace
