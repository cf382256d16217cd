#include "interchange/templates/nombres.h"

#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "interchange/templates/propios.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

namespace {

constexpr struct {
    char16_t letra;
    qint64 RegNombreTiquet::*campo;
} letras[] = {
    {u'B', &RegNombreTiquet::balanza},  {u'S', &RegNombreTiquet::seccion}, {u'Y', &RegNombreTiquet::seccion},
    {u'T', &RegNombreTiquet::numero},   {u'X', &RegNombreTiquet::tipo},    {u'C', &RegNombreTiquet::cliente},
    {u'V', &RegNombreTiquet::vendedor},
};

QString conPrefijo(const Plantilla& plantilla, const QString& nombre) {
    const bool conTienda = plantilla.conTienda && Estado.ModoMultitienda;
    return EnCarpetaDeExportacion((conTienda ? digits(Estado.NumeroTienda, 2) : QString()) + nombre);
}

}  // namespace

QString NombreSegunPatron(const RegNombreTiquet& tiquet) {
    QString& patron = Parametros.PatronFicheroTiquets;
    patron = patron.toUpper();
    QString nombre;
    for (qsizetype desde = 0, hasta = 0; desde < patron.size(); desde = hasta) {
        while (hasta < patron.size() && patron[hasta] == patron[desde]) ++hasta;
        for (const auto& [letra, campo] : letras)
            if (patron[desde] == letra)
                nombre += rightField(QString::number(qAbs(tiquet.*campo)), hasta - desde, u'0');
    }
    return nombre;
}

QString NombreFicheroTiquet(const RegNombreTiquet& tiquet, QDate dia) {
    return NombreSegunPatron(tiquet) + u'.' + digits(dia.day(), 2) +
           QString::number(dia.month(), 16).toUpper();
}

QString EnCarpetaDeExportacion(const QString& nombre) {
    const bool enBlanco = isBlank(Parametros.ExportRuta);
    const QString ruta = resolvePath(enBlanco ? Rutas.RutaTrabajo : Parametros.ExportRuta, nombre);
    ExigirAjeno(ruta);
    return ruta;
}

bool EsPorTiquet(const Plantilla& plantilla) { return plantilla.nombre.endsWith("bbtttt.dat"); }

QString RutaFicheroSalida(const Plantilla& plantilla, QDate hoy) {
    QString nombre = plantilla.nombre;
    if (EsPorTiquet(plantilla))
        throw FileError(conPrefijo(plantilla, nombre), "sólo cabeceras + líneas da un fichero por tique");
    if (nombre == "Tick_art.tmp" || nombre == "fin_tbal.tmp" || nombre == "tick_tot.tmp")
        nombre = nombre.chopped(3) + digits(hoy.day(), 3);
    return conPrefijo(plantilla, nombre);
}

QString RutaFicheroSalida(const Plantilla& plantilla, const RegNombreTiquet& tiquet, QDate dia) {
    return conPrefijo(plantilla, NombreFicheroTiquet(tiquet, dia));
}
