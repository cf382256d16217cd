#pragma once
#include <functional>

// Work beside the user, on the window thread but on a stack of its own. Where other work lets events in
// (HacerEventos), a task steps aside, and goes on from whichever event loop runs next. So no handler of the
// user runs inside a task, and a message box that waits for him holds none.

// Runs `work` up to its first pump. What it throws comes out of the event that resumed it. No task begins or
// goes on while a transaction of other code is open.
void startBackgroundTask(std::function<void()> work);

// True for code outside any task while one is unfinished and would go on if this code pumped.
bool canWaitForBackgroundTask();

// For the pump. False: this is no task, or one inside an event loop of its own, which it must not leave.
bool yieldBackgroundTask();
