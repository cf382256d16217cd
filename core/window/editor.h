#pragma once
#include "core/window/header.h"
#include "platform/forms/window.h"

class ResultLine;

// The base of every window that the user works in: the program's icon and header picture. What a person has
// entered into a record and not stored is asked for before it leaves the screen, except by Esc and where no
// person closes the window.
class Editor : public Window {
    Q_OBJECT
  public:
    explicit Editor(const WindowTable& table, Band band = Band::Full);

    static QStringList unstoredRecords();  // in all open windows

  protected:
    // Whoever stores records says what the boxes hold of the one on show, what the question calls it (as it
    // is stored; empty: it has no number yet), and how it is stored, as by the window's own button.
    virtual QStringList entries() const { return {}; }
    virtual QString recordName() const { return {}; }
    virtual void storeEntries() {}

    void entriesShown();       // call it when the program has shown a record, or stored it
    bool hasUnstored() const;  // a person has changed what was shown
    const QStringList& shownEntries() const { return shown; }

    // Call it before another record is shown, and before a command that reloads the boxes. False: the person
    // goes back to this one, or it was refused.
    bool letsGo() override;

    // For a list in which the record is chosen: it goes back when the one on show isn't let go.
    void onChoice(ComboBox& list, const Handler& handler);
    // When the focus has gone to another control of the window. The button that stores, and those that
    // cancel, see to the boxes themselves.
    void onGoingOn(const Button& store, const std::function<void(QWidget& next)>& handler);

    void heard();  // a person has entered something
    // Work that may fill the lists anew waits for it.
    bool typesIntoList() const;

    // In the ResultLine, or else in the title. A success goes when the person enters something.
    void tellDone(const Caption& what);
    void clearResult();

    void keyPressEvent(QKeyEvent* event) override;

    bool escaping = false;  // Esc drops what was entered

  private:
    void listen();

    const Caption ownTitle;
    ResultLine* const resultLine;
    QStringList shown;
    bool entered = false, toldInTitle = false;
};
