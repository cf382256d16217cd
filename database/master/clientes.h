#pragma once
#include <QList>
#include <QString>
#include <optional>

enum class ResultadoCliente {
    Nuevo = 0,
    Cambiado = 1,
    Borrado = 1,
    CodigoMalo = 2,
    NoExiste = 4,
    Bloqueado = 60,
};

struct RegCliente {
    int cod_cli = 0;  // 1 to 99999
    QString nom_cli;
    // Address, town, tax number, post code, country, two telephones, web address, e-mail address.
    QString datos[9];
    bool factura = false;
    double discount = 0;
};

QList<int> CodigosClientes();  // of the live ones, in the order of entry
std::optional<RegCliente> LeerCliente(int codigo);

ResultadoCliente GuardarCliente(const RegCliente& cliente);
ResultadoCliente BorrarCliente(int codigo);
