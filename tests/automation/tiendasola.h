/*
 * Runs the program as a process of its own and follows it from outside, through its log, the
 * shop's database and the folder of the FTP server. A test makes a shop, calls arrancar, sells at
 * the scale and waits for passes or ends of day. What was sold, collected and delivered is then
 * given as a count and a sum in cents in one common form, so the three can be compared as texts.
 * Program and sales share one clock offset, which ponerHora sets. Parameters must be changed
 * before arrancar, which saves them for the new process.
 */
#pragma once
#include <signal.h>

#include <QTimeZone>

#include "core/settings/ficheroparametros.h"
#include "scale/link/clave.h"
#include "tests/importcontrol/importshop.h"
#include "tests/interchange/templates/exportshop.h"
#include "tests/support/bigshop.h"
#include "tests/support/patience.h"
#include "tests/support/program.h"
#include "tests/support/scale.h"

// The shipped program in the automatic mode, in Madrid, beside a scale without sales and an empty FTP server.
// Its timers run fast, and the test sets its calendar.
class TiendaSola : public WithPrograms {
  protected:
    TiendaSola() {
        atScale({"bench", "reload"});
        // The totals in vendidos and centimos start at zero, so tickets that the scale already
        // holds would spoil the comparison.
        enBalanza(
            "delete from htickets; delete from ltickets; delete from paytickets; delete from taxeshtickets");
        // Files left from an earlier run would be counted by entregado.
        for (const QString& nombre : enCarpeta(servidor)) QFile::remove(servidor + nombre);
        CargarTextosIdioma();
        for (const char* carpeta : {"copias", "etc", "asorden"}) makeFolder(path(carpeta));
        Parametros.IpVektaQN = "127.0.0.1";
        Parametros.RecepcionContinua = Parametros.EnvioContinuo = true;
        Parametros.IntervaloRecepcion = "2    sec";
        Parametros.EnlaceZerbal = Parametros.EnvioDirectoAscii = true;
        Parametros.PatronFicheroTiquets = "SSBBVVVTTTTT";
        Parametros.RutaBackup = path("copias");
        Parametros.ExportRuta = folder.path();
        replaceTextLines(path("getputfileftp.dat"), {"127.0.0.1", "dezazez", LeerClaveBalanza()});
        makeTemplate("cabeceras.txt", 4, {{1, 5}, {7, 8}});
        replaceTextLines(path("end_day.ini"), {"cabeceras.txt"});
        ponerHora(QDateTime::currentDateTimeUtc());
    }
    ~TiendaSola() override {
        // The process must end before the base class takes its folder away. The log is printed
        // from memory, so it shows what dicho has read so far.
        matar();
        if (HasFailure()) std::fputs(registro.right(3000).constData(), stderr);
    }

    static void crearTienda(const BigShop& medidas) {
        makeBigShop(medidas);
        Database::open(Rutas.RutaBaseDatos).execute("update vendedor set visible=-1");  // else nobody sells
    }

    static QDateTime enMadrid(QDate dia, int hora, int minuto = 0) {
        return {dia, {hora, minuto}, QTimeZone("Europe/Madrid")};
    }
    void ponerHora(const QDateTime& momento) {
        // secsTo drops the fraction of a second. Without the 1, a moment 10.7 s ahead would give
        // 10, and the clock would start just before it.
        desfase = QDateTime::currentDateTimeUtc().secsTo(momento) + 1;
        // The sign is always written, because libfaketime takes "+3600" as an offset to the real
        // time.
        replaceText(path("reloj"), QString::asprintf("%+lld\n", desfase));
    }

    void arrancar(const QStringList& argumentos = {}) {
        GuardarParametros();
        // A start trims a long log.
        pasadas();
        // The call above has put the rest of the old log into registro, so the counts go on over a
        // restart while the new file is read from its first byte.
        removeFile(path("logtessel.txt"));
        leido = 0;
        QProcessEnvironment entorno = QProcessEnvironment::systemEnvironment();
        entorno.insert("TZ", "Europe/Madrid");
        entorno.insert("TESSELQN_TIMER_SPEED", QString::number(ritmo));
        // With ritmo at 1 the program keeps the real clock, and ponerHora then moves only the hour
        // of the sales.
        if (ritmo > 1) {
            entorno.insert("LD_PRELOAD", "/usr/$LIB/faketime/libfaketimeMT.so.1");
            entorno.insert("FAKETIME_TIMESTAMP_FILE", path("reloj"));
            entorno.insert("FAKETIME_FORCE_MONOTONIC_FIX", "0");
            // Without its cache the library reads the file again each time, so ponerHora also
            // moves the clock of a running program. The monotonic clock stays real, as timers and
            // waits depend on it.
            for (const char* nombre : {"FAKETIME_NO_CACHE", "FAKETIME_DONT_FAKE_MONOTONIC", "NO_FAKE_STAT"})
                entorno.insert(nombre, "1");
            // AddressSanitizer refuses to start when another library is loaded before its own, as
            // LD_PRELOAD brings about.
            entorno.insert("ASAN_OPTIONS", entorno.value("ASAN_OPTIONS") + ":verify_asan_link_order=0");
        }
        programa.setProcessEnvironment(entorno);
        programa.setProcessChannelMode(QProcess::ForwardedChannels);
        programa.start(path("TesselQN"), argumentos);
        if (!programa.waitForStarted()) throw std::runtime_error("it didn't start");
    }
    void matar() {
        programa.kill();
        programa.waitForFinished();
    }
    void senal(int numero) const { kill(pid_t(programa.processId()), numero); }
    int estadoFinal() {
        // waitForFinished returns false for a process that has already ended, so the state is
        // asked first. A crash, or a program still running when patience ends, gives -1.
        const bool acabado =
            programa.state() == QProcess::NotRunning || programa.waitForFinished(programPatience);
        return acabado && programa.exitStatus() == QProcess::NormalExit ? programa.exitCode() : -1;
    }

    // How often the log has said so, also in parts that the program has deleted since.
    qsizetype dicho(const QString& texto) {
        QFile fichero(path("logtessel.txt"));
        if (fichero.open(QIODevice::ReadOnly)) {
            // A file shorter than what has been read was begun anew, so reading starts over.
            if (fichero.size() < leido) leido = 0;
            fichero.seek(leido);
            QByteArray nuevo = fichero.readAll();
            // A line still being written is left for the next call. Without any line break
            // lastIndexOf gives -1, and everything is cut off and read again later.
            nuevo.truncate(nuevo.lastIndexOf('\n') + 1);
            leido += nuevo.size();
            registro += nuevo;
        }
        // Each text remembers its count and how far registro was searched for it, so a later call
        // looks at the new part alone. A text asked for the first time starts at 0.
        auto& [veces, hasta] = contados[texto];
        veces += registro.mid(std::exchange(hasta, registro.size())).count(texto.toLatin1());
        return veces;
    }
    qsizetype pasadas() { return dicho("Qb_RecogerTotales..."); }
    qsizetype finesDeDia() { return dicho("Fin de día realizado") + dicho("Fin de día con errores"); }

    void esperar(const char* que, const std::function<bool()>& condicion) {
        for (const QDeadlineTimer plazo(paciencia); !condicion(); QThread::msleep(5)) {
            // Without an event loop this call lets QProcess notice that the program has ended. The
            // condition is then tested once more, because the last lines may have been written
            // just before the end.
            programa.waitForFinished(0);
            if (programa.state() == QProcess::NotRunning && !condicion())
                throw std::runtime_error(std::string("it ended before: ") + que);
            if (plazo.hasExpired()) throw std::runtime_error(std::string("waited in vain for: ") + que);
        }
    }
    // The one under way counts.
    void esperarPasadas(int cuantas) {
        // The log line marks the start of a pass. With 4 seen and 1 asked for, the wait is for the
        // sixth: only then has the fifth, begun after this call, run to its end.
        const qsizetype meta = pasadas() + cuantas + 1;
        esperar("passes", [&] { return pasadas() >= meta; });
    }
    void esperarFinDeDia(const std::function<void()>& pedirlo) {
        // Counted before the request, so that an end of day that follows at once isn't missed.
        const qsizetype antes = finesDeDia();
        pedirlo();
        esperar("the end of day", [&] { return finesDeDia() > antes; });
    }

    void vender(int cuantos) {
        // The scale is in Madrid too, where the tests sell in summer. Its database forgets this when it is
        // started anew.
        enBalanza("set global time_zone='+02:00'");
        const QString hora = "--ahead=" + QString::number(desfase);
        for (const QString& tiquet : atScale({"sell", hora, QString::number(cuantos)}).split(u'\n')) {
            ++vendidos;
            // The amount is the last word of a line. Dropping the separators turns "12,50" into
            // 1250 cents, which relies on two decimals.
            centimos += tiquet.section(u' ', -1).remove(u'.').remove(u',').toLongLong();
        }
    }
    QString vendido() const { return u"%1 %2"_qs.arg(vendidos).arg(centimos); }
    // total gives 0 where sum would give null, so an empty shop reads "0 0", just as vendido does
    // before the first sale.
    QString recogido() const {
        return enTienda("select count(*) || ' ' || cast(round(100*total(importe)) as integer) from cabecera");
    }
    QString entregado() const {
        const QStringList nombres = enCarpeta(servidor, "*.[0-9][0-9]?");
        qint64 suma = 0;
        // Each file counts as one ticket, and its amount stands in the eight characters from
        // position 25, with a decimal comma. Rounding each to cents keeps errors from adding up.
        for (const QString& nombre : nombres)
            suma += qRound64(100 * readText(servidor + nombre).mid(25, 8).replace(u',', u'.').toDouble());
        return u"%1 %2"_qs.arg(nombres.size()).arg(suma);
    }

    static QStringList enCarpeta(const QString& carpeta, const QString& patron = "*") {
        return QDir(carpeta).entryList({patron}, QDir::Files);
    }

    const QString servidor = scaleFile("srv/ftp/");
    int ritmo = 200, paciencia = programPatience;
    QProcess programa;
    QByteArray registro;
    qint64 vendidos = 0, centimos = 0;

  private:
    qint64 desfase = 0, leido = 0;
    QHash<QString, std::pair<qsizetype, qsizetype>> contados;
};
