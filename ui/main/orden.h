#pragma once
#include <QString>
#include <vector>

#include "admin/users/permisos.h"
#include "platform/text/caption.h"

// How a command fits in with the others.
struct Trato {
    bool ocupa = false;           // the automatic cycle starts no pass while its window is open
    bool cierra = false;          // the user can start nothing else meanwhile
    bool bloquea = false;         // out of reach while the cycle has the scales
    bool (*visible)() = nullptr;  // null: always; asked at the start and after each change of the settings
    bool (*posible)() = nullptr;  // the same for a command that stays in sight
    bool inmediata = false;       // doesn't wait for the end of a pass
};

// A button or menu item of the main window.
struct Orden {
    const char* nombre = "";  // "": a line between items
    Caption rotulo = {};
    int permiso = Cualquiera;
    void (*hacer)() = nullptr;  // null: a menu, or a command that stays disabled
    Trato trato = {};
    std::vector<Orden> dentro = {};  // of a menu
};

const std::vector<Orden>& MenusPrincipal();
const std::vector<Orden>& BotonesPrincipal();

// Runs a command for the current user, or tells why not.
void Ejecutar(const Orden& orden);
void EjecutarOrden(const QString& nombre);
