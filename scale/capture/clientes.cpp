#include <QHash>

#include "core/shop/tienda.h"
#include "platform/text/records.h"
#include "scale/capture/capturas.h"
#include "scale/capture/paso.h"
#include "scale/link/conexion.h"

namespace {

constexpr Traspaso columnas[] = {
    {"cod_cli", "code", Traspaso::Numero},       {"nom_cli", "name", Traspaso::Comienzo, 50},
    {"data1", "address", Traspaso::Nombre},      {"data2", "city", Traspaso::Comienzo, 50},
    {"data3", "cif", Traspaso::Texto},           {"data4", "zipcode", Traspaso::Comienzo, 20},
    {"adc1", "country", Traspaso::Comienzo, 20}, {"adc2", "phone1", Traspaso::Comienzo, 20},
    {"adc3", "phone2", Traspaso::Comienzo, 20},  {"adc4", "website", Traspaso::Comienzo, 50},
    {"adc5", "email", Traspaso::Comienzo, 50},   {"discount", "discount", Traspaso::Numero},
};

QString numeroFiscal(const Value& cif) { return trimBlanks(cif.text()).toUpper(); }

// Which shop row a customer of the scale is: the one with the same tax number and code, or else the first
// with that number, unless the scale has several customers with it. Without a tax number it is the first with
// the same code, unless that row's tax number makes it another customer of the scale.
class Conocidos {
  public:
    Conocidos(const Database& tienda, const ServerRows& clientes) {
        for (const FilaBalanza& cliente : clientes) ++veces[numeroFiscal(cliente["cif"])];
        // A deleted row comes last: it still waits for the scale to drop its customer.
        const char* const vivosPrimero =
            "select rowid as id,cod_cli,data3 from cliente order by borrado<>0,rowid";
        for (Recordset& fila : tienda.query(vivosPrimero)) {
            QString numero = numeroFiscal(fila["data3"]);
            if (!veces.contains(numero)) numero.clear();
            anotar(clave(numero, fila["cod_cli"]), fila["id"].whole());
            if (veces.value(numero) == 1 && !numero.isEmpty()) anotar(numero, fila["id"].whole());
        }
    }
    qint64 fila(const FilaBalanza& cliente) const {
        return filas.value(clave(cliente), filas.value(numeroFiscal(cliente["cif"])));
    }
    void anotar(const FilaBalanza& cliente, qint64 fila) { anotar(clave(cliente), fila); }

  private:
    static QString clave(const QString& numero, const Value& codigo) { return numero + u' ' + codigo.text(); }
    static QString clave(const FilaBalanza& cliente) {
        return clave(numeroFiscal(cliente["cif"]), cliente["code"]);
    }
    void anotar(const QString& clave, qint64 fila) {
        if (!filas.contains(clave)) filas.insert(clave, fila);
    }

    QHash<QString, int> veces;  // that the scale has a tax number
    QHash<QString, qint64> filas;
};

}  // namespace

void CapturaClientes() {
    ejecutarPaso("CapturaClientes", [](const Database& tienda) {
        const ServerRows clientes =
            ConexionBalanza.query("select * from mbd.customers where code<>0 order by code");
        const auto traspasos = presentes(columnas, clientes);
        Conocidos conocidos(tienda, clientes);
        recorrer(tienda, clientes, [&](const FilaBalanza& cliente) {
            Recordset fila = tienda.query("select * from cliente where rowid=?", {conocidos.fila(cliente)});
            const bool nuevo = editarOAnadir(fila);
            if (nuevo) fila["tran_cli"] = Enviado;
            traspasar(fila, cliente, traspasos);
            fila.update();
            if (nuevo) conocidos.anotar(cliente, tienda.value("select last_insert_rowid()").whole());
        });
    });
}
