#pragma once
#include "core/state/estado.h"
#include "core/window/editor.h"

// Users, what each may do, and whether they are asked for at all.
class FrmSeguridad : public Editor {
    Q_OBJECT
  public:
    FrmSeguridad();
    void load() override;

  protected:
    void captionsRefreshed() override;
    void unloading(CloseReason reason) override;

  private:
    void switchUsers();
    void listUsers(const QString& chosen);
    void showUser();
    Usuario chosenUser() const;   // an empty one for a new user
    Usuario enteredUser() const;  // as it stands in the boxes
    void save(const QString& formerName);
    void remove();

    QList<Usuario> users;
    bool former = false;  // users were on when the window was opened
};
