/*
 * Builds the text that describes one node of the shop tree. LineasInformacion reads the kind of
 * node from the key and hands over to systemLines, counterLines or scaleLines, which look up the
 * settings or the stored record and return captions. These become plain strings only at the end,
 * in one place. A record that isn't found gives an empty list.
 */
#include "ui/masterdata/shop/informacion.h"

#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "database/master/equipos.h"
#include "database/master/mostradores.h"

namespace {

using Lines = QList<Caption>;

QString plain(int number) { return QString::number(number); }
QString quoted(const QString& text) { return '"' + text + '"'; }
Caption fact(TextId what, int number) { return what + " " + plain(number); }

Lines sectionLayout() {
    // The row is chosen by SeccionesJ4J5 and must agree with the sections that concentratorServes
    // lists in balanza.cpp: row 0 sells in 1 to 3 and packs in 6, row 2 sells in 1 to 7 and packs
    // in 8.
    constexpr struct {
        int forSale;
        const char *sale, *packing;
    } layouts[] = {
        {3, "1,2,3 (max 999 PLUs)", "6 (max 499 PLUs)"},
        {5, "1,2,3,4,5 (max 599 PLUs)", "6 (max 499 PLUs)"},
        {7, "1,2,3,4,5,6,7 (max 399 PLUs)", "8 (max 499 PLUs)"},
    };
    // J4Cod goes before the table: when it is set, SeccionesJ4J5 isn't looked at.
    if (Parametros.J4Cod != 0) return {"1 sección con 7000 artículos"};
    if (Parametros.SeccionesJ4J5 < 0 || Parametros.SeccionesJ4J5 >= std::ssize(layouts)) return {};
    const auto& layout = layouts[Parametros.SeccionesJ4J5];
    return {Caption(plain(layout.forSale)) + " " + Txt::RotuloVenta + " + 1 " + Txt::OpcionEnvasado,
            Txt::RotuloSeccion + " " + Txt::RotuloVenta, layout.sale,
            Txt::RotuloSeccion + " " + Txt::OpcionEnvasado, layout.packing};
}

// The systems are independent of each other, so several may add their lines. Only the two KD40
// cases exclude one another, by UsarJ4J5.
Lines systemLines() {
    const ParametrosTienda& p = Parametros;
    Lines lines{Txt::Sistema, ""};
    if (p.UsarWeylo) lines << (p.WeyloPorEthernet ? Txt::WeyloEthernet : Txt::WeyloSerie);
    if (p.UsarKD40 && p.UsarJ4J5)
        lines << Txt::Concentrador + " J4/J5"
              << "" << sectionLayout();
    if (p.UsarKD40 && !p.UsarJ4J5)
        lines << (p.KD40EnlaceDirecto ? Txt::ConcentradorSerie : Txt::ConcentradorRed);
    if (p.UsarZemoNet) lines << (p.TipoZemoNet ? "N20 - RS-232" : "Orbel BX-DVR - RS-232");
    if (p.UsarOrbelBX) lines << "Orbel BX-DVR";
    // An unknown LQ7 kind has an empty name and gets no line. The port is added for the LCD kind
    // alone, as in "LQ7 LCD - RS-232 - COM 3" for port 3.
    if (p.UsarLQ7 && !NombreLQ7().isEmpty())
        lines << NombreLQ7() + " - RS-232" +
                     (p.TipoLQ7 == LQ7Lcd ? u" - COM %1"_qs.arg(p.PuertoLQ7) : QString());
    return lines;
}

// The codes are those that targets() in mostrador.cpp keeps as stored, and a new one must be added
// in both. An unknown code gives no lines. The field multiple changes its meaning with the code:
// for "GA" and "KD40" a 1 means that the other system gets the data too, for "ZEMOL" it is the TCP
// port.
Lines targetLines(const MostradorLeido& counter) {
    const QString& target = counter.enviardatos;
    const Caption address = "IP : " + counter.Sec_IP;
    Lines lines;
    if (target == "GA") {
        lines << Txt::EnvioArticulosWeylo;
        if (counter.multiple == 1) lines << Txt::TambienEnviaAKd40;
        if (Parametros.VariasServidoras) lines << address;
    } else if (target == "KD40") {
        lines << Txt::EnvioArticulosKd40;
        if (counter.multiple == 1) lines << Txt::TambienEnviaAWeylo;
    } else if (target == "ZEMON") {
        lines << (Parametros.TipoZemoNet ? Txt::EnvioN20 : Txt::EnvioOrbel);
    } else if (target == "ZEMOL") {
        lines << Txt::EnvioRedZemolabel
              << (counter.multiple ? address + ":" + plain(counter.multiple)
                                   : Caption("RS-232 COM") + plain(counter.COM));
    } else if (target == "ZEMOP") {
        lines << Txt::EnvioLq7;
    } else if (target == "TODOS") {
        lines << Txt::EnvioArticulosWeyloYKd40;
    }
    return lines;
}

Lines counterLines(int number) {
    const auto counter = LeerMostrador(number);
    if (!counter) return {};
    return Lines{Txt::RotuloMostrador, counter->nombre, quoted(counter->descripcio),
                 fact(Txt::NumeroMostradorDosPuntos, number),
                 fact(Txt::SeccionMaquina, counter->secc_maqui)} +
           targetLines(*counter);
}

// The numbers are the models that balanza.cpp stores. Any other model, or a 400 whose LQ7 kind is
// unknown, gets no line, and the scale's remaining facts still follow.
Lines kindOfScale(int model) {
    if (model == 0) return {Txt::BalanzaWeylo};
    if (model == 1) return {Txt::BalanzaWeylo + " (SRV)"};
    if (model == 100) return {Txt::BalanzaN30};
    if (model == 200) return {"Orbel BX-DVR / N-20"};
    if (model == 400 && !NombreLQ7().isEmpty()) return {NombreLQ7()};
    return {};
}

Lines scaleLines(int number) {
    const auto scale = LeerEquipo(number);
    if (!scale) return {};
    Lines lines = kindOfScale(scale->modelo);
    lines << "" << quoted(scale->descripcio) << fact(Txt::RotuloNumeroBalanza, number)
          << fact(Txt::MostradorDosPuntos, scale->codi_ident) << fact(Txt::SeccionMaquina, scale->secc_maqui);
    // Below 100 are the Weylo models, 0 and 1. The others are saved without an address.
    if (scale->modelo < 100 && Parametros.WeyloPorEthernet) lines << Txt::DireccionIp + " " + scale->prog_eqp;
    if (scale->modelo == 1) lines << Txt::LeyendaBalanzaServidora;
    return lines;
}

}  // namespace

QStringList LineasInformacion(const QString& clave) {
    // "S12" gives 12. The system key has no number and gives 0, which its branch doesn't use. Its
    // small "s" keeps it apart from the counters' capital "S".
    const int number = clave.mid(1).toInt();
    const Lines lines = clave == ClaveSistema    ? systemLines()
                        : clave.startsWith(u'S') ? counterLines(number)
                        : clave.startsWith(u'M') ? scaleLines(number)
                                                 : Lines();
    QStringList texts;
    for (const Caption& line : lines) texts.append(line.text());
    return texts;
}

QString NombreLQ7() {
    // value() gives an empty string for a kind outside the list, and callers test for that. Kind 3
    // is "LQ7 LCD".
    return QStringList{"LQ7 STD", "LQ7 CE", "LQ7 ZB", "LQ7 LCD"}.value(Parametros.TipoLQ7);
}
