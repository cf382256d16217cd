#pragma once
#include <QProgressBar>
#include <QTimer>

#include "core/window/editor.h"
#include "platform/forms/rowsbox.h"

// The user names a file and watches its import. The run is a service: this window starts it, shows what it
// tells and cancels it.
class frmimportar : public Editor {
    Q_OBJECT
  public:
    frmimportar();
    void load() override;  // with `Fichero` set it imports that file, and returns at the end

    void follow();         // shows the run as it stands
    void closeAfterRun();  // at once when there is none

  protected:
    void closeRequested(CloseReason) override;  // cancels

  private:
    void importNamed();
    void importAsked();
    bool awaitTurn();
    void offer(bool imports);

    Label& help = label("LblAyuda");
    QWidget& choices = get<QWidget>("Ficheros");
    Controls<Button> layouts = array<Button>("Command1");
    ListBox& layoutNames = get<ListBox>("File1");
    TextBox& fileBox = text("txtfichero");
    Button& importButton = button("cmdimportar");
    QProgressBar& bar = get<QProgressBar>("BarraProgreso");
    Label& lineCount = label("LblProgreso");
    RowsBox& results = get<RowsBox>("Lista");

    const QString helpText = help.text();  // while nothing runs
    QTimer Timer1;
    bool closing = false;
};
