// Orders and inventories, from the files that are made of the scales' own.
#include "auxiliary/listings/listados.h"
#include "core/handoff/peticion.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

// Lets linea[6] and linea.mid(15) be read below: a line of 16 characters still has one left for
// the text.
constexpr int lineaMinima = 16;

// Gives the file's lines without the short ones: blank ones go silently, the others leave a note
// in the log.
QStringList lineasDe(const QString& fichero, const QString& clase) {
    // %1 stands twice in the message and arg() fills both places with clase.
    if (!isPlainFile(fichero))
        throw FatalError(u"No hay ficheros de %1 generados. Solicite %1 a las balanzas"_qs.arg(clase));
    return ExigirFichero("Error al acceder al fichero de pedido. Está bloqueado", [&] {
        QStringList lineas = readTextLines(fichero);
        lineas.removeIf([&](const QString& linea) {
            if (linea.size() >= lineaMinima) return false;
            if (!isBlank(linea)) writeLog(fichero + ": línea incompleta, no se lista: " + linea);
            return true;
        });
        return lineas;
    });
}

double numero(const QString& linea, int desde, int ancho) { return leadingNumber(cut(linea, desde, ancho)); }

// The rows of earlier files stay, until the main program makes the work database anew.
Informe listadoDeCantidades(const QString& fichero, const char* tabla, TextId titulo, TextId cantidad) {
    // The file is read before the work database is touched, so one that can't be read leaves the
    // table as it was.
    const QStringList lineas = lineasDe(fichero, "pedido");
    const Database trabajo = AbrirBaseTrabajo();
    Transaction juntas(trabajo);
    AsegurarTablaTrabajo(trabajo, tabla);
    // tabla names both the table and its quantity column, as in insert into
    // Pedido(Codigo,Descriptivo,Tipo,Pedido); a new caller needs a table built that way.
    for (const QString& linea : lineas) {
        // A W as the seventh character marks a weight, which is given in thousandths: 00001250 is
        // listed as 1.25, and without the W as 1250 units.
        const bool pesado = linea[6] == u'W';
        trabajo.execute(u"insert into %1(Codigo,Descriptivo,Tipo,%1) values(?,?,?,?)"_qs.arg(tabla),
                        {numero(linea, 1, 6), linea.mid(15), pesado ? "Peso" : "Unidades",
                         numero(linea, 8, 8) / (pesado ? 1000 : 1)});
    }
    juntas.commit();
    return {.titulo = titulo,
            .consulta = {u"select * from %1 order by rowid"_qs.arg(tabla), {}, Consulta::DeTrabajo},
            .columnas = {{Txt::Codigo, "Codigo", 6},
                         {Txt::Descriptivo, "Descriptivo", 14},
                         {Txt::Tipo, "Tipo", 8},
                         {cantidad, tabla, 8}}};
}

}  // namespace

Informe ListadoPedido(const QString& fichero) {
    return listadoDeCantidades(fichero, "Pedido", Txt::ListadoPedido, Txt::Pedido);
}

Informe ListadoInventario(const QString& fichero) {
    return listadoDeCantidades(fichero, "Inventario", Txt::ListadoInventario, Txt::Inventario);
}

Informe ListadoPedidoInventario(const QString& fichero) {
    const QStringList lineas = lineasDe(fichero, "pedido/inventario");
    const Database trabajo = AbrirBaseTrabajo();
    Transaction juntas(trabajo);
    AsegurarTablaTrabajo(trabajo, "PedInv");
    // Unlike the two listings above, this one shows the latest file alone. The delete shares the
    // transaction with the inserts, so the old rows go and the new ones come together.
    trabajo.execute("delete from PedInv");
    for (const QString& linea : lineas) {
        // The last character tells the kind: 1 is weighed, 0 is not, and anything else gives Sin
        // Datos. Only weighed quantities are divided by 1000, so 00000500 becomes 0.5 with a final
        // 1 and stays 500 otherwise.
        const bool pesado = linea.endsWith(u'1');
        const auto cantidad = [&](int desde) {
            return pesado ? roundHalfEven(numero(linea, desde, 8) / 1000, 3) : numero(linea, desde, 8);
        };
        const char* tipo = pesado ? "Pesado" : linea.endsWith(u'0') ? "No Pesado" : "Sin Datos";
        trabajo.execute("insert into PedInv(Mostrador,Plu,Codigo,Inventario,Pedido,Tipo) values(?,?,?,?,?,?)",
                        {numero(linea, 1, 3), numero(linea, 4, 4), numero(linea, 8, 6), cantidad(14),
                         cantidad(22), tipo});
    }
    juntas.commit();
    return {.titulo = "Listado de Pedido e Inventario",
            .consulta = {"select * from PedInv order by rowid", {}, Consulta::DeTrabajo},
            .columnas = {{"Mostrador", "Mostrador", 6},
                         {"Plu", "Plu", 6},
                         {"Código", "Codigo", 8},
                         {"Pedido", "Pedido", 8},
                         {"Inventario", "Inventario", 8},
                         {"Tipo", "Tipo", 6}}};
}
