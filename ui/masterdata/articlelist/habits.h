#pragma once
#include <QAbstractButton>
#include <QKeyEvent>

#include "core/settings/preferencias.h"
#include "platform/forms/numberkeys.h"
#include "platform/forms/rowsbox.h"

// What the lists of articles have in common, in the price window and wherever one is chosen.

inline const char* const orderPreference = "CHGPRECIO1";

inline bool prefersPluOrder() {
    const QString order = LeerPreferencia(orderPreference, 1);
    return !order.isEmpty() && !order.startsWith(u'0');
}

inline Caption sortedHeading(const Caption& heading) { return "==> " + heading + " <=="; }

// Whoever clicks on a row chooses that one: it must not move away. The scroll bar chooses nothing.
inline bool choosesRow(const RowsBox& list) { return list.hasFocus() && list.viewport()->underMouse(); }

// Behind a click on the list's scroll bar, an option or a button, that one has the keyboard. A code typed
// there counts, and a price is told: the article that is chosen may be out of sight.
class CodeKeys : public QObject {
  public:
    CodeKeys(TextBox& box, RowsBox& list) : QObject(&box), box(box) {
        list.installEventFilter(this);
        for (auto* button : box.window()->findChildren<QAbstractButton*>()) button->installEventFilter(this);
    }

    bool eventFilter(QObject*, QEvent* event) override {
        if (event->type() != QEvent::KeyPress) return false;
        const auto& key = *static_cast<QKeyEvent*>(event);
        const QChar pad = numberSign(key);
        const QString sign = pad.isNull() ? key.text().trimmed() : QString(pad);
        const bool command = key.modifiers() & (Qt::AltModifier | Qt::ControlModifier);
        if (command || sign.isEmpty() || !sign[0].isPrint()) return false;
        // On the way there, a question may lead elsewhere.
        if (moveFocus(box) && box.window()->focusWidget() == &box) box.insert(sign);
        return true;
    }

  private:
    TextBox& box;
};

// Lets the arrow and page keys of a box move through a list. It goes with the box.
class RowKeys : public QObject {
  public:
    RowKeys(QWidget& box, RowsBox& list) : QObject(&box), list(list) { box.installEventFilter(this); }

    bool eventFilter(QObject*, QEvent* event) override {
        if (event->type() != QEvent::KeyPress) return false;
        const int row = rowAfter(static_cast<QKeyEvent*>(event)->key());
        if (row >= 0) list.chooseRow(row);
        return row >= 0;
    }

  private:
    // Negative: none.
    int rowAfter(int key) const {
        constexpr int page = 10;
        const int row = list.row();
        if (key == Qt::Key_Up) return row - 1;
        if (key == Qt::Key_PageUp) return row - page;
        if (key == Qt::Key_Down && row + 1 < list.count()) return row + 1;
        if (key == Qt::Key_PageDown && row + 1 < list.count() - page) return row + page;
        return -1;
    }

    RowsBox& list;
};
