#include <cmath>

#include "core/convert/conversiones.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/text/numbers.h"
#include "scale/collect/filas.h"
#include "scale/collect/tique.h"

// Each table below holds a day's sums by another key. A line goes into those sums that its classes name.

namespace {

enum Clase {
    Venta = 1,
    Devolucion = 2,
    Cancelada = 4,
    Vendida = Venta | Devolucion,
    Todas = Vendida | Cancelada,
    ConCodigo = 8,
    SinCodigo = 16,
    PorUnidad = 32,
    Pesada = 64,
};

enum Medida { Tiques, Lineas, Peso, Unidades, Importe, ImporteSinSigno };

struct Suma {
    const char* columna;
    Medida medida;
    int clases = 0;

    bool cuenta(int linea) const {
        const int clase = clases & Todas, forma = clases & ~Todas;
        return (clase & linea) && (!forma || (forma & linea));
    }
};

// A line, or a whole ticket without one, and where the shop keeps it.
struct Apunte {
    const RegTique& tique;
    const RegLineaTique& linea;
    int mostrador = 0, subfamilia = 0, familia = 0;
    bool conArticulo = false;
};

struct TablaTotales {
    const char* nombre;
    const char* clave;
    Values (*valoresClave)(const Apunte&);
    Columns (*filaNueva)(const Database&, const Apunte&);  // without the sums
    int lineas;                                            // the classes that reach it
    bool porTique;                                         // one row takes the whole ticket
    std::vector<Suma> sumas;
};

int clasesDe(const RegLineaTique& linea) {
    int clases = linea.importe < 0 ? Devolucion : Venta;
    if (linea.cancelada) clases = Cancelada;
    clases |= linea.Code != 0 ? ConCodigo : SinCodigo;
    return clases | (linea.porUnidades ? PorUnidad : Pesada);
}

double medir(Medida medida, const RegLineaTique& linea) {
    switch (medida) {
        case Peso:
            return linea.porUnidades ? 0 : linea.peso;
        case Unidades:
            return linea.porUnidades ? linea.unidades : 0;
        case Importe:
            return linea.importe;
        case ImporteSinSigno:
            return std::fabs(linea.importe);
        default:
            return 1;
    }
}

int decimalesDe(Medida medida) {
    if (medida == Importe || medida == ImporteSinSigno) return DecimalesPrecio();
    return medida == Peso || medida == Unidades ? 3 : 0;
}

// --- What a new row tells besides ---

Value nombreFamilia(const Database& tienda, const Apunte& apunte) {
    return tienda
        .value("select txt_fam from fam_code where codi_fam=? order by codi_ident=? desc,rowid limit 1",
               {apunte.familia, apunte.mostrador})
        .text();
}

Value nombreSubfamilia(const Database& tienda, const Apunte& apunte) {
    return tienda
        .value("select txt_sub from sub_code where codi_ident=? and codi_sub=?",
               {apunte.mostrador, apunte.subfamilia})
        .text();
}

Columns seccionNueva(const Database& tienda, const Apunte& apunte) {
    return {{"fecha", apunte.tique.fecha},
            {"codi_ident", apunte.mostrador},
            {"codi_sub", apunte.subfamilia},
            {"codi_fam", apunte.familia},
            {"Modo", apunte.tique.typtic},
            {"secc_maqui", apunte.tique.seccion},
            {"txt_fam", nombreFamilia(tienda, apunte)},
            {"txt_sub", nombreSubfamilia(tienda, apunte)}};
}

const char* const articuloDe = " from articulo where codigo=? order by borrado desc,rowid limit 1";

Columns articuloNuevo(const Database& tienda, const Apunte& apunte) {
    const RegLineaTique& linea = apunte.linea;
    Columns fila = seccionNueva(tienda, apunte);
    fila += {"codigo", linea.Code};
    if (!apunte.conArticulo)
        return fila + Columns{{"plu", linea.plu},   {"des_plu1", linea.nombre},  {"tara", 0},
                              {"caducidad", 0},     {"tipo_iva", linea.tipoIva}, {"precio", linea.precio},
                              {"modificado", false}};
    Recordset articulo = tienda.query(
        "select plu,des_plu1,tara,caducidad,tipo_iva,precio,euros,art_cb" + QLatin1String(articuloDe),
        {linea.Code});
    const Value precio = articulo[Parametros.MonedaEuro ? "euros" : "precio"];
    // The chain's sales file takes the bar code from here.
    if (Rutas.EnlaceMaj && !Rutas.RutaMaj.isEmpty())
        for (ColumnValue& columna : fila)
            if (columna.name == std::string_view("txt_sub")) columna.value = articulo["art_cb"].text();
    return fila + Columns{{"plu", articulo["plu"]},
                          {"des_plu1", articulo["des_plu1"]},
                          {"tara", articulo["tara"]},
                          {"caducidad", articulo["caducidad"]},
                          {"tipo_iva", articulo["tipo_iva"]},
                          {"precio", precio},
                          {"modificado", precio.number() != linea.precio}};
}

Columns vendedorNuevo(const Database& tienda, const Apunte& apunte) {
    const QString nombre =
        tienda
            .value("select nombre from vendedor where ident_vend=? and borrado=0 order by rowid limit 1",
                   {apunte.tique.vended})
            .text();
    return {{"fecha", apunte.tique.fecha},
            {"ident_vend", apunte.tique.vended},
            {"codi_ident", apunte.mostrador},
            {"Modo", apunte.tique.typtic},
            {"secc_maqui", apunte.tique.seccion},
            {"nombre", nombre.isEmpty() ? " " : nombre},
            {"total", 0}};
}

Columns horaNueva(const Database&, const Apunte& apunte) {
    return {{"fecha", apunte.tique.fecha},
            {"hora", apunte.tique.hora},
            {"seccion", 0},
            {"equipo", 0},
            {"vendedor", 0}};
}

Columns informeNuevo(const Database&, const Apunte& apunte) {
    return {{"fecha", apunte.tique.fecha},
            {"ident_vend", apunte.tique.vended},
            {"codi_ident", apunte.mostrador},
            {"modo", apunte.tique.typtic},
            {"secc_maqui", apunte.tique.seccion},
            {"imporNeg", 0},
            {"operNeg", 0}};
}

Values claveVendedor(const Apunte& apunte) {
    return {apunte.tique.fecha, apunte.tique.vended, apunte.mostrador, apunte.tique.typtic};
}

const std::vector<TablaTotales>& tablas() {
    static const std::vector<TablaTotales> todas = {
        {"gtsecs",
         "fecha=? and codi_ident=? and codi_sub=? and codi_fam=? and modo=?",
         [](const Apunte& a) -> Values {
             return {a.tique.fecha, a.mostrador, a.subfamilia, a.familia, a.tique.typtic};
         },
         seccionNueva,
         Vendida,
         false,
         {{"tiquets", Tiques},
          {"operacion", Lineas, Vendida},
          {"peso", Peso, Vendida},
          {"unidades", Unidades, Vendida},
          {"pesetas", Importe, Vendida}}},
        {"gtarti",
         "fecha=? and codigo=? and modo=? and (codigo<>0 or secc_maqui=?)",
         [](const Apunte& a) -> Values {
             return {a.tique.fecha, a.linea.Code, a.tique.typtic, a.tique.seccion};
         },
         articuloNuevo,
         Vendida,
         false,
         {{"operacion", Lineas, Vendida},
          {"peso", Peso, Vendida},
          {"unidades", Unidades, Vendida},
          {"pesetas", Importe, Vendida}}},
        {"gtvend",
         "fecha=? and ident_vend=? and codi_ident=? and modo=?",
         claveVendedor,
         vendedorNuevo,
         Todas,
         true,
         {{"tiquets", Tiques},
          {"operacion", Lineas, Todas},
          {"peso", Peso, Vendida},
          {"unidad", Unidades, Vendida},
          {"pesetas", Importe, Vendida},
          {"cancela", Lineas, Cancelada},
          {"totcance", Importe, Cancelada},
          {"supertot", Importe, Cancelada},
          {"impor_neg", ImporteSinSigno, Devolucion}}},
        {"gthora",
         "fecha=? and strftime('%H',hora)=?",
         [](const Apunte& a) -> Values {
             return {a.tique.fecha, a.tique.hora.toString(u"HH")};
         },
         horaNueva,
         Todas,
         true,
         {{"tiquet", Tiques},
          {"operaciones", Lineas, Venta},
          {"importe", Importe, Venta},
          {"peso", Peso, Venta},
          {"unidades", Unidades, Venta},
          {"operaciones_can", Lineas, Cancelada},
          {"importe_can", Importe, Cancelada},
          {"peso_can", Peso, Cancelada},
          {"unidades_can", Unidades, Cancelada},
          {"operaciones_neg", Lineas, Devolucion},
          {"importe_neg", Importe, Devolucion},
          {"peso_neg", Peso, Devolucion},
          {"unidades_neg", Unidades, Devolucion}}},
        {"gtInfVen",
         "fecha=? and ident_vend=? and codi_ident=? and modo=?",
         claveVendedor,
         informeNuevo,
         Todas,
         true,
         {{"imporCod", Importe, Vendida | ConCodigo},
          {"operCod", Lineas, Vendida | ConCodigo},
          {"imporDir", Importe, Vendida | SinCodigo},
          {"operDir", Lineas, Vendida | SinCodigo},
          {"imporuni", Importe, Vendida | PorUnidad},
          {"operuni", Lineas, Vendida | PorUnidad},
          {"imporpeso", Importe, Vendida | Pesada},
          {"operpeso", Lineas, Vendida | Pesada},
          {"imporCan", Importe, Cancelada},
          {"operCan", Lineas, Cancelada}}},
    };
    return todas;
}

// --- Adding ---

// What one ticket adds to one row.
struct Suplemento {
    Values clave;
    const Apunte* primero;
    std::vector<double> sumas;
};

void anadir(const TablaTotales& tabla, Suplemento& suplemento, const RegLineaTique& linea) {
    const int clases = clasesDe(linea);
    for (size_t i = 0; i < tabla.sumas.size(); ++i) {
        const Suma& suma = tabla.sumas[i];
        if (!suma.cuenta(clases)) continue;
        double& total = suplemento.sumas[i];
        total = roundHalfEven(total + medir(suma.medida, linea), decimalesDe(suma.medida));
    }
}

void guardar(const Database& tienda, const TablaTotales& tabla, const Suplemento& suplemento) {
    const QLatin1String nombre(tabla.nombre);
    QStringList cambios;
    Values valores;
    for (size_t i = 0; i < tabla.sumas.size(); ++i) {
        const Suma& suma = tabla.sumas[i];
        // A count that is full stays full: it may refuse no ticket.
        cambios += u"%1=min(round(ifnull(%1,0)+?,%2),%3)"_qs.arg(QLatin1String(suma.columna))
                       .arg(decimalesDe(suma.medida))
                       .arg(MayorNumero(tabla.nombre, suma.columna), 0, 'f', 0);
        valores += suplemento.sumas[i];
    }
    // Older shops may hold several rows with one key.
    const int cambiadas = tienda.execute("update " + nombre + " set " + cambios.join(u',') +
                                             " where rowid=(select rowid from " + nombre + " where " +
                                             QLatin1String(tabla.clave) + " order by rowid limit 1)",
                                         valores + suplemento.clave);
    if (cambiadas > 0) return;
    Columns fila = tabla.filaNueva(tienda, *suplemento.primero);
    for (size_t i = 0; i < tabla.sumas.size(); ++i) fila += {tabla.sumas[i].columna, suplemento.sumas[i]};
    AnadirFila(tienda, tabla.nombre, fila);
}

Apunte apunteDe(const Database& tienda, const RegTique& tique, const RegLineaTique& linea, int mostrador) {
    if (linea.Code != 0) {
        Recordset articulo =
            tienda.query("select codi_ident,codi_sub,codi_fam" + QLatin1String(articuloDe), {linea.Code});
        if (!articulo.eof())
            return {
                tique, linea, int(articulo[0].whole()), int(articulo[1].whole()), int(articulo[2].whole()),
                true};
    }
    return {tique, linea, mostrador, 0, linea.familia};
}

}  // namespace

void AcumularTotales(const Database& tienda, const RegTique& tique) {
    const Value seccion = tienda.value(
        "select codi_ident from seccion where secc_maqui=? order by rowid limit 1", {tique.seccion});
    const int mostrador = seccion.isNull() ? tique.seccion : int(seccion.whole());
    const RegLineaTique ninguna;
    const Apunte entero{tique, ninguna, mostrador};
    std::vector<Apunte> apuntes;
    for (const RegLineaTique& linea : tique.lineas)
        apuntes.push_back(apunteDe(tienda, tique, linea, mostrador));

    for (const TablaTotales& tabla : tablas()) {
        std::vector<Suplemento> suplementos;
        const auto filaDe = [&](const Apunte& apunte) -> Suplemento& {
            const Values clave = tabla.valoresClave(apunte);
            for (Suplemento& conocido : suplementos)
                if (conocido.clave == clave) return conocido;
            Suplemento& nuevo =
                suplementos.emplace_back(clave, &apunte, std::vector<double>(tabla.sumas.size()));
            for (size_t i = 0; i < tabla.sumas.size(); ++i)
                if (tabla.sumas[i].medida == Tiques) nuevo.sumas[i] = 1;
            return nuevo;
        };
        if (tabla.porTique) filaDe(entero);
        for (const Apunte& apunte : apuntes)
            if (clasesDe(apunte.linea) & tabla.lineas)
                anadir(tabla, filaDe(tabla.porTique ? entero : apunte), apunte.linea);
        for (const Suplemento& suplemento : suplementos) guardar(tienda, tabla, suplemento);
        if (Marcas.SoloTotalesSeccion) return;
    }
}
