#pragma once
#include "core/state/estado.h"
#include "core/window/editor.h"
#include "core/window/status.h"
#include "platform/forms/fields.h"

// Users, what each may do, and whether they are asked for at all.
class FrmSeguridad : public Editor {
    Q_OBJECT
  public:
    FrmSeguridad();
    void load() override;

  protected:
    void unloading(CloseReason reason) override;

  private:
    QStringList entries() const override;
    QString recordName() const override { return storedName.isEmpty() ? name.text() + ' ' : storedName; }
    void storeEntries() override { save(); }
    bool endsProgram() const;
    void switchUsers();
    void listUsers(const QString& chosen);
    void mark(const QString& listed);
    void chooseUser();
    void showUser();
    Usuario chosenUser() const;  // an empty one for a new user
    void save();
    void remove();
    void tell(TextId outcome);

    CheckBox& usersOn = check("ChkSeguridad");
    Label& firstPasswordNote = label("LblClaveInicial");
    ResultLine& result = get<ResultLine>("LblInfo");
    ListBox& userList = get<ListBox>("LstUsuarios");
    TextBox& name = text("TxtNombre");
    TextBox& password = text("TxtClave");
    TextBox& counter = text("TxtSeccion");
    ListBox& rightList = get<ListBox>("LstDerechos");
    Button& addButton = button("CmdAnadir");
    Button& modifyButton = button("CmdModificar");
    Button& deleteButton = button("CmdBorrar");

    QList<Usuario> users;
    Usuario user;        // in the boxes
    QString storedName;  // of the same; empty: a new user
    Fields fields;
    bool former = false;  // users were on when the window was opened
};
