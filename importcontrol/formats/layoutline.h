#pragma once
#include "importcontrol/layout/fields.h"
#include "importcontrol/layout/layout.h"
#include "importcontrol/runs/run.h"

// Reads data lines into the import record by a layout.
class LineReader {
  public:
    struct Rules {
        const char* badDataMessage;
        bool shortLines = false;   // the markers may let a line end before a field
        bool loadsStored = false;  // the code brings the stored article, and the line gives only what changes
    };
    LineReader(const ImportRun& run, const Layout& layout, const Rules& rules);

    // Both end the run with ImportDatosErroneos at an unknown code; read() also at a bad value.
    RegArticuloImport read(const QString& line) const;
    void checkCodes() const;

    // What the last of these lines must have at least not to have been cut off.
    int wholeLength(const QStringList& lines) const;

  private:
    struct Field {
        LayoutField place;
        const FieldCode* code;
    };
    Value TrataDato(RegArticuloImport& record, const FieldCode& code, const QString& text, int extra) const;
    [[noreturn]] void refuse(const Field& field, const QString& why) const;

    const ImportRun& run;
    const Rules rules;
    std::vector<Field> fields;
    int width = 0, pricesEnd = 0, beforeLastValue = 0;  // columns
};

// What is wrong with a layout that no line can be read by; empty: nothing.
QString layoutFault(const Layout& layout, const QString& path);
