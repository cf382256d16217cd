/*
 * Writes ticket lines to a text file whose layout comes from a template. The general catalogue of
 * line elements is taken and some of its elements are exchanged, by their code, for the forms
 * defined here. Template and catalogue make a Maqueta, and EscribirFilas passes the chosen rows
 * through it. A day chooses the rows of that day, and a null date the pending ones.
 */
#include "interchange/tickets/vuna.h"

#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "interchange/templates/escritores.h"
#include "interchange/templates/filas.h"
#include "interchange/templates/nombres.h"
#include "interchange/templates/valores.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"

namespace {

QString fecha(const Casilla& c) { return c.comoTexto(FormatearFechaExport(c.valor().text(), 2)); }
QString hora(const Casilla& c) { return c.comoTexto(FormatearHoraExport(c.valor().text(), 0)); }
// Zero counts as positive: -0.5 gives "-", while 0 and 12 both give "0".
QString signo(const Casilla& c) { return c.comoTexto(c.valor().number() < 0 ? "-" : "0"); }
QString blancos(const Casilla& c) { return c.comoTexto(""); }
QString uno(const Casilla& c) { return c.comoNumero(1); }
// The column holds a fraction: 0.21 becomes 21. A half goes to the even neighbour, so 0.125 makes
// 12.5 and then 12.
QString porcentaje(const Casilla& c) { return c.comoNumero(roundHalfEven(c.valor().number() * 100)); }

// An empty text counts as the number 0. One that can't be read as a number keeps its right end:
// "CLI-00123" in five places gives "00123".
QString numeroOTexto(const Casilla& c) {
    const QString texto = c.valor().text();
    const std::optional<double> numero = texto.isEmpty() ? 0 : regionalNumber(texto);
    return numero ? c.comoNumero(*numero) : texto.right(c.ancho);
}

// The elements that differ from those of a template of ticket lines.
// clang-format off
const ElementoCatalogo propios[] = {
    {1,  {}, {"date"},          fecha},
    {2,  {}, {"hour"},          hora},
    {15, {}, {"amount"},        signo},
    {16, {}, {},                blancos},
    {22, {}, {},                uno},
    {24, {}, {"importe_bruto"}, forma::Dinero},
    {26, {}, {"cliente"},       numeroOTexto},
    {27, {}, {"porcentaje"},    porcentaje},
    {29, {}, {"porcentaje"},    porcentaje},
    {30, {}, {},                nullptr},
};
// clang-format on

Catalogo catalogoVuna() {
    Catalogo catalogo = CatalogoLineas();
    for (const ElementoCatalogo& propio : propios) {
        // The general element goes before its substitute is added, so that no code stands twice in
        // the catalogue.
        catalogo.elementos.removeIf(
            [&](const ElementoCatalogo& otro) { return otro.codigo == propio.codigo; });
        // An entry without a form, as that of code 30, only takes the general element away.
        if (propio.forma) catalogo.elementos.append(propio);
    }
    return catalogo;
}

}  // namespace

Exportacion ExportarFichero_VUNA(QString MiArchivo, QDate MiFecha, bool Continua) {
    if (MiArchivo.isEmpty()) MiArchivo = "vuna.txt";
    return IntentarExportacion(MiArchivo, [&](Exportacion& hecha) {
        const Plantilla plantilla = LeerPlantillaFet(MiArchivo);
        const Catalogo catalogo = catalogoVuna();
        Maqueta maqueta(plantilla, catalogo);
        maqueta.contexto = {.codigoComoTexto = EsParaQuorvel(),
                            .sinSigno = true,
                            .avisar = std::bind_front(&Exportacion::anotar, &hecha)};
        // Numbers are ordered by val, since as text "10" would come before "9". A given day is
        // both ends of its range.
        const FicheroDeFilas fichero{.ruta = EnCarpetaDeExportacion(plantilla.nombre),
                                     .seleccion = MiFecha.isNull() ? Seleccion{.pendientes = Seleccion::SinSI}
                                                                   : Seleccion::deDias(MiFecha, MiFecha),
                                     .orden = "val(nume),val(numlin)",
                                     .marcar = Continua};
        try {
            // The file is reported only when EscribirFilas answers true.
            if (EscribirFilas(AbrirBaseDatos(), maqueta, fichero)) hecha.ficheros << fichero.ruta;
        } catch (const FileError& error) {
            throw FalloExportacion({"Error. File or Folder not Available : " + error.path, Icon::Critical},
                                   error.reason);
        }
    });
}

Exportacion ExportarVunaPendientes() {
    EscribirLog("Se exporta:vuna.txt");
    // The null date asks for the pending lines, and marking them keeps the next run from writing
    // them again.
    return ExportarFichero_VUNA("vuna.txt", {}, true);
}
