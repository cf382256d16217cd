/*
 * Gives the article editor's tests short names for its buttons, labels and boxes, and a fixture
 * that compares an article's database rows before and after a store. The helpers work on the
 * window that form() yields, so a test shows it first with active().
 */
#pragma once
#include "tests/ui/masterdata/articleshop.h"
#include "ui/masterdata/articles/lines.h"

inline FrmArticulo2& editor() { return form<FrmArticulo2>(); }
inline QString result() { return editor().label("LblInfo2").text(); }
inline bool stored() { return editor().get<StateLabel>("LblInfo").isStored(); }
inline void store() { editor().button("CmdAceptar").press(); }
inline void find(const QString& code) { retype(editor().combo("CmbCodigo"), code); }

// Opens the lines' window, gives the first line and answers what it showed there.
inline QString giveLine(const QString& line) {
    // Filled by the queued lambda, which has to run before the return: it is therefore queued
    // ahead of the press that opens the lines' window.
    QString shown;
    soon([&] {
        auto& lines = form<FrmLinTxt2040>();
        shown = lines.text("txt", 0).text();
        lines.text("txt", 0).setText(line);
        lines.button("cmdG").press();
    });
    editor().button("cmdLin2040").press();
    active<FrmArticulo2>();
    return shown;
}

class ArticleEditor : public WithArticles {
  protected:
    // The article's row and bands, without what every store sets.
    QMap<QString, Value> rows(int code) const {
        QMap<QString, Value> all;
        for (const QString table : {"articulo", "tramos"})
            for (Recordset& row : shop.query("select * from " + table + " where codigo=?", {code}))
                for (const QString& name : row.columnNames())
                    if (!name.startsWith(u"tran_", Qt::CaseInsensitive) && name != u"PRC3")
                        all[name.toLower()] = row[name];
        return all;
    }
    QString changedSince(const QMap<QString, Value>& before, int code) const {
        const auto now = rows(code);
        QStringList names = now.keys();
        // Only columns present now are compared; their names come out in lower case and
        // alphabetical order, as in "tara tara_envasado".
        names.removeIf([&](const QString& name) { return now[name] == before[name]; });
        return names.join(u' ');
    }
};
