#pragma once
#include <QPointer>
#include <QScopeGuard>
#include <QWidget>

#include "core/handoff/auxiliar.h"

// Has the auxiliary program print a listing; the window takes no input meanwhile.
inline void printListing(QWidget& window, const QString& order) {
    const QPointer<QWidget> focused = window.focusWidget();
    window.setEnabled(false);
    const auto back = qScopeGuard([&] {
        window.setEnabled(true);
        if (focused) focused->setFocus();
    });
    EjecutarAuxiliar(order, {});
}
