/*
 * Drives the article text window, and the free text and label windows beside it, with typed keys,
 * clicks and button presses, then reads back boxes, messages and rows of the shop database. A text
 * goes from the formatted box to mark-up and on to text15, or, for the text made of lines, to the
 * article's own columns and lintxt2040. Opened from the article editor, the window hands its text
 * back to that editor's boxes. The tests rely on articles whose code and PLU cross: code 12 is
 * LOMO with PLU 15, while code 15 is PAN with PLU 12.
 */
#include "ui/masterdata/articletexts/articletexts.h"

#include <QClipboard>
#include <QMimeData>

#include "langqn/txt/editors.h"
#include "platform/files/textfile.h"
#include "tests/support/pdf.h"
#include "tests/ui/masterdata/articleshop.h"
#include "ui/masterdata/freetexts/freetexts.h"
#include "ui/masterdata/labels/labels.h"

// Underline encloses bold, which encloses italic. Tags are closed before a line break and opened
// again after it, and "\r\n" becomes "\n". A bold run that already reads "<b>x</b>" gets no second
// pair of tags.
TEST(MarkUp, EnclosesEachRunExactly) {
    const struct {
        // A run is its words followed by the flags for bold, italic and underline, so {"CD",
        // false, true} is italic only.
        TextoConFormato text;
        const char* marked;
    } cases[] = {
        {{}, ""},
        {{{"Hello "}, {"WORLD", true}}, "Hello <b>WORLD</b>"},
        {{{"AB", true}, {"CD", false, true}}, "<b>AB</b><i>CD</i>"},
        {{{"A\r\nB", true, true, true}}, "<u><b><i>A</i></b></u>\n<u><b><i>B</i></b></u>"},
        {{{"<b>x</b>", true}}, "<b>x</b>"},
        {{{"a<br><u>"}}, "a<u>"},
        {{{"a<br>\n"}}, "a<br>\n"},
    };
    for (const auto& one : cases) EXPECT_EQ(MarcadoBalanza(one.text), one.marked);
    // Reading mark-up and writing it again must give the same characters, even for a tag such as
    // <x> that stands for no format here.
    const QString marked = "<u><b><i>A</i></b></u>\n<b>B</b><br> <x>";
    EXPECT_EQ(MarcadoBalanza(TextoDeMarcado(marked)), marked);
}

// The helpers look the window up again on each call, so they also serve tests that open it more
// than once or from the article editor.
class TextsEditor : public WithArticles {
  protected:
    static QTextEdit& formatted() { return form<FrmArtText>().get<QTextEdit>("RTB1"); }
    static QString marked() { return form<FrmArtText>().get<MemoBox>("RTB").text(); }
    static QString name() { return form<FrmArtText>().label("LblInfo").text(); }
    static void use(const char* button) { form<FrmArtText>().button(button).press(); }
};

TEST_F(TextsEditor, FindsByCodeOrPlu) {
    FrmArtText& window = active<FrmArtText>();
    // The number is looked up when its box loses the focus, without Enter. After "12" the box
    // shows LOMO; "99" belongs to no article, so the box goes back to 12 and the name stays.
    for (const char* typed : {"12", "99"}) {
        keys(typed);
        window.get<RowsBox>("Lista").setFocus();  // as a click on the scroll bar does
        EXPECT_EQ(window.text("tXTcODIGO").text() + name(), "12LOMO");
    }
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::NoExisteCodigoArticulo));
    // With Enter the outcome is the same: 30 shows ATUN, and the unknown 99 gives the message and
    // leaves ATUN in place.
    keys("30\n");
    EXPECT_EQ(name(), "ATUN");
    keys("99\n");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::NoExisteCodigoArticulo));
    EXPECT_EQ(name(), "ATUN");
    // The arrow goes to the neighbour in code order, from 30 back to 15.
    press(window.text("tXTcODIGO"), Qt::Key_Up);
    EXPECT_EQ(name(), "PAN");
    emit window.get<RowsBox>("Lista").headerClicked(2);
    EXPECT_EQ(window.get<RowsBox>("Lista").cell(0, 2), "ATUN");
    // From here the number is read as a PLU, so 15 means LOMO and no longer PAN, whose code is 15.
    click(window.option("Option1", 1));
    retype(window.text("tXTcODIGO"), "15\n");
    EXPECT_EQ(name(), "LOMO");

    // Each counter has its own PLU 15.
    shop.execute("update articulo set plu=15 where codigo=30");
    ComboBox& counter = window.combo("Combo1");
    counter.setFocus();  // as a click does
    // Another counter repeats the search for the number in the box: PLU 15 was LOMO and is now
    // ATUN.
    press(counter, Qt::Key_Down);
    EXPECT_EQ(name(), "ATUN");
    // This counter has no PLU 12, so ATUN stays. Back on the first counter the same 12 is found,
    // and it is PAN.
    retype(window.text("tXTcODIGO"), "12\n");
    EXPECT_EQ(told() + name(), LeerTextoIdioma(Txt::NoExistePluArticulo) + "ATUN");
    counter.setFocus();
    press(counter, Qt::Key_Up);
    EXPECT_EQ(name(), "PAN");
    EXPECT_TRUE(person.messages.isEmpty());
    click(window.button("CmdGuardar"));
    // Typed without a click before it: after a save the number box has the focus and its old
    // content is replaced.
    keys("15\n");  // the next one
    EXPECT_EQ(told() + name(), LeerTextoIdioma(Txt::DatoModificado) + "LOMO");
}

TEST_F(TextsEditor, BothTextsAreStoredForTheNumberThatWasTyped) {
    FrmArtText& window = active<FrmArtText>();
    keys("30");
    // Leaving the number box for the text is what selects article 30, as no Enter was typed.
    click(*formatted().viewport());
    // The clipboard takes ownership of the object. Pasting from data without any format must add
    // nothing, or the text below would not be just "Atún".
    QApplication::clipboard()->setMimeData(new QMimeData);  // as when the program that copied has ended
    formatted().paste();
    keys("Atún");
    // ChkT switches which of the two texts the boxes show. The first one must survive the visit to
    // the second, and a single save writes both.
    click(window.check("ChkT", 2));
    retype(formatted(), "Pescado");
    click(window.check("ChkT", 1));
    EXPECT_EQ(marked(), "Atún");
    use("CmdGuardar");
    // group_concat would put a comma between rows, so this also proves that both texts share one
    // row.
    EXPECT_EQ(shop.value("select group_concat(codigo||text1||text2) from text15").text(), "30AtúnPescado");

    // Before its number it may be meant for either article: it stays where it was written.
    told();
    retype(formatted(), "Otro");
    // Four attempts: a changed number or a changed counter, each followed by a save by mouse and
    // by direct press. Each is refused, and the window goes back to article 30 with the unsaved
    // text still in its box.
    for (const bool byMouse : {false, true}) {
        for (const auto& [other, given] : {std::pair<QWidget*, const char*>(&window.text("tXTcODIGO"), "15"),
                                           {&window.combo("Combo1"), "1"}}) {
            retype(*other, given);
            byMouse ? click(window.button("CmdGuardar")) : use("CmdGuardar");
            // Lets events that are still queued run before the message and the boxes are read.
            QApplication::processEvents();
            EXPECT_EQ(told(), LeerTextoIdioma(Txt::PrimeroLaClave));
            keys("\n");  // once too often
            EXPECT_EQ(window.text("tXTcODIGO").text() + name() + marked(), "30ATUNAtúnOtro");
            EXPECT_EQ(shop.value("select group_concat(codigo||text1) from text15").text(), "30Atún");
        }
    }
    // With the number left alone, the same text is accepted for the article it was written for.
    use("CmdGuardar");
    EXPECT_EQ(shop.value("select group_concat(codigo||text1) from text15").text(), "30AtúnOtro");
}

TEST_F(TextsEditor, BothBoxesShowOneText) {
    FrmArtText& window = active<FrmArtText>();
    // Tags typed into the mark-up box become formatting in the other one, which shows only the
    // words.
    retype(window.get<MemoBox>("RTB"), "Harina y <b>LECHE</b>");
    EXPECT_EQ(formatted().toPlainText(), "Harina y LECHE");
    ASSERT_TRUE(moveFocus(formatted()));
    // Words typed in the formatted box show up in the mark-up as well, and the bold word keeps its
    // tags.
    press(formatted(), Qt::Key_Home);
    keys("De ");
    EXPECT_EQ(marked(), "De Harina y <b>LECHE</b>");
    use("CmdConvert");
    use("CmdGuardar");
    EXPECT_EQ(column("text1", 12, "text15"), "De Harina y <b>LECHE</b>");
    told();

    // Its end would be lost.
    window.get<MemoBox>("RTB").setText(QString(1501, u'x'));
    use("CmdGuardar");
    EXPECT_TRUE(told().contains("1501"));
    EXPECT_EQ(column("text1", 12, "text15"), "De Harina y <b>LECHE</b>");
}

TEST_F(TextsEditor, ANewArticleIsStoredWithItsTexts) {
    FrmArticulo2& editor = active<FrmArticulo2>();
    keys("500\n\n7\n\n1\n\n\n1\n\nPALETA");
    // The first text is saved with the button, the second by closing the window. Both must reach
    // the article editor.
    for (int view : {0, 1}) {
        editor.get<QTabWidget>("SSTab2").setCurrentIndex(3 + view);
        press(editor.get<MemoBox>("RTB1", view), Qt::Key_Return);
        FrmArtText& window = active<FrmArtText>();
        EXPECT_EQ(name(), "PALETA");
        keys(view == 0 ? "Cerdo" : "Frío");
        if (view == 0) use("CmdGuardar");
        window.close();  // and yes, if it asks
        active<FrmArticulo2>();
    }
    // The article has no row yet, so the texts wait in the editor until the article itself is
    // accepted.
    EXPECT_EQ(column("count(*)", 500), "0");
    editor.button("CmdAceptar").press();
    EXPECT_EQ(column("text1||text2", 500, "text15"), "CerdoFrío");
    // Accepting also empties the boxes, so the next article does not start with these texts.
    EXPECT_EQ(editor.get<MemoBox>("RTB1", 0).text(), "");
}

TEST_F(TextsEditor, TagsGoInAtTheCaret) {
    FrmArtText& window = active<FrmArtText>();
    // setPlainText leaves the caret at the start, so each button inserts before "uno" and moves
    // the caret behind what it put in: "<b>", then a line break, then "</b>".
    formatted().setPlainText("uno");
    for (const char* button : {"CmdConvert", "CmdB", "CmdCR", "CmdNB"}) window.button(button).click();
    EXPECT_EQ(marked(), "<b>\n</b>uno");
}

TEST_F(TextsEditor, TheViewOfAllLinesLeadsToThem) {
    shop.execute("update articulo set des_plu2='DE LEÑA' where codigo=15");
    FrmArticulo2& editor = active<FrmArticulo2>();
    keys("15\n\n7");
    // Just entering this box opens the text window, with the article's lines as its text. The name
    // PAN is not part of it.
    editor.get<MemoBox>("RTB1", 4).enter();
    active<FrmArtText>();
    EXPECT_EQ(marked().trimmed(), "DE LEÑA");
}

TEST_F(TextsEditor, FromTheArticleEditorStoresTheMarkUp) {
    FrmArticulo2& editor = active<FrmArticulo2>();
    keys("15\n\n7");
    press(editor.get<MemoBox>("RTB1", 0), Qt::Key_Return);
    active<FrmArtText>();
    EXPECT_EQ(name(), "PAN");
    keys("Hello WORLD");
    // Selects the last word, so that bold applies to WORLD and not to "Hello ".
    QTest::keyClick(&formatted(), Qt::Key_Left, Qt::ControlModifier | Qt::ShiftModifier);
    use("CmdBold");
    press(formatted(), Qt::Key_End);
    // Turns the bold off again at the end of the line; otherwise "bye" would be enclosed too.
    use("CmdNS");
    keys("\nbye");
    use("CmdGuardar");
    EXPECT_EQ(told(), "Dato Modificado");
    EXPECT_EQ(column("text1||plu||tran_txt15", 15, "text15"), "Hello <b>WORLD</b>\nbye12");
    EXPECT_EQ(column("tran_plu", 15), "");

    // The article is deleted while its text is open. The save must say that nothing was stored.
    shop.execute("update articulo set borrado=-1 where codigo=15");
    use("CmdGuardar");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::TextoNoGuardado));
    shop.execute("update articulo set borrado=0");
    // Back in the editor, the box shows the stored mark-up, and the price 7 typed before the
    // detour is still there.
    press(formatted(), Qt::Key_Escape);
    EXPECT_EQ(editor.get<MemoBox>("RTB1", 0).text(), "Hello <b>WORLD</b>\nbye");
    EXPECT_EQ(editor.text("TxtEuros").text(), "7");
}

TEST_F(TextsEditor, TheLinesAsOneTextSurviveTheirCuts) {
    placeMarker(path("5l.txt"));
    // 75 times 8 characters make 600. The last one, at index 599, becomes a full stop, so the text
    // does not end in a space.
    const QString text = QString("una sal ").repeated(75).replace(599, 1, '.');
    active<FrmArtText>();
    formatted().setPlainText(text);
    // Three rounds of saving and loading, since a space lost or added at a cut between lines would
    // change the text each time.
    for (int round = 0; round < 3; ++round) {
        use("CmdGuardar");
        closeWindows();
        active<FrmArtText>();
        EXPECT_EQ(marked(), text);
    }
    // des_plu1 keeps the article's name and takes no part in the text. des_plux holds characters
    // 225 to 249, "na sal una sal una sal un".
    EXPECT_EQ(column("des_plu1||des_plux", 12), "LOMO" + text.mid(225, 25));

    // A short text empties txt_21 but leaves txt_80 alone. Without a row in lintxt2040, as for
    // article 15, a short text creates none.
    shop.execute("update lintxt2040 set txt_80='queda'");
    GuardarTextosArticulo(12, {{TextoArticulo::Lineas, "ABC"}});
    EXPECT_EQ(column("txt_21||txt_80", 12, "lintxt2040"), "queda");
    GuardarTextosArticulo(15, {{TextoArticulo::Lineas, "ABC"}});
    EXPECT_EQ(column("count(*)", 15, "lintxt2040"), "0");
}

TEST_F(TextsEditor, ClosingRemovesRowsThatHoldNothing) {
    // Called directly, the function cuts 2000 characters to 1500, where the window refuses a text
    // that is too long.
    GuardarTextosArticulo(12, {{TextoArticulo::Largo2, QString(2000, u'x')}});
    EXPECT_EQ(column("length(text2)", 12, "text15"), "1500");
    shop.execute("insert into text15(codigo,text1,text2) values(15,' ','')");
    shop.execute("insert into lintxt2040(codigo,txt_21,txt_22) values(15,'','x'),(30,' ',null)");
    // Closing deletes rows whose texts are empty, null or just spaces. Article 15 keeps its row in
    // lintxt2040 because txt_22 holds "x".
    active<FrmArtText>().unload();
    EXPECT_EQ(shop.value("select group_concat(codigo) from text15").text(), "12");
    EXPECT_EQ(shop.value("select group_concat(codigo) from lintxt2040").text(), "15");
    // The joined marks give a single "*", so just one of the two articles is marked; the check
    // does not tell which.
    EXPECT_EQ(column("tran_plu", 15) + column("tran_plu", 30), "*");
}

TEST_F(WithArticles, FreeTextsOfDepartmentsAndScalesStayApart) {
    FrmTextoLibre& window = active<FrmTextoLibre>();
    // The leading space is not stored and the end is cut, which leaves "Carnicería del Mercado C".
    // Enter then moves on, so "dos" lands in the second box.
    retype(window.text("TxtTexto", 0), " Carnicería del Mercado Central\ndos");
    retype(window.text("TxtTexto", 11), "etiqueta\n\n");
    EXPECT_EQ(window.label("LblInfo2").text(), "Dato Guardado");
    window.button("CmdCopiar").press();
    window.combo("CmbEquipo").setText("3");
    EXPECT_FALSE(window.text("TxtTexto", 11).isEnabled());
    EXPECT_EQ(window.label("Label2", 10).text(), "LEY.  6");
    // The pasted twelfth text is not kept for a scale, whose twelfth box is disabled: txt12 is
    // empty in its row.
    window.button("CmdPegar").press();
    // The second press changes the row made by the first one, hence "Dato Modificado" and just one
    // eqpfree row.
    for (int twice = 0; twice < 2; ++twice) window.button("CmdAceptar").press();
    EXPECT_EQ(window.label("LblInfo2").text(), "Dato Modificado");
    EXPECT_EQ(
        shop.value("select group_concat(tipo||destino||numero||txt01||txt02||txt12||tran_txt) from gen_sam")
            .text(),
        "free11Carnicería del Mercado Cdosetiqueta ,eqpfree23Carnicería del Mercado Cdos ");
    window.button("CmdBorrar").click();
    EXPECT_EQ(shop.value("select group_concat(tipo) from gen_sam where baja=0").text(), "free");
}

TEST_F(WithArticles, EightLabelsArePrintedOnOnePage) {
    // Code, PLU and price are all the same number, so 101 prints as "101,00 €/Ud." with the bar
    // code 84101.
    for (int code = 101; code <= 107; ++code)
        shop.execute(
            "insert into articulo(codigo,plu,euros,des_plu1,codi_pes,art_cb) "
            "values(?1,?1,?1,'N'||?1,'U','84'||?1)",
            {code});
    placeMarker(path("teclasp.exe"));
    active<FrmArticulo2>();
    keys("12");
    // This price is not saved, yet the label must show 13,00: the article comes from the editor's
    // boxes.
    retype(form<FrmArticulo2>().text("TxtEuros"), "13");
    form<FrmArticulo2>().button("CmdPL").press();
    FrmPrintLabel& window = active<FrmPrintLabel>();
    EXPECT_FALSE(window.button("CmdImprimir").isEnabled());
    // Adds the label that came along from the editor. With the seven from the loop there are
    // eight, and the button to add goes off.
    alt(Qt::Key_A);
    for (int code = 101; code <= 107; ++code) {
        window.get<RowsBox>("Lista").setFocus();
        keys(u"%1\n"_qs.arg(code));
        alt(Qt::Key_A);
    }
    EXPECT_FALSE(window.button("CmdAnadir").isEnabled());
    // Answers the question for a file name, so the print ends up in a PDF that can be read.
    person.texts = {path("labels.pdf")};
    window.button("CmdImprimir").press();
    const QList<QStringList> pages = pdfPages(path("labels.pdf"));
    ASSERT_EQ(pages.size(), 1);
    const QString page = pages[0].join(u'\n');
    QStringList expected{"LOMO", "13,00 €/KG", "PLU 15", "Código 12"};
    for (int code = 101; code <= 107; ++code)
        for (const QString part : {"N%1", "%1,00 €/Ud.", "Código %1", "84%1"})
            expected.append(part.arg(code));
    for (const QString& words : expected)
        EXPECT_TRUE(page.contains(words)) << qPrintable(words + " in\n" + page);
}
