#pragma once

#include <QRect>

/// mpv draws into the whole of a framebuffer, from its corner on. While one of these is there, what it draws
/// into `framebuffer` lands in a part of it, and nothing outside of `visible` is touched. Both count from the
/// lower left corner. A picture that covers all that is visible needs no ground. On the thread that draws.
class GlWindowPart {
public:
    GlWindowPart(unsigned framebuffer, const QRect& part, const QRect& visible, bool isCovered);
    ~GlWindowPart();
    Q_DISABLE_COPY_MOVE(GlWindowPart)
};

/// The OpenGL functions for mpv.
void* openGlFunction(void*, const char* name);
