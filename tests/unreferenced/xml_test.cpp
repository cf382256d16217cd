/*
 * Tests the XML writer and reader together and apart: what one writes the other reads, which texts
 * count as a document, how the reader's cursor moves and which error number each failure gives.
 * The fixture points both at the same file, a.xml. Most expectations compare the whole document at
 * once, as the text that tree() makes by walking the cursor through it.
 */
#include "platform/files/textfile.h"
#include "tests/support/errors.h"
#include "tests/support/fulldisk.h"
#include "tests/support/programfolder.h"
#include "unreferenced/xml/reader.h"
#include "unreferenced/xml/writer.h"

namespace {

class Xml : public InProgramFolder {
  protected:
    Xml() { reader.document = writer.document = path("a.xml"); }

    // Gives 0 when the text was accepted, otherwise the number of the error.
    int open(const QString& text) {
        replaceText(reader.document, text);
        return errorOf<XmlError>([&] { reader.OpenDoc(); });
    }

    // The current element and all below it: name attribute=value:data(children)
    QString tree() {
        QString text = reader.LabelName();
        int count = 0;
        QStringList names, values;
        reader.GetAttributes(count, names, values);
        for (int i = 0; i < count; ++i) text += u' ' + names[i] + u'=' + values[i];
        if (!reader.LabelData().isEmpty()) text += u':' + reader.LabelData();
        for (int id = 0; id < 9; ++id) {
            // A successful search moves the cursor to the child, so each one needs its GoBack()
            // before the next id is tried. Only direct children are found, which keeps
            // grandchildren from appearing twice. Ids count through the whole document, so trees
            // of up to nine elements are shown complete.
            if (!reader.SearchChildID(id)) continue;
            text += u'(' + tree() + u')';
            reader.GoBack();
        }
        return text;
    }

    ClsXMLReader reader;
    ClsXMLWriter writer;
};

TEST_F(Xml, WhatIsWrittenIsReadBack) {
    writer.OpenDoc("shop");
    writer.SetDataBlock("item", 1, {"id"}, {"7"});
    writer.SetData("name", "pear");
    // The item was never ended: closing the document writes the end tags still due. The spaces
    // that the writer puts around the data are taken off again by the reader.
    writer.CloseDoc();
    EXPECT_EQ(readFile(path("a.xml")).toStdString(),
              "<?xml version=\"1.0\" encoding=\"ISO-8859-1\" ?>\r\n<shop>\r\n    <item id=\"7\">\r\n"
              "        <name> pear </name>\r\n    </item>\r\n\r\n</shop>\r\n\r\n");
    reader.OpenDoc();
    EXPECT_EQ(tree(), "(shop(item id=7(name:pear)))");

    writer.OpenDoc("first");
    writer.SetData("a", "ñ & €");
    writer.document = path("b.xml");
    // Opening a second document first completes the one still open, in its own file although the
    // path has changed. The ñ and the € are written as one byte each, and the & as it is.
    writer.OpenDoc("second");
    EXPECT_TRUE(readFile(path("a.xml")).endsWith("<a> \xF1 & \x80 </a>\r\n</first>\r\n\r\n"));
}

TEST_F(Xml, OnlyItsSubsetIsADocument) {
    // A document that breaks the syntax only raises the error. An end tag that fits no open
    // element also shows a message box, whose text the loop below puts before the number.
    constexpr const char *invalid = "10002", *unlinked = "ERR 10002";
    const std::pair<const char*, const char*> documents[] = {
        {"<?xml version=\"1.0\"?>", ""},
        {"<r><a/><b>x</b></r>", "(r(a)(b:x))"},
        {"<r><a x=\"1\"/><b>", "(r(a x=1(b)))"},
        {"<r a b = \"< 1\"\tc=\"\"></r>", "(r ab=< 1 c=)"},
        {"<r>&amp; & ab \r\n  cd\ref\ngh</r> lost", "(r:&amp; & abcdefgh)"},
        {"<a></a><b></b>", "(a)(b)"},
        {"<r><a></a><b></a><c>", "(r(a)(b)(c))"},
        {"", invalid},
        {"  \r\n\r\n", invalid},
        {"\t<r>", invalid},
        {"x<r>", invalid},
        {"<>", invalid},
        {"<r", invalid},
        {"<r\n>", invalid},
        {"<r />", invalid},
        {"<r a=\"1\" >", invalid},
        {"<r a>", invalid},
        {"<r a='1'>", invalid},
        {"<r a=1>", invalid},
        {"<r =\"1\">", invalid},
        {"<r></r a=\"1\">", invalid},
        {"<!-- note --><r>", invalid},
        {"<!DOCTYPE r><r>", invalid},
        {"</r>", unlinked},
        {"<r><a></r>", unlinked},
    };
    for (const auto& [text, expected] : documents) {
        // Without this, a box from an earlier document would be taken for this one's.
        person.messages.clear();
        const int error = open(text);
        const QString box = person.messages.isEmpty() ? QString() : person.messages[0].text + u' ';
        EXPECT_EQ(box + (error ? QString::number(error) : tree()), QString(expected)) << text;
    }
}

TEST_F(Xml, TheCursorWalksAndTellsItsErrors) {
    QList<int> ids;
    QStringList names;
    // Nothing has written a.xml yet, so there is no file to open.
    EXPECT_EQ(errorOf<XmlError>([&] { reader.OpenDoc(); }), 10001);
    ASSERT_EQ(open("<r><a><c/></a><b/></r><s><d/></s>"), 0);
    EXPECT_EQ(errorOf<XmlError>([&] { reader.GetChildren(ids, names); }), 9);
    EXPECT_EQ(errorOf<XmlError>([&] { reader.GoBack(); }), 9);
    // The cursor has to be put on an element before it can list children or go back. After Reset()
    // the children are those of r: a is 1 and b is 3, because c inside a took 2.
    reader.Reset();
    EXPECT_EQ(reader.GetChildren(ids, names), 2);
    EXPECT_EQ(ids, QList<int>({1, 3}));
    // The search finds first-level elements, here r and s, but not a, which lies inside r. Case
    // and outer spaces don't matter.
    EXPECT_FALSE(reader.SearchString("a"));
    EXPECT_TRUE(reader.SearchString(" S "));
    reader.GoBack();
    EXPECT_EQ(reader.LabelID(), -1);
    reader.GetChildren(ids, names);
    EXPECT_EQ(names, QStringList{"d"});

    reader.document = " ";
    EXPECT_EQ(errorOf<XmlError>([&] { reader.OpenDoc(); }), 10000);
    // After the failed opening the earlier document is gone as well, so there is no element to
    // name.
    EXPECT_EQ(errorOf<XmlError>([&] { reader.LabelName(); }), 10003);
}

TEST_F(Xml, TheWriterTellsWhatItCouldNotWrite) {
    EXPECT_EQ(errorOf<XmlError>([] { ClsXMLWriter().OpenDoc("r"); }), 10000);
    // Nothing can be written before OpenDoc().
    EXPECT_EQ(errorOf<XmlError>([&] { writer.SetSimpleBlock("a"); }), 52);
    {
        const FullDisk full(10);
        EXPECT_EQ(errorOf<XmlError>([&] { writer.OpenDoc("r"); }), XmlError::NotWritten);
        // The failure is told again at closing, so a caller who missed the first one still learns
        // of it.
        EXPECT_EQ(errorOf<XmlError>([&] { writer.CloseDoc(); }), XmlError::NotWritten);
    }
    {
        const FullDisk full(500);
        // Declared after the full disk and so destroyed before it: the rest is written while there
        // is still no room. With no CloseDoc() to raise the error, it goes to the log with the
        // name of the file.
        ClsXMLWriter released;
        released.document = path("b.xml");
        released.OpenDoc("r");
        released.SetData("a", QString(600, u'x'));
    }
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("b.xml"));
    writer.document = path("none/a.xml");
    EXPECT_EQ(errorOf<XmlError>([&] { writer.OpenDoc("r"); }), 10001);
}

}  // namespace
