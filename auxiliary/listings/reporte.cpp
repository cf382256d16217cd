// The two layouts of all listings.
#include "auxiliary/listings/informe.h"
#include "core/state/parametros.h"
#include "platform/files/paths.h"

namespace {

using namespace banded;

// The sheet is 8504 wide and 60 units of 142 make 8520, so columns whose widths add up to 60 just
// fill it.
constexpr int unidad = 142, anchoHoja = 8504, altoRotulos = 564;
const QColor grisClaro(224, 224, 224), plata(192, 192, 192), gris(128, 128, 128);
constexpr PrintFont letraTitulo{.size = 13.5}, letraGrupo{.size = 10.5, .bold = true},
    letraTotal{.size = 12, .bold = true};

ReportBand cabecera(const Informe& informe, int alto) {
    return {alto,
            {label({0, 0, 4110, 1134}, Parametros.NombreEmpresa, {letraTitulo}),
             label({4252, 0, 4260, 1134}, informe.titulo.text(), {letraTitulo, Qt::AlignRight}),
             shape({0, 1134, anchoHoja, 283}, grisClaro), label({0, 1134, anchoHoja, 283}, informe.filtros)}};
}

ReportBand pie(int alto) {
    return {alto,
            {line(0, 0, anchoHoja), label({0, 283, 3543, 276}, "%d"),
             label({7112, 283, 1396, 276}, "%p -- %P", {.align = Qt::AlignRight})}};
}

// Where a column stands. A little of its width stays free, so that two full ones don't read as one.
QRect sitio(const Informe& informe, const QString& campo, int arriba, int alto) {
    // Columns stand side by side in list order. With widths 5 and 12 the second starts at 5 * 142
    // = 710, and its box at 735, 1654 wide. The first column with this campo wins, so a campo may
    // occur only once in a listing.
    constexpr int aire = 25;
    int PosicionColumna = 0;
    for (const ColumnaInforme& columna : informe.columnas) {
        if (columna.campo == campo)
            return {PosicionColumna + aire, arriba, columna.ancho * unidad - 2 * aire, alto};
        PosicionColumna += columna.ancho * unidad;
    }
    throw std::logic_error("a total under no column: " + campo.toStdString());
}

void AgregarColumnas(const Informe& informe, ReportBand& rotulos, int arriba, ReportBand& detalle) {
    // For the web page the captions are black, each on a white ground of its own; otherwise they
    // are white on the black bar.
    const bool web = ModoWeb();
    const TextStyle estilo{.align = Qt::AlignCenter, .colour = web ? Qt::black : Qt::white};
    rotulos.boxes.push_back(shape({0, arriba, 8520, altoRotulos}, Qt::black));
    for (const ColumnaInforme& columna : informe.columnas) {
        rotulos.boxes.push_back(
            label(sitio(informe, columna.campo, arriba, altoRotulos), columna.rotulo.text(), estilo)
                .on(web ? QColor(Qt::white) : QColor()));
        detalle.boxes.push_back(
            field(sitio(informe, columna.campo, 0, 276), columna.campo, {.align = Qt::AlignHCenter})
                .growing());
    }
    detalle.boxes.push_back(line(0, 283, anchoHoja, plata));
}

// The totals under their columns, and their caption before the first.
void AgregarFunciones(const Informe& informe, ReportBand& banda, int arriba, const Caption& rotulo,
                      int anchoRotulo) {
    const TextStyle estilo{letraTotal, Qt::AlignCenter};
    // Starts at the sheet's right edge and moves to the leftmost total, whatever the order of
    // totales.
    int primero = anchoHoja;
    for (const auto& [campo, clase] : informe.totales) {
        const QRect caja = sitio(informe, campo, arriba, altoRotulos);
        banda.boxes.push_back(clase == TotalInforme::Suma ? sum(caja, campo, estilo) : count(caja, estilo));
        primero = std::min(primero, caja.left());
    }
    // The caption ends 100 before the first total and takes at most anchoRotulo. With five columns
    // of 11 and totals under the last two, the first total starts at 3 * 1562 + 25 = 4711, so a
    // caption of 2268 runs from 2343 to 4611.
    const int derecha = primero - 100, izquierda = std::max(0, derecha - anchoRotulo);
    banda.boxes.push_back(label({izquierda, arriba, derecha - izquierda, altoRotulos}, rotulo.text(),
                                {letraTotal, Qt::AlignRight | Qt::AlignVCenter}));
}

// The layout without groups, with the captions in the page header. It places no totals, so totales
// has no effect in a listing without a grupo.
ReportLayout Reporte(const Informe& informe) {
    ReportLayout hoja{.title = informe.titulo.text(),
                      .reportHeader = cabecera(informe, 1422),
                      .pageHeader = {582},
                      .detail = {306},
                      .pageFooter = pie(564)};
    AgregarColumnas(informe, hoja.pageHeader, 0, hoja.detail);
    return hoja;
}

ReportLayout Reporte2L(const Informe& informe) {
    ReportLayout hoja{.title = informe.titulo.text(),
                      .groupBy = "agrupador",
                      .reportHeader = cabecera(informe, 1434),
                      .pageHeader = {360},
                      .groupHeader = {1140,
                                      {label({0, 0, 2268, 283}, informe.grupo.text(), {letraGrupo}),
                                       field({2268, 0, 2268, 283}, "agrupador", {letraGrupo})}},
                      .detail = {318},
                      .groupFooter = {876},
                      .reportFooter = {738},
                      .pageFooter = pie(570)};
    // The captions stand in the group's header, below its name, so they come again with each
    // group; the page header stays empty.
    AgregarColumnas(informe, hoja.groupHeader, 567, hoja.detail);
    // An empty caption switches its totals off, separately for the groups and for the end of the
    // listing. The bands keep their height either way.
    if (!informe.totalGrupo.isEmpty()) {
        hoja.groupFooter.boxes.push_back(line(0, 283, anchoHoja, gris, true));
        AgregarFunciones(informe, hoja.groupFooter, 283, informe.totalGrupo, 2268);
    }
    if (!informe.totalGeneral.isEmpty()) {
        hoja.reportFooter.boxes.push_back(shape({0, 0, anchoHoja, altoRotulos}, grisClaro));
        AgregarFunciones(informe, hoja.reportFooter, 0, informe.totalGeneral, 2409);
    }
    return hoja;
}

}  // namespace

// informe is a copy, so the names filled in here don't reach the caller.
PrintDocument PrepararInforme(Informe informe) {
    const Database trabajo = AbrirBaseTrabajo();
    // Has to come first: the column names below are read from the table that this makes.
    CopiarATablaTemporal("informe", informe.consulta);
    const QList<Column> copiadas = trabajo.columns("informe");
    // sitio() finds a column by its campo, so several empty ones would all land in the place of
    // the first.
    for (qsizetype i = 0; i < informe.columnas.size(); ++i)
        if (informe.columnas[i].campo.isEmpty()) informe.columnas[i].campo = copiadas.value(i).name;
    return makeReport(informe.grupo.isEmpty() ? Reporte(informe) : Reporte2L(informe), trabajo, "informe");
}

bool ModoWeb() { return hasMarker("etc/l_web.txt"); }
