/*
 * Gives XML failures one exception type that carries both a number to branch on and a readable
 * text. The constructor builds the text from the number and an optional detail and hands it to
 * Failure.
 */
#pragma once
#include <QString>

#include "platform/text/failure.h"

// What the XML reader and writer throw.
class XmlError : public Failure {
  public:
    enum Number {
        BadIndex = 9,
        BadFile = 52,
        NotWritten = 57,
        NoDocument = 10000,
        CannotOpen = 10001,
        NotValid = 10002,
        NotOpened = 10003,
    };

    // A detail follows a colon: BadFile with "x" gives "Bad file name or number: x".
    explicit XmlError(Number number, const QString& detail = {})
        : Failure(textOf(number) + (detail.isEmpty() ? QString() : ": " + detail)), number(number) {}

    const Number number;

  private:
    // Static, because it runs before the base class is constructed.
    static QString textOf(Number number) {
        switch (number) {
            case BadIndex:
                return "Subscript out of range";
            case BadFile:
                return "Bad file name or number";
            case NotWritten:
                return "Error writing document";
            case NoDocument:
                return "No document to open";
            case CannotOpen:
                return "Error opening document";
            case NotValid:
                return "No valid document";
            case NotOpened:
                return "No document Opened";
        }
        // Reached only by a value that is not an enumerator.
        return {};
    }
};
