/*
 * Opens a popup menu on a control by filtering its events. setPopupMenu() gives the control a
 * filter object as its child, so the filter lives as long as the control. At each context menu
 * event the filter calls the source anew, shows the entries it returns and runs the chosen one.
 */
#include "platform/forms/popup.h"

#include <QAbstractScrollArea>
#include <QContextMenuEvent>
#include <QMenu>

#include "platform/pump/pump.h"

namespace {

class PopupOpener : public QObject {
  public:
    PopupOpener(QWidget& control, std::function<PopupMenu()> source)
        : QObject(&control), control(control), source(std::move(source)) {}

    bool eventFilter(QObject*, QEvent* event) override {
        // The context menu comes as an event of its own, so swallowing the right press doesn't
        // stop it.
        if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick)
            return static_cast<QMouseEvent*>(event)->button() == Qt::RightButton;
        if (event->type() != QEvent::ContextMenu || !control.isEnabled()) return false;
        event->accept();
        open(static_cast<QContextMenuEvent*>(event)->globalPos());
        return true;
    }

  private:
    void open(QPoint place) const {
        const PopupMenu entries = source();
        if (entries.empty()) return;
        const PumpLevel level;
        QMenu menu(&control);
        for (const PopupEntry& entry : entries) {
            QAction* action = *entry.name ? menu.addAction(entry.caption.text()) : menu.addSeparator();
            action->setObjectName(entry.name);
            action->setEnabled(entry.enabled);
        }
        // Run when the menu is gone: the entry may open a window.
        const qsizetype chosen = menu.actions().indexOf(menu.exec(place));
        // Each entry adds one action, separators too, so an action's index is also its entry's. A
        // dismissed menu returns null, which gives -1 here.
        if (chosen >= 0) entries[size_t(chosen)].run();
    }

    QWidget& control;
    std::function<PopupMenu()> source;
};

}  // namespace

void setPopupMenu(QWidget& control, std::function<PopupMenu()> menu) {
    auto* opener = new PopupOpener(control, std::move(menu));
    control.installEventFilter(opener);
    if (auto* list = qobject_cast<QAbstractScrollArea*>(&control))
        list->viewport()->installEventFilter(opener);
}
