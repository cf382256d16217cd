#pragma once
#include "core/window/editor.h"

// Lets the user pick a folder: drives above, below them the open folder with its way down and its
// sub-folders. The marked one is taken.
class FrmSelectFolder : public Editor {
    Q_OBJECT
  public:
    FrmSelectFolder();
    void load() override;

    QString SelectedPath;  // empty after a cancel

  protected:
    void closeRequested(CloseReason reason) override;

  private:
    void listDrives();
    void openFolder(const QString& folder);
    void changeDrive();
    void accept();

    ComboBox& driveList = combo("Drive1");
    ListBox& folderList = get<ListBox>("Dir1");
    Button& acceptButton = button("Command1", 0);
};

// The picker as its callers use it. Each Show() begins where the last choice was made.
class ClassPath {
  public:
    ClassPath();
    ~ClassPath();
    void Show(QWidget* owner);
    QString Path() const { return window.SelectedPath; }

  private:
    FrmSelectFolder& window;
};
