#pragma once
#include "auxiliary/start/trabajo.h"
#include "platform/print/report.h"
#include "platform/text/caption.h"

struct ColumnaInforme {
    Caption rotulo;
    QString campo;  // empty: the query's column at the same place
    int ancho;      // in units of 142 twips; 60 fill the page
};

struct TotalInforme {
    QString campo;  // it stands under this column
    enum Clase { Suma, Cuenta } clase = Suma;
};

// One listing, as data.
struct Informe {
    Caption titulo;
    QString filtros = {};  // that are on; the sheet begins with them
    Consulta consulta;
    QList<ColumnaInforme> columnas;
    Caption grupo = {};  // with it the rows are grouped by the query's column `agrupador`
    QList<TotalInforme> totales = {};
    Caption totalGrupo = {}, totalGeneral = {};  // where the totals stand: under each group, at the end
};

// Copies its rows into the work table `informe` and lays them out. The pages read that table.
PrintDocument PrepararInforme(Informe informe);

// Listings are not previewed but offered as a web page.
bool ModoWeb();
