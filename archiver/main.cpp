/*
 * Runs one archiving order and returns its ResultadoHist as the exit code. With a display the
 * progress goes to a window; without one the order runs with a callback that does nothing.
 */
#include <cstdio>

#include "archiver/frmproc.h"
#include "archiver/orden.h"
#include "core/handoff/peticion.h"
#include "core/window/header.h"
#include "platform/doors/doors.h"
#include "platform/forms/application.h"

int main(int count, char** arguments) {
    Application application(count, arguments);
    doors().log = [](const QString& line) { std::fprintf(stderr, "dupliva: %s\n", qUtf8Printable(line)); };
    if (!Application::someoneIsThere()) return int(ProcesarOrdenHistorico());

    Application::setWindowIcon(programIcon());
    Application::installDoors();
    // A display doesn't prove that somebody sits at it: the caller says so with the argument
    // SinNadie, and the scope then holds for the whole order.
    const bool unattended = Application::arguments().contains(SinNadie);
    const AttendanceScope scope(unattended ? Attendance::Nobody : Attendance::Person);
    frmProc window;
    return int(ProcesarOrdenHistorico(
        [&](int step, int last, const QString& atWork) { window.tell(step, last, atWork); }));
}
