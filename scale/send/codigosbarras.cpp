#include "core/log/log.h"
#include "core/log/reunido.h"
#include "database/master/mascaras.h"
#include "platform/files/paths.h"
#include "platform/pump/pump.h"
#include "platform/text/records.h"
#include "scale/link/monitor.h"
#include "scale/send/filasencamino.h"
#include "scale/send/marco.h"
#include "scale/send/pasos.h"
#include "scale/send/tablabalanza.h"

namespace {

// What a row of the scale says on its position: counter, scale, work mode, network or local, ticket.
struct Codigo {
    Value tipo, formato, nombre, activo;
    Columns columnas() const {
        return {{"bctype", tipo}, {"format", formato}, {"defaultformat", nombre}, {"isactive", activo}};
    }
};
struct Fila {
    std::optional<Codigo> leido;  // nothing: the scale lacks the row
    Codigo codigo;
};
using Filas = QHash<QString, QList<Fila>>;  // by position

Filas leerFilas() {
    Filas filas;
    for (const auto fila : ConexionBalanza.query("select * from mbd.barcode")) {
        const Codigo codigo{fila["bctype"], fila["format"], fila["defaultformat"], fila["isactive"]};
        filas[textoDeClave({fila["countercode"], fila["scalecode"], fila["workmode"], fila["netstat"],
                            fila["tckdest"]})]
            .append({codigo, codigo});
    }
    return filas;
}

void escribirFila(const Values& posicion, const Fila& fila) {
    const Columns aqui{{"countercode", posicion[0]},
                       {"scalecode", posicion[1]},
                       {"workmode", posicion[2]},
                       {"netstat", posicion[3]},
                       {"tckdest", posicion[4]}};
    if (!fila.leido) return ConexionBalanza.insert("mbd.barcode", {fila.codigo.columnas() + aqui});
    const Columns nuevos = ConexionBalanza.fitting("mbd.barcode", fila.codigo.columnas());
    const Columns leidos = fila.leido->columnas();
    if (std::ranges::equal(leidos, nuevos, yaVale, &ColumnValue::value, &ColumnValue::value)) return;
    // Rows have no key: on one position they differ by what they say.
    ConexionBalanza.update("mbd.barcode", aqui + leidos, nuevos, true);
}

struct Formato {
    QString tipo;
    int destino = 0, numero = 0;
    QStringList mascaras;  // sale, supermarket and packing in the network, then the same for local work
};

QList<Formato> leerFormatos(const Database& tienda, const QString& suyos) {
    QList<Formato> formatos;
    for (Recordset& fila : tienda.query("select * from gen_sam where baja=0 and " + suyos)) {
        formatos.append({fila["tipo"].text(), int(fila["destino"].whole()), int(fila["numero"].whole()), {}});
        for (const int lugar : MascarasEnBalanza)
            formatos.last().mascaras += fila["txt" + digits(lugar + 1, 2)].text();
    }
    return formatos;
}

Codigo codigoGeneral(const QString& mascara) {
    const FormatoBarras formato = FormatoDeMascara(mascara);
    return {int(formato.tipo), formato.mascara, formato.nombre, 1};
}

void ponerFormato(const Formato& formato, bool red, int ticket, int modo, QList<Fila>& filas) {
    const QStringList mascaras = formato.mascaras.mid(red ? 0 : 3, 3);
    std::optional<Codigo> codigo;
    auto fila = filas.end();
    if (formato.tipo == MascarasGenerales) {
        for (const QString& mascara : {formato.mascaras[modo + 3], formato.mascaras[modo]}) {
            const Codigo uno = codigoGeneral(mascara);
            EscribirLog("format:" + uno.formato.text() + "defaultformat:" + uno.nombre.text());
        }
        codigo = codigoGeneral(mascaras[modo]);
        fila = filas.begin();  // it takes over whatever stands there
    } else if (formato.tipo == MascarasEan13 || formato.tipo == MascarasEan8) {
        constexpr int delTicket[] = {1, 0, 2};
        const bool largo = formato.tipo == MascarasEan13;
        codigo = Codigo{largo ? 1 : 0, mascaras[delTicket[ticket]], largo ? "EAN13" : "EAN8", 0};
        fila = std::find_if(filas.begin(), filas.end(),
                            [&](const Fila& otra) { return otra.codigo.nombre == codigo->nombre; });
    }
    if (!codigo) return;
    if (fila == filas.end()) {
        filas.append({std::nullopt, *codigo});
    } else {
        fila->codigo = *codigo;
    }
}

void escribirFormatos(QList<Formato> formatos, const ServerRows::Row& balanza, Filas& filas) {
    const Value numero = balanza["number"], mostrador = balanza["counter"];
    MostrarInfo("Códigos de barras Balanza: " + numero.text());
    // Every scale gets all of them, and the nearest comes last and wins: its own, that of its counter, that
    // of another one. What is meant for another scale only fills an empty place.
    const auto cercania = [&](const Formato& formato) {
        if (formato.destino == 2) return formato.numero == numero.whole() ? 3 : 0;
        return formato.numero == mostrador.whole() ? 2 : 1;
    };
    // The general ones follow all others, which would take their place and leave no code active.
    const auto orden = [&](const Formato& formato) {
        return std::pair(formato.tipo == MascarasGenerales, cercania(formato));
    };
    std::stable_sort(formatos.begin(), formatos.end(),
                     [&](const Formato& a, const Formato& b) { return orden(a) < orden(b); });
    for (const char* red : {"N", "L"})
        for (int ticket = 0; ticket < 3; ++ticket)
            for (int modo = 0; modo < 3; ++modo) {
                const Values posicion{mostrador, numero, modo, red, ticket};
                QList<Fila>& aqui = filas[textoDeClave(posicion)];
                const bool libre = aqui.isEmpty();
                for (const Formato& formato : formatos)
                    if (libre || cercania(formato) > 0)
                        ponerFormato(formato, *red == 'N', ticket, modo, aqui);
                for (const Fila& fila : aqui)
                    enviarFila("el código de barras " + fila.codigo.formato.text(),
                               [&] { escribirFila(posicion, fila); });
            }
}

}  // namespace

void MUE_Env_Gen(bool) {
    pasoEnvio("MUE_Env_Gen", [&](const Database& tienda) {
        const FilasEnCamino cambios(tienda, Dato::Barras, true);
        if (hasMarker("bdp.txt")) return cambios.enviadas();  // they wait for nothing
        // A deleted general format empties the scale's table, or the part of the scale that it was meant for,
        // and the others are written again. It leaves the shop last, so that an interrupted send does all of
        // it anew.
        const QString suyos = QLatin1String(tablaEnvio(Dato::Barras).suyas);
        Recordset bajas = tienda.query("select * from gen_sam where baja<>0 and " + suyos);
        if (!bajas.eof()) IniciarBarraMonitor(bajas.count());
        bool vaciar = false;
        for (Recordset& baja : bajas) vaciar = vaciar || baja["tipo"].text() == MascarasGenerales;
        const QList<Formato> formatos = leerFormatos(tienda, suyos);
        if (vaciar || !formatos.isEmpty()) {
            const LogReunido log;
            GrupoBalanza grupo;
            for (Recordset& baja : bajas)
                if (baja["tipo"].text() == MascarasGenerales)
                    ConexionBalanza.execute("delete from mbd.barcode where not (?<=>2) or scalecode=?",
                                            {baja["destino"], baja["numero"]});
            Filas filas = leerFilas();
            for (const auto balanza : ConexionBalanza.query("select * from mbd.scales")) {
                escribirFormatos(formatos, balanza, filas);
                AvanzarBarraMonitor();
                HacerEventos();
            }
            grupo.confirmar();
        }
        for (Recordset& baja : bajas) baja.remove();
        cambios.enviadas();
    });
}
