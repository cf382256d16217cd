/*
 * Sends the shop's customers to the scale, after removing the deleted ones there and in the shop.
 * Removal goes through quitarBajas and matches by code and by tax number; sending goes through
 * FilasEnCamino, which gets a composer that turns a shop row into the scale's columns with the
 * help of the table `textos`. The removal has to run first, since it may take live customers off
 * the scale and marks them to be sent again.
 */
#include "core/shop/tienda.h"
#include "core/texts/textos.h"
#include "platform/text/records.h"
#include "scale/link/monitor.h"
#include "scale/link/texto.h"
#include "scale/send/bajas.h"
#include "scale/send/filasencamino.h"
#include "scale/send/marco.h"
#include "scale/send/pasos.h"

namespace {

// Pairs a column of the scale with the shop column that fills it; a further text column needs only
// a line in the table below.
struct TextoCliente {
    const char* balanza;
    const char* tienda;
    int largo;  // 0: as long as it is
};
constexpr TextoCliente textos[] = {
    {"name", "nom_cli", 50},  {"address", "data1", 0}, {"city", "data2", 50},  {"cif", "data3", 0},
    {"zipcode", "data4", 20}, {"country", "adc1", 20}, {"phone1", "adc2", 20}, {"phone2", "adc3", 20},
    {"website", "adc4", 50},  {"email", "adc5", 50},
};

// A deleted customer takes all with the same tax number along on the scale. Those that live on in the shop
// are to be sent again.
void borrarClientes(const Database& tienda) {
    const auto cif = [](Recordset& cliente) { return trimBlanks(cliente["data3"].text()); };
    quitarBajas(tienda,
                {.tabla = "cliente",
                 .orden = "cod_cli",
                 .antes =
                     [&](Recordset& cliente) {
                         // Covers the same customers as the two deletions on the scale: same code,
                         // or same tax number regardless of case and outer blanks. If one side is
                         // changed, the other must follow, or live customers would be missing on
                         // the scale.
                         tienda.execute(
                             "update cliente set tran_cli=?3 where borrado=0 and (cod_cli=?1 or"
                             " (?2<>'' and trim(data3)=?2 collate nocase))",
                             {cliente["cod_cli"], cif(cliente), Intentado});
                     },
                 .enBalanza =
                     [&](Recordset& cliente) {
                         MostrarInfo(LeerTextoIdioma(Txt::BorrandoCliente) + cliente["cod_cli"].text());
                         ConexionBalanza.execute("delete from mbd.customers where code=?",
                                                 {cliente["cod_cli"]});
                         // Without this test, a deleted customer with no tax number would take
                         // along everyone whose number is blank on the scale.
                         if (!cif(cliente).isEmpty())
                             ConexionBalanza.execute("delete from mbd.customers where upper(trim(cif))=?",
                                                     {cif(cliente).toUpper()});
                     }});
}

}  // namespace

void MUE_EnviaClientes(bool soloCambios) {
    pasoEnvio("MUE_EnviaClientes", [&](const Database& tienda) {
        borrarClientes(tienda);
        // Gathered after the removal, so that customers it marked Intentado can be sent right
        // away.
        const FilasEnCamino enCamino(tienda, Dato::Clientes, soloCambios);
        if (enCamino.cuantas() == 0) return;
        IniciarBarraMonitor(enCamino.cuantas());
        const auto componer = [](Recordset& cliente, const TablaBalanza&) {
            MostrarInfo(LeerTextoIdioma(Txt::EnviandoCliente) + " " + cliente["cod_cli"].text());
            Columns columnas;
            for (const TextoCliente& texto : textos) {
                const QString valor = ConvertirTextoBalanza(trimBlanks(cliente[texto.tienda].text()));
                // The cut comes after conversion, so the limit holds for the text that is really
                // sent: a city of 60 characters keeps 50, while an address, with limit 0, goes
                // whole.
                columnas.append({texto.balanza, texto.largo ? valor.left(texto.largo) : valor});
            }
            columnas.append({"discount", cliente["discount"].value()});
            return FilaEnvio{cliente["cod_cli"], columnas};
        };
        enCamino.enviar({.consulta = "select rowid as fila,* from cliente where " + enCamino.esperan() +
                                     " and cod_cli>=? order by cod_cli",
                         .codigo = "cod_cli",
                         .nombre = "el cliente ",
                         .tabla = "mbd.customers",
                         .clave = "code",
                         .componer = componer});
    });
}
