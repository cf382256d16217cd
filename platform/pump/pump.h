#pragma once
#include <QElapsedTimer>
#include <exception>
#include <functional>
#include <semaphore>
#include <thread>

#include "platform/doors/unattended.h"

// One thread, one pump: long work runs on the window thread and lets events in here.

// Yields for a moment and handles all pending events. While a transaction is open it handles none, because a
// timer's work would otherwise become part of it. A background task steps aside here (backgroundtask.h).
void HacerEventos();

// Events run until `done` says so, or the time is over.
void pumpFor(int milliseconds, const std::function<bool()>& done = {});

// Held by whatever runs an event loop of its own, such as a message box.
class PumpLevel {
  public:
    PumpLevel();
    ~PumpLevel();
    PumpLevel(const PumpLevel&) = delete;

  private:
    const AttendanceScope handlers = AttendanceScope::ofEvents();
};

int pumpDepth();  // how many of them are held

// Work that must wait until no procedure is running under an event, such as destroying a closed window.
void whenPumpIsIdle(std::function<void()> work);

// For loops over many rows: pumps every 20 ms, not at every row.
class PumpClock {
  public:
    PumpClock() { since.start(); }
    void step() {
        if (since.elapsed() < 20) return;
        HacerEventos();
        since.restart();
    }

  private:
    QElapsedTimer since;
};

// Runs a blocking call (a connect, a transfer) in a thread of its own while this one pumps; gives its result
// or throws its exception. The call must not touch windows or shop databases.
template <class Call>
auto inWorker(Call call) -> decltype(call()) {
    using Result = decltype(call());
    std::binary_semaphore done{0};
    std::exception_ptr failure;
    struct Empty {};
    std::conditional_t<std::is_void_v<Result>, Empty, Result> result{};
    std::jthread worker([&] {
        try {
            if constexpr (std::is_void_v<Result>) {
                call();
            } else {
                result = call();
            }
        } catch (...) {
            failure = std::current_exception();
        }
        done.release();
    });
    if (!done.try_acquire_for(std::chrono::milliseconds(20)))
        while (!done.try_acquire()) HacerEventos();
    worker.join();
    if (failure) std::rethrow_exception(failure);
    if constexpr (!std::is_void_v<Result>) return result;
}
