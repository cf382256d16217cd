#pragma once
#include <QList>
#include <QStringList>
#include <optional>

#include "core/state/estado.h"

// The commands that other programs start this one with: `cmdlinevekta.cfg` beside the program, three lines
// each.
struct DefinicionComando {
    QString Opcion;       // "/01UZ"; "?" is any character, with several shops "#" a digit of the shop
    QString Descripcion;  // begins with the number of its action
    QString Parametro;    // "Y": the program ends afterwards. Files to import follow, joined by "\"

    int accion() const;
    bool terminaPrograma() const { return Parametro.startsWith(u'Y'); }
    QStringList ficheros() const;                // none unless its action imports them
    int tienda(const QString& linea) const;      // that a command line gives in the places of "#"; 0 without
    QString patron(const QString& linea) const;  // the option with that line's characters in its free places
};

bool ImportaFicheros(int accion);

QList<DefinicionComando> ComandosDefecto();
void EscribirComandosDefecto();
void GuardarComandos(const QList<DefinicionComando>& comandos);  // FileError: the file is as it was
QList<DefinicionComando> LeerComandos();                         // none when the file is missing
QList<DefinicionComando> ComandosLegibles();                     // the default ones when it has none to give

QString LineaDelPrograma();  // the arguments of this run as one text

// The first definition that a command line names. A command may lack an option's last "?", nothing else.
std::optional<DefinicionComando> BuscarComando(const QString& lineaComandos,
                                               const QList<DefinicionComando>& comandos = LeerComandos(),
                                               bool variasTiendas = Estado.ModoMultitienda);

// A shop number of two digits gets its third: "/05T" is "/005T".
QString AdaptarTienda(const QString& comando);
void AnotarAdaptacion(const QString& lineaComandos);  // in the log

// What is compared with the options: from the first "/" to the next blank or "/", adapted, in capitals.
QString PalabraComando(const QString& lineaComandos);

// The built-in commands that name their shop in a way of their own.
bool EsExportarDias(const QString& linea);       // "/05BL..."
bool EsBorrarDescartados(const QString& linea);  // "/012KILLTRA"
bool EsTransferencia(const QString& linea);      // "TRANS005"
bool EsRecaptura(const QString& linea);          // "/01 NULCAP01/03/202105/03/2021"
