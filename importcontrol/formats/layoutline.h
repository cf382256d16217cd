#pragma once
#include "importcontrol/layout/fields.h"
#include "importcontrol/layout/layout.h"
#include "importcontrol/runs/run.h"

// Reads data lines into the import record by a layout.
class LineReader {
  public:
    struct Rules {
        bool shortLines = false;   // the markers may let a line end before a field
        bool loadsStored = false;  // the code brings the stored article, and the line gives only what changes
    };
    // Ends the run with ImportDatosErroneos at a field that there isn't.
    LineReader(const ImportRun& run, const Layout& layout, const Rules& rules);

    RegArticuloImport read(const QString& asWritten) const;

    // What the last of these lines must have at least not to have been cut off.
    int wholeLength(const QStringList& lines) const;
    int deletionLength() const { return deletionEnd; }  // the same of a line that deletes an article
    // Whether no line can be missing behind the last one. Without its end that shows only where lines aren't
    // trimmed.
    bool isComplete(const FileLines& file) const;

  private:
    struct Field {
        LayoutField place;
        const FieldCode& code;
    };
    void TrataDato(RegArticuloImport& record, const FieldCode& code, const QString& text, int extra) const;

    const ImportRun& run;
    const Rules rules;
    std::vector<Field> fields;
    int width = 0, pricesEnd = 0, valuesEnd = 0, deletionEnd = 0;  // columns
};

// What is wrong with a layout that no line can be read by; empty: nothing.
QString layoutFault(const Layout& layout, const QString& path);
