#pragma once
#include <QFile>
#include <QStringList>

#include "unreferenced/xml/error.h"

// Writes what ClsXMLReader reads, in Windows-1252 and with nothing escaped. Throws XmlError; a file is whole
// only when CloseDoc() has returned.
class ClsXMLWriter {
  public:
    ~ClsXMLWriter();  // closes the document; a failure stands in the log

    QString document;  // the file's path

    void OpenDoc(const QString& sDocName);  // closes an earlier document first
    void CloseDoc();                        // with all blocks that are open

    void SetSimpleBlock(const QString& sKey);
    void SetDataBlock(const QString& sKey, int nAttrib, const QStringList& AttribName,
                      const QStringList& AttribValue);
    void SetData(const QString& sKey, const QString& sValue);
    void EndDataBlock();

  private:
    void writeLine(int indentation, const QString& text);
    void check(bool written);

    QFile file;
    QStringList blocks;  // the document's own element first
    int level = 0;
    QString failure;  // of any write to this file
};
