#pragma once
#include <QList>
#include <QString>
#include <optional>

// The commands that other programs start this one with: `cmdlinevekta.cfg` beside the program, three lines
// each.
struct DefinicionComando {
    QString Opcion;       // "/01UZ"; "?" is any character, with several shops "#" too
    QString Descripcion;  // begins with the number of its action
    QString Parametro;    // "Y": the program ends afterwards. Files to import follow, joined by "\"

    int accion() const;
    bool terminaPrograma() const { return Parametro.startsWith(u'Y'); }
};

QList<DefinicionComando> ComandosDefecto();
void EscribirComandosDefecto();
QList<DefinicionComando> LeerComandos();  // none when the file is missing

// The first definition that a command line names.
std::optional<DefinicionComando> BuscarComando(const QString& lineaComandos,
                                               const QList<DefinicionComando>& comandos = LeerComandos());

// Does the typed command name the option? A command may lack an option's last "?", nothing else.
bool CoincideOpcion(const QString& opcion, const QString& comando, bool comodinTienda);

// A shop number of two digits gets its third: "/05T" is "/005T".
QString AdaptarTienda(const QString& comando);
