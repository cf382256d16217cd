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

// Which shop row a customer of the scale is: one with the same tax number, if there is one also with the same
// code. Without a tax number it is the first with the same code, unless that row's tax number makes it
// another customer of the scale.
class Conocidos {
  public:
    Conocidos(const Database& tienda, const ServerRows& clientes) {
        QSet<QString> numeros, claves;
        for (const FilaBalanza& cliente : clientes) {
            numeros += numeroFiscal(cliente["cif"]);
            claves += clave(cliente);
        }
        for (Recordset& fila : tienda.query("select rowid as id,cod_cli,data3 from cliente order by rowid")) {
            QString numero = numeroFiscal(fila["data3"]);
            if (!numeros.contains(numero)) numero.clear();
            const QString suya = clave(numero, fila["cod_cli"]);
            if (numero.isEmpty() || claves.contains(suya)) {
                anotar(suya, fila["id"].whole());
            } else {
                conOtroCodigo[numero] += fila["id"].whole();
            }
        }
    }
    qint64 fila(const FilaBalanza& cliente) {
        QList<qint64>& otras = conOtroCodigo[numeroFiscal(cliente["cif"])];
        if (!filas.contains(clave(cliente)) && !otras.isEmpty()) anotar(clave(cliente), otras.takeFirst());
        return filas.value(clave(cliente));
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

    QHash<QString, qint64> filas;
    // Rows whose tax number the scale has only under other codes, by that number.
    QHash<QString, QList<qint64>> conOtroCodigo;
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
            Recordset fila = tienda.query("select * from cliente where rowid=?", {conocidos.fila(cliente)});
            const bool nuevo = editarOAnadir(fila);
            traspasar(fila, cliente, traspasos);
            fila.update();
            if (nuevo) conocidos.anotar(cliente, tienda.value("select last_insert_rowid()").whole());
        });
    });
}
