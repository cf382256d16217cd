#include "core/shop/familia1.h"
#include "core/shop/tienda.h"
#include "scale/send/enviar.h"
#include "scale/send/pendientes.h"

namespace {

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
    {"fichavacuno", "tranficha", "modificado<>0"},
};

}  // namespace

bool HayPorEnviar(bool intentados) {
    QStringList preguntas;
    for (const auto& [nombre, marca, condicion] : tablas)
        preguntas += u"exists(select 1 from %1 where %2 and %3)"_qs.arg(
            nombre, porEnviar(marca, intentados ? Enviado : Intentado), condicion);
    return Tienda().value("select " + preguntas.join(" or ")).isTrue();
}

void AnotarIntento() {
    storeTogether([](const Database& tienda) {
        for (const auto& [nombre, marca, condicion] : tablas)
            tienda.execute(u"update %1 set %2=? where %3 and %4"_qs.arg(
                               nombre, marca, porEnviar(marca, Intentado), condicion),
                           {Intentado});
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
