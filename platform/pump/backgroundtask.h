#pragma once
#include <functional>

// A background task runs beside the user's work: on the window thread, but on a stack of its own, like a
// coroutine. Whenever it calls HacerEventos() it is set aside, and the next free moment of any event loop
// continues it. So a message box that the user leaves open doesn't hold it up. Were both on one stack, it
// would have to wait for the user. "One thread" in DEVELOPING.md tells the rules that follow.

// Starts a task and returns when that first pumps. What the task throws comes out of the event that continued
// it last. While other code has a transaction open, no task begins or goes on.
void startBackgroundTask(std::function<void()> work);

// True when code that is no task can wait for one by pumping: one has not ended, and no transaction holds it
// up.
bool canWaitForBackgroundTask();

// For HacerEventos(): sets the running task aside, and returns True when it is continued. False: the caller
// is no task, or it is one that runs an event loop of its own, which it can't leave.
bool yieldBackgroundTask();
