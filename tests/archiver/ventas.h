/*
 * Lets the archiver tests set how much to keep, leave an order for a program and read sales back
 * from the shop and its month files alike. The readers look at the folder on each call, so they
 * show what the last run left there.
 */
#pragma once
#include "core/settings/ficheroparametros.h"
#include "database/archive/historico.h"
#include "platform/data/database.h"
#include "platform/data/scan.h"
#include "platform/files/textfile.h"
#include "tests/support/content.h"
#include "tests/support/program.h"

// The shipped programs, and the sales wherever they lie.
class ConArchivador : public WithPrograms {
  protected:
    void conservar(int dias) {
        Parametros.DiasTotales = dias;
        // Saved as well as set, because a program started by a test can't see the memory of this
        // process.
        GuardarParametros();
    }
    void pedir(const QString& orden, const QString& base = Rutas.RutaBaseDatos) {
        replaceTextLines(path("fifo"), {base, Rutas.RutaParametros, orden, "", "N", "", " 0 "});
    }

    QStringList meses() const { return QDir(path("S")).entryList({"*.mdb"}, QDir::Files, QDir::Name); }
    // Takes the month without its ending, such as 202401, whereas meses() gives 202401.mdb.
    QString enMes(const QString& mes, const QString& sql) const {
        return content(Database::open(path("S/" + mes + ".mdb")), sql);
    }
    QStringList ficheros() const {
        QStringList todos{Rutas.RutaBaseDatos};
        for (const QString& mes : meses()) todos += path("S/" + mes);
        return todos;
    }

    // Every value of every row of sales, in the shop and its months together.
    QStringList ventas() const {
        QStringList filas;
        for (const QString& fichero : ficheros()) {
            const Database base = Database::open(fichero);
            for (const QString tabla :
                 {"cabecera", "tickets", "gtarti", "gthora", "gtInfVen", "gtsecs", "gtvend"})
                for (const Values& valores : Scan(base, "select * from " + tabla)) {
                    QString fila = tabla;
                    // The mark before each value keeps null, text and other types apart, so the
                    // text 1 and the number 1 don't compare as equal.
                    for (const Value& valor : valores)
                        fila += (valor.isNull() ? u'?' : valor.isText() ? u'"' : u'|') + valor.text();
                    filas += fila;
                }
        }
        // Sorted so that neither file nor order matters, while a doubled row still shows.
        filas.sort();
        return filas;
    }
};
