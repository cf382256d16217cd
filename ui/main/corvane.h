#pragma once
#include <QDate>
#include <QTimer>

#include "platform/forms/window.h"

class GraficoVentas;
struct Orden;

// The main window. Its commands stand in tabla.cpp, its places in disposicion.cpp.
class frmCorvane : public Window {
    Q_OBJECT
  public:
    frmCorvane();
    void load() override;

    void Activar_Menues();    // shows what the settings allow
    void RefrescarGrafico();  // today's sales

  protected:
    void captionsRefreshed() override;
    void closeRequested(CloseReason reason) override;
    void resizeEvent(QResizeEvent* event) override;
    void changeEvent(QEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void showEvent(QShowEvent* event) override;

  private:
    void connectCommands();
    void follow();  // the state of the link, the cycle and the import
    void lockCommands();
    void rename(const char* button, int text);
    void showStatus();

    void restoreSize();
    void storeSize() const;
    void arrange();
    void arrangeWords();
    void fitStatus(const char* label);
    void paintGround();
    void loadLogo();

    GraficoVentas* gRafico = nullptr;
    QDate chartDay;
    QTimer clock;
    int statusSize = 13;
};
