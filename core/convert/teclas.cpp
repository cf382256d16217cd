#include "core/convert/teclas.h"

bool BloquearTecla(int tecla, int longitudMaxima, const QString& texto, bool soloNumeros, bool decimales) {
    constexpr int backspace = 8;
    if (tecla == backspace || tecla == '.') return false;
    const bool separator = decimales && tecla == ',';
    if (separator && (texto.contains(u'.') || texto.contains(u','))) return true;
    if (soloNumeros && !separator && (tecla < '0' || tecla > '9')) return true;
    return texto.size() >= longitudMaxima;
}
