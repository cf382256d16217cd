/*
 * Gives the export tests a shop with an output folder, short ways to store templates and rows, and
 * the result of a run as one string. A test stores its templates in the shop's etc folder, adds
 * rows, runs the exporter and compares lines joined by " / ".
 */
#pragma once
#include "interchange/templates/exportar.h"
#include "interchange/templates/plantilla.h"
#include "interchange/templates/propios.h"
#include "platform/files/filewriter.h"
#include "platform/files/textfile.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"

// {code, width}: elements one behind the other, with a blank between them.
struct TemplateColumn {
    int code, width;
    QString extra = {};
};

inline void makeTemplate(const QString& name, int type, const QList<TemplateColumn>& columns,
                         const SistemasPlantilla& systems = {1}) {
    Plantilla plantilla{.nombre = name, .tipo = TipoPlantilla(type), .conTienda = true, .sistemas = systems};
    // Columns count from 1 and both ends belong to the element: widths 5 and 8 give 1 to 5 and 7
    // to 14, with column 6 left blank.
    for (int start = 1; const auto& [code, width, extra] : columns) {
        plantilla.elementos.append({start, start + width - 1, QString::number(code) + "   x", extra});
        start += width + 1;
    }
    GuardarPlantilla(plantilla);
}

inline void joinTemplates(const QString& name, const QString& header, const QString& lines) {
    GuardarPlantilla({.nombre = name,
                      .tipo = TipoPlantilla::CabLin,
                      .conTienda = true,
                      .cabecera = header,
                      .lineas = lines});
}

class ExportShop : public InShop {
  protected:
    ExportShop() {
        CargarTextosIdioma();
        isOwnFile = EsDelPrograma;
        Parametros.ExportRuta = path("out");
        makeFolder(path("out"));
        makeFolder(path("etc"));
    }
    // Failures must come back in the result or the log; a message shown to the person fails the
    // test.
    ~ExportShop() override { EXPECT_TRUE(person.messages.isEmpty()); }

    void add(const QString& table, const Columns& columns) {
        // The condition 0 selects no row; the empty recordset only supplies the table's columns
        // for the new one.
        Recordset none = shop.query("select * from " + table + " where 0");
        storeRow(none, columns);
    }

    QString file(const QString& name) const { return readTextLines(path("out/" + name)).join(" / "); }
    QString files() const { return QDir(path("out")).entryList(QDir::Files | QDir::Hidden).join(u' '); }
    QString log() const { return readText(path("logtessel.txt")); }

    // The lines that a run of `day` writes.
    QString exported(const QString& name, bool pending = false) {
        const Exportacion run = ExportarFichero(name, day, pending);
        if (run.fallo) return run.fallo->text;
        return run.ficheros.isEmpty() ? "nothing" : readTextLines(run.ficheros.first()).join(" / ");
    }

    const QDate day{2030, 10, 15};
};
