#pragma once
#include <QWidget>

// The open dialog with the pictures themselves in place of file icons.
QString choosePicture(QWidget* over, const QString& title, const QString& folder, const QString& filter);
