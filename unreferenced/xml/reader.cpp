/*
 * Loads a document into a flat list of tags and moves a cursor over it. OpenDoc() has the text
 * scanned and then linked by ids; a search for a child compares parent ids. The cursor has two
 * parts: id names the current element or the root, while index keeps the node visited last, even
 * when id is back at the root. The other calls need a successful OpenDoc() first.
 */
#include "unreferenced/xml/reader.h"

#include "platform/doors/doors.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

namespace {

QString contentOf(const QString& path) {
    try {
        return readText(path);
    } catch (const FileError&) {
        // Turned into XmlError so that callers need not know FileError.
        throw XmlError(XmlError::CannotOpen);
    }
}

}  // namespace

void ClsXMLReader::OpenDoc() {
    // Cleared first and set again only after both passes: a failed open may leave the old nodes in
    // place, but requireDocument() then refuses them.
    opened = false;
    if (isBlank(document)) throw XmlError(XmlError::NoDocument);
    auto scanned = scanXml(contentOf(document));
    if (!scanned) throw XmlError(XmlError::NotValid);
    if (!linkXml(*scanned)) {
        showMessage("ERR");
        throw XmlError(XmlError::NotValid);
    }
    nodes = std::move(*scanned);
    opened = true;
    index = -1;
    id = root;
}

void ClsXMLReader::requireDocument() const {
    if (!opened) throw XmlError(XmlError::NotOpened);
}

const XmlNode& ClsXMLReader::lastVisited() const {
    requireDocument();
    // Right after OpenDoc() index is -1, so GetChildren() and GoBack() throw until a search
    // succeeds or Reset() points at a first node.
    if (index < 0 || index >= nodes.size()) throw XmlError(XmlError::BadIndex);
    return nodes[index];
}

XmlNode ClsXMLReader::current() const {
    requireDocument();
    return id == root ? XmlNode() : lastVisited();
}

int ClsXMLReader::LabelID() const { return current().id; }
QString ClsXMLReader::LabelName() const { return current().name; }
QString ClsXMLReader::LabelData() const { return current().data; }

void ClsXMLReader::GetAttributes(int& nAttrib, QStringList& sAttribName, QStringList& sAttribValue) const {
    const XmlNode node = current();
    nAttrib = int(node.attributeNames.size());
    if (id == root) return;
    sAttribName = node.attributeNames;
    sAttribValue = node.attributeValues;
}

int ClsXMLReader::GetChildren(QList<int>& Ids, QStringList& sNames) const {
    const int parent = lastVisited().id;
    QList<int> ids;
    QStringList names;
    for (const XmlNode& node : nodes) {
        // A closing tag bears the id and parent of its element and would list it twice.
        if (node.closing || node.parent != parent) continue;
        ids.append(node.id);
        names.append(node.name);
    }
    if (ids.isEmpty()) return 0;
    Ids = ids;
    sNames = names;
    return int(ids.size());
}

bool ClsXMLReader::moveTo(const std::function<bool(const XmlNode&)>& wanted) {
    requireDocument();
    // The first match in document order wins: an id finds the opening tag, not the closing one
    // that shares it, and a name finds the first of several siblings.
    const auto found = std::find_if(nodes.cbegin(), nodes.cend(), wanted);
    if (found == nodes.cend()) return false;
    index = found - nodes.cbegin();
    id = found->id;
    return true;
}

bool ClsXMLReader::SearchChildID(int nNum) {
    return moveTo([&](const XmlNode& node) { return node.parent == id && node.id == nNum; });
}

bool ClsXMLReader::SearchString(const QString& scad) {
    const QString name = trimBlanks(scad);
    return moveTo([&](const XmlNode& node) {
        return node.parent == id && node.name.compare(name, Qt::CaseInsensitive) == 0;
    });
}

void ClsXMLReader::GoBack() {
    id = lastVisited().parent;
    // No node has the root's id, so on the way up from a top element this finds nothing and index
    // stays on that element.
    moveTo([&](const XmlNode& node) { return node.id == id; });
}

void ClsXMLReader::Reset() {
    requireDocument();
    id = root;
    index = 0;
}
