#pragma once
#include "auxiliary/backup/copias.h"
#include "core/window/editor.h"

// The backups of all shops: make one, look into one, restore shops from it.
class FrmBackup : public Editor {
    Q_OBJECT
  public:
    FrmBackup();
    void load() override;

    // Also while the window is not shown: then what fails is only logged.
    void Realizar_Backup();

  protected:
    void resizeEvent(QResizeEvent*) override;

  private:
    void ListarCopias();
    void marcarCopia(QListWidgetItem& linea);
    void DetalleCopia(const QString& copia);
    void SeleccionarTodas();
    void RestaurarTiendas();
    void trabajar(const Handler& trabajo);
    void anotar(const QString& tienda, const ResultadoTienda& resultado);

    ListBox& copias = get<ListBox>("List1");
    ListBox& tiendas = get<ListBox>("List2");
    ListBox& progreso = get<ListBox>("List3");
    Controls<Button> botones = array<Button>("Command1");

    bool hayCarpeta = false;
    QStringList listadas;  // the names of the copies that are shown
    QStringList motivos;   // of what has failed in this run
};
