#pragma once

// A request of the system to end (SIGTERM, SIGINT, SIGHUP) ends the program in order, at the next event.
void endInOrderOnSignals();
