#pragma once
#include <QElapsedTimer>
#include <exception>
#include <functional>
#include <semaphore>
#include <system_error>
#include <thread>

#include "platform/doors/unattended.h"
#include "platform/text/failure.h"

// All work runs on the window thread. Long work pumps: it calls HacerEventos() again and again, so that
// windows, timers and the network go on. "One thread" in DEVELOPING.md has the rules.

// Pauses for a moment and then handles all events that have come in. While a transaction is open it handles
// none, because what they store would become part of it. A background task is set aside here
// (backgroundtask.h).
void HacerEventos();

// Lets events run until `done` says so, or the time is over.
void pumpFor(int milliseconds, const std::function<bool()>& done = {});

// Hold one while you run an event loop of your own, such as that of a message box.
class PumpLevel {
  public:
    PumpLevel();
    ~PumpLevel();
    PumpLevel(const PumpLevel&) = delete;

  private:
    const AttendanceScope handlers = AttendanceScope::ofEvents();
};

int pumpDepth();  // how many PumpLevels exist

// Runs `work` as soon as no handler is running inside a pump any more. A closed window is destroyed so.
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
auto inWorker(Call call) -> decltype(call()) try {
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
} catch (const std::system_error& error) {  // the system gives no more threads
    throw Failure(error.what());
}
