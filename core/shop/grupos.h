#pragma once
#include <QList>
#include <QString>

// The shops of an installation with several: table `grupos` of `tiendas.mdb` beside the program, which the
// launcher keeps. It is only read here.
struct TiendaGrupo {
    int tienda = 0;
    int grp = 0;   // 0: in no group
    QString path;  // its folder, as this system has it and without a final separator; empty: none is given

    // One of its files; without a `path` in the default folder.
    QString fichero(const QString& nombre) const;
    QString baseDatos() const { return fichero("dbasevekta.mdb"); }
    QString parametros() const { return fichero("tesselqn.ini"); }
};

// The shop whose master data go to all others, whatever their group.
inline constexpr int TodasLasTiendas = 999;

// By their numbers; none when the file is missing. DatabaseError when it can't be read.
QList<TiendaGrupo> LeerGrupos();

// Which program a shop runs, told by its description `tienda.cfg`: "rarozuvidad.exe" is this one.
QString NombreEjecutable(const QString& ruta);

// The program that starts ours for one of several shops; empty where there is none.
QString LanzadorTiendas();
inline bool HayLanzadorTiendas() { return !LanzadorTiendas().isEmpty(); }
