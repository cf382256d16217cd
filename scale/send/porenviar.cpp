#include "core/shop/familia1.h"
#include "core/shop/tienda.h"
#include "scale/send/enviar.h"
#include "scale/send/pasos.h"
#include "scale/send/pendientes.h"

namespace {

constexpr std::string_view fichas = "fichavacuno";

// What the scales have, deleted rows too, which leave the shop once the scales are rid of them.
constexpr Pendientes::Tabla tablas[] = {
    {"articulo", "tran_plu", "codigo<>0"},
    {"teclas", "tran_tec", "codigo<>0 and prog_tec='VEKTA'"},
    {"cliente", "tran_cli", "1"},
    {"vendedor", "tran_vend", "1"},
    {"seccion", "tran_sec", "borrado=0"},
    {"fam_code", "tran_fam", FamiliasPedidas},
    {"iva", "tran_iva", "1"},
    {"gen_sam", "tran_txt", "tipo<>'scale'"},
    {fichas.data(), "tranficha", "modificado<>0"},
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
            return u"%1 in ('%2','%3')"_qs.arg(marca, Rechazado, Intentado);
        default:
            return porEnviar(marca);
    }
}

}  // namespace

bool HayPorEnviar(Cambios cuales) {
    QStringList preguntas;
    for (const auto& [nombre, marca, condicion] : tablas)
        if (conFichas() || nombre != fichas)
            preguntas +=
                u"exists(select 1 from %1 where %2 and %3)"_qs.arg(nombre, esperan(marca, cuales), condicion);
    return Tienda().value("select " + preguntas.join(" or ")).isTrue();
}

void AnotarIntento() {
    storeTogether([](const Database& tienda) {
        for (const auto& [nombre, marca, condicion] : tablas)
            tienda.execute(u"update %1 set %2=? where %3 and %4"_qs.arg(
                               nombre, marca, esperan(marca, Cambios::Nuevos), condicion),
                           {Intentado});
    });
}

void anotarRechazados(const Database& tienda) {
    storeTogether(tienda, [&](const Database&) {
        for (const auto& [nombre, marca, condicion] : tablas)
            tienda.execute(u"update %1 set %2=? where %2=?"_qs.arg(nombre, marca), {Rechazado, Intentado});
    });
}

void OlvidarEnviado(const QString& base) {
    storeTogether(Database::open(base), [&](const Database& tienda) {
        tienda.execute("update fichavacuno set modificado=-1 where modificado=0");
        for (const auto& [nombre, marca, condicion] : tablas)
            if (tienda.hasColumn(nombre, marca))  // an older copy may lack it
                tienda.execute(u"update %1 set %2=? where %2=?"_qs.arg(nombre, marca), {PorEnviar, Enviado});
    });
}
