#pragma once
#include <QString>

// The shop's settings, one value for each line of its settings file, with the values that hold without a
// file. core/settings has the table of lines, the reader and the writer.
struct ParametrosTienda {
    bool UsuariosActivos = false;  // users and rights are in force
    int IdiomaActual = 0;   // language of the UI texts: 0, 1000, 2000, 3000 … select the column of the text
    QString NombreEmpresa;  // company name
    bool UsarWeylo = true;  // Weylo scales in use
    bool UsarKD40 = false;  // scales behind the KD40 concentrator in use
    bool UsarFichasVacuno = false;               // beef traceability records in use
    bool UsarGruposConservacion = false;         // conservation groups in use
    QString UsarEtikor = "0";                    // the label-editor switch
    bool WeyloPorEthernet = true;                // link to the Weylo scales by Ethernet
    QString SerieWeylo = "19200,E,8,1,1";        // serial parameters: speed
    QString PuertoTcpIp = "3306";                // TCP port of the scale database
    QString RutaRedKD40 = "z:\\kd40";            // network folder of the concentrator
    bool RecepcionContinua = false;              // the automatic cycle is on
    QString IntervaloRecepcion;                  // period of the automatic cycle, empty when line 12 is off
    bool WeyloTotalesVenta = true;               // collect sale totals of the Weylo scales, network
    bool WeyloTotalesSuper = false;              // the same for supermarket-mode totals
    bool WeyloTotalesEnvasado = false;           // the same for packing totals
    bool WeyloTotalesAutoservicio = false;       // the same for self-service totals
    bool WeyloTotalesVentaLocal = true;          // sale totals, local
    bool WeyloTotalesSuperLocal = false;         // supermarket totals, local
    bool WeyloTotalesEnvasadoLocal = false;      // packing totals, local
    bool WeyloTotalesAutoservicioLocal = false;  // self-service totals, local
    bool WeyloBorrarTotales = true;              // erase the Weylo scales' totals
    bool KD40BorrarTotales =
        false;  // when the scales' totals are erased, also empty the scale database's totals
    bool KD40TotalesVenta = true;          // collect the concentrator's sale totals
    bool KD40TotalesSuper = false;         // supermarket totals
    bool KD40TotalesEnvasado = false;      // packing totals
    bool KD40TotalesAutoservicio = false;  // self-service totals
    bool KD40BorrarTicketDat = false;      // erase the concentrator's ticket file
    bool KD40BorrarEtiDat =
        false;  // when the scales' totals are erased, also empty the scale database's VAT and
    bool VacunoRecibirTotales = false;  // collect beef-record totals
    bool VacunoBorrarTotales = false;   // erase beef-record totals
    int DecimalesMoneda = 0;            // the same value as line 41, which overrides it
    QString SimboloMoneda = "Pta.";     // the same value as line 42, which overrides it
    bool MonedaEuro = true;  // the currency of the communications, the text chosen in the dialog's currency
    bool BackupTrasTotales = false;       // back up the shop database after collecting totals
    QString RutaBackup;                   // folder of the database backups
    QString FamiliaEspecial = "0";        // number of the family whose articles take the special label
    QString EtiquetaEspecial = "0";       // number of that special label
    QString RutaDbTeclas;                 // location of the file DBTECLAS.DBF
    bool Usar20Lineas = true;             // 20 description lines and price tranches per article
    bool KD40EnlaceDirecto = false;       // the concentrator is reached over RS-232
    QString SerieKD40 = "19200,E,8,1,2";  // serial parameters of the concentrator, same form as line 9
    int HoraCierre = 25;                  // hour
    int MinutoCierre = 61;                // minute
    int HoraRecogida = 25;                // hour at which the end of day
    int MinutoRecogida = 61;              // minute of that hour
    QString HostSocket =
        "127.000.000.001";       // host address of the Crandex socket link, as typed in a masked entry box
    int PuertoTcpSocket = 5580;  // TCP port of that link, converted to a 32-bit integer
    int PuertoUdpSocket = 6001;  // UDP port of that link
    bool EnlaceZerbal = false;   // the ASCII file link to the Zerbal shop system is on
    QString FicheroZerbal = "artcon.dat";  // file imported continuously by that link
    bool ZerbalDejarTiquets = true;        // write ticket files as tickets are collected
    bool IconificarBarra = false;   // minimising or double-clicking the main window sends it to the tray
    bool IconificarInicio = false;  // start in the tray
    bool LogArticulos = false;      // log price changes and refused articles
    bool LogSistema = false;        // process trace "logkrw.txt"
    bool PantallasRemotas = false;  // remote screens on
    int PuertoPantallas = 32337;    // port of the remote screens, 32-bit integer
    bool MonedaNoEuro = false;      // carried through unchanged: the writer writes back what the reader read
    int DiasTotales = 0;            // totals older than this many days are archived and purged at start-up
    int DiasBackup = 0;             // database backups older than this many days are deleted at start-up
    int ExportFormatoFecha = 0;     // date format of the configurable exports: 0 "dd/mm/yy", 1 "mm/dd/yy", 2
    int ExportFormatoHora = 0;      // time format of the exports: 0 "hh:mm", 1 "hhmm", 2 "hh-mm"
    QString ExportSignoPositivo = "+";  // sign written before positive amounts
    QString ExportSignoNegativo = "-";  // sign written before negative amounts
    bool ExportValorAbsoluto = false;   // export absolute values
    QString ExportRuta;                 // folder of the export files
    bool ExportSoloDiario = true;       // export the day's data only, not the accumulated
    QString PatronFicheroTiquets;       // name pattern of the ticket files, "BBTTTT" when blank
    bool EnvioDirectoAscii = false;     // send the changes as soon as the shop-system files are collected
    bool VacunoVersionD = false;        // beef records in the version D layout or later
    bool TiquetsFicheroUnico = false;   // all tickets in one file
    QString NombreFicheroUnico;         // name of that single file
    bool ReiniciarNumeracion = true;    // restart the scales' ticket numbering after the totals are erased
    bool UsarJ4J5 = false;              // the concentrator is a J4 or J5 rather than a KD40
    int SeccionesJ4J5 = 0;  // operating mode of the J4/J5 concentrator: 0 "3 Secciones Venta + 1 Envasado",
    bool ChequeoRigido = false;  // strict checking of collected tickets
    bool VersionDClientes =
        false;               // version D scales or later: customers and article shrinkage data are programmed
    int ModemPuerto = 1;     // modem port: list position + 1, 1 to 4 for COM1 to COM4
    int ModemVelocidad = 1;  // modem speed: list position + 1, 1 to 4 for 1200, 2400, 9600 and 19200 baud
    QString ModemTelefono;   // number to dial, at most 50 characters
    bool ModemColgar = true;                   // hang up after each transmission
    bool UsarModem = false;                    // communicate through the modem
    bool UsarPasarela = false;                 // communicate through the remote gateway
    QString HostPasarela = "127.000.000.001";  // gateway host address
    int PuertoPasarela = 32340;                // gateway port, 32-bit integer
    bool AbsorberCambiosPrecio =
        false;  // take the price changes made on the scales into the shop database after each
    bool RechazarPrecioCero = false;        // refuse articles whose price is zero
    bool PedidoEnRecogida = false;          // fetch the scales' orders at every collection
    bool BorrarPedidoRecogida = false;      // erase the orders after each collection
    bool BorrarPedidoFinDia = true;         // erase the orders at the end of day
    bool InventarioEnRecogida = false;      // fetch the inventories at every collection
    bool BorrarInventarioRecogida = false;  // erase the inventories after each collection
    bool BorrarInventarioFinDia = true;     // erase the inventories at the end of day
    bool PedidoFinDia = false;              // fetch the orders at the end of day
    bool InventarioFinDia = false;          // fetch the inventories at the end of day
    bool UsarZemoNet = false;               // the open N-20 scale network is in use
    bool TipoZemoNet = false;               // written, not read back: the reader always sets TipoZemoNet true
    bool UsarOrbelBX = false;               // the ZemoLabel / Orbel BX-DVR network is in use
    int EquipoN20 = 0;                      // number of the scale connected on the N-20 network
    int EquipoOrbelBX = 0;                  // number of the scale connected on the BX-DVR network
    int PuertoN20 = 0;                      // serial port of the N-20 network
    int PuertoOrbelBX = 0;                  // serial port of the BX-DVR network
    bool UsarLQ7 = false;                   // LQ7 scales in use
    int TipoLQ7 = 0;                        // LQ7 variant: 0 STD, 1 CE, 2 ZB, 3 LCD
    int PuertoLQ7 = 0;                      // serial port of the LQ7 scales
    int EstiloInterfaz = 0;                 // 1 = main window as a bar across the top of the screen
    bool ComunicarSoloUna = false;          // talk only to the scale asked for
    bool LQ7PedidoTotales = false;          // fetch orders and inventories when collecting totals
    bool EnvioContinuo = false;             // the automatic cycle also sends the changes
    bool VariasServidoras = false;          // one server scale per counter instead of one for the shop
    bool KD40CuatroLineas = false;          // four description lines on the concentrator's scales
    bool FamiliasFijas = true;              // fixed families
    int Reintentos = 3;                     // communication retries, never below 3
    bool SubseccionesFijas = false;         // fixed subsections
    bool KD40PorTcp = false;                // the concentrator is reached over TCP/IP
    QString IpVektaQN;                      // address of the server scale whose database the program uses
    int PuertoVektaQN = 0;                  // port of that database server, 32-bit integer
    int J4Cod = 0;                          // code option of the J4/J5 concentrator
    bool Lineas2040 = false;                // additional article text lines 20 to 40
    bool Orbel9600 = false;                 // Orbel network at 9600 baud
    bool Orbel19200 = false;                // Orbel network at 19200 baud
    bool OrbelNuevoProtocolo = false;       // the new Orbel protocol
    bool OrbelAlfa = false;                 // alphanumeric Orbel V4 scales
    bool Orbel31R = false;                  // the 31R alphanumeric variant
    bool Orbel47R = false;                  // the 47R alphanumeric variant
    bool VersionL000 = false;               // scale firmware 00L-000 or later
    QString ModemCadena[3];
    QString ComandoLibreNombre[5], ComandoLibreLinea[5];  // the free commands

    // Not in the file.
    double FactorConversion = 1;
    bool PB300Presente = false;
    int PB300Valor1 = 3, PB300Valor2 = 0;
    QString IpBalanzaActual;  // address in use now
    QString ClaveBalanza;     // password of every login to a scale; never logged
};

inline ParametrosTienda Parametros;
