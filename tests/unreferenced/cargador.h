#pragma once
#include "tests/support/program.h"

// A program folder from which "cargador" can be started.
class WithCargador : public WithPrograms {
  protected:
    WithCargador() { QFile::link(QCoreApplication::applicationDirPath() + "/cargador", path("cargador")); }
};
