#pragma once
#include <QString>

#include "platform/doors/doors.h"
#include "platform/text/failure.h"

// An error with which a program can't go on: the shop's file can't be opened, the settings are damaged. It is
// no DatabaseError, so a service that can do without a row or a file lets it pass. Whoever does catch it
// decides: the main program ends by TerminarPorError(), a step that can be tried again fails, a companion
// program tells it.
class FatalError : public Failure {
  public:
    enum class Exit {
        AtOnce,   // the markers of the run stay
        Quick,    // FinalizarPrograma() without compacting
        InOrder,  // all of FinalizarPrograma()
    };
    struct Ending {
        Exit exit = Exit::AtOnce;
        bool shown = true;  // else the text is for the log alone
        Icon icon = Icon::Critical;
        bool announced = false;  // whoever does end the program adds to the text that it will close
    };

    explicit FatalError(const QString& text) : FatalError(text, Ending{}) {}
    FatalError(const QString& text, Ending ending) : Failure(text), ending(ending) {}

    const Ending ending;
};
