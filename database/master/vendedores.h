#pragma once
#include <QList>
#include <QMap>
#include <QString>
#include <optional>

#include "platform/data/database.h"

enum class ResultadoVendedor {
    Hecho = 0,
    BorrarSinNumero = 3,
    NoExiste = 4,
    GuardarSinNumero = 19,
    Bloqueado = 60,
};

struct RegVendedor {
    int ident_vend = 0;
    QString nombre;
    int tec_vend = 0;  // key on the scale
    int dpto = 0;
    bool visible = false;
};

struct VendedorLeido : RegVendedor {
    QString imagen;
};

QList<int> NumerosVendedores();  // of the live ones, ascending
std::optional<VendedorLeido> LeerVendedor(int numero);

// The keys of a department that others than this seller have, and who: "7 ANA".
QMap<int, QString> TeclasDeVendedores(int departamento, int salvo);

// To whom an import's file gives no key: the first free one of the department, unless she has one of her own.
void DarTeclaLibre(const Database& tienda, const Value& vendedor);

ResultadoVendedor GuardarVendedor(const RegVendedor& vendedor, const QString& imagen);
ResultadoVendedor BorrarVendedor(const RegVendedor& vendedor);
