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
    // Whoever stores records says what the boxes hold of the one on show, what the question calls it (empty:
    // it can't be stored; blank: by the window's title), how it is stored, as by the window's own button, and
    // how the boxes get back what they held before.
    virtual QStringList entries() const { return {}; }
    virtual QString recordName() const { return {}; }
    virtual void storeEntries() {}
    virtual void dropEntries() {}

    // Where the record is named by a number or word in a box: which box, what is given there, whether the
    // record on show is a stored one, whether the given one is, and how that comes on show. What is unstored
    // then are the data of a new record, which go along.
    virtual ComboBox* keyBox() { return nullptr; }
    virtual QString givenKey();
    virtual bool isStored() const { return false; }
    virtual bool givenIsStored() { return false; }
    virtual void showGiven(ComboBox& /*key*/) {}

    void entriesShown();       // call it when the program has shown a record, or stored it
    bool hasUnstored() const;  // a person has changed what was shown
    const QStringList& shownEntries() const { return entriesAsShown; }

    // Call it before another record is shown, and before a command that reloads the boxes. False: the person
    // goes back to this one, or it was refused.
    bool letsGo() override;
    // From the key to the record that it names. It does so by itself when the focus goes on.
    bool goOn();
    void goesOnFromKey(const Button& store);
    // For the button that stores: a new record takes the key under which it is to be stored. False: the key
    // was typed over another record than the one that it names.
    bool takesKey();
    static void setQuietly(ComboBox& box, const QString& text);  // without its handlers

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

  private:
    void listen();
    bool settles();
    void keyShown();

    const Caption ownTitle;
    ResultLine* const resultLine;
    QStringList entriesAsShown;
    QString shownKey, shownKeyText;  // under which they were shown, and as it stood in its box
    bool entered = false, goingOn = false, toldInTitle = false;
    bool escaping = false;  // Esc drops what was entered
};
