/*
 * Answers whether the shop has anything for the scale, and changes the marks of all tables at
 * once. The list `tablas` names for each kind of data the table, its mark column and the condition
 * under which a row calls for a send; the functions build their SQL from it. AnotarIntento() marks
 * what is about to be tried, and what still has that mark when anotarRechazados() runs becomes
 * Rechazado. OlvidarEnviado() makes sent rows wait again.
 */
#include <algorithm>

#include "core/shop/familia1.h"
#include "core/shop/tienda.h"
#include "scale/send/enviar.h"
#include "scale/send/filasencamino.h"
#include "scale/send/pasos.h"

namespace {

// Deleted rows call for a send, too, until the scales are rid of them and they leave the shop.
constexpr TablaEnvio tablas[] = {
    {Dato::Articulos, "articulo", "tran_plu", "codigo<>0", "codigo<>0 and borrado=0"},
    {Dato::Teclas, "teclas", "tran_tec", "codigo<>0 and prog_tec='VEKTA'"},
    {Dato::Clientes, "cliente", "tran_cli", "1", "borrado=0"},
    {Dato::Vendedores, "vendedor", "tran_vend", "1", "borrado=0"},
    {Dato::Secciones, "seccion", "tran_sec", "borrado=0"},
    {Dato::Familias, "fam_code", "tran_fam", FamiliasPedidas, "1"},
    {Dato::Iva, "iva", "tran_iva", "1"},
    {Dato::Textos, "gen_sam", "tran_txt", "tipo in ('free','eqpfree')"},
    {Dato::Barras, "gen_sam", "tran_txt", "tipo not in ('free','eqpfree','scale')",
     "tipo not in ('free','eqpfree')"},
    {Dato::Fichas, "fichavacuno", "tranficha", "modificado<>0 and borrado=0"},
};

// Scales before 3.5 have no beef records. One that hasn't told its version yet may have them.
bool conFichas() { return Estado.VersionMayor == 0 || Estado.BalanzaDesde(3, 5); }

QString esperan(const char* marca, Cambios cuales) {
    switch (cuales) {
        case Cambios::Nuevos:
            return porEnviar(marca, Rechazado, Intentado);
        case Cambios::Admisibles:
            return porEnviar(marca, Rechazado, Enviado);
        case Cambios::Intentados:
            // A null mark is in no list, so a row that was never marked isn't found here.
            return u"%1 in ('%2','%3')"_qs.arg(marca, Rechazado, Intentado);
        default:
            return porEnviar(marca);
    }
}

}  // namespace

// The result is dereferenced at once: a Dato asked for must have its entry in `tablas`.
const TablaEnvio& tablaEnvio(Dato dato) { return *std::ranges::find(tablas, dato, &TablaEnvio::dato); }

bool HayPorEnviar(Cambios cuales) {
    QStringList preguntas;
    // Beef records are left out for a scale known to be older than 3.5, or those waiting would
    // call for a send that can't deliver them. With version 0, not yet told, they are asked for.
    for (const auto& [dato, nombre, marca, llaman, suyas] : tablas)
        if (conFichas() || dato != Dato::Fichas)
            preguntas +=
                u"exists(select 1 from %1 where %2 and %3)"_qs.arg(nombre, esperan(marca, cuales), llaman);
    return Tienda().value("select " + preguntas.join(" or ")).isTrue();
}

void AnotarIntento() {
    storeTogether([](const Database& tienda) {
        // The condition `llaman` keeps rows out that call for no send, such as an article with
        // code 0; their marks stay.
        for (const auto& [dato, nombre, marca, llaman, suyas] : tablas)
            tienda.execute(u"update %1 set %2=? where %3 and %4"_qs.arg(
                               nombre, marca, esperan(marca, Cambios::Nuevos), llaman),
                           {Intentado});
    });
}

void anotarRechazados(const Database& tienda) {
    storeTogether(tienda, [&](const Database&) {
        // No condition but the mark is needed, since AnotarIntento() has chosen the rows. gen_sam
        // comes up twice; the second update finds nothing left.
        for (const auto& [dato, nombre, marca, llaman, suyas] : tablas)
            tienda.execute(u"update %1 set %2=? where %2=?"_qs.arg(nombre, marca), {Rechazado, Intentado});
    });
}

void OlvidarEnviado(const QString& base) {
    storeTogether(Database::open(base), [&](const Database& tienda) {
        // The entry for beef records asks for modificado<>0, so with 0 they would not call for a
        // send even with their mark reset.
        tienda.execute("update fichavacuno set modificado=-1 where modificado=0");
        for (const auto& [dato, nombre, marca, llaman, suyas] : tablas)
            if (tienda.hasColumn(nombre, marca))  // an older copy may lack it
                tienda.execute(u"update %1 set %2=? where %2=?"_qs.arg(nombre, marca), {PorEnviar, Enviado});
    });
}
