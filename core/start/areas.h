#pragma once
#include <QString>
#include <functional>

// What the start, the settings and the end of the program ask of areas that stand above this one. The program
// fills them in; where one is empty, nothing is done.
struct AreasPrograma {
    std::function<void()> CrearUsuariosDefecto;
    // Shows the settings window until it is accepted. Empty where nobody can be asked.
    std::function<void()> PedirParametros;
    // The password of a special account such as "FABRICA"; True when it was right.
    std::function<bool(const QString& cuenta)> PedirClaveEspecial;
    // Enables or disables the main window; what it was before.
    std::function<bool(bool habilitada)> HabilitarPrincipal;
};
inline AreasPrograma Areas;
