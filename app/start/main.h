#pragma once

// Runs the steps of the start. It returns when the program is to live in its windows; jobs, refusals and the
// marker `soloformato` end it on the way. When a step fails the user is told, and the program ends.
void Main();
