#pragma once
#include <QString>
#include <span>

#include "platform/text/caption.h"

struct Usuario;

// What a user may do. One bit each in Usuario::Derechos; the numbers stand in the users file.
enum Derecho {
    DerechoFamilias = 0,
    DerechoVerArticulos = 1,
    DerechoTextosArticulos = 2,
    DerechoVacuno = 4,
    DerechoIva = 5,
    DerechoClientes = 6,
    DerechoCodigosBarras = 7,
    DerechoVendedores = 9,
    DerechoTeclas = 10,
    DerechoEnviarBaseMaestra = 11,
    DerechoEnviarArticulos = 12,
    DerechoEnviarModificaciones = 13,
    DerechoRecibirTotales = 14,
    DerechoConfigurarImportacion = 15,
    DerechoConfigurarExportacion = 16,
    DerechoConfiguracion = 17,
    DerechoBaseVacia = 18,
    DerechoBorradoGeneral = 19,
    DerechoImportar = 20,
    DerechoExportar = 21,
    DerechoMantenimiento = 23,
    DerechoArticulos = 24,  // stands in for DerechoVerArticulos where an editor is only opened
    DerechoTotales = 25,
    DerechoComandoLibre = 28,  // to 32, one for each free command
    DerechoCopias = 33,
    DerechoPlugin = 34,  // to 39, the first plug-in entries; the further ones are nobody's
};

// The rights that some command asks for, in the order of their numbers, with their captions.
struct LineaDerecho {
    int derecho;
    Caption rotulo;
    Caption nombre() const;  // as a list shows it: free commands and plug-in entries are told apart
};
std::span<const LineaDerecho> DerechosUsuario();

// Does the current user hold it? Ask only while Parametros.UsuariosActivos.
bool TienePermiso(int derecho);
bool TienePermiso(int derecho, const Usuario& usuario);

// The guards of the commands. With users off everything is allowed; a refusal is told to the user.
bool ComprobarPermiso(int derecho);
bool ComprobarAdministrador();

inline constexpr const char* Administrador = "admin";
