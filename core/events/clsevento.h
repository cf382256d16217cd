#pragma once
#include <QString>
#include <functional>
#include <vector>

// Progress of a long operation, told to whoever listens without knowing it.
class ClsEvento {
  public:
    std::vector<std::function<void(int)>> Evento1;
    std::vector<std::function<void(const QString&)>> Evento2;
    std::vector<std::function<void(const QString&, int)>> Evento3;

    void Raise1(int dato) const {
        for (const auto& oyente : Evento1) oyente(dato);
    }
    void Raise2(const QString& texto) const {
        for (const auto& oyente : Evento2) oyente(texto);
    }
    void Raise3(const QString& texto, int dato) const {
        for (const auto& oyente : Evento3) oyente(texto, dato);
    }
};
