#pragma once
#include <QStringList>
#include <optional>

#include "platform/doors/hook.h"
#include "platform/files/filestamp.h"

// What a run without a user may be told beside the name of its file.
struct OrdenImport {
    QString NombreComun;               // of a shop's own version: the name that chooses format and layout
    QString CopiaDe;                   // the file was copied from there, and its writer may still be at work
    Hook<bool()> Detener = answersNo;  // asked between lines
};

// What the host tells the control before it calls a method.
struct AjustesImport {
    QString PathBase;  // the shop database
    QString PathFile;  // folder of the data files
    QString PathKRW;   // folder of the trace and of `etc` with the layouts
    QString Fichero;
    int Idioma = 1000;  // 0 Spanish, 1000 English, 2000 Portuguese
    bool MuestraMensajes = true, MostrarFormulario = true;
    bool ActivarLog = false;  // more trace, and rows in `log` and `rechazos`
    bool Euros = false;
    bool RechazarPrecioCero = false;
    bool No_modWGH = false;               // stored articles keep their sale type
    int activarJ4COD = 0;                 // the concentrator's limits: one counter, PLU up to 6999
    QString FamVacuno, EtiquetaEspecial;  // articles of this family take this label

    // Only kept.
    double FactorEuro = 166.386;
    int NumeroDecimales = 0;
    bool FamFijas = false, SubFijas = false;
};

// The values of `Exito`.
enum ExitoImport {
    ImportHecha = 0,
    ImportDetenida = 1,  // cancelled between two lines
    ImportCerrada = 2,   // the dialog was closed without a run
    ImportEnCurso = 4,   // or expected
    ImportSinFormato = 10,
    ImportSinFichero = 11,
    ImportFallida = 12,
    ImportDatosErroneos = 18,
};

// How a run ended. After every status the lines before its end stay stored.
struct ResultadoImport {
    ExitoImport Exito = ImportEnCurso;
    QString Motivo;             // of a failure: file, line and cause
    int Linea = 0;              // of the data file, at which it ended; 0: before the first
    int Rechazadas = 0;         // lines
    bool Cortado = false;       // the file ends in the middle of a line: it may still be arriving
    bool HabiaFichero = false;  // false: nothing failed but that there was nothing to read
    QString Leido;              // name of the data file; with `olmera.txt` not the one that was asked for
    std::optional<FileStamp> AlLeer;  // that file, when it was read

    bool HaLeido(const QString& fichero) const { return Leido.compare(fichero, Qt::CaseInsensitive) == 0; }
    // Whether that file has done its work and may go.
    bool Tomado(const QString& fichero) const { return Exito == ImportHecha && HaLeido(fichero); }
};

// What the dialog shows of a run.
struct ProgresoImport {
    QString Texto;   // "Línea : 15"; empty: there is none to show
    int Avance = 0;  // percent
    QStringList Lista;
    QString Ayuda;
};

// One for the process: all instances of the control, its runs and its windows see the same.
struct EstadoControlImport {
    AjustesImport Ajustes;
    ResultadoImport Resultado;
    ProgresoImport Progreso;
    bool EnCurso = false;
    bool Cancelar = false;
    bool Terminado = false;  // the host has taken the result, and would never learn of another run
    bool Aparte = false;     // this is the state of a run beside the windows; theirs comes back after it
};
extern EstadoControlImport EstadoImport;

// The control's windows, where the program has any.
struct VentanasControlImport {
    Hook<void(bool mostrar)> AbrirDialogo = doesNothing;
    Hook<void()> MostrarProgreso = doesNothing;
    Hook<void()> CerrarDialogo = doesNothing;  // under a run: as soon as that has returned
    Hook<void()> EditarFormato = doesNothing;  // returns when the editor is closed
    Hook<void()> CerrarEditor = doesNothing;
};
extern VentanasControlImport VentanasImport;
