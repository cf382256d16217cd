#pragma once
#include <QTreeWidget>

#include "ui/tickets/ventana.h"

// The archived months: their tickets, their totals, their way back into the shop. Below them the scale's
// tickets of some days are offered for collection again.
class fechaHistorico : public VentanaConsulta {
    Q_OBJECT
  public:
    fechaHistorico();
    void load() override;

  private:
    void conMes(Button& boton, void (fechaHistorico::*accion)(const QString& fichero));
    void verTiquets(const QString& fichero);
    void verInforme(const QString& fichero);
    void restaurar(const QString& fichero);
    void marcar();

    QTreeWidget& tvwBck = get<QTreeWidget>("tvwBck");
    ListBox& flbBck = get<ListBox>("flbBck");  // the file of each month of the tree
    TextBox& TxtName = text("TxtName");
    TextBox& TxtNum = text("TxtNum");
    TextBox& MFI = text("MFI");
    TextBox& MFF = text("MFF");
};

// Over the main window, until it is closed; without a history folder only a message.
void MostrarHistorico();
