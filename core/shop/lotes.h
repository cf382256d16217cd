#pragma once
#include <QElapsedTimer>
#include <functional>
#include <optional>

#include "core/log/reunido.h"
#include "platform/data/database.h"
#include "platform/text/failure.h"

// A line that can't be used; the run goes on with the next one.
struct LineaErronea : Failure {
    using Failure::Failure;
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
    // Does the work for one line; `work` says whether it has stored the line. If it throws because of the
    // line itself, nothing of that line stays. Other errors reach the caller.
    Respuesta cada(const std::function<bool()>& work);

    // Stores the group when it is old enough, and lets events run. cada() begins with this; call it yourself
    // when you must know what those events have asked for before the next line.
    void respirar();

    // Stores the last group. Without this call it is undone.
    void terminar();

  private:
    const Database& shop;
    const std::function<void()> committed;
    std::optional<LogReunido> log;  // its lines are written with the group
    std::optional<Transaction> group;
    QElapsedTimer since;
};
