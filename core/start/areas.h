#pragma once
#include <QDate>
#include <QString>
#include <functional>

// What the start, the settings and the end of the program ask of areas that stand above this one. Each area
// fills in its own; where one is empty, nothing is done.
struct AreasPrograma {
    // Users and rights.
    std::function<void()> CrearUsuariosDefecto;
    std::function<bool()> PedirLogin;
    // The password of a special account such as "FABRICA"; True when it was right.
    std::function<bool(const QString& cuenta)> PedirClaveEspecial;

    // Old data.
    std::function<void(QDate desde, QDate hasta)> BorrarTotales;
    std::function<void(int dias)> Borrar_Copias;
    std::function<void()> ExportarFinDeDia;  // the templates of end_day.ini, and their uploads
    // The totals file; day "mm/dd/yy", empty for today. True when a converter has taken it.
    std::function<bool(bool purga, const QString& dia, const QString& seleccion)> EscribirTotalesDat;

    // Work without a user.
    std::function<void()> EscribirComandosDefecto;
    std::function<void()> Check_Multi;
    std::function<void()> ProcesarLineaComandos;
    // While a job runs: what it leaves when the program has to end in the middle of it.
    std::function<void()> TrabajoInterrumpido;
    std::function<QString(const QString& accion)> RealizaAccion;
    std::function<void(int tienda)> TransferShop;
    std::function<void()> STOPALL;  // tells a linked plug-in program to end

    // Windows. The settings window is empty where nobody can be asked; it returns when it was accepted.
    std::function<void()> PedirParametros;
    std::function<void(bool visible)> AvisarBaseNueva;
    std::function<void()> GuardarPrimerMostrador;  // the counter given there, once a database exists
    std::function<void()> MostrarPrincipal;        // in the tray when the settings say so
    std::function<void()> RefrescarGrafico;        // today's sales chart, when the data has changed
    std::function<void()> IniciarCiclo;            // locks what must not run beside the automatic cycle
    // Enables or disables the main window; what it was before.
    std::function<bool(bool habilitada)> HabilitarPrincipal;
};
inline AreasPrograma Areas;
