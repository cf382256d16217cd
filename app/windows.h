#pragma once

// Gives the services a person to talk to: message boxes, notices, the main window.
void connectWindows();
