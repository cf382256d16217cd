#pragma once
#include <QString>
#include <QStringList>

// What the file link with the shop's system is doing.
enum FaseImportacion { SinImportacion, Importando, EnviandoImportado };

// What the program is doing. One set for the process; a test begins with a fresh one (Estado = {}).
struct EstadoPrograma {
    bool SistemaLibre = false;   // no command or job runs; SistemaOcupado sets it
    bool CicloDetenido = false;  // the user has stopped the automatic cycle
    bool CicloEnCurso = false;   // a pass, or other work of the cycle
    int ContadorCiclo = 0;       // ticks since the last pass
    bool PasadaEnCurso = false;
    bool PasadaDetenida() const { return PasadaEnCurso && CicloDetenido; }
    bool MonitorOculto = false;
    bool FinDeDiaPendiente = false;
    bool CierrePendiente = false;
    bool ComandoEnCurso = false;                     // a configured command of the command line runs
    bool TrabajoSinTerminar = false;                 // whoever gave the command line still waits for its job
    int ResultadoEnvio = 0, ResultadoRecepcion = 0;  // 0 none, 1 done, 2 failed
    FaseImportacion EstadoImportacion = SinImportacion;
    bool PluginEnCurso = false;
    bool AutoPluginEnCurso = false;
    bool ModoMultitienda = false;
    int NumeroTienda = 0;  // 999: transfer to all shops
    QString NombreTienda;
    int GrupoActual = 0;
    QString CodigoAccion = "00";
    bool FinTrabajoMulti = false;
    int MarcaFinTbal = 0;       // written by the export templates "fin_tbal"
    bool ModoServidor = false;  // the server-mode program lies beside this one
    QString TextoVersion;
    QStringList LineaComandos;  // the arguments of this run

    // The link to the scales.
    int ErrorComunicacion = 0;         // 1: an error, or a stop by anyone; runs test it between steps
    bool DetenerComunicacion = false;  // the user has pressed "Detener"
    int EstadoEnlace = 1000;           // 0 linked, 1000 not
    QString VersionBalanza;
    int VersionMayor = 0, VersionMenor = 0;
    bool BalanzaDesde(int mayor, int menor) const {
        return VersionMayor > mayor || (VersionMayor == mayor && VersionMenor >= menor);
    }
    bool BorrarAntesDeSubir = false;

    bool FtpConectado = false;  // to the shop's own account
};
extern EstadoPrograma Estado;

// Hold one of these while a command runs. The constructor waits until the automatic cycle's present work is
// over, and the cycle begins no other while one exists. Commands may run inside each other; SistemaLibre is
// True again when the outermost has ended.
class SistemaOcupado {
  public:
    // VentanaAbierta is for a window that is merely open: it holds back the passes of the cycle. Trabajo also
    // holds back the end of day and the closing of the program.
    enum Motivo { Trabajo, VentanaAbierta };
    explicit SistemaOcupado(Motivo motivo = Trabajo);
    ~SistemaOcupado();
    SistemaOcupado(const SistemaOcupado&) = delete;

    static bool Trabajando();

  private:
    const Motivo motivo;
};

// Hold one of these while a command does nothing but wait for the user, as for a window that he has to close.
// Every SistemaOcupado then counts as an open window, so that the end of day doesn't wait for him.
class EsperaAlUsuario {
  public:
    EsperaAlUsuario();
    ~EsperaAlUsuario();
    EsperaAlUsuario(const EsperaAlUsuario&) = delete;

  private:
    int trabajos;
};

// Returns when the pass or the end of day that runs beside the caller is over.
void EsperarAlCiclo();

// The paths of this run, without a final separator.
struct RutasPrograma {
    QString RutaTrabajo;     // folder of the program: marker files, log, etc, asorden
    QString RutaBaseDatos;   // the shop database in use; empty: none
    QString RutaParametros;  // its settings file
    bool EnlaceMaj = false;  // exchange folder of the retail chain
    QString RutaMaj;
    bool ConEnlaceMaj() const { return EnlaceMaj && !RutaMaj.isEmpty(); }
};
extern RutasPrograma Rutas;

// Switched once at the start by files beside the program. app/start has the table of file names.
struct MarcasPrograma {
    bool ModoPirvel = false, ModoUpper = false, ModoUpperJpg = false, NoImportarFamilias = false;
    bool VerMonitorArticulos = false, ModoSilvor = false, TiqueUnico = false, ModoQuenfor = false;
    bool ModoLinux = false, SinLog = false, SoloTotalesSeccion = false, AsignacionFamilias = false;
    bool AcumulaAutoservicio = false, AcumulaEnvasado = false, EnlaceCorvane = false, EnlaceDervaline = false;
    bool ExportaVuna = false, ExportaFinTbal = false;
};
extern MarcasPrograma Marcas;

struct Usuario {
    QString Nombre;
    QString Clave;  // only while it is checked
    unsigned char Derechos[5] = {};
    int SeccionUsuario = 0;  // counter that the user is bound to, 0 none
};
extern Usuario UsuarioActual;
