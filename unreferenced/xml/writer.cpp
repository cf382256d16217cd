/*
 * Writes an XML file line by line, indented by depth. OpenDoc() writes the declaration and the
 * document's own element; blocks remembers the names still to be closed and level the depth, both
 * moved by SetDataBlock() and EndDataBlock(). Lines go through writeLine() and check(), which
 * turns a failed write into an exception. CloseDoc() ends the open blocks, innermost first, and
 * flushes.
 */
#include "unreferenced/xml/writer.h"

#include <QScopeGuard>

#include "core/log/log.h"
#include "platform/files/paths.h"
#include "platform/text/codepage.h"

ClsXMLWriter::~ClsXMLWriter() {
    // An exception that left the destructor would end the program.
    try {
        CloseDoc();
    } catch (const XmlError& error) {
        EscribirLog(QString("ClsXMLWriter: ") + error.what());
    }
}

void ClsXMLWriter::check(bool written) {
    // The first failure is kept until the next OpenDoc(), so later checks throw with the original
    // cause even when their own write succeeds.
    if (!written && failure.isEmpty()) failure = file.fileName() + ", " + file.errorString();
    if (!failure.isEmpty()) throw XmlError(XmlError::NotWritten, failure);
}

void ClsXMLWriter::writeLine(int indentation, const QString& text) {
    if (!file.isOpen()) throw XmlError(XmlError::BadFile);
    // Closing the document's own element asks for indentation -1, hence the lower bound of 0.
    const QByteArray line = QByteArray(4 * qMax(0, indentation), ' ') + toAnsi(text) + "\r\n";
    check(file.write(line) == line.size());
}

void ClsXMLWriter::OpenDoc(const QString& sDocName) {
    CloseDoc();
    if (document.isEmpty()) throw XmlError(XmlError::NoDocument);
    file.setFileName(resolvePath(document));
    if (!file.open(QFile::WriteOnly)) throw XmlError(XmlError::CannotOpen);
    failure.clear();
    level = 0;
    writeLine(level, R"(<?xml version="1.0" encoding="ISO-8859-1" ?>)");
    writeLine(level, u'<' + sDocName + u'>');
    blocks = {sDocName};
    check(file.flush());
}

void ClsXMLWriter::CloseDoc() {
    if (!file.isOpen()) return;
    // Runs also when a write below throws, so the file is closed in either case and a later
    // OpenDoc() starts with no blocks.
    const QScopeGuard closing([this] {
        blocks.clear();
        file.close();
    });
    while (!blocks.isEmpty()) EndDataBlock();
    // Buffered bytes may fail only now, so they are flushed while check() can still report it.
    check(file.flush());
}

void ClsXMLWriter::SetSimpleBlock(const QString& sKey) { SetDataBlock(sKey, 0, {}, {}); }

void ClsXMLWriter::SetDataBlock(const QString& sKey, int nAttrib, const QStringList& AttribName,
                                const QStringList& AttribValue) {
    // Tested before anything is written, so a wrong count leaves no half tag in the file.
    if (nAttrib > AttribName.size() || nAttrib > AttribValue.size()) throw XmlError(XmlError::BadIndex);
    QString tag = u'<' + sKey;
    // Given both strings at once, arg() fills them in a single pass, and a %2 inside the name
    // stays as it is.
    for (int i = 0; i < nAttrib; ++i) tag += u" %1=\"%2\""_qs.arg(AttribName[i], AttribValue[i]);
    writeLine(level + 1, tag + u'>');
    blocks.append(sKey);
    // From level 0 the tag is written at 1 and its data at 2, behind 4 and 8 blanks.
    // EndDataBlock() takes the two steps back.
    level += 2;
}

void ClsXMLWriter::SetData(const QString& sKey, const QString& sValue) {
    writeLine(level, u"<%1> %2 </%1>"_qs.arg(sKey, sValue));
}

void ClsXMLWriter::EndDataBlock() {
    if (blocks.isEmpty()) return;
    level -= 2;
    writeLine(level + 1, "</" + blocks.takeLast() + u'>');
    writeLine(0, {});
}
