/*
 * Reads lines of fixed width from a file of totals and merges them into the work table `totales`.
 * formatoDe describes the file of each kind: which places add to which columns, where the sale
 * type stands and how the row is found. ImportarFicheroTot passes each line that counts to Fusion,
 * which adds to the row with the same key or inserts a new one. The work table has to exist
 * before, because Fusion reads its columns when it is constructed. All lines share one
 * transaction, which is also committed after a line has failed.
 */
#include "auxiliary/totals/ficherostot.h"

#include <QSet>

#include "auxiliary/start/estado.h"
#include "auxiliary/start/trabajo.h"
#include "core/convert/conversiones.h"
#include "core/shop/basedatos.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "langqn/txt/listings.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/failure.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"

namespace {

// Places in a line count from 1: numero(7, 2) reads the seventh and eighth characters.
struct Linea {
    QString texto;

    double numero(int desde, int ancho = 1) const { return leadingNumber(cut(texto, desde, ancho)); }
    // Three pairs of digits from place 1 on; fullYear completes the last. `050324` is read as 5, 3
    // and 24.
    QDate fecha() const {
        return rolledDate(int(numero(1, 2)), int(numero(3, 2)), fullYear(int(numero(5, 2))));
    }
};

// What a line adds to a column.
struct Sumando {
    const char* columna;
    int desde, ancho;
    // Cuenta adds the number as it is, Importe as money with the line's sign, Absoluto as money
    // without sign, Gramos divided by 1000. Nada reads nothing: a new row gets 0, an existing one
    // keeps its value.
    enum Clase { Cuenta, Importe, Absoluto, Gramos, Nada } clase = Cuenta;
};

// The row that a line belongs to, besides its day, counter and sale type.
struct Fila {
    // Used to find the row, and written when there is none.
    Columns clave;
    // Written with an insert only; a row that exists keeps its own values.
    Columns siEsNueva;
};

struct FormatoTot {
    const char* nombre;
    QList<Sumando> sumandos;
    int lugarModo;
    bool modoEstricto;  // anything but a digit there is an error
    bool (*negativa)(const Linea&);
    bool (*vacia)(const Linea&);
    Fila (*fila)(const Linea&, const Value& seccion);
};

using enum Sumando::Clase;

// A seller who is unknown or deleted gets a space as name, and the line still counts.
Fila filaDeVendedor(const Linea& linea, const Value&) {
    const Value vendedor = linea.numero(9, 2);
    Recordset conocido =
        AbrirConsulta("select nombre from vendedor where ident_vend=? and borrado=0", {vendedor});
    return {{{"ident_vend", vendedor}}, {{"nombre", conocido.eof() ? Value(" ") : conocido[0].value()}}};
}

// The same plu can mean another article at another counter, so both are needed for the look-up. An
// unknown article gets codigo 0. As `plu` is not part of the key, unknown articles of the same
// day, counter and sale type add up in one row.
Fila filaDeArticulo(const Linea& linea, const Value& seccion) {
    const Value plu = linea.numero(9, 4);
    Recordset conocido = AbrirConsulta(
        "select codigo,des_plu1,codi_fam from articulo where codi_ident=? and plu=? and borrado=0",
        {seccion, plu});
    const Values articulo = conocido.eof() ? Values{0, "", 0} : Values{conocido[0], conocido[1], conocido[2]};
    return {{{"codigo", articulo[0]}}, {{"plu", plu}, {"des_plu1", articulo[1]}, {"codi_fam", articulo[2]}}};
}

// Family and text are constant, so day, counter and sale type alone tell these rows apart.
Fila filaDeMaquina(const Linea&, const Value&) { return {{{"codi_fam", 0}}, {{"txt_fam", ""}}}; }

// Kinds other than sellers and articles get the layout of `gtmaq.tot`.
FormatoTot formatoDe(TipoTotales tipo) {
    if (tipo == TipoTotales::Vendedores)
        return {.nombre = "gtvend.tot",
                .sumandos = {{"pesetas", 12, 7, Importe},
                             {"impor_neg", 19, 7, Absoluto},
                             {"operacion", 40, 7},
                             {"cancela", 47, 7},
                             {"tiquets", 54, 7},
                             {"peso", 0, 0, Nada},
                             {"unidad", 0, 0, Nada}},
                .lugarModo = 61,
                .modoEstricto = false,
                .negativa = [](const Linea& l) { return l.numero(11) != 1; },
                .vacia = [](const Linea& l) { return l.numero(40, 7) == 0 && l.numero(47, 7) == 0; },
                .fila = filaDeVendedor};
    // The fields adjoin, so a change of one width moves all that follow: weight 13 to 21, sign 22,
    // amount 23 to 29, operations 30 to 36, units 37 to 43, sale type 44.
    if (tipo == TipoTotales::Articulos)
        return {.nombre = "gtart.tot",
                .sumandos = {{"peso", 13, 9, Gramos},
                             {"pesetas", 23, 7, Importe},
                             {"operacion", 30, 7},
                             {"unidades", 37, 7}},
                .lugarModo = 44,
                .modoEstricto = true,
                .negativa = [](const Linea& l) { return l.numero(22) != 1; },
                .vacia = [](const Linea&) { return false; },
                .fila = filaDeArticulo};
    // Here only a `0` at place 9 makes the amount negative, while in the other two files anything
    // but 1 does.
    return {.nombre = "gtmaq.tot",
            .sumandos = {{"pesetas", 10, 7, Importe},
                         {"operacion", 17, 7},
                         {"unidades", 24, 7},
                         {"tiquets", 31, 7},
                         {"peso", 0, 0, Nada}},
            .lugarModo = 38,
            .modoEstricto = false,
            .negativa = [](const Linea& l) { return cut(l.texto, 9, 1) == u"0"; },
            .vacia = [](const Linea& l) { return l.numero(17, 7) == 0 || l.numero(24, 7) == 0; },
            .fila = filaDeMaquina};
}

// A half goes to the even neighbour: with two decimals 0.125 becomes 0.12 and 0.375 becomes 0.38.
double RedondearImporte(double importe) { return roundHalfEven(importe, DecimalesPrecio()); }

// Rounds after each addition, so that errors of binary fractions do not pile up over many lines.
// For Gramos, 1.5 and a reading of 250 give 1.75. For Importe with 100 units to the currency, 10
// and a negative line of 1250 give -2.5.
double sumar(double antes, const Sumando& sumando, const Linea& linea, bool negativa) {
    // Has to come before the reading, since these entries have no place in the line.
    if (sumando.clase == Nada) return antes;
    const double leido = linea.numero(sumando.desde, sumando.ancho);
    if (sumando.clase == Cuenta) return antes + leido;
    if (sumando.clase == Gramos) return roundHalfEven(antes + leido / 1000, 3);
    const double importe = sumando.clase == Absoluto ? std::abs(leido) : negativa ? -leido : leido;
    return RedondearImporte(antes + importe / UnidadesPorMoneda());
}

// Columns that `totales` lacks in this kind are left out, of the key too.
class Fusion {
  public:
    // Names are kept in lower case, so the column names in the formats must be lower case too.
    explicit Fusion(const Database& trabajo) : trabajo(trabajo) {
        for (const Column& columna : trabajo.columns("totales")) presentes.insert(columna.name.toLower());
    }

    // Looks everything up before it writes: a line that fails on the way leaves no half-added row.
    void sumarLinea(const FormatoTot& formato, const Linea& linea) {
        // Padding gives `at` a character even in a short line. A blank at this place then ends as
        // a failure where the format is strict.
        const QChar modo = linea.texto.leftJustified(formato.lugarModo).at(formato.lugarModo - 1);
        if (formato.modoEstricto && (modo < u'0' || modo > u'9')) throw Failure("no sale type");
        Recordset equipo = AbrirConsulta("select codi_ident from equipos where numero_eqp=? and borrado=0",
                                         {linea.numero(7, 2)});
        // A machine that is unknown or deleted has its amounts put under counter 0.
        const Value seccion = equipo.eof() ? 0 : equipo[0].whole();
        const Fila fila = formato.fila(linea, seccion);
        // The file's sale type is reduced to two: 0 is stored as 1, anything else as 3. Lines with
        // 2 and with 5 therefore meet in the same row.
        const Columns clave = Columns{{"fecha", linea.fecha()},
                                      {"codi_ident", seccion},
                                      {"modo", linea.numero(formato.lugarModo) == 0 ? 1 : 3}} +
                              fila.clave;

        const auto [campos, valores] = separar(clave);
        // Made with the first line, when the key's columns are known; they are the same for the
        // whole file. Without an index each line would search the entire table.
        if (!std::exchange(conIndice, true)) trabajo.createIndex("totales", campos);
        // `is` also finds null, which `=` would not. If several rows have this key, the one with
        // the lowest rowid takes the additions.
        Recordset hallada =
            trabajo.query(u"select rowid as lugar,* from totales where %1 is ? order by rowid limit 1"_qs.arg(
                              campos.join(u" is ? and ")),
                          valores);
        Columns sumas;
        for (const Sumando& sumando : formato.sumandos) {
            if (!presentes.contains(sumando.columna)) continue;
            const double antes = hallada.eof() ? 0 : hallada[sumando.columna].number();
            sumas.append({sumando.columna, sumar(antes, sumando, linea, formato.negativa(linea))});
        }
        if (hallada.eof()) {
            // Three names give `values(?,?,?)`: one placeholder, then `,?` twice.
            const auto [nombres, nuevos] = separar(clave + fila.siEsNueva + sumas);
            trabajo.execute(u"insert into totales(%1) values(?%2)"_qs.arg(
                                nombres.join(u','), u",?"_qs.repeated(nombres.size() - 1)),
                            nuevos);
        } else {
            // Sets the finished sums, not differences. Field 0 is `lugar`, the rowid, and comes
            // last for the last placeholder.
            const auto [nombres, nuevos] = separar(sumas);
            trabajo.execute(u"update totales set %1=? where rowid=?"_qs.arg(nombres.join(u"=?,")),
                            nuevos + Values{hallada[0]});
        }
    }

  private:
    // Names and values leave in the same order and without the columns that the table lacks, so
    // they can be joined and bound side by side.
    std::pair<QStringList, Values> separar(const Columns& columnas) const {
        QStringList nombres;
        Values valores;
        for (const auto& [nombre, valor] : columnas) {
            if (!presentes.contains(nombre)) continue;
            nombres.append(nombre);
            valores.append(valor);
        }
        return {nombres, valores};
    }

    const Database trabajo;
    QSet<QString> presentes;
    bool conIndice = false;
};

}  // namespace

// Shop 0 reads `01gtart.tot` beside the program, shop 12 reads `T12/12gtart.tot`.
QString RutaFicheroTot(TipoTotales tipo) {
    const QString tienda = digits(Auxiliar.TiendaTotales, 2);
    const QString principio = Auxiliar.TiendaTotales == 0 ? u"01"_qs : u"T%1/%1"_qs.arg(tienda);
    return besideProgram(principio + formatoDe(tipo).nombre);
}

ImportacionTot ImportarFicheroTot(TipoTotales tipo) {
    ImportacionTot hecho;
    const QString fichero = RutaFicheroTot(tipo);
    // No file is no failure: the result stays at 0 lines with an empty `fallo`, and no database is
    // opened.
    if (!isPlainFile(fichero)) return hecho;
    const FormatoTot formato = formatoDe(tipo);
    const Database tienda = AbrirEsperando(Rutas.RutaBaseDatos, EstaEnUso);  // stays open for the look-ups
    const Database trabajo = AbrirBaseTrabajo();
    Fusion fusion(trabajo);
    Transaction juntas(trabajo);
    // Counts up only when a line is done, skipped ones included, so after a failure it names the
    // line that caused it.
    int numero = 1;
    try {
        for (const QString& texto : readTextLines(fichero)) {
            // The line is logged and still goes on. Only the last place, the sale type, may be
            // missing without a note: with place 44, a line of 43 characters passes and one of 42
            // is logged.
            if (texto.size() < formato.lugarModo - 1 && !isBlank(texto))
                writeLog(fichero + ": línea incompleta: " + texto);
            if (const Linea linea{texto}; !formato.vacia(linea)) {
                fusion.sumarLinea(formato, linea);
                ++hecho.sumadas;
            }
            ++numero;
        }
    } catch (const Failure& error) {
        hecho.fallo = LeerTextoIdioma(Txt::TotalesIncompletos).arg(fichero, QString::number(numero)) + " (" +
                      errorText(error) + ')';
    }
    juntas.commit();
    return hecho;
}
