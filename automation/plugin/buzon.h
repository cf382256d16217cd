#pragma once
#include <QStringList>
#include <QTimer>
#include <utility>

#include "platform/process/program.h"

// What the plug-in program says of itself when it is first asked.
struct DescripcionPlugin {
    QString Campo1, Campo2, Campo3;
    QStringList TextoEntrada, OrdenEntrada;  // of its entries, eleven at most

    bool OcultarPrincipal() const { return Campo1 == u"X"; }
};
DescripcionPlugin LeerDescripcionPlugin(const QString& linea);

// The link to the shop's plug-in program `tesplugin.exe`: files of one line in the folder `dirtmpvekta`.
//
//   mastercall   from here: "TEST", "START#000", a command, the reply to a request. The plug-in removes it
//   plugincall   from there: its description, or a request such as "001#02" (number, action code)
//   stopnowcall  from there: stop what runs
//   masterend    from here: the program ends
class FrmHlink {
  public:
    // Prepares the mailbox and asks the plug-in for its description, which has so long to come.
    explicit FrmHlink(int milisegundos = 300);
    ~FrmHlink();

    // Starts the plug-in and returns when it has taken its first message. Its requests are served by events
    // from then on; Estado.PluginEnCurso holds until it has ended.
    void Start();
    void WPlugin(const QString& dato);  // a message that can't be delivered stands in the log
    QString RPlugin() { return std::exchange(respuesta, {}); }
    void STOPALL();

    DescripcionPlugin InfoPlugin;

  private:
    void saludar(int milisegundos);
    bool lanzar(const QString& mensaje);
    void vigilar();
    void atender(const QString& peticion);

    QTimer Tmr1;
    ProgramResult proceso;
    QString respuesta;  // nothing fills it
    int NumeroPeticionPlugin = 0;
    bool atendiendo = false;
};

bool HayPlugin();
