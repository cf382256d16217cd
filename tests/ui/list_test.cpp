#include <QRegularExpression>
#include <QSettings>

#include "admin/users/usuarios.h"
#include "automation/commands/definiciones.h"
#include "tests/support/keyboard.h"
#include "tests/support/languages.h"
#include "tests/support/shop.h"
#include "ui/list/windows.h"
#include "ui/masterdata/shop/balanza.h"

using AllWindows = InShop;

namespace {

// Where a control takes the mouse. Null: it holds no number.
QLineEdit* numberIn(QWidget& control) {
    Entry* box = Entry::of(&control);
    if (!box || !box->rules.number) return nullptr;
    box->check = {};  // it may refuse what is typed here
    auto* list = qobject_cast<ComboBox*>(&control);
    return list ? list->lineEdit() : qobject_cast<QLineEdit*>(&control);
}

// As X11 tells of the key 4 of the number pad while NumLock is off.
void pressPadLeft(QWidget& control) {
    constexpr quint32 padLeft = 0xff96;
    QKeyEvent key(QEvent::KeyPress, Qt::Key_Left, Qt::KeypadModifier, 0, padLeft, 0);
    QApplication::sendEvent(&control, &key);
}

bool takesWheel(QWidget& control) {
    const QPointF place = control.rect().center();
    QWheelEvent wheel(place, control.mapToGlobal(place), {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
    QApplication::sendEvent(&control, &wheel);
    return wheel.isAccepted();
}

// What is typed into a closed list counts when another key follows, or is told.
void expectTypedInto(ComboBox& list, QList<Message>& told) {
    const int chosen = list.currentIndex();
    for (const Qt::Key key : {Qt::Key_Escape, Qt::Key_Return}) {
        told.clear();
        type(list, "98765,4");
        press(list, key);
        EXPECT_EQ(told.size(), key == Qt::Key_Return) << qPrintable(told.value(0).text);
        EXPECT_EQ(list.currentIndex(), chosen);
        EXPECT_TRUE(list.hasFocus());
    }
    told.clear();
    const QString last = list.itemText(list.count() - 1),
                  number = last.left(last.indexOf(QRegularExpression("\\D")));
    if (number.isEmpty()) return;
    type(list, number);
    EXPECT_EQ(list.currentIndex(), chosen);
    press(list, Qt::Key_Tab);
    EXPECT_EQ(list.text(), last);
}

// Where a stored record is changed in each editor.
const struct Edited {
    const char* window;
    const char* key;  // the box or list in which the record is chosen; empty: there is one only
    const char* box;
    const char* typed;
    const char* stored = box;  // where it stands afterwards
} editedWindows[] = {
    {"Form4", "CmbIdentificacion", "TxtAnimal", "x"},
    {"FrmArticulo2", "CmbCodigo", "TxtEuros", "7"},
    {"FrmArtText", "tXTcODIGO", "RTB1", "x"},
    {"FrmBalanza", "CmbEquipo", "TxtDescripcion", "x"},
    {"FrmCambiosPrecio", "tXTcODIGO", "TxtNuevoPrecio(0)", "7", "TxtPrecioActual"},
    {"FrmClientes", "CmbCodigo", "TxtNombre", "x"},
    {"FrmCodBar128", "CmbNumero", "TxtMascara(1)", "123456789012"},
    {"FrmCodBar14", "CmbNumero", "TxtMascara(1)", "123456789012"},
    {"FrmCodBar2", "CmbNumero", "TxtMascara(1)", "123456789012"},
    {"FrmCodBar8", "CmbNumero", "TxtMascara(1)", "1234567"},
    {"FrmFamilias", "CmbFamilias", "Text1", "x"},
    {"frmFichasVacuno", "CmbIdentificacion", "TxtAnimal", "x"},
    {"FrmIVA", "", "Text1(1)", "7"},
    {"FrmLineaComandos", "CmbTexto", "TxtAdicional(0)", "x"},
    {"FrmMostrador2", "CmbMostrador", "Text1", "x"},
    {"FrmPaises", "CmbCodigo", "CmbNombre", "x"},
    {"FrmSeguridad", "LstUsuarios", "TxtSeccion", "7"},
    {"FrmTextoLibre", "CmbSeccion", "TxtTexto(0)", "x"},
    {"FrmVendedor2", "Text1", "CmbNombre", "x"},
};

// Two of each.
void fillShop(const Database& shop) {
    for (const char* number : {"1", "2"})
        for (const char* insert : {
                 "articulo(codigo,plu,codi_ident,codi_fam,des_plu1,euros) values(%1,%1,1,1,'A',3)",
                 "cliente(cod_cli,nom_cli) values(%1,'A')",
                 "equipos(numero_eqp,codi_ident,modelo,descripcio,prog_eqp) values(%1,1,0,'A','10.0.0.%1')",
                 "fam_code(codi_fam,txt_fam,posicion) values(%1,'A',%1)",
                 "fichavacuno(codigo,identificador,fecha_nac,fecha_sac) "
                 "values(%1,'A','2026-01-02','2026-02-02')",
                 "paises(codigo,nombre,valor,tipo,borrado) values(%1,'A','A',1,0)",
                 "seccion(codi_ident,secc_maqui,nombre,enviardatos) values(%1,%1,'A','GA')",
                 "vendedor(ident_vend,nombre,dpto,codi_ident,tec_vend) values(%1,'A',1,1,%1)",
             })
            shop.execute("insert into " + QString(insert).replace("%1", number));
    GuardarComandos({{"/1", "7", "YA"}, {"/2", "7", "YA"}});
    for (const char* name : {"1", "2"}) GuardarUsuario({.Nombre = name, .Clave = "A"});
}

}  // namespace

// Whatever way leads out of a record, nothing that was typed into it gets lost without a word.
TEST_F(AllWindows, AskBeforeTheyLeaveWhatWasTyped) {
    speak(0);
    fillShop(shop);
    programWindows() = allWindows();
    for (const Edited& edited : editedWindows) {
        SCOPED_TRACE(edited.window);
        const auto open = [&]() -> Window& {
            Window& window = *windowNamed(edited.window);
            if (auto* scales = dynamic_cast<FrmBalanza*>(&window)) scales->SeccionAsignada(1);
            window.show();
            waitUntilActive(window);
            return window;
        };
        const auto choose = [&](Window& window, const char* number) {
            if (!*edited.key) return;
            auto& key = window.get<QWidget>(edited.key);
            window.goTo(key);
            if (auto* list = qobject_cast<ListBox*>(&key))
                return list->setCurrentItem(list->findItems(number, Qt::MatchExactly).value(0));
            if (focusName() == edited.key) keys(QString(number) + '\n');
        };
        const auto change = [&](Window& window) {
            choose(window, "1");
            window.goTo(window.get<QWidget>(edited.box));
            keys(edited.typed);
        };
        const auto leave = [](Window& window) {
            for (auto* button : window.findChildren<Button*>())
                if (button->text() == LeerTextoIdioma(Txt::Salir)) return button->press();
        };
        const auto text = [](Window& window, const char* name) {
            QWidget& box = window.get<QWidget>(name);
            return box.property(box.inherits("QTextEdit") ? "plainText" : "text").toString();
        };
        const auto asked = [&] { return std::exchange(person.messages, {}).size(); };

        Window* window = &open();
        change(*window);
        std::vector<std::function<void()>> ways{[&] { leave(*window); }, [&] { window->close(); }};
        if (*edited.key) ways.push_back([&] { choose(*window, "2"); });
        for (const auto& way : ways) {
            person.answers = {Answer::Cancel};
            way();
            EXPECT_EQ(asked(), 1);
            EXPECT_EQ(window->isUnloaded() ? QString() : text(*window, edited.box), edited.typed);
        }
        press(*QApplication::focusWidget(), Qt::Key_Escape);
        EXPECT_TRUE(window->isUnloaded());
        QTest::qWait(1);

        window = &open();
        change(*window);
        window->unload();
        QTest::qWait(1);
        EXPECT_EQ(asked(), 0);

        window = &open();
        change(*window);
        person.answers = {Answer::No};
        leave(*window);
        // A late window manager gives the closed window the keyboard.
        window->focusWidget()->clearFocus();
        emit qApp->focusChanged(nullptr, &window->get<QWidget>(edited.box));
        EXPECT_EQ(asked(), 1);
        QTest::qWait(1);

        window = &open();
        change(*window);
        leave(*window);  // and yes
        EXPECT_TRUE(window->isUnloaded());
        EXPECT_EQ(asked(), 1);
        QTest::qWait(1);
        window = &open();
        choose(*window, "1");
        EXPECT_EQ(text(*window, edited.stored), edited.typed);
        leave(*window);
        EXPECT_EQ(asked(), 0);
        QTest::qWait(1);
    }
}

TEST_F(AllWindows, OpenInAnEmptyShopAndFitInEveryLanguage) {
    QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope, path("user"));
    expectAllFit(allWindows());
    for (const Message& message : person.messages) ADD_FAILURE() << qPrintable(message.text);
}

TEST_F(AllWindows, TakeWhatIsTypedAfterOneClickAndNothingFromTheWheel) {
    int numbers = 0, lists = 0;
    const auto use = [&](QWidget& control) {
        auto* list = qobject_cast<ComboBox*>(&control);
        if (list && !list->isEditable() && list->count() > 1) {
            const int chosen = list->currentIndex();
            EXPECT_FALSE(takesWheel(*list));
            EXPECT_EQ(list->currentIndex(), chosen);
            expectTypedInto(*list, person.messages);
            ++lists;
        }
        QLineEdit* number = numberIn(control);
        if (!number || number->isReadOnly()) return;
        number->setText("3");
        control.clearFocus();
        click(*number);
        QTest::keyClicks(&control, "2");
        EXPECT_EQ(number->text(), "2");
        pressPadLeft(control);
        QTest::keyClicks(&control, "x;1234567");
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
            window.goTo(*control);
            if (control->isVisible()) use(*control);
        }
        window.unload();
        QTest::qWait(1);
    }
    EXPECT_GT(numbers, 50);
    EXPECT_GT(lists, 20);
}

TEST_F(AllWindows, AreFoundByName) {
    programWindows() = allWindows();
    EXPECT_EQ(windowNamed("FrmNadie"), nullptr);
    Window* window = windowNamed("FrmIVA");
    ASSERT_TRUE(window);
    EXPECT_EQ(window->objectName(), "FrmIVA");
    window->unload();
}
