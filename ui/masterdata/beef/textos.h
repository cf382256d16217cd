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
    bool eventFilter(QObject* watched, QEvent* event) override;
    void markUp(const QString& mark, const QString& closing);

    RegTextosVacuno texts;
    TextBox* lastLine = nullptr;                   // that was left
    int selectionStart = -1, selectionLength = 0;  // in it
    TextBox* justMarked = nullptr;                 // until the user does something there
};
