/*
 * Carries out one order left by the main program and ends with its Salida as the exit status.
 */
#include <QThread>

#include "auxiliary/windows/ordenes.h"
#include "core/log/log.h"
#include "core/window/header.h"
#include "platform/doors/doors.h"
#include "platform/forms/application.h"
#include "platform/print/printerdialog.h"

int main(int count, char** arguments) {
    QThread::msleep(3000);  // whoever starts it has this long to finish the request
    Application application(count, arguments);
    Application::setWindowIcon(programIcon());
    // The first argument may be missing; value(1) then gives an empty text.
    application.showOver(Application::arguments().value(1));
    doors().log = [](const QString& line) { EscribirLog("ortalin: " + line); };
    Application::installDoors();
    installPrinterDoor();
    return int(ProcesarOrdenAuxiliar());
}
