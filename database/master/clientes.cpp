/*
 * Reads, stores and deletes the customers of the shop. All three work on the live row of a code,
 * the one with borrado=0. Storing and deleting mark the row to be sent, and a deleted customer
 * stays in the table.
 */
#include "database/master/clientes.h"

#include "core/shop/tienda.h"
#include "database/master/numeros.h"

namespace {

// Paired by position with RegCliente::datos, for reading and for writing: the order and the number
// of names must match that array.
constexpr const char* texts[] = {"data1", "data2", "data3", "data4", "adc1", "adc2", "adc3", "adc4", "adc5"};

const char* const liveCustomer = "select * from cliente where cod_cli=? and borrado=0";

}  // namespace

QList<int> CodigosClientes() {
    return numbersOf("select cod_cli from cliente where borrado=0 order by rowid");
}

std::optional<RegCliente> LeerCliente(int codigo) {
    Recordset row = Tienda().query(liveCustomer, {codigo});
    if (row.eof()) return {};
    RegCliente customer;
    customer.cod_cli = codigo;
    customer.nom_cli = row["nom_cli"].text();
    for (size_t i = 0; i < std::size(texts); ++i) customer.datos[i] = row[texts[i]].text();
    customer.factura = row["factura"].isTrue();
    customer.discount = row["discount"].number();
    return customer;
}

ResultadoCliente GuardarCliente(const RegCliente& cliente) {
    // Checked before the shop is opened for writing, so a bad code changes nothing.
    if (cliente.cod_cli < 1 || cliente.cod_cli > 99999) return ResultadoCliente::CodigoMalo;
    Columns columns{
        {"tran_cli", PorEnviar},      {"cod_cli", cliente.cod_cli},   {"nom_cli", cliente.nom_cli},
        {"factura", cliente.factura}, {"discount", cliente.discount},
    };
    for (size_t i = 0; i < std::size(texts); ++i) columns.append({texts[i], cliente.datos[i]});
    return storeTogether([&](const Database& shop) {
        // Just the live row is looked for. A code whose customer was deleted therefore counts as
        // new, and the deleted row is left alone.
        Recordset found = shop.query(liveCustomer, {cliente.cod_cli});
        return storeRow(found, columns) ? ResultadoCliente::Nuevo : ResultadoCliente::Cambiado;
    });
}

ResultadoCliente BorrarCliente(int codigo) {
    return storeTogetherOr(ResultadoCliente::Bloqueado, [&](const Database& shop) {
        Recordset found = shop.query(liveCustomer, {codigo});
        if (found.eof()) return ResultadoCliente::NoExiste;
        // The row is kept with its mark so that the deletion can still be sent.
        storeRow(found, {{"borrado", true}, {"tran_cli", PorEnviar}});
        return ResultadoCliente::Borrado;
    });
}
