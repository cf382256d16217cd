#pragma once
#include <QElapsedTimer>
#include <functional>
#include <optional>
#include <stdexcept>

#include "platform/data/database.h"

// A line that can't be used; the run goes on with the next one.
struct LineaErronea : std::runtime_error {
    explicit LineaErronea(const QString& motivo) : std::runtime_error(motivo.toStdString()) {}
};

// Stores many lines fast: groups of them share a transaction, and events come in between the groups.
class Lotes {
  public:
    // `guardado` is called when a group is safe, before the events.
    explicit Lotes(
        const Database& tienda, std::function<void()> guardado = [] {})
        : shop(tienda), committed(std::move(guardado)) {}

    struct Respuesta {
        bool guardada;
        QString motivo;  // why not, when the work has thrown it
    };
    // Does the work for one line, which tells whether it has stored it. When it throws because of the line
    // itself, nothing of it stays. Other errors reach the caller.
    Respuesta cada(const std::function<bool()>& work);

    // Ends a group that has had its time, as cada() does first: for a caller who wants to see what the events
    // ask.
    void respirar();

    // Without it the last group is undone.
    void terminar();

  private:
    const Database& shop;
    const std::function<void()> committed;
    std::optional<Transaction> group;
    QElapsedTimer since;
};
