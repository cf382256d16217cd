#pragma once
#include "database/master/vacuno.h"
#include "ui/masterdata/record/recordeditor.h"

// The forty text lines of a beef record, under the number by which the scales know it.
class Form4 : public RecordEditor {
    Q_OBJECT
  public:
    Form4();

  private:
    QList<int> storedKeys() const override;
    bool showRecord(int number) override;
    Outcome storeRecord(int number) override;
    Outcome deleteRecord(int number) override;
    void markUp(const QString& atCaret, const QString& atEnd);

    RegTextosVacuno texts;
    TextBox* lastLine = nullptr;    // that was left
    TextBox* justMarked = nullptr;  // until the user does something there
};
