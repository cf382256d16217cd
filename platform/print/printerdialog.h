#pragma once

// Puts the system's printer dialog behind askPrinter(), when someone is there.
void installPrinterDoor();
