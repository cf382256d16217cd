#include "ui/masterdata/iva/iva.h"

#include "core/convert/conversiones.h"
#include "core/convert/teclas.h"
#include "core/shop/recordnet.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "database/master/ivas.h"
#include "platform/doors/doors.h"

namespace {

constexpr int types = 6;

std::vector<Control> typeRow(int n) {
    return {
        {Kind::Label, "Label2", n, cell(n, 0)},
        {Kind::Text, "Text1", n, cell(n, 1), 0, {.disabled = n == 0, .right = true, .characters = 7}},
        {Kind::Label, "Label3", n, cell(n, 2), 0, {.caption = "%", .bold = true}},
        {Kind::Text, "Text2", n, cell(n, 3, 1, 2), 0, {.limit = 15, .characters = 18}},
    };
}

std::vector<Control> options() {
    std::vector<Control> boxes;
    for (int n = 0; n < types; ++n) boxes.push_back({Kind::Option, "Option1", n, cell(0, n)});
    return boxes;
}

WindowTable table() {
    std::vector<Control> controls;
    for (int n = 0; n < types; ++n)
        for (const Control& control : typeRow(n)) controls.push_back(control);
    for (const Control& control : std::vector<Control>{
             {Kind::Button, "Command1", 0, cell(0, 5), 0, {.bold = true}},
             {Kind::Button, "Command1", 1, cell(1, 5), 7, {.cancel = true, .bold = true}},
             {Kind::Line, "Line1", -1, cell(6, 0, 1, 6)},
             {Kind::Label,
              "Label1",
              -1,
              cell(7, 0, 1, 6),
              0,
              {.caption = "Asignar Tipos de IVA a todos los artículos de una Familia.", .bold = true}},
             {Kind::Frame, "Frame1", -1, cell(8, 0, 1, 6), 0, {.caption = "Tipo IVA"}, options()},
             {Kind::Label, "Label4", -1, cell(9, 0), 67},
             {Kind::EditCombo, "CmbFamilias", -1, cell(9, 1, 1, 2)},
             {Kind::Text, "Text1", 6, cell(9, 3, 1, 2), 0, {.disabled = true}},
             {Kind::Button,
              "Command2",
              -1,
              cell(9, 5),
              0,
              {.caption = "Asignar", .disabled = true, .bold = true}},
         })
        controls.push_back(control);
    return {.name = "FrmIVA", .text = 8, .controls = controls};
}

// At most 5 characters, one decimal sign, two decimals.
bool refuseRateKey(QChar key, const QString& text) {
    const qsizetype sign = text.indexOf(u',');
    return BloquearTecla(key.unicode(), 5, text, true, true) || (sign >= 0 && text.size() - sign > 2);
}

}  // namespace

FrmIVA::FrmIVA() : Editor(table()) {
    for (int n = 0; n < types; ++n) {
        text("Text1", n).rules.turn = [](QChar key) { return key == u'.' ? QChar(u',') : key; };
        text("Text1", n).rules.refuse = refuseRateKey;
    }
    on("Command1", 0, [this] { save(); });
    on("Command1", 1, [this] { unload(); });
    on("Command2", [this] { assign(); });
    on("CmbFamilias", [this] { showFamily(); });
    onEach("Option1", [this](int) { showFamily(); });
    captionsRefreshed();
}

void FrmIVA::load() {
    // Rates that couldn't be read stand as 0 here and must not be stored.
    button("Command1", 0).setEnabled(attempt([this] { readTypes(); }));
    attempt([this] { readFamilies(); });
    text("Text1", 1).setFocus();
    text("Text1", 1).selectAll();
}

void FrmIVA::captionsRefreshed() {
    // The LQ7 LCD scales count the types from 1.
    const int first = Parametros.UsarLQ7 && Parametros.TipoLQ7 == 3 ? 1 : 0;
    for (int n = 0; n < types; ++n) {
        const int shown = n + first < types ? n + first : n;
        label("Label2", n).setText(LeerTextoIdioma(55) + ' ' + QString::number(shown));
        get<OptionButton>("Option1", n).setText(LeerTextoIdioma(55) + ' ' + QString::number(n));
    }
    button("Command1", 0).setText(LeerTextoIdioma(36) + " IVA");
}

void FrmIVA::readTypes() {
    for (int n = 0; n < types; ++n) text("Text1", n).setText("0");
    const Database shop = Tienda();
    for (Recordset& rows : shop.query("select * from iva")) {
        const int type = int(rows["tipo"].whole());
        if (type < 0 || type >= types) continue;
        text("Text1", type).setText(NumeroATexto(rows["valor"].number()));
        text("Text2", type).setText(rows["descripcion"].text());
    }
}

void FrmIVA::readFamilies() {
    ComboBox& list = combo("CmbFamilias");
    QStringList codes;
    RecordNet rows;
    rows.OpenRecordset("select distinct codi_fam,txt_fam from fam_code order by codi_fam");
    for (; !rows.Eof(); rows.Movenext()) {
        const QString code = rows.Fields("codi_fam").text();
        if (!codes.contains(code)) codes.append(code);
        NombreFamilia[code.toInt()] = rows.Fields("txt_fam").text();
    }
    list.fill(codes);
    if (!codes.isEmpty()) list.setCurrentIndex(0);
}

void FrmIVA::showFamily() {
    const int family = combo("CmbFamilias").currentText().toInt();
    text("Text1", 6).setText(NombreFamilia.value(family));
    button("Command2").setEnabled(NombreFamilia.contains(family) && chosenType() >= 0);
}

int FrmIVA::chosenType() const {
    for (int n = 0; n < types; ++n)
        if (get<OptionButton>("Option1", n).isChecked()) return n;
    return -1;
}

void FrmIVA::save() {
    std::array<double, types> rates;
    std::array<QString, types> names;
    for (int n = 0; n < types; ++n) {
        if (text("Text1", n).text().trimmed().isEmpty()) text("Text1", n).setText("0");
        rates[size_t(n)] = TextoANumero(text("Text1", n).text());
        names[size_t(n)] = text("Text2", n).text();
    }
    attempt([&] {
        const bool stored = GuardarIvas(rates, names) == ResultadoIva::Hecho;
        showMessage(LeerTextoIdioma(stored ? 439 : 972), stored ? Icon::Information : Icon::Critical);
    });
}

void FrmIVA::assign() {
    const int family = combo("CmbFamilias").currentText().toInt();
    attempt([&] {
        storeTogether([&](const Database& shop) {
            return shop.execute("update articulo set tipo_iva=?, tran_plu='' where codi_fam=?",
                                {chosenType(), family});
        });
        showMessage(LeerTextoIdioma(439), Icon::Information);
    });
}
