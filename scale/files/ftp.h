#pragma once
#include <QHash>
#include <QStringList>

// Files to and from the shop's FTP server. Connections have numbered places; 0 belongs to the account in
// `getputfileftp.dat` (server, user, password), and Estado.FtpConectado tells whether it is connected.

bool ConectarFtp(const QString& servidor, const QString& usuario, const QString& clave, int ranura = 0);
void DesconectarFtp(int ranura = 0);
bool HayCuentaFtp();
bool ConectarFtpConfigurado();
void DesconectarFtpConfigurado();

// A text arrives with the server's own line ends, anything else byte by byte.
bool SubirFicheroFtp(const QString& fichero, const QString& nombreRemoto, int ranura = 0, bool texto = true);
bool DescargarFicheroFtp(const QString& nombreRemoto, const QString& fichero, int ranura = 0);
bool BorrarFicheroFtp(const QString& nombreRemoto, int ranura = 0);
qint64 TamanoFicheroFtp(const QString& nombreRemoto, int ranura = 0);  // 0: none there
QStringList ListarFicherosFtp(int ranura = 0);  // none, too, if the server gives no list
QString FalloFtp();                             // why place 0 last failed to connect or to upload

// The sizes of those files that the server has, by name. If there are any, it takes two seconds: what is
// still being uploaded grows meanwhile.
using SubidasFtp = QHash<QString, qint64>;
SubidasFtp MirarSubidasFtp(const QStringList& nombres);

// Moves a file from the server into the program folder, if it hasn't grown since it was looked at. The server
// keeps it until a whole copy is here; a transfer that stands still for 30 s is given up.
bool CapturarFicheroFtp(const QString& nombre, const SubidasFtp& subidas);
bool EsCapturaFtp(const QString& fichero);  // whether it is still as it came from there
