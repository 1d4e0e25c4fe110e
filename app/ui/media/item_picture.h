#pragma once

#include "platform/async/task.h"

#include <QQuickItem>

/// What an item on screen looks like, as PNG in so many times its size. Fails when it is not on screen.
Task<QByteArray> pictureOf(QPointer<QQuickItem> item, double scale);
