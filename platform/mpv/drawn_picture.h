#pragma once

#include <QOpenGLFramebufferObject>

#include <memory>

/// A copy of what was drawn into a part of the window, to be shown there again. Belongs to the thread that
/// draws; its OpenGL context must be the current one.
class DrawnPicture {
public:
    void keep(unsigned framebuffer, const QRect& part);
    /// False when there is none for this part.
    bool showAgain(unsigned framebuffer, const QRect& part) const;
    void forget() { part_ = {}; }

private:
    std::unique_ptr<QOpenGLFramebufferObject> copy_;
    QRect part_;
};
