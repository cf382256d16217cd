#include "archiver/traspaso.h"

#include <QFileInfo>
#include <QScopeGuard>
#include <map>
#include <set>

#include "archiver/registro.h"
#include "core/shop/basedatos.h"
#include "core/state/parametros.h"
#include "database/archive/historico.h"
#include "database/archive/moverventas.h"
#include "database/archive/tablas.h"
#include "database/create/basehistorico.h"
#include "platform/files/paths.h"

namespace {

// Going on would only wait again for each table, or write into what is broken.
bool detieneTodo(const DatabaseError& error) {
    return error.number == DatabaseError::RowLocked || error.number == DatabaseError::Damaged;
}

class Traspaso {
  public:
    Traspaso(const Database& tienda, const QList<TablaHist>& tablas, const Periodo& periodo,
             const AvanceHist& avance)
        : tienda(tienda), periodo(periodo), avance(avance) {
        for (const TablaHist& tabla : tablas) visitas.push_back({tabla});
    }

    ResultadoHist hacer() {
        try {
            for (Visita& visita : visitas) medir(visita);
            for (const Visita& visita : visitas) visitar(visita);
            return resultado;
        } catch (const std::exception& error) {
            registrar(error);
            return ResultadoHist::Detenido;
        }
    }

  private:
    struct Visita {
        TablaHist tabla;
        qint64 filas = 0;  // before anything moved
        QList<QDate> meses = {};
        QDate ultimoMovido = {};
    };

    void medir(Visita& visita) {
        donde = visita.tabla.nombre;
        visita.filas = visita.tabla.contar(tienda, periodo);
        visita.meses = visita.tabla.meses(tienda, periodo);
    }

    void visitar(const Visita& visita) {
        const TablaHist& tabla = visita.tabla;
        if (tabla.fecha.isEmpty()) {
            if (visita.filas > 0 && mesDeClientes.isValid())
                CopiarMesHist(mesDeClientes, {&visita}, copyRows);
        } else if (tabla.viajaCon.isEmpty()) {
            mover(tabla.nombre);
        }
        if (visita.ultimoMovido.isValid()) mesDeClientes = visita.ultimoMovido;
        donde = tabla.nombre;
        RegistrarTabla(tabla.seleccion(periodo), visita.filas);
        paso = tabla.paso;
        avisar();
    }

    // Month by month, with the tables that travel with it.
    void mover(const QString& tabla) {
        std::map<QDate, QList<Visita*>> porMes;
        for (Visita& visita : visitas)
            if (visita.tabla.nombre == tabla || visita.tabla.viajaCon == tabla)
                for (const QDate mes : visita.meses) porMes[mes].append(&visita);
        for (const auto& [mes, juntas] : porMes) {
            if (CopiarMesHist(mes, {juntas.begin(), juntas.end()}, MoverVentas))
                for (Visita* visita : juntas) visita->ultimoMovido = mes;
        }
    }

    // False: the month refuses these rows, and both files are as before.
    bool CopiarMesHist(QDate mes, const QList<const Visita*>& juntas, decltype(moveRows) llevar) {
        QStringList nombres;
        QList<TableRows> filas;
        for (const Visita* visita : juntas) {
            nombres.append(visita->tabla.nombre);
            filas.append(visita->tabla.filas(periodo.delMes(mes)));
        }
        donde = u"%1, mes %2"_qs.arg(nombres.join(u", "), mes.toString(u"yyyyMM"));
        avisar();
        const AttachedFile archivo(tienda, asegurarMes(mes));
        exigirSano(mes, archivo.file());
        try {
            llevar(archivo.host(), archivo.file(), filas);
            return true;
        } catch (const DatabaseError& error) {
            if (detieneTodo(error)) throw;
            registrar(error);
            resultado = ResultadoHist::QuedanFilas;
            return false;
        }
    }

    // Under the shop's lock: an archiver that has outlived its main program may be making the same month,
    // and a second empty file would replace the filled one.
    QString asegurarMes(QDate mes) const {
        const Transaction turno(tienda);
        const QString fichero = FicheroDelMes(mes);
        if (isFolder(fichero)) throw DatabaseError(DatabaseError::Exists, fichero + u" es una carpeta");
        if (!QFileInfo::exists(fichero)) CrearBaseHist(fichero, Parametros.UsarFichasVacuno);
        return fichero;
    }

    // The engine adds rows to a damaged file as long as it doesn't meet the damage; a reader then does.
    void exigirSano(QDate mes, const Schema& fichero) {
        if (!sanos.insert(mes).second) return;
        const QString defecto = tienda.value(u"PRAGMA %1.quick_check(1)"_qs.arg(fichero.name)).text();
        if (defecto != u"ok") throw DatabaseError(DatabaseError::Damaged, defecto.simplified());
    }

    // The engine's errors name the shop's file, also when the fault is the month's.
    void registrar(const std::exception& error) const {
        RegistrarError(donde, QString(error.what()).remove(tienda.path() + u": "));
    }

    void avisar() const { avance(paso, visitas.back().tabla.paso, donde); }

    const Database tienda;
    const Periodo periodo;
    const AvanceHist& avance;
    std::vector<Visita> visitas;
    std::set<QDate> sanos;
    QDate mesDeClientes;  // the newest month of the last table that moved rows
    QString donde;        // table and month at work
    int paso = 0;
    ResultadoHist resultado = ResultadoHist::Hecho;
};

Database abrirTienda() {
    try {
        return AbrirEsperando(Rutas.RutaBaseDatos, EstaEnUso);
    } catch (const DatabaseError& error) {
        RegistrarError("la base de datos", error.description);
        throw;
    }
}

}  // namespace

ResultadoHist TraspasarHist(bool hastaHoy, const AvanceHist& avance) {
    const Periodo periodo{PrimerDiaHistorico,
                          QDate::currentDate().addDays(hastaHoy ? 0 : -Parametros.DiasTotales)};
    const QList<TablaHist> tablas = TablasHist(Parametros.UsarFichasVacuno);
    const int ultimo = tablas.last().paso;
    avance(0, ultimo, {});
    const auto alFinal = qScopeGuard([&] { avance(ultimo, ultimo, {}); });
    return Traspaso(abrirTienda(), tablas, periodo, avance).hacer();
}
