#pragma once
#include "core/log/log.h"
#include "platform/files/textfile.h"

// For work on files that the program can do without: a failure goes to the log, and the caller goes on.
template <class Trabajo>
void IntentarConFicheros(Trabajo trabajo) {
    try {
        trabajo();
    } catch (const FileError& error) {
        EscribirLog(error.what());
    }
}
