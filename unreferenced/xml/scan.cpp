/*
 * Turns XML text into a flat list of opening and closing tags in two passes. scanXml() evens out
 * line ends and tabs, cuts the text at angle brackets, has addTag() read each tag and gives the
 * text behind a tag to the node added last. linkXml() then walks the list with a stack of open
 * elements to assign ids and parents. Either pass gives up at the first tag it cannot accept.
 */
#include "unreferenced/xml/scan.h"

#include "platform/text/records.h"

namespace {

// Every line that holds anything, trimmed and ended by CR.
QString joinedLines(QString text) {
    QString joined;
    // CR LF has become two CRs here; the empty line between them is dropped like a blank one.
    for (const QStringView line : QStringView(text.replace(u'\n', u'\r')).tokenize(u'\r'))
        if (const QString kept = trimBlanks(line); !kept.isEmpty()) joined += kept + u'\r';
    // From here on the scanner has just the blank and CR to treat as white space.
    return joined.replace(u'\t', u' ');
}

// What follows the name of a tag.
bool readAttributes(QStringView text, XmlNode& node) {
    // For a = "1" the states run Gap, Name, BeforeValue, Value and back to Gap; blanks on either
    // side of the equals sign are skipped.
    enum { Gap, Name, BeforeValue, Value } state = Gap;
    bool pending = false;  // a blank has announced an attribute that is not whole yet
    QString name, value;
    for (const QChar character : text) {
        if (state == Gap && character != u' ') {
            name.clear();
            state = Name;
        }
        if (state == Gap) {
            pending = true;
        } else if (state == Name && character == u'=') {
            if (name.isEmpty()) return false;
            state = BeforeValue;
        } else if (state == Name) {
            if (character != u' ') name += character;
            // The question mark that ends a declaration arrives as a name without a value, and
            // settles the blank pending before it.
            if (name != u"?") continue;
            pending = false;
            state = Gap;
        } else if (state == BeforeValue) {
            if (character == u' ' || character == u'\r') continue;
            if (character != u'"') return false;
            state = Value;
        } else if (character != u'"') {
            value += character;
        } else {
            node.attributeNames.append(name);
            // The exchange also empties value for the next attribute.
            node.attributeValues.append(std::exchange(value, {}));
            pending = false;
            state = Gap;
        }
    }
    return !pending;
}

// `tag` is what stands between "<" and ">".
bool addTag(QStringView tag, QList<XmlNode>& nodes) {
    const qsizetype blank = tag.indexOf(u' ');
    XmlNode node{.name = (blank < 0 ? tag : tag.first(blank)).toString()};
    // A blank at the very start of the tag gives an empty name; a line break directly behind the
    // name leaves a CR in it.
    if (node.name.isEmpty() || node.name.contains(u'\r')) return false;
    if (!readAttributes(tag.sliced(node.name.size()), node)) return false;
    if (node.name.startsWith(u'/') && !node.attributeNames.isEmpty()) return false;
    // A declaration has to pass the checks above too, but yields no node.
    if (tag.startsWith(u'?')) return true;

    const bool empty = node.name.endsWith(u'/');
    if (empty) node.name.chop(1);
    nodes.append(node);
    // The tag b/ becomes the pair b and /b, so linkXml() needs no special case; text that follows
    // goes to /b.
    if (empty) nodes.append(XmlNode{.name = u'/' + node.name});
    return true;
}

}  // namespace

std::optional<QList<XmlNode>> scanXml(const QString& text) {
    const QString lines = joinedLines(text);
    if (!lines.startsWith(u'<')) return {};
    QList<XmlNode> nodes;
    for (qsizetype begin = 0; begin >= 0;) {
        const qsizetype end = lines.indexOf(u'>', begin);
        if (end < 0 || !addTag(QStringView(lines).sliced(begin + 1, end - begin - 1), nodes)) return {};
        begin = lines.indexOf(u'<', end);
        // Text behind a leading declaration has no node to go to and is dropped. Removing the CRs
        // joins lines without a blank: "one" and "two" become "onetwo".
        if (begin >= 0 && !nodes.isEmpty())
            nodes.last().data = trimBlanks(lines.sliced(end + 1, begin - end - 1).remove(u'\r'));
    }
    return nodes;
}

bool linkXml(QList<XmlNode>& nodes) {
    constexpr int root = -1;
    // The ids of the open elements, innermost last. With b inside a it grows to -1, 0, 1: b has id
    // 1 and parent 0, and /b takes the 1 off again.
    QList<int> open{root};
    int nextId = 0;
    for (auto node = nodes.begin(); node != nodes.end(); ++node) {
        node->closing = node->name.startsWith(u'/');
        if (!node->closing) {
            node->id = nextId++;
            node->parent = open.last();
            open.append(node->id);
            continue;
        }
        // Stopping when the root is popped also keeps open.last() below from meeting an empty
        // list.
        if (open.takeLast() == root) return false;
        // It may name an earlier sibling of the element that is open.
        const auto closed =
            std::find_if(std::reverse_iterator(node), nodes.rend(), [&](const XmlNode& earlier) {
                // After the pop open.last() is the parent, so this looks among its children,
                // nearest first; sliced(1) drops the slash to compare with an opening tag's name.
                return earlier.parent == open.last() && earlier.name == QStringView(node->name).sliced(1);
            });
        if (closed == nodes.rend()) return false;
        node->id = closed->id;
        node->parent = closed->parent;
    }
    return true;
}
