#pragma once
#include <QString>
#include <optional>

#include "admin/settings/servidora.h"
#include "core/state/parametros.h"
#include "platform/doors/doors.h"

// The link between two installations: `master.cfg` or `slave.cfg` in the work folder.
struct EnlaceMaestro {
    enum Papel { Ninguno = -1, Maestro, Esclavo };
    int papel = Ninguno;
    QString puertoLocal = {}, hostRemoto = {}, rutaRemota = {};
};
EnlaceMaestro LeerEnlaceMaestro();  // FileError when its file can't be read

// The settings as a person has left them. What may be no number yet stands beside `valores`, as it was typed.
struct ConfiguracionPedida {
    struct Hora {
        QString hora, minuto;
    };

    ParametrosTienda valores = Parametros;
    QString puertoPantallas, puertoTcp, puertoUdp;
    Hora cierre, recogida;
    bool weyloPorSerie = false;
    bool enlaceSocket = false;
    EnlaceMaestro maestro;
    Servidora servidora;
    QString seccionLeida;  // what the person was shown
};

struct Rechazo {
    enum Campo {
        Seccion,
        PuertoPantallas,
        PuertoSerie,
        Host,
        PuertoTcp,
        PuertoUdp,
        HoraCierre,
        MinutoCierre,
        HoraRecogida,
        MinutoRecogida,
        Intervalo,
        FamiliaEspecial,
        EtiquetaEspecial,
        CarpetaCopias,
    };
    Campo campo;
    QString texto = {};  // empty: the person was asked, and knows
    Icon icono = Icon::None;
};

// Checks the settings, stores them with the server scale's counter and puts them in force. After a refusal,
// and after the error of a write, those in force are still the old ones.
std::optional<Rechazo> AceptarConfiguracion(ConfiguracionPedida pedida);

// When the settings in force ask for an end of day that can't come.
std::optional<QString> AvisoSinFinDeDia();

// Without one final "\" or "/"; the root stays.
QString SinBarraFinal(const QString& carpeta);
