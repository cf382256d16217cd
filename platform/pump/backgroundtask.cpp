/*
 * Runs work on a stack of its own within the same thread, so that it can pause halfway and go on
 * later. startBackgroundTask() prepares the stack and calls resume(), which switches to it until
 * the work yields or ends; after a pause a timer calls resume() again from the event loop.
 * `running` is the task whose stack is in use and `unfinished` counts those that haven't ended.
 * Nothing runs in parallel, but other code may change shared data during a pause.
 */
#include "platform/pump/backgroundtask.h"

#include <cxxabi.h>
#include <sys/mman.h>
#include <ucontext.h>

#include <QCoreApplication>
#include <QTimer>
#include <cstring>

#include "platform/data/database.h"
#include "platform/pump/pump.h"
#include "platform/text/failure.h"

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/common_interface_defs.h>
#endif

namespace {

constexpr size_t stackSize = 8 << 20, guardSize = 64 << 10;

// The runtime keeps one list a thread of the exceptions being handled; each stack needs its own.
struct HandledExceptions {
    void* caught = nullptr;
    unsigned uncaught = 0;

    // Called in pairs around a switch: the first call gives the runtime the task's list and keeps
    // the caller's here, the second changes them back. The two fields must match the runtime's own
    // structure in order and size.
    void swapWithRuntime() {
        const HandledExceptions mine = *this;
        void* runtime = abi::__cxa_get_globals();
        std::memcpy(static_cast<void*>(this), runtime, sizeof mine);
        std::memcpy(runtime, &mine, sizeof mine);
    }
};

struct Stack {
    const void* bottom = nullptr;
    size_t size = 0;
};

// The memory checker must be told of each change of the stack. It names the one that was left.
#ifdef __SANITIZE_ADDRESS__
void leaveFor(const Stack& next, void** frames) {
    __sanitizer_start_switch_fiber(frames, next.bottom, next.size);
}
Stack arrive(void* frames) {
    Stack left;
    __sanitizer_finish_switch_fiber(frames, &left.bottom, &left.size);
    return left;
}
#else
void leaveFor(const Stack&, void**) {}
Stack arrive(void*) { return {}; }
#endif

// Returns only when something switches back to `current`, possibly much later, and then tells
// which stack that came from.
Stack switchTo(const ucontext_t& next, const Stack& itsStack, ucontext_t& current) {
    void* frames = nullptr;
    leaveFor(itsStack, &frames);
    swapcontext(&current, &next);
    return arrive(frames);
}

struct Task {
    std::function<void()> work;
    void* stack = nullptr;
    ucontext_t own = {}, caller = {};
    Stack callersStack = {};
    HandledExceptions handled = {};
    int depthOutside = 0;
    bool done = false;
    std::exception_ptr failure = {};
};

Task* running = nullptr;
int unfinished = 0;

// makecontext() passes no argument here, so resume() must set `running` before the switch. No
// exception may leave this function, as this stack has no caller to catch it; resume() throws it
// again on the other side.
void enter() {
    running->callersStack = arrive(nullptr);
    try {
        running->work();
    } catch (...) {
        running->failure = std::current_exception();
    }
    running->done = true;
    // Null in place of the frames tells the memory checker that this stack won't be entered again.
    leaveFor(running->callersStack, nullptr);
}

void resume(Task* task) {
    // A message box may be open inside a transaction, which the task's writes would join and be undone with.
    if (anyTransactionOpen()) return QTimer::singleShot(20, qApp, [task] { resume(task); });
    {
        const AttendanceScope kept(attendance());
        // A task that handles events can have another one resumed inside it, so the outer task is
        // put back afterwards.
        Task* const outer = std::exchange(running, task);
        task->depthOutside = pumpDepth();
        task->handled.swapWithRuntime();
        switchTo(task->own, {task->stack, stackSize}, task->caller);
        task->handled.swapWithRuntime();
        running = outer;
    }
    if (!task->done) return QTimer::singleShot(0, qApp, [task] { resume(task); });
    // The stack can be given back only here, where it is no longer in use. All cleaning up comes
    // before the exception is thrown on.
    const std::unique_ptr<Task> ended(task);
    munmap(task->stack, stackSize);
    --unfinished;
    if (task->failure) std::rethrow_exception(task->failure);
}

}  // namespace

void startBackgroundTask(std::function<void()> work) {
    void* stack = mmap(nullptr, stackSize, PROT_READ | PROT_WRITE,
                       MAP_PRIVATE | MAP_ANONYMOUS | MAP_STACK | MAP_NORESERVE, -1, 0);
    if (stack == MAP_FAILED) throw Failure("background task: " + qt_error_string(errno));
    // Stacks grow downwards, so the guard lies at the lowest addresses: running over the end stops
    // the program instead of overwriting other memory.
    mprotect(stack, guardSize, PROT_NONE);
    auto* task = new Task{.work = std::move(work), .stack = stack};
    getcontext(&task->own);
    task->own.uc_stack = {.ss_sp = stack, .ss_flags = 0, .ss_size = stackSize};
    task->own.uc_link = &task->caller;
    makecontext(&task->own, enter, 0);
    // Counted before resume(), which may already finish the task and count it off.
    ++unfinished;
    resume(task);
}

// While a transaction is open resume() only puts the task off, so waiting for it then would never
// end.
bool canWaitForBackgroundTask() { return !running && unfinished > 0 && !anyTransactionOpen(); }

bool yieldBackgroundTask() {
    // A different depth means that the task is handling events itself. Pausing would leave that
    // handling half done, so the caller gets false and goes on.
    if (!running || pumpDepth() != running->depthOutside) return false;
    const AttendanceScope kept(attendance());
    Task* const task = running;
    // The next resume() may come from another stack than the last, so the stack to return to is
    // noted anew.
    task->callersStack = switchTo(task->caller, task->callersStack, task->own);
    return true;
}
