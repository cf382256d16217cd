#pragma once

// Puts windows behind the functions by which services reach the user: message boxes, notices, the main
// window.
void connectWindows();
