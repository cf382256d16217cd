#include "platform/pump/backgroundtask.h"

#include <cxxabi.h>
#include <sys/mman.h>
#include <ucontext.h>

#include <QCoreApplication>
#include <QTimer>
#include <cstring>
#include <system_error>

#include "platform/data/database.h"
#include "platform/pump/pump.h"

namespace {

constexpr size_t stackSize = 8 << 20, guardSize = 64 << 10;

// The runtime keeps one list a thread of the exceptions being handled; each stack needs its own.
struct HandledExceptions {
    void* caught = nullptr;
    unsigned uncaught = 0;

    void swapWithRuntime() {
        const HandledExceptions mine = *this;
        void* runtime = abi::__cxa_get_globals();
        std::memcpy(static_cast<void*>(this), runtime, sizeof mine);
        std::memcpy(runtime, &mine, sizeof mine);
    }
};

struct Task {
    std::function<void()> work;
    void* stack = nullptr;
    ucontext_t own = {}, caller = {};
    HandledExceptions handled = {};
    int depthOutside = 0;
    bool done = false;
    std::exception_ptr failure = {};
};

Task* running = nullptr;
int unfinished = 0;

void enter() {
    try {
        running->work();
    } catch (...) {
        running->failure = std::current_exception();
    }
    running->done = true;
}

void resume(Task* task) {
    // A box may be open inside a transaction, which the task's writes would join and be undone with.
    if (anyTransactionOpen()) return QTimer::singleShot(20, qApp, [task] { resume(task); });
    {
        const AttendanceScope kept(attendance());
        Task* const outer = std::exchange(running, task);
        task->depthOutside = pumpDepth();
        task->handled.swapWithRuntime();
        swapcontext(&task->caller, &task->own);
        task->handled.swapWithRuntime();
        running = outer;
    }
    if (!task->done) return QTimer::singleShot(0, qApp, [task] { resume(task); });
    const std::unique_ptr<Task> ended(task);
    munmap(task->stack, stackSize);
    --unfinished;
    if (task->failure) std::rethrow_exception(task->failure);
}

}  // namespace

void startBackgroundTask(std::function<void()> work) {
    void* stack = mmap(nullptr, stackSize, PROT_READ | PROT_WRITE,
                       MAP_PRIVATE | MAP_ANONYMOUS | MAP_STACK | MAP_NORESERVE, -1, 0);
    if (stack == MAP_FAILED) throw std::system_error(errno, std::generic_category(), "background task");
    mprotect(stack, guardSize, PROT_NONE);
    auto* task = new Task{.work = std::move(work), .stack = stack};
    getcontext(&task->own);
    task->own.uc_stack = {.ss_sp = stack, .ss_flags = 0, .ss_size = stackSize};
    task->own.uc_link = &task->caller;
    makecontext(&task->own, enter, 0);
    ++unfinished;
    resume(task);
}

bool canWaitForBackgroundTask() { return !running && unfinished > 0 && !anyTransactionOpen(); }

bool yieldBackgroundTask() {
    if (!running || pumpDepth() != running->depthOutside) return false;
    const AttendanceScope kept(attendance());
    swapcontext(&running->own, &running->caller);
    return true;
}
