// Knows paragraphs, lists, fonts, colours and the three styles of a rich-text box's documents.
#include "unreferenced/html/rtfahtml.h"

#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

// Paragraph marks are searched together with this line end, so a document with bare line feeds has
// no body here.
const QString finLinea = "\r\n";

// Walks through the document with one position p. paso looks at the character there and leaves
// groups to grupo and control words to palabra; each returns the next position. Text and styles
// gather in parrafo, which starts afresh for each paragraph, while font, size, colour and salto
// carry over. The document is held by reference and must outlive the object.
class Conversor {
  public:
    explicit Conversor(const QString& rtf) : rtf(rtf) {
        // Both tables are read before the body, whose words refer to their entries by number.
        leerColores();
        leerFuentes();
    }

    QString pagina() {
        const QString marcaParrafo = finLinea + "\\par";
        qsizetype p = rtf.indexOf(finLinea + "\\view");
        qsizetype fin = p < 0 ? -1 : rtf.indexOf(marcaParrafo, p);
        if (fin < 0) return {};
        QString cuerpo;
        // fin is where the paragraph ends. The loop stops when no mark is left, as -1 lies before
        // p, or when the closing mark is found a second time, as p already stands two behind it.
        while (fin >= p) {
            while (p <= fin) {
                p = paso(p);
                envolver();
            }
            cuerpo += parrafo.lista + parrafo.texto + salto + finLinea;
            parrafo = {};
            // This skips the line end but not the \par behind it, so the next paragraph starts by
            // reading that word, which sets its line break.
            p = fin + 2;
            fin = rtf.indexOf(marcaParrafo, fin + 1);
            if (fin < 0) fin = rtf.indexOf("\\par" + finLinea + "}");
        }
        return "<html><head><title>Rtf Document Converted</title></head><body>" + cuerpo + "</body></html>";
    }

  private:
    // Past the end this gives a null character, so the methods can look several characters ahead
    // without checking the length.
    QChar en(qsizetype p) const { return p < rtf.size() ? rtf[p] : QChar(); }
    bool hay(qsizetype p, QStringView texto) const { return QStringView(rtf).mid(p).startsWith(texto); }
    // What is missing stands at the document's end.
    qsizetype buscar(QStringView texto, qsizetype desde) const {
        const qsizetype p = rtf.indexOf(texto, desde);
        return p < 0 ? rtf.size() : p;
    }
    QString hasta(QStringView fin, qsizetype desde) const {
        return rtf.mid(desde, buscar(fin, desde) - desde);
    }
    // Up to two digits, kept as text because the callers also need their number to move on: "\f12"
    // gives "12".
    QString numeroEn(qsizetype p) const { return rtf.mid(p, en(p + 1).isDigit() ? 2 : 1); }

    void leerColores() {
        const qsizetype tabla = buscar(u"\\colortbl", 0), fin = rtf.indexOf(";}", tabla);
        // Without a table fin is -1 and the loop does not run. Otherwise p stands behind \blue
        // after each round, so the search goes on to the next colour.
        for (qsizetype p = buscar(u"\\red", tabla); p <= fin; p = buscar(u"\\red", p)) {
            QString color;
            for (const QStringView palabra : {u"\\red"_qs, u"\\green"_qs, u"\\blue"_qs}) {
                p = buscar(palabra, p) + palabra.size();
                QString valor = en(p);
                for (const QChar cifra : {en(p + 1), en(p + 2)})
                    if (cifra.isDigit()) valor += cifra;
                // Two hex digits for each part: \red255\green0\blue128 becomes FF0080.
                color += u"%1"_qs.arg(valor.toInt(), 2, 16, QChar(u'0')).toUpper();
            }
            colores.append(color);
        }
    }

    void leerFuentes() {
        const qsizetype tabla = buscar(u"\\fonttbl", 0), fin = rtf.indexOf(";}}", tabla);
        // Fonts are looked for by their running number, the count of those already read, so that
        // the list index equals the number in \f.
        for (qsizetype p = buscar(u"\\f0", tabla); p <= fin; p = buscar(u"\\f%1"_qs.arg(fuentes.size()), p)) {
            // The name stands between the first space and the semicolon: "{\f0\fnil Arial;}" gives
            // "Arial". The limit keeps p from running far beyond the table.
            p = std::min(buscar(u" ", p), fin + 1) + 1;
            fuentes.append(hasta(u";", p));
        }
    }

    // Each of these takes what stands at p, and tells where to go on.
    qsizetype paso(qsizetype p) {
        if (en(p) == u'{') return grupo(p);
        if (en(p) == u'\\') return palabra(p);
        // Only a space starts text. Other characters, such as line ends or the rest of a control
        // word, are passed over one by one.
        if (en(p) != u' ' || en(p + 1) == u'{') return p + 1;
        qsizetype fin = buscar(u"\\", p);
        if (en(fin + 1) == u'\\') ++fin;
        parrafo.texto += rtf.mid(p, fin - p);
        textoEspera = true;
        return fin;
    }

    qsizetype grupo(qsizetype p) {
        if (hay(p + 1, u"\\pntxtb")) {
            const qsizetype q = buscar(u" ", p) + 1;
            const QString texto = trimBlanks(hasta(u"\\", q));
            // The list tags are kept apart from the text, because pagina writes them before it and
            // envolver must not enclose them in the font element.
            parrafo.lista = texto.isEmpty() ? "<ul>" : "<ul><li>";
            if (!texto.isEmpty()) parrafo.texto = texto;
            return buscar(u"\\", q);
        }
        if (hay(p + 1, u"\\pntext")) {
            const qsizetype q = buscar(u"}", p) + 1;
            if (en(q + 1) == u'\\') return q;
            parrafo.lista += "<li>";
            parrafo.texto = trimBlanks(hasta(u"\\", q));
            return buscar(u"\\", q);
        }
        // Of other groups only the brace is skipped, so their content is read like the rest of the
        // body.
        if (!hay(p + 1, u"\\pict")) return p + 1;
        parrafo.texto = "<b>[Pictures are not converted]</b>";
        return buscar(u"}", p);
    }

    qsizetype palabra(qsizetype p) {
        const QChar segunda = en(p + 2);
        switch (en(p + 1).unicode()) {
            case u'b':
                // A digit after the letter switches the style off: \b0 ends what \b began.
                marcar("b", !segunda.isDigit(), parrafo.peso, "bold", "normal");
                break;
            case u'i':
                marcar("i", !segunda.isDigit(), parrafo.estilo, "italic", "normal");
                break;
            case u'u':
                if (segunda == u'l') marcar("u", !hay(p + 2, u"lnone"), parrafo.adorno, "underline", "none");
                break;
            case u'f':
                // RTF counts in half points: \fs20 is 10 points. The word with its two digits is
                // five characters long, hence p + 5 below.
                if (segunda == u's') cuerpoLetra = regionalText(rtf.mid(p + 3, 2).toInt() / 2.0);
                if (!segunda.isDigit()) return p + 5;
                fuente = numeroEn(p + 2);
                // This lands on the number's last digit, which paso then passes over.
                return p + 1 + fuente.size();
            case u'c':
                if (segunda != u'f') return p + 1;
                if (!en(p + 3).isDigit()) break;
                color = numeroEn(p + 3);
                return p + 2 + color.size();
            case u'p':
                if (!hay(p, u"\\par")) break;
                if (en(p + 4) == u'd') {
                    parrafo.lado = "left";
                    return p + 5;
                }
                salto = "<br>";
                return p + 4;
            case u'q':
                for (const char* lado : {"left", "right", "center"})
                    if (segunda == QLatin1Char(*lado)) parrafo.lado = lado;
                return p + 3;
        }
        // Only the backslash and one letter are skipped here; paso drops the rest of the word up
        // to the next space or backslash.
        return p + 2;
    }

    // Before its text a style is the whole paragraph's.
    void marcar(const char* marca, bool activa, QString& estilo, const char* con, const char* sin) {
        if (parrafo.texto.isEmpty()) {
            estilo = activa ? con : sin;
            return;
        }
        // Once there is text, the change applies from here on and becomes a tag inside it.
        // Clearing textoEspera keeps envolver from wrapping until more text follows.
        parrafo.texto += QString(activa ? "<%1>" : "</%1>").arg(marca);
        textoEspera = false;
    }

    void envolver() {
        // Called after every step, but it acts only when new text has come since the last
        // wrapping.
        if (!textoEspera || parrafo.texto == finLinea || isBlank(parrafo.texto)) return;
        // The whole text so far is enclosed, so a later run nests the earlier ones. All arguments
        // go into one arg call, so a "%1" in the text itself is not replaced.
        parrafo.texto =
            u"<div align='%1'><font style='font-style:%2;text-decoration:%3;font-weight:%4;"
            "font-size:%5pt;color:#%6;font-family:%7;'>\r\n%8</font>\r\n"_qs.arg(
                parrafo.lado, parrafo.estilo, parrafo.adorno, parrafo.peso, cuerpoLetra,
                colores.value(color.toInt()), fuentes.value(fuente.toInt()), trimBlanks(parrafo.texto));
        textoEspera = false;
    }

    const QString& rtf;
    // Black takes place 0, which in RTF stands for the automatic colour, so the first colour read
    // answers to \cf1.
    QStringList colores{"000000"}, fuentes;
    struct Parrafo {
        QString lado = "left", estilo = "normal", adorno = "none", peso = "normal";
        QString lista, texto;
    } parrafo;
    QString cuerpoLetra, color, fuente, salto;
    bool textoEspera = false;
};

}  // namespace

QString rtfToHtml(const QString& rtf) { return Conversor(rtf).pagina(); }
