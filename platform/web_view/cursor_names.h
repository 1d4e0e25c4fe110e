#pragma once

#include <QString>

/// The names by which a page's browser tells how the mouse looks. Unknown ones are the plain arrow.
Qt::CursorShape cursorShape(const QString& name);
QString cursorName(Qt::CursorShape shape);
