#include "core/settings/lineas.h"

#include <algorithm>

#include "core/state/estado.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

using P = ParametrosTienda;
using enum Lectura;
using Escritura::Comillas, Escritura::ComillasSinCero, Escritura::Desnuda, Escritura::Fija, Escritura::Hora,
    Escritura::Marca, Escritura::Minuto, Escritura::Posicion;

template <auto member>
Celda de(P& valores) {
    return &(valores.*member);
}
template <auto member, int index>
Celda de(P& valores) {
    return &(valores.*member)[index];
}
Celda ModoServidor(P&) { return &Estado.ModoServidor; }

constexpr LineaParametros lineas[] = {
    {"Idioma ", Desnuda, No, de<&P::IdiomaActual>},
    {"Nombre de la Empresa", Comillas, Texto, de<&P::NombreEmpresa>},
    {"Utilizar Weylo", Desnuda, Logica, de<&P::UsarWeylo>},
    {"Utilizar Concentrador KD-40", Desnuda, Logica, de<&P::UsarKD40>},
    {"Utilizar Fichas de Vacuno", Desnuda, Logica, de<&P::UsarFichasVacuno>},
    {"Utilizar Grupos de Conservacion", Desnuda, Logica, de<&P::UsarGruposConservacion>},
    {"Utilizar Etikor", Fija, No, nullptr, "0"},
    {"Ethernet(#TRUE#) o RS-232(#FALSE#)", Marca, Verdadero, de<&P::WeyloPorEthernet>},
    {"Parametros del Puerto Serie RS-232 Weylo", Comillas, Texto, de<&P::SerieWeylo>},
    {"Puerto TCP/IP", ComillasSinCero, No, de<&P::PuertoVektaQN>},
    {"Ruta de Red del Concentrador KD-40", Comillas, Texto, de<&P::RutaRedKD40>},
    {"Recepción contínua de Tiquets", Desnuda, Logica, de<&P::RecepcionContinua>},
    {"Intervalo de Recepción de Tiquets", Comillas, Texto, de<&P::IntervaloRecepcion>},
    {"Weylo:Recibir Totales Venta", Desnuda, Logica, de<&P::WeyloTotalesVenta>},
    {"Weylo:Recibir Totales Super", Desnuda, Logica, de<&P::WeyloTotalesSuper>},
    {"Weylo:Recibir Totales Envasado", Desnuda, Logica, de<&P::WeyloTotalesEnvasado>},
    {"Weylo:Recibir Totales Autoservicio", Desnuda, Logica, de<&P::WeyloTotalesAutoservicio>},
    {"Weylo:Recibir Totales Venta Local", Desnuda, Logica, de<&P::WeyloTotalesVentaLocal>},
    {"Weylo:Recibir Totales Super Local", Desnuda, Logica, de<&P::WeyloTotalesSuperLocal>},
    {"Weylo:Recibir Totales Envasado Local", Desnuda, Logica, de<&P::WeyloTotalesEnvasadoLocal>},
    {"Weylo:Recibir Totales Autoservicio Local", Desnuda, Logica, de<&P::WeyloTotalesAutoservicioLocal>},
    {"Weylo:Borrar Totales", Desnuda, Logica, de<&P::WeyloBorrarTotales>},
    {"KD40:Borrar Totales", Desnuda, Logica, de<&P::KD40BorrarTotales>},
    {"KD40:Recibir Totales Venta", Desnuda, Logica, de<&P::KD40TotalesVenta>},
    {"KD40:Recibir Totales Super", Desnuda, Logica, de<&P::KD40TotalesSuper>},
    {"KD40:Recibir Totales Envasado", Desnuda, Logica, de<&P::KD40TotalesEnvasado>},
    {"KD40:Recibir Totales Autoservicio", Desnuda, Logica, de<&P::KD40TotalesAutoservicio>},
    {"KD40:Borrar Ticket.dat", Desnuda, Logica, de<&P::KD40BorrarTicketDat>},
    {"KD40:Borrar Eti.dat", Desnuda, Logica, de<&P::KD40BorrarEtiDat>},
    {"Recibir Totales de Fichas de Vacuno", Desnuda, Logica, de<&P::VacunoRecibirTotales>},
    {"Borrar Totales de Fichas de Vacuno", Desnuda, Logica, de<&P::VacunoBorrarTotales>},
    {"Decimales de la Moneda", Comillas, No, de<&P::DecimalesMoneda>},
    {"Símbolo de Moneda Nacional", Comillas, No, de<&P::SimboloMoneda>},
    {"Reservado", Fija, No, nullptr, "0"},
    {"Moneda a Utilizar (Nacional/Euro)", Escritura::Euro, Lectura::Euro, de<&P::MonedaEuro>},
    {"Realizar Backup de la Base", Desnuda, SoloUno, de<&P::BackupTrasTotales>},
    {"Ruta de Backup", Comillas, Texto, de<&P::RutaBackup>},
    {"Familia Especial", Comillas, Texto, de<&P::FamiliaEspecial>},
    {"Etiqueta Especial", Comillas, Texto, de<&P::EtiquetaEspecial>},
    {"Ubicación de DBTECLAS.DBF", Comillas, Texto, de<&P::RutaDbTeclas>},
    {"Nro. de Decimales moneda nacional", Comillas, Inicial, de<&P::DecimalesMoneda>, "0"},
    {"Símbolo de la moneda Nacional", Comillas, Texto, de<&P::SimboloMoneda>},
    {"Usar 20 líneas de Descriptivo", Desnuda, SoloUno, de<&P::Usar20Lineas>},
    {"Reservado", Fija, No, nullptr, "\"0\""},
    {"Comunicación Rs232 con KD40", Marca, Logica, de<&P::KD40EnlaceDirecto>, "0"},
    {"Parametros del Puerto Serie RS-232 KD40", Comillas, Texto, de<&P::SerieKD40>, "19200,E,8,1,2"},
    {"Reservado", Fija, No, nullptr, "#TRUE#"},
    {"Hora de Cierre", Hora, Entero16, de<&P::HoraCierre>, "25"},
    {"Minuto de Cierre", Minuto, Entero16, de<&P::MinutoCierre>, "0"},
    {"Hora de Recogida", Hora, Entero16, de<&P::HoraRecogida>, "25"},
    {"Minuto de Recogida", Minuto, Entero16, de<&P::MinutoRecogida>, "0"},
    {"Host - Enlace Socket", Comillas, Texto, de<&P::HostSocket>},
    {"Puerto TCP - Enlace Socket", Comillas, Entero32, de<&P::PuertoTcpSocket>},
    {"Puerto UDP - Enlace Socket", Comillas, Entero32, de<&P::PuertoUdpSocket>},
    {"Enlace Socket", Desnuda, No, ModoServidor},
    {"Enlace ASCII", Desnuda, Logica, de<&P::EnlaceZerbal>},
    {"Enlace ASCII - fichero de importación contínua", Comillas, Texto, de<&P::FicheroZerbal>},
    {"Enlace ASCII - Dejar ficheros de tiquets", Desnuda, Logica, de<&P::ZerbalDejarTiquets>},
    {"Iconificar en barra de estado", Desnuda, Logica, de<&P::IconificarBarra>},
    {"Iconificar al inicio", Desnuda, Logica, de<&P::IconificarInicio>},
    {"Log de Artículos", Desnuda, Logica, de<&P::LogArticulos>},
    {"Log del Sistema", Desnuda, Logica, de<&P::LogSistema>},
    {"Comando Libre - Nombre", Comillas, Texto, de<&P::ComandoLibreNombre, 0>},
    {"Comando Libre - Linea de comandos", Comillas, Texto, de<&P::ComandoLibreLinea, 0>},
    {"Comando Libre - Nombre", Comillas, Texto, de<&P::ComandoLibreNombre, 1>},
    {"Comando Libre - Linea de comandos", Comillas, Texto, de<&P::ComandoLibreLinea, 1>},
    {"Comando Libre - Nombre", Comillas, Texto, de<&P::ComandoLibreNombre, 2>},
    {"Comando Libre - Linea de comandos", Comillas, Texto, de<&P::ComandoLibreLinea, 2>},
    {"Comando Libre - Nombre", Comillas, Texto, de<&P::ComandoLibreNombre, 3>},
    {"Comando Libre - Linea de comandos", Comillas, Texto, de<&P::ComandoLibreLinea, 3>},
    {"Comando Libre - Nombre", Comillas, Texto, de<&P::ComandoLibreNombre, 4>},
    {"Comando Libre - Linea de comandos", Comillas, Texto, de<&P::ComandoLibreLinea, 4>},
    {"Activar Pantallas Remotas", Desnuda, Logica, de<&P::PantallasRemotas>},
    {"Puerto de Pantallas Remotas", Comillas, Entero32, de<&P::PuertoPantallas>},
    {"Utilizar Moneda distinta del Euro", Marca, Logica, de<&P::MonedaNoEuro>},
    {"Borrar totales más antiguos de ... días", ComillasSinCero, Entero16, de<&P::DiasTotales>, "0"},
    {"Borrar copias de seguridad más antíguas de ... días", ComillasSinCero, Entero16, de<&P::DiasBackup>,
     "0"},
    {"Exportación - Formato de Fecha", Desnuda, Entero16, de<&P::ExportFormatoFecha>},
    {"Exportación - Formato de Hora", Desnuda, Entero16, de<&P::ExportFormatoHora>},
    {"Exportación - Signo positivo", Comillas, Texto, de<&P::ExportSignoPositivo>},
    {"Exportación - Signo negativo", Comillas, Texto, de<&P::ExportSignoNegativo>},
    {"Exportación - Utilizar valores absolutos", Desnuda, SoloUno, de<&P::ExportValorAbsoluto>},
    {"Exportación - Path", Comillas, Texto, de<&P::ExportRuta>},
    {"Exportación - Sólo Diario", Marca, Logica, de<&P::ExportSoloDiario>},
    {"Nombre Fichero Tiquets", Comillas, Texto, de<&P::PatronFicheroTiquets>, "BBTTTT"},
    {"ASCII : envío directo", Comillas, SalvoCero, de<&P::EnvioDirectoAscii>, "1"},
    {"Vacuno versión D o posterior", Comillas, SoloUno, de<&P::VacunoVersionD>},
    {"Ticket ASCII en fichero único", Comillas, SoloUno, de<&P::TiquetsFicheroUnico>},
    {"Nombre Fichero Tiquets Único", Comillas, Texto, de<&P::NombreFicheroUnico>},
    {"Reiniciar Numeración de Tiquets Weylo", Desnuda, SoloUno, de<&P::ReiniciarNumeracion>, "1"},
    {"Concentrador J4 o J5", Marca, Logica, de<&P::UsarJ4J5>, "0"},
    {"Número de Secciones J4 o J5", Desnuda, Entero16, de<&P::SeccionesJ4J5>, "0"},
    {"Chequeo Rígido de Tiquets", Desnuda, SalvoCero, de<&P::ChequeoRigido>, "0"},
    {"Versión D : clientes", Desnuda, SalvoCero, de<&P::VersionDClientes>, "0"},
    {"Modem --> Puerto", Desnuda, Inicial, de<&P::ModemPuerto>, "1"},
    {"Modem --> Velocidad", Desnuda, Inicial, de<&P::ModemVelocidad>, "1"},
    {"Modem --> Teléfono", Comillas, Texto, de<&P::ModemTelefono>},
    {"Modem --> Cadena", Comillas, Texto, de<&P::ModemCadena, 0>},
    {"Modem --> Cadena", Comillas, Texto, de<&P::ModemCadena, 1>},
    {"Modem --> Cadena", Comillas, Texto, de<&P::ModemCadena, 2>},
    {"Modem --> Colgar Automáticamente", Desnuda, SoloUno, de<&P::ModemColgar>, "1"},
    {"Modem --> Sí(1) o No(2)", Desnuda, SoloUno, de<&P::UsarModem>},
    {"Usa Pasarela Remota", Desnuda, SoloUno, de<&P::UsarPasarela>},
    {"Host Pasarela", Comillas, Texto, de<&P::HostPasarela>, "127.000.000.001"},
    {"Puerto Pasarela", Comillas, Inicial, de<&P::PuertoPasarela>, "32340"},
    {"Absorver Cambios de Precio de Balanzas", Desnuda, SoloUno, de<&P::AbsorberCambiosPrecio>},
    {"Rechazar artículos con Precio cero", Desnuda, SoloUno, de<&P::RechazarPrecioCero>},
    {"Solicitar pedido en recogida contínua", Desnuda, SalvoCero, de<&P::PedidoEnRecogida>, "0"},
    {"borrar pedido tras cada recogida", Desnuda, SalvoCero, de<&P::BorrarPedidoRecogida>, "0"},
    {"Borrar pedido a fin de día", Desnuda, SoloUno, de<&P::BorrarPedidoFinDia>, "1"},
    {"Solicitar inventario en recogida contínua", Desnuda, SalvoCero, de<&P::InventarioEnRecogida>, "0"},
    {"borrar inventario tras cada recogida", Desnuda, SalvoCero, de<&P::BorrarInventarioRecogida>, "0"},
    {"borrar inventario a fin de día", Desnuda, SoloUno, de<&P::BorrarInventarioFinDia>, "1"},
    {"Solicitar pedido a fin de día", Desnuda, SalvoCero, de<&P::PedidoFinDia>, "0"},
    {"solicitar inventario a fin de día", Desnuda, SalvoCero, de<&P::InventarioFinDia>, "0"},
    {"Equipos ZemoNet / N20", Desnuda, Logica, de<&P::UsarZemoNet>, "0"},
    {"Tipo ZemoNet (true) o N20 (false)", Fija, No, nullptr, "#FALSE#"},
    {"Equipos Orbel BX-DVR", Desnuda, Logica, de<&P::UsarOrbelBX>, "0"},
    {"Número equipo N20/Orbel BX-DVR conectado", Comillas, Inicial, de<&P::EquipoN20>, "1"},
    {"Número equipo Orbel BX-DVR conectado", Comillas, Inicial, de<&P::EquipoOrbelBX>, "1"},
    {"puerto RS-232 Orbel BX-DVR/N20", Posicion, Inicial, de<&P::PuertoN20>, "0"},
    {"puerto RS-232 Orbel BX-DVR", Posicion, Inicial, de<&P::PuertoOrbelBX>, "0"},
    {"Equipos LQ7 LCD / LQ7", Desnuda, Logica, de<&P::UsarLQ7>, "0"},
    {"Tipo LQ7", Desnuda, Entero16, de<&P::TipoLQ7>, "0"},
    {"puerto RS-232 Orbel BX-DVR", Posicion, Entero16, de<&P::PuertoLQ7>, "0"},
    {"Estilo de la interfaz", Desnuda, Entero16, de<&P::EstiloInterfaz>, "0"},
    {"Orbel/LQ7 - Comunicar sólo con una máquina", Desnuda, SoloUno, de<&P::ComunicarSoloUna>},
    {"LQ7 ZB - Solicitar pedido/inventario al recibir totales", Desnuda, SoloUno, de<&P::LQ7PedidoTotales>},
    {"Envío contínuo + Recoger tiquets contínuo", Desnuda, SoloUno, de<&P::EnvioContinuo>},
    {"Trabajo con múltiples servidoras Weylo", Desnuda, SoloUno, de<&P::VariasServidoras>},
    {"KD40 - 4 líneas de descriptivo", Desnuda, SoloUno, de<&P::KD40CuatroLineas>},
    {"Familias fijas", Desnuda, No, de<&P::FamiliasFijas>},
    {"Reintentos de comunicación", Desnuda, Inicial, de<&P::Reintentos>, "3"},
    {"Subsecciones fijas", Desnuda, SoloUno, de<&P::SubseccionesFijas>},
    {"Comunicación TCP/IP con KD40", Marca, Logica, de<&P::KD40PorTcp>, "0"},
    {"IP VektaQN", Comillas, Texto, de<&P::IpVektaQN>, "127.0.0.1"},
    {"Port VektaQN", ComillasSinCero, Inicial, de<&P::PuertoVektaQN>, "3306"},
    {"J5 / J4 COD", Desnuda, Entero16, de<&P::J4Cod>, "0"},
    {"version G: Lineas 20 - 40", Desnuda, SoloUno, de<&P::Lineas2040>},
    {"Comunicación Orbel 9600", Desnuda, SoloUno, de<&P::Orbel9600>},
    {"Comunicación Orbel 19200", Desnuda, SoloUno, de<&P::Orbel19200>},
    {"Orbel Nuevo Protocolo", Desnuda, SoloUno, de<&P::OrbelNuevoProtocolo>},
    {"Orbel Alfanumérica", Desnuda, SoloUno, de<&P::OrbelAlfa>},
    {"Orbel Alfanumérica 31R", Desnuda, SoloUno, de<&P::Orbel31R>},
    {"Orbel Alfanumérica 47R", Desnuda, SoloUno, de<&P::Orbel47R>},
    {"Versión 00L-??? o posterior", Desnuda, SoloUno, de<&P::VersionL000>},
};

bool isTrue(const Celda& celda) {
    if (const auto flag = std::get_if<bool*>(&celda)) return **flag;
    if (const auto number = std::get_if<int*>(&celda)) return **number != 0;
    return false;
}

int number(const Celda& celda) {
    const auto held = std::get_if<int*>(&celda);
    return held ? **held : isTrue(celda);
}

QString text(const Celda& celda) {
    const auto held = std::get_if<QString*>(&celda);
    return held ? **held : QString::number(number(celda));
}

void set(const Celda& celda, double value) {
    if (const auto flag = std::get_if<bool*>(&celda)) **flag = value != 0;
    if (const auto number = std::get_if<int*>(&celda)) **number = int(value);
}

bool setWhole(const Celda& celda, const QString& value, double lowest, double highest) {
    const std::optional<double> read = regionalNumber(value);
    if (!read) return false;
    const double whole = roundHalfEven(*read);
    if (whole < lowest || whole > highest) return false;
    set(celda, whole);
    return true;
}

bool setFlag(const Celda& celda, const QString& value) {
    if (value.compare(u"True", Qt::CaseInsensitive) == 0 ||
        value.compare(u"False", Qt::CaseInsensitive) == 0) {
        set(celda, value.size() == 4);
        return true;
    }
    const std::optional<double> read = regionalNumber(value);
    if (read) set(celda, *read);
    return read.has_value();
}

bool convert(Lectura lectura, const Celda& celda, const QString& texto) {
    switch (lectura) {
        case Texto:
            *std::get<QString*>(celda) = texto;
            return true;
        case Logica:
            return setFlag(celda, texto);
        case Verdadero:
            set(celda, texto == "-1");
            return true;
        case SoloUno:
            set(celda, texto == "1");
            return true;
        case SalvoCero:
            set(celda, texto != "0");
            return true;
        case Lectura::Euro:
            set(celda, texto != "Nacional");
            return true;
        case Entero16:
            return setWhole(celda, texto, -32768, 32767);
        case Entero32:
            return setWhole(celda, texto, -2147483648.0, 2147483647);
        default:
            set(celda, std::clamp(roundHalfEven(leadingNumber(texto)), -1e9, 1e9));
            return true;
    }
}

}  // namespace

std::span<const LineaParametros> LineasParametros() { return lineas; }

QString EscribirValor(const LineaParametros& linea, ParametrosTienda& valores) {
    if (linea.escritura == Fija) return linea.enBlanco;
    const Celda celda = linea.celda(valores);
    const int value = number(celda);
    switch (linea.escritura) {
        case Posicion:
            return QString::number(value - 1);
        case Marca:
            return writtenFlag(isTrue(celda));
        case Comillas:
            return writtenText(text(celda));
        case ComillasSinCero:
            return writtenText(value == 0 ? QString() : QString::number(value));
        case Hora:
            return value < 24 ? writtenText(QString::number(value)) : "25";
        case Minuto:
            return value < 60 ? writtenText(QString::number(value)) : "61";
        case Escritura::Euro:
            return writtenText(value ? "Euro" : "Nacional");
        default:
            return QString::number(value);
    }
}

QStringList LeerValores(const QString& ruta) {
    QStringList lines = readTextLines(ruta);
    while (!lines.isEmpty() && lines.last().trimmed().isEmpty()) lines.removeLast();
    for (QString& line : lines) line = readWritten(line).first();
    return lines;
}

bool LeerValor(const LineaParametros& linea, ParametrosTienda& valores, QString texto) {
    if (linea.lectura == No) return true;
    const Celda celda = linea.celda(valores);
    if (texto.isEmpty()) texto = linea.enBlanco;
    if (!convert(linea.lectura, celda, texto)) return false;
    if (linea.escritura == Posicion) set(celda, number(celda) + 1);
    return true;
}
