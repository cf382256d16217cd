#pragma once
#include <QDate>
#include <QString>

// Small conversions that editors, exports and the ticket store share. See also platform/text.

QString FechaJuliana();                                      // "2024.075": today as year and day of the year
QString SufijoDiaJuliano(QDate dia = QDate::currentDate());  // ".075"
QString VersionPrograma();                                   // "5.1.0"

// Four numbers below 256 joined by points, with an optional ":port". Then True, and the address is rewritten
// with three digits a number. The port is set whenever a colon stands there.
bool ValidarDireccionIp(QString& direccion, int& puerto);

double TextoANumero(const QString& texto);  // "," and "." both separate; never negative
QString NumeroATexto(double numero);        // with the regional decimal sign

int DecimalesPrecio();                     // of the shop's prices
double UnidadesPorMoneda();                // 100 for the euro: files hold prices in the smallest unit
QString ImporteConMoneda(double importe);  // "12,50 €"

// Without VAT, in the shop's currency: an amount, and a unit price with one decimal more.
double CalcularImporteSinIva(double importe, double porcentaje);
double CalcularPrecioSinIva(double precio, double porcentaje);

// With a decimal point and the currency's decimals, zeros in front; blanks when the text is too long.
QString FormatearNumeroAncho(const QString& numero, int ancho);

int DigitoControlEan(const QString& digitos);

// The price column of the currency that is not in use always holds 1.
double FactorConversionPrecio(double precio);
