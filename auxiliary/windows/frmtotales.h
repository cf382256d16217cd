/*
 * Holds what the totals window keeps between refreshes: tipo, the filters, ColumnaOrden and
 * porPeriodo form the selection, enMemoria is the work table and filas the rows listed. Members
 * are initialised in the order they are declared, so the control references come before the
 * helpers that use them.
 */
#pragma once
#include <QSet>
#include <QTimer>

#include "auxiliary/windows/cortina.h"
#include "auxiliary/windows/filtros.h"
#include "auxiliary/windows/sumas.h"
#include "core/window/editor.h"
#include "platform/files/filestamp.h"
#include "platform/forms/proportional.h"

// The browser of the grand totals.
class FrmTotales : public Editor {
    Q_OBJECT
  public:
    FrmTotales();
    // Only moves the combo box; its change handler then runs cargarTipo, which does the reading.
    void elegir(TipoTotales tipo) { tipos.setCurrentIndex(int(tipo)); }

  protected:
    void resizeEvent(QResizeEvent*) override;
    void unloading(CloseReason) override;

  private:
    SeleccionTotales seleccion() const;
    bool ModoNGT() const { return tipo == TipoTotales::Ngt; }
    void trasLaCortina(const Handler& trabajo);
    void cargarTipo();
    void leerTotales();
    void RellenarLista();
    void BorrarLista();
    void refrescar();
    void ordenarPor(int columna);
    void ImprimirTotales();
    void pedirNumeroNgt();

    ComboBox& tipos = combo("CmbTipo");
    RowsBox& lista = get<RowsBox>("Lista");
    CheckBox& porPeriodo = check("ChkTotPer");
    CheckBox& redYLocal = check("ChkLocal");
    Button& imprimir = button("Command1");
    Button& numeroNgt = button("Command3");
    Label& sinConsolidar = label("Label4");
    ListasFiltroTotales filtros{*this};
    PieDeSumas pie{*this};
    // Takes lista by reference, so it must stay below it.
    Cortina cortina{get<QWidget>("Cortina"), label("Label2"), lista};
    ProportionalLayout disposicion{*this};

    TipoTotales tipo = TipoTotales::Secciones;
    int ColumnaOrden = 0;
    QTimer lectura;           // as soon as no key waits any more
    // Empty means that the next leerTotales reads, whatever the state of the files.
    QList<FileStamp> leidos;  // the files of which the work table was made
    Database enMemoria;
    // Declared after enMemoria and therefore destroyed before it, the same order that unloading
    // keeps. Null while nothing is listed.
    std::unique_ptr<ListaTotales> filas;
    QString fallo;           // of the totals file
    QSet<QString> avisados;  // those that were told
};
