/*
 * Brings a newly connected scale into line with the shop's settings and learns its software
 * version. Marker files beside the program choose the order of families and can switch off the
 * payment names; paymethods.cfg adds to these or overrides them. The version comes last and is
 * split into two numbers in Estado. The statements go through ConexionBalanza, which has to be
 * connected before.
 */
#include "scale/link/puesta.h"

#include "core/log/log.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "scale/link/conexion.h"
#include "scale/link/version.h"

namespace {

struct NombresPago {
    int idioma;
    const char* nombres[3];
};
constexpr NombresPago nombresPago[] = {{0, {"EFECTIVO", "TARJETA", "CHEQUE"}},
                                       {1000, {"CASH", "CARD", "CHEQUE"}},
                                       {3000, {"Bargeld", "Karte", "Scheck"}},
                                       {4000, {"Espèces", "Carte", "Chèque"}}};

// The place of a name in its row is the code on the scale: CASH is 0, CARD 1 and CHEQUE 2. A
// language without a row leaves the scale's names as they are.
void nombrarMediosPago() {
    for (const NombresPago& idioma : nombresPago) {
        if (idioma.idioma != Parametros.IdiomaActual) continue;
        for (int codigo = 0; codigo < 3; ++codigo)
            ConexionBalanza.update("mbd.paymethods", {{"code", codigo}}, {{"name", idioma.nombres[codigo]}});
    }
}

// One method a line: the code in the first place, the name from the fifth on.
void escribirMediosPropios() {
    const QString fichero = besideProgram("paymethods.cfg");
    if (!isPlainFile(fichero)) return;
    for (const QString& linea : readTextLines(fichero)) {
        const QString codigo = linea.left(1);
        // Drops empty lines too. From "5   Vale" come code 5 and the name "Vale".
        if (codigo < "0" || codigo > "9") continue;
        // A new one belongs to no counter, whatever the column's default is.
        const Columns clave{{"code", codigo.toInt()}};
        if (ConexionBalanza.save("mbd.paymethods", clave, {{"name", linea.mid(4)}}))
            ConexionBalanza.update("mbd.paymethods", clave, {{"counter", Value()}});
    }
}

// How the scale orders the articles of a family: by code, price, name, PLU or position.
int ordenFamilias() {
    int orden = 0;
    // The last marker found wins: asign1.tst stands for 0, asign5.tst for 4, and with none the
    // order is 0.
    for (int i = 0; i < 5; ++i)
        if (hasMarker(qPrintable(u"asign%1.tst"_qs.arg(i + 1)))) orden = i;
    return orden;
}

int cifra(const QString& texto, int lugar) {
    return lugar < texto.size() && isDigit(texto[lugar]) ? texto[lugar].digitValue() : 0;
}

}  // namespace

void PonerBalanzaAPunto() {
    if (const QStringList faltan = ConexionBalanza.missing(); !faltan.isEmpty())
        EscribirLog("La balanza no tiene: " + faltan.join(", "));
    ConexionBalanza.query("repair table mbd.workmodeop");
    ConexionBalanza.update("mbd.workmodeop", {}, {{"familyorder", ordenFamilias()}});
    if (Marcas.ModoPirvel) ConexionBalanza.update("mbd.workmodeop", {}, {{"genfile", 0}});
    if (!hasMarker("nomedios")) {
        // The standard names go first, so a line of paymethods.cfg for code 0, 1 or 2 has the last
        // word.
        nombrarMediosPago();
        escribirMediosPropios();
    }
    AveriguarVersion(Parametros.IpVektaQN);
    EscribirLog("QNVERSION=" + Estado.VersionBalanza);
    // One digit for each part: "3.5" gives 3 and 5, and an empty version gives 0 and 0.
    Estado.VersionMayor = cifra(Estado.VersionBalanza, 0);
    Estado.VersionMenor = cifra(Estado.VersionBalanza, 2);
}
