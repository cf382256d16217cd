#pragma once
#include <QStringList>
#include <optional>

// One tag of a document, opening or closing.
struct XmlNode {
    bool closing = false;
    int id = -1, parent = -1;  // of the element, also in the tag that closes it; -1: the root
    QString name;              // a closing tag's begins with "/"
    QStringList attributeNames, attributeValues;
    QString data;  // up to the next tag
};

// The tags of a file's text in their order, without ids. Nothing when it is empty or not of the subset.
std::optional<QList<XmlNode>> scanXml(const QString& text);

// Gives them their ids. False when a tag closes nothing; elements may stay open.
bool linkXml(QList<XmlNode>& nodes);
