#pragma once
#include <functional>

#include "core/shop/tienda.h"
#include "platform/data/database.h"
#include "scale/send/tablabalanza.h"

// SQL: the send flag in this column says that the row waits. It is none of those from `desde` to `hasta`.
inline QString porEnviar(const char* marca, const char* desde = Enviado, const char* hasta = Enviado) {
    static_assert(Rechazado[0] + 1 == Enviado[0] && Enviado[0] + 1 == Intentado[0],
                  "nothing lies between them");
    return u"(%1 is null or %1<'%2' or %1>'%3')"_qs.arg(marca, desde, hasta);  // as an index can serve it
}

// What the scales get from the shop, and the table in which it waits.
enum class Dato { Articulos, Teclas, Clientes, Vendedores, Secciones, Familias, Iva, Textos, Barras, Fichas };
struct TablaEnvio {
    Dato dato;
    const char* nombre;
    const char* marca;           // column with the send flag
    const char* llaman;          // SQL: the rows that call for a send as long as they wait
    const char* suyas = llaman;  // SQL: the rows that go with its step of the send
};
const TablaEnvio& tablaEnvio(Dato dato);

// The rows of a shop table that a send has to write: all, or only those not marked as sent. While the send
// runs, these rows have a send flag of their own. If somebody changes such a row meanwhile, he sets its flag
// to another value, and so the row waits for the next send. So does every row that did not arrive, however
// the send ends; it gets the flag `Intentado`.
class FilasEnCamino {
  public:
    FilasEnCamino(const Database& tienda, Dato dato, bool soloCambios);
    ~FilasEnCamino();
    FilasEnCamino(const FilasEnCamino&) = delete;

    int cuantas() const { return total; }
    void enviadas(const Values& filas) const;  // row ids
    // For a table that every send writes as a whole: all have arrived, unless the scale has refused something
    // since the beginning.
    void enviadas() const;
    void aplazar(const Value& fila) const;  // it waits for the next send

    // An SQL condition for the rows that are still to be sent.
    QString esperan(const QString& alias = {}) const;

    // How the rows of one scale table are sent.
    struct Envio {
        QString consulta;    // the rows that wait, by code from "?" on; their row id is the column `fila`
        const char* codigo;  // the shop's column for it
        const char* nombre;  // of such a row in the log, before its code
        const char* tabla;   // of the scale
        const char* clave;   // its column for the code
        // What the scale is to hold of a row; nothing: it needs none.
        std::function<std::optional<FilaEnvio>(Recordset& fila, const TablaBalanza& balanza)> componer;
        std::function<void(const Value& codigo)> rechazada = [](const Value&) {};  // told of such a row
    };
    // Writes the rows in groups, marks each group as sent when it has arrived, and lets events run in
    // between. A row that the scale refuses waits for the next send. False: it was stopped.
    bool enviar(const Envio& envio) const;

  private:
    qint64 enviarGrupo(const Envio& envio, Recordset& filas) const;

    const Database tienda;
    const TablaEnvio& tabla;
    int total = 0;
    const int rechazos;  // before
};
