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
    if (count > 1) application.showOver(QByteArray(arguments[1]).toULongLong());
    doors().log = [](const QString& line) { EscribirLog("ortalin: " + line); };
    Application::installDoors();
    installPrinterDoor();
    return int(ProcesarOrdenAuxiliar());
}
