#pragma once
#include <QDate>
#include <QPointer>
#include <QTimer>

#include "core/state/ventana.h"
#include "platform/files/filestamp.h"
#include "platform/forms/window.h"
#include "scale/send/enviar.h"
#include "ui/main/grafico.h"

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
    void closeRequested(CloseReason reason) override;
    void resizeEvent(QResizeEvent* event) override;
    void changeEvent(QEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dropEvent(QDropEvent* event) override;
    void showEvent(QShowEvent* event) override;

  private:
    void bindCommands();
    void giveMenusAccessKeys();
    void follow();  // the state of the link, the cycle and the import
    void lockCommands();
    void lockWindow();
    void rename(Button& button, TextId text);
    void showStatus();
    void showClosing();
    void lookAround();  // what the shop and other programs have left to tell

    void restoreSize();
    void storeSize() const;
    void arrange();
    void arrangeWords();
    void fitStatus(Label& line);
    void paintGround();
    void loadLogo();

    template <class C>
    struct Command {
        const Orden& orden;
        C& control;
    };
    std::vector<Command<Button>> buttons;
    std::vector<Command<QAction>> items;

    QWidget& floor = get<QWidget>("Suelo");
    Label& ground = label("Fondo");
    Label& logo = label("Image1");
    Label& shopName = label("Label2");
    GraficoVentas& gRafico = get<GraficoVentas>("gRafico");
    Label& shopHeading = label("LblTienda");
    Controls<Button> shopButtons = array<Button>("CmdTienda");
    Label& scalesHeading = label("LblComunicaciones");
    Controls<Button> scalesButtons = array<Button>("CmdComunicaciones");
    Button& cycleButton = scalesButtons[3];
    Button& cancelImportButton = scalesButtons[4];
    Label& linkLine = label("LblGA");
    Label& workLine = label("LblKD40");
    Label& totalsHeading = label("LblTotales");
    Controls<Button> totalsButtons = array<Button>("CmdTotales");
    Button& exitButton = button("CmdSalir");
    Controls<QAction> freeCommands = array<QAction>("cmdlibre");

    EstadoVentana::Bloqueo locked = EstadoVentana::Libre;
    QPointer<QWidget> focusBeforeLock;
    QDate chartDay;
    // Over all windows, but without the keyboard: somebody may be typing there.
    QLabel closingNotice{this, Qt::ToolTip | Qt::WindowTransparentForInput};
    QTimer clock, slowClock;
    std::optional<std::pair<FileStamp, Cambios>> asked;  // about changes that wait
    bool changesWait = false;
    QString undone;  // what the shop still has to do
    int statusSize = 13;
};

// Logs who has asked the main window to close.
void AnotarSalida(CloseReason reason);
