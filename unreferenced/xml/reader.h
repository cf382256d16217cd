#pragma once
#include <functional>

#include "unreferenced/xml/error.h"
#include "unreferenced/xml/scan.h"

// Reads a Windows-1252 file in a small subset of XML and walks it with a cursor: elements, attributes in
// double quotes, text. No comments, and nothing is decoded. Throws XmlError.
class ClsXMLReader {
  public:
    QString document;  // the file's path

    void OpenDoc();  // leaves the cursor at the root, above the top elements

    // Of the current element; at the root -1 and empty.
    int LabelID() const;
    QString LabelName() const;
    QString LabelData() const;
    // At the root the lists stay as they are.
    void GetAttributes(int& nAttrib, QStringList& sAttribName, QStringList& sAttribValue) const;
    // Of the element on which the cursor stood last; after Reset() of the first one. Without children the
    // lists stay as they are.
    int GetChildren(QList<int>& Ids, QStringList& sNames) const;

    // To a child of the current element. False: there is none such, and the cursor stays.
    bool SearchChildID(int nNum);
    bool SearchString(const QString& scad);  // in any letter case
    void GoBack();
    void Reset();

  private:
    static constexpr int root = -1;

    void requireDocument() const;
    const XmlNode& lastVisited() const;
    XmlNode current() const;
    bool moveTo(const std::function<bool(const XmlNode&)>& wanted);

    QList<XmlNode> nodes;
    bool opened = false;
    qsizetype index = -1;
    int id = root;
};
