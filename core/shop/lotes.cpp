#include "core/shop/lotes.h"

#include <QScopeGuard>

#include "platform/pump/pump.h"

namespace {

constexpr int groupMilliseconds = 100;

// A value that its column can't hold is the line's fault. Any other error would meet every line.
bool isFaultOfLine(const DatabaseError& error) {
    return error.isOneOf({DatabaseError::NotANumber, DatabaseError::OutOfRange, DatabaseError::TooLong,
                          DatabaseError::EmptyText});
}

}  // namespace

Lotes::Respuesta Lotes::cada(const std::function<bool()>& work) {
    respirar();
    if (!group) {
        group.emplace(shop);
        log.emplace();
        since.start();
    }
    try {
        Transaction line(shop);
        const bool stored = work();
        line.commit();
        return {stored, {}};
    } catch (const LineaErronea& fault) {
        return {false, QString::fromUtf8(fault.what())};
    } catch (const DatabaseError& error) {
        if (!isFaultOfLine(error)) throw;
        return {false, error.description};
    }
}

void Lotes::respirar() {
    if (group && since.elapsed() > groupMilliseconds) terminar();
}

void Lotes::terminar() {
    if (!group) return;
    {
        const auto over = qScopeGuard([this] {  // also a group that fails to commit
            group.reset();
            log.reset();
        });
        group->commit();
    }
    committed();
    HacerEventos();
}
