#include "database/master/familias.h"

#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "database/articles/articulos.h"
#include "platform/text/records.h"

ResultadoFamilia GuardarFamilia(const RegFamilia& familia) {
    if (familia.codi_fam == 0) return ResultadoFamilia::Hecho;
    const QString name = trimBlanks(familia.txt_fam).isEmpty()
                             ? QString(u"Familia %1"_qs.arg(familia.codi_fam))
                             : familia.txt_fam.left(30);
    Columns columns{
        {"codi_fam", familia.codi_fam},
        {"codi_ident", familia.dpto},
        {"secc_maqui", familia.dpto},
        {"dpto", familia.dpto},
        {"txt_fam", name},
        {"posicion", familia.posicion},
        {"index", familia.posicion},
        {"imagen", trimBlanks(familia.imagen)},
        {"istraza", familia.istraza},
        {"visible", familia.visible},
    };
    const QString label = trimBlanks(familia.etiqueta);
    if (!label.isEmpty()) columns.append({"etiqueta", label});
    const auto appendGiven = [&](const char* column, std::optional<bool> flag) {
        if (flag) columns.append({column, *flag});
    };
    static constexpr const char* departments[] = {"dpt1", "dpt2", "dpt3", "dpt4", "dpt5",
                                                  "dpt6", "dpt7", "dpt8", "dpt9", "dpt10"};
    for (size_t i = 0; i < std::size(departments); ++i) appendGiven(departments[i], familia.dpt[i]);
    appendGiven("visible0", familia.visible0);
    appendGiven("visible1", familia.visible1);
    appendGiven("visible2", familia.visible2);

    return storeTogether([&](const Database& shop) {
        Recordset found = shop.query("select * from fam_code where codi_fam=?", {familia.codi_fam});
        storeRow(found, columns);
        return ResultadoFamilia::Hecho;
    });
}

ResultadoFamilia ActualizarFamiliaMostrador(int familia, const QString& nombre, int mostrador, bool quitar) {
    if (familia == 0) return ResultadoFamilia::Hecho;
    try {
        return storeTogether([&](const Database& shop) {
            Recordset found = shop.query("select * from fam_code where codi_fam=? and posicion<>?",
                                         {familia, FamiliaBorrada});
            if (found.eof()) return ResultadoFamilia::NoExiste;
            if (!nombre.isEmpty()) storeRow(found, {{"txt_fam", nombre}});
            if (quitar)
                shop.execute("update familias set borrado=-1 where codi_fam=? and secc_maqui=?",
                             {familia, mostrador});
            return ResultadoFamilia::Hecho;
        });
    } catch (const DatabaseError& error) {
        EscribirLog(u"ActualizarFamiliaMostrador %1: %2"_qs.arg(familia).arg(error.description));
        return ResultadoFamilia::Interrumpido;
    }
}

ResultadoFamilia BorrarFamilia(int familia, const ClsEvento* progreso) {
    return storeTogether([&](const Database& shop) {
        if (shop.value("select count(*) from fam_code where codi_fam=?", {familia}).whole() == 0)
            return ResultadoFamilia::NoExiste;
        for (Recordset& row :
             shop.query("select codigo from articulo where codi_fam=? and borrado=0", {familia})) {
            RegArticulo article;
            article.codigo = int(row["codigo"].whole());
            BorrarArticulo(article);
            if (progreso) progreso->Raise1(article.codigo);
        }
        shop.execute("update fam_code set posicion=? where codi_fam=?", {FamiliaBorrada, familia});
        return ResultadoFamilia::Hecho;
    });
}

QMap<int, QString> NombresDeFamilias() {
    QMap<int, QString> nombres;
    for (Recordset& fila : Tienda().query("select distinct codi_fam,txt_fam from fam_code"))
        nombres[int(fila[0].whole())] = fila[1].text();
    return nombres;
}
