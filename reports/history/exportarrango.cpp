/*
 * Exports a range of days once for each file name listed in exp_hist.ini, and returns one text for
 * each name that failed. Each name goes through exportar(), which turns a Failure into such a
 * text, so that one bad name doesn't stop those after it. One TandaFtp is shared by the uploads of
 * the whole run.
 */
#include "reports/history/exportarrango.h"

#include "core/shop/ficheros.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "database/archive/consultada.h"
#include "interchange/templates/exportar.h"
#include "interchange/templates/nombres.h"
#include "langqn/txt/cycle.h"
#include "langqn/txt/tickets.h"
#include "platform/files/barename.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "scale/files/subida.h"

namespace {

QString lista() { return FicheroTrabajo("exp_hist.ini"); }

// What went wrong; empty: nothing.
QString exportar(const QString& nombre, QDate desde, QDate hasta, TandaFtp& tanda) try {
    if (!isBareName(nombre)) return LeerTextoIdioma(Txt::EntradaConCarpeta);
    const Exportacion hecha = ExportarFicheroHIS(nombre, desde, hasta);
    if (hecha.fallo) return hecha.fallo->text;
    const QString salida = EnCarpetaDeExportacion(nombre);
    // Only a file that this export lists as its own is uploaded. A failed upload is told ahead of
    // an incomplete export, since each name gets a single text.
    if (hecha.ficheros.contains(salida) && HaFallado(SubirExportacion(salida, QDate::currentDate(), &tanda)))
        return LeerTextoIdioma(Txt::EscritoSinSubir);
    return hecha.entera() ? QString() : LeerTextoIdioma(Txt::VerRegistro);
} catch (const Failure& error) {
    return errorText(error);
}

}  // namespace

bool HayListaExportacionRango() { return isPlainFile(lista()); }

QStringList ExportarRango(QDate desde, QDate hasta) {
    const SistemaOcupado ocupado;  // the automatic cycle uses the same connection and files
    const QStringList lineas = readTextLines(lista());
    // Remembered for the end: a diversion that was there before must outlast this call, and only
    // our own is undone.
    const bool deLaTienda = !lineas.isEmpty() && !HayDesvioConsulta();
    if (deLaTienda) DesviarConsulta(Rutas.RutaBaseDatos);
    QStringList fallos;
    TandaFtp tanda;
    for (const QString& linea : lineas) {
        const QString nombre = trimBlanks(linea);
        if (nombre.isEmpty()) continue;
        if (const QString fallo = exportar(nombre, desde, hasta, tanda); !fallo.isEmpty())
            fallos += nombre + ": " + fallo;
    }
    if (deLaTienda) ConsultarTienda();
    return fallos;
}
