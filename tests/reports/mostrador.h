/*
 * Lets a test fill the shop's ticket tables and then read the ticket window back as plain text.
 * Sales go in through anadir, with vender building the usual header and lines on top of it. The
 * readers reach the form through ventana(), and cells go through lista(), which first lets waiting
 * events run. Messages read by avisos() and files read by informe() are used up, so the next call
 * finds what came since.
 */
#pragma once
#include "platform/files/textfile.h"
#include "tests/support/content.h"
#include "tests/support/languages.h"
#include "tests/support/pdf.h"
#include "tests/support/shop.h"
#include "ui/tickets/consulta.h"
#include "ui/tickets/historico.h"

using enum ListasFiltro::Lista;

// A shop with the ticket window, worked by its controls.
class ConTiquets : public InShop {
  protected:
    ConTiquets() {
        speak(0);
        Parametros.NombreEmpresa = "Casa Peña";
        Parametros.ExportRuta = path("out");
        makeFolder(path("out"));
    }
    // Forms that a test opened go before the base class is destroyed, and the short wait lets
    // events they left behind run while the shop still stands.
    ~ConTiquets() override {
        if (isLoaded<FrmConsultaTiquets>()) form<FrmConsultaTiquets>().unload();
        if (isLoaded<fechaHistorico>()) form<fechaHistorico>().unload();
        QTest::qWait(1);
    }

    // A sale of 2 March 2026 with so many lines; `propias` go before the usual columns.
    void vender(const Columns& propias = {}, int lineas = 0) {
        // The counter is raised first, so the first sale of a test is 00001.
        anadir("cabecera", Columns{{"nume", u"%1"_qs.arg(++numero, 5, 10, QChar('0'))},
                                   {"fecha", "02/03/26"},
                                   {"d_fecha", QDate(2026, 3, 2)},
                                   {"hora", "09:00:00"},
                                   {"seccion", "1"},
                                   {"balanza", 1},
                                   {"vended", "7"},
                                   {"typtic", "1"},
                                   {"stpetic", "16"},
                                   {"codcli", "0"},
                                   {"tipoPago", 0}} +
                               propias);
        // Lines copy their header from the newest cabecera row, so the header must be stored
        // first. They go in from the highest number down: with three lines the stored order is 3,
        // 2, 1.
        for (int linea = lineas; linea > 0; --linea)
            shop.execute(
                "insert into "
                "tickets(nume,date,d_fecha,hour,secc,numbal,vendor,typtic,stpetic,numlin,code,plu,item,"
                "price,weight,amount,iva,porcentaje) select "
                "nume,fecha,d_fecha,hora,seccion,balanza,vended,typtic,"
                "stpetic,?,'12','3','JAMÓN',2.5,0.4,1,2,10 from cabecera order by rowid desc limit 1",
                {QString::number(linea)});
    }
    void anadir(const QString& tabla, const Columns& columnas) {
        Recordset ninguna = shop.query("select * from " + tabla + " where 0");
        storeRow(ninguna, columnas);
    }

    static FrmConsultaTiquets& ventana() {
        form<FrmConsultaTiquets>().show();
        return form<FrmConsultaTiquets>();
    }
    static RowsBox& lista(const char* nombre = "Lista") {
        QApplication::processEvents();  // the rows are read when none waits any more
        return ventana().get<RowsBox>(nombre);
    }
    static void elegir(int filtro, const QString& texto) {
        ventana().combo("CmbFiltro", filtro).setText(texto);
        // A text that the box did not take fails here; the failure ends this function but not the
        // calling test.
        ASSERT_EQ(ventana().combo("CmbFiltro", filtro).text(), texto);
    }
    // Like content(); the columns count from 1.
    static QString celdas(const QList<int>& columnas, const char* nombre = "Lista") {
        QStringList filas;
        for (int fila = 0; fila < lista(nombre).count(); ++fila) {
            QStringList textos;
            for (const int columna : columnas) textos += lista(nombre).cell(fila, columna - 1);
            filas += textos.join(u'|');
        }
        return filas.join(u" / ");
    }

    // The messages since the last call.
    QString avisos() {
        QStringList textos;
        for (const Message& aviso : std::exchange(person.messages, {})) textos += aviso.text;
        return textos.join(u" / ");
    }
    QStringList exportados() const { return QDir(path("out")).entryList(QDir::Files | QDir::Hidden); }
    QStringList informe() {
        click(ventana().button("CmdTxtFich"));
        EXPECT_EQ(avisos(), "OK...");
        const QString fichero = path("out/" + exportados().value(0));
        const QStringList renglones = readTextLines(fichero);
        // Gone again, so that exportados().value(0) is the new file at the next call.
        removeFile(fichero);
        return renglones;
    }
    QList<QStringList> impreso(const char* boton) {
        const QString pdf = qEnvironmentVariable("TESSELQN_PICTURES", folder.path()) + '/' +
                            testing::UnitTest::GetInstance()->current_test_info()->name() + boton + ".pdf";
        // The path must wait as the person's answer before the click. Its name holds the test and
        // the button, so two reports of one test do not overwrite each other.
        person.texts = {pdf};
        click(ventana().button(boton));
        return pdfPages(pdf);
    }

    int numero = 0;
};
