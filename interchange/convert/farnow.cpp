/*
 * Turns the day's update files into fixed-width lines of `bal.dat`. Pasada::hacer() converts the
 * gathered `majx` files that earlier runs left, then gathers today's files into a new one and
 * converts that too. registroDe() builds the record of one line or throws LineaErronea, which
 * convertir() catches, so that rechazar() counts the line and quotes it in the log.
 */
#include "interchange/convert/farnow.h"

#include <QDir>

#include "core/convert/conversiones.h"
#include "core/shop/escritor.h"
#include "core/shop/lotes.h"
#include "core/state/estado.h"
#include "interchange/convert/conversion.h"
#include "interchange/fields/campos.h"
#include "platform/doors/doors.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"

namespace {

// A line of bal.dat; what no field covers is blank.
namespace bal {
// Each field is a position counted from 1 and a width: `final` starts at 566 and takes 7, so it
// ends at 572, the length of the line. `importeEnBarras`, 53 to 57, is the tail of `barras`, 46 to
// 57.
constexpr int largo = 572;
constexpr Campo seccion{1, 2}, codigo{3, 6}, plu{9, 4}, texto1{13, 25}, precio{38, 7}, venta{45, 1},
    barras{46, 12}, importeEnBarras{53, 5}, campo8{58, 3}, texto2{61, 25}, campo12{561, 5}, final{566, 7};
}  // namespace bal

// "A 1#123#PAN#95##1#": the kind, then fields that each end in "#".
QString registroDe(const QString& linea) {
    constexpr int ultimaSeccion = 60, ultimoPlu = 9999;
    QStringList campos = linea.mid(2).split(u'#');
    // The closing "#" leaves an empty part behind it: "1#123#PAN#95##1#" splits into seven parts,
    // of which six are fields. split() gives at least one part, so there is always one to remove.
    campos.removeLast();
    // Fields are numbered from 1. One that is empty and one beyond the end of the line both give
    // `siFalta`.
    const auto campo = [&](int numero, const QString& siFalta = {}) {
        const QString texto = campos.value(numero - 1);
        return texto.isEmpty() ? siFalta : texto;
    };
    const QString barras = campo(7), descripcion = campo(3), forma = campo(6);
    // Without a code of its own the article takes it from four characters of the bar code; if that
    // gives no positive number either, the line is rejected.
    const int codigo = EnteroDe(campo(2, cut(barras, 4, 4)));
    if (codigo <= 0) throw LineaErronea("Código de artículo inexistente en el record.");
    const QString venta = forma == u"1" ? "W" : forma == u"2" ? "U" : forma;
    if (venta != u"W" && venta != u"U") throw LineaErronea("forma de venta de artículo no admitida.");
    const QString seccion = campo(1, barras.size() >= 3 ? cut(barras, 3, 1) : "1");
    const bool baja = linea.startsWith(u'S');
    // As a line of `bal.dat` it would delete the article.
    if (!baja && isBlank(descripcion) && isBlank(campo(4))) throw LineaErronea("faltan nombre y precio.");
    // A shorter name is trimmed and fits in `texto1`. A longer one stays as it came, so that its
    // 26th character onwards can go on in `texto2` with nothing lost between the two.
    const bool corta = trimBlanks(descripcion).size() < bal::texto1.ancho;

    QString registro(bal::largo, u' ');
    ponerNumero(registro, bal::seccion, qMin(EnteroDe(seccion), ultimaSeccion));
    ponerNumero(registro, bal::codigo, codigo);
    // The field has four digits: code 12345 is written whole in `codigo` but gives 0 here.
    ponerNumero(registro, bal::plu, codigo <= ultimoPlu ? codigo : 0);
    if (!baja) ponerTexto(registro, bal::texto1, corta ? trimBlanks(descripcion) : descripcion);
    ponerNumero(registro, bal::precio, baja ? 0 : CentimosDe(campo(4)));
    ponerTexto(registro, bal::venta, venta);
    ponerTexto(registro, bal::barras, barras);
    // Read back from the record, so `barras` must have been written first. With "210123400000" the
    // last five characters are zeros and become "jjjjj".
    if (leadingNumber(texto(registro, bal::importeEnBarras)) == 0)
        ponerTexto(registro, bal::importeEnBarras, "jjjjj");
    ponerNumero(registro, bal::campo8, EnteroDe(campo(8)));
    if (!corta) ponerTexto(registro, bal::texto2, descripcion.mid(bal::texto1.ancho));
    ponerNumero(registro, bal::campo12, EnteroDe(campo(12)));
    ponerTexto(registro, bal::final, "0000001");
    return registro;
}

QString enCarpeta(const QString& nombre) { return resolvePath(Rutas.RutaMaj, nombre); }

// The plain file takes the place of number 0, which then waits for the next run.
QStringList ficherosDel(const QString& dia) {
    QStringList ficheros;
    for (int numero = 0; numero <= 9; ++numero) {
        const bool simple = numero == 0 && isPlainFile(enCarpeta("maj" + dia));
        const QString fichero = enCarpeta("maj" + (simple ? QString() : QString::number(numero)) + dia);
        if (isPlainFile(fichero)) ficheros.append(fichero);
    }
    return ficheros;
}

// Of runs that didn't end, oldest first.
QStringList reunidosPendientes() {
    return QDir(resolvePath(Rutas.RutaMaj))
        .entryList({"majx[0-9][0-9][0-9][0-9].[0-9][0-9][0-9]"}, QDir::Files, QDir::Name | QDir::IgnoreCase);
}

class Pasada {
  public:
    // Empties the log, so it tells of the latest run only. Members are initialised before this
    // body, so `informe` already has its path.
    Pasada() { replaceText(informe, {}); }

    ResultadoFarnow hacer() {
        if (isPlainFile(enCarpeta("bal_maj.lck"))) {
            anotar("Existe fichero de bloqueo");
            return {ResultadoFarnow::Bloqueado};
        }
        const WaitNotice frmfarnow("MAJfiles Cherche.", "Attendez vous, s'il vous plait...");
        // These go first: their lines are older, and one left from today has the very name that
        // reunir() would write anew.
        const QStringList pendientes = reunidosPendientes();
        for (const QString& nombre : pendientes) convertir(enCarpeta(nombre));

        const QString dia = FechaJuliana();
        if (const QStringList ficheros = ficherosDel(dia); !ficheros.isEmpty()) {
            convertir(reunir(ficheros, dia));
        } else if (pendientes.isEmpty()) {
            anotar("No existe fichero MAJ válido para importar.");
            return {ResultadoFarnow::SinFicheros};
        }
        return {ResultadoFarnow::Convertido, rechazadas};
    }

  private:
    QString reunir(const QStringList& ficheros, const QString& dia) {
        constexpr int largoMinimo = 11;
        const QString reunido = enCarpeta("majx" + dia);
        // All or none: a later one may correct the one before.
        for (const QString& fichero : ficheros) EsperarEscritor(fichero);
        FileWriter salida(reunido);
        for (const QString& fichero : ficheros) {
            anotar("Transfiriendo:" + fichero + " a MAJX" + dia);
            // Lines under 11 characters are dropped here, and so neither converted nor counted as
            // rejected.
            for (const QString& linea : readTextLines(fichero))
                if (linea.size() >= largoMinimo) salida.writeLine(linea);
        }
        salida.commit();
        for (const QString& fichero : ficheros) removeFile(fichero);
        return reunido;
    }

    void convertir(const QString& reunido) {
        const QString destino = besideProgram("bal.dat");
        FileWriter salida(destino);
        // One that is still there has not been imported.
        if (isPlainFile(destino))
            for (const QString& linea : readTextLines(destino)) salida.writeLine(linea);
        for (const QString& linea : readTextLines(reunido)) {
            try {
                if (!LineaVacia(linea)) salida.writeLine(registroDe(linea));
            } catch (const LineaErronea& error) {
                rechazar(linea, QString::fromUtf8(error.what()));
            }
        }
        // The gathered file may go only after this commit; until then it is what the next run
        // would start from.
        salida.commit();
        removeFile(reunido);
    }

    void rechazar(const QString& linea, const QString& motivo) {
        ++rechazadas;
        anotar(linea + " record no procesado " + motivo);
    }

    void anotar(const QString& texto) const {
        appendTextLine(informe, regional().dateTime(QDateTime::currentDateTime()) + " --> " + texto);
    }

    const QString informe = besideProgram("farnow.log");
    int rechazadas = 0;
};

}  // namespace

ResultadoFarnow ConvertirFicherosFarnow() {
    // The default result reads as `Convertido` with no rejected lines. The log isn't touched,
    // since no Pasada is made.
    if (!Rutas.ConEnlaceMaj()) return {};
    return Pasada().hacer();
}
