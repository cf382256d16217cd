/*
 * Puts the program's windows through the same user actions: leaving a half-typed record, typing a
 * new number over the old one, fitting their texts in the supported languages, and typing into
 * number boxes and closed lists. editedWindows tells how to reach and change a record in each
 * editor, fillShop() stores two records to move between, and the helpers of AllWindows turn a row
 * of the table into focus changes and keys. windowNamed() searches programWindows(), so edit() has
 * to fill that first.
 */
#include <QRegularExpression>
#include <QSettings>

#include "admin/users/usuarios.h"
#include "automation/commands/definiciones.h"
#include "tests/support/keyboard.h"
#include "tests/support/languages.h"
#include "tests/support/shop.h"
#include "ui/list/windows.h"
#include "ui/masterdata/shop/balanza.h"

namespace {

// Where a control takes the mouse. Null: it holds no number.
QLineEdit* numberIn(QWidget& control) {
    // Controls without an entry, or whose entry has no number rule, are left out.
    Entry* box = Entry::of(&control);
    if (!box || !box->rules.number) return nullptr;
    box->check = {};  // it may refuse what is typed here
    // The keys of an editable list go to its line edit. A closed list has none in Qt, so it gives
    // null too.
    auto* list = qobject_cast<ComboBox*>(&control);
    return list ? list->lineEdit() : qobject_cast<QLineEdit*>(&control);
}

// As X11 tells of the key 4 of the number pad while NumLock is off.
void pressPadLeft(QWidget& control) {
    constexpr quint32 padLeft = 0xff96;
    // The event carries no text and looks like the left arrow. Just the keypad modifier and the
    // native key code tell that a 4 is meant.
    QKeyEvent key(QEvent::KeyPress, Qt::Key_Left, Qt::KeypadModifier, 0, padLeft, 0);
    QApplication::sendEvent(&control, &key);
}

bool takesWheel(QWidget& control) {
    const QPointF place = control.rect().center();
    // An angle of 120 is one notch in Qt, and the minus sign turns the wheel down, towards the
    // next item of a list.
    QWheelEvent wheel(place, control.mapToGlobal(place), {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
    QApplication::sendEvent(&control, &wheel);
    return wheel.isAccepted();
}

// What is typed into a closed list counts when another key follows, or is told.
void expectTypedInto(ComboBox& list, QList<Message>& told) {
    const int chosen = list.currentIndex();
    // Escape drops the unknown number silently, while Return brings exactly one message. Either
    // way the choice and the focus stay where they were.
    for (const Qt::Key key : {Qt::Key_Escape, Qt::Key_Return}) {
        told.clear();
        type(list, "98765,4");
        press(list, key);
        EXPECT_EQ(told.size(), key == Qt::Key_Return) << qPrintable(told.value(0).text);
        EXPECT_EQ(list.currentIndex(), chosen);
        EXPECT_TRUE(list.hasFocus());
    }
    told.clear();
    // The digits at the start of the last item: "20  PLU" gives "20". An item of digits alone
    // gives -1 as index, for which left() returns the whole text. One that starts with another
    // character gives an empty number and ends the check.
    const QString last = list.itemText(list.count() - 1),
                  number = last.left(last.indexOf(QRegularExpression("\\D")));
    if (number.isEmpty()) return;
    type(list, number);
    // The digits alone don't move the choice. It changes when Tab leaves the list.
    EXPECT_EQ(list.currentIndex(), chosen);
    press(list, Qt::Key_Tab);
    EXPECT_EQ(list.text(), last);
}

// Where a stored record is changed in each editor.
const struct Edited {
    const char* window;
    const char* key;  // the box or list in which the record is chosen; empty: there is one only
    const char* box;
    // Has to differ from what fillShop() stores, such as 7 against the 3 of euros, or the window
    // would have no change to ask about.
    const char* typed;
    // Differs from box for the price change: the new price is typed into one box and found as the
    // current price in another.
    const char* stored = box;  // where it stands afterwards
    // What a new record needs beside: boxes and what is typed there. Null: none is made here.
    const char* needed = nullptr;
} editedWindows[] = {
    {"Form4", "CmbIdentificacion", "TxtAnimal", "y", "TxtAnimal", "TxtTraza(0) x"},
    {"FrmArticulo2", "CmbCodigo", "TxtEuros", "7", "TxtEuros", "TxtIVA 0"},
    {"FrmArtText", "tXTcODIGO", "RTB1", "x"},
    {"FrmBalanza", "CmbEquipo", "TxtDescripcion", "x", "TxtDescripcion", "TxtIP 10.0.0.9"},
    {"FrmCambiosPrecio", "tXTcODIGO", "TxtNuevoPrecio(0)", "7", "TxtPrecioActual"},
    {"FrmClientes", "CmbCodigo", "TxtNombre", "x", "TxtNombre", ""},
    {"FrmCodBar128", "CmbNumero", "TxtMascara(1)", "123456789012"},
    {"FrmCodBar14", "CmbNumero", "TxtMascara(1)", "123456789012"},
    {"FrmCodBar2", "CmbNumero", "TxtMascara(1)", "123456789012"},
    {"FrmCodBar8", "CmbNumero", "TxtMascara(1)", "1234567"},
    {"FrmFamilias", "CmbFamilias", "Text1", "x", "Text1", ""},
    {"frmFichasVacuno", "CmbIdentificacion", "TxtAnimal", "x", "TxtAnimal",
     "MaskD(0) 020126 MaskD(2) 020126"},
    {"FrmIVA", "", "Text1(1)", "7"},
    {"FrmLineaComandos", "CmbTexto", "TxtAdicional(0)", "x", "TxtAdicional(0)", "cmbaccion 7"},
    {"FrmMostrador2", "CmbMostrador", "Text1", "x", "Text1", ""},
    {"FrmPaises", "CmbCodigo", "CmbNombre", "x", "CmbNombre", ""},
    {"FrmSeguridad", "LstUsuarios", "TxtSeccion", "7"},
    {"FrmTextoLibre", "CmbSeccion", "TxtTexto(0)", "x"},
    {"FrmVendedor2", "Text1", "CmbNombre", "x", "CmbNombre", ""},
};

// Two of each.
void fillShop(const Database& shop) {
    // The number replaces each %1 of a statement, including the one that ends the scale's address.
    // Both records share section 1, so that they turn up in the same list.
    for (const char* number : {"1", "2"})
        for (const char* insert : {
                 "articulo(codigo,plu,codi_ident,codi_fam,des_plu1,euros) values(%1,%1,1,1,'A',3)",
                 "cliente(cod_cli,nom_cli) values(%1,'A')",
                 "equipos(numero_eqp,codi_ident,modelo,descripcio,prog_eqp) "
                 "values(%1,1,0,'A','010.000.000.00%1')",
                 "fam_code(codi_fam,txt_fam,posicion,dpt1) values(%1,'A',%1,-1)",
                 "fichavacuno(codigo,identificador,fecha_nac,fecha_sac) "
                 "values(%1,'A','2026-01-02','2026-02-02')",
                 "paises(codigo,nombre,valor,tipo,borrado) values(%1,'A','A',1,0)",
                 "seccion(codi_ident,secc_maqui,nombre,enviardatos) values(%1,%1,'A','GA')",
                 "vendedor(ident_vend,nombre,dpto,codi_ident,tec_vend) values(%1,'A',1,1,%1)",
             })
            shop.execute("insert into " + QString(insert).replace("%1", number));
    // Commands and users are stored through the program's own functions instead of SQL.
    GuardarComandos({{"/1", "7", "YA"}, {"/2", "7", "YA"}});
    for (const char* name : {"1", "2"}) GuardarUsuario({.Nombre = name, .Clave = "A"});
}

class AllWindows : public InShop {
  protected:
    // Two of each record, and what a person does in any of their editors.
    void edit() {
        speak(0);
        fillShop(shop);
        programWindows() = allWindows();
    }
    static Window& open(const Edited& edited) {
        // Gives the events left over from the previous window time to be handled before the next
        // one opens.
        QTest::qWait(1);
        Window& window = *windowNamed(edited.window);
        // The scale editor needs its section before it is shown. Both scales of fillShop() belong
        // to section 1.
        if (auto* scales = dynamic_cast<FrmBalanza*>(&window)) scales->SeccionAsignada(1);
        window.show();
        // Keys and focus depend on the window being the active one.
        waitUntilActive(window);
        return window;
    }
    static void fill(Window& window, const char* box, const QString& text) {
        window.goTo(window.get<QWidget>(box));
        // Leaving the previous box may raise a question, and a cancelled one keeps the focus
        // there. Nothing is typed then, so the keys can't land in the wrong box.
        if (focusName() == box) keys(text);
    }
    static void choose(Window& window, const Edited& edited, const char* number) {
        // An editor without a key box has a single record, which is there already.
        if (!*edited.key) return;
        // In a plain list the item is selected directly. Elsewhere the number is typed and
        // confirmed with Return.
        if (auto* list = dynamic_cast<ListBox*>(&window.get<QWidget>(edited.key)))
            return list->setCurrentItem(list->findItems(number, Qt::MatchExactly).value(0));
        fill(window, edited.key, QString(number) + '\n');
    }
    static void leave(Window& window) {
        // Found by its caption in the current language, because the button's name may differ from
        // window to window.
        for (auto* button : window.findChildren<Button*>())
            if (button->text() == LeerTextoIdioma(Txt::Salir)) return button->press();
    }
    static QString text(Window& window, const char* name) {
        QWidget& box = window.get<QWidget>(name);
        // Text edits, combo boxes and the remaining controls keep their text under different
        // property names.
        const char* property = box.inherits("QTextEdit")   ? "plainText"
                               : box.inherits("QComboBox") ? "currentText"
                                                           : "text";
        return box.property(property).toString();
    }
    QString asked() {
        QStringList texts;
        for (const Message& message : std::exchange(person.messages, {})) texts.append(message.text);
        return texts.join(u'|');
    }
};

}  // namespace

// Whatever way leads out of a record, nothing that was typed into it gets lost without a word.
TEST_F(AllWindows, AskBeforeTheyLeaveWhatWasTyped) {
    edit();
    for (const Edited& edited : editedWindows) {
        SCOPED_TRACE(edited.window);
        const auto changed = [&]() -> Window& {
            Window& window = open(edited);
            choose(window, edited, "1");
            fill(window, edited.box, edited.typed);
            return window;
        };
        Window* window = &changed();
        // The lambdas hold the pointer variable by reference, so they act on the window it points
        // to when they are called.
        std::vector<std::function<void()>> ways{[&] { leave(*window); }, [&] { window->close(); }};
        if (*edited.key) ways.push_back([&] { choose(*window, edited, "2"); });
        for (const auto& way : ways) {
            // After Cancel there has been one question and the typed text is still in its box,
            // ready for the next way out.
            person.answers = {Answer::Cancel};
            way();
            EXPECT_EQ(std::exchange(person.messages, {}).size(), 1);
            // An unloaded window gives an empty text, so the comparison fails without touching its
            // boxes.
            EXPECT_EQ(window->isUnloaded() ? QString() : text(*window, edited.box), edited.typed);
        }
        press(*QApplication::focusWidget(), Qt::Key_Escape);
        EXPECT_TRUE(window->isUnloaded());

        // Neither Escape above nor unload() asks: the check below finds no message from either.
        changed().unload();
        EXPECT_EQ(asked(), "");

        window = &changed();
        person.answers = {Answer::No};
        leave(*window);
        // A late window manager gives the closed window the keyboard.
        window->focusWidget()->clearFocus();
        // Sent by hand. The question has been answered with No, and this change of focus must not
        // bring it up a second time.
        emit qApp->focusChanged(nullptr, &window->get<QWidget>(edited.box));
        EXPECT_EQ(std::exchange(person.messages, {}).size(), 1);

        window = &changed();
        leave(*window);  // and yes
        EXPECT_TRUE(window->isUnloaded());
        EXPECT_EQ(std::exchange(person.messages, {}).size(), 1);
        // A new window has to show the text saved by the one before.
        window = &open(edited);
        choose(*window, edited, "1");
        EXPECT_EQ(text(*window, edited.stored), edited.typed);
        // The keyboard is where it would be without the question.
        QString ahead;
        // The first round changes nothing and notes in ahead where the focus ends. The second
        // types a change, gets the question when there is a second record to go to, and must end
        // in the same place.
        for (const QString typed : {"", edited.typed}) {
            choose(*window, edited, "2");
            fill(*window, edited.box, typed);
            choose(*window, edited, "1");
            EXPECT_EQ(asked().isEmpty(), typed.isEmpty() || !*edited.key);
            const QString focus = focusName();
            // The first round compares the focus with itself, as there is nothing to compare it
            // with yet.
            EXPECT_EQ(focus, typed.isEmpty() ? focus : ahead);
            ahead = focus;
        }
        leave(*window);
        EXPECT_EQ(asked(), "");
    }
}

// Neither its number nor its data get lost under the next one.
TEST_F(AllWindows, AskForANewRecordUnderItsOwnNumber) {
    edit();
    for (const Edited& edited : editedWindows) {
        if (!edited.needed) continue;
        SCOPED_TRACE(edited.window);
        Window& window = open(edited);
        auto& key = window.get<ComboBox>(edited.key);
        // Some editors show the number with a slash or leading zeros, so "/4" and "004" both count
        // as "4".
        const auto number = [&] { return key.text().remove(QRegularExpression("^[/0]+")); };
        const auto typed = [&] { return text(window, edited.box); };
        const auto typeOver = [&](const char* next, Answer answer) {
            person.answers = {answer, Answer::Yes};  // a new counter asks once more
            // The tab leaves the key box, and that is when the window looks at the new number.
            fill(window, edited.key, next + QString('\t'));
            return asked();
        };
        const auto enterData = [&] {
            // Pairs of box and value: "TxtIVA 0" puts 0 into TxtIVA. Skipping empty parts makes an
            // empty string mean no pairs at all.
            const QStringList needed = QString(edited.needed).split(u' ', Qt::SkipEmptyParts);
            for (int i = 0; i < needed.size(); i += 2)
                fill(window, qPrintable(needed[i]), needed[i + 1] + '\t');
            // Filled last and without a tab, so the box still has the focus when the next step
            // begins.
            fill(window, edited.box, edited.typed);
        };
        fill(window, edited.key, "4\t");
        enterData();

        // Cancel goes back to record 4 with its data, and the key box has the focus with its whole
        // text selected.
        EXPECT_TRUE(typeOver("6", Answer::Cancel).contains(u'4'));
        EXPECT_EQ(number() + typed(), QString('4') + edited.typed);
        EXPECT_EQ(key.lineEdit()->selectedText() + focusName(), key.text() + edited.key);
        // No doesn't save 4, but carries the typed data over to the new number 6.
        EXPECT_TRUE(typeOver("6", Answer::No).contains(u'4'));
        EXPECT_EQ(number() + typed(), QString('6') + edited.typed);
        EXPECT_NE(focusName(), edited.key);
        // Yes saves the data as record 6, and 8 starts without them.
        EXPECT_TRUE(typeOver("8", Answer::Yes).contains(u'6'));
        EXPECT_NE(focusName(), edited.key);
        EXPECT_EQ(number(), "8");
        EXPECT_EQ(typed() == edited.typed, edited.window == QString("Form4"));  // it keeps the name
        enterData();
        EXPECT_TRUE(typeOver("6", Answer::No).contains(u'8'));  // a stored one takes nothing along
        // Record 6 was saved with the same text, so this is its stored value and not the one typed
        // under 8.
        EXPECT_EQ(typed(), edited.typed);

        // Without a number the data are asked for, too, and don't go to a stored record.
        fill(window, edited.key, "\b\t");
        // The backspace empties the key box. Nothing has been changed in record 6, so there is no
        // question.
        EXPECT_EQ(asked(), "");
        enterData();
        person.answers = {Answer::Yes};
        leave(window);
        // Yes can't save a record without a number, so the window stays and says something.
        EXPECT_FALSE(window.isUnloaded());
        EXPECT_NE(asked(), "");
        // Here Yes means that the data may go, unlike the question above, where it saves them. No
        // keeps the empty number and the data, and Yes shows the stored record 6.
        for (const Answer discards : {Answer::No, Answer::Yes}) {
            EXPECT_NE(typeOver("6", discards), "");
            EXPECT_EQ(number(), discards == Answer::Yes ? "6" : "");
            EXPECT_EQ(typed(), edited.typed);
        }
        leave(window);
        EXPECT_EQ(asked(), "");
        EXPECT_TRUE(window.isUnloaded());
    }
}

TEST_F(AllWindows, OpenInAnEmptyShopAndFitInEveryLanguage) {
    // Keeps the user's settings inside the test's own folder.
    QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope, path("user"));
    expectAllFit(allWindows());
    // The shop has not been filled here, and a message on opening counts as a failure.
    for (const Message& message : person.messages) ADD_FAILURE() << qPrintable(message.text);
}

TEST_F(AllWindows, TakeWhatIsTypedAfterOneClickAndNothingFromTheWheel) {
    int numbers = 0, lists = 0;
    const auto use = [&](QWidget& control) {
        auto* list = qobject_cast<ComboBox*>(&control);
        // With a single item the wheel couldn't change the choice, so such a list would prove
        // nothing.
        if (list && !list->isEditable() && list->count() > 1) {
            const int chosen = list->currentIndex();
            EXPECT_FALSE(takesWheel(*list));
            EXPECT_EQ(list->currentIndex(), chosen);
            expectTypedInto(*list, person.messages);
            ++lists;
        }
        QLineEdit* number = numberIn(control);
        // Closed lists end here as well, since numberIn() finds no line edit in them.
        if (!number || number->isReadOnly()) return;
        number->setText("3");
        control.clearFocus();
        // The click has to select the old 3, so that the 2 replaces it and doesn't make 32 or 23.
        click(*number);
        QTest::keyClicks(&control, "2");
        EXPECT_EQ(number->text(), "2");
        pressPadLeft(control);
        QTest::keyClicks(&control, "x;1234567");
        // The 4 comes from the number pad. The box may take the x, in either case, or drop it, so
        // it is removed before comparing.
        EXPECT_EQ(number->text().remove("x", Qt::CaseInsensitive), "24;1234567");
        number->setText("3");
        ++numbers;
    };
    for (const ListedWindow& listed : allWindows()) {
        SCOPED_TRACE(listed.name);
        Window& window = listed.open();
        window.show();
        waitUntilActive(window);
        for (QWidget* control : window.findChildren<QWidget*>()) {
            SCOPED_TRACE(qPrintable(control->objectName()));
            if (!Entry::of(control) || !control->isEnabled()) continue;
            // Visibility is tested after this call, so a control that it brings into view is used
            // too.
            window.goTo(*control);
            if (control->isVisible()) use(*control);
        }
        window.unload();
        QTest::qWait(1);
    }
    // The lower limits keep the test from passing when the loop finds hardly anything to try.
    EXPECT_GT(numbers, 50);
    EXPECT_GT(lists, 20);
}

TEST_F(AllWindows, AreFoundByName) {
    programWindows() = allWindows();
    EXPECT_EQ(windowNamed("FrmNadie"), nullptr);
    Window* window = windowNamed("FrmIVA");
    // The test has to stop here on null, because the next line uses the window.
    ASSERT_TRUE(window);
    EXPECT_EQ(window->objectName(), "FrmIVA");
    window->unload();
}
