#pragma once
#include <QString>

// A line of the control's trace, `logtessel.txt` in PathKRW. Never fails towards the caller.
void EscribirTraza(const QString& texto);

// While it lives the lines wait for write(): a run traces a dozen for each article.
class GatheredTrace {
  public:
    GatheredTrace();
    ~GatheredTrace();
    GatheredTrace(const GatheredTrace&) = delete;
    void write();
};
