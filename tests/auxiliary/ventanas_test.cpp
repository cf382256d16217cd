#include "auxiliary/listings/listados.h"
#include "auxiliary/windows/frmbackup.h"
#include "auxiliary/windows/frmlistoptions.h"
#include "auxiliary/windows/frmngt.h"
#include "auxiliary/windows/frmordenar.h"
#include "auxiliary/windows/frmsplash.h"
#include "auxiliary/windows/frmtotales.h"
#include "tests/auxiliary/auxiliar.h"
#include "tests/support/languages.h"

namespace {

using VentanasAuxiliar = ConAuxiliar;

TEST_F(VentanasAuxiliar, AllFitInAllLanguages) {
    expectAllFit({listed<FrmBackup>("FrmBackup"), listed<FrmListOptions>("FrmListOptions"),
                  listed<frmnGT>("frmnGT"), listed<FrmOrdenar>("FrmOrdenar"),
                  listed<AvisoInforme>("FrmSplash"), listed<FrmTotales>("FrmTotales")});
}

TEST_F(VentanasAuxiliar, OnlyItsButtonLeavesTheQuestionOfTheOrder) {
    FrmOrdenar question;
    question.show();
    question.close();
    ASSERT_TRUE(question.isVisible());
    click(question.option("Option1", 1));
    click(question.button("Command1"));
    EXPECT_FALSE(question.isVisible());
    EXPECT_EQ(question.elegido(), PorPlu);
}

TEST_F(VentanasAuxiliar, TheChoiceOfOutputWritesAPageOrPrints) {
    FrmListOptions window;
    window.documento = PrepararInforme(ListadoVendedores());
    window.show();
    click(window.button("Command1"));
    EXPECT_TRUE(readFile(path("dirtmpvekta/report.htm")).contains("Vendedores"));
    person.texts = {path("x.pdf")};
    click(window.button("Command2"));
    EXPECT_EQ(pdfPages(path("x.pdf")).size(), 1);
    EXPECT_TRUE(window.isVisible());
}

}  // namespace
