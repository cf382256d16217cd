#pragma once
#include <QString>

enum ModeloLQ7 { LQ7Std, LQ7Ce, LQ7Zb, LQ7Lcd };

// The shop's settings, one value for each line of its settings file, with the values that hold without a
// file. core/settings has the table of lines, the reader and the writer.
struct ParametrosTienda {
    bool UsuariosActivos = false;  // users and rights are in force
    int IdiomaActual = 0;          // 0 Spanish, 1000 English, 2000 French, 3000 German ...
    QString NombreEmpresa;         // may have several lines

    // Which scales the shop has.
    bool UsarWeylo = true;
    bool UsarKD40 = false;  // behind the concentrator KD40
    bool UsarZemoNet = false;
    bool UsarOrbelBX = false;
    bool UsarLQ7 = false;
    bool UsarFichasVacuno = false;
    bool UsarGruposConservacion = false;
    QString UsarEtikor = "0";  // label editor; always "0" after a read

    // The server scale, whose database the program uses.
    QString IpVektaQN;              // "127.0.0.1" after a read of a blank line
    int PuertoVektaQN = 0;          // 3306 after a read of a blank line
    QString IpBalanzaActual;        // address in use now; every read copies the configured one
    QString PuertoTcpIp = "3306";   // port in use now
    QString ClaveBalanza;           // password of every login to a scale; never logged, not in the file
    bool VariasServidoras = false;  // one server scale for each counter instead of one for the shop
    int Reintentos = 3;             // never below 3
    bool VersionL000 = false;       // scale software 00L-000 or later

    // The automatic cycle.
    bool RecepcionContinua = false;
    QString IntervaloRecepcion;                  // "30  sec", "5    min"; empty while the cycle is off
    bool EnvioContinuo = false;                  // it also sends the pending changes
    int HoraCierre = 25, MinutoCierre = 61;      // when the program closes itself; 25 and 61: never
    int HoraRecogida = 25, MinutoRecogida = 61;  // when the end of day starts

    // Totals to collect, and what the end of day erases.
    bool WeyloTotalesVenta = true, WeyloTotalesSuper = false;
    bool WeyloTotalesEnvasado = false, WeyloTotalesAutoservicio = false;
    bool WeyloTotalesVentaLocal = true, WeyloTotalesSuperLocal = false;
    bool WeyloTotalesEnvasadoLocal = false, WeyloTotalesAutoservicioLocal = false;
    bool KD40TotalesVenta = true, KD40TotalesSuper = false;
    bool KD40TotalesEnvasado = false, KD40TotalesAutoservicio = false;
    bool VacunoRecibirTotales = false;
    bool WeyloBorrarTotales = true;    // the scales' totals
    bool KD40BorrarTotales = false;    // with them the totals table of the scale's database
    bool KD40BorrarEtiDat = false;     // and its VAT and customer totals
    bool KD40BorrarTicketDat = false;  // the concentrator's ticket file
    bool VacunoBorrarTotales = false;
    bool ReiniciarNumeracion = true;  // ticket numbers begin again after the erase
    bool ChequeoRigido = false;       // strict check of collected tickets

    // Money.
    bool MonedaEuro = true;     // prices in euros, else in the national currency
    bool MonedaNoEuro = false;  // only carried through
    int DecimalesMoneda = 0;    // of the national currency
    QString SimboloMoneda = "Pta.";
    double FactorConversion = 1;  // not in the file

    // Articles.
    QString FamiliaEspecial = "0";   // the articles of this family take the special label
    QString EtiquetaEspecial = "0";  // its number
    bool Usar20Lineas = true;        // 20 description lines and price bands
    bool Lineas2040 = false;         // text lines 20 to 40
    bool RechazarPrecioCero = false;
    bool FamiliasFijas = true;  // always after a read
    bool SubseccionesFijas = false;
    bool VacunoVersionD = false;         // later layout of the beef records
    bool VersionDClientes = false;       // scales of version D: customers and shrinkage are programmed
    bool AbsorberCambiosPrecio = false;  // take price changes made on the scales after each collection

    // Backups and old data.
    bool BackupTrasTotales = false;  // after collecting the totals
    QString RutaBackup;
    int DiasTotales = 0;  // older tickets and totals are archived and purged at the start; 0: never
    int DiasBackup = 0;   // older backups are deleted at the start; 0: never

    // Orders and inventories of the scales.
    bool PedidoEnRecogida = false, PedidoFinDia = false;
    bool BorrarPedidoRecogida = false, BorrarPedidoFinDia = true;
    bool InventarioEnRecogida = false, InventarioFinDia = false;
    bool BorrarInventarioRecogida = false, BorrarInventarioFinDia = true;

    // The file link with the shop's own system.
    bool EnlaceZerbal = false;             // never in server mode
    QString FicheroZerbal = "artcon.dat";  // imported continuously
    bool ZerbalDejarTiquets = true;        // write ticket files as tickets are collected
    bool EnvioDirectoAscii = false;        // send the changes as soon as shop files are imported
    QString PatronFicheroTiquets;          // of ticket file names; "BBTTTT" after a read of a blank line
    bool TiquetsFicheroUnico = false;      // always written as off
    QString NombreFicheroUnico;

    // Exports.
    int ExportFormatoFecha = 0;  // place in the list "dd/mm/yy", "mm/dd/yy", "dd/mm/yyyy", "mm/dd/yyyy",
                                 // "ddmmyy", "mmddyy", "ddmmyyyy", "mmddyyyy", "dd-mm-yy"
    int ExportFormatoHora = 0;   // "hh:mm", "hhmm", "hh-mm", "hh"
    QString ExportSignoPositivo = "+", ExportSignoNegativo = "-";
    bool ExportValorAbsoluto = false;
    QString ExportRuta;            // the work folder unless set
    bool ExportSoloDiario = true;  // one day, else all dates

    // The window.
    bool IconificarBarra = false;                         // minimising sends the main window to the tray
    bool IconificarInicio = false;                        // start in the tray
    int EstiloInterfaz = 0;                               // 1: a bar across the top of the screen
    QString ComandoLibreNombre[5], ComandoLibreLinea[5];  // the free commands

    bool LogArticulos = false;  // price changes and refused articles into the tables `log` and `rechazos`
    bool LogSistema = false;    // lines of the monitor into the log

    // Remote screens, socket link, gateway and modem.
    bool PantallasRemotas = false;
    int PuertoPantallas = 32337;
    QString HostSocket = "127.000.000.001";
    int PuertoTcpSocket = 5580, PuertoUdpSocket = 6001;
    bool UsarPasarela = false;
    QString HostPasarela = "127.000.000.001";
    int PuertoPasarela = 32340;
    bool UsarModem = false;
    int ModemPuerto = 1;     // COM1 to COM4
    int ModemVelocidad = 1;  // 1 to 4: 1200, 2400, 9600, 19200
    QString ModemTelefono;   // at most 50 characters
    QString ModemCadena[3];
    bool ModemColgar = true;

    // Older scale families. Serial parameters are speed, parity, data bits, stop bits and the port's digit.
    bool WeyloPorEthernet = true;  // else RS-232
    QString SerieWeylo = "19200,E,8,1,1", SerieKD40 = "19200,E,8,1,2";
    QString RutaRedKD40 = "z:\\kd40";
    bool KD40EnlaceDirecto = false;  // by RS-232 or TCP/IP, not by the network folder
    bool KD40PorTcp = false;
    bool KD40CuatroLineas = false;
    bool UsarJ4J5 = false;  // the concentrator is a J4 or J5
    int SeccionesJ4J5 = 0;  // 0 to 2: 3, 5 or 7 sale sections and one for packing
    int J4Cod = 0;
    QString RutaDbTeclas;
    bool TipoZemoNet = false;                             // always on after a read
    int EquipoN20 = 0, EquipoOrbelBX = 0;                 // number of the scale that is connected
    int PuertoN20 = 0, PuertoOrbelBX = 0, PuertoLQ7 = 0;  // COM port
    int TipoLQ7 = LQ7Std;
    bool ComunicarSoloUna = false;  // talk only to the scale asked for
    bool LQ7PedidoTotales = false;  // fetch orders and inventories when collecting totals
    bool Orbel9600 = false, Orbel19200 = false, OrbelNuevoProtocolo = false;
    bool OrbelAlfa = false, Orbel31R = false, Orbel47R = false;

    // The device file `pb300.ini`.
    bool PB300Presente = false;
    int PB300Valor1 = 3, PB300Valor2 = 0;
};

extern ParametrosTienda Parametros;
