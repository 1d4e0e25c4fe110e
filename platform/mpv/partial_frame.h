#pragma once

#include <QRectF>

class QQuickWindow;

/// Without a graphics card each painted pixel costs processor time. There a part of a window can be painted
/// and brought to the screen while the rest stays as it is. On the thread that draws.

/// While the window's OpenGL context is current. The window's content item has to clip.
bool canPaintPartialFrames();
/// Between two frames. Takes no changes over from the items. False when the whole window has to be painted.
bool paintPartialFrame(QQuickWindow& window, const QRectF& part);
