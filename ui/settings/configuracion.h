#pragma once
#include <QShortcut>
#include <QStackedWidget>

#include "core/window/editor.h"
#include "ui/settings/concentrator.h"
#include "ui/settings/dependents.h"
#include "ui/settings/markers.h"
#include "ui/settings/systems.h"
#include "ui/settings/versions.h"

// The settings window. It works on a copy of `Parametros`, and what its boxes say counts when it is accepted.
// Only the language holds at once; cancelling brings the old one back.
class FrmConfiguracion2 : public Editor {
    Q_OBJECT
  public:
    FrmConfiguracion2();
    void load() override;

  protected:
    void closeRequested(CloseReason reason) override;

  private:
    void readStored();
    void MuestraIdiomas();
    void AjustarModoServidor();
    void AjustarModoMultitienda();
    void showCurrency();
    void offerAcceptKey();

    void speak(int language);
    void chooseCurrency();
    void chooseFolder(TextBox& box);
    void chooseProgram(TextBox& box);
    void accept();
    void reveal(QWidget& field);

    ListBox& categories = get<ListBox>("Lista");
    QStackedWidget& pages = get<QStackedWidget>("Tabla");
    Controls<Button> languages = array<Button>("Image1");
    ComboBox& currency = combo("CmbMoneda");
    CheckBox& masterLink = check("ChkMaestro");
    Button& acceptButton = button("CmdAceptar");
    QShortcut& acceptKey = *new QShortcut(Qt::ALT | Qt::Key_A, this);  // in every language
    Button& cancelButton = button("CmdCancelar");
    QHash<Rechazo::Campo, QWidget*> refusable;

    settings::Draft draft;
    settings::Markers markers{*this};
    settings::Dependents dependents{*this};
    settings::Systems systems{*this};
    settings::Concentrator concentrator{*this};
    settings::Versions versions{*this};
};

// The first run of a shop: the only way out of the window is to accept it.
bool PedirParametros();
