#pragma once
#include <optional>

#include "automation/plugin/buzon.h"
#include "platform/doors/hook.h"

// Runs the plug-in program with a command and serves its requests; returns when it has ended, at once when
// there is none. Nothing else starts meanwhile. FileError when the mailbox can't be prepared.
void EjecutarPlugin(const QString& orden);

// The same with the command of one of the plug-in's own entries, from 0.
void EjecutarEntradaPlugin(int entrada);

// Made at the first run, and kept.
inline std::optional<FrmHlink> EnlacePlugin;

// Takes the tray icon away, and the main window if told so; gives what brings them back.
inline Hook<std::function<void()>(bool ocultar)> ApartarPrincipal = [](bool) -> std::function<void()> {
    return [] {};
};
