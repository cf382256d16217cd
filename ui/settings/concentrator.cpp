/*
 * Keeps the controls of the concentrator's model, link and serial lines in step, and moves their
 * state to and from the draft. The constructor ties each choice to a handler, so a choice made by
 * the show methods sets off the same changes as a click. Readers added to the draft collect the
 * result on accept.
 */
#include "ui/settings/concentrator.h"

#include <QAbstractItemView>

#include "core/texts/textos.h"
#include "platform/text/numbers.h"
#include "ui/settings/pages.h"

namespace settings {

namespace {

// By their place in the list. The first is the standard one.
const ParametrosSerie protocolLines[] = {
    {.Velocidad = 1200, .Paridad = "E", .Bits = 7},  {.Velocidad = 1200, .Paridad = "N", .Bits = 8},
    {.Velocidad = 9600, .Paridad = "N", .Bits = 8},  {.Velocidad = 9600, .Paridad = "E", .Bits = 8},
    {.Velocidad = 19200, .Paridad = "N", .Bits = 8},
};

// Compares speed, parity and bits, not the port. 9600, `E`, 8 gives 3; a line that isn't listed
// gives 0, the standard one.
int protocolOf(const ParametrosSerie& line) {
    for (int place = 0; const ParametrosSerie& one : protocolLines) {
        if (one.Velocidad == line.Velocidad && one.Paridad == line.Paridad && one.Bits == line.Bits)
            return place;
        ++place;
    }
    return 0;
}

void chooseEntry(ComboBox& list, const QString& entry) {
    if (const int place = list.findText(entry); place >= 0) list.setCurrentIndex(place);
}

// Tells when a list drops down.
class DropDown : public QObject {
  public:
    // The list becomes the parent and deletes this object, so the caller needn't keep the pointer.
    DropDown(ComboBox& list, Window::Handler handler) : QObject(&list), handler(std::move(handler)) {
        list.view()->installEventFilter(this);
    }

  private:
    bool eventFilter(QObject*, QEvent* event) override {
        if (event->type() == QEvent::Show) handler();
        return false;
    }
    const Window::Handler handler;
};

}  // namespace

void SerialLists::choose(const ParametrosSerie& line) const {
    chooseEntry(speed, QString::number(line.Velocidad));
    chooseEntry(parity, line.Paridad);
    chooseEntry(bits, QString::number(line.Bits));
    chooseEntry(port, "COM" + QString::number(line.Puerto));
}

// The port goes by its index, while choose() looks for its name: `COM3` has to be at index 2 to
// come back as 3.
ParametrosSerie SerialLists::chosen() const {
    return {port.currentIndex() + 1, leadingWhole(speed.text()), parity.text(), leadingWhole(bits.text())};
}

void SerialLists::show(Draft& draft, QString& setting) const {
    choose(DescomponerParametrosSerie(setting));
    // Holds on to `this` and to `setting` itself, so both must outlive the draft's readers.
    draft.readers.append([this, &setting] { setting = CambiarParametrosSerie(setting, chosen()); });
}

Concentrator::Concentrator(Window& window) : window(window) {
    window.on(models, [this](int model) { followModel(model == 1); });
    window.on(links, [this](int link) { followLink(link); });
    window.on(code, [this] { followCode(); });
    window.on(protocols, [this] { useProtocol(protocols.currentIndex()); });
    new DropDown(protocols, [this] {
        if (!links[Tcp].isChecked()) return;
        links[Tcp].setChecked(false);
        enable(ofTcp, false);
    });
}

void Concentrator::showModel(Draft& draft) {
    draft.show(models[1], draft.values.UsarJ4J5);
    models[0].setChecked(!draft.values.UsarJ4J5);
    draft.show(code, draft.values.J4Cod);
}

void Concentrator::showSerialLines(Draft& draft) {
    scalesLine.show(draft, draft.values.SerieWeylo);
    ownLine.show(draft, draft.values.SerieKD40);
    // Reads back the lists just shown, so it comes after them. With UsarJ4J5 a stored line outside
    // the table turns into the first protocol: 1200, `E`, 7.
    if (draft.values.UsarJ4J5) useProtocol(protocolOf(ownLine.chosen()));
}

void Concentrator::showLink(Draft& draft) {
    ParametrosTienda& s = draft.values;
    // Without KD40EnlaceDirecto it is the folder, whatever KD40PorTcp says.
    const Link link = !s.KD40EnlaceDirecto ? NetworkFolder : s.KD40PorTcp ? Tcp : Serial;
    links[link].setChecked(true);
    // Called directly as well, since checking an option that is already checked sets off no
    // handler.
    followLink(link);
    draft.take(links[Serial], s.KD40EnlaceDirecto);
    draft.take(links[Tcp], s.KD40PorTcp);
}

void Concentrator::followModel(bool isJ4) {
    setVisible(ofKD40, !isJ4);
    setVisible(ofJ4, isJ4);
    if (isJ4) {
        useProtocol(0);
        links[Serial].setChecked(true);
        if (sizes.currentIndex() < 0) sizes.setCurrentIndex(0);
        if (!orbel.isChecked() && !highRange.isChecked()) {
            preservation.setEnabled(false);
            preservation.setChecked(false);
        }
    } else {
        preservation.setEnabled(true);
        code.setChecked(false);
    }
    // After the serial link is chosen above, whose followLink enables these same three lists.
    enable(ofProtocol, !isJ4);
    code.setEnabled(isJ4);
}

void Concentrator::followLink(int link) {
    enable(ofFolder, link == NetworkFolder);
    enable(ofSerial, link == Serial);
    enable(ofTcp, link == Tcp);
}

// With the code option all articles belong to one section.
void Concentrator::followCode() {
    const bool on = code.isChecked();
    if (on && VariasSeccionesKD40()) {
        const Caption why = Txt::OpcionCodNoActivable + "\n" + Txt::VariosMostradoresAlConcentrador + "\n" +
                            Txt::DejeUnSoloMostrador;
        showMessage(why.text(), Icon::Critical);
        // Clearing the box runs this method again, which fills the list for the off state.
        return code.setChecked(false);
    }
    sizes.clear();
    for (const Caption& size : on ? std::vector<Caption>{Txt::UnaSeccionGrande} : concentratorSizes())
        sizes.addItem(size.text());
    sizes.setEnabled(!on);
}

void Concentrator::useProtocol(int protocol) {
    // A list without a choice gives -1, which would index outside protocolLines.
    if (protocol < 0) return;
    protocols.setCurrentIndex(protocol);
    ownLine.choose(protocolLines[protocol]);
}

}  // namespace settings
