#pragma once
#include <QVariant>
#include <optional>

#include "importcontrol/state/state.h"

// The import control: takes the fixed-width files of the shop's own system into the shop database. Its host,
// the main program, fills `Ajustes`, calls a method, and reads `Exito` until it is no longer ImportEnCurso.
//
// An instance sets the one state back to its first values, and closes the windows at its end.
class ControlImportQN {
  public:
    // An instance `Aparte` is for a run without a user: it leaves the windows and their state as they are.
    enum Modo { ConVentanas, Aparte };
    explicit ControlImportQN(Modo modo = ConVentanas);  // refused under a run
    ~ControlImportQN();
    ControlImportQN(const ControlImportQN&) = delete;

    AjustesImport& Ajustes = EstadoImport.Ajustes;
    void Idioma(int idioma);  // one that it lacks: English

    ExitoImport Exito() const;  // while a run is expected it waits 200 ms, with events
    const ResultadoImport& Resultado() const { return EstadoImport.Resultado; }
    QString Porcentaje() const;
    static QString version() { return "1.0.1"; }

    void configurar();  // the layout editor
    void importar();    // opens the dialog and returns
    void ImportarFichaVacuno();
    void ImportarTramos();
    void Importar_Background(const QString& MiFichero, const OrdenImport& orden = {});  // returns at its end
    void DarPorTerminado();  // the dialog stays to be read, and starts nothing more
    static void CancelarImportacion();
    static void UserControl_Terminate();

    // Any member by its number or its name; a property that is written takes the argument.
    // std::invalid_argument for one that there isn't.
    QVariant Invocar(int numero, const QVariant& argumento = {});
    QVariant Invocar(const QString& nombre, const QVariant& argumento = {});

  private:
    std::optional<EstadoControlImport> ofTheWindows;
};
