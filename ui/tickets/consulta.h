#pragma once
#include <QTimer>

#include "platform/doors/doors.h"
#include "platform/files/filestamp.h"
#include "platform/forms/proportional.h"
#include "platform/forms/rowsbox.h"
#include "reports/query/consulta.h"
#include "ui/tickets/filtros.h"
#include "ui/tickets/ventana.h"

// The stored tickets of the shop, or of the month that the history has opened, with their lines and reports.
class FrmConsultaTiquets : public VentanaConsulta {
    Q_OBJECT
  public:
    FrmConsultaTiquets();
    void load() override;

  protected:
    void unloading(CloseReason) override;
    void resizeEvent(QResizeEvent*) override { disposicion.adjust(); }

  private:
    void elegido(int lista);
    void consultar();
    void ponerAlDia();
    void ordenarPor(int columna);
    void mostrarLineas();
    void quedarEn(int fila);
    bool imprimir(void (*informe)(const ListaTiquets&, const PrinterChoice&));
    void escribirFichero();
    void exportar();

    RowsBox& Lista = get<RowsBox>("Lista");
    RowsBox& Detalle = get<RowsBox>("Detalle");
    ListasFiltro filtros{array<ComboBox>("CmbFiltro")};
    ProportionalLayout disposicion{*this};
    QTimer lectura;  // as soon as no key waits any more
    ListaTiquets listados;
    std::optional<FileStamp> leida;                 // the file, as it was when they were read
    static inline int OrdenLista = PorDiaYFactura;  // outlasts the window
};
