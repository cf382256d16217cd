#include <QHash>
#include <QSet>

#include "platform/text/records.h"
#include "scale/capture/capturas.h"
#include "scale/capture/paso.h"
#include "scale/link/conexion.h"

namespace {

constexpr Traspaso columnas[] = {
    {"cod_cli", "code", Traspaso::Numero},     {"nom_cli", "name", Traspaso::Nombre, 50},
    {"data1", "address", Traspaso::Nombre},    {"data2", "city", Traspaso::Nombre, 50},
    {"data3", "cif", Traspaso::Texto},         {"data4", "zipcode", Traspaso::Nombre, 20},
    {"adc1", "country", Traspaso::Nombre, 20}, {"adc2", "phone1", Traspaso::Nombre, 20},
    {"adc3", "phone2", Traspaso::Nombre, 20},  {"adc4", "website", Traspaso::Nombre, 50},
    {"adc5", "email", Traspaso::Nombre, 50},   {"discount", "discount", Traspaso::Numero},
};

QString numeroFiscal(const Value& cif) { return trimBlanks(cif.text()).toUpper(); }

// Which shop row a customer of the scale is: the first with the same tax number, or without one the first
// with the same code, unless that row's tax number makes it another customer of the scale.
class Conocidos {
  public:
    Conocidos(const Database& tienda, const ServerRows& clientes) {
        QSet<QString> enBalanza;
        for (const FilaBalanza& cliente : clientes) enBalanza.insert(numeroFiscal(cliente["cif"]));
        for (Recordset& fila : tienda.query("select rowid as id,cod_cli,data3 from cliente order by rowid")) {
            const QString numero = numeroFiscal(fila["data3"]);
            const qint64 id = fila["id"].whole();
            if (!numero.isEmpty()) anotar(numero, id);
            if (numero.isEmpty() || !enBalanza.contains(numero)) anotar(porCodigo(fila["cod_cli"]), id);
        }
    }
    static QString clave(const FilaBalanza& cliente) {
        const QString numero = numeroFiscal(cliente["cif"]);
        return numero.isEmpty() ? porCodigo(cliente["code"]) : numero;
    }
    qint64 fila(const QString& clave) const { return filas.value(clave); }
    void anotar(const QString& clave, qint64 fila) {
        if (!filas.contains(clave)) filas.insert(clave, fila);
    }

  private:
    static QString porCodigo(const Value& codigo) { return " " + codigo.text(); }
    QHash<QString, qint64> filas;
};

}  // namespace

void CapturaClientes() {
    ejecutarPaso("CapturaClientes", [](const Database& tienda) {
        reenviar(tienda, "cliente", "tran_cli");
        const ServerRows clientes =
            ConexionBalanza.query("select * from mbd.customers where code<>0 order by code");
        const auto traspasos = presentes(columnas, clientes);
        Conocidos conocidos(tienda, clientes);
        recorrer(tienda, clientes, [&](const FilaBalanza& cliente) {
            const QString clave = Conocidos::clave(cliente);
            Recordset fila = tienda.query("select * from cliente where rowid=?", {conocidos.fila(clave)});
            const bool nuevo = editarOAnadir(fila);
            traspasar(fila, cliente, traspasos);
            fila.update();
            if (nuevo) conocidos.anotar(clave, tienda.value("select last_insert_rowid()").whole());
        });
    });
}
